#pragma once
#include "engine/scene/object.h"

// Position, scale and alpha of the object at one moment of a clip. Values between two keys are interpolated.
struct ClipKey {
  static void Describe(RecordMembers<ClipKey>& members);

  float at = 0; // seconds
  Vec3 position{0}; // relative to the parent
  Vec3 scale{1};
  float alpha = 1; // alpha of the object's first widget or panel
};

// Plays one clip, for floating numbers and small effects. Restarts when its object is shown.
class ClipPlayer : public Component {
 public:
  static void Describe(Kind<ClipPlayer>& kind);

  // Plays from the beginning.
  void Play();
  void Stop() { playing = false; }
  bool Playing() const { return playing && Object().Shown(); }

  void OnShown(bool shown) override;
  void OnAnimate() override;

  float length = 1; // seconds
  bool loop = false;
  bool playWhenShown = true;
  std::vector<ClipKey> keys; // in the order of their times; without keys, the clip only lasts for its length

 private:
  void Pose() const;

  bool playing = false;
  float time = 0;
};
