/*
 * Drives an animator through frames of chosen length and checks which state it is in, how far it
 * has got and which clip events it sent. The fixture puts an Animator and a ClipListener on one
 * object and loads the hero states; a test then sets parameters or plays a state, lets frames pass
 * and reads the outcome. Events find the listener's operations by name and leave their trace in
 * the shared list, which the fixture empties for each test. The last test is about a ClipPlayer,
 * which plays a clip without any states.
 */
#include "engine/animation/animator.h"

#include <gmock/gmock.h>

#include "engine/animation/clip_player.h"
#include "engine/base/game_time.h"
#include "engine/widgets/widget.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> calls;

// Receives the events of clips, and may run code in one of them.
class ClipListener : public Component {
 public:
  // The names are what an event's call attribute refers to. The parameter type decides which value
  // of the event arrives: an int gets whole, a float real, a string text and a ClipEvent all
  // three, so Wave with whole 3 and real 0.5 is called with 0.5.
  static void Describe(Kind<ClipListener>& kind) {
    kind.Operation("Hit", &ClipListener::Hit);
    kind.Operation("Wave", &ClipListener::Wave);
    kind.Operation("Say", &ClipListener::Say);
    kind.Operation("Plain", &ClipListener::Plain);
    kind.Operation("Whole", &ClipListener::Whole);
  }
  void Hit(int number) {
    calls.push_back(fmt::format("hit {}", number));
    // The function is moved out before it runs, so it acts for one hit only, and a later hit finds
    // nothing to run.
    if (act) std::exchange(act, {})();
  }
  void Wave(float strength) { calls.push_back(fmt::format("wave {}", strength)); }
  void Say(const std::string& text) { calls.push_back("say " + text); }
  void Plain() { calls.push_back("plain"); }
  void Whole(const ClipEvent& event) {
    calls.push_back(fmt::format("whole {} {} {}", event.whole, event.real, event.text));
  }
  void OnFrame() override {
    if (eachFrame) eachFrame();
  }
  std::function<void()> act, eachFrame;
};
COMPONENT(ClipListener);

// The events of Attack.Slash are out of order on purpose of the tests: they must be sent by time,
// not by their place in the file. Move.Roll has neither loop nor next, so nothing leads on from
// it, and at speed 0.5 its half second of clip takes one real second.
constexpr std::string_view hero = R"(<states>
  <parameter name="State" value="1"/><parameter name="Armed"/>
  <state name="Idle" length="2" loop="1"><rule to="Wait" when="Armed"/></state>
  <state name="Wait" length="1" next="Idle"/>
  <state name="Attack.Slash" length="1" next="Idle">
    <event at="0.9" call="Hit" whole="2" real="7"/><event at="0" call="Hit" whole="1"/>
    <event at="0.5" call="Wave" whole="3" real="0.5"/><event at="0.5" call="Say" text="ha"/>
    <event at="0.6" call="Plain" whole="3"/><event at="1" call="Whole" whole="3" real="1.5" text="end"/>
  </state>
  <state name="Move.Roll" length="0.5" speed="0.5"><motion at="0.25" distance="2" height="1"/>
    <motion at="0.5" distance="3"/></state>
  <state name="Run" length="0.25" loop="1"><event at="0.1" call="Plain"/></state>
  <rule to="Attack.Slash" when="State = 3"/><rule to="Idle" when="State=1"/>
</states>)";

class AnimatorTest : public HeadlessGame {
 public:
  AnimatorTest() {
    calls.clear();
    animator = NewObject("Hero").Add<Animator>();
    listener = animator->Object().Add<ClipListener>();
    Use(hero);
    EXPECT_THAT(log, ElementsAre());
  }
  // Replaces the states of the living animator, so a test can change them midway. The second
  // argument is the file name that error lines begin with.
  void Use(std::string_view text) const {
    animator->SetStates(std::make_shared<StateMachine>(std::string(text), "hero.states"));
  }

  Ref<Animator> animator;
  Ref<ClipListener> listener;
};

} // namespace

TEST_F(AnimatorTest, StatesAnswerToThreeNamesAndTheirHashes) {
  // A state answers to its last part, its full name and its full name behind the layer, but not to
  // its group alone, which is why Attack is refused below.
  animator->Play("Slash");
  for (const char* name : {"Slash", "Attack.Slash", "Base Layer.Attack.Slash"}) {
    EXPECT_TRUE(animator->In(name)) << name;
    EXPECT_TRUE(animator->In(AnimationHash(name))) << name;
  }
  EXPECT_FALSE(animator->In("Attack"));
  EXPECT_EQ(animator->StateHash(), AnimationHash("Base Layer.Attack.Slash"));
  EXPECT_EQ(AnimationHash("Idle"), 2081823275); // the hash is the same in each run
  EXPECT_EQ(AnimationHash(""), 1);
}

TEST_F(AnimatorTest, PlayingAndShowingTakeEffectAtOnce) {
  // Idle lasts two seconds, so these thirty frames of usual length are half a second, a quarter of
  // it.
  Frame(30);
  EXPECT_NEAR(animator->NormalizedTime(), 0.25f, 0.01f);
  animator->Set("Armed", 1);
  animator->Play(AnimationHash("Attack.Slash"), 0.5f);
  EXPECT_EQ(animator->NormalizedTime(), 0.5f);
  // Hiding and showing starts again in the first state at time 0 but keeps the parameters. Only
  // Reset brings them back to the values in the file, 0 for Armed and 1 for State.
  animator->Object().SetActive(false);
  animator->Object().SetActive(true);
  EXPECT_TRUE(animator->In("Idle"));
  EXPECT_EQ(animator->NormalizedTime(), 0);
  EXPECT_EQ(animator->Get("Armed"), 1);
  animator->Reset();
  EXPECT_EQ(animator->Get("Armed"), 0);
  EXPECT_EQ(animator->Get("State"), 1);
}

TEST_F(AnimatorTest, TimeGrowsOnAndCanStandStill) {
  animator->Play("Move.Roll");
  EXPECT_EQ(animator->Length(), 1);
  // Roll does not end in another state, so its time passes 1 and goes on: 1.5 seconds of a
  // one-second state are 1.5.
  Frame(1, 1.5);
  EXPECT_FLOAT_EQ(animator->NormalizedTime(), 1.5f);
  animator->speed = 0;
  Frame(1, 1.5);
  EXPECT_FLOAT_EQ(animator->NormalizedTime(), 1.5f);
  animator->speed = 2;
  animator->Play("Run");
  // At speed 2 the 0.3 seconds count as 0.6, and 0.6 / 0.25 gives 2.4 rounds of Run. Rounds are
  // kept in the number rather than cut off.
  Frame(1, 0.3);
  EXPECT_FLOAT_EQ(animator->NormalizedTime(), 2.4f);
  Time().scale = 0;
  Frame(1, 0.3);
  EXPECT_FLOAT_EQ(animator->NormalizedTime(), 2.4f);
}

TEST_F(AnimatorTest, RulesLeadOnFromParametersAndEnds) {
  animator->Set("State", 3);
  Frame();
  EXPECT_TRUE(animator->In("Slash"));
  // The long frame stops at the end of Slash and its surplus is dropped. The next 0.2 seconds
  // therefore belong to Idle alone, 0.2 / 2 = 0.1; with the surplus carried over it would be about
  // 0.2.
  Frame(1, 1.2);
  Frame(1, 0.2);
  EXPECT_TRUE(animator->In("Idle"));
  EXPECT_NEAR(animator->NormalizedTime(), 0.1f, 0.02f);
  // Playing a state replaces what was set by parameters before.
  animator->Set("State", 1);
  animator->Set("State", 3);
  animator->Play("Run");
  Frame();
  EXPECT_TRUE(animator->In("Run"));
  animator->Play("Idle");
  // Here the parameter is set after Play, so the rule of Idle still counts and leads on to Wait.
  animator->Set("Armed", true);
  Frame();
  EXPECT_TRUE(animator->In("Wait"));
}

TEST_F(AnimatorTest, AStateThatEndsIsSeenOnceAtItsEnd) {
  // Code that polls for a time of at least 1 must get to see it whatever the frame rate. Eighty of
  // the shortest frames make 1.28 seconds, enough to pass the end of the one-second Slash.
  for (const double frame : {0.016, 0.25, 5.0}) {
    int seen = 0;
    listener->eachFrame = [&] { seen += animator->In("Slash") && animator->NormalizedTime() >= 1; };
    animator->Play("Slash");
    Frame(80, frame);
    EXPECT_EQ(seen, 1) << frame;
    EXPECT_TRUE(animator->In("Idle"));
  }
}

TEST_F(AnimatorTest, AbsurdSpeedsDoNotHangIt) {
  // At 1e9 even a hundredth of a second covers 40 million rounds of Run, each with an event, so
  // going through them one by one would stall the frame. Infinity and NaN must not get into the
  // time either.
  for (const float speed : {1e9f, std::numeric_limits<float>::infinity(), std::nanf("")}) {
    animator->speed = speed;
    for (const char* state : {"Run", "Roll"}) {
      animator->Play(state);
      Frame(2);
      EXPECT_TRUE(std::isfinite(animator->NormalizedTime())) << state << " at " << speed;
    }
  }
}

TEST_F(AnimatorTest, AParameterChoosesTheVariantAsTheStateBegins) {
  Use(R"(<states><parameter name="Grade"/><state name="Idle"/>
    <state name="Skill" length="1" next="Idle"><event at="50%" call="Hit" whole="1"/>
      <variant when="Grade=2" length="2"><event at="75%" call="Hit" whole="2"/><motion at="2" distance="3"/></variant>
    </state></states>)");
  animator->Play("Skill");
  EXPECT_EQ(animator->Length(), 1);
  // The variant is settled by the first frame, not by Play, so setting Grade now still counts. The
  // state then lasts 2 seconds with its event at 75%, or 1.5 seconds, which 1.4 does not reach;
  // the plain state would have sent its own at 0.5.
  animator->Set("Grade", 2);
  Frame(1, 1.4);
  EXPECT_TRUE(animator->In("Skill"));
  EXPECT_THAT(calls, ElementsAre());
  // The change comes too late for the running state: it stays with the variant, sends hit 2 and
  // moves by 3 at its end. The next Play finds Grade 1 and takes the plain state, whose event at
  // 0.5 seconds lies within the 0.6.
  animator->Set("Grade", 1);
  Frame(2, 0.7);
  EXPECT_TRUE(animator->In("Idle"));
  EXPECT_FLOAT_EQ(animator->Object().Position().z, 3);
  animator->Play("Skill");
  Frame(1, 0.6);
  EXPECT_THAT(calls, ElementsAre("hit 2", "hit 1"));
}

TEST_F(AnimatorTest, AFileIncludesAnotherAndChangesIt) {
  AssetFiles assets;
  assets.Write("Hero.states", hero);
  Use(R"(<states><include states="Hero"/>
    <state name="Attack.Slash" length="2" next="Bow"/><state name="Bow" when="State=9"/></states>)");
  EXPECT_TRUE(animator->In("Idle"));
  animator->Set("State", 3);
  // A state of the same name changes the included one and keeps its events, which stretch with the
  // new length. The one at 0.5 now comes after 1 second, so 0.9 seconds bring only the first hit.
  Frame(1, 0.9);
  EXPECT_THAT(calls, ElementsAre("hit 1"));
  Frame(2, 1.2);
  EXPECT_EQ(calls.size(), 6);
  EXPECT_TRUE(animator->In("Bow"));
  animator->Play("Run");
  // The when of a state is a rule that leads to it from others, here from Run.
  animator->Set("State", 9);
  Frame();
  EXPECT_TRUE(animator->In("Bow"));
  // The change belongs to the including file alone; the included asset is shared and must keep its
  // length of 1.
  EXPECT_EQ(LoadAssetAs<StateMachine>("Hero")->Find(AnimationHash("Slash"))->length, 1);
}

TEST_F(AnimatorTest, NoEventIsLostOnALongFrame) {
  animator->Play("Slash");
  Frame(1, 10);
  // Events of the same time, here wave and say at 0.5, keep their order in the file.
  EXPECT_THAT(calls, ElementsAre("hit 1", "wave 0.5", "say ha", "plain", "hit 2", "whole 3 1.5 end"));
  calls.clear();
  animator->Play("Run");
  // Run takes 0.25 seconds, so its event falls at 0.1, 0.35, 0.6 and 0.85; the fifth, at 1.1, is
  // still ahead.
  Frame(1, 1.05);
  EXPECT_THAT(calls, ElementsAre("plain", "plain", "plain", "plain"));
}

TEST_F(AnimatorTest, AnEventMayChangeTheStateOrHideTheObject) {
  animator->Play("Slash");
  listener->act = [this] { animator->Play("Run", 0.5f); };
  // The hit at time 0 plays Run, which discards the rest of the frame: the wave at 0.5 is not
  // sent, and Run stays exactly where Play put it.
  Frame(1, 0.7);
  EXPECT_THAT(calls, ElementsAre("hit 1"));
  EXPECT_TRUE(animator->In("Run"));
  EXPECT_EQ(animator->NormalizedTime(), 0.5f);
  animator->Play("Slash");
  // Once its object is hidden the animator sends nothing more, though 0.7 seconds would reach
  // three further events.
  listener->act = [this] { animator->Object().SetActive(false); };
  Frame(1, 0.7);
  EXPECT_THAT(calls, ElementsAre("hit 1", "hit 1"));
}

TEST_F(AnimatorTest, ClipsMoveTheirObject) {
  SceneObject& object = animator->Object();
  object.SetEuler({0, 90, 0});
  animator->Play("Roll");
  // At half speed this is clip time 0.25, with distance 2 and height 1. The object faces along x
  // after its turn, so the distance goes to x.
  Frame(1, 0.5);
  EXPECT_LT(glm::distance(object.Position(), Vec3(2, 1, 0)), 0.001f);
  Frame(1, 5);
  EXPECT_LT(glm::distance(object.Position(), Vec3(3, 0, 0)), 0.001f);
}

TEST_F(AnimatorTest, UnitsWithoutDataPlayAllStates) {
  ExpectError("there is no state Attack.Slash in Hero");
  // Without states any name can be played and any parameter set. A state that is asked for lasts
  // the usual length, and an unknown parameter reads as 0.
  animator->SetStates(nullptr);
  EXPECT_TRUE(animator->In("Base Layer.Idle"));
  animator->Set("State", 8);
  EXPECT_EQ(animator->Get(AnimationHash("State")), 8);
  EXPECT_EQ(animator->Get("Unknown"), 0);
  animator->Play("Attack.Slash");
  EXPECT_TRUE(animator->In("Slash"));
  Frame(1, AnimationState::usualLength + 0.01);
  EXPECT_GT(animator->NormalizedTime(), 1);
}

TEST_F(AnimatorTest, EachFaultInAFileGivesOneLineAndTheRestPlays) {
  ExpectError("hero.states:");
  // Each text has its fault in the second line, so the expected start also checks the line number.
  // A state Good is in each of them and must play in spite of the fault, even where it is the
  // faulty one.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"<states>\n<state nam='X'/>\n<state name='Good'/></states>", "hero.states:2: state can't be nam"},
      {"<states>\n<stat name='X'/>\n<state name='Good'/></states>", "hero.states:2: stat has no place here"},
      {"<states>\n<state name='X' length='0'/><state name='Good'/></states>", "hero.states:2: a state needs"},
      {"<states><state name='Good'/>\n<rule to='Gone' when='end'/></states>",
       "hero.states:2: there is no state Gone"},
      {"<states><state name='Good'/>\n<rule to='Good' when='Stat=2'/></states>",
       "hero.states:2: Stat=2 is no"},
      {"<states><state name='Good'/>\n<rule to='Good'/></states>", "hero.states:2: a rule has to say when"},
      {"<states>\n<state/><state name='Good'/></states>", "hero.states:2: the state has no name"},
      {"<states><state name='Good'/>\n<state name='Good'/></states>", "hero.states:2: there is a state Good"},
      {"<states>\n<state name='Good' loop='1' speed='1e30'/></states>", "hero.states:2: a state needs"},
      {"<states><state name='Good'>\n<event call='Hti'/></state></states>", "hero.states:2: nobody has"},
      {"<states><state name='Good' loop='1'>\n<event at='5' call='Hit'/></state></states>",
       "hero.states:2: the event lies outside"},
      {"<states><state name='Good'/>\n<rule too='Good' when='end'/></states>",
       "hero.states:2: rule can't be"},
      {"<states><state name='Good'/>\n<include states='Gone'/></states>", "hero.states:2: there is no asset"},
      {"<states><state name='Good'>\n<variant/></state></states>",
       "hero.states:2: a variant has to say when"},
      {"<states><state name='Good'/><clip>\n<key Arm='9'/></clip></states>",
       "hero.states:2: key can't be Arm"},
  };
  for (const auto& [text, line] : cases) {
    SCOPED_TRACE(text);
    // Without this the lines of earlier cases would still be there, and exactly one line is
    // expected for each text.
    log.clear();
    Use(text);
    EXPECT_THAT(log, ElementsAre(testing::StartsWith(std::string(line))));
    animator->Play("Good");
    EXPECT_TRUE(animator->In("Good"));
  }
}

TEST_F(AnimatorTest, APlainClipPlaysWhenItIsShownAndEnds) {
  const auto number = Template(R"(<template><clip at="Damage" length="1">
      <key at="0"/><key at="0.5" position="0 40 0" scale="2 2 2"/><key at="1" position="0 60 0" alpha="0"/></clip>
      <widget at="Damage"/></template>)")
                          ->Copy();
  const auto object = number->Find("Damage");
  ClipPlayer& player = *object->Get<ClipPlayer>();
  EXPECT_TRUE(player.Playing());
  // Half of the way to the key at 0.5 gives half of 40 and a scale between 1 and 2. At 0.75
  // seconds the alpha is halfway from 1, which a key has when it names none, to 0.
  Frame(1, 0.25);
  EXPECT_FLOAT_EQ(object->LocalPosition().y, 20);
  EXPECT_FLOAT_EQ(object->LocalScale().x, 1.5f);
  Frame(1, 0.5);
  EXPECT_FLOAT_EQ(object->Get<Widget>()->Alpha(), 0.5f);
  Frame(1, 0.5);
  EXPECT_FALSE(player.Playing());
  EXPECT_FLOAT_EQ(object->LocalPosition().y, 60);
  // At its end the clip holds its last key; being shown again plays it from the first, so the
  // height is back at 0 before a frame has passed.
  number->SetActive(false);
  number->SetActive(true);
  EXPECT_TRUE(player.Playing());
  EXPECT_FLOAT_EQ(object->LocalPosition().y, 0);
}
