#pragma once
#include <string>

#include "engine/base/math.h"
#include "engine/scene/component.h"

class SceneObject;
template <class T>
class Kind;

// Put this on a button that is a switch. A quick second tap on it does nothing, because it would only take
// back the first one.
class SwitchTap : public Component {
 public:
  static void Describe(Kind<SwitchTap>&) {}
};

// Remembers the last tap at a place. If the next one follows at once, the player means what was there before:
// he can't have seen yet what has opened or closed meanwhile.
class SecondTap {
 public:
  // Returns true if the tap must hit nothing. Otherwise remembers it as the last tap. `touched` may be null,
  // and `place` is in interface units.
  bool Misses(const Ref<SceneObject>& touched, Vec2 place);
  // Call this if the last touch was no tap.
  void Forget() { *this = {}; }

 private:
  std::string path; // path of the object that the last tap has hit
  Vec2 place{0};
  double at = -1000; // by Time().unscaledTime; long before the first frame
};
