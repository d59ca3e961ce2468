/*
 * Runs the views for combining gems or stones, and a counter for spending a material.
 * UI_UpgradeMainInfo shows the given item or, in one edition, the grades of its family.
 * UI_UpgradeMaterial finds the next grade, limits its slider to what the owned amount allows, and
 * redraws price and note in ShowUse when the count changes. UI_MaterilaItem keeps its count
 * between zero and the amount owned. The three classes don't call each other.
 */
#include "gear/items/ui_upgrade_views.h"

#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/ui_gem_info.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/table_manager.h"
#include "ui/widgets/count_slider.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_UpgradeMainInfo);
COMPONENT(UI_UpgradeMaterial);
COMPONENT(UI_MaterilaItem);

namespace {

std::string Note(std::string_view key) {
  return fmt::format("[A1A6AEFF]{}[-]", Text(key));
}

int Owned(std::int32_t tableId) {
  // A negative amount counts as zero, so the slider's limit can't become negative.
  return std::max(GameItem::instance->GetItemAmount_UniqueID(tableId), 0);
}

// Takes the slot by reference, so that the one made on the first call is kept and reused.
void ShowOnly(Ref<UI_ItemObjectSlot>& slot, SceneObject& parent, const SharedItem& item) {
  if (!slot) slot = UI_ItemObjectSlot::MakeUnder(parent, ItemSlotSize::Small);
  slot->ShowViewOnly(item, ItemSlotSize::Small);
}

std::vector<const TableDataUpgradeItem*> Grades(std::int32_t family) {
  // This is a copy of the list, so erasing and sorting leave the table's own order alone.
  auto rows = TableManager::instance->tableDataUpgradeItem.GetDatas();
  std::erase_if(rows, [family](const auto* row) { return row->sub_type != family; });
  std::ranges::stable_sort(rows, {}, &TableDataUpgradeItem::grade);
  return rows;
}

} // namespace

void UI_UpgradeMainInfo::Describe(Kind<UI_UpgradeMainInfo>& kind) {
  using Self = UI_UpgradeMainInfo;
  kind.Widget("Item_Parent", &Self::itemParent);
  kind.Widget("Buttons", &Self::buttons);
  kind.Member("lb_Name", &Self::lb_Name);
  kind.Member("lb_Amount", &Self::lb_Amount);
  kind.Member("lb_desc", &Self::lb_desc);
  kind.Member("gemItems", &Self::gemItems);
}

void UI_UpgradeMainInfo::InitUpgradeInfo(const SharedItem& item) {
  const bool showsGrades = IsKwEdition();
  SetShown(buttons, showsGrades);
  SetShown(itemParent, !showsGrades);
  for (const Ref<Label>& label : {lb_Name, lb_Amount, lb_desc}) SetShown(label, !showsGrades);
  // The item must not be null, because both branches read its table ID.
  showsGrades ? ShowGrades(*item) : ShowItem(item);
}

void UI_UpgradeMainInfo::ShowItem(const SharedItem& item) {
  ShowOnly(slot, *itemParent, item);
  lb_Amount->SetText(Text("IDS_Inventory_Msg_CurrentAmount", std::to_string(Owned(item->GetTableID()))));
  const auto* row = UpgradeItemRow(item->GetTableID());
  if (!row) return;
  lb_Name->SetText(Text(row->name_kor));
  lb_desc->SetText(Text(row->item_desc));
}

void UI_UpgradeMainInfo::ShowGrades(const CommonClass::ItemInfo& item) {
  const auto* row = UpgradeItemRow(item.GetTableID());
  if (!row) return;
  const auto grades = Grades(row->sub_type);
  for (std::size_t i = 0; i < gemItems.size(); ++i) {
    // The layout fixes the number of widgets. With 8 widgets and 6 grades, the last two are
    // hidden, and the next line keeps them from reading past the end of `grades`.
    SetShown(gemItems[i], i < grades.size());
    if (i >= grades.size()) continue;
    const std::int32_t id = grades[i]->id;
    // The item is built from the table row, so a grade shows even if the player owns none of it.
    gemItems[i]->Initialize(MakeItem(ProductType::UpgradeItem, std::int64_t{id}, id, Owned(id)));
    gemItems[i]->Select(grades[i]->grade == row->grade);
  }
}

void UI_UpgradeMaterial::Describe(Kind<UI_UpgradeMaterial>& kind) {
  using Self = UI_UpgradeMaterial;
  kind.Widget("Item_Parent", &Self::itemParent);
  kind.Member("materialName", &Self::materialName);
  kind.Member("makeInfo", &Self::makeInfo);
  kind.Member("count", &Self::count);
  kind.Member("cost", &Self::cost);
}

void UI_UpgradeMaterial::OnCreate() {
  count->change.Add(*this, [this](std::int64_t) { ShowUse(); });
}

void UI_UpgradeMaterial::ForgetAmount() {
  count->SetCount(0);
}

int UI_UpgradeMaterial::GetMakeAmount() const {
  return static_cast<int>(count->Count());
}

void UI_UpgradeMaterial::InitUpgradeInfo(ItemCategory category, const SharedItem& info) {
  // Must be compared before itemInfo is replaced. Comparing table IDs means that a new object for
  // the same material still keeps the chosen amount.
  const bool isSame = info && itemInfo && info->GetTableID() == itemInfo->GetTableID();
  itemCategory = category;
  itemInfo = info;
  const auto* row = info ? UpgradeItemRow(info->GetTableID()) : nullptr;
  // An upgrade_id of zero or less marks the highest grade, which can't be combined further.
  const bool hasNext = row && row->upgrade_id > 0;
  // Rounds down: 10 owned at 3 for each result allow 3 results. Testing upgrade_amount also
  // prevents a division by zero.
  const int most = hasNext && row->upgrade_amount > 0 ? Owned(row->id) / row->upgrade_amount : 0;
  ShowOnly(slot, *itemParent,
           hasNext ? MakeItem(ProductType::UpgradeItem, std::int64_t{row->upgrade_id}, row->upgrade_id,
                              Owned(row->upgrade_id))
                   : nullptr);
  const auto* next = hasNext ? UpgradeItemRow(row->upgrade_id) : nullptr;
  materialName->SetText(next ? Text(next->name_kor) : "");
  // Read before the range changes, then cut to the new limit. If 2 were chosen at 3 pieces each
  // and 4 pieces are left, the limit is 1 and so is the new count.
  const std::int64_t chosen = isSame ? count->Count() : 0;
  count->SetRange(0, most);
  count->SetCount(std::min<std::int64_t>(chosen, most));
  // The note depends on the item too, so the redraw can't be left to a change of the count.
  ShowUse();
}

void UI_UpgradeMaterial::ShowUse() {
  const auto* row = itemInfo ? UpgradeItemRow(itemInfo->GetTableID()) : nullptr;
  // The price is for the whole amount: 3 results at 500 gold each show 1500. Without a row it is
  // 0.
  cost->Show({static_cast<std::int32_t>(WealthType::Gold), row ? row->upgrade_goldcost * count->Count() : 0});
  // There may be no item to tell gems from stones here, so the category chooses the text.
  if (!row)
    return makeInfo->SetText(Note(itemCategory == ItemCategory::GEM
                                      ? "IDS_Inventory_Msg_CombineGemEmpty2"
                                      : "IDS_Inventory_Msg_CombineStoneEmpty2"));
  if (row->upgrade_id <= 0) return makeInfo->SetText(Note("IDS_Inventory_Msg_MaxGrade"));
  const bool isGem = itemInfo->item_kind == ItemKind::GEM;
  // Names both the total and the need for one result: with 3 pieces each and a count of 2, these
  // are 6 and 3.
  makeInfo->SetText(Text("IDS_Inventory_Msg_MatNeed", GameItem::GetItemGradeName(row->grade),
                         Text(isGem ? "IDS_Inventory_Tab_Gem" : "IDS_Inventory_Tab_SoulStone"),
                         fmt::format("[67FF5DFF]{}[-]", row->upgrade_amount * count->Count()),
                         row->upgrade_amount));
}

void UI_MaterilaItem::Describe(Kind<UI_MaterilaItem>& kind) {
  using Self = UI_MaterilaItem;
  kind.Member("itemID", &Self::itemID);
  kind.Member("buttons", &Self::buttons);
  kind.Member("spt_MaterialIcon", &Self::spt_MaterialIcon);
  kind.Member("lbl_ItemName", &Self::lbl_ItemName);
  kind.Member("lbl_ItemCount", &Self::lbl_ItemCount);
  kind.Member("lbl_haveItemCount", &Self::lbl_haveItemCount);
  kind.Operation("OnClickAddCount", &Self::OnClickAddCount);
  kind.Operation("OnClickMinusCount", &Self::OnClickMinusCount);
}

void UI_MaterilaItem::Activate(int haveCount, bool levelMax) {
  // Must be set before SetCount below, which uses it as the upper limit.
  haveItemCount = haveCount;
  const bool spends = !levelMax && haveCount > 0;
  // The first two entries are the working buttons and the others their disabled versions, so this
  // shows just one of the pairs.
  for (std::size_t i = 0; i < buttons.size(); ++i) buttons[i]->SetActive((i < 2) == spends);
  if (const auto* row = MaterialRow(itemID)) {
    CommonMethod::SetSprite(spt_MaterialIcon, row->spriteName);
    lbl_ItemName->SetText(Text(row->name_kor));
  }
  lbl_haveItemCount->SetText(std::to_string(haveCount));
  SetCount(0);
}

void UI_MaterilaItem::SetCount(int count) {
  // At a limit a click changes nothing: with 5 owned, plus at 5 stays at 5. The amount owned must
  // not be negative, because std::clamp needs its bounds in order.
  itemCount = std::clamp(count, 0, haveItemCount);
  lbl_ItemCount->SetText(std::to_string(itemCount));
}
