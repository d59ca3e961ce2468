/*
 * Runs the event bus with small handlers that write down what reached them. Handlers belong to a
 * main key and a number and run only if their states hold. A frame evaluates the states and then
 * runs the posted events, while ExcuteEvent runs handlers at once with the states of the last
 * pass. That is why tests with immediate events declare their states and let a frame or
 * UpdateState go by first.
 */
#include "core/events/event_manager.h"

#include <gmock/gmock.h>

#include "core/events/common_event_bus.h"
#include "engine/scene/event_listener.h"
#include "kit/headless_game.h"

using testing::ElementsAre;
using enum eEventMainKey;

namespace {

struct PopupParam : EventParam {
  std::string title;
};

// Opens when it receives its event, as windows do.
class EventWindow : public Component {
 public:
  static void Describe(Kind<EventWindow>&) {}
  void OnCreate() override {
    // Registers only when the component is created, so a window that hasn't been created yet would
    // miss its event.
    EventManager::instance()
        .CreateEventObject(EMK_MARKET, 1, Object())
        .SetEventFunc(1, 0, [this](EventParam&) { Object().SetActive(true); });
  }
};
COMPONENT(EventWindow);

// Differs from EventWindow only by its second base, which is what lets the bus reach it while its
// template still hides it.
class ListeningWindow : public EventWindow, public EventListener {
 public:
  static void Describe(Kind<ListeningWindow>&) {}
};
COMPONENT(ListeningWindow);

class EventManagerTest : public HeadlessGame {
 public:
  // This component drives the bus in each frame.
  EventManagerTest() { NewObject("pump").Add<EventSystemObject>(); }
  // Declares a state of window 1 with a fixed value. It belongs to owner, so destroying owner
  // takes this declaration away.
  void State(int state, int parent, bool value) {
    bus.CreateEventState(1, state, parent, owner, [value] { return value; });
  }
  EventManager::EventFunc Note(std::string text) {
    return [this, text](EventParam&) { notes.push_back(text); };
  }
  // Hands over the notes and leaves the list empty, so that the next check sees only what came
  // later.
  std::vector<std::string> Taken() { return std::exchange(notes, {}); }

  EventManager& bus = EventManager::instance();
  Ref<SceneObject> owner = NewObject("window");
  std::vector<std::string> notes;
};

} // namespace

TEST_F(EventManagerTest, PostedEventsRunInTheNextPassAndImmediateOnesAtOnce) {
  State(0, 0, true);
  bus.CreateEventObject(EMK_STORAGE, 7, owner).SetEventFunc(1, 0, [this](EventParam& param) {
    notes.push_back(param.param.As<std::string>());
    // Only the first run raises further events. Without this condition the handler would call
    // itself without end.
    if (notes.size() == 1) bus.PostEvent(EMK_STORAGE, 7, "posted inside");
    if (notes.size() == 1) bus.ExcuteEvent(EMK_STORAGE, 7, "at once");
  });
  bus.PostEvent(EMK_STORAGE, 7, "first");
  bus.PostEvent(EMK_STORAGE, 8, "nobody listens");
  EXPECT_THAT(Taken(), ElementsAre());
  Frame();
  // The immediate event ran inside the handler, but the one posted there waits for the next frame,
  // although the pass was still going on.
  EXPECT_THAT(notes, ElementsAre("first", "at once"));
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("first", "at once", "posted inside"));
}

TEST_F(EventManagerTest, AWindowThatItsTemplateHidesStillOpens) {
  State(0, 0, true);
  const auto window = Template(R"(<template><ListeningWindow at="Mail" active="0"/></template>)")->Copy();
  bus.PostEvent(EMK_MARKET, 1, {});
  Frame();
  EXPECT_TRUE(window->Find("Mail")->Active());

  const auto deaf = Template(R"(<template><EventWindow at="Mail" active="0"/></template>)")->Copy();
  // While the window stays hidden, nothing is reported.
  Frame();
  // Has to stand before the activation, since that creates the window and with it the registration
  // that is refused.
  ExpectError("its class has to be an EventListener");
  deaf->Find("Mail")->SetActive(true);
}

TEST_F(EventManagerTest, LaterRegistrationsRunFirstAndReleasedOnesNoMore) {
  State(0, 0, true);
  for (const char* name : {"A", "B", "C"}) {
    bus.CreateEventObject(EMK_COMMON_UI, 94, NewObject(name)).SetEventFunc(1, 0, Note(name));
  }
  bus.CreateEventObject(EMK_COMMON_UI, 95, owner).SetEventFunc(1, 0, Note("other"));
  Frame();
  bus.ExcuteEvent(EMK_COMMON_UI, 94);
  // The first registration runs last, but B still comes before C, so the order isn't simply the
  // newest first.
  EXPECT_THAT(Taken(), ElementsAre("B", "C", "A"));
  // Takes away one registration out of three. That of A goes with its object on the next line.
  bus.ReleaseEventObject(*bus.FindEventObject(EMK_COMMON_UI, 94, FindObject("C")));
  FindObject("A")->DestroyNow();
  bus.ExcuteEvent(EMK_COMMON_UI, 94);
  EXPECT_THAT(Taken(), ElementsAre("B"));
  // By key and number, all registrations of the event go at once, while number 95 stays.
  bus.ReleaseEventObject(EMK_COMMON_UI, 94);
  bus.ExcuteEvent(EMK_COMMON_UI, 94);
  bus.ExcuteEvent(EMK_COMMON_UI, 95);
  EXPECT_THAT(Taken(), ElementsAre("other"));
}

TEST_F(EventManagerTest, WhatAHandlerReleasesStillGetsThatEvent) {
  State(0, 0, true);
  bus.CreateEventObject(EMK_MARKET, 1, owner).SetEventFunc(1, 0, Note("other instance"));
  bus.CreateEventObject(EMK_MARKET, 2, owner).SetEventFunc(1, 0, Note("too late"));
  // Registered after the other instance and so run before it. The event still reaches that one,
  // although its registration is released here.
  bus.CreateEventObject(EMK_MARKET, 1, owner).SetEventFunc(1, 0, [this](EventParam&) {
    bus.ReleaseEventObject(EMK_MARKET, 1);
    bus.ReleaseEventState(1);
    // Event 2 is still registered, but its handler needs a state that has just been released, so
    // it doesn't run.
    bus.ExcuteEvent(EMK_MARKET, 2);
  });
  bus.CreateEventRegister(EMK_MARKET, 1);
  // The second event finds nobody registered any more, so the note appears only once.
  bus.CreateEventRegister(EMK_MARKET, 1);
  Frame();
  EXPECT_THAT(notes, ElementsAre("other instance"));
  EXPECT_FALSE(bus.HasEventObject(1));
}

TEST_F(EventManagerTest, ARegistrationWithoutAnObjectIsWarnedOfAndWorks) {
  State(0, 0, true);
  bus.CreateEventObject(EMK_MARKET, 1, {}).SetEventFunc(1, 0, Note("ran"));
  bus.CreateEventRegister(EMK_MARKET, 1);
  Frame();
  EXPECT_THAT(notes, ElementsAre("ran"));
  EXPECT_THAT(log, ElementsAre("Warning, Not Set a cur_game_object"));
}

TEST_F(EventManagerTest, StatesGateHandlers) {
  State(0, 0, true);
  State(1, 0, true);
  State(2, 0, false);
  State(3, 2, true); // counts as false, because its parent, state 2, is false
  auto& registration = bus.CreateEventObject(EMK_MARKET, 1, owner);
  // All conditions of a list have to hold, an exclamation mark turns one round, and spaces don't
  // matter. State 1 is true and 2 false, so this one passes and the next doesn't.
  registration.SetEventFunc(1, "1,!2", Note("1,!2"));
  registration.SetEventFunc(1, "1,2", Note("1,2"));
  registration.SetEventFunc(1, " 1 , !99", Note("missing is false"));
  registration.SetEventFunc(1, 3, Note("3"));
  // The last argument asks for the state to be false.
  registration.SetEventFunc(1, 3, Note("not 3"), false);
  // Never runs: a single state that doesn't exist fails even if false is asked for, whereas the
  // list above takes a missing state as false.
  registration.SetEventFunc(1, 99, Note("missing"), false);
  bus.ExcuteEvent(EMK_MARKET, 1);
  EXPECT_THAT(Taken(), ElementsAre("not 3")); // before the first pass, all states are false
  Frame();
  bus.ExcuteEvent(EMK_MARKET, 1);
  EXPECT_THAT(Taken(), ElementsAre("not 3", "1,!2", "missing is false"));
}

TEST_F(EventManagerTest, HandlersOfTheSameStatesRunTogether) {
  State(0, 0, true);
  State(1, 0, true);
  Frame();
  auto& registration = bus.CreateEventObject(EMK_MARKET, 1, owner);
  registration.SetEventFunc(1, "0,! 9", Note("a"));
  registration.SetEventFunc(1, "0,1", Note("b"));
  registration.SetEventFunc(1, "0,! 9", Note("c"));
  registration.SetEventFunc(1, 1, Note("1"));
  registration.SetEventFunc(1, 0, Note("0"));
  registration.SetEventFunc(1, 1, Note("1 again"));
  bus.ExcuteEvent(EMK_MARKET, 1);
  // Handlers of a single state come before those with lists. Within each kind, the groups follow
  // their first registration, so c moves up to a, ahead of b.
  EXPECT_THAT(notes, ElementsAre("1", "1 again", "0", "a", "c", "b"));
}

TEST_F(EventManagerTest, AStateOutlivesTheWindowThatDeclaredIt) {
  const Ref<SceneObject> second = NewObject("second window");
  int asked = 0;
  State(0, 0, true);
  State(1, 0, true);
  // Declares state 0 a second time, for another object. As long as the first owner lives, only its
  // function is asked.
  bus.CreateEventState(1, 0, 0, second, [&asked] { return ++asked > 0; });
  bus.UpdateState();
  EXPECT_EQ(asked, 0);
  owner->DestroyNow();
  // With owner gone, the second declaration takes over state 0. State 1 had no other and is lost.
  bus.UpdateState();
  EXPECT_EQ(asked, 1);
  // The handlers belong to an object of their own, so they outlive both windows and only the
  // states decide.
  const Ref<SceneObject> hearer = NewObject("hearer");
  auto& registration = bus.CreateEventObject(EMK_MARKET, 1, hearer);
  registration.SetEventFunc(1, 0, Note("second window"));
  registration.SetEventFunc(1, 1, Note("first window"));
  bus.ExcuteEvent(EMK_MARKET, 1);
  // Now nobody declares state 0, so the second event adds no note.
  second->DestroyNow();
  bus.UpdateState();
  bus.ExcuteEvent(EMK_MARKET, 1);
  EXPECT_THAT(notes, ElementsAre("second window"));
}

TEST_F(EventManagerTest, AStateThatFailsHoldsNothingUp) {
  // Declared before the good state, so the test shows that the pass goes on after the exception.
  bus.CreateEventState(1, 0, 0, owner, []() -> bool { throw std::runtime_error("no account yet"); });
  bus.CreateEventState(2, 0, 0, owner, [] { return true; });
  bus.CreateEventObject(EMK_MARKET, 1, owner).SetEventFunc(2, 0, Note("ran"));
  bus.CreateEventRegister(EMK_MARKET, 1);
  Frame();
  EXPECT_THAT(notes, ElementsAre("ran"));
  EXPECT_TRUE(Logged("no account yet"));
}

TEST_F(EventManagerTest, PayloadsAreReusedWithAllButParam) {
  auto& first = bus.CreateEventRegister<PopupParam>(EMK_MARKET, 1);
  first.title = "old";
  first.param = 5;
  Frame();
  auto& second = bus.CreateEventRegister<PopupParam>(EMK_MARKET, 1);
  // The same object comes back with its old title, so whoever sends an event has to set every
  // field that its handler reads. Only param is cleared.
  EXPECT_EQ(&second, &first);
  EXPECT_EQ(second.title, "old");
  EXPECT_TRUE(second.param.None());
}

TEST_F(EventManagerTest, ThePayloadOfACommonEventStartsEmpty) {
  CommonPayload<PopupParam>(CommonEvent{1}).title = "old";
  Frame();
  // Here the title is emptied too, and the second argument doesn't end up in it.
  EXPECT_EQ(CommonPayload<PopupParam>(CommonEvent{1}, "new").title, "");
}
