#pragma once
#include "engine/base/rect.h"
#include "engine/scene/object.h"

class Widget;
template <class T>
class Kind;

// A button or label of the HUD. Name tags fade where they would lie behind it; only the tags of the hero and
// of his target stay.
class TagObstacle : public Component {
 public:
  static void Describe(Kind<TagObstacle>&) {}
  void OnCreate() override;
};

// Keeps the name tags of a crowd readable: of those that cover one another one stays, and the others fade.
// The hero's target comes first, then he himself, his party and friends, then landmarks, then whoever is
// nearer to the camera. It sits on the root of a tag and owns that widget's alpha; placing and hiding stay
// with the tag's owner.
class YieldingTag : public Component {
 public:
  static inline Ref<SceneObject> marked; // the target of a field's hero

  static void Describe(Kind<YieldingTag>& kind);
  // Says over whom a tag floats: the unit, or any object below it.
  static void Assign(const SceneObject& tag, Ref<SceneObject> bearer);
  // Those that would be seen but for another.
  static std::vector<Ref<YieldingTag>> Covered();

  void AddParts() override;
  void OnCreate() override;
  void OnEnable() override;
  void OnLateFrame() override;

 private:
  enum class Rank { Target, Own, Companion, Landmark, Other };

  static void ShareScreen();
  void Measure(Ref<SceneObject> target, Ref<SceneObject> hero);
  void Claim();

  bool isLandmark = false; // of an NPC or a portal
  Ref<SceneObject> bearer;
  Ref<Widget> root;
  Rect box; // in units of the interface, from the middle of the screen
  std::pair<Rank, float> turn; // the lower, the sooner it claims its place
  double awayUntil = 0;
  bool isListed = false, isNew = false, hasPlace = false;
};
