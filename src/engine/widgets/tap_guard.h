#pragma once
#include "engine/scene/component.h"

class SceneObject;
template <class T>
class Kind;

// Ignores taps on its object for half a second if the object has appeared without a tap of the player. He
// can't have meant it: his finger was on its way to what was there before.
class TapGuard : public Component {
 public:
  static void Describe(Kind<TapGuard>& kind);
  void OnEnable() override { Begin(); }
  void OnFrame() override;

  // Call this if the shown object gets another content.
  void Begin();

  // Returns true if taps on the object are ignored now, because of a guard on it or above it.
  static bool Guards(const SceneObject& object);
  // Returns when a guard on the object or above it has begun, by Time().unscaledTime, or 0 if it has none.
  static double ShownAt(const SceneObject& object);

  // Buttons that never open anything, such as those of a fight, call this when they are clicked.
  static void TapOpensNothing();

  // Scripts and tests turn this off, because they tap an object as soon as they find it. It also turns off
  // `SecondTap`.
  static inline bool isOn = true;

  bool isNeverAsked = false; // the object never appears because of a tap, so the last tap doesn't matter

 private:
  bool Guards() const;

  static inline double idleTap = -1; // the last tap on a button that opens nothing

  double shownAt = 0;
  float secondsLeft = 0;
};
