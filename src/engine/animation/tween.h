#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/object.h"

// How the speed of a tween changes over its duration.
NAMED_ENUM(TweenCurve, int, Even, SlowStart, SlowEnd, SlowEnds, Overshoot)
NAMED_ENUM(TweenStyle, int, Once, Loop, PingPong)

// A point of a curve that was drawn by hand. Time and value are 0 at the start and 1 at the end. The two
// slopes are those of the curve before and after the point.
struct CurveKey {
  static void Describe(auto& members) {
    members.Member("time", &CurveKey::time);
    members.Member("value", &CurveKey::value);
    members.Member("in", &CurveKey::in);
    members.Member("out", &CurveKey::out);
  }

  float time = 0, value = 0, in = 0, out = 0;
};

// Changes a value of its object from a start value to an end value. A tween plays while it is enabled; if a
// layout leaves it enabled, it starts when it is shown. It ignores the time scale. While hidden, it pauses.
class Tween : public Component {
 public:
  static void Describe(Kind<Tween>& kind);

  // Plays from the present value. Without a duration, the value changes at once.
  void Play(bool forward);
  void PlayForward() { Play(true); }
  void PlayReverse() { Play(false); }
  // Plays from the start value or, if `forward` is false, from the end value.
  void Restart(bool forward = true);
  // Returns to the start value and the forward direction. Doesn't start or stop the tween.
  void Reset();

  // Position between the start value (0) and the end value (1).
  float Factor() const { return factor; }
  void SetFactor(float newFactor);

  void OnTween() override;

  float duration = 1;
  float delay = 0; // seconds before each play
  TweenCurve curve = TweenCurve::Even;
  std::vector<CurveKey> keys; // replace the curve; in the order of their times
  TweenStyle style = TweenStyle::Once;
  // Run when the tween has arrived at either end.
  Handlers<> finished;

 protected:
  virtual void Show(float share) = 0;

 private:
  bool Advance(float share); // returns true if the tween has arrived

  float factor = 0;
  float age = 0; // seconds since the tween started to play
  bool forward = true;
};

template <class T>
class TweenOf : public Tween {
 public:
  T from{}, to{};

  virtual T Current() const = 0;

 protected:
  virtual void Set(const T& value) = 0;
  void Show(float share) override { Set(from + (to - from) * share); }
};

class PositionTween : public TweenOf<Vec3> {
 public:
  static void Describe(Kind<PositionTween>& kind);
  Vec3 Current() const override { return Object().LocalPosition(); }

 protected:
  void Set(const Vec3& local) override { Object().SetLocalPosition(local); }
};

// Uses degrees, so that it can turn several times.
class RotationTween : public TweenOf<Vec3> {
 public:
  static void Describe(Kind<RotationTween>& kind);
  Vec3 Current() const override { return Object().LocalEuler(); }

 protected:
  void Set(const Vec3& degrees) override { Object().SetLocalEuler(degrees); }
};

class ScaleTween : public TweenOf<Vec3> {
 public:
  static void Describe(Kind<ScaleTween>& kind);
  ScaleTween() { to = Vec3(1); }
  Vec3 Current() const override { return Object().LocalScale(); }

 protected:
  void Set(const Vec3& scale) override { Object().SetLocalScale(scale); }
};

// Fades the panel or widget on its object. If there is none, fades the first one below.
class AlphaTween : public TweenOf<float> {
 public:
  static void Describe(Kind<AlphaTween>& kind);
  AlphaTween() { to = 1; }
  float Current() const override;

 protected:
  void Set(const float& alpha) override;
};

// Starts a tween from the object's present value: BeginTween<AlphaTween>(*icon, 0, 0.3f). If the object has a
// tween of this kind, uses it, and removes its `finished` handlers.
template <class T>
T& BeginTween(SceneObject& object, const decltype(T::to)& to, float seconds) {
  T& tween = object.GetOrAdd<T>();
  tween.from = tween.Current();
  tween.to = to;
  tween.duration = seconds;
  tween.delay = 0;
  tween.style = TweenStyle::Once;
  tween.finished.Clear();
  tween.Restart();
  return tween;
}
