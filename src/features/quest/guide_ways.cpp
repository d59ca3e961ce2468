/*
 * Maps each supported destination to one row of a table, which tells both the level that opens it
 * and the way there. OpenLevelOf and GoTo find the row through WayTo, so a destination without a
 * row has no level and leads nowhere. The smithy also needs a recipe: CraftedWeaponsWornFrom and
 * GoTo take it from the same search, so the level that is reported belongs to the recipe that is
 * preselected. The level and recipe lookups need a loaded TableManager.
 */
#include "features/quest/guide_ways.h"

#include "features/crafting/ui_normal_make_item.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/quest/windows/ui_quest_alarm_over.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/account/user_info.h"
#include "player/items/item_rows.h"
#include "protocol/field/field_dungeons.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"
#include "world/field/world_map_field_manager.h"
#include "world/windows/ui_world_map.h"

using enum GoPageType;

namespace {

// The method is a template argument, so each instance is a plain function without state and fits
// the pointer Way::open.
template <auto open>
void OnShortcuts() {
  if (UI_Shortcut_MMO::instance) std::invoke(open, *UI_Shortcut_MMO::instance);
}

void OpenDungeons() {
  if (!UI_WorldMap::instance) return;
  UI_WorldMap::instance->FadeOutDungeonMainCategory(eEventDelegate::DUNGEON_SINGLE);
  if (IsWindowOpen()) return;
  HideChat(true);
  if (UI_QuestAlarm_Over::instance) UI_QuestAlarm_Over::instance->OnClicked_Close();
}

// A destination of the guides. A window's level is in its row of the main menu, a dungeon's level in the
// dungeon's own row.
struct Way {
  GoPageType page;
  // If set, GoTo opens this window and doesn't look at `open`.
  std::optional<Page> window{};
  // Key of the row in the main menu's table; 0 means that the level isn't looked up there.
  std::int32_t menu = 0;
  // Must be set in a row without a window, because GoTo calls it without a null check.
  void (*open)() = nullptr;
  SingleDungeonType dungeon = SingleDungeonType::NONE;
};
const Way ways[] = {
    {.page = STORY, .open = OnShortcuts<&UI_Shortcut_MMO::OnClickStory>, .dungeon = SingleDungeonType::STORY},
    {.page = MINE, .open = OnShortcuts<&UI_Shortcut_MMO::OnClickMine>, .dungeon = SingleDungeonType::MINE},
    {.page = DAYDUNGEON,
     .open = OnShortcuts<&UI_Shortcut_MMO::OnClickWayOfTraning>,
     .dungeon = SingleDungeonType::DAYDUNGEON},
    {.page = MUTU,
     .open = OnShortcuts<&UI_Shortcut_MMO::OnClickProminenceHell>,
     .dungeon = SingleDungeonType::HEROCOMBAT},
    {.page = PVP, .window = Page::FreeBattle, .dungeon = SingleDungeonType::PVP},
    {.page = SINGLEDUNGRON, .open = OpenDungeons},
    {MAKEITEM, Page::Smithy},
    {COLLECTIONBOOK, Page::MonsterBook, 10},
    {MARKET, Page::Market, 11},
    {INVEN, Page::Bag},
    {STORE, Page::Shop},
    {SKILL, Page::Skills},
    {JOBUPGRADE, Page::ClassStep},
    {NICKTITLE, Page::Titles, 6},
    {BOSSGUIDE, Page::BossGuide},
};

// Returns the recipe of the best weapon that the hero can wear. If his level is too low for all weapons,
// returns the first recipe for his class. The table lists recipes by the weapon's grade.
const TableDataNormal_MakeItem* BestWeaponRecipe() {
  // The first suitable recipe is taken whatever its level, and a later one replaces it only if the
  // hero can wear the product now. With levels still required of 0, 0 and 20, the second recipe
  // wins; with 10 and 20, the first one stays.
  const TableDataNormal_MakeItem* best = nullptr;
  for (const auto* recipe : TableManager::instance->tableDataNormalMakeItem.GetDatas()) {
    const auto* product = EquipmentRow(recipe->Item_Idx);
    const bool isHis = product && ItemKind{product->item_type} == ItemKind::WEAPON && recipe->Npc_Id == 0 &&
                       recipe->OnOff != 0 && product->job == UserInfo::instance().Account().LeaderCharater;
    if (isHis && (!best || WornFrom(recipe->Item_Idx) == 0)) best = recipe;
  }
  return best;
}

const Way* WayTo(GoPageType page) {
  const auto* way = std::ranges::find(ways, page, &Way::page);
  return way == std::end(ways) ? nullptr : way;
}

} // namespace

// The menu row goes first: MARKET reads row 11. STORY has no menu row and reads its dungeon's
// openValue. INVEN has neither, so its level is 0.
std::optional<int> OpenLevelOf(GoPageType page) {
  const Way* way = WayTo(page);
  if (!way) return {};
  const TableManager& tables = *TableManager::instance;
  if (way->menu != 0) {
    const auto* row = tables.tableDataUIMainCategory.GetData(way->menu);
    return row ? std::optional(row->unlockLevel) : std::nullopt;
  }
  const auto dungeons = tables.tableDataSingleDungeon.GetDatas();
  const auto dungeon =
      std::ranges::find(dungeons, way->dungeon, [](const auto* row) { return SingleDungeonType{row->type}; });
  return way->dungeon == SingleDungeonType::NONE || dungeon == dungeons.end() ? 0 : (*dungeon)->openValue;
}

// Also returns 0 if there is no suitable recipe at all.
int CraftedWeaponsWornFrom() {
  const auto* recipe = BestWeaponRecipe();
  return recipe ? WornFrom(recipe->Item_Idx) : 0;
}

// The wanted recipe is set before the smithy opens, and reset to 0 if none suits, so that no
// earlier choice remains. A fight holds back only destinations without a window.
void GoTo(GoPageType page) {
  const Way* way = WayTo(page);
  if (page == MAKEITEM) {
    const auto* recipe = BestWeaponRecipe();
    UI_NormalMakeItem::wantedRecipe = recipe ? recipe->reference_id : 0;
  }
  if (!way) return;
  if (way->window) return Open(*way->window);
  const auto field = WorldMap_FieldManager::instance;
  if (!field || !field->GetLocalPlayerBattleState()) way->open();
}
