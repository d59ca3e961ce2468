#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class Sprite;
class Tween;

// The words of a hero or an NPC, above his head. The bubble disappears when its fade ends.
class UI_SpeechBubble : public Component {
 public:
  static void Describe(Kind<UI_SpeechBubble>& kind);
  void OnLateFrame() override;

  // The bubble follows `target`, or stays where it is without one. The target is an object of the interface,
  // or for InitSpeechBubble_Model one of the world.
  void InitSpeechBubble(Ref<SceneObject> speaker, Ref<SceneObject> target, std::string_view text,
                        const Color& color);
  void InitSpeechBubble_Model(Ref<SceneObject> speaker, Ref<SceneObject> target, std::string_view text,
                              const Color& color);
  void InitSpeechBubble(std::string_view text, const Color& color);

  void ShowBubble(bool shown);
  bool isActivate() const;
  void SetMessage(std::string_view text, const Color& color);

 private:
  void EndAlpha() { ShowBubble(false); }
  void FollowModel();

  Ref<Sprite> bgTextSlot;
  Ref<Tween> fade;
  Ref<Label> messageLabel;
  float widestText = 260;
  std::optional<Ref<SceneObject>> charObject; // the speaker; the bubble is hidden when he is gone
  Ref<SceneObject> followTarget;
  bool ignoreUpdate = false; // the target is in the world, not in the interface
};

// Lends speech bubbles, each with a key. Creates another one if all are in use.
class UI_SpeechBubbleManager : public Component {
 public:
  static inline Ref<UI_SpeechBubbleManager> instance;

  static void Describe(Kind<UI_SpeechBubbleManager>&) {}
  void OnCreate() override { instance = *this; }

  // Returns -1 if no bubble can be created.
  std::int32_t AssignSpeechBubble();
  // These ignore unknown keys.
  void RegistUseBubble(std::int32_t key, Ref<SceneObject> speaker, Ref<SceneObject> target,
                       std::string_view text, const Color& color, bool isModel = false);
  void UnRegistUseBubble(std::int32_t key);
  Ref<SceneObject> GetSpeechBubble(std::int32_t key) const;

 private:
  Ref<UI_SpeechBubble> BubbleOf(std::int32_t key) const;

  std::vector<Ref<UI_SpeechBubble>> bubblePools; // by key; a hidden bubble is free
};
