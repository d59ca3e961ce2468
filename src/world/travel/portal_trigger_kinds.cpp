/*
 * Takes the hero through the portals of fields, of towns and of the private lobby. In fields and
 * towns, OnTriggerEnter keeps the hero in `localHero`, looks up the kind of scene behind the
 * portal and passes it to EventPartyMove, which does nothing while `localHero` is null. For most
 * destinations, that function sends the request at once if the hero walks automatically, and
 * otherwise from the callback of a popup. The private lobby's portal has no party step and ends in
 * GoToMMOLobby.
 */
#include "world/travel/portal_trigger_kinds.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "core/settings/present_region.h"
#include "engine/host/store.h"
#include "engine/scene/scene.h"
#include "net/send_request.h"
#include "player/place/world_map_area.h"
#include "protocol/field/moves.h"
#include "protocol/hero/skills.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/menu/enter_content.h"
#include "world/hero/local_player.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/private_lobby/lobby.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/local_hero.h"
#include "world/travel/quest_guide.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/world_hooks.h"

COMPONENT(PortalTrigger_Field);
COMPONENT(PortalTrigger_Lobby);
COMPONENT(PortalTrigger_Single);

using Stop = eSTATUSPLAYER_AUTOPILOT;

namespace {

using Portals = WorldMap_PortalManager;

constexpr std::int32_t firstQuestInTown = 11004;

struct QuestPlace {
  QuestTitleType quest;
  E_SceneType scene;
};
// Quest types that aren't listed here leave the portal's own destination unchanged.
constexpr QuestPlace questPlaces[] = {{QuestTitleType::ADVENTURE, E_SceneType::ADEVENTURE},
                                      {QuestTitleType::PERFORM, E_SceneType::PERFORM},
                                      {QuestTitleType::INFERNO, E_SceneType::INFERNO},
                                      {QuestTitleType::STONE, E_SceneType::SEALSTONE},
                                      {QuestTitleType::MUTU, E_SceneType::MUTU}};

const QuestPlace* PlaceOfSelectedQuest() {
  if (!QuestGuide::instance) return nullptr;
  const auto found = std::ranges::find(questPlaces, QuestGuide::instance->FollowedType(), &QuestPlace::quest);
  return found == std::end(questPlaces) ? nullptr : found;
}

// Returns true if the player's quests let him go to the town. If his quest is unknown, as offline, he has
// come from the town and may go back.
bool MayLeavePrivateLobby() {
  // Without a quest guide the player has to stay. Otherwise quest 11003 still holds him, while
  // 11004 and -1 (no quest) let him go.
  if (!QuestGuide::instance) return false;
  const std::int32_t quest = QuestGuide::instance->GetCurrent_MainQuestID();
  return quest < 0 || quest >= firstQuestInTown;
}

// The two texts are joined without a separator, so a space or line break between them has to come
// from the texts.
std::string LeavingPartyText(std::string_view key) {
  return Text(key) + Text("IDS_Party_Msg_ChoiceExile");
}

} // namespace

// Fields.

void PortalTrigger_Field::Describe(Kind<PortalTrigger_Field>& kind) {
  kind.Extends<PortalTrigger>();
}

void PortalTrigger_Field::OnTriggerEnter(Collider& other) {
  using enum E_SceneType;
  const auto hero = LocalFieldHero(other);
  if (portalIndex == 0 || !hero || !hero->IsIdleOrMoveState()) return;
  // Keep the hero before the checks below, because EventPartyMove and the popup's callbacks work
  // with this reference and not with the collider.
  localHero = hero;
  if (hero->IsBattleState) hero->BattleStateMessage(1);
  // StopsForPlayer has to run first, also during a fight. It makes a hero who walks automatically
  // wait in the portal, so that this method runs again after the fight.
  if (StopsForPlayer(*hero) || hero->IsBattleState) return;

  const E_SceneType destination = Portals::GetPortalSceneType(portalIndex, false);
  // A dungeon gets an empty message because its dialog takes the place of the question. For the
  // other destinations, a missing question means that the tables lack a scene, and nothing is
  // sent.
  if (destination == DUNGEON) {
    EventPartyMove(DUNGEON, "", portalIndex);
  } else if (IsPublicTown(destination) || destination == FIELD) {
    if (const auto question = Question()) EventPartyMove(destination, *question, portalIndex);
  }
}

void PortalTrigger_Field::OnTriggerExit(Collider& other) {
  PortalTrigger::OnTriggerExit(other);
  // The check keeps the dialogs open when something other than the player's hero leaves the area.
  if (LocalFieldHero(other)) CloseDialogs();
}

bool PortalTrigger_Field::EventPartyMove(E_SceneType eDest, const std::string& message, int portalIndex) {
  using enum E_SceneType;
  if (!localHero) return false;
  // Read this before Navigation_Stop, because WalksByHimself depends on IsNavigation. In the
  // reverse order, a hero who walked in automatically could be asked like one whom the player
  // steers.
  const bool navigated = WalksByHimself(*localHero);
  if (localHero->IsNavigation()) localHero->Navigation_Stop(Stop::ENTER_PORTAL);

  const auto go = [&](void (PortalTrigger_Field::*send)(), bool atOnce) {
    atOnce ? (this->*send)() : Ask(message, Action(send));
  };
  if (IsInParty()) {
    // The lambda holds references to local variables, so MoveWithParty has to call it before it
    // returns. In a party, towns and fields share one request, and the edition doesn't matter:
    // only an automatic walk skips the question.
    return MoveWithParty([&] {
      eDest == DUNGEON ? OpenDungeonDialog(portalIndex) : go(&PortalTrigger_Field::Send_PartyMove, navigated);
    });
  }
  const bool atOnce = navigated || IsKwEdition();
  if (IsPublicTown(eDest)) go(&PortalTrigger_Field::SendGoToLobby, atOnce);
  if (eDest == FIELD) go(&PortalTrigger_Field::SendGoToField, atOnce);
  if (eDest == DUNGEON) OpenDungeonDialog(portalIndex);
  // False doesn't mean failure. It says that the move wasn't handled as one of the party, even if
  // a request has just been sent.
  return false;
}

void PortalTrigger_Field::SendGoToField() {
  RequestFieldWarpToMap();
}

void PortalTrigger_Field::SendGoToLobby() {
  // This can run from a popup's callback, long after EventPartyMove checked the hero, so check him
  // again.
  if (localHero) localHero->NavReset_EnterPortal();
  RequestFieldWarp();
}

void PortalTrigger_Field::Send_PartyMove() {
  if (BeginPartyMove()) RequestFieldWarp();
}

// Towns.

void PortalTrigger_Lobby::Describe(Kind<PortalTrigger_Lobby>& kind) {
  kind.Extends<PortalTrigger>();
}

void PortalTrigger_Lobby::OnTriggerEnter(Collider& other) {
  using enum E_SceneType;
  const auto hero = LocalTownHero(other);
  if (!hero) return;
  localHero = hero;
  if (StopsForPlayer(*hero)) return;

  E_SceneType destination = Portals::GetPortalSceneType(portalIndex, false);
  // An automatic walk follows the quest, unless the portal leads to the private lobby. With a
  // followed quest of type STONE, for example, the destination becomes SEALSTONE, which matches no
  // branch below, so this portal sends nothing.
  if (WalksByHimself(*hero) && Portals::GetResion_PortalDest(portalIndex, false) != privateLobbyRegion)
    destination = GetSelectQuestSceneType(destination);

  if (destination == PRIVATELOBBY) {
    // Request the stats for the bag's window now, because no server can send them in the private lobby.
    SendRequest(Request_Hero_StatWindow_AllInfos(WorldMap_CM_Protocol::CM_HERO_STATWINDOW_ALLINFOS));
    // The index is 0 because no step on the way to the private lobby reads it. In a party,
    // MovePartyTo also replaces this message with its own.
    EventPartyMove(PRIVATELOBBY, Text("IDS_MMO_Msg_ToPerLobby"), 0);
  } else if (destination == DUNGEON) {
    EventPartyMove(DUNGEON, "", portalIndex);
  } else if (destination == LOBBY || destination == FIELD || destination == GUILDLOBBY) {
    const auto question = Question();
    if (!question) return;
    // This is stored before the player answers, so the key can name a portal that he then declines
    // to use.
    Store().SetInt(Portals::portalKey, portalIndex);
    EventPartyMove(destination, *question, portalIndex);
  }
}

void PortalTrigger_Lobby::OnTriggerExit(Collider& other) {
  PortalTrigger::OnTriggerExit(other);
  if (LocalTownHero(other)) CloseDialogs();
}

bool PortalTrigger_Lobby::EventPartyMove(E_SceneType eDest, const std::string& message, int portalIndex) {
  using enum E_SceneType;
  if (!localHero) return false;
  // As in fields, read this before the walk is stopped.
  const bool navigated = WalksByHimself(*localHero);
  if (localHero->IsNavigation()) localHero->Navigation_Stop(Stop::ENTER_PORTAL);
  if (IsInParty()) return MoveWithParty([&] { MovePartyTo(eDest, message, portalIndex, navigated); });

  if (eDest == DUNGEON) {
    OpenDungeonDialog(portalIndex);
  } else if (eDest == PRIVATELOBBY) {
    // A hero who walks automatically isn't taken to the private lobby: there is neither a question
    // nor a request.
    if (!navigated) Ask(message, Action(&PortalTrigger_Lobby::SendGoToPrivateLobby));
  } else if (eDest == LOBBY || eDest == FIELD || eDest == GUILDLOBBY) {
    // The confirmed question goes through BeginPartyMove even for a hero without a party, whereas
    // an automatic walk sends its request directly.
    navigated ? RequestTownWarpFromHere() : Ask(message, Action(&PortalTrigger_Lobby::Send_PartyMove));
  }
  return false;
}

// Town portals for a hero in a party. The guild's lobby and the private lobby ignore `message` and
// ask with a text about the party instead. EventPartyMove has already stopped the walk, so
// `navigated` has to be passed in.
void PortalTrigger_Lobby::MovePartyTo(E_SceneType destination, const std::string& message, int portal,
                                      bool navigated) {
  using enum E_SceneType;
  using Self = PortalTrigger_Lobby;
  switch (destination) {
    case DUNGEON:
      return OpenDungeonDialog(portal);
    case LOBBY: // from the guild's lobby, which the main menu also opens for players in a party
    case FIELD:
      return navigated ? Send_PartyMove() : Ask(message, Action(&Self::Send_PartyMove));
    case GUILDLOBBY:
      if (navigated) return SendGoToGuildLobby();
      return Ask(LeavingPartyText("IDS_Party_Msg_Portal_Guild"), Action(&Self::SendGoToGuildLobby));
    case PRIVATELOBBY:
      if (navigated) return;
      return Ask(LeavingPartyText("IDS_Party_Msg_Portal_Private"), Action(&Self::SendGoToPrivateLobby));
    default:
      return;
  }
}

// The server has no request for the private lobby. It only stores where the hero was when he left. So report
// the end of the way back first, or the hero would come back into the gate, which would ask him again.
void PortalTrigger_Lobby::SendGoToPrivateLobby() {
  // Ask again whether there is a party, because it may have changed while the popup was open.
  if (IsInParty()) SendRequest(Request_Party_Leave(WorldMap_CM_Protocol::LOBBY_CM_PARTY_LEAVE));
  // Without an arrival row, no position is reported, but the hero still leaves. The request
  // carries x and z and drops the height.
  if (const auto* wayBack = ArrivalRow()) {
    Request_Move move(WorldMap_CM_Protocol::LOBBY_CM_HERO_MAPMOVE);
    move.pos = {wayBack->endPos.x, wayBack->endPos.z};
    SendRequest(move);
  }
  if (WorldMapLobby::instance) WorldMapLobby::instance->OnClickGoToLobby();
}

void PortalTrigger_Lobby::Send_PartyMove() {
  if (BeginPartyMove()) RequestTownWarp();
}

E_SceneType PortalTrigger_Lobby::GetSelectQuestSceneType(E_SceneType otherwise) {
  const auto* place = PlaceOfSelectedQuest();
  return place ? place->scene : otherwise;
}

void PortalTrigger_Lobby::GoToSealStone_Direct(int) {
  EnterContent(SingleDungeonType::SEALSTONE);
}

void PortalTrigger_Lobby::GoToINFERNO_DIRECT(int) {
  EnterContent(SingleDungeonType::TRIALTOWER);
}

// Unlike SendGoToPrivateLobby, this neither leaves the party nor reports a position.
void PortalTrigger_Lobby::GoToPrivateLobby() {
  if (WorldMapLobby::instance) WorldMapLobby::instance->OnClickGoToLobby();
}

// The player's own lobby.

void PortalTrigger_Single::Describe(Kind<PortalTrigger_Single>& kind) {
  kind.Extends<PortalTrigger>();
}

void PortalTrigger_Single::OnCreate() {
  PortalTrigger::OnCreate();
  // The lobby is looked up once, by its object's name. If there is none, `lobby` stays null and
  // OnTriggerEnter treats the hero as not walking automatically.
  if (const auto owner = FindObject("Lobby")) lobby = owner->Get<Lobby>();
}

void PortalTrigger_Single::OnTriggerEnter(Collider&) {
  if (portalIndex == 0) return;
  // The order of the cases matters. An automatic walk ends here in any case, and goes on to the
  // town without a question if the quests allow it. In the guild's lobby, the quests aren't
  // checked at all.
  if (const auto hero = lobby ? lobby->GetPCController() : nullptr; hero && hero->IsNavigation()) {
    hero->Navigation_Stop(Stop::ENTER_PORTAL);
    if (MayLeavePrivateLobby()) GoToMMOLobby();
  } else if (GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILDLOBBY) {
    AskToGoTo(WorldMap_Area::GetFieldAreaName(PresentRegion(), CommonMethod::GetLocalPlayerPosition()));
  } else if (!MayLeavePrivateLobby()) {
    // The empty callback makes this a mere notice: confirming it moves nobody.
    Ask(Text("IDS_PrivateLobby_FinishQuest"), {});
  } else if (const auto* scene = GetArrivalSceneInfo()) {
    AskToGoTo(Text(scene->localizeName));
  }
}

void PortalTrigger_Single::AskToGoTo(const std::string& place) {
  Ask(Text("SysMsg_Another_In", place), Action(&PortalTrigger_Single::GoToMMOLobby));
}

void PortalTrigger_Single::OnTriggerExit(Collider& other) {
  PortalTrigger::OnTriggerExit(other);
  CloseQuestion();
}

void PortalTrigger_Single::GoToMMOLobby() {
  // From the private lobby, the hero goes to the town and its region becomes the present one.
  // Otherwise, also without a portal manager, the portal is stored before the return starts.
  if (Portals::instance && Portals::instance->isPrivateLobby) {
    Lobby::GoToTown();
    return SetPresentRegion(townRegion);
  }
  Store().SetInt(Portals::portalKey, portalIndex);
  Portals::ReturnToMMOLobby();
  LogMgr::LogWarning(LogEnum::Default, "GoToMMO Lobby Private Lobby False");
}

// Follows the tables from this portal's row to its target portal, and from there to the scene.
// Returns null at the first missing row and logs which one it was. The departure row is checked
// first because the second message reads its target.
const TableDataSceneInfo* PortalTrigger_Single::GetArrivalSceneInfo() const {
  const auto missing = [](std::string_view what, int id) {
    LogMgr::LogWarning(LogEnum::Default, "Not Found Table Data. {} = {}", what, id);
    return nullptr;
  };
  const auto* departure = DepartureRow();
  if (!departure) return missing("Portal Index", portalIndex);
  const auto* arrival = ArrivalRow();
  if (!arrival) return missing("Arrival Portal Index", departure->targetPortalIndex);
  const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(arrival->sceneNum);
  return scene ? scene : missing("Scene Number", arrival->sceneNum);
}
