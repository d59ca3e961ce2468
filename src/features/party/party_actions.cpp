// Actions of a party's member: go to another member, call all members, leave. The leader can also remove a
// member or hand over the lead.
#include "core/events/notices.h"
#include "core/global_util.h"
#include "engine/drawing/text_layout.h"
#include "engine/widgets/button.h"
#include "features/party/party_requests.h"
#include "features/party/the_party.h"
#include "features/party/ui_party_mmo.h"
#include "features/party/ui_party_move_alarm.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/path_go_to.h"
#include "player/items/game_item.h"
#include "protocol/field/travel.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/travel/ask_for_ticket.h"
#include "world/travel/quest_guide.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

void ShowButton(const SceneObject& slot, std::string_view name, bool isShown, bool isUsable) {
  slot.Find(name)->SetActive(isShown);
  AllowTouch(*slot.Find(name)->Get<Button>(), isUsable, "IDS_WhyNot_Away");
}

// Returns true if no teleport ticket leads into the region.
bool HasOwnEntrance(std::int32_t region) {
  const TableManager& tables = *TableManager::instance;
  const auto* limits = tables.tableDataWorldRegion.GetData(region);
  return (limits && limits->max_daily_entercnt > 0) ||
         std::ranges::any_of(tables.tableDataPortal.GetDatas(), [region](const TableDataPortal* portal) {
           return portal->arrival_region == region && portal->dungeonID != 0;
         });
}

// Returns the region's name in the menu that leads there, or else its own.
std::string NameOfEntrance(std::int32_t region) {
  if (const auto* content = TableManager::instance->GetRegionContent(region))
    return Text(content->localize_name);
  const TableDataSceneInfo* scene = TableManager::instance->GetRegionScene(region);
  return scene ? Text(scene->localizeName) : "";
}

// Lets the hero walk to a member whom he can see, which needs no ticket. Returns false if he can't.
bool WalkTo(const PartyMemberInfo& member) {
  if (!IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType())) return false;
  if (!TheParty().IsHere(member) || !QuestGuide::instance) return false;
  const Ref<SceneObject> seen = PlayerObject(member.objectID);
  return seen && QuestGuide::instance->Call_PathFind({seen->Position(), std::string(ActiveScene())});
}

} // namespace

// The menu with actions for a member of the party.

const PartyMemberInfo* UI_Party_mmo::MenuMember() const {
  return TheParty().Find(menuMember);
}

void UI_Party_mmo::PartyMenu(int slot) {
  if (menuMember != 0) return ResetPartyMenu();
  if (IsDungeon || TheParty().IsSearching()) return;
  menuMember = TheParty().Members()[slot].partyMemberKey;
  ShowPartyMenu();
}

void UI_Party_mmo::ResetPartyMenu() {
  menuMember = 0;
  ShowPartyMenu();
}

void UI_Party_mmo::ShowPartyMenu() {
  const bool leads = TheParty().IsHost();
  for (int slot = 0; slot < Party::places; ++slot) {
    const PartyMemberInfo& member = TheParty().Members()[slot];
    const bool isOpen = !member.IsEmpty() && member.partyMemberKey == menuMember;
    ShowButton(Slot(slot), "Move", isOpen, !member.offline);
    ShowButton(Slot(slot), "Call", isOpen, !member.offline);
    ShowButton(Slot(slot), "Depor", isOpen && leads, true);
    ShowButton(Slot(slot), "Mandate", isOpen && leads, !member.offline);
  }
}

// Actions that only the party's leader may take.

void UI_Party_mmo::PartyMemberDeportation() {
  const PartyMemberInfo* member = MenuMember();
  if (!member) return;
  AskPlayer({.text = Text("IDS_Party_Alert_Popup_06", EscapeMarkup(member->nickName)),
             .yes = "IDS_Party_Out_Btn_01",
             .onYes = AnswerTo(*this, [this, key = menuMember] { SendDeportation(key); })});
}

void UI_Party_mmo::SendDeportation(std::int64_t key) {
  ResetPartyMenu();
  if (!TheParty().Find(key)) return;
  Request_Party_Deport request(LOBBY_CM_PARTY_DEPORT);
  request.partyMemberKey = static_cast<std::uint64_t>(key);
  SendByOwner(std::move(request), FIELD_CM_PARTY_DEPORT);
}

void UI_Party_mmo::HostMandate() {
  const PartyMemberInfo* member = MenuMember();
  if (!member) return;
  AskPlayer({.text = Text("IDS_Party_Alert_Popup_08", EscapeMarkup(member->nickName)),
             .onYes = AnswerTo(*this, [this, key = menuMember] { SendMandate(key); })});
}

void UI_Party_mmo::SendMandate(std::int64_t key) {
  ResetPartyMenu();
  const PartyMemberInfo* member = TheParty().Find(key);
  if (!member) return;
  if (member->offline) return ShowAlert(Text("IDS_Party_Alert_Popup_09"));
  Request_Party_Delegate request(LOBBY_CM_PARTY_DELEGATE);
  request.partyMemberKey = static_cast<std::uint64_t>(key);
  SendByOwner(std::move(request), FIELD_CM_PARTY_DELEGATE);
}

// Calling the party's members, and warping to one of them.

void UI_Party_mmo::OnclickPartyCallButton() {
  if (const auto hero = FieldHero(); hero && hero->IsBattleState && !hero->IsDead())
    return ShowTooltipText("IDS_Party_Call_Fight");
  if (BlockedByFight()) return;
  OfferPlayer(Text("IDS_Party_Call_1"), AnswerTo(*this, [this] {
                ResetPartyMenu();
                if (!TheParty().IsJoined()) return;
                SendRequest(Request_Party_Call(CM_PARTY_HELP));
                ShowTooltipText("IDS_Party_Call_Sent");
              }));
}

void UI_Party_mmo::GoToPartyMember() {
  const PartyMemberInfo* member = MenuMember();
  if (!member || BlockedByFight()) return;
  WalkTo(*member) ? ResetPartyMenu() : OfferWayTo(menuMember, false);
}

void UI_Party_mmo::GoToPartyMember_Called(std::int64_t memberKey) {
  OfferWayTo(memberKey, true);
}

// Offers nothing if the hero is dead: he can't go, and the offer would replace the question whether he is
// revived.
void UI_Party_mmo::OfferWayTo(std::int64_t key, bool isCalled) {
  if (const auto hero = FieldHero(); hero && hero->IsDead()) return;
  const PartyMemberInfo* member = TheParty().Find(key);
  if (!member) return;
  if (!TheParty().IsHere(*member) && HasOwnEntrance(member->regionCode))
    return ShowAlert(Text(isCalled ? "IDS_Party_Called_Entrance" : "IDS_Party_OwnEntrance",
                          EscapeMarkup(member->nickName), NameOfEntrance(member->regionCode)));
  // The guild's lobby doesn't show the party, so offer no warp here. The notice names the caller and his
  // place.
  if (isCalled && IsGuildScene(GlobalUtil::GetApplicationLoaded_SceneType()))
    return PostSystemNotice(
        Text(TheParty().IsHere(*member) ? "IDS_Party_Called_Here" : "IDS_Party_Called_Lobby",
             EscapeMarkup(member->nickName), NameOfEntrance(member->regionCode)));
  // Count the tickets only when the player agrees, so that a player who was called can first read who called
  // him.
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = Text("IDS_System_Chat_Notice_001"),
       .text =
           Text(isCalled ? "IDS_Party_Called" : "IDS_Party_Teleport_Message", EscapeMarkup(member->nickName)),
       .yes = Text("IDS_Teleport_01"),
       .onYes = AnswerTo(*this, [this, key] { MoveToPartyMember(key); }),
       .cost = 1,
       .costId = teleportTicket,
       .costType = CostType::MATERIALITEM});
}

void UI_Party_mmo::MoveToPartyMember(std::int64_t key) {
  if (BlockedByFight()) return;
  ResetPartyMenu();
  const PartyMemberInfo* member = TheParty().Find(key);
  if (!member || WalkTo(*member)) return;
  if (GameItem::instance->GetItemAmount_UniqueID(teleportTicket) < 1) return OfferTickets();
  if (member->offline) return ShowAlert(Text("IDS_Party_Alert_Popup_04"));
  Request_Party_Moveto_Member request(WorldMapLobby::instance ? LOBBY_CM_PARTY_MOVETO_MEMBER
                                                              : FIELD_CM_PARTY_MOVETO_MEMBER);
  request.partyMemberKey = static_cast<std::uint64_t>(key);
  AskOnce(std::move(request), {.answered = DropQuestWalk, .otherwise = Nothing},
          {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP, FIELD_SM_ZONE_WARP});
}

// Leaving the party. The panel changes once the server has confirmed it.

void UI_Party_mmo::OnClicked_Exile() {
  if (TheParty().IsJoined()) BreakawayParty_Me();
}

void UI_Party_mmo::BreakawayParty_Me() {
  OfferPlayer(Text("IDS_MMO_Msg_Party_Leave"), AnswerTo(*this, [] {
                if (UI_PartyMove_Alarm::IsMoving()) return;
                StopSearching(); // or the search would bring the player into another party
                SendByScene(Request_Party_Leave(LOBBY_CM_PARTY_LEAVE), FIELD_CM_PARTY_LEAVE);
              }));
}

void UI_Party_mmo::OnClickedLobby() {
  OfferPlayer(Text("SysMsg_WorldLoby_Partyexit"), AnswerTo(*this, [] {
                if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::FIELD ||
                    UI_PartyMove_Alarm::IsMoving())
                  return;
                StopSearching();
                if (TheParty().IsJoined()) SendRequest(Request_Party_Leave(FIELD_CM_PARTY_LEAVE));
                DropQuestWalk();
                SendRequest(Request_Portal_ReturnToTown(FIELD_CM_PORTAL_RETURNTOTOWN));
              }));
}
