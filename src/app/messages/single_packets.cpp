// The connection of single play, from the check-in to the lobbies, the stages, and back to the world.
#include "app/messages/session_messages.h"
#include "core/events/event_manager.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "entry/heroes/ui_character_select_renewal.h"
#include "entry/sign_in/ui_captcha.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/tutorial/tutorial_manager.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "net/ask_once.h"
#include "net/connection_hooks.h"
#include "net/game_server.h"
#include "net/network_manager.h"
#include "net/packet_error_message.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/new_hero.h"
#include "player/account/played_stage.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "player/place/world_map_area.h"
#include "player/records_of.h"
#include "player/stats/team_statuses.h"
#include "protocol/account/session.h"
#include "protocol/content/arena.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/story.h"
#include "protocol/content/trial_tower.h"
#include "protocol/content/weekly_trials.h"
#include "protocol/field/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/modes/sealed_memory_data.h"
#include "stage/run/entry_payment.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/top_menu/ui_top_menu.h"
#include "stage/trials/ui_tower_of_ordeal_data.h"
#include "stage/trials/way_of_asceticism_data.h"
#include "stage/windows/ui_in_game_play_count.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "ui/popups/stage_popups.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/scene_exit.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

// Both objects exist whenever a handler runs, because messages arrive through them.
SingleDungeonData& Single() {
  return SingleDungeonData::instance();
}

WorldMap_PacketManager& TheConnection() {
  return *WorldMap_PacketManager::instance;
}

// Ends in one of three ways: a failed check-in leads to the title, a running stage sends its
// requests again, and a lobby is started again after a reconnection. In other cases nothing is
// sent, and the start waits for SM_MAP_DUNGEON_ENTER.
void CheckedInToSinglePlay(const Receive_WEBLobby_CheckIn& answer) {
  if (answer.result != 0) {
    LogMgr::LogWarning(LogEnum::Default, "Account WEB Checkin Fail");
    return TheConnection().GoTitle();
  }
  // This test must come before the one for the lobby, because a player in a stage needs his
  // pending requests repeated, not a new start of the lobby.
  if (InGameManager::instance) return InGameManager::instance->SendAgain();
  // Start the lobby again after a reconnection. The server doesn't ask for this if a start was lost and it
  // believes that the player is in a stage.
  const std::string_view scene = SingleDungeonData::LobbyScene(Single().lobby);
  // LobbyScene can return an empty name, which mustn't count as a match. The comparison makes sure
  // that the player is really in the scene of this lobby.
  if (GameServer().isReconnect && !scene.empty() && CommonMethod::sceneName == scene)
    Single().RequestDungeonInfo();
}

// Takes single play's handler off the connection before FollowCharacter connects to the town,
// because the messages from there aren't meant for this table. The buttons and the Shinmu display
// are reset only if they exist.
void ChangeHero(const Receive_CharacterChange& change) {
  TheConnection().SetPacketProcess({});
  FollowCharacter(change);
  if (UI_Buttons::instance) UI_Buttons::instance->ResetToUnitChange();
  if (UI_Shinmu::instance) UI_Shinmu::instance->Cancel();
}

// Serves both Receive_Error and Receive_Error2, which have packetID in common. The error is shown
// in each case, and only a refused CM_DUNGEON_LEAVE can lead to the title as well.
void Refused(const auto& error) {
  Packet_ErrorMessage::Receive_Error(error);
  // Go back to the title if the player hasn't reached the lobby, because he has no button for another
  // attempt.
  if (WorldMap_CM_Protocol{error.packetID} == CM_DUNGEON_LEAVE && WorldHero()) TheConnection().GoTitle();
}

// If the connection is lost while the player chooses another hero, he is still in the world. So check in
// there, not in a game mode.
void CheckInToSinglePlay(const ReceivePacket&) {
  // In any other scene, the check-in is for the game mode in contentType.
  if (ActiveScene() != SceneName::CHARACTER_SELECT) return Single().SendCheckinPacket();
  // The handler is removed before the check-in, so that the world server's answers don't end up in
  // the handlers of single play.
  TheConnection().SetPacketProcess({});
  CheckInHere();
}

void AddSingleSession(PacketHandlers& handlers) {
  AddSessionHandlers(handlers);
  // Refused is a template and can't be passed as a handler by its bare name. The lambda picks the
  // right version for each error type.
  const auto refused = [](const auto& error) { Refused(error); };
  handlers.On<Receive_Error>({SM_ERROR}, refused);
  handlers.On<Receive_Error2>({SM_ERROR2}, refused);
  handlers.On<Receive_Error3>({SM_ERROR3}, Packet_ErrorMessage::ReceiveError3);
  // Registered with the base type ReceivePacket, because the handler needs only the arrival of the
  // message and not its content.
  handlers.On<ReceivePacket>({LOBBY_SM_SERVER_READY}, CheckInToSinglePlay);
  handlers.On<Receive_WEBLobby_CheckIn>({SM_ACCOUNT_CHECKIN_WEBLOBBY}, CheckedInToSinglePlay);
  handlers.On<ReceivePacket>({SM_MAP_DUNGEON_ENTER},
                             [](const ReceivePacket&) { Single().RequestDungeonInfo(); });
  handlers.On<Receive_RegionWarp>({LOBBY_SM_REGION_WARP},
                                  [](const auto& warp) { Single().RegionWarp(warp); });
  handlers.On<Receive_Captcha_Key>({SM_CAPTCHA_KEY}, UI_Captcha::ReceiveKey);
  // The verdict goes straight to the captcha, without the test in JudgeCaptcha, because
  // LOBBY_SM_SERVER_READY announces the server here.
  handlers.On<Receive_Captcha_UserInput>({SM_CAPTCHA_USERINPUT}, UI_Captcha::ReceiveVerdict);
}

// Both lists fill the window that is already open, so no scene is loaded. isCharacterChangeSelect
// records which of the two arrived: false for the account's list, true for a change of hero, which
// has no last character and passes 0.
void AddAccount(PacketHandlers& handlers) {
  handlers.On<Receive_Account_Character_List>({SM_ACCOUNT_CHARACTER_LIST}, [](const auto& list) {
    TheConnection().isCharacterChangeSelect = false;
    SingleDungeonData::UpdateCharacterList(list.info, list.lastCharType, list.nickName);
  });
  handlers.On<Receive_CharacterList>({SM_HERO_CHARACTER_LIST}, [](const auto& list) {
    TheConnection().isCharacterChangeSelect = true;
    SingleDungeonData::UpdateCharacterList(list.lst_info, 0, list.nickName);
  });
  handlers.On<Receive_CharacterChange>({SM_HERO_CHARACTER_CHANGE}, ChangeHero);
  handlers.On<Receive_Tutorial_List>({SM_TUTORIAL_LIST}, KeepTutorials);
}

// Stores the new amounts before it updates the windows, so that a window that reads them gets the
// new state. The crystals are final totals that replace the old ones and aren't added. The free
// plays count for the current contentType, so the reply must arrive while that mode is still set.
void Recharged(const Receive_Game_Freeuse_Init& reply) {
  const auto& info = reply.sInfo;
  UserInfo::instance().SetGoods(WealthType::Crystal, info.nFinalCrystalGreen);
  UserInfo::instance().SetGoods(WealthType::Cash, info.nFinalCrystalRed);
  KeepFreePlays(Single().contentType, info.nFreePlayCount, info.nFreePlayReset);
  if (UI_SingleDungeon::instance) {
    UI_SingleDungeon::instance->Received_UpdateInfo();
    EventManager::instance().PostEvent(eEventMainKey::EMK_NOTICE_DIRTYMARK,
                                       NoticeManager::eNoticeEvent::Received_SingleDungeon,
                                       NoticeType::DUNGEON_SINGLE);
  }
  if (UI_TopMenu::instance) UI_TopMenu::instance->GameCountSetting(Single().contentType);
  if (UI_InGamePlayCount::instance) UI_InGamePlayCount::instance->SetFreeTicket(info.nFreePlayCount);
  ShowTooltipText("IDS_Dungeon_Entry_Reset");
}

// Stores the data with which a game mode begins. This happens before the sender of the request is notified.
template <class Reply>
void OnBasicInfo(PacketHandlers& handlers, WorldMap_SM_Protocol id,
                 void (SingleDungeonData::*keep)(const Reply&)) {
  // Reply is deduced from the member function, so the message is read as the type that this
  // function expects. The lambda keeps a copy of the pointer, because the table outlives this
  // call.
  handlers.On<Reply>({id}, [keep](const Reply& reply) { (Single().*keep)(reply); });
}

// The start functions below call this before SetCharacterData, so clearing the statuses can't
// remove anything that the new heroes bring. Keep that order when you add a mode.
void BeginPlay(SingleDungeonType content, const CSPACKET_SINGLE_DUNGEON_START_RESULT& start) {
  Single().dungeonStartToken = start.nStartTocken;
  TeamStatuses::instance().ClearTeamStatus(); // forget the heroes of a stage that was left without a result
  KeepEntries(content, start);
}

// A stage without a scene name can't be entered: the player gets a tooltip and stays where he is,
// and Main keeps its previous stage. Otherwise the stage's data and monsters are set before the
// scene loads, so that they are ready when it starts.
void EnterStage(std::int32_t stageId) {
  const StageEventInfo& stage = TableManager::instance->stageEventBaseData.GetStageEventData(stageId);
  if (stage.sceneName.empty()) return ShowTooltipText("IDS_Scene_Move_Fail");
  Main::SetStageInfo(stage);
  TableManager::instance->LoadStageMonster(stage.monsterTableID);
  CommonMethod::LoadLevel(stage.sceneName, true);
}

// Story mode sets the data of two heroes, the main one and the partner. It is also the one start
// here that takes the stage from the server's reply. The other modes use a stage that the client
// already holds.
void StartStory(const Receive_Game_Start_Grow& start) {
  BeginPlay(SingleDungeonType::STORY, start.sInfo);
  StoreTeamsBooks(start.booksOfPartner);
  Single().SetCharacterData(start.sCharMain, start.listCharMain, start.listSkillMain);
  Single().SetCharacterData(start.sCharSub, start.listCharSub, start.listSkillSub);
  EnterStage(start.sInfo.nStageID);
}

void StartWeeklyTrial(const Receive_Game_Start_Week& start) {
  Single().SetCharacterStatus(CharacterStatus(start.sCharacterInfo));
  BeginPlay(SingleDungeonType::DAYDUNGEON, start.sInfo);
  Single().SetCharacterData(start.sCharacterInfo, start.listChar, start.listSkill);
  WayOfAsceticismData::InitGameStart();
  // Main::stageId is read after InitGameStart has run, so a change that it makes there counts.
  EnterStage(Main::stageId);
}

void StartFloor(const Receive_Game_Start_Endless& start) {
  Single().SetCharacterStatus(CharacterStatus(start.sCharMain));
  BeginPlay(SingleDungeonType::TRIALTOWER, start.sInfo);
  const auto floor = UI_TowerOfOrdealData::GetStartingFloorInfo();
  // Without a starting floor there is no stage to enter, so the function ends before it sets the
  // hero's data.
  if (!floor) return;
  Single().SetCharacterData(start.sCharMain, start.listChar, start.listSkill);
  EnterStage(floor->table_data->reference_id);
}

// Works like StartWeeklyTrial, but the stage is the one stored as selected in SealedMemoryData.
// That selection must still be in place when the reply arrives.
void StartMemory(const Receive_Game_Start_Memory& start) {
  Single().SetCharacterStatus(CharacterStatus(start.sCharMain));
  BeginPlay(SingleDungeonType::SEALSTONE, start.sInfo);
  Single().SetCharacterData(start.sCharMain, start.listCharMain, start.listSkill);
  EnterStage(SealedMemoryData::selected_stage_id);
}

// The combat mode has a handler only for its basic info. Its start, finish and reward are among
// the ignored IDs below, as the sender of those requests handles the replies. Ignoring them keeps
// them from counting as unknown messages.
void AddContents(PacketHandlers& handlers) {
  OnBasicInfo(handlers, SM_BASIC_INFO_GROW, &SingleDungeonData::InitStoryInfo);
  OnBasicInfo(handlers, SM_BASIC_INFO_WEEK, &SingleDungeonData::InitWeekInfo);
  OnBasicInfo(handlers, SM_BASIC_INFO_ENDLESS, &SingleDungeonData::InitEndlessInfo);
  OnBasicInfo(handlers, SM_BASIC_INFO_MEMORY, &SingleDungeonData::InitMemoryInfo);
  OnBasicInfo(handlers, SM_BASIC_INFO_COMBAT, &SingleDungeonData::InitCombatInfo);
  handlers.On<Receive_Game_Start_Grow>({SM_GAME_START_GROW}, StartStory);
  handlers.On<Receive_Game_Start_Week>({SM_GAME_START_WEEK}, StartWeeklyTrial);
  handlers.On<Receive_Game_Start_Endless>({SM_GAME_START_ENDLESS}, StartFloor);
  handlers.On<Receive_Game_Start_Memory>({SM_GAME_START_MEMORY}, StartMemory);
  handlers.On<Receive_Game_Freeuse_Init>({SM_GAME_FREEUSE_INIT}, Recharged);
  // Only the sender of the request handles these.
  handlers.Ignore({SM_DUNGEON_RESURRECTION, SM_GAME_THEME_REWARD_GROW, SM_GAME_FINISH_GROW,
                   SM_GAME_FINISH_WEEK, SM_GAME_FINISH_ENDLESS, SM_GAME_THEME_REWARD_MEMORY,
                   SM_GAME_FINISH_MEMORY, SM_RIVAL_INFO, SM_RIVAL_CHANGE, SM_GAME_REWARD_COMBAT,
                   SM_GAME_START_COMBAT, SM_GAME_FINISH_COMBAT});
}

PacketHandlers SingleHandlers() {
  PacketHandlers handlers;
  AddSingleSession(handlers);
  AddAccount(handlers);
  AddContents(handlers);
  return handlers;
}

// Sets the game mode on entry. This must happen before the check-in, because SendCheckinPacket
// tells the server the mode from contentType.
const DefineHook content(EnterSinglePlay, [](SingleDungeonType type) {
  SingleDungeonData::instance().SetDungeonContentsType(type);
});
const DefineHook handler(HandleSinglePlayPacket, [](const std::shared_ptr<ReceivePacket>& packet) {
  SingleDungeonData::instance().PacketProcess(packet);
});

} // namespace

// Messages that this table doesn't know go on to the handlers that work in any scene. The table is
// built at the first message and then reused.
void SingleDungeonData::PacketProcess(const std::shared_ptr<ReceivePacket>& packet) {
  static const PacketHandlers handlers = SingleHandlers();
  if (!handlers.Handle(packet)) PacketHandlers::OfAnyScene().Handle(packet);
}

// Sends the account and the token that GoToWorld stored at the sign-in, so it needs a completed
// choice of a world.
void SingleDungeonData::SendCheckinPacket() const {
  LogMgr::Log(LogEnum::Default, "Send Web Lobby Checkin ConTentType = {0}", NameOf(contentType));
  const SessionEntity& session = NetworkManager::instance().sessionEntity;
  Request_WEBLobby_CheckIn request(CM_ACCOUNT_CHECKIN_WEBLOBBY);
  request.accountID = session.accountIdx;
  request.tokenKey = session.tokenId;
  request.dungeonType = static_cast<std::uint8_t>(contentType);
  SendRequest(request);
}

// sceneChange lets one warp run at a time: a second one that arrives during the wait is dropped.
// The flag is set only after the destination has been checked, so a refused warp doesn't block the
// next one.
void SingleDungeonData::RegionWarp(const Receive_RegionWarp& warp) {
  if (sceneChange) return;
  if (!LeadsToScene(warp)) return ShowTooltipText("IDS_Scene_Move_Fail");
  sceneChange = true;
  StartRoutine(RegionWarpRoutine(warp));
}

// Takes the warp by value, because it is still needed after the wait, when the message that
// brought it may be gone. The check-out goes first, while the old connection still stands. After
// the wait, the connection moves to the address in the warp, and then the region changes.
Routine SingleDungeonData::RegionWarpRoutine(Receive_RegionWarp warp) {
  CommonMethod::CreateEventClosePopupVictory(); // the tooltip would lie over its headline
  CheckOut(LOBBY_CM_ACCOUNT_CHECKOUT, TooltipOf(warp));
  const auto connection = WorldMap_PacketManager::instance;
  co_await RealSeconds(warpSeconds);
  // Without a connection the move is left out, but the lines below still run. Otherwise
  // sceneChange would stay set and block later warps.
  if (connection) {
    connection->RegionWarpDisconnect(warp.sockaddr_inet.GetIP(), warp.sockaddr_inet.GetPort());
    WorldMap_Area::RegionWarp(warp);
  }
  sceneChange = false;
  PlayedStage::type = E_StageEventType::NONE;
}

// Fills the window at once, without the frame of delay in
// WorldMap_PacketManager::UpdateCharacterList, because no scene is loaded just before. If there is
// no window, the list is dropped.
void SingleDungeonData::UpdateCharacterList(const std::vector<CSPACKET_CHARACTERLIST_CHARINFO>& list,
                                            std::uint32_t lastCharacter, const std::string& nickname) {
  const auto object = FindObject("UI_CharacterSelect_Renewal");
  if (const auto window = object ? object->Get<UI_CharacterSelect_Renewal>() : nullptr)
    window->SetCharacterInfomation(list, lastCharacter, nickname);
}
