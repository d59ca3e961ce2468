// The guild window: finding a guild, bookmarking it, and joining it.
#include <algorithm>

#include "core/global_util.h"
#include "engine/base/format.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/scroll_view.h"
#include "features/guild/ui_guild_manager.h"
#include "net/ask_once.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/alerts.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using Window = UI_GuildManager;

namespace {

// Sends a request that carries nothing but the guild's index. Request must therefore be
// constructible from a protocol id and have the field m_nGuildIdx, which is unsigned, while the
// window holds indices as signed numbers.
template <class Request>
void AskAbout(WorldMap_CM_Protocol id, std::int64_t guildIdx, AskCallbacks callbacks) {
  Request request(id);
  request.m_nGuildIdx = static_cast<std::uint64_t>(guildIdx);
  AskOnce(request, std::move(callbacks));
}

} // namespace

// Searches for guilds. With `drag`, continues behind the present results, unless the search's options have
// changed.
void Window::ReqGuildSearch(bool drag) {
  // The text is read only now, so text typed since the last search makes the comparison below
  // fail, just as a changed option does.
  nextGuildSearchInfo.str = searchInput->Text();
  // The answer needs the options as they were asked, and the player may change nextGuildSearchInfo
  // before it arrives, so the callback gets this copy.
  const GuildSearchInfo info = nextGuildSearchInfo;
  const bool goesOn = drag && info == currentGuildSearchInfo;
  // With 40 guilds listed and the same options, a drag asks from 40. After a change of options it
  // asks from 0, like a new search.
  const std::size_t from = goesOn ? GuildData::GetGuildSearchList().size() : 0;
  // The request has one field for each way of admission, and a way that isn't ticked is sent as an
  // empty text.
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
  const auto take = [this, info, from](const Receive_Guild_Search& answer) {
    if (!IsAsked(CM_GUILD_SEARCH)) TakeFound(info, from, answer); // otherwise, the player has searched again
  };
  AskToShow(*this, request, {.answered = take});
}

// The search tab calls this in every frame while the list is pulled. Without the check for a
// pending request, one pull would start many searches.
void Window::EventScrollViewReachEndPoint() {
  if (!noMoreInfo && !IsAsked(CM_GUILD_SEARCH)) ReqGuildSearch(true);
}

void Window::TakeFound(const GuildSearchInfo& asked, std::size_t from, const Receive_Guild_Search& answer) {
  auto& found = GuildData::GetGuildSearchList();
  // The player has closed and opened the window since the request, so the earlier results are gone.
  if (found.size() < from) return ReqGuildSearch(false);
  // An empty answer marks the end of the results, and pulling the list asks for nothing more until
  // a later search brings some.
  noMoreInfo = answer.m_listGuildInfo.empty();
  // The list has at least `from` entries here, so this only shortens it. For a new search, `from`
  // is 0 and the old results go; for a continued one, the new guilds follow the first `from`.
  found.resize(from);
  for (const auto& guild : answer.m_listGuildInfo) found.emplace_back(guild);
  // Set together with the results, so that a drag is compared with the options behind the guilds
  // now listed.
  currentGuildSearchInfo = asked;
  Refresh();
  if (from == 0) searchView->Reset();
}

// Changes only the options for the next search and sends nothing. The two limits on members are
// held against each other: with a maximum of 30, a minimum of 40 becomes 30.
void Window::EventChangeSearchOption(GuildOptionType option, int value) {
  GuildSearchInfo& info = nextGuildSearchInfo;
  switch (option) {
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
  Refresh();
}

// Ticks a way of admission or removes the tick. One always stays ticked.
void Window::EventClickedApplyType(ApplyState type) {
  auto& types = nextGuildSearchInfo.ApplyType;
  if (!types.contains(type)) {
    types.insert(type);
  } else if (types.size() > 1) {
    types.erase(type);
  }
  Refresh();
}

// Static, so that callbacks can use it without holding the window; it reaches the window through
// `instance`.
void Window::AskForBookmarks() {
  AskToShow(*instance, Request_Guild_Bookmark_List(CM_GUILD_BOOKMARK_LIST));
}

// The tab with the search adds bookmarks, and the one with the bookmarks removes them.
void Window::EventClickedBookmark() {
  // Builds the callbacks for both requests. They keep only a view of the text, so it has to
  // outlive the request, as a literal does. The bookmarks are asked for after a refusal too,
  // because the list here may then differ from the server's.
  const auto tells = [this](std::string_view text) -> AskCallbacks {
    return {*this,
            [text] {
              AskForBookmarks();
              ShowTooltipText(text);
            },
            AskForBookmarks};
  };
  // Needs a selected guild, which ShowGuild sets.
  const std::int64_t guild = selectedGuildInfo->guildEntity.guildIdx;
  const bool adds = clickedPanel == ClickedPanel::GuildSearch;
  // One comparison finds both needless clicks: adding a guild that is bookmarked, and removing one
  // that isn't.
  if (adds == GuildData::IsEnjoyGuild(guild)) {
    ShowTooltipText(adds ? "IDS_Guild_ALREADY_BOOKMARK_GUILD" : "IDS_Guild_ALREADY_BOOKMARK_Cancel");
  } else if (adds) {
    AskAbout<Request_Guild_Bookmark_Regist>(CM_GUILD_BOOKMARK_REGIST, guild,
                                            tells("IDS_Guild_Msg_Bookmarked"));
  } else {
    AskAbout<Request_Guild_Bookmark_Delete>(CM_GUILD_BOOKMARK_DELETE, guild, tells("IDS_Guild_Msg_Unmarked"));
  }
}

// A refusal is taken to mean that the guild no longer exists, so its bookmark is removed here at
// once and the list is asked for again.
void Window::EventOpenGuildDetailInfo(std::int64_t guild) {
  const auto isGone = [guild] {
    GuildData::RemoveEnjoyGuild(guild);
    AskForBookmarks();
  };
  AskAbout<Request_Guild_Opponent_Info>(
      CM_GUILD_OPPONENT_INFO, guild,
      {*this, [this](const Receive_Guild_Opponent_Info& answer) { ShowGuild(answer); }, isGone});
}

// The answer may come after the player has closed the window or gone to his own guild's tab, and
// is then dropped.
void Window::ShowGuild(const Receive_Guild_Opponent_Info& guild) {
  if (!isOpen || clickedPanel == ClickedPanel::MyGuild) return;
  selectedGuildInfo = std::make_shared<RES_GuildOpponentInfoDataContainer>(guild);
  Set(GuildStatus::GuildDetailInfoOpend, true);
}

// Two different messages can answer this request, so the callback takes the general packet and
// tells them apart by protocol. Only SM_GUILD_MEMBER_REGIST_M leaves the window open.
void Window::EventClickedApplyJoin() {
  Request_Guild_Member_Regist request(CM_GUILD_MEMBER_REGIST);
  request.m_nGuildIdx = static_cast<std::uint64_t>(selectedGuildInfo->guildEntity.guildIdx);
  const auto hear = [this](const ReceivePacket& answer) {
    if (answer.protocol == SM_GUILD_MEMBER_REGIST_M) return ShowTooltipText("IDS_Guild_DUPLICATION_GUILD");
    Close();
    ShowTooltipText("IDS_Guild_Msg_JoinAllowed");
  };
  AskOnce(request, {*this, hear, Nothing}, {SM_GUILD_MEMBER_REGIST_A, SM_GUILD_MEMBER_REGIST_M});
}

// Withdraws an application. The guild may have admitted the player before that.
void Window::EventClickedCancelApplyingGuild(std::int64_t guild) {
  // An index of 0 means that the application is withdrawn. Another index means that the player is
  // in a guild now, so its data is requested. The callbacks name no owner, because this matters
  // even if the window has been closed.
  const auto hear = [](const Receive_Guild_Member_Approval_Myinfo_Delete& answer) {
    ShowTooltipText(answer.m_nGuildIdx == 0 ? "IDS_Guild_Msg_JoinCanceled" : "IDS_Guild_Join");
    if (answer.m_nGuildIdx != 0) SendRequest(Request_Guild_Info(CM_GUILD_INFO));
  };
  AskAbout<Request_Guild_Member_Approval_Myinfo_Delete>(CM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE, guild,
                                                        {std::nullopt, hear, Nothing});
}
