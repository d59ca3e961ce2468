// The hub's ways into single play, and what it knows of the windows there.
#include "core/common_method.h"
#include "core/global_util.h"
#include "features/chat/chat_display.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "protocol/guild/guild_info.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/lobby.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/tell_player.h"
#include "world/field/world_map_field_manager.h"
#include "world/windows/ui_world_map.h"

namespace {

// AniCheck waits this many seconds after a single result has opened before it sets
// EscapeButtonState.
constexpr double secondsWithoutBackKey = 4;

// The key of the text that says why no other content can be entered from here; empty where it can.
std::string_view WhyNoContent() {
  // The subtype is looked at first, so a mine gets its own text whatever the scene type is. NONE
  // and subtypes without a case go on to the switch by scene type.
  switch (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true)) {
    using enum E_FIELDSCENE_SUBTYPE;
    case MINE:
      return "IDS_System_ContentsMine";
    case PVP:
      return "IDS_System_ContentsBattle";
    case CASTLE:
      return "SysMsg_Castle_not_AnotherDungeon";
    case BOSS_EVENT:
    case SEVER_BATTLE:
      return "SysMsg_Cannot_Enter_AnotherDungeon";
    case NONE:
      break;
  }
  switch (GlobalUtil::GetApplicationLoaded_SceneType()) {
    using enum E_SceneType;
    case ADEVENTURE:
    case SEALSTONE:
    case PERFORM:
    case INFERNO:
    case MUTU:
      return "SysMsg_SingleDungeon_not_AnotherDungeon";
    case GUILDLOBBY:
      return "IDS_System_ContentsGuild";
    case GUILD_RAID:
      return "SysMsg_Cannot_Enter_AnotherDungeon";
    default:
      return {};
  }
}

// Takes the level from the first row of this type, in the order of the table. Without such a row,
// the player is told nothing.
void TellOpenLevel(SingleDungeonType content) {
  for (const auto* dungeon : TableManager::instance->tableDataSingleDungeon.GetDatas()) {
    if (dungeon->type != static_cast<std::int32_t>(content)) continue;
    return CommonMethod::CreateEventOpenTooltip(Text("IDS_SingleDungeon_Level_UnLock", dungeon->openValue));
  }
}

} // namespace

// The checks run from the lasting reason to the passing ones, and the first that fails ends the
// call. True means that no check refused; it is also returned when there is no packet manager and
// so no request to change the mode.
bool SupportManager::GotoContent(SingleDungeonType content, bool _isLobby) {
  if (!CommonMethod::GetSingleDungeonOpenState(content)) {
    TellOpenLevel(content);
    return false;
  }
  // Without a field manager there is no fight or death to look at, so the check is skipped. A
  // player who is fighting or dead is turned away here without a message.
  const auto field = WorldMap_FieldManager::instance;
  if (field && (field->GetLocalPlayerBattleState() || field->GetLocalPlayerDie())) return false;
  if (OnClick_Exception()) return false;
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->ChangeSingleMode(content, _isLobby);
  return true;
}

// For buttons, which don't know the lobby flag: it comes from the packet manager. Without one, the
// tap does nothing, and even the tooltip about the level stays away, because GotoContent isn't
// reached.
void SupportManager::OnClickContent(SingleDungeonType content) {
  if (WorldMap_PacketManager::instance) GotoContent(content, WorldMap_PacketManager::instance->isLobby);
}

bool SupportManager::GotoStory(bool _isLobby) {
  return GotoContent(SingleDungeonType::STORY, _isLobby);
}

bool SupportManager::GotoColosseum(bool _isLobby) {
  return GotoContent(SingleDungeonType::HEROCOMBAT, _isLobby);
}

bool SupportManager::GotoTowerOfOrdeal(bool _isLobby, int) {
  return GotoContent(SingleDungeonType::TRIALTOWER, _isLobby);
}

bool SupportManager::GotoWayOfTraning(bool _isLobby) {
  return GotoContent(SingleDungeonType::DAYDUNGEON, _isLobby);
}

bool SupportManager::GotoSealedMemory(bool _isLobby, int) {
  return GotoContent(SingleDungeonType::SEALSTONE, _isLobby);
}

void SupportManager::OnClickStory() {
  OnClickContent(SingleDungeonType::STORY);
}

void SupportManager::OnClickColosseum() {
  OnClickContent(SingleDungeonType::HEROCOMBAT);
}

void SupportManager::OnClickTowerOfOrdeal(int) {
  OnClickContent(SingleDungeonType::TRIALTOWER);
}

void SupportManager::OnClickWayOfTraning() {
  OnClickContent(SingleDungeonType::DAYDUNGEON);
}

void SupportManager::OnClickSealedMemory(int) {
  OnClickContent(SingleDungeonType::SEALSTONE);
}

// True means that entry is barred here and that the player has just been told why. Callers have to
// stop on true, not on false.
bool SupportManager::IsContent() {
  const std::string_view why = WhyNoContent();
  if (!why.empty()) TellPlayer(why);
  return !why.empty();
}

// Both amounts are stored only while the shortcut bar exists. Otherwise this answer is dropped,
// and UserInfo keeps its former values.
void SupportManager::SetGuildWealth(const Receive_Guild_Info& param) {
  if (!UI_Shortcut_MMO::instance) return;
  UserInfo::instance().SetGoods(WealthType::guild_gold, param.m_GuildInfo.guild_gold);
  UserInfo::instance().SetGoods(WealthType::guild_seal, param.m_GuildInfo.guild_seal);
}

// Only opening starts the wait. Passing false clears the flag but doesn't stop a wait that has
// begun.
void SupportManager::SingleResultIsOpen(bool value) {
  _SingleResultIsOpen = value;
  if (value) StartRoutine(AniCheck());
}

// Doesn't look at _SingleResultIsOpen again after the wait, so EscapeButtonState also becomes true
// if the flag was cleared in the meantime.
Routine SupportManager::AniCheck() {
  co_await Seconds(secondsWithoutBackKey);
  EscapeButtonState = true;
}

// DungeonCheck lets this run once for each time it is set: the first call clears it, and further
// calls return at once. The chat is stopped even if there is no world map to fade.
void SupportManager::SingleDungeonCheckEnd() {
  if (!DungeonCheck) return;
  if (UI_WorldMap::instance)
    UI_WorldMap::instance->FadeOutDungeonMainCategory(eEventDelegate::DUNGEON_SINGLE);
  DungeonCheck = false;
  StopChat();
}
