#pragma once
#include <string>
#include <vector>

#include "engine/scene/object.h"

class Animator;
template <class T>
class Kind;

// Tells a story by steps. Each is an animated object with a camera of its own, and lasts as long as its first
// state.
class StoryPlayer : public Component {
 public:
  static void Describe(Kind<StoryPlayer>& kind);
  void OnFrame() override;

  void NextPlay();
  void OnClickSkip() { NextPlay(); }
  void StopSound() const;
  void ShowTitle(const std::string& text) const; // an empty one hides it
  // None for a line that there isn't.
  virtual std::string LineOf(std::int32_t group, std::int32_t number) const = 0;

  bool isBuiltIn = false; // its sounds needn't wait for the bundles
  std::vector<Ref<SceneObject>> AnimationObj, CameraObj;
  Ref<SceneObject> _title; // its first label shows the line

 protected:
  void Begin(Ref<SceneObject> camera);
  virtual void End() = 0;

  double secondsBeforeSkip = 0; // of each step but the first

 private:
  void SetPlay(std::size_t num);

  Ref<SceneObject> _maincamera;
  Ref<Animator> modelanimator;
  std::size_t stepnumber = 0;
  double lockedUntil = 0;
  bool isIdle = true; // nothing plays
};

// What the clips of a step call.
class Story_AniEvent : public Component {
 public:
  static void Describe(Kind<Story_AniEvent>& kind);

  void AniEventPlaySound(const std::string& soundName); // the step's own, if it names none
  void AniEventPlayTitle(int num);
  void AniEventStopTitle();
  void StopSound();
  void ReSetData();

  std::int32_t GroupID = 0; // of the step's lines
  std::string sound;

 private:
  Ref<StoryPlayer> Player() const { return Object().GetAbove<StoryPlayer>(true); }

  std::string isPlayingSoundName;
};
