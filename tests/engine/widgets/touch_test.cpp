/*
 * Checks how raw input becomes presses, drags and clicks on widgets, and when it is deliberately
 * ignored. A test builds an interface from markup, feeds it touches or keys and lets frames pass,
 * because posted input takes effect in a frame. Witness components and added handlers write what
 * they hear to one shared list, which the tests empty and compare in order. The last two tests
 * depend on waiting times: they check from when on a tap on a newly opened window counts.
 */
#include "engine/drawing/camera.h"
#include "engine/widgets/control.h"
#include "engine/widgets/second_tap.h"
#include "engine/widgets/tap_guard.h"
#include "engine/widgets/touch_area.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

// Witnesses are created by markup and handlers are added by tests, so both write here. One list
// also shows the order between them.
std::vector<std::string> events;

// Records all events of the touch areas on its object.
class TouchWitness : public Control {
 public:
  // The names given here are what markup can call: dragOver="Note(over)" ends up in Note with
  // "over". OnPointerDown overrides nothing, so it needs its entry here, too.
  static void Describe(Kind<TouchWitness>& kind) {
    kind.Extends<Control>();
    kind.Operation("Note", &TouchWitness::Note);
    kind.Operation("OnPointerDown", &TouchWitness::OnPointerDown);
  }
  void OnPointerDown() { Note("pointer"); }
  void Note(const std::string& event) { events.push_back(Object().name + " " + event); }
  void OnPress(const Touch&) override { Note("press"); }
  void OnRelease(const Touch&) override { Note("release"); }
  void OnClick() override { Note("click"); }
  void OnHover(bool hovered) override { Note(hovered ? "hover" : "leave"); }
  bool OnDrag(const Touch& touch) override {
    Note(fmt::format("drag {}", touch.moved.x));
    return true;
  }
};
COMPONENT(TouchWitness);

class TouchTest : public HeadlessGame {
 public:
  // The list outlives a test, so entries of the test before are dropped here.
  TouchTest() { events.clear(); }
  // Leaves the list empty, so that the next check sees just what has happened since this call.
  static std::vector<std::string> Taken() { return std::exchange(events, {}); }

  // Takes a place relative to the middle of a screen of 1280 by 720: {20, 0} becomes (660, 360).
  // An empty name means that no area takes touches there.
  static std::string At(Vec2 units) {
    const Ref<TouchArea> area = TouchArea::At(Vec2(640, 360) + units);
    return area ? area->Object().name : "";
  }
};

} // namespace

TEST_F(TouchTest, TheFrontMostAreaThatCanBeSeenTakesTheTouch) {
  const auto ui = Interface(R"(
    <widget at="Back" size="100 100" depth="1"/><touch at="Back"/>
    <widget at="Front" size="100 100" x="50"/><touch at="Front"/>
    <panel at="Window" depth="5" x="300" size="100 100"/>
    <widget at="Window/Row" y="40" size="80 40"/><touch at="Window/Row"/>
    <widget at="Behind" x="300" y="60" size="300 200" depth="9"/><touch at="Behind"/>)");
  struct Case {
    Vec2 place;
    std::string_view area;
  };
  // Back reaches from -50 to 50 and Front from 0 to 100, so both lie at 20, where the depth of 1
  // decides for Back. Row reaches up to 60, but its panel ends at 50. At 45, Row wins against the
  // depth 9 of Behind, because its panel has depth 5.
  const Case cases[] = {
      {{20, 0}, "Back"},  {{70, 0}, "Front"},    {{-60, 0}, ""},
      {{300, 45}, "Row"}, {{300, 55}, "Behind"}, // the row is clipped there
  };
  for (const Case& one : cases) EXPECT_EQ(At(one.place), one.area);

  // Each of these changes decides whether the area receives touches.
  const auto back = ui->Find("Back");
  // Switching off the widget alone leaves the area touchable; the area has a switch of its own.
  back->Get<Widget>()->SetEnabled(false);
  EXPECT_EQ(At({20, 0}), "Back");
  back->Get<TouchArea>()->SetEnabled(false);
  EXPECT_EQ(At({20, 0}), "Front");
  // Back is off at this point, so Front would be next. With an alpha of 0, it doesn't take the
  // touch either.
  ui->Find("Front")->Get<Widget>()->SetAlpha(0);
  EXPECT_EQ(At({20, 0}), "");
  back->Get<TouchArea>()->SetEnabled(true);
  EXPECT_EQ(At({20, 0}), "Back");
  ui->Find("Camera")->Get<InterfaceCamera>()->touches = {};
  EXPECT_EQ(At({20, 0}), "");
}

TEST_F(TouchTest, AnAreaHearsOfAFingerThatComesFromElsewhere) {
  Interface(
      R"xml(<object at="A" x="-100"/><widget at="A" size="100 100"/><touch at="A" dragOver="Note(over)"/>
    <TouchWitness at="A"/><object at="B" x="100"/><widget at="B" size="100 100"/><touch at="B" dragOver="Note(over)"/>
    <TouchWitness at="B"/>)xml");
  // The finger goes from -100 to -80, 100, 110 and back to -80. A keeps the touch throughout and
  // hears the drags and the release, even over B. An area hears "over" when the finger enters it:
  // B once, although two moves end there, and A only on the way back.
  Press("UI/A");
  Move({20, 0});
  Move({180, 0});
  Move({10, 0});
  Move({-190, 0});
  Release();
  EXPECT_THAT(Taken(), ElementsAre("A press", "A drag 20", "A drag 180", "B over", "A drag 10", "A drag -190",
                                   "A over", "A release"));
}

TEST_F(TouchTest, ATouchThatNoAreaTakesGoesToTheColliderThatIsSeenThere) {
  Interface(R"(<widget at="A" size="100 100" x="300"/><touch at="A"/>)");
  Template(R"(<template><camera at="Eye" z="-5"/><sphereCollider at="Near"/><TouchWitness at="Near"/>
      <sphereCollider at="Far" z="3" radius="3"/><TouchWitness at="Far"/></template>)")
      ->Copy();
  Frame();
  // Posts events at bare screen positions, because there is no widget to name at most of these
  // places. Began and Ended get a frame each.
  const auto press = [](Vec2 units) {
    PostInput(TouchEvent{0, TouchPhase::Began, Vec2(640, 360) + units});
    Frame();
    PostInput(TouchEvent{0, TouchPhase::Ended, Vec2(640, 360) + units});
    Frame();
  };
  // In the middle, the near sphere hides the far one. At 150, the finger passes the near one and
  // meets the far one. At 300 lies the widget, which keeps the touch from the colliders, and at
  // the top there is nothing.
  press({0, 0});
  press({150, 0});
  press({300, 0});
  press({0, 350});
  EXPECT_THAT(Taken(), ElementsAre("Near pointer", "Far pointer"));
}

TEST_F(TouchTest, AClickIsAPressWithoutADrag) {
  Interface(R"xml(<widget at="A" size="100 100"/><TouchWitness at="A"/>
    <touch at="A" press="Note(bound press)" release="Note(bound release)" click="Note(bound click)"/>)xml");
  // For each event, the component on the object hears of it before the handler bound in markup.
  Tap("UI/A");
  EXPECT_THAT(Taken(), ElementsAre("A press", "A bound press", "A release", "A bound release", "A click",
                                   "A bound click"));
  // Moves of 10 units are still too short for a drag, so none is reported and the release brings a
  // click.
  Press("UI/A");
  Move({10, 0});
  Move({-10, 0});
  Release();
  EXPECT_THAT(Taken(), ElementsAre("A press", "A bound press", "A release", "A bound release", "A click",
                                   "A bound click"));
  // A move of 20 units is a drag. It remains one when the finger comes back to 5 units from its
  // start, so there is no click.
  Press("UI/A");
  Move({20, 0});
  Move({-15, 0});
  Release();
  EXPECT_THAT(Taken(), ElementsAre("A press", "A bound press", "A drag 20", "A drag -15", "A release",
                                   "A bound release"));
}

TEST_F(TouchTest, HandlersRunInOrderAndMayChangeTheList) {
  const auto ui = Interface(R"(<widget at="A" size="100 100"/><touch at="A"/>)");
  auto& click = ui->Find("A")->Get<TouchArea>()->click;
  // Captured by reference, because the number is only known once the second handler has been
  // added, after the first one that removes it.
  int second = 0;
  click.Add([&] {
    events.push_back("first on " + CurrentControl()->name);
    click.Remove(second);
    click.Add([] { events.emplace_back("third"); });
  });
  second = click.Add([] { events.emplace_back("second"); });
  // The first handler changes the list while the list is running. The removed handler is skipped
  // at once, and the added one has to wait for the next click.
  Tap("UI/A");
  EXPECT_THAT(Taken(), ElementsAre("first on A"));
  EXPECT_FALSE(CurrentControl());
  // Set replaces the handlers that are left, so "third" doesn't appear below. The new handler
  // destroys the very object whose click is running, and must still get to its end.
  click.Set([&] {
    ui->Find("A")->Destroy();
    events.emplace_back("destroyed");
  });
  Tap("UI/A");
  EXPECT_THAT(Taken(), ElementsAre("destroyed"));
}

TEST_F(TouchTest, LockedTouchesReachNoWidget) {
  Interface(R"(<widget at="A" size="100 100"/><touch at="A"/><TouchWitness at="A"/>)");
  Press("UI/A");
  // The lock comes while the finger is down. A still gets its release, so that it doesn't stay
  // pressed, but no click. The tap after that reaches nothing.
  LockTouches(true);
  Release();
  EXPECT_THAT(Taken(), ElementsAre("A press", "A release"));
  Tap("UI/A");
  EXPECT_THAT(Taken(), ElementsAre());
}

TEST_F(TouchTest, ATouchGoesThroughOnePhaseAFrame) {
  const Vec2 start(10, 20);
  // All four events arrive before the first frame. Began gets a frame to itself; the moves and the
  // end share the next one, whose way is the whole (9, 1).
  PostInput(TouchEvent{3, TouchPhase::Began, start});
  PostInput(TouchEvent{3, TouchPhase::Moved, start + Vec2(5, 0)});
  PostInput(TouchEvent{3, TouchPhase::Moved, start + Vec2(9, 0)});
  PostInput(TouchEvent{3, TouchPhase::Ended, start + Vec2(9, 1)});
  std::vector<TouchPhase> phases;
  std::vector<Vec2> moves;
  // A frame runs before each look at the touches, and the loop ends in the frame after Ended, when
  // the list is empty.
  for (Frame(); !Touches().empty(); Frame()) {
    phases.push_back(Touches()[0].phase);
    moves.push_back(Touches()[0].moved);
  }
  EXPECT_THAT(phases, ElementsAre(TouchPhase::Began, TouchPhase::Ended));
  EXPECT_THAT(moves, ElementsAre(Vec2(0), Vec2(9, 1)));
}

TEST_F(TouchTest, KeysAreHeldUntilTheyGoUp) {
  PostInput(KeyEvent{Key::Right, true});
  PostInput(KeyEvent{Key('w'), true});
  Frame();
  EXPECT_TRUE(KeyPressed(Key::Right));
  Frame();
  EXPECT_FALSE(KeyPressed(Key::Right));
  EXPECT_TRUE(KeyHeld(Key::Right));
  EXPECT_EQ(KeyAxes(), Vec2(1, 1));
  PostInput(KeyEvent{Key::Right, false});
  // The W key gets no event for going up. Losing the focus has to release it, or it would stay
  // held.
  PostInput(FocusEvent{false});
  Frame();
  EXPECT_EQ(KeyAxes(), Vec2(0, 0));
}

// The first tap on "Open" or the first Return shows a window, whose button lies at the same place.
TEST_F(TouchTest, ASecondTapMissesWhatTheFirstOneHasOpened) {
  TapGuard::isOn = true;
  const auto ui = Interface(R"(
    <widget at="Open" size="90 90"/><touch at="Open"/><TouchWitness at="Open"/><key at="Open" stroke="return"/>
    <object at="Window" active="0"/><TapGuard at="Window"/>
    <widget at="Window/Pay" size="90 90" depth="1"/><touch at="Window/Pay"/><TouchWitness at="Window/Pay"/>
    <key at="Window/Pay" stroke="return"/>)");
  const Ref<SceneObject> window = ui->Find("Window");
  const auto strike = [] { Strike(Key::Return); };
  // Taps a place and not a named widget, because what lies there changes when the window opens.
  const auto tapAt = [](float x) {
    return [x] {
      const Vec2 place = Vec2(640 + x, 360);
      for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        PostInput(TouchEvent{0, phase, place});
        Frame();
      }
    };
  };
  // The buttons are 90 wide, so a tap 30 beside the middle still hits Pay. The third click comes
  // 0.15 + 0.2 = 0.35 seconds after the first and counts: the ignored second click doesn't start
  // the time anew.
  const struct {
    std::string name;
    std::function<void()> first, second;
    std::vector<double> waits; // before each further tap
    std::ptrdiff_t paid;
  } cases[] = {
      {"a double click", tapAt(0), tapAt(0), {0.15}, 0},
      {"a third click isn't late because of the second", tapAt(0), tapAt(0), {0.15, 0.2}, 1},
      {"another click", tapAt(0), tapAt(0), {0.4}, 1},
      {"quick, but elsewhere", tapAt(0), tapAt(30), {0.15}, 1},
      {"Return twice", strike, strike, {0.15}, 0},
      {"Return again", strike, strike, {0.4}, 1},
  };
  const Ref<TouchArea> open = ui->Find("Open")->Get<TouchArea>();
  open->click.Add(*open, [window] { window->SetActive(true); });
  for (const auto& [name, first, second, waits, paid] : cases) {
    window->SetActive(false);
    // Keeps the taps of the previous case from counting as the first tap of this one.
    Wait(1);
    Taken();
    first();
    for (const double wait : waits) {
      Wait(wait);
      second();
    }
    const auto taken = Taken();
    EXPECT_EQ(std::ranges::count(taken, "Open click"), 1) << name;
    EXPECT_EQ(std::ranges::count(taken, "Pay click"), paid) << name;
  }
  // The server's answer opens the window some time after the tap.
  for (const auto& [wait, paid] : {std::pair(0.15, 0), std::pair(0.4, 1)}) {
    Wait(1);
    // The window is still open, so this tap lands on Pay. It only has to be the latest tap when
    // the window opens again.
    tapAt(0)();
    window->SetActive(false);
    Wait(0.5);
    window->SetActive(true);
    // With 0.15, the next tap comes 0.65 seconds after the last one, which would be late enough in
    // the cases above. It is ignored all the same, because the time also runs from the opening.
    Wait(wait);
    Taken();
    tapAt(0)();
    EXPECT_EQ(std::ranges::count(Taken(), "Pay click"), paid) << wait;
  }
  const auto hammer = [&] {
    Wait(1);
    Taken();
    for (int tap = 0; tap < 3; ++tap) tapAt(0)();
    return std::ranges::count(Taken(), "Pay click");
  };
  // The window has been open for a while, so quick taps at one place all count. With SwitchTap,
  // the button takes just the first of them.
  EXPECT_EQ(hammer(), 3);
  window->Find("Pay")->Add<SwitchTap>();
  EXPECT_EQ(hammer(), 1);
}

TEST_F(TouchTest, AQuestionThatOpensByItselfIgnoresTheTapsOnTheirWay) {
  TapGuard::isOn = true;
  const auto ui = Interface(R"(
    <widget at="Menu" size="90 90" x="-300"/><touch at="Menu"/>
    <widget at="Attack" size="90 90" x="300"/><touch at="Attack"/>
    <object at="Question" active="0"/><TapGuard at="Question"/>
    <widget at="Question/Yes" size="90 90" depth="1"/><touch at="Question/Yes"/><TouchWitness at="Question/Yes"/>
    <object at="Offer" active="0"/><TapGuard at="Offer" isNeverAsked="1"/>
    <widget at="Offer/Yes" size="90 90" depth="2"/><touch at="Offer/Yes"/><TouchWitness at="Offer/Yes"/>)");
  const Ref<TouchArea> attack = ui->Find("Attack")->Get<TouchArea>();
  // Marks a tap on Attack as one that asks for no window, so a question that appears right after
  // it counts as opening by itself.
  attack->click.Add(*attack, &TapGuard::TapOpensNothing);
  struct Case {
    std::string before, window;
    double wait;
    bool answers;
  };
  // Yes lies 300 units away from Menu and Attack, so being at the same place plays no part here.
  // After a tap on Menu, Question is expected and answers at once. Offer has isNeverAsked and must
  // be open for a while even then.
  const Case cases[] = {{"", "Question", 0, false},       {"", "Question", 0.6, true},
                        {"Menu", "Question", 0, true},    {"Menu", "Offer", 0, false},
                        {"Menu", "Offer", 0.6, true},     {"Attack", "Question", 0, false},
                        {"Attack", "Question", 0.6, true}};
  for (const auto& [before, window, wait, answers] : cases) {
    Wait(2);
    if (!before.empty()) Tap(before);
    ui->Find(window)->SetActive(true);
    Frame();
    Wait(wait);
    Taken();
    Tap(window + "/Yes");
    // Both windows call their button "Yes", but only one of them is active at a time.
    EXPECT_EQ(std::ranges::count(Taken(), "Yes click"), answers ? 1 : 0) << before << window << wait;
    ui->Find(window)->SetActive(false);
  }
}
