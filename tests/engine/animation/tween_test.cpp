/*
 * Checks tweens, which move a value of their object from one end to the other over time. The
 * fixture holds a position tween from 10 to 20 that lasts one second, so the x of the object shows
 * directly how far the tween has got: 12.5 is a quarter. The tests start it in either direction,
 * pass frames and count in ends how often finished was raised.
 */
#include "engine/animation/tween.h"

#include "engine/base/game_time.h"
#include "engine/widgets/widget.h"
#include "kit/headless_game.h"

class TweenTest : public HeadlessGame {
 protected:
  TweenTest() {
    tween.from = {10, 0, 0};
    tween.to = {20, 0, 0};
    tween.finished.Add([this] { ++ends; });
    // An enabled tween plays by itself. Switched off before its first frame, it leaves the object
    // at 0 until a test starts it.
    tween.SetEnabled(false);
    Frame();
  }
  float X() const { return object.LocalPosition().x; }

  SceneObject& object = NewObject("Icon");
  // Must stay below object, since members are made in this order and the tween is added to it.
  PositionTween& tween = object.Add<PositionTween>();
  int ends = 0;
};

TEST_F(TweenTest, PlaysForwardAndBackFromWhereItStands) {
  tween.Restart();
  EXPECT_EQ(X(), 10);
  Frame(1, 0.25);
  EXPECT_FLOAT_EQ(X(), 12.5f);
  // Turning round keeps the place: from 12.5 an eighth of a second back leads to 11.25. Restart
  // and Reset jump to an end instead.
  tween.PlayReverse();
  EXPECT_FLOAT_EQ(X(), 12.5f);
  Frame(1, 0.125);
  EXPECT_FLOAT_EQ(X(), 11.25f);
  tween.PlayForward();
  Frame(60);
  EXPECT_EQ(X(), 20);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(tween.Enabled());

  // Even after it has played in reverse, the tween is reset to the start of a forward play.
  tween.PlayReverse();
  Frame(1, 0.5);
  tween.Reset();
  EXPECT_EQ(X(), 10);
  Frame(1, 0.5);
  EXPECT_EQ(X(), 15);
  tween.Restart(false);
  EXPECT_EQ(X(), 20);
  Frame(1, 1);
  EXPECT_EQ(X(), 10);
  // Only plays that reach their end count; those cut short by Reset or Restart raise nothing.
  EXPECT_EQ(ends, 2);
}

TEST_F(TweenTest, FollowsTheKeysOfACurve) {
  // A key holds time, value and the slopes before and after it. Halfway to the second key the
  // curve gives 0.75 + 0.125 * 0.7 * (1 - 1.5) = 0.70625, hence 17.0625. The value 1.5 carries the
  // tween past its end, to 25.
  tween.keys = {{0, 0, 0, 1}, {0.7f, 1.5f, 1.5f, 1}, {1, 1, 1, 0}};
  for (const auto& [factor, x] : {std::pair(0.0f, 10.0f), {0.35f, 17.0625f}, {0.7f, 25.0f}, {1.0f, 20.0f}}) {
    tween.SetFactor(factor);
    EXPECT_NEAR(X(), x, 1e-3f) << factor;
  }
  const auto made = Template(
      R"(<template><scaleTween><keys value="2"/><keys time="0.5" value="3"/></scaleTween></template>)");
  const auto scale = made->Copy()->Get<ScaleTween>();
  // The last key is at 0.5; beyond it the curve keeps the value 3.
  scale->SetFactor(0.75f);
  EXPECT_EQ(scale->Object().LocalScale(), Vec3(3));
}

TEST_F(TweenTest, WithoutADurationItLandsAtOnceHiddenToo) {
  tween.duration = 0;
  object.SetActive(false);
  tween.PlayForward();
  EXPECT_EQ(X(), 20);
  // The value lands even while hidden, but the news of the end waits for a frame in which the
  // object is shown.
  EXPECT_EQ(ends, 0);
  object.SetActive(true);
  Frame();
  EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, StandsStillWhileHiddenButNotAtTimeScaleZero) {
  tween.delay = 0.5f;
  tween.PlayForward();
  Frame(1, 0.25);
  // During the delay the object is left alone; it is not yet put at the start, 10.
  EXPECT_EQ(X(), 0);
  Time().scale = 0;
  Frame(1, 0.5);
  // Tweens run on real time: 0.75 seconds less the delay of 0.5 leave a quarter, although game
  // time stands still.
  EXPECT_FLOAT_EQ(X(), 12.5f);
  object.SetActive(false);
  Frame(1, 2);
  EXPECT_FLOAT_EQ(X(), 12.5f);
  object.SetActive(true);
  Frame(1, 0.25);
  EXPECT_FLOAT_EQ(X(), 15);
}

TEST_F(TweenTest, ItsEndMayChangeItAndWhoWaitsForIt) {
  tween.finished.AddOnce([this] {
    // This listener joins while finished is being raised and must not be called in the same round,
    // or the object would be gone after the first end. It destroys the object at the second, when
    // the tween is back at its start.
    tween.finished.Add([this] { object.Destroy(); });
    tween.PlayReverse();
  });
  tween.PlayForward();
  Frame(1, 1);
  EXPECT_EQ(X(), 20);
  EXPECT_FALSE(object.Destroyed());
  const Ref<SceneObject> seen = object;
  Frame(1, 1);
  EXPECT_EQ(ends, 2);
  EXPECT_FALSE(seen);
}

TEST_F(TweenTest, StylesAndCurves) {
  const struct {
    TweenStyle style;
    TweenCurve curve;
    double seconds;
    float x;
  } cases[] = {
      {TweenStyle::Once, TweenCurve::SlowStart, 0.5, 12.5f},
      {TweenStyle::Once, TweenCurve::SlowEnd, 0.5, 17.5f},
      {TweenStyle::Once, TweenCurve::SlowEnds, 0.5, 15},
      {TweenStyle::Once, TweenCurve::Overshoot, 1, 20},
      {TweenStyle::Loop, TweenCurve::Even, 2.25, 12.5f},
      {TweenStyle::PingPong, TweenCurve::Even, 1.25, 17.5f},
      {TweenStyle::PingPong, TweenCurve::Even, 2.25, 12.5f},
  };
  for (const auto& [style, curve, seconds, x] : cases) {
    tween.style = style;
    tween.curve = curve;
    // Starts each case from the beginning, whatever the case before left. PingPong at 1.25 is on
    // its way back, at 0.75, and at 2.25 forward again, at 0.25.
    tween.Restart();
    Frame(1, seconds);
    EXPECT_NEAR(X(), x, 0.001f) << seconds;
  }
}

TEST_F(TweenTest, TemplatesAndCodeStartTweensOfAllKinds) {
  const auto window = Template(R"(<template>
    <panel/><alphaTween duration="0.5"/>
    <scaleTween at="Frame" from="0 0 1" curve="SlowEnd" enabled="0"/>
    <rotationTween at="Wheel" to="0 0 396"/>
  </template>)")
                          ->Copy();
  EXPECT_TRUE(log.empty());
  Frame(1, 0.25);
  EXPECT_EQ(window->Get<Panel>()->Alpha(), 0.5f);
  const Ref<SceneObject> frame = window->Find("Frame");
  EXPECT_EQ(frame->LocalScale(), Vec3(1));
  frame->Send("PlayForward");
  Frame(1, 1);
  EXPECT_EQ(frame->LocalScale(), Vec3(1));
  // The wheel has turned by the full 396 degrees, which read back as 396 - 360 = 36.
  EXPECT_NEAR(window->Find("Wheel")->LocalEuler().z, 36, 0.001f);

  window->Get<Panel>()->SetAlpha(0.8f);
  // Starts from the alpha of the moment, 0.8, so half the time leads to 0.4. The tween already
  // there is used again; a second one would compete for the same value.
  BeginTween<AlphaTween>(*window, 0, 0.3f);
  Frame(1, 0.15);
  EXPECT_FLOAT_EQ(window->Get<Panel>()->Alpha(), 0.4f);
  EXPECT_EQ(window->GetAll<AlphaTween>().size(), 1u);
}
