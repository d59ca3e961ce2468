#pragma once
#include "engine/scene/kind.h"

class Button;

// Sounds when the button or the touch area on its object is clicked. Buttons without one sound as BTN_1.
class UI_ButtonSound : public Component {
 public:
  NAMED_MEMBER_ENUM(SoundType, int, BTN_1, BTN_2, TAB_1, TAB_2)

  static void PlayFor(const Button& clicked);

  static void Describe(Kind<UI_ButtonSound>& kind);
  void OnStart() override;

  SoundType sound_type = SoundType::BTN_1;
};

// Sounds when its object is shown or hidden.
class UI_EnableObjectSound : public Component {
 public:
  NAMED_MEMBER_ENUM(SoundType, int, NONE, BTN_1, BTN_2, TAB_1, TAB_2)

  static void Describe(Kind<UI_EnableObjectSound>& kind);
  void OnEnable() override { Play(enable_Sound_type); }
  void OnDisable() override { Play(disable_Sound_type); }

  SoundType enable_Sound_type = SoundType::NONE, disable_Sound_type = SoundType::NONE;

 private:
  static void Play(SoundType type);
};
