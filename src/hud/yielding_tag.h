#pragma once
#include "engine/base/rect.h"
#include "engine/scene/object.h"

class Widget;
template <class T>
class Kind;

// A button or label of the HUD. Name tags behind it fade out, except those of the own hero and his target.
class TagObstacle : public Component {
 public:
  static void Describe(Kind<TagObstacle>&) {}
  void OnCreate() override;
};

// Keeps the name tags of a crowd readable: where tags overlap, only the most important one stays visible. The
// order is: the hero's target, the hero, his party and friends, landmarks, then the tags nearest to the
// camera. Put this component on the tag's root. It controls that widget's alpha; the tag's owner still places
// and hides the tag.
class YieldingTag : public Component {
 public:
  static inline Ref<SceneObject> marked; // target of the player's hero in a field

  static void Describe(Kind<YieldingTag>& kind);
  // Sets the unit to which a tag belongs. `bearer` is the unit or any object below it.
  static void Assign(const SceneObject& tag, Ref<SceneObject> bearer);
  // Returns the tags that are hidden only because another one covers them.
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

  bool isLandmark = false; // the tag belongs to an NPC or a portal
  Ref<SceneObject> bearer;
  Ref<Widget> root;
  Rect box; // in interface units, relative to the middle of the screen
  std::pair<Rank, float> turn; // sort key: tags with a lower value choose their place first
  double awayUntil = 0;
  bool isListed = false, isNew = false, hasPlace = false;
};
