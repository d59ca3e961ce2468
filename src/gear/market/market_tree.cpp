/*
 * Builds the tree of market categories from the table, keeps one path of it open and shows the
 * matching rows. Open and CategoryListitemClick change `path`, and Arrange then creates, shows or
 * hides rows, lays them out and scrolls to the open one. A touch on a row goes through
 * MarketTreeRow to CategoryListitemClick, which may ask UI_Market for a search first. The nodes
 * lie in one flat list in which a parent comes before its subcategories, and several steps rely on
 * that.
 */
#include "gear/market/market_tree.h"

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "gear/market/ui_market.h"
#include "tables/local_text.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/lists/unfolding.h"

COMPONENT(MarketTreeRow);
COMPONENT(MarketTree);

namespace {

constexpr std::array patterns{"Prefabs/OutGame/Market/UI_MarketCategoryListItemTop",
                              "Prefabs/OutGame/Market/UI_MarketCategoryListItemMid",
                              "Prefabs/OutGame/Market/UI_MarketCategoryListItemBottom",
                              "Prefabs/OutGame/Market/UI_MarketCategoryListItemBase"};
// A touch on a category of depth 0 or 1 only opens or closes it. From depth 2 on it also searches.
constexpr int topLevel = 0, firstSearched = 2;

} // namespace

void MarketTreeRow::Describe(Kind<MarketTreeRow>& kind) {
  kind.Widget("Obj", &MarketTreeRow::body);
  kind.Widget("Obj/Select", &MarketTreeRow::selectObject);
  kind.Widget("Obj/txt_value", &MarketTreeRow::nameLabel);
  kind.Operation("ButtonClick", &MarketTreeRow::ButtonClick);
}

void MarketTreeRow::Show(const TableDataTradeCategory& newCategory) {
  category = &newCategory;
  nameLabel->SetText(Text(category->Category_Name));
}

void MarketTreeRow::SelectSetting(bool isOpen, bool hasNodes) {
  nameLabel->color = isOpen ? Color() : Color(0.72f, 0.75f, 0.82f, 1);
  // An open category without subcategories doesn't get the selection mark, because nothing unfolds
  // below it.
  selectObject->SetActive(isOpen && hasNodes);
  body->SetSprite(Button::State::Normal, isOpen ? "frame_32_ON" : "frame_32");
}

void MarketTreeRow::ButtonClick() {
  if (category) Object().GetAbove<MarketTree>()->CategoryListitemClick(*category);
}

void MarketTree::Describe(Kind<MarketTree>& kind) {
  kind.Member("table", &MarketTree::table);
  kind.Member("view", &MarketTree::view);
}

void MarketTree::CategoryListSetting() {
  Row top = nullptr;
  for (const Row row : TableManager::instance->tableDataTradeCategory.GetGroupData(0)) {
    if (row->OnOff == 0) continue;
    const int level = row->Category_Depth;
    // Looks for the parent one level higher among the rows already added. For example, a row of
    // depth 2 with Category_Group 7 belongs to the first node of depth 1 whose Category is 7. A
    // row of depth 1 instead belongs to the last top row before it, so the order of the table
    // matters.
    const auto above = std::ranges::find_if(categoryData, [row, level](const CategoryData& node) {
      return node.TbData->Category_Depth == level - 1 && node.TbData->Category == row->Category_Group;
    });
    const Row parent = level == topLevel + 1 ? top : above == categoryData.end() ? nullptr : above->TbData;
    // A null parent marks a top category. A deeper row without a parent would be shown as one, so
    // it is left out.
    if (level != topLevel && !parent) {
      LogMgr::LogWarning(LogEnum::Default, "{0}Index Data is Error", row->Index);
      continue;
    }
    if (level == topLevel) top = row;
    categoryData.push_back({row, parent, {}});
  }
}

// Doesn't build the tree itself, so the result is empty until Open has been called.
std::vector<MarketTree::Row> MarketTree::NodeList(Row parent) const {
  std::vector<Row> nodes;
  for (const CategoryData& node : categoryData) {
    if (node.parent == parent) nodes.push_back(node.TbData);
  }
  return nodes;
}

// Climbs from the category to its top category and inserts each parent in front. A null category
// gives an empty path.
std::vector<MarketTree::Row> MarketTree::PathTo(Row category) const {
  std::vector<Row> rows;
  while (category) {
    const auto node = std::ranges::find(categoryData, category, &CategoryData::TbData);
    if (node == categoryData.end()) return {};
    rows.insert(rows.begin(), category);
    category = node->parent;
  }
  return rows;
}

bool MarketTree::IsOpen(Row category) const {
  return std::ranges::count(path, category) > 0;
}

void MarketTree::Open(Row category) {
  if (categoryData.empty()) CategoryListSetting();
  if (categoryData.empty()) return;
  path = PathTo(category);
  // The first node is a top category, because a deeper row is only added after its parent.
  if (path.empty()) path = {categoryData.front().TbData};
  // A top category alone would show no offers to choose from, so its first subcategory is opened
  // too. This sends no search.
  if (const auto nodes = NodeList(path.front()); path.size() == 1 && !nodes.empty())
    path.push_back(nodes.front());
  Arrange(false);
}

// With A > B > C open, a touch on B leaves only A open, and a touch on D below A gives A > D. The
// search is for the deepest category that is still open, so closing C searches for B.
void MarketTree::CategoryListitemClick(const TableDataTradeCategory& category) {
  std::vector<Row> before = path;
  const auto open = std::ranges::find(path, &category);
  if (open == path.end()) {
    path = PathTo(&category);
  } else {
    path.erase(open, path.end());
  }
  // If the search is refused, keep the old category open, because its offers stay in the list.
  if (Opened() && category.Category_Depth >= firstSearched &&
      !Object().GetAbove<UI_Market>()->CategoryItemSearch(*Opened())) {
    path = std::move(before);
    return;
  }
  Arrange(true);
}

void MarketTree::ShowRow(CategoryData& node, std::size_t place) {
  if (!node.ListItemObj) {
    // Depths beyond the last pattern use the last pattern.
    const auto level = std::min<std::size_t>(node.TbData->Category_Depth, patterns.size() - 1);
    const auto pattern = LoadTemplate(patterns[level]);
    if (!pattern) return;
    node.ListItemObj = pattern->CopyUnder(table->Object(), SceneObject::Place::Zero)->Get<MarketTreeRow>();
    node.ListItemObj->Show(*node.TbData);
    node.ListItemObj->Object().name = std::to_string(node.TbData->Index);
  }
  SceneObject& row = node.ListItemObj->Object();
  // Must be checked before the row is activated below. The parent already has its row, because
  // Arrange goes through the nodes in the order of the list.
  if (!row.Active() && node.parent) {
    // Let the row slide out from behind its parent.
    const auto above = std::ranges::find(categoryData, node.parent, &CategoryData::TbData);
    row.SetLocalPosition(above->ListItemObj->Object().LocalPosition());
  }
  row.SetActive(true);
  // Rows are created in the order in which they are first opened, so the index restores the order
  // of the tree.
  row.SetSiblingIndex(place);
  node.ListItemObj->SelectSetting(IsOpen(node.TbData), !NodeList(node.TbData).empty());
}

void MarketTree::Arrange(bool slides) {
  std::size_t place = 0;
  for (CategoryData& node : categoryData) {
    // Top categories are always visible, others only while their parent is open. Hidden rows are
    // kept for the next time.
    if (!node.parent || IsOpen(node.parent)) {
      ShowRow(node, place++);
    } else if (node.ListItemObj) {
      node.ListItemObj->Object().SetActive(false);
    }
  }
  std::vector<std::pair<Ref<SceneObject>, Vec3>> before;
  // Read after ShowRow has put new rows at their parents, and before Reposition moves them.
  // Otherwise the slides would have no old position to start from.
  for (const auto& row : table->Object().Children()) before.emplace_back(row, row->LocalPosition());
  table->Reposition();
  ShowOpened(slides);
  // Slides begin after ShowOpened, which measures the rows at their final places.
  for (const auto& [row, from] : before) {
    if (row->Active() && slides) SlideFrom(*row, from);
  }
}

// Scrolls just far enough to show the open category and some of its subcategories.
void MarketTree::ShowOpened(bool slides) {
  const Ref<Panel> panel = view->ClippedPanel();
  const Rect region = panel->Region();
  if (path.size() < 2 || view->Bounds().height <= region.height) return view->Reset();
  const auto placeOf = [&](Row category) {
    const SceneObject& row =
        std::ranges::find(categoryData, category, &CategoryData::TbData)->ListItemObj->Object();
    return Around(row.Get<Widget>()->LocalRect(), row.MatrixIn(panel->Object()));
  };
  const auto below = NodeList(Opened());
  const Rect first = placeOf(Opened()), last = below.empty() ? first : placeOf(below.back());
  // From the top of the open row to the bottom of its last subcategory, but at most half the view.
  // With a top of 40, a bottom of -260 and a view 400 high, min(300, 200) gives 200.
  const float height = std::min(first.Top() - last.y, region.height / 2);
  Vec2 way = view->WayBack();
  // The rectangle is shifted by way.y, so that this part is measured as if the first part of the
  // way were already done.
  way += panel->WayInto({region.x, first.Top() - height + way.y, region.width, height});
  view->Stop();
  PanelSpring::Begin(*panel, Vec2(view->Object().LocalPosition()) + way, slides ? 8 : 0);
}
