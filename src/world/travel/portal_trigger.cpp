/*
 * Runs a portal that stands in a scene: it shows a name tag while the hero is near, reacts to his
 * touch and requests the warp. There are two ways through. Contact leads a field hero through
 * OnTriggerEnter, which warps without a question, sometimes after a wait that OnTriggerStay
 * drives. TriggerStart instead captures the hero, builds a question and lets EventPartyMove either
 * ask it or send the request at once. The captured `townHero` or `fieldHero` must last until the
 * answer, so the functions that send are the ones that clear it.
 */
#include "world/travel/portal_trigger.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/date.h"
#include "engine/base/log.h"
#include "engine/host/input.h"
#include "engine/scene/assets.h"
#include "hud/ui_joystick.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "world/field/world_map_dungeon_info.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/errands.h"
#include "world/hero/local_player.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/local_hero.h"
#include "world/travel/region_level.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(PortalTrigger);

using enum WorldMap_CM_Protocol;
using Stop = eSTATUSPLAYER_AUTOPILOT;

namespace {

// Ask opens the popup under this name and CloseQuestion closes it by the same name, so both must
// use this constant.
constexpr std::string_view questionName = "portal";

using Portals = WorldMap_PortalManager;

constexpr float tagReach = 10;
constexpr float destinationReach = 1;

bool InTown() {
  return IsPublicTown(GlobalUtil::GetApplicationLoaded_SceneType());
}

bool InField() {
  return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD;
}

// Stops the hero, or he would walk on through the portal, which would close the question.
void StopWalking() {
  LetGoOfKeys();
  if (UI_Joystick::instance) UI_Joystick::instance->ResetJostickPosition();
}

// Returns true while the scene itself shows something that the player has to see to its end. If a window
// shows it, such as a card that is drawn, the hero waits for the window.
bool IsSceneTaken() {
  return !MayBeInterrupted() && !IsPageOpen();
}

} // namespace

void PortalTrigger::Describe(Kind<PortalTrigger>& kind) {
  kind.Member("portalIndex", &PortalTrigger::portalIndex);
}

// Index 0 means that no portal is set, and the object is switched off. An index without a row
// leaves the object active but gives the tag neither a transform nor a pivot.
void PortalTrigger::OnCreate() {
  if (portalIndex == 0) return Object().SetActive(false);
  if (!DepartureRow()) return;
  uiNameTransform = Object();
  PivotSetting();
}

const TableDataPortal* PortalTrigger::DepartureRow() const {
  return TableManager::instance ? TableManager::instance->tableDataPortal.GetData(portalIndex) : nullptr;
}

// Returns null if the target has no row, unlike GetArrivalPortalData, which falls back to the
// portal's own row.
const TableDataPortal* PortalTrigger::ArrivalRow() const {
  const auto* departure = DepartureRow();
  return departure ? TableManager::instance->tableDataPortal.GetData(departure->targetPortalIndex) : nullptr;
}

// The name tag.

void PortalTrigger::PivotSetting() {
  if (const auto* row = DepartureRow()) {
    pivot = row->offset;
  } else {
    LogMgr::Log(LogEnum::Default, "WarpTrigger - PivotSetting - TableDataWP data is null({0})", portalIndex);
  }
}

// The tag carries the name of the arrival portal, so it tells where the portal leads, not where it
// stands.
void PortalTrigger::PotalLabelSetting() {
  if (portalIndex == 0) return;
  const auto* arrival = ArrivalRow();
  if (!arrival)
    return LogWarning("WarpTrigger - PotalLabelSetting - TableDataWP data is null({0})", portalIndex);
  if (FindParent()) MakeTag(LoadTemplate(tagTemplate), arrival->nameTag, arrival->fieldType, "WarpTrigger");
}

bool PortalTrigger::CheckDistance() const {
  return glm::distance(CommonMethod::GetLocalPlayerPosition(), Object().Position()) <= tagReach;
}

// `heroIsNear` remembers the last state, so the tag is made once when the hero comes within reach
// and not on each frame. Beyond that reach it is destroyed.
void PortalTrigger::OnLateFrame() {
  if (portalIndex == 0) return;
  if (!CheckDistance()) {
    heroIsNear = false;
    return DestroyUILabel();
  }
  if (!heroIsNear) {
    // Leaves before `heroIsNear` is set, so the tag is tried again on each frame until the shop is
    // closed.
    if (IsOpen(Page::Shop)) return;
    heroIsNear = true;
    PotalLabelSetting();
  }
  PlaceTag(true);
}

// Contacts.

bool PortalTrigger::HoldsLocalHero(const Collider& collider) const {
  if (!IsTaggedPlayer(collider)) return false;
  // The kind of hero must fit the loaded scene: a town hero counts only in a town, a field hero
  // only in the field.
  return (LocalTownHero(collider) && InTown()) || (LocalFieldHero(collider) && InField());
}

void PortalTrigger::OnTriggerStay(Collider& other) {
  // After the first contact, `triggerStay` makes later frames end here unless a wait is running.
  if ((triggerStay && !wait.IsRunning()) || !HoldsLocalHero(other)) return;
  triggerStay = true;
  if (const auto hero = FieldHero(); hero && hero->IsAuto())
    wait.Cancel(); // the player has sent him hunting here
  // Running OnTriggerEnter again repeats all its checks, so a battle that began during the wait
  // still holds the hero back.
  if (wait.IsRunning()) wait.Update([this, &other] { OnTriggerEnter(other); });
}

// True tells OnTriggerEnter to go no further for now, either because the scene is taken or because
// a wait has just begun. False lets it go on to the warp: the hero isn't navigating, or
// `wait.Begin()` declined.
bool PortalTrigger::StopsForPlayer(CommonHero& hero) {
  if (!hero.IsNavigation()) return false;
  if (IsSceneTaken()) {
    hero.Navigation_Stop(Stop::EVENT_CLICK);
    return true;
  }
  if (!wait.Begin()) return false;
  hero.Navigation_Stop(Stop::ENTER_PORTAL);
  return true;
}

// Only the local hero resets the contact. Another player who leaves the portal must not cancel his
// wait.
void PortalTrigger::OnTriggerExit(Collider& other) {
  if (!HoldsLocalHero(other)) return;
  triggerStay = false;
  wait.Cancel();
}

// Decides whether a touch becomes a warp. The order matters: reasons to refuse come first, the
// wait next, and the hero's state is changed only once nothing can stop the warp.
void PortalTrigger::OnTriggerEnter(Collider& other) {
  const auto hero = IsTaggedPlayer(other) ? LocalFieldHero(other) : nullptr;
  if (!hero) return;
  if (hero->IsNavigation() && IsSceneTaken()) {
    hero->Navigation_Stop(Stop::EVENT_CLICK);
    return;
  }
  // Contact can be reported again while a warp is under way; this keeps a second request from
  // being sent.
  if (hero->GetIsWarp() || !hero->IsIdleOrMoveState()) return;
  if (hero->IsBattleState) {
    hero->BattleStateMessage(1);
    // Begins the wait only for a hero who was heading for this portal, and must do so before the
    // stop below, which may end the navigation that is tested here. OnTriggerStay can then try the
    // portal again.
    if (hero->IsNavigation() && IsBoundForHere(*hero)) wait.Begin();
    hero->Navigation_Stop(Stop::DEST_STOP_EXCEPTIN);
    return;
  }
  // A hero on his way to some other place may cross the portal without being taken. One whom the
  // player steers himself isn't navigating and passes this test.
  if (hero->IsNavigation() && !IsBoundForHere(*hero)) return;
  if (StopsForPlayer(*hero)) return;
  if (Portals::GetIsDungeon(portalIndex, false) && !IsDungeonOpen(*hero)) return;

  hero->ChangeStateForceIdle();
  if (WorldMap_PacketManager::instance) {
    if (hero->IsNavigation()) hero->Navigation_Stop(Stop::FIELD_WARP);
    RequestFieldWarp();
  } else {
    // Without a packet manager no request can go out, so the hero is given the portal index
    // directly.
    hero->InPortal(portalIndex);
  }
  // Within the same scene the target area has to be activated here. The area counts from 0, as
  // GetOutPortalArea returns it.
  if (!Portals::ChangeScene(portalIndex))
    WorldMap_FieldManager::instance->ActivateWarpTargetArea(Portals::GetOutPortalArea(portalIndex, false));
}

// Tests x and z separately, which makes a square and not a circle: gaps of 0.9 and 0.9 pass,
// though the distance is about 1.27. Height is ignored.
bool PortalTrigger::IsBoundForHere(const WorldMap_PC_Controller& hero) const {
  const Vec3 gap = glm::abs(hero.GetCurrentNavMeshDestination() - Object().Position());
  return gap.x <= destinationReach && gap.z <= destinationReach;
}

// An unknown dungeon, or one the hero has no information on, counts as closed without a word. The
// tooltip appears only for a dungeon that is known and closed, and only if it has a row of texts.
bool PortalTrigger::IsDungeonOpen(const WorldMap_PC_Controller& hero) const {
  const std::int32_t dungeonID = Portals::GetDungeonID_PortalIndex(portalIndex, true);
  if (dungeonID < 0) return false;
  const auto dungeon = hero.Get_DungeonInfo(dungeonID);
  if (!dungeon) return false;
  if (dungeon->isOpen) return true;
  if (const auto* texts = TableManager::instance->tableDataWorldRaidLocal.GetData(dungeonID))
    CommonMethod::CreateEventOpenTooltip(Text(texts->msg_close));
  return false;
}

// Use of the portal by a hero who stands in it.

bool PortalTrigger::CaptureHero() {
  if (InTown()) {
    townHero = TownHero();
    return townHero != nullptr;
  }
  // In any other scene there is no hero to capture. That still counts as success, and
  // EventPartyMove then skips both of its branches for heroes.
  if (!InField()) return true;
  fieldHero = FieldHero();
  // The field hero is kept even if his state makes this return false; the next capture overwrites
  // him.
  return fieldHero && fieldHero->IsIdleOrMoveState();
}

// NONE means that the portal can't be used now. Any other result names the kind of destination but
// doesn't prove that a request was sent: during a battle nothing is sent, and kinds other than
// town, field and dungeon are returned untouched.
E_SceneType PortalTrigger::TriggerStart(bool bForceGoTo) {
  using enum E_SceneType;
  if (portalIndex == 0 || !CaptureHero()) return NONE;
  const E_SceneType destination = Portals::GetPortalSceneType(portalIndex, false);
  if (!IsPublicTown(destination) && destination != FIELD && destination != DUNGEON) return destination;
  // An empty message is still a message. Only a missing one, which means that a table row wasn't
  // found, ends the attempt.
  const std::optional<std::string> message = destination == DUNGEON ? "" : Question();
  if (!message) return NONE;
  if (!CommonMethod::GetLocalPlayerBattleState()) EventPartyMove(destination, *message, 0, bForceGoTo);
  return destination;
}

// Returns true only if the hero is in a party, even if the party's move was blocked. The unnamed
// number isn't used.
bool PortalTrigger::EventPartyMove(E_SceneType eDest, const std::string& message, int, bool bForceGoTo) {
  bool navigated = false;
  if (InTown()) {
    if (!townHero) return false;
    // Read before the stop, because the choice between asking and sending below depends on whether
    // he was navigating.
    navigated = townHero->IsNavigation();
    if (navigated) townHero->Navigation_Stop(Stop::ENTER_PORTAL);
  } else if (InField()) {
    if (!fieldHero) return false;
    navigated = fieldHero->IsNavigation();
    if (navigated) fieldHero->Navigation_Stop(Stop::ENTER_PORTAL);
  }

  // Sends at once or asks first. The lambda holds references to local variables, which is sound
  // only because it is called before this function returns; the popup gets the member function and
  // not this lambda.
  const auto go = [&](void (PortalTrigger::*send)(), bool atOnce) {
    atOnce ? (this->*send)() : Ask(message, Action(send), OnClickCancel_Exception);
  };
  if (IsInParty()) {
    return MoveWithParty([&] {
      // In a party, having navigated here doesn't spare the question; only `bForceGoTo` does. For
      // a dungeon nothing is sent from here.
      if (eDest != E_SceneType::DUNGEON) go(&PortalTrigger::Send_PartyMove_Exception, bForceGoTo);
    });
  }
  if (IsPublicTown(eDest)) go(&PortalTrigger::SendGoToLobby_Exception, navigated || bForceGoTo);
  if (eDest == E_SceneType::FIELD) go(&PortalTrigger::SendGoToField_Exception, navigated || bForceGoTo);
  return false;
}

// If the party's move can't begin, the captured heroes are kept and no request goes out.
void PortalTrigger::Send_PartyMove_Exception() {
  if (!BeginPartyMove()) return;
  if (InTown()) RequestTownWarp();
  if (InField()) RequestFieldWarp();
  townHero = nullptr;
  fieldHero = nullptr;
}

void PortalTrigger::SendGoToField_Exception() {
  if (InTown()) RequestTownWarpFromHere();
  if (InField()) RequestFieldWarpToMap();
  townHero = nullptr;
  fieldHero = nullptr;
}

// Empties each field before using the hero, so neither outlives this call. A request is sent only
// from the field.
void PortalTrigger::SendGoToLobby_Exception() {
  if (const auto hero = std::exchange(townHero, nullptr)) hero->NavReset_EnterPortal();
  if (const auto hero = std::exchange(fieldHero, nullptr)) hero->NavReset_EnterPortal();
  if (InField()) RequestFieldWarp();
}

void PortalTrigger::OnClickCancel_Exception() {
  CommonMethod::ResetNavController();
  ThisHero().Of<Errands>().Forget(); // otherwise the hero would walk into the gate again
}

// Functions that all kinds of portals share.

std::optional<std::string> PortalTrigger::Question() const {
  const auto* arrival = ArrivalRow();
  if (!arrival) return {};
  const auto& scenes = TableManager::instance->tableDataSceneInfo;
  const auto* scene = scenes.GetData(arrival->sceneNum);
  // Both scenes must be known, though only the arrival is named in the text. The departure row
  // can't be null here, because ArrivalRow was reached through it.
  if (!scene || !scenes.GetData(DepartureRow()->sceneNum)) return {};
  return WithMonsterWarning(Text("SysMsg_Another_In", Text(scene->localizeName)),
                            DepartureRow()->arrival_region);
}

void PortalTrigger::Ask(std::string_view message, std::function<void()> confirm,
                        std::function<void()> cancel) {
  StopWalking();
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                                  .text = std::string(message),
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .onYes = std::move(confirm),
                                                  .otherwise = std::move(cancel),
                                                  .name = std::string(questionName)});
}

void PortalTrigger::CloseQuestion() {
  CommonMethod::CreateEventCloseTitlePopup_OneBtn(questionName);
}

// Closes the question first, since that needs no world map; the rest is skipped without one.
void PortalTrigger::CloseDialogs() {
  CloseQuestion();
  if (!UI_WorldMap::instance) return;
  UI_WorldMap::instance->SetDungeonID(0); // an answer that is still to come must not open the board again
  ::CloseDungeonSignBoard();
}

void PortalTrigger::OpenDungeonDialog(int portal) {
  StopWalking();
  ::OpenDungeonDialog(portal);
}

bool PortalTrigger::IsInParty() {
  return ThisHero().Of<Party>().IsJoined();
}

// True means that the party's rules handled the move, not that `move` ran.
bool PortalTrigger::MoveWithParty(const std::function<void()>& move) {
  CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
  if (!BlockedByPartyMove()) move();
  return true;
}

void PortalTrigger::RequestFieldWarp() {
  SendRequest(Request_PortalWarp(FIELD_CM_POTAL_WARP));
}

void PortalTrigger::RequestTownWarp() {
  SendRequest(Request_MapPortalWarp(LOBBY_CM_MAP_PORTALWARP));
}

void PortalTrigger::RequestFieldWarpToMap() const {
  // The map must be noted before the request is sent. If the arrival row is missing, the request
  // still goes out and `fieldMapID` keeps its old value.
  if (const auto* arrival = ArrivalRow(); arrival && WorldMap_PacketManager::instance)
    WorldMap_PacketManager::instance->fieldMapID = arrival->mapID;
  RequestFieldWarp();
  LogMgr::Log(LogEnum::Default, "[Send Packet] FIELD_CM_POTAL_WARP~~~");
}

// Reports the portal's position as the hero's, because the server finds the portal by it.
void PortalTrigger::RequestTownWarpFromHere() const {
  const Vec3 position = Object().Position(), facing = Object().Forward();
  Request_Move move(LOBBY_CM_HERO_MAPMOVE);
  move.pos = {position.x, position.z};
  move.dir = {facing.x, facing.z};
  // Must go out before the warp request, which carries no position of its own here.
  SendRequest(move);
  RequestTownWarp();
  LogMgr::Log(LogEnum::Default, "[Send Packet] LOBBY_CM_MAP_PORTALWARP~~~{0}",
              Format("{0:yyyy-MM-dd HH:mm:ss}", LocalNow()));
}
