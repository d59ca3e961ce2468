#pragma once
#include "stage/modes/sealed_memory_data.h"
#include "stage/trials/trial_lobby.h"
#include "ui/widgets/ui_effect_manager.h"

class ProgressBar;
class UI_StageReady;
struct Receive_Game_Theme_reward_Memory;

enum class SealedMemoryEvent : std::int32_t {
  InitMain,
  UpdateStage, // moves the list by a ThemeDirection; without one, onwards
  UpdateTheme,
  ScrollCenter, // with the theme's place in the list
  ClickedSelectThemeButton,
  ClickedThemeReward,
  ClickedStage,
  OpenStage,
  OpenStageReward,
  CloseStageReward,
  ClickedStageRewardCloseButton,
  ClickedStageRewardUsingButton,
  EffectStageRewardBegin,
  EffectStageClearBegin,
  EffectStageOpenBegin,
  EffectStageRewardEnd,
  EffectStageClearEnd,
  EffectStageOpenEnd,
};

constexpr eEventMainKey MainKeyOf(SealedMemoryEvent) {
  return eEventMainKey::EMK_SEAL;
}

// The lobby of the sealed memories. After a first clear it shows in turn: the reward's effect, the reward's
// panel, the effect of the clear, and that of the stage which has opened.
class UI_SealedMemoryManager : public TrialLobby {
 public:
  struct EventParamOpenStage : EventParam {
    std::int32_t stage_id = 0, clear_grade = 0;
  };

  static inline Ref<UI_SealedMemoryManager> instance;

  static void Describe(Kind<UI_SealedMemoryManager>& kind) { kind.Extends<TrialLobby>(); }
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

 private:
  eEventMainKey Events() const override { return eEventMainKey::EMK_SEAL; }
  void SetBackButtonToLobby() override;
  void ClaimThemeReward();
};

// Opens the window before a stage.
class UI_SealedMemoryAdapter : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryAdapter>& kind);
  void OnStart() override;

 private:
  void EventOpenStage(const EventParam& event) const;

  Ref<UI_StageReady> stage_ready;
};

class UI_SealedMemoryEffect : public UI_EffectManager<SealedMemoryEffect> {
 public:
  static void Describe(Kind<UI_SealedMemoryEffect>& kind) { kind.Extends<UI_EffectManager>(); }
  void OnCreate() override;
};

// Tells of the selected theme.
class UI_SealedMemoryPanelStageInfo : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryPanelStageInfo>& kind);
  void OnStart() override;

 private:
  void Show(const SealedMemoryTheme& theme) const;

  Ref<Label> label_title, label_main_desc, label_sub_desc;
  Ref<Sprite> sprite_theme;
};

// The stars of the selected theme, and the box that all of them open.
class UI_SealedMemoryPanelThemeReward : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryPanelThemeReward>& kind);
  void OnStart() override;

 private:
  void Show(const SealedMemoryTheme& theme) const;
  void CreateEventClickedRewardBox() const { PostToLobby(SealedMemoryEvent::ClickedThemeReward); }

  Ref<Label> label_clear_grade;
  Ref<ProgressBar> gaugebar;
  Ref<SceneObject> sprite_complete, sprite_gauge, fx_gift;
};

// The points that a first clear has paid.
class UI_SealedMemoryPanelStageReward : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryPanelStageReward>& kind);
  void OnCreate() override;

 private:
  void Open();
  void Close();
  void CloseEvent();
  void CreateEventClickedCloseButton() const {
    PostToLobby(SealedMemoryEvent::ClickedStageRewardCloseButton);
  }
  void CreateEventClickedUsingButton() const {
    PostToLobby(SealedMemoryEvent::ClickedStageRewardUsingButton);
  }

  Ref<SceneObject> frame, reward, choice, accept;
  Ref<Label> message;
  bool IsOpen = false;
};
