#include "features/quest/guide_ways.h"

#include "features/chat/chat_display.h"
#include "features/quest/windows/ui_quest_alarm_over.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "net/send_request.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/windows/ui_single_dungeon.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"
#include "ui/popups/tell_player.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

using enum GoPageType;

namespace {

template <auto open>
void OnShortcuts() {
  if (UI_Shortcut_MMO::instance) (*UI_Shortcut_MMO::instance.*open)();
}

void OpenDungeons() {
  if (const auto hero = FieldHero(); hero && hero->IsBattleState)
    return TellPlayer("IDS_PK_BattleIng_CantUse");
  if (!UI_WorldMap::instance) return;
  UI_WorldMap::instance->FadeOutDungeonMainCategory(eEventDelegate::DUNGEON_SINGLE);
  if (IsWindowOpen()) return;
  StopChat();
  if (UI_QuestAlarm_Over::instance) UI_QuestAlarm_Over::instance->OnClicked_Close();
}

template <Page page>
void OpenPage() {
  Open(page);
}

// A dungeon opens with its own row, a window with that of the main menu.
struct Way {
  GoPageType page;
  void (*open)();
  SingleDungeonType dungeon = SingleDungeonType::NONE;
  std::int32_t menu = 0;
};
const Way ways[] = {
    {STORY, OnShortcuts<&UI_Shortcut_MMO::OnClickStory>, SingleDungeonType::STORY},
    {MINE, OnShortcuts<&UI_Shortcut_MMO::OnClickMine>, SingleDungeonType::MINE},
    {MAKEITEM, OpenPage<Page::Smithy>},
    {COLLECTIONBOOK, OpenPage<Page::MonsterBook>, {}, 10},
    {DAYDUNGEON, OnShortcuts<&UI_Shortcut_MMO::OnClickWayOfTraning>, SingleDungeonType::DAYDUNGEON},
    {MUTU, OnShortcuts<&UI_Shortcut_MMO::OnClickProminenceHell>, SingleDungeonType::HEROCOMBAT},
    {PVP, OnShortcuts<&UI_Shortcut_MMO::OnClickPvp>, SingleDungeonType::PVP},
    {MARKET, OpenPage<Page::Market>, {}, 11},
    {INVEN, OpenPage<Page::Bag>},
    {STORE, OpenPage<Page::Shop>},
    {SKILL, OpenPage<Page::Skills>},
    {SINGLEDUNGRON, OpenDungeons},
    {JOBUPGRADE, OpenPage<Page::ClassStep>},
    {NICKTITLE, OpenPage<Page::Titles>, {}, 6},
    {BOSSGUIDE, OpenPage<Page::BossGuide>},
};

const Way* WayTo(GoPageType page) {
  const auto* way = std::ranges::find(ways, page, &Way::page);
  return way == std::end(ways) ? nullptr : way;
}

} // namespace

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

bool LeadsBack(GoPageType page) {
  constexpr std::array windows{MAKEITEM, COLLECTIONBOOK, MARKET, INVEN, STORE, SKILL, JOBUPGRADE, NICKTITLE};
  return std::ranges::count(windows, page) > 0;
}

void GoTo(GoPageType page) {
  const Way* way = WayTo(page);
  if (way) way->open();
}
