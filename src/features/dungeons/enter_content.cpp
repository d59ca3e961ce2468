/*
 * Decides whether the player may enter a single-player game mode and asks the lobby's connection
 * to change to it. Both hooks go through the same checks and the same request; they differ in what
 * must exist beforehand and in the lobby flag they pass on. A result of false means that nothing
 * was requested.
 */
#include "ui/menu/enter_content.h"
#include "core/events/notices.h"
#include "net/world_map_packet_manager.h"
#include "player/items/conversions.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/menu_guards.h"
#include "world/field/world_map_field_manager.h"
#include "world/private_lobby/lobby.h"

namespace {

void ShowOpenLevel(SingleDungeonType content) {
  for (const auto* dungeon : TableManager::instance->tableDataSingleDungeon.GetDatas()) {
    if (dungeon->type != static_cast<std::int32_t>(content)) continue;
    return CommonMethod::CreateEventOpenTooltip(Text("IDS_SingleDungeon_Level_UnLock", dungeon->openValue));
  }
}

bool MayEnter(SingleDungeonType content) {
  if (!CommonMethod::GetSingleDungeonOpenState(content)) {
    ShowOpenLevel(content);
    return false;
  }
  // A fighting or dead hero is refused without a message from here. Where there is no field
  // manager, this check is skipped.
  const auto field = WorldMap_FieldManager::instance;
  if (field && (field->GetLocalPlayerBattleState() || field->GetLocalPlayerDie())) return false;
  return !BlockedByPartyMove();
}

bool Enter(SingleDungeonType content, bool fromLobby) {
  if (!MayEnter(content)) return false;
  if (content == SingleDungeonType::STORY)
    AlarmMessageManager::instance().NoteVisit(eEventDelegate::DUNGEON_SINGLE);
  Lobby::Connection()->ChangeSingleMode(content, fromLobby);
  return true;
}

// Without a world map connection a lobby must exist, and the flag is true; otherwise the
// connection's own isLobby decides.
const DefineHook entering(EnterContent, [](SingleDungeonType content) {
  const auto connection = WorldMap_PacketManager::instance;
  return (connection || Lobby::instance) && Enter(content, !connection || connection->isLobby);
});

const DefineHook changing(ChangeContent, [](SingleDungeonType content) {
  return WorldMap_PacketManager::instance && Enter(content, true);
});

} // namespace
