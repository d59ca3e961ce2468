#pragma once
#include <string>
#include <vector>

#include "engine/scene/object.h"

class Animator;
template <class T>
class Kind;

// Tells a story in steps. Each step is an animated object with a camera of its own, and lasts as long as the
// first state of its animator.
class StoryPlayer : public Component {
 public:
  static void Describe(Kind<StoryPlayer>& kind);
  void OnFrame() override;

  void NextPlay();
  void OnClickSkip() { NextPlay(); }
  void StopSound() const;
  void ShowTitle(const std::string& text) const; // an empty text hides the title
  // Returns an empty text if there is no such line.
  virtual std::string LineOf(std::int32_t group, std::int32_t number) const = 0;

  bool isBuiltIn = false; // the sounds are installed with the client, so they needn't wait for the bundles
  std::vector<Ref<SceneObject>> AnimationObj, CameraObj;
  Ref<SceneObject> _title; // its first label shows the line

 protected:
  void Begin(Ref<SceneObject> camera);
  virtual void End() = 0;

  double secondsBeforeSkip = 0; // how long a step can't be skipped; doesn't apply to the first one

 private:
  void SetPlay(std::size_t num);

  Ref<SceneObject> mainCamera;
  Ref<Animator> modelanimator;
  std::size_t stepnumber = 0;
  double lockedUntil = 0;
  bool isIdle = true; // true while nothing plays
};

// Functions that the clips of a step call.
class Story_AniEvent : public Component {
 public:
  static void Describe(Kind<Story_AniEvent>& kind);

  void AniEventPlaySound(const std::string& soundName); // plays the step's own sound if the name is empty
  void AniEventPlayTitle(int num);
  void AniEventStopTitle();
  void StopSound();
  void ReSetData();

  std::int32_t GroupID = 0; // group of the step's lines
  std::string sound;

 private:
  Ref<StoryPlayer> Player() const { return Object().GetAbove<StoryPlayer>(true); }

  std::string isPlayingSoundName;
};
