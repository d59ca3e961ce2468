/*
 * Moves a factor between 0 and 1 over time and shows it through a curve or a list of keys. OnTween
 * measures the time, Advance turns it into the next factor by the tween's style, and SetFactor
 * limits the factor and passes the eased value to Show. Play continues from the current factor,
 * while Restart first returns to the starting end. A tween that doesn't repeat disables itself on
 * arrival and then runs `finished`.
 */
#include "engine/animation/tween.h"

#include "engine/base/game_time.h"
#include "engine/widgets/widget.h"

COMPONENT(PositionTween);
COMPONENT(RotationTween);
COMPONENT(ScaleTween);
COMPONENT(AlphaTween);

namespace {

// Tolerance, so that many small steps arrive at the same time as one large step.
constexpr float tiny = 1e-4f;

float Ease(TweenCurve curve, float share) {
  const float rest = 1 - share;
  switch (curve) {
    case TweenCurve::SlowStart:
      return share * share;
    case TweenCurve::SlowEnd:
      return 1 - rest * rest;
    case TweenCurve::SlowEnds:
      return share * share * (3 - 2 * share);
    case TweenCurve::Overshoot:
      // Passes 1 and comes back: a share of 0.6 gives about 1.1, a share of 1 gives exactly 1.
      return 1 - rest * rest * (1 - 2.7f * share);
    default:
      return share;
  }
}

// A cubic Hermite curve. `out` and `in` are slopes in value per unit of time, so they are
// multiplied by the length.
float Between(const CurveKey& from, const CurveKey& to, float time) {
  const float length = to.time - from.time;
  const float part = length > 0 ? (time - from.time) / length : 1, rest = 1 - part;
  return rest * rest * ((1 + 2 * part) * from.value + part * length * from.out) +
         part * part * ((1 + 2 * rest) * to.value - rest * length * to.in);
}

// The keys must be in the order of their times, and there must be at least one.
float Ease(const std::vector<CurveKey>& keys, float share) {
  const auto next = std::ranges::upper_bound(keys, share, {}, &CurveKey::time);
  if (next == keys.begin()) return keys.front().value;
  return next == keys.end() ? keys.back().value : Between(*std::prev(next), *next, share);
}

template <class T>
void DescribeEnds(Kind<T>& kind, std::string name) {
  kind.template Extends<Tween>();
  kind.Name(std::move(name));
  kind.Member("from", &T::from);
  kind.Member("to", &T::to);
}

Ref<InterfacePart> Faded(const SceneObject& object) {
  const Ref<InterfacePart> own = object.Get<InterfacePart>();
  return own ? own : object.GetBelow<InterfacePart>(true);
}

} // namespace

void Tween::Describe(Kind<Tween>& kind) {
  kind.Member("duration", &Tween::duration);
  kind.Member("delay", &Tween::delay);
  kind.Member("curve", &Tween::curve);
  kind.Member("keys", &Tween::keys);
  kind.Member("style", &Tween::style);
  kind.Member("finished", &Tween::finished);
  kind.Operation("PlayForward", &Tween::PlayForward);
  kind.Operation("PlayReverse", &Tween::PlayReverse);
  kind.Operation("SetFactor", &Tween::SetFactor);
  kind.Operation("Reset", &Tween::Reset);
}

void Tween::Play(bool playForward) {
  forward = playForward;
  // A tween that is still running keeps its age, so turning it around doesn't wait for the delay
  // again.
  if (!Enabled()) {
    age = 0;
    SetEnabled(true);
  }
  if (duration <= 0 && delay <= 0) SetFactor(forward ? 1 : 0);
}

void Tween::Restart(bool playForward) {
  age = 0;
  SetFactor(playForward ? 0 : 1);
  Play(playForward);
}

void Tween::Reset() {
  age = 0;
  forward = true;
  SetFactor(0);
}

void Tween::SetFactor(float newFactor) {
  factor = glm::clamp(newFactor, 0.0f, 1.0f);
  Show(keys.empty() ? Ease(curve, factor) : Ease(keys, factor));
}

void Tween::OnTween() {
  const float passed = Time().unscaledDelta;
  age += passed;
  if (age < delay) return;
  // In the step that ends the delay, only the time after it counts: with a delay of 0.5, going
  // from 0.45 to 0.55 moves the tween by 0.05 seconds.
  const float moving = std::min(passed, age - delay);
  if (!Advance(duration > 0 ? moving / duration : 1)) return;
  // Comes before `finished`, so that a handler can start the tween again without it being disabled
  // afterwards.
  SetEnabled(false);
  finished.Run();
}

bool Tween::Advance(float share) {
  const float next = forward ? factor + share : factor - share;
  if (style == TweenStyle::Loop) {
    // Works in both directions: 1.2 becomes 0.2, and -0.1 becomes 0.9.
    SetFactor(next - std::floor(next));
    return false;
  }
  if (style == TweenStyle::PingPong) {
    // Going from 0 to 1 and back is a distance of 2, after which the movement repeats.
    const float way = std::fmod((forward ? factor : 2 - factor) + share, 2.0f);
    // Backward at factor 0.1, a share of 0.3 gives 1.9 + 0.3 = 2.2, which wraps to 0.2 and goes
    // forward.
    forward = way < 1;
    SetFactor(forward ? way : 2 - way);
    return false;
  }
  const bool arrived = forward ? next > 1 - tiny : next < tiny;
  // Rounding removes the tolerance, so the end value is shown exactly. SetFactor limits larger
  // overshoots.
  SetFactor(arrived ? std::round(next) : next);
  return arrived;
}

void PositionTween::Describe(Kind<PositionTween>& kind) {
  DescribeEnds(kind, "positionTween");
}
void RotationTween::Describe(Kind<RotationTween>& kind) {
  DescribeEnds(kind, "rotationTween");
}
void ScaleTween::Describe(Kind<ScaleTween>& kind) {
  DescribeEnds(kind, "scaleTween");
}
void AlphaTween::Describe(Kind<AlphaTween>& kind) {
  DescribeEnds(kind, "alphaTween");
}

float AlphaTween::Current() const {
  const Ref<InterfacePart> part = Faded(Object());
  return part ? part->Alpha() : 1;
}

void AlphaTween::Set(const float& alpha) {
  if (const Ref<InterfacePart> part = Faded(Object())) part->SetAlpha(alpha);
}
