#pragma once
#include "engine/scene/object.h"

class Button;
class Camera;
class Label;
enum class PVE_READY_STATE : std::int32_t;

// The name plate that follows a team's figure in the arena's lobby.
class UI_PVE_EnemyInfo : public Component {
 public:
  static void Describe(Kind<UI_PVE_EnemyInfo>& kind);
  void OnCreate() override;
  // Moves the plate late in the frame, or it would trail behind a camera that is being dragged.
  void OnLateFrame() override;

  void InitEnemyInfo(int tier, const std::string& nick, int power, int rank, std::int64_t point, bool isWin,
                     PVE_READY_STATE state, bool isMyChar);
  void SetTargetPos(Ref<SceneObject> target) { targetPos = target; }
  void SetWin(bool isWin, bool isMyChar);
  void SetCost();

  void OnPress_EnemySelect();
  void OnRelease_EnemySelect();
  void OnClick_EnemySelect();

 private:
  Ref<Label> nickLabel, powerLabel, firstRankLabel, rankNormalLabel, rankPointLabel, lb_cost;
  Ref<SceneObject> firstRank, rankNormal, myCharacter, winObject;
  Ref<Button> startButton;
  Ref<Camera> mainCam, uiCam;
  Ref<SceneObject> targetPos;
  int tier = 0;
  std::string nick;
};

// The caption beside the row of rivals for the next tier.
class UI_PVE_ChallengeInfo : public Component {
 public:
  static void Describe(Kind<UI_PVE_ChallengeInfo>& kind);
  void InitChallengeInfo(int tierId);

 private:
  Ref<Label> lb_tierName;
};
