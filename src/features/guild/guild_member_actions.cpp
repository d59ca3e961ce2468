// The guild window: members of the player's guild, players who apply to join it, and leaving it.
#include "features/chat/other_player.h"
#include "features/guild/ui_guild_manager.h"
#include "net/ask_once.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "player/account/user_info.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_war.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"

using enum WorldMap_CM_Protocol;
using Window = UI_GuildManager;

namespace {

// A request whose answer is shown in the guild window.
struct Request_GuildMember : Request_HeroOtherHeroInfo {
  using Request_HeroOtherHeroInfo::Request_HeroOtherHeroInfo;
};

// Sends the request under a type of its own, so that ShowMember can recognise the answer with
// Asked<Request_GuildMember>(). A plain Request_HeroOtherHeroInfo would not be taken for the guild
// window's.
void LookAtMember(const std::string& nickname) {
  Request_GuildMember request(CM_HERO_OTHER_HERO_INFO);
  request.nickName = nickname;
  if (AskOnce(request, NoCallbacks())) TapReply::Await();
}

// Requests the lists again. They are out of date if the server has refused something, and a lost request may
// have been carried out all the same.
void ReadAnew() {
  // The tests stand inside the callback because the player may have lost his guild or his rank by
  // the time it runs. Only somebody with authority requests the applicants.
  WhenReconnected([] {
    if (!GuildData::IsGuild()) return;
    SendRequest(Request_Guild_Info(CM_GUILD_INFO));
    if (GuildData::HasAuthority())
      SendRequest(Request_Guild_Member_Approval_Info(CM_GUILD_MEMBER_APPROVAL_INFO));
  });
}

// Common path of the buttons that act on one user. Nothing is changed locally when the answer
// comes, because the handlers of the server's messages store it and report the change. If there is
// no proper answer, ReadAnew fetches the lists.
template <class Request>
void AskAbout(WorldMap_CM_Protocol id, std::int64_t user) {
  Request request(id);
  request.m_nUserIdx = static_cast<std::uint64_t>(user);
  AskOnce(request, {.answered = Nothing, .otherwise = ReadAnew});
}

} // namespace

// The type is stored before Refresh, so that the tabs and lists are drawn for the new choice. The
// applicants are then requested if that choice is Join.
void Window::EventClickedManagementListType(ManagementListType type) {
  managementType = type;
  Refresh();
  HandleApplicants();
}

// Also called when the server reports applicants. Without the open management panel and its Join
// tab nobody would see the list, so no request is sent.
void Window::HandleApplicants() {
  if (Is(GuildStatus::ManagementOpend) && managementType == ManagementListType::Join)
    AskToShow(*this, Request_Guild_Member_Approval_Info(CM_GUILD_MEMBER_APPROVAL_INFO));
}

// Shows a member's details. If the guild window is closed, opens the popup that shows any other player.
void Window::EventClickedShowDetail(const std::string& nickname) {
  isOpen ? LookAtMember(nickname) : OtherPlayer{nickname}.LookAt();
}

// Returns whether the answer belonged to the guild window. A late answer, after the window was
// closed, still counts as handled, so that the caller does not treat it as somebody else's.
bool Window::ShowMember(const std::shared_ptr<Receive_HeroOtherHeroInfo>& hero) {
  if (!Asked<Request_GuildMember>()) return false;
  if (!isOpen) return true; // the player has closed the window
  // The hero is stored before the status is set, so that whatever the status opens finds him.
  selectedMember = hero;
  Set(GuildStatus::ShowMemberInfoOpend, true);
  return true;
}

// The request waits for the player's consent. The callback copies `user`, because it runs after
// this method has returned.
void Window::EventClickedDeportation(std::int64_t user) {
  CommonMethod::CreateEventOpenPopup_TwoBtn(
      {.text = Text("IDS_Guild_PopUpDeportation"),
       .onYes = [user] { AskAbout<Request_Guild_Member_Exile>(CM_GUILD_MEMBER_EXILE, user); }});
}

void Window::EventClickedDemotion(std::int64_t user) {
  AskAbout<Request_Guild_Dismiss>(CM_GUILD_DISMISS, user);
}

void Window::EventClickedPromotion(std::int64_t user) {
  AskAbout<Request_Guild_Entitle>(CM_GUILD_ENTITLE, user);
}

void Window::EventClickedMandate(std::int64_t user) {
  AskAbout<Request_Guild_Authority>(CM_GUILD_AUTHORITY, user);
}

void Window::EventClickedApproveJoin(std::int64_t user) {
  AskAbout<Request_Guild_Member_Approval>(CM_GUILD_MEMBER_APPROVAL, user);
}

void Window::EventClickedRejectJoin(std::int64_t user) {
  AskAbout<Request_Guild_Member_Not_Approval>(CM_GUILD_MEMBER_NOT_APPROVAL, user);
}

void Window::EventClickedSendMessageToAll() {
  ShowTooltipText("SysMsg_This_is_Miguhyun");
}

void Window::EventClickedGuildDropOut() {
  // A leader cannot leave others behind: with 2 members he gets the tooltip, and with 1, himself,
  // he goes on to the question below.
  if (GuildData::IsGuildLeader() && GuildData::GetMembers().size() > 1)
    return ShowTooltipText("IDS_Guild_LEADER_IS_NOT_ALONE");
  const auto leave = [] { AskOnce(Request_Guild_Member_Unregist(CM_GUILD_MEMBER_UNREGIST), NoCallbacks()); };
  // When the last member leaves, the question is about disbanding the guild instead of leaving it.
  const bool isLast = GuildData::GetMembers().size() == 1;
  CommonMethod::CreateEventOpenPopup_TwoBtn(
      {.text = Text(isLast ? "IDS_Guild_PopUpDisband" : "IDS_Guild_PopUpLeave"), .onYes = leave});
}

// One button for both directions: with isEntryWar 0 it asks to enter the war, otherwise to stay
// away. The flag is not changed here, so the panel shows the old state until new data arrives.
// Without an own entry nothing is sent.
void Window::EventClickedCheckToEnterWar() {
  const auto me = GuildData::GetMyEntity();
  if (!me) return;
  if (me->isEntryWar == 0)
    AskOnce(Request_Guild_War_Entry(CM_GUILD_WAR_ENTRY), {.answered = Nothing, .otherwise = ReadAnew});
  else
    AskOnce(Request_Guild_War_Absence(CM_GUILD_WAR_ABSENCE), {.answered = Nothing, .otherwise = ReadAnew});
}
