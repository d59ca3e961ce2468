/*
 * Plays written steps against the showroom and checks their effect on widgets, keys and touches. A
 * test writes its steps to a file in a temporary folder, reads them back with ReadSteps and hands
 * them to StepPlayer, which works them off while frames pass. Begin only starts this, so that a
 * test can look at the state midway; Finish runs frames until the client quits, and Play does
 * both. The showroom's news label tells most tests what a step has done.
 */
#include "app/developer/step_player.h"

#include <fstream>

#include "engine/base/date.h"
#include "engine/drawing/camera.h"
#include "engine/host/application.h"
#include "engine/widgets/joystick.h"
#include "engine/widgets/label.h"
#include "engine/widgets/touch_area.h"
#include "kit/headless_game.h"
#include "kit/temporary_folder.h"

namespace {

class StepPlayerTest : public HeadlessGame {
 public:
  StepPlayerTest() { LoadScene("Showroom"); }

  void Begin(std::string_view steps) const {
    // The quit step of an earlier run leaves this true, and Finish would then stop before its
    // first frame.
    applicationQuits = false;
    // The added quit ends each run. The temporary stream closes at the end of the statement, so
    // the file is complete before it is read.
    std::ofstream(folder.path / "steps") << steps << "\nquit";
    StepPlayer::Begin(ReadSteps(folder.path / "steps").value(), {&Look});
  }
  static void Finish() {
    // The limit turns steps that hang into a failed check instead of an endless loop.
    for (int i = 0; i < 300 && !applicationQuits; ++i) Frame();
    EXPECT_TRUE(applicationQuits);
  }
  void Play(std::string_view steps) const {
    Begin(steps);
    Finish();
  }
  static std::string TextOf(std::string_view path) { return FindObject(path)->Get<Label>()->Text(); }

  TemporaryFolder folder;
};

} // namespace

TEST_F(StepPlayerTest, UsesEachWidgetOfTheShowroom) {
  Play("# The window opens with a tween.\n\nwait scene Showroom\nwait Window");
  Wait(0.5);
  // The cases share one scene and run in order. The volume must be at 70% before a later case
  // replaces that text and waits until it is gone. In the first case the backspace removes the x,
  // so that the name ends in 미라.
  const struct {
    std::string_view steps, label, text;
  } cases[] = {
      {"tap Window/Name\ntype Mira 미라x\nkey backspace\nkey return", "UI/News/Label", "Welcome, Mira 미라!"},
      {"tap Tab2", "UI/News/Label", "The tab is 지도"},
      {"tap Sort\ntap Sort/List/Date\nwait no Sort/List", "UI/News/Label", "Sorted by Date"},
      {"drag Volume 66 0", "UI/Window/VolumeText", "70%"},
      {"drag Row3 0 200\ntap Row6", "UI/News/Label", "You chose Leather boots 장화"},
      {"call VolumeText SetText Some news\nwait text me ne\nwait no text 70%", "UI/Window/VolumeText",
       "Some news"},
      {"tap text Cancel 취소", "UI/News/Label", "Nothing happened."},
      {"tap Slot2", "UI/News/Label", "You used Slot2"},
      {"tap Greet", "UI/Tags/Knight", "Hello! 안녕!\n[FFD36A]Lv.32[-] 용감한기사"}, // by an event of his clip
  };
  for (const auto& [steps, label, text] : cases) {
    Play(steps);
    EXPECT_EQ(TextOf(label), text) << steps;
  }

  const auto file = folder.path / "showroom.png";
  Play("picture " + file.string());
  EXPECT_FALSE(StepPlayer::HasFailed());
  EXPECT_THAT(log, testing::IsEmpty());
  const Bitmap picture = LoadBitmap(file).value();
  // Each pixel holds red, green and blue at 0, 1 and 2. The margins of 30 and 60 ask only for a
  // clear tint, not for an exact color.
  const std::uint8_t* grass = picture.At(300, 690);
  const std::uint8_t* button = picture.At(1060, 655); // blue
  EXPECT_GT(grass[1], grass[2] + 30);
  EXPECT_GT(button[2], button[0] + 60);
}

// One key step may name several keys. They are down in the same frame, and are released by the end
// of the run.
TEST_F(StepPlayerTest, HoldsKeysTogether) {
  Begin("key shift f12 pad0");
  Frame();
  EXPECT_TRUE(KeyHeld(Key::LeftShift) && KeyPressed(Key::F12) && KeyPressed(Key::Keypad0));
  Finish();
  EXPECT_FALSE(KeyHeld(Key::LeftShift));
}

TEST_F(StepPlayerTest, HoldsForSoLong) {
  Wait(0.5);
  const Ref<Joystick> stick = FindInScene<Joystick>();
  const std::pair<std::string_view, std::function<bool()>> cases[] = {
      {"hold 0.5 key w", [] { return KeyAxes() == Vec2(0, 1); }},
      {"hold 0.5 stick -1 0", [&] { return stick->Direction().x < -0.99f; }},
      {"hold 0.5 Cancel", [] { return !Touches().empty(); }},
  };
  for (const auto& [step, isHeld] : cases) {
    Begin(step);
    // Looks shortly before and after the 0.5 seconds are over: at 0.45 the input must still be
    // held, at 0.65 it must be gone.
    Wait(0.45);
    EXPECT_TRUE(isHeld()) << step;
    Wait(0.2);
    EXPECT_FALSE(isHeld()) << step;
  }
}

TEST_F(StepPlayerTest, TapsAUnitWhereItIsSeen) {
  Frame();
  // Without the interface no widget can lie over the wolf and take the tap.
  FindObject("UI")->SetActive(false);
  NewObject("Wolf").SetPosition(Camera::Main()->FromScreen({300, 200, 10}));
  Begin("tap unit Wolf");
  ASSERT_TRUE(InTime([] { return !Touches().empty(); }));
  EXPECT_NEAR(Touches()[0].position.x, 300, 30);
  // Screen heights grow upwards, and the wolf's position projects to 200, so a tap on its body
  // lies higher.
  EXPECT_GT(Touches()[0].position.y, 200); // above the wolf's feet
}

TEST_F(StepPlayerTest, GivesUpByTheClockOfTheFrames) {
  const DateTime start = LocalNow();
  Play("patience 2\nwait text Never");
  ExpectError("steps:2: step \"wait text Never\": it isn't shown");
  EXPECT_NEAR(RealTime(), 2, 0.1);
  EXPECT_EQ(std::chrono::round<std::chrono::seconds>(LocalNow() - start).count(), 2);
}

// After the steps of the file, a partner supplies further ones through hear and gets the answers
// through say. A step that fails here is answered and the next one follows, so HasFailed stays
// false. After quit no more is asked for: "tap Never" is left in the queue.
TEST_F(StepPlayerTest, AnswersEachStepOfAProgram) {
  std::deque<std::string> steps{"",           "patience 0.1", "tap Nowhere", "look Nowhere",
                                "tap Cancel", "quit",         "tap Never"};
  std::vector<std::string> answers;
  const auto hear = [&]() -> std::optional<std::string> {
    std::string next = steps.front();
    steps.pop_front();
    return next;
  };
  const auto say = [&](std::string_view answer) { answers.emplace_back(answer); };
  applicationQuits = false;
  StepPlayer::Begin({{"file", "wait Window"}}, {.look = &Look, .partner = StepPlayer::Partner{hear, say}});
  Finish();
  EXPECT_THAT(answers, testing::ElementsAre("ok", "ok", testing::StartsWith("failed: "),
                                            testing::HasSubstr("Nowhere isn't shown"), "ok", "ok", "ok"));
  EXPECT_EQ(steps.size(), 1u);
  EXPECT_FALSE(StepPlayer::HasFailed());
  EXPECT_EQ(TextOf("UI/News/Label"), "Nothing happened.");
}

TEST_F(StepPlayerTest, FailsWhenTheClientEndsBeforeItsSteps) {
  Begin("wait 1\ntap Cancel");
  // The client is told to quit while the first step still waits, so the steps left over count as a
  // failure.
  PostInput(QuitEvent{});
  Frame();
  EXPECT_TRUE(StepPlayer::HasFailed());
}

TEST_F(StepPlayerTest, IncludesOtherFilesButNotItself) {
  // The file is included by its bare name, from the folder of the steps that include it.
  std::ofstream(folder.path / "news") << "call UI/News/Label SetText Included";
  Play("include news");
  EXPECT_EQ(TextOf("UI/News/Label"), "Included");
  std::ofstream(folder.path / "ring") << "include ring";
  EXPECT_FALSE(ReadSteps(folder.path / "ring"));
  ExpectError("include themselves");
}

// The tap has to wait for the lock to end instead of getting lost or failing.
TEST_F(StepPlayerTest, WaitsWhileTouchesAreLocked) {
  LockTouches(true);
  Begin("tap Cancel");
  Wait(1);
  LockTouches(false);
  Finish();
  EXPECT_EQ(TextOf("UI/News/Label"), "Nothing happened.");
}

TEST_F(StepPlayerTest, AStepThatCanNotBeDoneEndsTheClientWithAFault) {
  ExpectError("can't save the picture");
  Wait(0.5);
  for (const std::string step : {"jump", "key tab", "drag Volume far", "hold long Cancel",
                                 "call Cancel Explode", "picture /nowhere/a.png"}) {
    // The tap after the bad step would change the news label. The label must stay as it is, which
    // shows that the run ended at the fault.
    Play(step + "\ntap Cancel");
    Frame(3);
    EXPECT_TRUE(StepPlayer::HasFailed()) << step;
    EXPECT_TRUE(Logged("step \"" + step + "\": ")) << step;
    EXPECT_NE(TextOf("UI/News/Label"), "Nothing happened.") << step;
  }
  EXPECT_FALSE(ReadSteps(folder.path / "missing"));
  ExpectError("the steps can't be read");
}
