// The guild window: finding a guild, marking it, and joining it.
#include <algorithm>

#include "core/global_util.h"
#include "engine/base/format.h"
#include "features/guild/guild_data.h"
#include "features/guild/ui_guild_manager.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/records/guild_records.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/tell_player.h"

using enum GuildEvent;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using State = GuildState;
using Window = UI_GuildManager;

namespace {

template <class Request>
bool AskAbout(WorldMap_CM_Protocol id, std::int64_t guildIdx) {
  Request request(id);
  request.m_nGuildIdx = static_cast<std::uint64_t>(guildIdx);
  return AskOnce(request);
}

} // namespace

void Window::ListenToSearch() {
  On(ClickedSearchButton, {State::GuildSearch}, &Window::EventClickedSearchButton);
  On(ScrollViewReachEndPoint, {State::GuildSearch}, &Window::EventScrollViewReachEndPoint);
  On(MMO_ResultSearchingGuild, {State::Guild}, &Window::EventSearchedGuilds);
  On(ClickedSearchOptionPanelOpenButton, {State::GuildSearch}, &Window::EventOpenSearchOption);
  HearGuild(Object(), {ClickedSearchOptionPanelCloseButton}, {State::SearchOption},
            [this](EventParam&) { Set(GuildStatus::SearchOptionOpened, false); });
  On(ChangeSearchOption, {State::SearchOption}, &Window::EventChangeSearchOption);
  On(ClickedCheckBoxGuildTypeInSearchOption, {State::SearchOption}, &Window::EventClickedApplyType);

  HearGuild(Object(), {MMO_ResultBookmarkGuildList}, {State::Guild},
            [](EventParam&) { RaiseGuild(SetEnjoySearchPanel); });
  On(ClickedGuildRegisterEnjoySearchButton, {State::GuildDetailInfo}, &Window::EventClickedBookmark);
  On(MMO_Guild_Not_Exist, {State::Guild}, &Window::EventGuildIsGone);
  HearGuild(Object(), {MMO_ResultRegisterEnjoySearchButton}, {State::Guild}, [this](EventParam&) {
    AskForBookmarks();
    TellPlayer("IDS_Guild_Msg_Bookmarked");
  });
  HearGuild(Object(), {MMO_ResultUnRegisterEnjoySearchButton}, {State::Guild}, [this](EventParam&) {
    AskForBookmarks();
    TellPlayer("IDS_Guild_Msg_Unmarked");
  });

  On(ClickedGuildDetailInfoOpenButton, {State::Guild}, &Window::EventOpenGuildDetailInfo);
  On(MMO_ResultGuildInfo, {!State::MyGuild}, &Window::EventGuildDetailInfo);
  HearGuild(Object(), {ClickedGuildDetailInfoCloseButton}, {State::GuildDetailInfo},
            [this](EventParam&) { Set(GuildStatus::GuildDetailInfoOpend, false); });
  On(ClickedGuildDetailInfoApplyJoinButton, {State::GuildDetailInfo}, &Window::EventClickedApplyJoin);
  On(MMO_ResultReqJoinGuild_A, {State::Guild}, &Window::EventJoined);
  On(MMO_ResultReqJoinGuild_M, {State::Guild}, &Window::EventApplied);
  On(ClickedCancelApplingGuild, {State::NoJoined}, &Window::EventClickedCancelApplingGuild);
  On(MMO_ResultReqCancelJoinGuild, {State::Guild}, &Window::EventApplicationWithdrawn);
}

// The search goes on behind the results, unless others are looked for now.
void Window::ReqGuildSearch(bool drag) {
  const GuildSearchInfo& info = next_guild_search_info;
  const bool goesOn = drag && info == curr_guild_search_info;
  const std::size_t from = goesOn ? GuildData::GetGuildSearchList().size() : 0;
  const auto ifWanted = [&info](ApplyState type) {
    return info.ApplyType.contains(type) ? GuildData::ApplyStateToJoinType(type) : "";
  };
  Request_Guild_Search request(CM_GUILD_SEARCH);
  request.m_GuildSeachInfo = {.guildName = info.str,
                              .joinTypeA = ifWanted(ApplyState::CHECK),
                              .joinTypeB = ifWanted(ApplyState::FREE),
                              .joinTypeC = ifWanted(ApplyState::STOP),
                              .expRank = static_cast<std::uint32_t>(info.expRank),
                              .level = static_cast<std::uint32_t>(info.Level),
                              .memMin = static_cast<std::uint32_t>(info.MinMem),
                              .memMax = static_cast<std::uint32_t>(info.MaxMem),
                              .from = static_cast<std::uint32_t>(from)};
  if (!AskOnce(request)) return;
  asked_guild_search_info = info;
  askedFrom = from;
}

void Window::EventClickedSearchButton(EventParam& event) {
  next_guild_search_info.str = event.param.As<std::string>();
  ReqGuildSearch(false);
}

void Window::EventScrollViewReachEndPoint(EventParam&) {
  if (!no_more_info) ReqGuildSearch(true);
}

void Window::EventSearchedGuilds(EventParam& event) {
  const auto answer = GuildAnswer<Receive_Guild_Search>(event);
  if (!answer) return;
  auto& found = GuildData::GetGuildSearchList();
  if (found.size() < askedFrom) return ReqGuildSearch(false); // the window has been opened anew meanwhile
  no_more_info = answer->m_listGuildInfo.empty();
  found.resize(askedFrom);
  for (const auto& guild : answer->m_listGuildInfo) found.emplace_back(guild);
  curr_guild_search_info = asked_guild_search_info;
  RaiseGuild(askedFrom == 0 ? SetSearchGuildPanel : UpdateSearchGuildPanel);
}

void Window::EventOpenSearchOption(EventParam&) {
  Set(GuildStatus::SearchOptionOpened, true);
  RaiseGuild(SetSearchOptionPanel, next_guild_search_info);
}

void Window::EventChangeSearchOption(EventParam& event) {
  GuildSearchInfo& info = next_guild_search_info;
  const int value = static_cast<const EventParamChangeSearchOption&>(event).value;
  switch (event.param.As<GuildOptionType>()) {
    case GuildOptionType::Rank:
      info.expRank = value;
      break;
    case GuildOptionType::Level:
      info.Level = value;
      break;
    case GuildOptionType::Min:
      info.MinMem = std::min(value, info.MaxMem);
      break;
    case GuildOptionType::Max:
      info.MaxMem = std::max(value, info.MinMem);
      break;
  }
  RaiseGuild(SetSearchOptionPanel, info);
}

// One of them always stays ticked.
void Window::EventClickedApplyType(EventParam& event) {
  auto& types = next_guild_search_info.ApplyType;
  const auto type = event.param.As<ApplyState>();
  if (!types.contains(type)) {
    types.insert(type);
  } else if (types.size() > 1) {
    types.erase(type);
  }
  RaiseGuild(SetSearchOptionPanel, next_guild_search_info);
}

void Window::AskForBookmarks() {
  SendRequest(Request_Guild_Bookmark_List(CM_GUILD_BOOKMARK_LIST));
}

void Window::EventClickedBookmark(EventParam&) {
  const std::int64_t guild = selected_guild_info->guildEntity.guildIdx;
  if (GuildData::IsEnjoyGuild(guild)) {
    AskAbout<Request_Guild_Bookmark_Delete>(CM_GUILD_BOOKMARK_DELETE, guild);
  } else {
    AskAbout<Request_Guild_Bookmark_Regist>(CM_GUILD_BOOKMARK_REGIST, guild);
  }
}

// Where the player has just looked there is no guild any more.
void Window::EventGuildIsGone(EventParam&) {
  GuildData::RemoveEnjoyGuild(std::exchange(selected_enjoy_guild, 0));
  AskForBookmarks();
}

void Window::EventOpenGuildDetailInfo(EventParam& event) {
  const auto guild = event.param.As<std::int64_t>();
  if (AskAbout<Request_Guild_Opponent_Info>(CM_GUILD_OPPONENT_INFO, guild)) selected_enjoy_guild = guild;
}

// Others ask for guilds too.
void Window::EventGuildDetailInfo(EventParam& event) {
  const auto answer = GuildAnswer<Receive_Guild_Opponent_Info>(event);
  if (!isOpen || !answer || !std::cmp_equal(answer->m_GuildDetailInfo.guildIdx, selected_enjoy_guild)) return;
  selected_guild_info = std::make_shared<RES_GuildOpponentInfoDataContainer>(*answer);
  Set(GuildStatus::GuildDetailInfoOpend, true);
  RaiseGuild(SetGuildDetailInfo);
}

void Window::EventClickedApplyJoin(EventParam&) {
  Request_Guild_Member_Regist request(CM_GUILD_MEMBER_REGIST);
  request.m_nGuildIdx = static_cast<std::uint64_t>(selected_guild_info->guildEntity.guildIdx);
  AskOnce(request, {}, {SM_GUILD_MEMBER_REGIST_A, SM_GUILD_MEMBER_REGIST_M});
}

void Window::EventJoined(EventParam&) {
  RaiseGuild(ClickedSelectingPanelButton, ClickedPanel::MyGuild);
  RaiseGuild(SetGuildInfo);
  TellPlayer("IDS_Guild_Msg_JoinAllowed");
}

void Window::EventApplied(EventParam&) {
  RaiseGuild(SetNoGuildInfo);
  TellPlayer("IDS_Guild_DUPLICATION_GUILD");
}

void Window::EventClickedCancelApplingGuild(EventParam& event) {
  AskAbout<Request_Guild_Member_Approval_Myinfo_Delete>(CM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE,
                                                        event.param.As<std::int64_t>());
}

// Unless the guild has taken the player in before he could withdraw.
void Window::EventApplicationWithdrawn(EventParam& event) {
  const auto answer = GuildAnswer<Receive_Guild_Member_Approval_Myinfo_Delete>(event);
  if (!answer) return;
  RaiseGuild(SetNoGuildInfo);
  TellPlayer(answer->m_nGuildIdx == 0 ? "IDS_Guild_Msg_JoinCanceled" : "IDS_Guild_Join");
  if (answer->m_nGuildIdx != 0) SendRequest(Request_Guild_Info(CM_GUILD_INFO));
}
