/*
 * Keeps the ranking by kills in `lstRank` and draws it, with the points and the number of players,
 * into the parts of the HUD. `OfHud` attaches the parts on the right and in the centre, and
 * `OnOff_UI` does nothing until the right one is there. While the battle runs, server messages
 * change `lstRank` through `RankDataSetting`, and `RankUISetting` then redraws the rows from it.
 * `isOpen` says that the hero is in the zone, not that the HUD is visible, which also depends on
 * the hours of the battle. The list of players is a popup that is filled from a separate answer.
 */
#include "features/free_battle/ui_pvp_arena.h"

#include "core/events/notices.h"
#include "engine/animation/tween.h"
#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "features/free_battle/battle_rows.h"
#include "features/free_battle/free_battle_hours.h"
#include "features/free_battle/ui_pvp.h"
#include "hud/hud_widgets.h"
#include "hud/small_buttons.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "player/records_of.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_PvpArena);

using enum WorldMap_CM_Protocol;

namespace {

bool IsEventTime() {
  return ThisAccount().Of<FreeBattleHours>().isEventTime;
}

// Returns an empty text where there is nothing to tell: for NONE, for a number that the enum
// doesn't name, and for a monster kill with the id 0.
std::string NoticeOf(const Receive_FreeBattle_Score_Changed& change) {
  using enum UI_PvpArena::NotifyType;
  // Names are escaped before they go into a text, because a nickname could contain characters that
  // a label would read as markup.
  const std::string killer = EscapeMarkup(change.m_strKiller), dead = EscapeMarkup(change.m_strDead);
  switch (UI_PvpArena::NotifyType{change.m_nNotifyType}) {
    case LIVE:
      return Text("IDS_FreeBattle_HoldingPoint", change.m_nSurviveTime, change.m_nChangeScore);
    case KILL:
      return Text("IDS_FreeBattle_KillPoint", killer, dead, change.m_nChangeScore);
    // The arguments are swapped compared with KILL, because this text names the dead player first.
    // Keep the order in step with the text table.
    case DEAD:
      return Text("IDS_FreeBattle_DeathPoint", dead, killer, change.m_nChangeScore);
    case MONSTER:
      if (change.m_nMonsterId == 0) return {};
      return Text("IDS_FreeBattle_MonsterKillPoint", killer, change.m_nChangeScore);
    default:
      return {};
  }
}

// Switches off first, so that the popup and the HUD are closed in scenes of another kind. In a PVP
// scene, switching on then starts with an empty ranking.
const DefineHook scene(AdaptFreeBattleHud, [] {
  const auto arena = UI_PvpArena::OfHud();
  if (!arena) return;
  arena->OnOff_UI(false);
  if (UI_WorldMap::instance->eCurrentSceneSubType == E_FIELDSCENE_SUBTYPE::PVP) arena->OnOff_UI(true);
});

} // namespace

Ref<UI_PvpArena> UI_PvpArena::OfHud() {
  if (!UI_WorldMap::instance) return {};
  const SceneObject& hud = UI_WorldMap::instance->Object();
  const auto arena = FindWidget<UI_PvpArena>(hud, "UI/Common/Top_Left/PvPModeLeft");
  // An empty `rightUI` means that the other parts haven't been attached yet. Later calls skip the
  // search once it is set.
  if (arena && !arena->rightUI) {
    arena->SetRightUI(hud.Find("UI/Common/Top_Right/PvPModeRight"));
    arena->SetCenterUI(hud.Find("UI/Common/Center/PvPModeCenter"));
  }
  return arena;
}

void UI_PvpArena::Describe(Kind<UI_PvpArena>& kind) {
  using Self = UI_PvpArena;
  kind.Widget("Frame", &Self::positionTween);
  kind.Widget("Frame/PvpPoint/Label", &Self::scoreLabel);
  kind.Widget("Frame/RankInfo", &Self::rankUI);
  kind.Widget("Frame/RankInfo/Scroll View", &Self::scrollView);
  kind.Widget("Frame/RankInfo/Scroll View/Grid", &Self::grid);
  kind.Widget("Frame/RankInfo/My/txt_Rank", &Self::myRankLabel);
  kind.Widget("Frame/RankInfo/My/txt_Name", &Self::myNickLabel);
  kind.Widget("Frame/RankInfo/My/txt_Point", &Self::myKillLabel);
  kind.Member("buttonFxShortcut", &Self::buttonFxShortcut);
  kind.Operation("AllUserInfoButtonClick", &Self::AllUserInfoButtonClick);
  kind.Operation("PopupClose", &Self::PopupClose);
}

void UI_PvpArena::OnStart() {
  // Without row 1 in the table, the default of 10 players stays.
  if (const auto* base = TableManager::instance->tableDataFreeBattleBaseInfo.GetData(1))
    maxMemberCount = base->max_user_cnt;
  ShowMemberCount(currentMemberCount); // the number may have arrived while the HUD was hidden
}

void UI_PvpArena::SetRightUI(Ref<SceneObject> part) {
  rightUI = part;
  if (part) memberCountLabel = FindWidget<Label>(*part, "Frame/UserCount/txt_MemberCount");
}

void UI_PvpArena::SetCenterUI(Ref<SceneObject> part) {
  centerUI = part;
  if (!part) return;
  // The popup stays hidden until `AllUserInfoSuccess` has something to show.
  part->SetActive(false);
  popupTitleLabel = FindWidget<Label>(*part, "Body/txt_Title");
  userScrollView = FindWidget<ScrollView>(*part, "Body/ScrollBG/Scroll View");
  userGrid = part->Find("Body/ScrollBG/Scroll View/Grid");
}

void UI_PvpArena::OnOff_UI(bool on) {
  // `Show` uses `rightUI` without a check, so nothing may go on without it.
  if (!rightUI) return;
  isOpen = on;
  if (!on) {
    PopupClose();
    return Show(false);
  }
  if (positionTween) positionTween->Reset();
  // Leaves nothing of an earlier battle on the screen: no ranks, 0 players, and "-" as the
  // player's own rank. `AllUserinfo` fills the ranking again.
  lstRank.clear();
  CurUserCountSetting(0);
  RankUISetting();
  // Comes last because it decides whether the HUD that was just reset is visible at all.
  FollowEventTime();
}

// Changes only what is visible. `isOpen` stays as it is, so `FollowEventTime` can show the HUD
// later without clearing the ranking.
void UI_PvpArena::Show(bool shown) {
  Object().SetActive(shown);
  rightUI->SetActive(shown);
  shown ? buttonFxShortcut->Open() : buttonFxShortcut->Close();
}

// Shows the HUD only while the battle is open. A player who comes at another time gets one notice, even if
// the scene calls this several times.
void UI_PvpArena::FollowEventTime() {
  if (!isOpen) return;
  Show(IsEventTime());
  // After a notice at 50.0 seconds, a call at 50.6 posts none, but one at 51.5 does.
  if (IsEventTime() || Time().time - lastShowEventTimeMessage <= 1) return;
  lastShowEventTimeMessage = Time().time;
  PostSystemNotice(Text("IDS_FreeBattle_NotEvent_Time"));
}

void UI_PvpArena::RankUIOnOff(bool on) {
  SetShown(rankUI, on);
  if (on && scrollView) scrollView->Reset();
}

void UI_PvpArena::Visible_Tween(bool forward) {
  if (isOpen && positionTween) positionTween->Play(forward);
}

// Removes the player from all ranks, except from the one with `exceptCount` kills.
void UI_PvpArena::Unlist(std::uint32_t objectID, int exceptCount) {
  for (RankInfo& group : lstRank) {
    // The group with the same number of kills is spared so that the player keeps his place among
    // those who share it. The default of 0 spares none, because `RankDataSetting` lists nobody
    // with 0 kills.
    if (group.Cnt != exceptCount)
      std::erase_if(group.Users, [objectID](const auto& user) { return user.id == objectID; });
  }
  // An empty group would still use up a number in `Renumber` and one of the ranks that are shown.
  std::erase_if(lstRank, [](const RankInfo& group) { return group.Users.empty(); });
}

void UI_PvpArena::Renumber() {
  // Numbers the groups, not the players: if four players have 7, 5, 5 and 3 kills, their ranks are
  // 1, 2, 2 and 3. This relies on the descending order of `lstRank`.
  for (int rank = 0; RankInfo & group : lstRank) group.Rank = ++rank;
}

// Puts a player into the ranking. Players without kills aren't listed.
void UI_PvpArena::RankDataSetting(std::uint32_t objectID, int kills, const std::string& nickName,
                                  bool /*newUser*/) {
  if (kills <= 0) return;
  Unlist(objectID, kills);
  // Finds the group with this number of kills or the place for a new one. With groups of 7, 5 and
  // 3 kills, 5 finds the second group, 4 stops at 3 and is inserted before it, and 2 goes to the
  // end.
  auto group = std::ranges::find_if(lstRank, [kills](const RankInfo& each) { return each.Cnt <= kills; });
  // `insert` may move the whole vector, so `group` has to take the iterator that it returns.
  if (group == lstRank.end() || group->Cnt != kills) group = lstRank.insert(group, {.Cnt = kills});
  // A repeated message with the same number of kills must not list the player twice.
  if (std::ranges::count(group->Users, objectID, &RankUserInfo::id) == 0)
    group->Users.push_back({objectID, nickName});
  Renumber();
}

void UI_PvpArena::DeleteUserRank(std::uint32_t objectID) {
  Unlist(objectID);
  Renumber();
  RankUISetting();
}

void UI_PvpArena::RankUISetting() {
  struct Line {
    // These references point into `lstRank`, which must not change until `Fill` is done.
    const RankInfo& group;
    const std::string& nickName;
  };
  std::vector<Line> lines;
  // The limit counts ranks, so players who share one can make the list longer than `maxRankCount`.
  // Nine single players and three on the tenth rank give 12 rows.
  for (const RankInfo& group : lstRank | std::views::take(maxRankCount)) {
    for (const RankUserInfo& user : group.Users) lines.push_back({group, user.NickName});
  }
  if (grid)
    rankRows.Fill(lines, "Prefabs/OutGame/PVP/UI_PvpRankListItem", *grid,
                  [](UI_PvpRankListItem& row, const Line& line) {
                    row.Show(line.group.Rank, line.nickName, line.group.Cnt);
                  });
  ShowOwnRank();
}

void UI_PvpArena::ShowOwnRank() {
  const auto players = FieldPlayers();
  // Without players in a field, the id is 0.
  const std::uint32_t ownId = players ? players->GetLocalPlayerObjId() : 0;
  const auto own = std::ranges::find_if(lstRank, [ownId](const RankInfo& group) {
    return std::ranges::count(group.Users, ownId, &RankUserInfo::id) > 0;
  });
  // If the player isn't listed, the default values give "-" and 0 kills. The search covers all of
  // `lstRank`, so he sees his rank even if it is below those in the list.
  const RankInfo rank = own == lstRank.end() ? RankInfo() : *own;
  SetText(myRankLabel, rank.Rank == 0 ? "-" : Text("IDS_FightPlate_3", rank.Rank));
  SetText(myNickLabel, EscapeMarkup(UI_Pvp::GetCurrNick()));
  SetText(myKillLabel, fmt::format("{}{}", rank.Cnt, Text("IDS_FightPlate_4")));
}

// Replaces the ranking. Players who are missing in the new one have left, perhaps while the connection was
// lost.
void UI_PvpArena::AllUserinfo(const Receive_FreeBattle_AllUserInfo& all) {
  lstRank.clear();
  // The order of the message doesn't matter, because `RankDataSetting` sorts each player in.
  for (const auto& user : all.m_listInfo)
    RankDataSetting(user.nObjectId, static_cast<int>(user.nKillCount), user.wstrNickName, false);
  SetText(scoreLabel, Text("IDS_FightPlate_1", all.m_nScore));
  ShowMemberCount(all.count);
  RankUISetting();
}

// Also adds a player who wasn't listed before, for example after his first kill.
void UI_PvpArena::KillCountChanged(const Receive_FreeBattle_KillCount_Changed& change) {
  const auto& user = change.m_sInfo;
  RankDataSetting(user.nObjectId, static_cast<int>(user.nKillCount), user.wstrNickName, false);
  RankUISetting();
}

void UI_PvpArena::ScoreChanged(const Receive_FreeBattle_Score_Changed& change) {
  ThisAccount().Of<FreeBattleHours>().hasScored = true;
  // The label takes the total from the message instead of adding up the changes, so it can't drift
  // if one is missed.
  SetText(scoreLabel, Text("IDS_FightPlate_1", change.m_nTotalScore));
  PostSystemNoticeBelowWindows(NoticeOf(change));
}

void UI_PvpArena::ShowMemberCount(int count) {
  SetText(memberCountLabel, Text("IDS_FightPlate_2", count, maxMemberCount));
}

// Stores the number as well, because `OnStart` and the title of the popup need it later.
void UI_PvpArena::CurUserCountSetting(int count) {
  currentMemberCount = count;
  ShowMemberCount(count);
}

void UI_PvpArena::AllUserInfoButtonClick() {
  if (isOpen) AskToShow(*this, Request_FreeBattle_User_Info_List(CM_FREEBATTLE_USER_INFO_LIST));
}

void UI_PvpArena::AllUserInfoSuccess(const Receive_FreeBattle_User_Info_List& list) {
  // The HUD may have been switched off while the request was under way. A late answer must not
  // open the popup then.
  if (!isOpen || !centerUI || !userGrid) return;
  SetText(popupTitleLabel, Text("IDS_Battle_PersonTitle", currentMemberCount, maxMemberCount));
  centerUI->SetActive(true);
  userRows.Fill(list.m_list, "Prefabs/OutGame/PVP/UI_PvpUserListItem", *userGrid,
                [](UI_PvpUserListItem& row, const auto& user) { row.Show(user); });
  if (userScrollView) userScrollView->Reset();
  HideChat(true);
  // `CloseUserList` is the counterpart of the steps above: it hides the popup and brings back the
  // chat. Whatever is added here has to be undone there.
  backEntry.Open(UI_POPUP_STATE::PVP_USER_LIST, {this, &UI_PvpArena::CloseUserList});
}

void UI_PvpArena::CloseUserList() {
  SetShown(centerUI, false);
  HideChat(false);
}

void UI_PvpArena::FakeDoorClose() {
  SendRequest(Request_FreeBattle_Enter_PvpZone(CM_FREEBATTLE_ENTER_PVPZONE));
}
