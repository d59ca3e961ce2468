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

  void InitRankInfo(int charId, int tierId, int rank, std::int64_t rankPoint, int winCount, int winStreak,
                    int dailyRewardCount, int seasonRewardCount, int power);
  void SetTierName(int tierId);
  void SetTierIcon(int tierId);
  void SetCharFaceIcon(int charId);
  // Shows the level of the current hero.
  void SetLevel();
  void SetName(int id);
  void SetTeamTotalPower(int power);
  void SetRankPoint(int tierId, std::int64_t value);
  void SetRank(int value);
  void SetWinCount(int value);
  void SetWinningStreak(int value);
  void SetDailyPoint(int currentDailyWinCount);
  void SetSeasonPoint(int currentSeasonWinCount);
  void SetSeasonDesc(std::string_view desc);
  void SetSeasonTime(int time); // seconds until the season ends

  void EnabledRefreshBtn(bool isEnabled);
  // Disables the refresh button for that many seconds, and counts them down on it.
  void StartRefreshCoolTime(float maxTime); // nothing calls this
  void SetRefreshTime(int time);
  void EnabledChallengeBtn(bool isEnabled);
  void EnableDailyBtn(bool enabled) { EnableClaim(daily, enabled); }
  void EnableSeasonBtn(bool enabled) { EnableClaim(season, enabled); }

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

  Ref<Label> tierNameLabel, seasonTimeLabel, levelLabel, nameLabel, teamTotalPowerLabel;
  Ref<Label> rankPointLabel, rankLabel, winCountLabel, winStreakLabel;
  Ref<Sprite> tierIcon, faceIcon;
  WinReward daily, season;
  Ref<Button> challengeTierUpButton, refreshButton;
  Ref<Label> challengeLabel, refreshTimeLabel;
  Ref<SceneObject> enableRefresh, disableRefresh;
  std::optional<float> remainBattleRefreshTime; // seconds, while the refresh button is disabled
  int seasonSecondsShown = 0;
  Color enabledText, claimedText, challengeOpen, challengeClosed;
};
