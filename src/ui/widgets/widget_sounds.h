#pragma once
#include "engine/scene/kind.h"

// Plays a sound when the button, toggle or touch area on its object is clicked. Buttons, toggles and choices
// without this component play BTN_1.
class UI_ButtonSound : public Component {
 public:
  NAMED_MEMBER_ENUM(SoundType, int, BTN_1, BTN_2, TAB_1, TAB_2)

  static void PlayFor(const Component& clicked);

  static void Describe(Kind<UI_ButtonSound>& kind);
  void OnStart() override;

  SoundType sound_type = SoundType::BTN_1;
};

// Plays a sound when its object is shown or hidden, but not if it is hidden as soon as it is created. If
// several appear or disappear together, only one sound is played.
class UI_EnableObjectSound : public Component {
 public:
  NAMED_MEMBER_ENUM(SoundType, int, NONE, BTN_1, BTN_2, TAB_1, TAB_2)

  static void Describe(Kind<UI_EnableObjectSound>& kind);
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

  SoundType enable_Sound_type = SoundType::NONE, disable_Sound_type = SoundType::NONE;

 private:
  static void Play(SoundType type);

  bool isStarted = false;
};
