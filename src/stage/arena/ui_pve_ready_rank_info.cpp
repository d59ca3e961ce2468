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
  kind.Widget("Tier/Name", &Self::lb_tierName);
  kind.Widget("Tier/Season", &Self::lb_seasonTime);
  kind.Widget("Tier/Icon", &Self::icon_tierIcon);
  kind.Widget("Leader/Face", &Self::icon_face);
  kind.Widget("Leader/Level", &Self::lb_lv);
  kind.Widget("Leader/Name", &Self::lb_name);
  kind.Widget("Leader/Power", &Self::lb_teamTotalPower);
  kind.Widget("Points/Value", &Self::lb_rankPoint);
  kind.Widget("Rank/Value", &Self::lb_rank);
  kind.Widget("Wins/Value", &Self::lb_winCount);
  kind.Widget("Streak/Value", &Self::lb_winStreak);
  kind.Widget("Challenge", &Self::btn_challenge_tierUp);
  kind.Widget("Challenge/Label", &Self::lb_challengebtnText);
  kind.Widget("Refresh", &Self::btn_refresh);
  kind.Widget("Refresh/Enabled", &Self::enable_refresh);
  kind.Widget("Refresh/Disabled", &Self::disable_refresh);
  kind.Widget("Refresh/Disabled/Time", &Self::lb_refreshTime);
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

void UI_PVEReady_RankInfo::InitRankInfo(int _charId, int _tierId, int _rank, std::int64_t _rankPoint,
                                        int _winCnt, int _winStreak, int dailyRewardCount,
                                        int seasonRewardCount, int _power) {
  SetTierName(_tierId);
  SetTierIcon(_tierId);
  SetCharFaceIcon(_charId);
  SetLevel();
  SetName(_charId);
  SetTeamTotalPower(_power);
  SetRankPoint(_tierId, _rankPoint);
  SetRank(_rank);
  SetWinCount(_winCnt);
  SetWinningStreak(_winStreak);
  SetDailyPoint(dailyRewardCount);
  SetSeasonPoint(seasonRewardCount);
  SetSeasonDesc(Text("IDS_PVP_ResetTag"));
  seasonSecondsShown = 0;
}

void UI_PVEReady_RankInfo::OnFrame() {
  if (remainBattleRefreshTime) CoolDown(static_cast<float>(Time().delta));
  const int seconds = PVE_Data::SecondsOfSeason();
  if (std::exchange(seasonSecondsShown, seconds) == seconds) return;
  seconds > 0 ? SetSeasonTime(seconds) : SetSeasonDesc(Text("IDS_PVP_ResetTag"));
}

void UI_PVEReady_RankInfo::SetTierName(int _tierId) {
  if (const auto* tier = Tier(_tierId)) SetText(lb_tierName, Text(tier->name_kor));
}

void UI_PVEReady_RankInfo::SetTierIcon(int _tierId) {
  if (const auto* tier = Tier(_tierId)) CM::SetSprite(icon_tierIcon, tier->rank_tier_icon);
}

void UI_PVEReady_RankInfo::SetCharFaceIcon(int _charId) {
  if (const auto* look = TableManager::instance->tableResources.GetData(_charId))
    CM::SetSprite(icon_face, look->spriteName);
}

void UI_PVEReady_RankInfo::SetLevel() {
  SetText(lb_lv, std::to_string(UserInfo::instance().GetCurrentCharacterStatus().Level));
}

void UI_PVEReady_RankInfo::SetName(int _id) {
  if (const auto* heroClass = TableManager::instance->tableBaseCharacter.GetData(_id))
    SetText(lb_name, Text(heroClass->name_kor));
}

void UI_PVEReady_RankInfo::SetTeamTotalPower(int _power) {
  SetText(lb_teamTotalPower, CM::GetCommaText(_power));
}

void UI_PVEReady_RankInfo::SetRankPoint(int _tierId, std::int64_t _value) {
  const auto* tier = Tier(_tierId);
  SetText(lb_rankPoint,
          fmt::format("{}/{}{}", CM::GetCommaText(_value), CM::GetCommaText(tier ? tier->rank_point : 0),
                      Text("IDS_Guild_Main_PointUnit")));
}

void UI_PVEReady_RankInfo::SetRank(int _value) {
  SetText(lb_rank, CM::GetCommaText(_value));
}

void UI_PVEReady_RankInfo::SetWinCount(int _value) {
  SetText(lb_winCount, CM::GetCommaText(_value));
}

void UI_PVEReady_RankInfo::SetWinningStreak(int _value) {
  SetText(lb_winStreak, CM::GetCommaText(_value));
}

void UI_PVEReady_RankInfo::SetDailyPoint(int currentDailyWinCount) {
  daily.ShowProgress(PVE_REWARD_TYPE::DAY, currentDailyWinCount);
}

void UI_PVEReady_RankInfo::SetSeasonPoint(int currentSeasonWinCount) {
  season.ShowProgress(PVE_REWARD_TYPE::WEEK, currentSeasonWinCount);
}

void UI_PVEReady_RankInfo::WinReward::ShowProgress(PVE_REWARD_TYPE type, int wins) const {
  for (const auto* row : TableManager::instance->tableDataResultRank.GetDatas()) {
    if (PVE_REWARD_TYPE{row->resultType} != type || row->rankTierType != PVE_Data::curTierId) continue;
    SetText(count, fmt::format("{}/{}", CM::GetCommaText(wins), CM::GetCommaText(row->resultCondition)));
    if (bar) bar->SetValue(Share(wins, row->resultCondition));
    if (button)
      button->SetSprite(Button::State::Normal,
                        wins < row->resultCondition ? "common/button" : "common/button_gold");
    return;
  }
}

void UI_PVEReady_RankInfo::SetSeasonDesc(std::string_view _desc) {
  SetText(lb_seasonTime, _desc);
}

void UI_PVEReady_RankInfo::SetSeasonTime(int _time) {
  const auto part = [](int number, std::string_view unit) { return std::to_string(number) + Text(unit); };
  // The text for minutes ends with a space, so none follows it here.
  SetSeasonDesc(fmt::format(
      "{} {} {} {}{} {}", Text("IDS_Battle_Alarm_1"), part(_time / 86400, "IDS_Guild_Main_Day"),
      part(_time % 86400 / 3600, "IDS_Guild_Main_OfflineHour"), part(_time % 3600 / 60, "IDS_Status_Min"),
      part(_time % 60, "IDS_Status_Sec"), Text("IDS_Battle_Alarm_5")));
}

void UI_PVEReady_RankInfo::StartRefreshCoolTime(float _maxTime) {
  if (_maxTime <= 0) return;
  remainBattleRefreshTime = _maxTime;
  EnabledRefreshBtn(false);
  SetRefreshTime(Truncate<int>(_maxTime));
}

// Called in every frame. A routine would end when the panel is hidden, and the button would stay disabled.
void UI_PVEReady_RankInfo::CoolDown(float seconds) {
  *remainBattleRefreshTime -= seconds;
  if (*remainBattleRefreshTime >= 0) return SetRefreshTime(Truncate<int>(*remainBattleRefreshTime));
  remainBattleRefreshTime.reset();
  EnabledRefreshBtn(true);
  if (UI_PVE::instance) UI_PVE::instance->AllowRefresh(PVE_READY_STATE::PVE_RANKING);
}

void UI_PVEReady_RankInfo::SetRefreshTime(int _time) {
  SetText(lb_refreshTime, fmt::format("{}:{}", _time / 60, _time % 60));
}

void UI_PVEReady_RankInfo::EnabledRefreshBtn(bool _isEnabled) {
  btn_refresh->SetTouchable(_isEnabled);
  SetShown(enable_refresh, _isEnabled);
  SetShown(disable_refresh, !_isEnabled);
}

void UI_PVEReady_RankInfo::EnabledChallengeBtn(bool _isEnabled) {
  AllowTouch(*btn_challenge_tierUp, _isEnabled, "IDS_WhyNot_Tier");
  btn_challenge_tierUp->Object().Get<Sprite>()->color = _isEnabled ? challengeOpen : challengeClosed;
  lb_challengebtnText->color = _isEnabled ? enabledText : challengeClosed;
}

void UI_PVEReady_RankInfo::EnableClaim(const WinReward& reward, bool enabled) const {
  if (!reward.button) return;
  AllowTouch(*reward.button, enabled, "IDS_WhyNot_Received");
  SetShown(reward.complete, !enabled);
  if (reward.caption) reward.caption->color = enabled ? enabledText : claimedText;
}
