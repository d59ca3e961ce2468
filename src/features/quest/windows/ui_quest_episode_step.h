#pragma once
#include <memory>
#include <vector>

#include "engine/scene/kind.h"

class AlphaTween;
class Label;
class ScaleTween;
class Sprite;
class UI_Quest_RewardDisplay;
enum class eQuestHudType : std::int32_t;
struct QuestInfo;

// A step of an episode.
class UI_QuestEpisode_Slot : public Component {
 public:
  static void Describe(Kind<UI_QuestEpisode_Slot>& kind);

  void Reset(eQuestHudType hudType);
  void SetCheck(bool play);
  void Display_SelectFX(bool visible); // shows or hides the effect that marks this step as the next one
  void Display_CheckedFX(bool visible); // for a step of the main mission that has just been done

 private:
  Ref<Sprite> iconSprite;
  Ref<ScaleTween> checkTween;
  Ref<SceneObject> selectEffect, checkedMainEffect;
  eQuestHudType shownHudType{};
};

// Line between two steps of an episode.
enum class eStatus_EpisodeBridge { NONE, COMPLETE, NEXT };
class UI_QuestEpisode_Bridge : public Component {
 public:
  static void Describe(Kind<UI_QuestEpisode_Bridge>& kind);
  void SetStatus(eStatus_EpisodeBridge status);

 private:
  Ref<SceneObject> previousSprite, nextSprite;
};

// Shows how far an episode has come when one of its quests is done. The alarm that shows it also destroys it.
class UI_QuestEpisode_Step : public Component {
 public:
  static void Describe(Kind<UI_QuestEpisode_Step>& kind);

  // Step 0 means that the episode begins, and that its first step comes next.
  void SetEpisode(int episodeRefID, int currentStep, int maxStep, const std::shared_ptr<QuestInfo>& qInfo);
  void OnFrame() override;

 private:
  void SetSteps(int group, int count);
  Routine Progress(int step, int last);
  Routine End(int step);
  Routine EndEpisode(int step);

  Ref<SceneObject> frame, borderEndObject, stepObject, completeEffect, completeEndObject;
  Ref<AlphaTween> borderTween, borderEndTween;
  Ref<Label> episodeTitleLabel, titleLabel, descriptionLabel, episodeTitleEndLabel;
  Ref<UI_Quest_RewardDisplay> rewardDisplay;
  std::vector<Ref<UI_QuestEpisode_Slot>> slots;
  std::vector<Ref<UI_QuestEpisode_Bridge>> bridges;
};
