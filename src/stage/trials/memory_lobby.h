#pragma once
#include "stage/modes/sealed_memory_data.h"
#include "stage/trials/trial_lobby.h"
#include "ui/hub/back_entry.h"
#include "ui/popups/touch_cover.h"
#include "ui/widgets/ui_effect_manager.h"

class ProgressBar;
class UI_PageDot;
class UI_StageReady;
struct Receive_Game_Theme_reward_Memory;

NAMED_ENUM(ThemeDirection, std::int32_t, Prev, Next)

class UI_SealedMemoryPanelStageInfo;
class UI_SealedMemoryPanelStageList;
class UI_SealedMemoryPanelStageReward;
class UI_SealedMemoryPanelThemeReward;

// The lobby of the sealed memories. After a first clear it shows in turn: the reward's effect, the reward's
// panel, the effect of the clear, and that of the stage which has opened. If the player closes the panel with
// the back key, the lobby shows all of this again at the next visit.
class UI_SealedMemoryManager : public TrialLobby {
 public:
  static inline Ref<UI_SealedMemoryManager> instance;

  static void Describe(Kind<UI_SealedMemoryManager>& kind);
  void OnCreate() override;
  void OnStart() override;

  void MoveList(ThemeDirection direction);
  void SelectTheme(int place); // `place` is the theme's place in the list
  void SelectStage(const SealedMemoryStage& stage); // opens the window in which the player starts the stage
  void ClaimThemeReward();
  void AfterRewardPanel();

 private:
  void SetBackButtonToLobby() override;
  void ShowTheme();
  void TakeThemeReward(const Receive_Game_Theme_reward_Memory& reward);

  // Plays the effect on that stage's card. Touches are blocked meanwhile.
  void PlayEffect(const SealedMemoryData::Stage& stage, SealedMemoryEffect effect,
                  void (UI_SealedMemoryManager::*then)());
  void AfterRewardEffect();
  void AfterClearEffect();
  void AfterOpenEffect();

  Ref<UI_SealedMemoryPanelStageList> themes;
  Ref<SceneObject> previousArrow, nextArrow;
  Ref<UI_PageDot> dots; // one for each theme
  Ref<UI_SealedMemoryPanelStageInfo> theme;
  Ref<UI_SealedMemoryPanelThemeReward> themeReward;
  Ref<UI_SealedMemoryPanelStageReward> stageReward;
  Ref<UI_StageReady> stageReady;
  std::optional<TouchCover> cover; // while an effect plays
};

class UI_SealedMemoryEffect : public UI_EffectManager<SealedMemoryEffect> {
 public:
  static void Describe(Kind<UI_SealedMemoryEffect>& kind) { kind.Extends<UI_EffectManager>(); }
  void OnCreate() override;
};

// Describes the selected theme.
class UI_SealedMemoryPanelStageInfo : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryPanelStageInfo>& kind);
  void Show(const SealedMemoryTheme& theme) const;

 private:
  Ref<Label> titleLabel, mainDescLabel, subDescLabel;
  Ref<Sprite> themeSprite;
};

// The stars of the selected theme, and the box that opens when all stars are won.
class UI_SealedMemoryPanelThemeReward : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryPanelThemeReward>& kind);
  void Show(const SealedMemoryTheme& theme) const;

 private:
  void CreateEventClickedRewardBox() const { UI_SealedMemoryManager::instance->ClaimThemeReward(); }

  Ref<Label> clearGradeLabel;
  Ref<ProgressBar> gaugebar;
  Ref<SceneObject> completeSprite, gaugeSprite, giftEffect;
};

// The points that the player has received for a first clear.
class UI_SealedMemoryPanelStageReward : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryPanelStageReward>& kind);
  void OnCreate() override;
  void Open();

 private:
  void Hide() { Object().SetActive(false); }
  void CreateEventClickedCloseButton();
  void CreateEventClickedUsingButton();

  Ref<SceneObject> frame, reward;
  Ref<Label> message, useLabel;
  BackEntry backEntry;
};
