#pragma once
#include "engine/base/math.h"
#include "engine/scene/object.h"

class Button;
class Label;
class ProgressBar;
class Sprite;
enum class PVE_REWARD_TYPE : std::int32_t;

// Shows the player's standing beside the ranking row. UI_PVE handles the panel's buttons.
class UI_PVEReady_RankInfo : public Component {
 public:
  static void Describe(Kind<UI_PVEReady_RankInfo>& kind);
  void OnFrame() override;

  void InitRankInfo(int _charId, int _tierId, int _rank, std::int64_t _rankPoint, int _winCnt, int _winStreak,
                    int dailyRewardCount, int seasonRewardCount, int _power);
  void SetTierName(int _tierId);
  void SetTierIcon(int _tierId);
  void SetCharFaceIcon(int _charId);
  // Shows the level of the current hero.
  void SetLevel();
  void SetName(int _id);
  void SetTeamTotalPower(int _power);
  void SetRankPoint(int _tierId, std::int64_t _value);
  void SetRank(int _value);
  void SetWinCount(int _value);
  void SetWinningStreak(int _value);
  void SetDailyPoint(int currentDailyWinCount);
  void SetSeasonPoint(int currentSeasonWinCount);
  void SetSeasonDesc(std::string_view _desc);
  void SetSeasonTime(int _time); // seconds until the season ends

  void EnabledRefreshBtn(bool _isEnabled);
  // Disables the refresh button for that many seconds, and counts them down on it.
  void StartRefreshCoolTime(float _maxTime);
  void SetRefreshTime(int _time);
  void EnabledChallengeBtn(bool _isEnabled);
  void EnableDailyBtn(bool _enabled) { EnableClaim(daily, _enabled); }
  void EnableSeasonBtn(bool _enabled) { EnableClaim(season, _enabled); }

 private:
  // Progress towards a reward for wins, and the button that claims it.
  struct WinReward {
    void ShowProgress(PVE_REWARD_TYPE type, int wins) const;

    Ref<Label> count, caption;
    Ref<ProgressBar> bar;
    Ref<Button> button;
    Ref<SceneObject> complete;
  };

  void EnableClaim(const WinReward& reward, bool enabled) const;
  void CoolDown(float seconds);

  Ref<Label> lb_tierName, lb_seasonTime, lb_lv, lb_name, lb_teamTotalPower;
  Ref<Label> lb_rankPoint, lb_rank, lb_winCount, lb_winStreak;
  Ref<Sprite> icon_tierIcon, icon_face;
  WinReward daily, season;
  Ref<Button> btn_challenge_tierUp, btn_refresh;
  Ref<Label> lb_challengebtnText, lb_refreshTime;
  Ref<SceneObject> enable_refresh, disable_refresh;
  std::optional<float> remainBattleRefreshTime; // seconds, while the refresh button is disabled
  int seasonSecondsShown = 0;
  Color enabledText, claimedText, challengeOpen, challengeClosed;
};
