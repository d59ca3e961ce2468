/*
 * Drives one position tween through a first flight and later slides. InitTweenPositionSlot sets
 * the tween up and PlayTweenPositionSlot runs it. When EndTweenPositionSlot is named as the
 * finishing call, it prepares the next slide, which waits for another play.
 */
#include "ui/widgets/ui_tween_slot.h"

#include "engine/animation/tween.h"

COMPONENT(UI_TweenSlot);

namespace {

constexpr float waitTime = 0.1f, slideTime = 0.2f;

} // namespace

void UI_TweenSlot::Describe(Kind<UI_TweenSlot>& kind) {
  kind.Operation("EndTweenPositionSlot", &UI_TweenSlot::EndTweenPositionSlot);
}

PositionTween& UI_TweenSlot::OwnTween() {
  return Object().GetOrAdd<PositionTween>();
}

void UI_TweenSlot::InitTweenPositionSlot(const Vec3& start, const Vec3& to, float duration,
                                         std::string callWhenFinished) {
  PositionTween& tween = OwnTween();
  // The tween is held still while its values change, until it is played.
  tween.SetEnabled(false);
  tween.from = start;
  tween.to = to;
  tween.duration = duration;
  // Assigning the whole list replaces the earlier call, so repeated setups don't pile up calls.
  tween.finished.bindings = {{Object(), std::move(callWhenFinished), {}}};
}

void UI_TweenSlot::PlayTweenPositionSlot() {
  if (isPlayOnce) return;
  // The first flight starts at once, and a slide waits for waitTime first.
  if (!isSlide) return OwnTween().Restart();
  StartRoutine(Slide());
}

Routine UI_TweenSlot::Slide() {
  co_await Seconds(waitTime);
  OwnTween().Restart();
}

void UI_TweenSlot::StopTweenPositionSlot() {
  StopAllRoutines();
  OwnTween().SetEnabled(false);
}

void UI_TweenSlot::EndTweenPositionSlot() {
  if (moveOnce) {
    isPlayOnce = true;
    return StopTweenPositionSlot();
  }
  isSlide = true;
  const Vec3 here = Object().LocalPosition();
  // From x = 100 with a distance of 50, the next slide ends at 150.
  InitTweenPositionSlot(here, here + right * slideDistance, slideTime, "EndTweenPositionSlot");
}
