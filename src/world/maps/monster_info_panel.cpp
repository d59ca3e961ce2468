// Panel of the world map with a monster's data and the items that it drops.
#include "core/helpers/widgets_by_path.h"
#include "engine/scene/assets.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/touch_area.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/maps/world_map_window.h"

namespace CM = CommonMethod;

namespace {

// A list longer than this makes its rows touchable: with 10 drops the touch areas stay off, with
// 11 they are on.
constexpr std::size_t dropsInView = 10;

// Returns each group only once.
std::vector<std::int32_t> GetValidDropItems(const TableDataMMOResult& mmoresultData) {
  // Keeps the order in which the groups first qualify, which becomes the order of the rows in the
  // panel.
  std::vector<std::int32_t> groups;
  for (std::size_t i = 0; i < mmoresultData.DropItems.size(); ++i) {
    const std::int32_t group = mmoresultData.DropItems[i];
    // The two arrays are read by the same index, so DropItemsRate must be at least as long as
    // DropItems. A zero rate skips only that entry, not its group: groups 5, 7, 5 with rates 0,
    // 10, 20 give 7, 5.
    if (mmoresultData.DropItemsRate[i] != 0 && std::ranges::count(groups, group) == 0)
      groups.push_back(group);
  }
  return groups;
}

std::vector<const TableDataDropItemGroup*> ShownDrops(const TableDataMMOResult& mmoresultData) {
  std::vector<const TableDataDropItemGroup*> drops;
  for (const std::int32_t group : GetValidDropItems(mmoresultData)) {
    // One group can add several rows. A display_id of "0" is compared as text and keeps that item
    // out of the panel.
    std::ranges::copy_if(TableManager::instance->tableDataDropItemGroup.GetDatas(group),
                         std::back_inserter(drops), [](const auto* drop) { return drop->display_id != "0"; });
  }
  return drops;
}

void SetupDropItemUI(const SceneObject& row, const TableDataDropItemGroup& itemData, bool isScroll) {
  const ProductType type{itemData.produtType};
  const std::int32_t id = CM::GetItemID(itemData.productID);
  CM::SetSprite(CM::GetUISprite(row, "spt_item"), GameItem::GetIconSpritePath(type, id));
  CM::SetSprite(CM::GetUISprite(row, "spt_bg"), GameItem::GetIconBGSpritePath(type, id, 0));
  // Equipment is named by its item id, other products by the text that display_id refers to.
  CM::UpdateUILabel(row, "lbl_itemname",
                    type == ProductType::Equip ? GameItem::GetItemName(type, id) : Text(itemData.display_id));
  row.Get<TouchArea>()->SetEnabled(isScroll);
}

void SetupTopInfo(const SceneObject& top, const TableDataMMOResult& mmoresultData,
                  std::string_view monstername, std::string_view portrait) {
  CM::UpdateUILabel(top, "lbl_level", std::to_string(mmoresultData.monster_lv));
  CM::UpdateUILabel(top, "lbl_monstername", monstername);
  CM::SetSprite(CM::GetUISprite(top, "spt_monsterportrait"), portrait);
}

void SetupBottomInfo(const SceneObject& bottom, const TableDataMMOResult& mmoresultData) {
  // Both lookups come before the old rows are destroyed, so a failure here leaves the list as it
  // was.
  const auto table = FindWidget<TableLayout>(bottom, "ScrollView/Table");
  const auto look = LoadTemplate("Prefabs/OutGame/OutGameEtc/UI_MonsterInfoPanelDropItem_KW");
  if (!table || !look) return;
  for (const auto& row : table->Object().Children()) row->Destroy();
  const auto drops = ShownDrops(mmoresultData);
  // The total is compared, not the row's place, so the rows of one list are either all touchable
  // or all not.
  for (const auto* drop : drops)
    SetupDropItemUI(*look->CopyUnder(table->Object()), *drop, drops.size() > dropsInView);
  // The table can be laid out only once the new rows exist, and the scroll position is reset after
  // that because the content has changed.
  table->Reposition();
  FindWidget<ScrollView>(bottom, "ScrollView")->Reset();
}

// Returns -1 if the selected row isn't a monster.
int SelectedPlace(const WorldMapWindow& window) {
  const auto selected = std::ranges::find(window.listitemindex, window.SelectPanelInfoIdx);
  return selected == window.listitemindex.end() ? -1
                                                : static_cast<int>(selected - window.listitemindex.begin());
}

void SetupArrowButton(const WorldMapWindow& window, int idx) {
  // With three entries, place 0 hides the left arrow and place 2 the right one. Place -1 shows
  // both.
  SetShown(window.panel_info->Find("Buttons/LeftButton"), idx != 0);
  SetShown(window.panel_info->Find("Buttons/RightButton"),
           idx == -1 || idx + 1 < std::ssize(window.listitemindex));
}

void ShowMonsterAt(WorldMapWindow& window, int place) {
  // Stepping doesn't wrap around at the ends. From place -1, Previous asks for -2 and does
  // nothing, while Next asks for 0 and opens the first entry.
  if (place < 0 || place >= std::ssize(window.listitemindex)) return;
  // The row is selected first, because OnClick_MonsterInfo sets the arrows from SelectPanelInfoIdx
  // and doesn't change that itself.
  window.ListItemClick(window.listitemindex[place]);
  window.OnClick_MonsterInfo(window.listitemindex[place]);
}

} // namespace

void WorldMapWindow::OnClick_MonsterInfo(std::int32_t id) {
  panel_info->SetActive(true);
  // The callback passed here hides the panel again when the popup entry is closed.
  infoEntry.Open(UI_POPUP_STATE::COLLECTIONBOOK_MONSTER_INFO,
                 {*this, [this] { SetShown(panel_info, false); }});
  const auto top = panel_info->Find("Frame/Top"), bottom = panel_info->Find("Frame/Bottom");
  const baseMapNpcData object = ListedObject(id);
  if (!top || !bottom || !object) return;
  MoveId = object->two_key;
  // Both tables are keyed by the same monster_id: one gives the name, the other the level and the
  // drops.
  const auto* monster = TableManager::instance->tableDataWorldMonster.GetData(object->monster_id);
  const auto* result = TableManager::instance->tableDataMMOResult.GetData(object->monster_id);
  if (!monster || !result) return;
  SetupTopInfo(*top, *result, Text(monster->localizeName), object->icon);
  SetupBottomInfo(*bottom, *result);
  SetupArrowButton(*this, SelectedPlace(*this));
}

void WorldMapWindow::OnClick_PanelInfo_Previous() {
  ShowMonsterAt(*this, SelectedPlace(*this) - 1);
}

void WorldMapWindow::OnClick_PanelInfo_Next() {
  ShowMonsterAt(*this, SelectedPlace(*this) + 1);
}
