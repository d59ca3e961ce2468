#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/object.h"

// How a tween spreads its way over its time.
NAMED_ENUM(TweenCurve, int, Even, SlowStart, SlowEnd, SlowEnds, Overshoot)
NAMED_ENUM(TweenStyle, int, Once, Loop, PingPong)

// A point of a curve that was drawn by hand. Time and value count from 0 at the beginning to 1 at the end;
// the slopes are those with which the curve comes in and goes out.
struct CurveKey {
  static void Describe(auto& members) {
    members.Member("time", &CurveKey::time);
    members.Member("value", &CurveKey::value);
    members.Member("in", &CurveKey::in);
    members.Member("out", &CurveKey::out);
  }

  float time = 0, value = 0, in = 0, out = 0;
};

// Moves a value of its object between a beginning and an end. It plays while it is enabled: a layout that
// leaves it enabled plays it as soon as it is shown. Time scale 0 doesn't stop it; hidden, it stands still
// and goes on when it is shown.
class Tween : public Component {
 public:
  static void Describe(Kind<Tween>& kind);

  // From where it stands. Without a duration it lands at once.
  void Play(bool forward);
  void PlayForward() { Play(true); }
  void PlayReverse() { Play(false); }
  // The same over the whole way.
  void Restart(bool forward = true);
  // Back at its beginning, and forward from there; whether it plays stays as it is.
  void Reset();

  // 0 at the beginning, 1 at the end.
  float Factor() const { return factor; }
  void SetFactor(float newFactor);

  void OnTween() override;

  float duration = 1;
  float delay = 0; // before each play
  TweenCurve curve = TweenCurve::Even;
  std::vector<CurveKey> keys; // in place of the curve, by time
  TweenStyle style = TweenStyle::Once;
  // When it has arrived, at either end.
  Handlers<> finished;

 protected:
  virtual void Show(float share) = 0;

 private:
  bool Advance(float share); // true when it has arrived

  float factor = 0;
  float age = 0; // since the play began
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

// In degrees, so that it can make several turns.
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

// Fades the panel or widget on its object, or else the first one below.
class AlphaTween : public TweenOf<float> {
 public:
  static void Describe(Kind<AlphaTween>& kind);
  AlphaTween() { to = 1; }
  float Current() const override;

 protected:
  void Set(const float& alpha) override;
};

// Starts a tween by code, from the value that the object has now: BeginTween<AlphaTween>(*icon, 0, 0.3f). It
// takes over the object's tween of that kind, if there is one, and forgets who waited for its end.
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
