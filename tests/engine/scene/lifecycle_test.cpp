/*
 * Pins down when component hooks run and in which order, over creation, frames, hiding and
 * destruction. Witness components write "object.hook" into one shared list, and the tests compare
 * that list with the exact sequence they expect. A witness can also run code inside a chosen hook,
 * which is how the tests create, hide and destroy objects while hooks are being called. Taken
 * returns the list and empties it, so a call whose result is dropped marks the start of the part
 * that matters.
 */
#include <gmock/gmock.h>

#include "engine/base/main_queue.h"
#include "engine/scene/event_listener.h"
#include "engine/scene/frame.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> hooks;

// Records every hook that is called, and may run code in one of them.
class Witness : public Component {
 public:
  // These names become XML attributes. A "friend" is given as the path of an object and is bound
  // to the witness there.
  static void Describe(Kind<Witness>& kind) {
    kind.Member("friend", &Witness::other);
    kind.Member("label", &Witness::label);
  }
  // The entry is written before the code runs, so whatever that code causes comes after it in the
  // list.
  void Note(const std::string& hook) {
    hooks.push_back(Object().name + "." + hook);
    if (hook == in && act) act();
  }
  void OnCreate() override { Note("create"); }
  void OnEnable() override { Note("enable"); }
  void OnStart() override { Note("start"); }
  void OnFrame() override { Note("frame"); }
  void OnLateFrame() override { Note("late"); }
  void OnPhysicsStep() override { Note("step"); }
  void OnDisable() override { Note("disable"); }
  void OnDestroy() override {
    Note("destroy");
    // Reading the label shows that the other witness can still be reached, even if it is being
    // destroyed in the same frame.
    if (other) hooks.push_back("sees " + other->label);
  }

  std::string in;
  std::function<void()> act;
  Ref<Witness> other;
  std::string label;
};
COMPONENT(Witness);

// Also records hooks that the other witness ignores, and runs before it.
class KeenWitness : public Witness {
 public:
  // The lower order puts this kind's hooks before those of a plain Witness in a frame. The
  // operation is needed because CallLater finds methods by name.
  static void Describe(Kind<KeenWitness>& kind) {
    kind.Order(-1);
    kind.Operation("Called", &KeenWitness::Called);
  }
  void OnTween() override { Note("tween"); }
  void OnAnimate() override { Note("animate"); }
  void OnSceneLoaded(const std::string& scene) override { Note("in " + scene); }
  void Called() { Note("called"); }
  // Records two points of a frame that have no hook of their own: where waiting routines go on,
  // and where the frame ends.
  Routine Waits() {
    co_await NextFrame();
    Note("routine");
    co_await EndOfFrame();
    Note("end of frame");
  }
};
COMPONENT(KeenWitness);

// Being an EventListener changes when the creation hook runs: it comes even while the object is
// hidden.
class ListeningWitness : public Witness, public EventListener {
 public:
  static void Describe(Kind<ListeningWitness>&) {}
};
COMPONENT(ListeningWitness);

class LifecycleTest : public HeadlessGame {
 public:
  LifecycleTest() { hooks.clear(); }
  static std::vector<std::string> Taken() { return std::exchange(hooks, {}); }
};

} // namespace

TEST_F(LifecycleTest, HooksRunInTheirOrder) {
  // A template runs no hooks; they begin with its copy. The root of the copy gets "(Clone)" added
  // to its name, while the child keeps its own.
  const auto original = Template(R"(<template name="A"><Witness/><Witness at="B"/></template>)");
  EXPECT_THAT(Taken(), ElementsAre());
  const auto copy = original->Copy();
  // Both objects are created before either is enabled, so an enable hook can rely on the whole
  // tree. The start hooks wait for the next frame.
  EXPECT_THAT(Taken(), ElementsAre("A(Clone).create", "B.create", "A(Clone).enable", "B.enable"));
  Frame(1, 0.02);
  EXPECT_THAT(Taken(), ElementsAre("A(Clone).start", "B.start", "A(Clone).step", "B.step", "A(Clone).frame",
                                   "B.frame", "A(Clone).late", "B.late"));
  // Switching calls the hooks within SetActive itself. Creation isn't repeated when the object
  // comes back.
  copy->SetActive(false);
  copy->SetActive(true);
  EXPECT_THAT(Taken(), ElementsAre("A(Clone).disable", "B.disable", "A(Clone).enable", "B.enable"));
}

TEST_F(LifecycleTest, AListenerIsCreatedWhileItIsHidden) {
  const auto copy = Template(R"(<template name="A" active="0"><Witness at="B"/><ListeningWitness at="B"/>
      <Witness at="C"/></template>)")
                        ->Copy();
  // Both kinds write the same object name, so the entries have to be counted. While A is hidden,
  // one "create" each from B and C belongs to the listening witnesses. The plain ones follow when
  // A is shown.
  copy->Find("C")->Add<ListeningWitness>();
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("B.create", "C.create"));
  copy->SetActive(true);
  EXPECT_THAT(Taken(), ElementsAre("B.create", "C.create", "B.enable", "B.enable", "C.enable", "C.enable"));
  copy->SetActive(false);
  Taken();
  // The objects are already hidden, so their destruction brings no second disable.
  copy->DestroyNow();
  EXPECT_THAT(Taken(), ElementsAre("B.destroy", "B.destroy", "C.destroy", "C.destroy"));
}

TEST_F(LifecycleTest, AFrameKeepsItsOrder) {
  AssetFiles files;
  files.Write("Scenes/Next.scene", R"(<scene><KeenWitness at="new"/></scene>)");
  KeenWitness& witness = NewObject("A").Add<KeenWitness>();
  witness.StartRoutine(witness.Waits());
  witness.CallLater("Called", 0);
  // The delay of 0.01 is over within the frame of 0.04, but the object still does all the work of
  // that frame. It is disabled and destroyed after drawing, and the new scene is created after
  // that.
  witness.Object().Destroy(0.01);
  LoadScene("Next");
  PostToMain([] { hooks.push_back("answer"); });
  SetDrawStep([] { hooks.push_back("draw"); });
  Taken();
  // 0.04 seconds make two physics steps, which is why "A.step" is expected twice.
  Frame(1, 0.04);
  SetDrawStep({});
  EXPECT_THAT(Taken(), ElementsAre("answer", "A.start", "A.step", "A.step", "A.frame", "A.routine",
                                   "A.called", "A.tween", "A.animate", "A.late", "A.end of frame", "draw",
                                   "A.disable", "A.destroy", "new.create", "new.enable", "new.in Next"));
}

TEST_F(LifecycleTest, AWholeSceneIsCreatedBeforeItStartsAndKindsKeepTheirOrder) {
  AssetFiles files;
  files.Write("Scenes/Next.scene", R"(<scene><Witness at="A"/><KeenWitness at="B"/></scene>)");
  LoadScene("Next");
  // The first frame loads the scene at its end and the second one runs it. Both are too short for
  // a physics step.
  Frame(2, 0.001);
  EXPECT_THAT(Taken(),
              ElementsAre("A.create", "B.create", "A.enable", "B.enable", "B.in Next", "B.start", "A.start",
                          "B.frame", "A.frame", "B.tween", "B.animate", "B.late", "A.late"));
}

TEST_F(LifecycleTest, WhatAHookMakesOrHidesIsSafeWhileHooksRun) {
  Witness& first = NewObject("first").Add<Witness>();
  Witness& hidden = NewObject("hidden").Add<Witness>();
  NewObject("last").Add<Witness>();
  // Gets the start hooks out of the way, so that the list below holds nothing but one frame.
  Frame(1, 0.001);
  first.in = "frame";
  first.act = [&] {
    // The hidden witness comes after this one and loses its turn in the same frame. The new one is
    // created and enabled at once but gets neither a frame nor a late hook yet.
    hidden.Object().SetActive(false);
    NewObject("made").Add<Witness>();
  };
  Taken();
  Frame(1, 0.001);
  EXPECT_THAT(Taken(), ElementsAre("first.frame", "hidden.disable", "made.create", "made.enable",
                                   "last.frame", "first.late", "last.late"));
}

TEST_F(LifecycleTest, StartsRunBeforeTheFirstFrameHookEvenForWhatPhysicsMade) {
  SceneObject& maker = NewObject("maker");
  Witness& witness = maker.Add<Witness>();
  witness.in = "step";
  witness.act = [&] {
    // The hook runs again with each physics step, and the check keeps it from making a second
    // object.
    if (!FindObject("made")) NewObject("made").Add<Witness>();
  };
  Taken();
  Frame(1, 0.02);
  // The object that was made during the step gets no step of its own, but it starts before the
  // frame hooks and takes part in them.
  EXPECT_THAT(Taken(), ElementsAre("maker.start", "maker.step", "made.create", "made.enable", "made.start",
                                   "maker.frame", "made.frame", "maker.late", "made.late"));
}

TEST_F(LifecycleTest, ADestroyedObjectFinishesItsWorkAndLeavesWithTheFrame) {
  SceneObject& object = NewObject("A");
  Ref<Witness> first = object.Add<Witness>();
  Ref<Witness> second = NewObject("B").Add<Witness>();
  first->other = second;
  second->other = first;
  first->label = "first";
  second->label = "second";
  first->in = "frame";
  first->act = [&] {
    // Look-ups stop finding the object at once, while references to it hold until the end of the
    // frame. That is why the label can still be read below.
    first->Object().Destroy();
    first->Object().Destroy();
    second->Object().Destroy();
    EXPECT_EQ(FindObject("A"), nullptr);
    hooks.push_back("goes on as " + first->label);
  };
  Frame();
  EXPECT_FALSE(first);
  EXPECT_FALSE(second);
  EXPECT_THROW(first->Note("x"), MissingReference);
  const auto all = Taken();
  // The two witnesses refer to each other, and both must find the other one readable in their
  // destroy hooks, whichever goes first.
  EXPECT_THAT(all, testing::IsSupersetOf({"goes on as first", "A.disable", "A.destroy", "sees second",
                                          "B.destroy", "sees first"}));
}

TEST_F(LifecycleTest, LastHooksMayDestroyMoreButBringNothingBack) {
  const auto family = Template(R"(<template><Witness at="A"/><Witness at="B"/><Witness at="C"/>
      <Witness at="Never" active="0"/></template>)")
                          ->Copy();
  Witness &a = *family->Find("A")->Get<Witness>(), &c = *family->Find("C")->Get<Witness>();
  Witness &removed = NewObject("removed").Add<Witness>(), &victim = NewObject("victim").Add<Witness>();
  Frame();
  a.in = c.in = removed.in = "destroy";
  // These hooks try to upset the clean-up while it runs: one destroys its object again, one shows
  // the whole family, and one destroys an outsider and enables itself.
  a.act = [&] { a.Object().Destroy(); };
  c.act = [&] { family->SetActive(true); };
  removed.act = [&] {
    victim.Object().Destroy();
    removed.SetEnabled(true);
  };
  family->Destroy();
  removed.Remove();
  // Destroy and Remove haven't called any last hooks yet, so nothing that is expected below is
  // lost here.
  Taken();
  Lifecycle::FreeDestroyed();
  Frame();
  // Never was hidden from the beginning and has no creation hook behind it. It gets no destroy
  // hook either, and showing the family doesn't wake it.
  EXPECT_THAT(Taken(),
              ElementsAre("A.disable", "B.disable", "C.disable", "A.destroy", "B.destroy", "C.destroy",
                          "removed.disable", "removed.destroy", "victim.disable", "victim.destroy"));
}

TEST_F(LifecycleTest, DestroyedAtOnceReadsAsNoneWithinTheCall) {
  Ref<Witness> witness = NewObject("A").Add<Witness>();
  witness->in = "frame";
  bool finished = false;
  witness->act = [&] {
    // The plain reference has to be taken first, because the Ref reads as none after DestroyNow.
    // The component itself must last until its hook returns.
    Witness& self = *witness;
    self.Object().DestroyNow();
    EXPECT_FALSE(witness);
    self.label = "still here";
    finished = self.label == "still here";
  };
  Frame();
  EXPECT_TRUE(finished);
  EXPECT_EQ(Taken().back(), "A.destroy");
}

TEST_F(LifecycleTest, AHookMayHideItsOwnObject) {
  const auto original = Template(R"(<template name="A"><Witness/><Witness/></template>)");
  SceneObject& parent = NewObject("parent");
  parent.SetActive(false);
  // The parent is hidden, so the copy stays silent and the test can prepare its first witness
  // before the creation hook runs.
  const auto copy = original->CopyUnder(parent);
  EXPECT_THAT(Taken(), ElementsAre());
  Witness& first = *copy->GetAll<Witness>()[0];
  first.in = "create";
  first.act = [&] { copy->SetActive(false); };
  parent.SetActive(true);
  // The first witness hides the object during its creation, so the second isn't created and
  // neither is enabled. The single "create" in the next list belongs to the second.
  EXPECT_THAT(Taken(), ElementsAre("A(Clone).create"));
  first.act = {};
  copy->SetActive(true);
  EXPECT_THAT(Taken(), ElementsAre("A(Clone).create", "A(Clone).enable", "A(Clone).enable"));
}

TEST_F(LifecycleTest, AnErrorInOneHookIsLoggedAndTheRestRuns) {
  Witness& bad = NewObject("bad").Add<Witness>();
  NewObject("good").Add<Witness>();
  bad.in = "frame";
  // Using an empty Ref throws MissingReference. The frame must catch it, log it under the kind and
  // the hook, and go on with the next object.
  bad.act = [&] { Ref<Witness>()->Note("nobody"); };
  Frame();
  EXPECT_TRUE(Logged("Witness.OnFrame"));
  EXPECT_THAT(Taken(), testing::Contains("good.frame"));
}

TEST_F(LifecycleTest, DisabledComponentsGetNoFrameButStillCalls) {
  SceneObject& object = NewObject("A");
  Witness& witness = object.Add<Witness>();
  Frame();
  witness.SetEnabled(false);
  Taken();
  Frame();
  EXPECT_THAT(Taken(), ElementsAre());
  witness.Remove();
  // A removed component can't be found any more, but its destroy hook waits for the frame. There
  // is no disable entry, because it was disabled before.
  EXPECT_EQ(object.Get<Witness>(), nullptr);
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("A.destroy"));
}

TEST_F(LifecycleTest, CopiesReferToTheirOwnTree) {
  // The "." refers to the object that carries the attribute, so the lower witness is its own
  // friend.
  const auto original = Template(R"(<template name="A"><Witness label="top" friend="B/C"/>
      <Witness at="B/C" label="low" friend="."/></template>)");
  const auto copy = original->Copy(Vec3(1, 2, 3));
  const auto top = copy->Get<Witness>();
  EXPECT_EQ(top->label, "top");
  EXPECT_EQ(top->other, copy->Find("B/C")->Get<Witness>());
  EXPECT_EQ(top->other->other, top->other);
  EXPECT_EQ(copy->Position(), Vec3(1, 2, 3));
  SceneObject& parent = NewObject("parent");
  parent.SetPosition({5, 0, 0});
  // The local position is kept under the new parent: (1, 2, 3) + (5, 0, 0). Place::Zero puts the
  // copy right at the parent instead.
  EXPECT_EQ(copy->CopyUnder(parent)->Position(), Vec3(6, 2, 3));
  EXPECT_EQ(copy->CopyUnder(parent, SceneObject::Place::Zero)->Position(), Vec3(5, 0, 0));
}
