// The guild window: the members of the own guild, those who ask to become one, and leaving it.
#include "core/common_method.h"
#include "features/guild/guild_data.h"
#include "features/guild/ui_guild_manager.h"
#include "features/party/other_player.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/account/wealth_type.h"
#include "player/records/guild_records.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_war.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/tell_player.h"

using enum GuildEvent;
using enum WorldMap_CM_Protocol;
using State = GuildState;
using Window = UI_GuildManager;

namespace {

// What is answered to it is shown in the guild window.
struct Request_GuildMember : Request_HeroOtherHeroInfo {
  using Request_HeroOtherHeroInfo::Request_HeroOtherHeroInfo;
};

void LookAtMember(const std::string& nickname) {
  Request_GuildMember request(CM_HERO_OTHER_HERO_INFO);
  request.nickName = nickname;
  if (AskOnce(request)) TapReply::Await();
}

// What was refused shows that the lists are out of date, and what got lost may have been done all the same.
void ReadAnew(AskEnd end) {
  if (end == AskEnd::Answered || !GuildData::IsGuild()) return;
  SendRequest(Request_Guild_Info(CM_GUILD_INFO));
  if (GuildData::HasAuthority())
    SendRequest(Request_Guild_Member_Approval_Info(CM_GUILD_MEMBER_APPROVAL_INFO));
}

// The buttons of the rows bring the user's id.
template <class Request>
void AskAbout(WorldMap_CM_Protocol id, std::int64_t user) {
  Request request(id);
  request.m_nUserIdx = static_cast<std::uint64_t>(user);
  AskOnce(request, {std::nullopt, ReadAnew});
}

template <class Request>
EventManager::EventFunc Asks(WorldMap_CM_Protocol id) {
  return [id](EventParam& event) { AskAbout<Request>(id, event.param.As<std::int64_t>()); };
}

// The lobby shows the guild's purse, and its forces, raids and castles are paid from it.
void KeepGuildPurse() {
  UserInfo::instance().SetGoods(WealthType::guild_gold, GuildData::GetGuildEntity().guild_gold);
  UserInfo::instance().SetGoods(WealthType::guild_seal, GuildData::GetGuildEntity().guild_seal);
}

} // namespace

void Window::AskForApplicants() {
  SendRequest(Request_Guild_Member_Approval_Info(CM_GUILD_MEMBER_APPROVAL_INFO));
}

void Window::ListenToMembers() {
  const auto always = [this](GuildEvent event, const EventManager::EventFunc& handler) {
    HearGuild(Object(), {event}, {State::Guild}, handler);
  };
  // Guilds are also shown outside this window.
  always(ClickedShowDetailButton, [this](EventParam& event) {
    const auto nickname = event.param.As<std::string>();
    isOpen ? LookAtMember(nickname) : OtherPlayer{nickname}.LookAt();
  });
  always(ClickedMemberInfoCloseButton, [this](EventParam&) { Set(GuildStatus::ShowMemberInfoOpend, false); });
  always(ClickedDemotionButton, Asks<Request_Guild_Dismiss>(CM_GUILD_DISMISS));
  always(ClickedPromotionButton, Asks<Request_Guild_Entitle>(CM_GUILD_ENTITLE));
  always(ClickedMandateButton, Asks<Request_Guild_Authority>(CM_GUILD_AUTHORITY));
  always(ClickedApproveJoinButton, Asks<Request_Guild_Member_Approval>(CM_GUILD_MEMBER_APPROVAL));
  always(ClickedRejectJoinButton, Asks<Request_Guild_Member_Not_Approval>(CM_GUILD_MEMBER_NOT_APPROVAL));
  On(ClickedDeportationButton, {State::Guild}, &Window::EventClickedDeportation);
  On(ClickedManagementListTypeButton, {State::ManageMent}, &Window::EventClickedManagementListType);
  HearGuild(Object(), {MMO_Guild_Approval_Exist_Info}, {State::ShowAppliedJoinList},
            [](EventParam&) { AskForApplicants(); });

  HearGuild(Object(),
            {MMO_ResultDeportation, MMO_ResultDemotion, MMO_ResultPromotion, MMO_ResultMandate,
             MMO_ResultApproveGuildJoin, MMO_ResultRejectGuildJoin},
            {State::Guild}, [this](EventParam&) { ShowMyGuild(); });
  // Who leads now, and what the guild says of itself.
  always(MMO_ResultMandate, [](EventParam&) { SendRequest(Request_Guild_Info(CM_GUILD_INFO)); });
  // Whoever is demoted meanwhile has nothing to manage any more, and who is taken in founds no guild.
  always(SetGuildInfo, [this](EventParam&) {
    if ((Is(GuildStatus::ManagementOpend) && !GuildData::HasAuthority()) ||
        (Is(GuildStatus::CreateGuildOpend) && GuildData::IsGuild()))
      ClosePanels();
  });

  On(ClickedGuildDropOutButton, {State::Joined}, &Window::EventClickedGuildDropOut);
  On(MMO_ResultGuildDropOut, {State::Guild}, &Window::EventLeftGuild);
  always(ResultGuildInfo, [](EventParam&) { KeepGuildPurse(); });
  always(MMO_ResultReqJoinGuild_A, [](EventParam&) { KeepGuildPurse(); });
  On(ClickedCheckToEnterWarButton, {State::Joined}, &Window::EventClickedCheckToEnterWar);
  always(MMO_ResultEnterWarButton, [](EventParam&) { RaiseGuild(SetEnterWar); });
}

bool Window::ShowMember(const std::shared_ptr<Receive_HeroOtherHeroInfo>& hero) {
  if (!Asked<Request_GuildMember>()) return false;
  if (!isOpen) return true; // the player has left
  Set(GuildStatus::ShowMemberInfoOpend, true);
  RaiseGuild(SetMemberDetailInfoPanel, hero);
  return true;
}

void Window::EventClickedManagementListType(EventParam& event) {
  mamagetment_lst_type = event.param.As<ManagementListType>();
  RaiseGuild(Refresh);
  if (mamagetment_lst_type == ManagementListType::Join) AskForApplicants();
}

void Window::EventClickedDeportation(EventParam& event) {
  const auto exile = [user = event.param.As<std::int64_t>()] {
    AskAbout<Request_Guild_Member_Exile>(CM_GUILD_MEMBER_EXILE, user);
  };
  CommonMethod::CreateEventOpenPopup_TwoBtn(Text("IDS_Guild_PopUpDeportation"), exile);
}

void Window::EventClickedGuildDropOut(EventParam&) {
  if (GuildData::IsGuildLeader() && GuildData::GetMembers().size() > 1)
    return TellPlayer("IDS_Guild_LEADER_IS_NOT_ALONE");
  const auto leave = [] { AskOnce(Request_Guild_Member_Unregist(CM_GUILD_MEMBER_UNREGIST)); };
  CommonMethod::CreateEventOpenPopup_TwoBtn(Text("IDS_Guild_PopUpLeave"), leave);
}

void Window::EventLeftGuild(EventParam&) {
  ClosePanels();
  ShowMyGuild();
  KeepGuildPurse();
}

void Window::EventClickedCheckToEnterWar(EventParam&) {
  const auto me = GuildData::GetMyEntity();
  if (!me) return;
  if (me->isEntryWar == 0)
    AskOnce(Request_Guild_War_Entry(CM_GUILD_WAR_ENTRY), {std::nullopt, ReadAnew});
  else
    AskOnce(Request_Guild_War_Absence(CM_GUILD_WAR_ABSENCE), {std::nullopt, ReadAnew});
}
