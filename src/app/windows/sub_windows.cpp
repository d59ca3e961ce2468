// Small windows of other features that are children of the HUD's root. They are found by name.
#include "core/events/notices.h"
#include "core/global_util.h"
#include "engine/scene/assets.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/gacha/ui_world_map_inventory.h"
#include "features/party/ui_party_list.h"
#include "features/party/ui_party_mmo.h"
#include "features/party/ui_player_info_simple.h"
#include "features/quest/windows/ui_quest_category.h"
#include "features/quest/windows/ui_quest_episode_step.h"
#include "features/quest/windows/ui_quest_grade_pop_up.h"
#include "features/raid/ui_dungeon_complete.h"
#include "features/raid/ui_dungeon_sign_board.h"
#include "features/raid/ui_guild_raid_list.h"
#include "features/tutorial/tutorial_manager.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "player/account/quest_info.h"
#include "player/items/game_item.h"
#include "player/social/guild_data.h"
#include "player/social/guild_raids.h"
#include "protocol/field/travel.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"
#include "world/dungeon/raid_rules.h"
#include "world/panels/ui_world_map_castle_occupation.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Describes one kind of window: the path of its parent below the root, the path of its template,
// and the name its copy gets. It keeps no reference to an open window, but looks it up by parent
// and name each time. Two kinds under the same parent therefore need different names.
template <class Window>
struct SubWindow {
  // Creates a new window, even if one of the same class is open. Logs an error if something is missing.
  Ref<Window> Open(const SceneObject& root, std::string_view operation) const {
    const Ref<SceneObject> group = root.Find(parent);
    // The template is loaded only if the parent exists, so each failure gets its own message
    // below. Both leave layout null, which is why one test is enough afterwards.
    const Ref<SceneObject> layout = group ? LoadTemplate(path) : nullptr;
    if (!group) {
      LogMgr::LogError(LogEnum::Default,
                       "[UI_WorldMap : SetPrefab] Find Transform Fail. Transform Path = {0}", parent);
    } else if (!layout) {
      LogMgr::LogError(LogEnum::Default, "[UI_WorldMap : SetPrefab] Fail! Find Prefab. Prefab Path = {0}",
                       path);
    }
    if (!layout) return {};
    const Ref<SceneObject> window = layout->CopyUnder(group, SceneObject::Place::Zero);
    // ObjectIn searches for this name, which may differ from the template's. Without it, Find and
    // Close would miss the window: the copy of Panel_DungeonComplete, for example, must be called
    // DungeonComplete.
    window->name = name;
    return ScriptOf(window, operation);
  }

  // Joins the parent and the name into one path, such as UI/Common/DungeonComplete. It finds the
  // object even if its script is missing, and logs nothing.
  Ref<SceneObject> ObjectIn(const SceneObject& root) const {
    return root.Find(fmt::format("{}/{}", parent, name));
  }
  Ref<Window> Find(const SceneObject& root, std::string_view operation) const {
    return ScriptOf(ObjectIn(root), operation);
  }
  // Does nothing if the window isn't open, so the Open methods below can call it first without a
  // test.
  void Close(const SceneObject& root, std::string_view operation) const {
    if (const Ref<Window> window = Find(root, operation)) window->Object().Destroy();
  }

  // A missing object is the normal case of a closed window and stays silent. Only an object
  // without the expected script is logged. Callers pass __func__ as operation, so the message
  // names the method that was looking.
  static Ref<Window> ScriptOf(Ref<SceneObject> object, std::string_view operation) {
    const Ref<Window> window = object ? object->Get<Window>() : nullptr;
    if (object && !window)
      LogMgr::LogError(LogEnum::Default, "[UI_WorldMap : {}] Fail! Find Script. Script Name = {}", operation,
                       TypeName(typeid(Window)));
    return window;
  }

  std::string_view parent, path, name;
};

using Hud = UI_WorldMap;
constexpr std::string_view common = "UI/Common";

constexpr SubWindow<UI_WorldMap_Inventory> gachaInventory{Hud::TOP_RIGHT, "Prefabs/InGame/GachaInventory",
                                                          Hud::GACHAINVENTORY};
constexpr SubWindow<UI_QuestEpisode_Step> episodeStep{Hud::CENTER, "Prefabs/InGame/Episode_Step",
                                                      "Episode_Step"};
constexpr SubWindow<UI_QuestGrade_PopUp> questGrade{Hud::CENTER, "Prefabs/OutGame/Quest/QuestGrade_PopUp",
                                                    "QuestGrade_PopUp"};
constexpr SubWindow<UI_QuestCategory> questCategory{Hud::CENTER, "Prefabs/OutGame/Quest/QuestCategory_PopUp",
                                                    "UI_QuestCategory"};
constexpr SubWindow<UI_PlayerInfo_Simple> playerInfo{common, "Prefabs/InGame/Panel_PlayerInfo_Simple",
                                                     "Panel_PlayerInfo_Simple"};
constexpr SubWindow<UI_DungeonSignBoard> signBoard{common, "Prefabs/InGame/RaidDungeon_SignBoard",
                                                   "RaidDungeon_SignBoard"};
// This window isn't below the centre of the HUD, because that is hidden while a result is shown.
constexpr SubWindow<UI_DungeonComplete> dungeonComplete{common, "Prefabs/InGame/Panel_DungeonComplete",
                                                        "DungeonComplete"};
constexpr SubWindow<UI_PartyList> partyList{Hud::CENTER, "Prefabs/InGame/UI_PartyList", "UI_PartyList"};
constexpr SubWindow<UI_WorldMapCastleOccupation> castlePanel{
    common, "Prefabs/InGame/Panel_CastleOccupationRank", "CastleOccupation"};

// Ways to enter a raid.
enum RaidType { bySignBoard = 1, byRequest };

// Returns the id of the dungeon behind the portal, or a negative number.
std::int32_t DungeonBehind(int portalIndex) {
  // Goes from the portal to its arrival portal, from that to the scene's row, and from the row's
  // reference_id to the dungeon. A negative index or a missing row ends the chain, and the result
  // is -1.
  const auto* arrival =
      portalIndex >= 0 ? WorldMap_PortalManager::GetArrivalPortalData(portalIndex) : nullptr;
  const auto* scene =
      arrival ? TableManager::instance->tableDataSceneInfo.GetData(arrival->sceneNum) : nullptr;
  return scene ? WorldMap_PortalManager::GetDungeonID(scene->reference_id) : -1;
}

// The request type is a parameter because towns and the field send different ones, although the
// id, the portal and the expected answer are the same. UI_WorldMap::instance must exist, as it is
// used without a test.
template <class Request>
void AskOfRaid(int portalIndex) {
  Request request(CM_PORTAL_RAID_INFO);
  request.portalIndex_Event = portalIndex;
  AskToShow(*UI_WorldMap::instance, request, {.answers = {SM_PORTAL_RAID_INFO}});
}

// This and the following hooks lead free functions to methods of the HUD, so that callers need not
// know the class. While there is no HUD, the calls do nothing.
const DefineHook dungeonDialog(OpenDungeonDialog, [](int portal) {
  if (Hud::instance) Hud::instance->DungeonDialog(portal);
});
const DefineHook signBoardClosing(CloseDungeonSignBoard, [] {
  if (Hud::instance) Hud::instance->CloseDungeonSignBoard();
});
const DefineHook dungeonResult(ShowDungeonResult, [](E_UIResultDungeon type) {
  if (Hud::instance) Hud::instance->SetDungeonComplete(type);
});
const DefineHook dungeonResultClosing(HideDungeonResult, [] {
  if (Hud::instance) Hud::instance->CloseDungeonComplete();
});
const DefineHook gachaBag(OpenGachaBag, [] {
  if (Hud::instance) Hud::instance->OpenGachaInventory();
});

} // namespace

// Works as a switch: a second call closes the inventory. The test uses ObjectIn, because an
// inventory that isn't open is no error here.
void UI_WorldMap::OpenGachaInventory() {
  if (gachaInventory.ObjectIn(Object())) return CloseGachaInventory();
  if (const auto window = gachaInventory.Open(Object(), __func__)) {
    // The contents must be handed over before OnClickInventory shows them.
    window->Initialize(GameItem::instance->userGachaInventoryInfo);
    window->OnClickInventory();
  }
}

// Unlike the other windows here, a missing inventory is logged as an error, so check that it
// exists before calling. An open one is first folded by OnClickInventory and then destroyed.
void UI_WorldMap::CloseGachaInventory() {
  if (!gachaInventory.ObjectIn(Object()))
    return LogMgr::LogError(LogEnum::Default,
                            "[UI_WorldMap : CloseGachaInventory] Find Transform Fail. Transform Path = {0}",
                            GACHAINVENTORY);
  if (const auto window = gachaInventory.Find(Object(), __func__)) {
    if (window->isInventoryOpen()) window->OnClickInventory();
    window->Object().Destroy();
  }
}

void UI_WorldMap::OpenEpisode(int episode, int step, int lastStep, std::shared_ptr<QuestInfo> quest) {
  if (const auto window = episodeStep.Open(Object(), __func__))
    window->SetEpisode(episode, step, lastStep, quest);
}

void UI_WorldMap::CloseEpisode() {
  episodeStep.Close(Object(), __func__);
}

void UI_WorldMap::OpenQuestGradePopup(const std::vector<std::shared_ptr<QuestInfo>>& quests) {
  CloseQuestGradePopup(); // otherwise a second tap would hide the first window below a new one
  if (const auto window = questGrade.Open(Object(), __func__)) window->SetQuestData(quests);
}

void UI_WorldMap::CloseQuestGradePopup() {
  questGrade.Close(Object(), __func__);
}

void UI_WorldMap::OpenQuestCategory(const std::shared_ptr<QuestInfo>& quest) {
  CloseQuestCategory(); // otherwise a second tap would hide the first window below a new one
  const auto window = questCategory.Open(Object(), __func__);
  if (!window) return;
  // Without a quest, or without its QuestMMO row, the window opens with no slot in focus. The
  // focus is set before the window becomes visible.
  if (quest && quest->QuestMMO) window->FocusQuestSlotSetting(quest->QuestMMO->exception_condition);
  window->SetVisible(true);
}

void UI_WorldMap::CloseQuestCategory() {
  questCategory.Close(Object(), __func__);
}

void UI_WorldMap::OpenPlayerInfo_Simple(std::uint32_t hero, int power) {
  ClosePlayerInfo_Simple(); // an open card shows another player
  const auto window = playerInfo.Open(Object(), __func__);
  if (!window) return;
  // OpenWindow can fail for this hero. The new card is then destroyed at once, so that no empty
  // one stays on the screen, and the power is set only on success.
  if (!window->OpenWindow(hero)) return window->Object().Destroy();
  window->SetPower(power);
}

void UI_WorldMap::ClosePlayerInfo_Simple() {
  playerInfo.Close(Object(), __func__);
}

// The new window isn't returned. Callers get it from GetPartyList, which finds it by name and
// gives null if there is none.
void UI_WorldMap::OpenPartyList() {
  partyList.Open(Object(), __func__);
}

Ref<UI_PartyList> UI_WorldMap::GetPartyList() const {
  return partyList.Find(Object(), __func__);
}

void UI_WorldMap::ClosePartyList() {
  partyList.Close(Object(), __func__);
}

// The raid's dungeon_type decides the way in. Type 1 opens the sign board at once, with zeros for
// the time limit and the play counts. Type 2 asks the server first. Other types, and portals
// without a raid behind them, are ignored.
void UI_WorldMap::DungeonDialog(int portalIndex) {
  const std::int32_t dungeon = DungeonBehind(portalIndex);
  const auto* raid =
      dungeon >= 0 ? TableManager::instance->tableDataWorldRaidDungeon.GetData(dungeon) : nullptr;
  if (!raid) return;
  if (raid->dungeon_type == bySignBoard) return OpenDungeonSignBoard(dungeon, 0, 0, 0, false);
  if (raid->dungeon_type != byRequest) return;
  // Kept for ShowRaidIsClosed, which takes the raid's closing text from this id. It is set before
  // the request goes out, so it is in place when an answer arrives.
  dungeonID = dungeon;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // The scene decides the type of request. In a scene that is neither a public town nor the field,
  // nothing is sent.
  if (IsPublicTown(scene)) AskOfRaid<Request_MapPortalWarp>(portalIndex);
  if (scene == E_SceneType::FIELD) AskOfRaid<Request_PortalWarp>(portalIndex);
}

void UI_WorldMap::OpenDungeonSignBoard(std::int32_t dungeon, int timeLimit, int playCount, int playMax,
                                       bool isAutoRelease) {
  // Without a row for the raid, the player is told that it is closed. The overload that returns
  // the board gives null instead and shows no message.
  if (!RaidRow(dungeon)) return ShowRaidIsClosed();
  if (const auto board = SignBoard())
    board->InitData_SignBoard(dungeon, timeLimit, playCount, playMax, isAutoRelease);
}

// Returns the open board, or opens a new one.
Ref<UI_DungeonSignBoard> UI_WorldMap::SignBoard() {
  // An open board is used again with new data, whereas the quest windows are destroyed and created
  // anew.
  const auto board = GetDungeonSignBoard();
  return board ? board : signBoard.Open(Object(), __func__);
}

// Uses the id that DungeonDialog stored, not the one passed to OpenDungeonSignBoard. If none is
// stored, or the raid has no texts, nothing is shown.
void UI_WorldMap::ShowRaidIsClosed() {
  const auto* texts =
      dungeonID > 0 ? TableManager::instance->tableDataWorldRaidLocal.GetData(dungeonID) : nullptr;
  if (!texts) return;
  // Forgets the raid once its message is due, so a further call shows nothing until an id is
  // stored again.
  dungeonID = 0;
  CommonMethod::CreateEventOpenTooltip(Text(texts->msg_close));
}

// The result is null if the raid has no row or the board can't be created, so callers must test
// it.
Ref<UI_DungeonSignBoard> UI_WorldMap::OpenDungeonSignBoard(std::int32_t dungeon, int timeLimit,
                                                           bool isAutoRelease) {
  const auto board = RaidRow(dungeon) ? SignBoard() : nullptr;
  if (board) board->SetData_SignBoard(dungeon, timeLimit, isAutoRelease);
  return board;
}

Ref<UI_DungeonSignBoard> UI_WorldMap::GetDungeonSignBoard() const {
  return signBoard.Find(Object(), __func__);
}

void UI_WorldMap::CloseDungeonSignBoard() {
  // The board is asked to close itself and isn't destroyed from here, unlike the windows that use
  // SubWindow::Close.
  if (const auto board = GetDungeonSignBoard()) board->CloseBoard();
}

void UI_WorldMap::SetDungeonComplete(E_UIResultDungeon type) {
  if (const auto window = dungeonComplete.Open(Object(), __func__)) window->Activate(type);
  // Runs even if the result window couldn't be created.
  ActivateRaidDisableUIResult();
}

void UI_WorldMap::CloseDungeonComplete() {
  dungeonComplete.Close(Object(), __func__);
}

void UI_WorldMap::OpenGuildRaidList(const Receive_GuildRaidInfo& raids) {
  // The raids are stored before the list opens, so that it can show the new ones.
  GuildRaids::Set(raids);
  UI_GuildRaidList::Open();
}

void UI_WorldMap::OpenGuildRaid(const Receive_GuildRaid_Open& raid) {
  GuildRaids::Open(raid);
}

void UI_WorldMap::UnlockGuildRaid(const Receive_GuildRaid_Unlock& raid) {
  GuildRaids::Unlock(raid);
}

void UI_WorldMap::SendCastleAuction() {
  if (!GuildData::IsGuild()) return ShowTooltipText("IDS_Guild_PopupMsg_NoGuild");
  SendRequest(Request_Guild_Info(CM_GUILD_INFO));
  // The request below needs the HUD, because AskToShow takes it as an argument. The guild info is
  // requested in either case. The answer may carry one of two ids, so both are given.
  if (!instance) return;
  AskToShow(*instance, Request_CastleWarApplicationBasicInfo(CM_CASTLE_WAR_APPLICATION_BASIC_INFO),
            {.answers = {SM_CASTLE_WAR_APPLICATION_BASIC_INFO, SM_CASTLE_AUCTION_BASIC_INFO}});
}

void UI_WorldMap::CreateCastleOccupation() {
  DestroyCastleOccupation(); // or a second one would hide the first, which could then never be closed
  castleOccupationSc = castlePanel.Open(Object(), __func__);
  // If the panel can't be created, the party box stays as it is and castleOccupation keeps its
  // value.
  if (!castleOccupationSc) return;
  castleOccupationSc->Initialize();
  // The party box folds away at once, since the new panel starts in view. Later changes reach it
  // through onFold.
  UI_Party_mmo::FoldAway(true);
  castleOccupationSc->onFold = &UI_Party_mmo::FoldAway; // one of the two boxes is in view
  castleOccupation = false;
}

void UI_WorldMap::DestroyCastleOccupation() {
  if (!castleOccupationSc) return;
  // The member is emptied before the panel is destroyed, so it never refers to a destroyed object
  // and a second call returns at the test above. After that the party box comes back into view.
  std::exchange(castleOccupationSc, {})->Object().Destroy();
  UI_Party_mmo::FoldAway(false);
}
