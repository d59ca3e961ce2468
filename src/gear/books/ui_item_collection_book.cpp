/*
 * Shows a tree of categories on the left and the items of the chosen one on the right, all from
 * tables. A choice runs down the tree: a root picks its first top category, that one picks its
 * first bottom category, and only there are the items filled in. The three chosen ids are the
 * state that ShowCategories and SetItemInfoSlot draw from, so they're stored before either is
 * called. Rows remember their kind and id, and send touches back through
 * UI_ItemCollectionBook::instance.
 */
#include "gear/books/ui_item_collection_book.h"

#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "net/world_map_packet_manager.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/item_popups.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ItemCollectionBook);
COMPONENT(UI_ItemCollectionBookListItem);

namespace {

using Category = TableDataCollectBookItem;

constexpr int gradeStep = 1000; // difference between the ids of an item's grades

const PageOf<UI_ItemCollectionBook> itemBook(
    Page::ItemBook, {.path = "Prefabs/OutGame/OutGameEtc/UI_ItemCollectionBook", .disablesChat = true}, [] {
      // Without a packet manager, the page makes no window.
      if (WorldMap_PacketManager::instance) itemBook.Make();
    });

const TableParser<Category>& Categories() {
  return TableManager::instance->tableDataCollectionBookItem;
}

std::string_view ClassIcon(std::int32_t heroClass) {
  switch (E_CHARACTER{heroClass}) {
    case E_CHARACTER::LONG_SWARD:
      return "UI/prefab/Item_BG/icon_character_01";
    case E_CHARACTER::BOW:
      return "UI/prefab/Item_BG/icon_character_02";
    case E_CHARACTER::Macho:
      return "UI/prefab/Item_BG/icon_character_03";
    case E_CHARACTER::SORCERER:
      return "UI/prefab/Item_BG/icon_character_04";
    default:
      return "";
  }
}

} // namespace

void UI_ItemCollectionBook::Describe(Kind<UI_ItemCollectionBook>& kind) {
  using Self = UI_ItemCollectionBook;
  kind.Widget("Panel_Body/Body/Left/ScrollView/Grid", &Self::categoryGrid);
  kind.Widget("Panel_Body/Body/Right/ScrollView", &Self::itemView);
  kind.Widget("Panel_Body/Body/Right/ScrollView/Grid", &Self::itemGrid);
  kind.Operation("OnClickBack", &Self::OnClickBack);
}

void UI_ItemCollectionBook::OnCreate() {
  instance = *this;
  backEntry.Open(UI_STATE::ITEM_COLLECTION_BOOK, {this, &UI_ItemCollectionBook::CloseEvent});
  // The table's first row has to be a root category. With an empty table nothing is chosen, and
  // both lists stay unfilled.
  if (const auto* first = Categories().GetDataByIndex(0)) SelectRootCategory(first->reference_id);
}

void UI_ItemCollectionBook::CloseEvent() {
  Object().Destroy();
}

void UI_ItemCollectionBook::SelectRootCategory(int id) {
  // Must come before curRootCategory changes. Another root always starts unfolded. Touching the
  // chosen one flips the flag: the first touch gives true and hides its subcategories, the second
  // gives false again.
  isFolded = id == curRootCategory && !isFolded;
  if (id == curRootCategory) return ShowCategories();
  curRootCategory = id;
  const auto tops = Categories().GetDatas();
  // A subcategory's `category` holds the id of its parent, so this finds the root's first child in
  // table order.
  const auto first = std::ranges::find_if(
      tops, [id](const Category* row) { return row->categoryDepth == 1 && row->category == id; });
  first != tops.end() ? SelectTopCategory((*first)->reference_id) : ShowCategories();
}

void UI_ItemCollectionBook::SelectTopCategory(int id) {
  if (id == curTopCategory) return;
  curTopCategory = id;
  // Relies on the table giving the first bottom category the id after its parent's: choosing 110
  // goes on to 111. Without that row, only the category list is drawn again.
  Categories().GetData(id + 1) ? SelectBottomCategory(id + 1) : ShowCategories();
}

void UI_ItemCollectionBook::SelectBottomCategory(int id) {
  // Touching the chosen category again leaves the items and their scroll position as they are.
  if (id == curBottomCategory) return;
  curBottomCategory = id;
  ShowCategories();
  SetItemInfoSlot();
}

// Lists the root categories, and the subcategories of the chosen ones.
void UI_ItemCollectionBook::ShowCategories() {
  std::vector<const Category*> shown = Categories().GetDatas();
  // Roots always stay. A row of depth 1 stays if its parent is the chosen root, a deeper one if
  // its parent is the chosen top category; folding drops both. The table's order is kept, so
  // children must follow their parent there to appear under it.
  std::erase_if(shown, [this](const Category* row) {
    return row->categoryDepth > 0 &&
           (isFolded || row->category != (row->categoryDepth == 1 ? curRootCategory : curTopCategory));
  });
  const std::array selected{curRootCategory, curTopCategory, curBottomCategory};
  categoryRows.Fill(shown, "Prefabs/OutGame/OutGameEtc/UI_ItemCollectionBookCategoryListItem", *categoryGrid,
                    [&selected](UI_ItemCollectionBookListItem& row, const Category* category) {
                      row.ShowCategory(*category, std::ranges::count(selected, category->reference_id) > 0);
                    });
  unfolding.Slide(categoryRows, shown,
                  [](const Category* category) { return std::to_string(category->reference_id); });
}

// Needs a curBottomCategory that has a row. startItemIdx is the item of the lowest grade, and the
// other grades follow in steps of gradeStep: start 5001 with grades 2 to 4 gives 5001, 6001 and
// 7001.
void UI_ItemCollectionBook::SetItemInfoSlot() {
  const Category& line = *Categories().GetData(curBottomCategory);
  std::vector<int> items;
  for (int step = 0; step <= line.gradeMax - line.gradeMin; ++step)
    items.push_back(line.startItemIdx + gradeStep * step);
  itemRows.Fill(items, "Prefabs/OutGame/OutGameEtc/UI_ItemCollectionBookListItem", *itemGrid,
                [](UI_ItemCollectionBookListItem& row, int item) { row.ShowItem(item); });
  itemView->Reset();
}

// Ignores items without an equipment row. The popup gets an item made just for it, raised to the
// row's maxlv.
void UI_ItemCollectionBook::ItemInfoListItemClick(int itemId) {
  const auto* row = EquipmentRow(itemId);
  if (!row) return;
  const SharedItem item = MakeItem(itemId);
  item->SetLevel(row->maxlv);
  CommonMethod::CreateEventOpenPopupDetailItem(item->equip_item, Vec3(0));
}

void UI_ItemCollectionBookListItem::Describe(Kind<UI_ItemCollectionBookListItem>& kind) {
  using Self = UI_ItemCollectionBookListItem;
  kind.Member("looks", &Self::looks);
  kind.Member("marks", &Self::marks);
  kind.Member("names", &Self::names);
  kind.Member("background", &Self::background);
  kind.Member("icon", &Self::icon);
  kind.Member("grade", &Self::grade);
  kind.Member("job", &Self::job);
  kind.Member("level", &Self::level);
  kind.Operation("OnClickButton", &Self::OnClickButton);
}

void UI_ItemCollectionBookListItem::ShowCategory(const Category& category, bool isSelected) {
  // The depth serves as index into looks, marks and names, and also as the value of ListItemType.
  // It must therefore be 0, 1 or 2, as 3 would mean an item.
  const auto depth = static_cast<std::size_t>(category.categoryDepth);
  curType = UI_ItemCollectionBook::ListItemType{category.categoryDepth};
  tableId = category.reference_id;
  for (std::size_t i = 0; i < looks.size(); ++i) looks[i]->SetActive(i == depth);
  marks[depth]->SetActive(isSelected);
  names[depth]->SetText(Text(category.categoryName));
}

void UI_ItemCollectionBookListItem::ShowItem(int itemId) {
  // Set before the row is looked up, so that a touch on a reused row can't act on its former
  // category or item.
  curType = UI_ItemCollectionBook::ListItemType::ItemList;
  tableId = itemId;
  const auto* row = EquipmentRow(itemId);
  if (!row) return;
  CommonMethod::SetSprite(background, row->bg_big);
  CommonMethod::SetSprite(icon, row->spriteName);
  CommonMethod::SetSprite(grade, GameItem::GetItemGradeRankSpriteName(row->grade));
  CommonMethod::SetSprite(job, ClassIcon(row->job));
  level->SetText(std::to_string(row->maxlv));
  // Hides the label's parent too, so that an item without levels shows no empty frame.
  SetShown(level->Object().Parent(), row->maxlv > 0);
}

void UI_ItemCollectionBookListItem::OnClickButton() {
  using enum UI_ItemCollectionBook::ListItemType;
  UI_ItemCollectionBook& book = *UI_ItemCollectionBook::instance;
  switch (curType) { // return at once, because choosing a category may fill this row with another one
    case CategoryTopRoot:
      return book.SelectRootCategory(tableId);
    case CategoryTop:
      return book.SelectTopCategory(tableId);
    case CategoryBottom:
      return book.SelectBottomCategory(tableId);
    case ItemList:
      return book.ItemInfoListItemClick(tableId);
  }
}
