/*
 * Shows the player's standing in the arena: tier, leader, points, wins, two rewards for wins, and
 * the time left in the season. InitRankInfo fills the panel at once, and OnFrame then keeps two
 * clocks going, one for the season and one for the wait until the next refresh.
 * StartRefreshCoolTime begins that wait, and at its end the button is released and UI_PVE is told.
 * Each reward is handled in two steps: ShowProgress draws the wins so far, while EnableClaim
 * decides whether its button can be touched.
 */
#include "stage/arena/ui_pve_ready_rank_info.h"

#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/progress_bar.h"
#include "hud/hud_widgets.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "stage/arena/ui_pve.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PVEReady_RankInfo);

namespace {

namespace CM = CommonMethod;

const TableDataRankTier* Tier(int id) {
  return TableManager::instance->tableDataRankTier.GetData(id);
}

} // namespace

void UI_PVEReady_RankInfo::Describe(Kind<UI_PVEReady_RankInfo>& kind) {
  using Self = UI_PVEReady_RankInfo;
  kind.Widget("Tier/Name", &Self::tierNameLabel);
  kind.Widget("Tier/Season", &Self::seasonTimeLabel);
  kind.Widget("Tier/Icon", &Self::tierIcon);
  kind.Widget("Leader/Face", &Self::faceIcon);
  kind.Widget("Leader/Level", &Self::levelLabel);
  kind.Widget("Leader/Name", &Self::nameLabel);
  kind.Widget("Leader/Power", &Self::teamTotalPowerLabel);
  kind.Widget("Points/Value", &Self::rankPointLabel);
  kind.Widget("Rank/Value", &Self::rankLabel);
  kind.Widget("Wins/Value", &Self::winCountLabel);
  kind.Widget("Streak/Value", &Self::winStreakLabel);
  kind.Widget("Challenge", &Self::challengeTierUpButton);
  kind.Widget("Challenge/Label", &Self::challengeLabel);
  kind.Widget("Refresh", &Self::refreshButton);
  kind.Widget("Refresh/Enabled", &Self::enableRefresh);
  kind.Widget("Refresh/Disabled", &Self::disableRefresh);
  kind.Widget("Refresh/Disabled/Time", &Self::refreshTimeLabel);
  // daily and season have the same type, so one ShowProgress and one EnableClaim serve both.
  kind.Member("lb_battleCnt", &Self::daily, &WinReward::count);
  kind.Member("bar_battleCnt", &Self::daily, &WinReward::bar);
  kind.Member("btn_dailyReward", &Self::daily, &WinReward::button);
  kind.Member("complete_daily", &Self::daily, &WinReward::complete);
  kind.Member("lb_daily_text", &Self::daily, &WinReward::caption);
  kind.Member("lb_seasonCnt", &Self::season, &WinReward::count);
  kind.Member("bar_seasonCnt", &Self::season, &WinReward::bar);
  kind.Member("btn_seasonReward", &Self::season, &WinReward::button);
  kind.Member("complete_season", &Self::season, &WinReward::complete);
  kind.Member("lb_season_text", &Self::season, &WinReward::caption);
  kind.Member("enabledText", &Self::enabledText);
  kind.Member("claimedText", &Self::claimedText);
  kind.Member("challengeOpen", &Self::challengeOpen);
  kind.Member("challengeClosed", &Self::challengeClosed);
}

void UI_PVEReady_RankInfo::InitRankInfo(int charId, int tierId, int rank, std::int64_t rankPoint,
                                        int winCount, int winStreak, int dailyRewardCount,
                                        int seasonRewardCount, int power) {
  SetTierName(tierId);
  SetTierIcon(tierId);
  SetCharFaceIcon(charId);
  SetLevel();
  SetName(charId);
  SetTeamTotalPower(power);
  SetRankPoint(tierId, rankPoint);
  SetRank(rank);
  SetWinCount(winCount);
  SetWinningStreak(winStreak);
  SetDailyPoint(dailyRewardCount);
  SetSeasonPoint(seasonRewardCount);
  SetSeasonDesc(Text("IDS_PVP_ResetTag"));
  // Makes the next OnFrame write the time, since any number of seconds left differs from 0. If
  // none are left, the caption set above already fits.
  seasonSecondsShown = 0;
}

void UI_PVEReady_RankInfo::OnFrame() {
  if (remainBattleRefreshTime) CoolDown(static_cast<float>(Time().delta));
  const int seconds = PVE_Data::SecondsOfSeason();
  // The text is built again just when the whole second has changed, not in each frame.
  if (std::exchange(seasonSecondsShown, seconds) == seconds) return;
  seconds > 0 ? SetSeasonTime(seconds) : SetSeasonDesc(Text("IDS_PVP_ResetTag"));
}

void UI_PVEReady_RankInfo::SetTierName(int tierId) {
  if (const auto* tier = Tier(tierId)) SetText(tierNameLabel, Text(tier->name_kor));
}

void UI_PVEReady_RankInfo::SetTierIcon(int tierId) {
  if (const auto* tier = Tier(tierId)) CM::SetSprite(tierIcon, tier->rank_tier_icon);
}

void UI_PVEReady_RankInfo::SetCharFaceIcon(int charId) {
  if (const auto* look = TableManager::instance->tableResources.GetData(charId))
    CM::SetSprite(faceIcon, look->spriteName);
}

void UI_PVEReady_RankInfo::SetLevel() {
  // This is the level of the player's current character. The charId given to InitRankInfo has no
  // part in it.
  SetText(levelLabel, std::to_string(UserInfo::instance().GetCurrentCharacterStatus().Level));
}

void UI_PVEReady_RankInfo::SetName(int id) {
  if (const auto* heroClass = TableManager::instance->tableBaseCharacter.GetData(id))
    SetText(nameLabel, Text(heroClass->name_kor));
}

void UI_PVEReady_RankInfo::SetTeamTotalPower(int power) {
  SetText(teamTotalPowerLabel, CM::GetCommaText(power));
}

void UI_PVEReady_RankInfo::SetRankPoint(int tierId, std::int64_t value) {
  const auto* tier = Tier(tierId);
  // Without a row for the tier, the second number is 0.
  SetText(rankPointLabel,
          fmt::format("{}/{}{}", CM::GetCommaText(value), CM::GetCommaText(tier ? tier->rank_point : 0),
                      Text("IDS_Guild_Main_PointUnit")));
}

void UI_PVEReady_RankInfo::SetRank(int value) {
  SetText(rankLabel, CM::GetCommaText(value));
}

void UI_PVEReady_RankInfo::SetWinCount(int value) {
  SetText(winCountLabel, CM::GetCommaText(value));
}

void UI_PVEReady_RankInfo::SetWinningStreak(int value) {
  SetText(winStreakLabel, CM::GetCommaText(value));
}

void UI_PVEReady_RankInfo::SetDailyPoint(int currentDailyWinCount) {
  daily.ShowProgress(PVE_REWARD_TYPE::DAY, currentDailyWinCount);
}

void UI_PVEReady_RankInfo::SetSeasonPoint(int currentSeasonWinCount) {
  // The table has the season's reward under the type WEEK.
  season.ShowProgress(PVE_REWARD_TYPE::WEEK, currentSeasonWinCount);
}

// Searches for the row of this reward type in the tier PVE_Data::curTierId, not in the tierId
// given to InitRankInfo, so curTierId must be up to date before this runs. Without such a row, the
// old display stays.
void UI_PVEReady_RankInfo::WinReward::ShowProgress(PVE_REWARD_TYPE type, int wins) const {
  for (const auto* row : TableManager::instance->tableDataResultRank.GetDatas()) {
    if (PVE_REWARD_TYPE{row->resultType} != type || row->rankTierType != PVE_Data::curTierId) continue;
    // With a condition of 5, 4 wins give 4/5 and a gray button, and 5 wins give 5/5 and a gold
    // one. That is just the look; EnableClaim sets whether a touch works.
    SetText(count, fmt::format("{}/{}", CM::GetCommaText(wins), CM::GetCommaText(row->resultCondition)));
    if (bar) bar->SetValue(Share(wins, row->resultCondition));
    if (button)
      button->SetSprite(Button::State::Normal,
                        wins < row->resultCondition ? "common/button_gray" : "common/button_gold");
    return;
  }
}

void UI_PVEReady_RankInfo::SetSeasonDesc(std::string_view desc) {
  SetText(seasonTimeLabel, desc);
}

// Splits the seconds by remainders. 93784 gives 1 day, which leaves 7384; this gives 2 hours,
// which leaves 184, or 3 minutes and 4 seconds. OnFrame calls it just for times above 0.
void UI_PVEReady_RankInfo::SetSeasonTime(int time) {
  const auto part = [](int number, std::string_view unit) { return std::to_string(number) + Text(unit); };
  // The text for minutes ends with a space, so none follows it here.
  SetSeasonDesc(fmt::format(
      "{} {} {} {}{} {}", Text("IDS_Battle_Alarm_1"), part(time / 86400, "IDS_Guild_Main_Day"),
      part(time % 86400 / 3600, "IDS_Guild_Main_OfflineHour"), part(time % 3600 / 60, "IDS_Status_Min"),
      part(time % 60, "IDS_Status_Sec"), Text("IDS_Battle_Alarm_5")));
}

void UI_PVEReady_RankInfo::StartRefreshCoolTime(float maxTime) {
  // A time of 0 or less starts no wait and leaves the button as it is. A call during a wait
  // replaces the time that is left.
  if (maxTime <= 0) return;
  remainBattleRefreshTime = maxTime;
  EnabledRefreshBtn(false);
  SetRefreshTime(Truncate<int>(maxTime));
}

// Called in every frame. A routine would end when the panel is hidden, and the button would stay disabled.
void UI_PVEReady_RankInfo::CoolDown(float seconds) {
  *remainBattleRefreshTime -= seconds;
  // The wait ends when the time falls below 0, so the label shows 0 minutes and 0 seconds during
  // the last second.
  if (*remainBattleRefreshTime >= 0) return SetRefreshTime(Truncate<int>(*remainBattleRefreshTime));
  // Cleared before UI_PVE is told, so that a new wait started from there would not be wiped out.
  remainBattleRefreshTime.reset();
  EnabledRefreshBtn(true);
  if (UI_PVE::instance) UI_PVE::instance->AllowRefresh(PVE_READY_STATE::PVE_RANKING);
}

// 75 seconds give 1:15. Minutes are not split into hours.
void UI_PVEReady_RankInfo::SetRefreshTime(int time) {
  SetText(refreshTimeLabel, fmt::format("{}:{}", time / 60, time % 60));
}

void UI_PVEReady_RankInfo::EnabledRefreshBtn(bool isEnabled) {
  refreshButton->SetTouchable(isEnabled);
  SetShown(enableRefresh, isEnabled);
  SetShown(disableRefresh, !isEnabled);
}

void UI_PVEReady_RankInfo::EnabledChallengeBtn(bool isEnabled) {
  const auto* tier = Tier(PVE_Data::curTierId);
  // The highest tier names itself as the tier above it. There the button is blocked for another
  // reason than a lack of progress, so the player gets another text.
  const bool isHighest = tier && tier->h_rank_tier_id == tier->id;
  AllowTouch(*challengeTierUpButton, isEnabled, isHighest ? "IDS_WhyNot_HighestTier" : "IDS_WhyNot_Tier");
  challengeTierUpButton->Object().Get<Sprite>()->color = isEnabled ? challengeOpen : challengeClosed;
  challengeLabel->color = isEnabled ? enabledText : challengeClosed;
}

// A reward that is not enabled counts as received: its complete mark appears and the caption
// changes colour. Without a button, the mark and the caption are left alone too.
void UI_PVEReady_RankInfo::EnableClaim(const WinReward& reward, bool enabled) const {
  if (!reward.button) return;
  AllowTouch(*reward.button, enabled, "IDS_WhyNot_Received");
  SetShown(reward.complete, !enabled);
  if (reward.caption) reward.caption->color = enabled ? enabledText : claimedText;
}
