#pragma once
#include "engine/scene/object.h"

// Where a clip has its object at a time; in between it goes evenly from one key to the next.
struct ClipKey {
  static void Describe(RecordMembers<ClipKey>& members);

  float at = 0; // seconds
  Vec3 position{0}; // as its parent sees it
  Vec3 scale{1};
  float alpha = 1; // of the first widget or panel
};

// Plays one clip: floating numbers, small effects. It starts anew when its object is shown.
class ClipPlayer : public Component {
 public:
  static void Describe(Kind<ClipPlayer>& kind);

  // From the beginning.
  void Play();
  void Stop() { playing = false; }
  bool Playing() const { return playing && Object().Shown(); }

  void OnShown(bool shown) override;
  void OnAnimate() override;

  float length = 1; // seconds
  bool loop = false;
  bool playWhenShown = true;
  std::vector<ClipKey> keys; // in the order of their times; without any it only takes its time

 private:
  void Pose() const;

  bool playing = false;
  float time = 0;
};
