/*
 * Runs the window of the rankings, which shows one list at a time. An event to open it only stores
 * the first selection and sends a request; ShowRanking makes the window visible once the answer is
 * there. From then on, Select changes the selection, redraws the menu and asks for the new list.
 * Menu, requests and rewards all follow `selected`, and an answer for another ranking is dropped.
 * Closing also forgets the lists that were kept while the window was open.
 */
#include "features/rankings/ui_rank_board.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "features/rankings/rank_menu.h"
#include "features/rankings/ui_rank_reward_popup.h"
#include "features/rankings/ui_rank_slot.h"
#include "gear/bag/ui_inven_tap.h"
#include "net/ask_to_show.h"
#include "player/account/user_info.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_rankings.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/system_values.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"

COMPONENT(UI_Rank_Board);

using enum RankBoard;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Returns the ranking that is shown first: heroes by power. If the player's level is too low for that, or the
// tables name no level, it is heroes by experience.
RankBoard FirstBoard() {
  // IsOpenToPlayer alone isn't enough: without the command the needed level is 0, and power would
  // count as open.
  return CommandNumber(powerLevelCommand) && IsOpenToPlayer(TOTALPOWER) ? TOTALPOWER : EXPERIENCE;
}

// Writes the part into whichever field the request has for it, the class or the group. Requests
// with neither ignore the part.
template <class Request>
void Ask(WorldMap_CM_Protocol id, const RankBoardInfo& ranking,
         std::vector<WorldMap_SM_Protocol> answers = {}) {
  Request request(id);
  if constexpr (requires { request.nCharacterType; })
    request.nCharacterType = static_cast<std::uint32_t>(ranking.part);
  if constexpr (requires { request.nGroupId; }) request.nGroupId = static_cast<std::uint8_t>(ranking.part);
  AskToShow(*UI_Rank_Board::instance, request, {.answers = std::move(answers)});
}

void AskFor(const RankBoardInfo& ranking) {
  switch (ranking.board) {
    case TOTALPOWER:
      // One class and all classes together are answered by different messages, so both are named
      // as possible answers.
      return Ask<Request_Rank_Character_Battlepower_List>(
          CM_RANK_CHARACTER_BATTLEPOWER_LIST, ranking,
          {SM_RANK_CHARACTER_BATTLEPOWER_LIST, SM_RANK_CHARACTER_BATTLEPOWER_ALL_LIST});
    case EXPERIENCE:
      return Ask<Request_Rank_Character_Exp_List>(CM_RANK_CHARACTER_EXP_LIST, ranking);
    case GUILD_LEVEL:
      return Ask<Request_Rank_Guild_Exp_List>(CM_RANK_GUILD_EXP_LIST, ranking);
    case GUILDWAR:
      return Ask<Request_Rank_Guild_War_List>(CM_RANK_GUILD_WAR_LIST, ranking);
    case MUTU:
      return Ask<Request_Rank_Combat_List>(CM_RANK_COMBAT_LIST, ranking);
    case FREEBATTLE:
      return Ask<Request_Rank_Freebattle_List>(CM_RANK_FREEBATTLE_LIST, ranking);
    case RAID:
      return Ask<Request_Rank_Raid_Group_List>(CM_RANK_RAID_GROUP_LIST, ranking);
  }
}

// The text for power is also returned for guilds, fights and raids, but RefreshMenu hides the
// label there.
std::string_view WarningOf(RankBoard board) {
  return board == EXPERIENCE ? "IDS_Rank_Renewal" : "IDS_BattlePower_Wanning_Msg";
}

} // namespace

void UI_Rank_Board::Describe(Kind<UI_Rank_Board>& kind) {
  kind.Widget("Frame/Depth_0", &UI_Rank_Board::categories);
  kind.Widget("Frame/Depth_1/ScrollView", &UI_Rank_Board::menu);
  kind.Widget("Frame/Depth_1/ScrollView/Table", &UI_Rank_Board::boards);
  kind.Widget("Frame/TopBorder/lbl_warning", &UI_Rank_Board::warningLabel);
  kind.Widget("Frame/Depth_1/RankReward", &UI_Rank_Board::rankRewardBtnObj);
  kind.Widget("Frame/Depth_3/ScrollView", &UI_Rank_Board::list);
  kind.Widget("Frame/Depth_3/Player", &UI_Rank_Board::ownSlot);
  kind.Widget("Frame/Depth_3/Player/Empty/Label", &UI_Rank_Board::emptyLabel);
  kind.Widget("Frame/Popup_RankReward", &UI_Rank_Board::rewardPopup);
  kind.Operation("OnClicked_Exit", &UI_Rank_Board::OnClicked_Exit);
  kind.Operation("OnClickCategory", &UI_Rank_Board::OnClickCategory);
  kind.Operation("OnClickOpenPopup", &UI_Rank_Board::OnClickOpenPopup);
}

void UI_Rank_Board::OnCreate() {
  instance = *this;
  // Both events carry a flag: opening needs true, and closing needs false. With the opposite value
  // nothing happens.
  OnCommonEvent(*this, CommonEvent::OpenRankBoard, [this](EventParam& param) {
    if (param.param.As<bool>()) OpenRankBoard();
  });
  OnCommonEvent(*this, CommonEvent::CloseRankBoard, [this](EventParam& param) {
    if (!param.param.As<bool>()) CloseRankBoard();
  });
}

void UI_Rank_Board::OpenRankBoard() {
  if (IsRankBoard || !AllowsWarps(GlobalUtil::GetApplicationLoaded_SceneType())) return;
  const RankBoard board = FirstBoard();
  // Experience has no list for all classes together, so it starts with the class of the player's
  // leader. Power starts with part 0, all classes.
  selected = {board, board == TOTALPOWER ? 0 : UserInfo::instance().Account().LeaderCharater};
  // Must be set while the window is hidden, or ShowRanking would ignore the answer.
  waitForOpen = true;
  AskFor(selected);
}

// Runs from ShowRanking when the first list is there. `selected` was set by OpenRankBoard, so the
// menu can be drawn at once.
void UI_Rank_Board::OpenRankBoardLater() {
  waitForOpen = false;
  IsRankBoard = true;
  HideChat(true);
  Object().SetActive(true);
  categories->InitTab("bg_tab_01_on", "bg_tab_01_off");
  categories->SetShowTap(static_cast<int>(eRankBoard_Type::PVP), !IsKwEdition());
  backEntry.Open(UI_STATE::RANK, {this, &UI_Rank_Board::CloseRankBoard});
  RefreshMenu();
}

void UI_Rank_Board::CloseRankBoard() {
  waitForOpen = false; // or a late answer would open the window over whatever the player is doing then
  // Ends here if only a pending opening had to be cancelled, or if the window is closed a second
  // time.
  if (!std::exchange(IsRankBoard, false)) return;
  rewardPopup->ClosePopup();
  // The close event comes here without going through the back entry, so the entry must be taken
  // away too.
  backEntry.Remove();
  firstLists.clear();
  Object().SetActive(false);
  HideChat(false);
}

void UI_Rank_Board::OnClickCategory(int category) {
  const eRankBoard_Type chosen{category};
  // A click on the current category doesn't change the list: Select resets it, or asks again if no
  // answer has come yet.
  if (chosen == CategoryOf(selected.board)) return Select(selected);
  // Unlike the first opening, this chooses the leader's class for power as well, and not the list
  // of all classes.
  if (chosen == eRankBoard_Type::CHARACTER)
    return Select({FirstBoard(), UserInfo::instance().Account().LeaderCharater});
  Select(MenuOf(chosen).front().ranking);
}

void UI_Rank_Board::Select(const RankBoardInfo& ranking) {
  // `own` has a value only after the answer to the current selection, so a second click while
  // waiting sends the request again.
  if (ranking == selected && own) return list->Reset();
  selected = ranking; // also requests the same list again if its answer was lost
  // Marks the new selection as unanswered, which also makes the reward popup use rank 0 until the
  // place arrives.
  own.reset();
  RefreshMenu();
  // Clears the places of the former selection, which would otherwise stand under the new one until
  // the answer comes.
  list->SetListInfo({});
  const bool isForGuilds = CategoryOf(ranking.board) == eRankBoard_Type::GUILD;
  const bool isForOthers = isForGuilds && !GuildData::IsGuild();
  emptyLabel->SetText(Text(isForOthers ? "IDS_Rank_ForMembers" : "IDS_Rank_Empty"));
  // A player without a guild causes no request. An empty place goes the way of an answer instead;
  // its id is 0, so the slot shows the text for having no place. `selected` must already be set,
  // or ShowRanking would drop it.
  if (isForOthers) return ShowRanking({.ranking = ranking}, {});
  ownSlot->Object().SetActive(false);
  AskFor(ranking);
}

void UI_Rank_Board::RefreshMenu() {
  const eRankBoard_Type category = CategoryOf(selected.board);
  categories->SetInvenTab(static_cast<int>(category));
  entries.Fill(
      MenuOf(category), "Prefabs/OutGame/OutGameEtc/Rank_Depth1", *boards,
      [this](UI_Rank_Depth1& entry, const RankMenuEntry& shown) { entry.updateUI(shown, selected); });
  warningLabel->Object().SetActive(category == eRankBoard_Type::CHARACTER);
  warningLabel->SetText(Text(WarningOf(selected.board)));
  const bool isRewarded = RewardsOf(selected.board).has_value();
  // The region set below grows by 96 in height and moves by half of that, so one edge stays where
  // it is: 0 + 446 / 2 and -48 + 542 / 2 are both 223.
  rankRewardBtnObj->SetActive(isRewarded);
  // If there are no rewards, the menu also gets the space of their button.
  menu->ClippedPanel()->SetRegion({0, isRewarded ? 0 : -48}, {270, isRewarded ? 446 : 542});
}

void UI_Rank_Board::ShowRanking(const RankEntity& ownPlace, std::vector<RankEntity> places) {
  // Accepts an answer only for the current selection, and only if the window is open or waits to
  // open.
  if (ownPlace.ranking != selected || !(waitForOpen || IsRankBoard)) return;
  // Must be checked before the window is made visible. Closing also clears the wait, so another
  // answer can't open it.
  if (waitForOpen && OpensTooLate()) return CloseRankBoard();
  if (waitForOpen) OpenRankBoardLater();
  // Lists of heroes and raids stay as they were when the player first saw them, until the window is closed.
  if (selected.part != 0 && !places.empty())
    places = firstLists.try_emplace(selected, std::move(places)).first->second;
  // The player's own place comes from the newest answer even if an earlier list is shown again, so
  // the two can differ. The list of all classes has part 0 and isn't kept.
  own = ownPlace;
  list->SetListInfo(std::move(places));
  list->Reset();
  ownSlot->Object().SetActive(true);
  ownSlot->updateUI(*own);
}

void UI_Rank_Board::OnClickOpenPopup() {
  // While the place is unknown, rank 0 is passed, which lies in no band that starts at 1 or
  // higher.
  if (const auto rewards = RewardsOf(selected.board))
    rewardPopup->OpenPopup(*rewards, own ? own->rankNum : 0);
}
