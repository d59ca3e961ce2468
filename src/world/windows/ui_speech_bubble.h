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

// What somebody says, over their head, for as long as its fade lasts.
class UI_SpeechBubble : public Component {
 public:
  static void Describe(Kind<UI_SpeechBubble>& kind);
  void OnLateFrame() override;

  // It follows an object of the interface, a point of the world, or nothing.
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

  Ref<Sprite> bg_text_slot;
  Ref<Tween> fade;
  Ref<Label> lb_message;
  float widestText = 260;
  std::optional<Ref<SceneObject>> char_obj; // the speaker, who may be gone
  Ref<SceneObject> follow_target;
  bool ignoreUpdate = false; // the target is in the world
};

// Lends bubbles by key. It grows to the most that were in use at once.
class UI_SpeechBubbleManager : public Component {
 public:
  static inline Ref<UI_SpeechBubbleManager> instance;

  static void Describe(Kind<UI_SpeechBubbleManager>&) {}
  void OnCreate() override { instance = *this; }

  // -1 when none can be had.
  std::int32_t AssignSpeechBubble();
  // These ignore a key that isn't in the pool.
  void RegistUseBubble(std::int32_t key, Ref<SceneObject> speaker, Ref<SceneObject> target,
                       std::string_view text, const Color& color, bool isModel = false);
  void UnRegistUseBubble(std::int32_t key);
  Ref<SceneObject> GetSpeechBubble(std::int32_t key) const;

 private:
  Ref<UI_SpeechBubble> BubbleOf(std::int32_t key) const;

  std::vector<Ref<UI_SpeechBubble>> dicBubblePool; // by key; a hidden one is free
};
