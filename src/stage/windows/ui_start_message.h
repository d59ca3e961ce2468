#pragma once
#include "engine/scene/kind.h"
#include "hud/stage/start_banner.h"

class ScaleTween;
class Sprite;
struct StageEventInfo;

// Announces a stage: a raid with a banner of its own, any other with the common one.
class UI_StartMessage : public StartBanner {
 public:
  static constexpr std::string_view NUMBER_NAME = "stage_text_num_";

  static void Describe(Kind<UI_StartMessage>& kind);
  void OnCreate() override;

  // The action runs after the banner, unless the game is still in a raid by then.
  void Activate(std::function<void()> onComplete) override;
  void SetSingleModeActive(bool active);
  void SetRaideModeActive(bool active);

 private:
  void SingleModeStart(const StageEventInfo& stage);
  void ShowNumbers(int theme, int stage) const;
  void RaidModeStart();
  Routine ActiveRaidMode();

  Ref<ScaleTween> twn_background, twn_stateNumber, twn_raidName;
  std::vector<Ref<Sprite>> arr_spt_stageNumber; // two digits of the theme, then those of the stage
  std::function<void()> onCompleteAction;
};
