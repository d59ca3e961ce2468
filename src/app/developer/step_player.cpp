/*
 * Plays steps one after another by sending the client the touches, keys and texts a person would
 * make. Begin puts a player into the scene and starts Play, which hands each step to Do; Do finds
 * the method for the first word and waits for it. The methods return no result: they leave the
 * reason of a failure in fault, which Play or Obey reads after the step. Play ends the client at
 * the first fault, while Obey, which follows if there is a partner, reports it and goes on.
 */
#include "app/developer/step_player.h"

#include <poll.h>
#include <unistd.h>

#include <iostream>
#include <map>

#include "app/developer/look_check.h"
#include "engine/base/error_watch.h"
#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/host/application.h"
#include "engine/host/input.h"
#include "engine/scene/scene.h"
#include "engine/widgets/joystick.h"
#include "engine/widgets/key_listener.h"
#include "engine/widgets/tap_guard.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"

COMPONENT(StepPlayer);

namespace {

bool hasFailed = false;
std::size_t stepsLeft = 0; // number of steps before the next "quit"

// Returns true and removes the word if the text begins with it.
bool Take(std::string& text, std::string_view word) {
  // The space after the word is required: "text IDS_Yes" leaves "IDS_Yes", but "text" alone and
  // "textbox" stay as they are.
  if (!text.starts_with(fmt::format("{} ", word))) return false;
  TakeWord(text);
  return true;
}

// Where the finger goes down, or why it can't.
struct Aim {
  Vec2 pixel{0};
  std::string problem{};
};

Aim AimAtUnit(std::string_view path) {
  constexpr Vec3 chest{0, 0.8f, 0};
  const Ref<SceneObject> unit = FindShown(path);
  if (!unit || !Camera::Main()) return {.problem = "it isn't shown"};
  const Vec3 seen = Camera::Main()->ToScreen(unit->ToWorld(chest));
  const Vec2 pixel(seen), screen(ScreenSize());
  // Points behind the camera have a negative z. They are refused separately, because their pixel
  // can still lie on the screen.
  if (seen.z < 0 || !Rect{0, 0, screen.x, screen.y}.Contains(pixel)) return {.problem = "it is out of sight"};
  const Ref<TouchArea> front = TouchArea::At(pixel);
  return {pixel, front ? front->Object().Path() + " lies over it" : ""};
}

Aim AimAt(std::string target) {
  if (TouchesLocked()) return {.problem = "touches are locked"};
  if (Take(target, "unit")) return AimAtUnit(target);
  if (Take(target, "pixel")) {
    Vec2 seen;
    if (!ReadNumbers(target, std::span(&seen.x, 2))) return {.problem = "it should be two numbers"};
    // Steps count y from the top, but touches count it from the bottom: on a screen 720 high, "640
    // 100" becomes 640, 620.
    return {{seen.x, static_cast<float>(ScreenSize().y) - seen.y}};
  }
  if (Take(target, "text")) {
    if (const auto pixel = FindText(target, true)) return {*pixel};
    return {.problem = FindText(target) ? "nothing takes touches there" : "no label shows it"};
  }
  const TapTarget widget(target);
  return {widget.pixel, widget.problem};
}

Value ArgumentOf(const std::string& text) {
  if (text.empty()) return {};
  if (text == "true" || text == "false") return text == "true";
  float number = 0;
  if (!ReadNumbers(text, std::span(&number, 1))) return text;
  // "12" becomes an integer and "12.5" a float, so a whole number needs a point to reach an
  // operation as a float.
  return text.find('.') == std::string::npos ? Value(std::atoi(text.c_str())) : Value(number);
}

} // namespace

void StepPlayer::Describe(Kind<StepPlayer>&) {}

bool StepPlayer::HasFailed() {
  return hasFailed || (applicationQuits && stepsLeft > 0);
}

void StepPlayer::Begin(std::vector<Step> steps, Setup setup) {
  hasFailed = false;
  TapGuard::isOn = false;
  SceneObject& object = NewObject("StepPlayer");
  // The steps go on through changes of the scene, so the object that runs them has to stay.
  object.SurviveSceneChanges();
  StepPlayer& player = object.Add<StepPlayer>();
  player.setup = std::move(setup);
  player.StartRoutine(player.Play(std::move(steps)));
}

Routine StepPlayer::Play(std::vector<Step> steps) {
  // Without a "quit", find returns the end and all steps count. For "wait 2", "tap Shop", "quit"
  // this is 2. The loop counts down before each step, so the last step before "quit" may end the
  // client without a failure.
  stepsLeft = std::ranges::find(steps, "quit", &Step::text) - steps.begin();
  for (const Step& next : steps) {
    if (stepsLeft > 0) --stepsLeft;
    co_await Do(next);
    if (applicationQuits) co_return;
    if (fault.empty()) continue;
    // Logged before the picture is saved, because SavePicture can replace the fault with its own.
    LogError("{}: step \"{}\": {}", step.place, step.text, fault);
    hasFailed = true;
    // Save a picture of the screen, because it usually shows why the step failed.
    if (!setup.pictures.empty()) co_await SavePicture("failed");
    applicationQuits = true;
    co_return;
  }
  if (setup.partner) co_await Obey(*setup.partner);
}

StepPlayer::Partner StepPlayer::AtStandardInput(bool gameGoesOn) {
  // No buffer, because hasSpoken doesn't see lines that are already in it.
  std::setvbuf(stdin, nullptr, _IONBF, 0);
  const auto hear = [] {
    std::string line;
    return std::getline(std::cin, line) ? std::optional(line) : std::nullopt;
  };
  const auto hasSpoken = [] {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    // The time limit 0 makes poll return at once. Any result but 0 counts, so the end of the input
    // also wakes Obey, whose hear then returns nullopt.
    return poll(&input, 1, 0) != 0;
  };
  return {hear, [](std::string_view line) { std::cout << line << std::endl; },
          gameGoesOn ? std::function<bool()>(hasSpoken) : nullptr};
}

Routine StepPlayer::Obey(Partner partner) {
  while (!applicationQuits) {
    if (partner.hasSpoken) co_await Until(partner.hasSpoken);
    const auto line = partner.hear();
    if (!line) break;
    const ErrorWatch watch;
    const auto steps = StepsOf("standard input", *line);
    fault = steps ? "" : "its file can't be played";
    // One line can include a file with many steps; the first fault skips the rest. An empty line
    // or a comment has no steps and is answered with "ok".
    for (std::size_t i = 0; steps && i < steps->size() && fault.empty(); ++i) co_await Do((*steps)[i]);
    for (const std::string& complaint : watch.Complaints()) partner.say(complaint);
    partner.say(fault.empty() ? "ok" : "failed: " + fault);
  }
  applicationQuits = true;
}

Routine StepPlayer::Do(Step next) {
  static const std::map<std::string, Routine (StepPlayer::*)(std::string), std::less<>> known{
      {"wait", &StepPlayer::WaitFor},    {"tap", &StepPlayer::Tap},
      {"drag", &StepPlayer::Drag},       {"hold", &StepPlayer::Hold},
      {"type", &StepPlayer::Type},       {"key", &StepPlayer::Strike},
      {"call", &StepPlayer::Call},       {"debug", &StepPlayer::RunDebugCommand},
      {"look", &StepPlayer::CheckLooks}, {"picture", &StepPlayer::SavePicture},
      {"expect", &StepPlayer::Expect},   {"patience", &StepPlayer::SetPatience},
      {"quit", &StepPlayer::Quit},
  };
  step = std::move(next);
  fault.clear();
  std::string rest = step.text;
  const std::string word = TakeWord(rest);
  if (const auto found = known.find(word); found != known.end()) {
    co_await (this->*found->second)(rest);
  } else if (word != "start") {
    Fail("there is no such step");
  }
}

void StepPlayer::Fail(std::string_view why) {
  fault = why;
}

bool StepPlayer::Read(std::string_view text, std::span<float> numbers) {
  if (!ReadNumbers(text, numbers)) Fail(fmt::format("\"{}\" should be {} number(s)", text, numbers.size()));
  return fault.empty();
}

Wait StepPlayer::Patiently(std::function<std::string()> problem) {
  // The limit is fixed here: with a patience of 30, a wait that begins at 12 fails after 42. The
  // problem is asked before the clock, so a condition that is met late still counts. The wait ends
  // on success and on failure, and only fault tells the caller which it was.
  return Until([this, problem = std::move(problem), due = RealTime() + patience] {
    const std::string why = problem();
    if (!why.empty() && RealTime() > due) Fail(why);
    return why.empty() || !fault.empty();
  });
}

Routine StepPlayer::WaitFor(std::string what) {
  if (float seconds = 0; ReadNumbers(what, std::span(&seconds, 1))) {
    co_await RealSeconds(seconds);
  } else if (Take(what, "scene")) {
    co_await Patiently([&] { return ActiveScene() == what ? "" : "the scene is " + ActiveScene(); });
  } else {
    // "no text Welcome" sets isWanted to false, then isText to true, and leaves "Welcome". The
    // order matters, because Take looks only at the front.
    const bool isWanted = !Take(what, "no"), isText = Take(what, "text");
    co_await Patiently([&] {
      const bool isShown = isText ? FindText(what) || IsOnCoveredTag(what) : FindShown(what) != nullptr;
      return isShown == isWanted ? "" : isShown ? "it is still shown" : "it isn't shown";
    });
  }
}

Routine StepPlayer::Tap(std::string target) {
  return Press(std::move(target), 0);
}

Routine StepPlayer::Hold(std::string target) {
  float seconds = 0;
  if (!Read(TakeWord(target), std::span(&seconds, 1))) co_return;
  if (Take(target, "key")) {
    co_await HoldKeys(target, seconds);
  } else if (Take(target, "stick")) {
    co_await HoldStick(target, seconds);
  } else {
    co_await Press(target, seconds);
  }
}

Routine StepPlayer::Press(std::string target, float seconds) {
  co_await Patiently([&] { return AimAt(target).problem; });
  if (!fault.empty()) co_return;
  // Aimed again, because the wait hands back no pixel. The finger later goes up at this same
  // pixel, even if the target has moved by then.
  const Vec2 pixel = AimAt(target).pixel;
  PostInput(TouchEvent{0, TouchPhase::Began, pixel});
  co_await RealSeconds(seconds);
  PostInput(TouchEvent{0, TouchPhase::Ended, pixel});
  co_await NextFrame();
}

Routine StepPlayer::HoldStick(std::string direction, float seconds) {
  Vec2 way;
  if (!Read(direction, std::span(&way.x, 2))) co_return;
  co_await Patiently([] {
    const Ref<Joystick> stick = FindInScene<Joystick>();
    return stick ? AimAt(stick->Object().Path()).problem : "no stick is shown";
  });
  if (!fault.empty()) co_return;
  const Ref<Joystick> stick = FindInScene<Joystick>();
  const Vec2 middle = AimAt(stick->Object().Path()).pixel;
  // A full pull is the radius, which is in units of the interface: with a radius of 60 and 0.5
  // units per pixel, "0 1" moves the finger 120 pixels up.
  const Vec2 pulled = middle + way * stick->radius / UnitsPerPixel();
  PostInput(TouchEvent{0, TouchPhase::Began, middle});
  PostInput(TouchEvent{0, TouchPhase::Moved, pulled});
  co_await NextFrame();
  co_await RealSeconds(seconds);
  PostInput(TouchEvent{0, TouchPhase::Ended, pulled});
  co_await NextFrame();
}

Routine StepPlayer::Drag(std::string pathAndWay) {
  constexpr int moves = 12;
  std::string way = pathAndWay;
  // The path is one word, so the forms "unit", "text" and "pixel" of AimAt can't be used here.
  const std::string path = TakeWord(way);
  Vec2 units;
  if (!Read(way, std::span(&units.x, 2))) co_return;
  co_await Patiently([&] { return AimAt(path).problem; });
  if (!fault.empty()) co_return;
  const Vec2 start = AimAt(path).pixel, whole = units / UnitsPerPixel();
  PostInput(TouchEvent{0, TouchPhase::Began, start});
  // The finger moves by a twelfth in each frame: of 240 pixels, 60 are done at the third move. The
  // last move reaches the end, so the finger goes up without a jump.
  for (int i = 1; i <= moves; ++i) {
    co_await NextFrame();
    PostInput(
        TouchEvent{0, TouchPhase::Moved, start + whole * static_cast<float>(i) / static_cast<float>(moves)});
  }
  PostInput(TouchEvent{0, TouchPhase::Ended, start + whole});
  co_await NextFrame();
  co_await NextFrame();
}

Routine StepPlayer::Type(std::string text) {
  co_await Patiently([] { return KeyboardOwner() ? "" : "no input has the keyboard"; });
  PostInput(TextEvent{Spelled(text)});
  co_await NextFrame();
}

Routine StepPlayer::Strike(std::string names) {
  return HoldKeys(std::move(names), 0);
}

Routine StepPlayer::HoldKeys(std::string names, float seconds) {
  std::vector<Key> keys;
  // The names are all looked up before the first key goes down, so an unknown name can't leave a
  // key held.
  do {
    const auto key = KeyNamed(TakeWord(names));
    if (!key) {
      Fail("there is no such key");
      co_return;
    }
    keys.push_back(*key);
  } while (!names.empty());
  // All keys go down before one goes up, so "shift f1" presses f1 while shift is held.
  for (const Key key : keys) PostInput(KeyEvent{key, true});
  co_await RealSeconds(seconds);
  for (const Key key : keys) PostInput(KeyEvent{key, false});
  co_await NextFrame();
}

Routine StepPlayer::Call(std::string rest) {
  const std::string path = TakeWord(rest), operation = TakeWord(rest);
  co_await Patiently([&] { return FindShown(path) ? "" : "it isn't shown"; });
  if (!fault.empty()) co_return;
  // The argument is the whole rest of the line, so a text may contain spaces.
  if (!FindShown(path)->Send(operation, ArgumentOf(rest))) Fail("it has no such operation");
  co_await NextFrame();
}

Routine StepPlayer::RunDebugCommand(std::string name) {
  if (!setup.runDebugCommand || !setup.runDebugCommand(name)) Fail("the server has no such debug command");
  co_return;
}

Routine StepPlayer::CheckLooks(std::string window) {
  std::set<std::string> known;
  for (const Viewing::Way& way : Viewing::ways) {
    const Viewing viewing(way);
    co_await NextFrame();
    co_await EndOfFrame();
    for (const std::string& problem : LookProblems(window)) {
      // A fault seen in several ways is logged once, with the first of them. Fail would keep just
      // one reason, so the faults are logged one by one instead.
      if (known.insert(problem).second) LogError("{}: {} ({})", step.place, problem, way.name);
    }
  }
  // The last Viewing is gone now; these frames let the widgets return to the former screen before
  // the next step.
  co_await NextFrame();
  co_await NextFrame();
}

Routine StepPlayer::SavePicture(std::string name) {
  // Wait until the interface shows the effect of the steps before.
  co_await EndOfFrame();
  std::error_code ignored; // if the folder can't be created, SaveBitmap fails below
  std::filesystem::create_directories(setup.pictures, ignored);
  // A picture needs look to be set, because calling an empty std::function throws.
  const Bitmap picture = setup.look();
  if (picture.pixels.empty()) {
    Fail("nothing can be drawn on this machine");
  } else if (!SaveBitmap(picture, setup.pictures / (name.ends_with(".png") ? name : name + ".png"))) {
    Fail("the picture can't be saved");
  }
}

Routine StepPlayer::Expect(std::string error) {
  if (Take(error, "error")) {
    ErrorWatch::Expect(error);
  } else {
    Fail("only an error can be expected");
  }
  co_return;
}

Routine StepPlayer::SetPatience(std::string seconds) {
  // Patiently reads this field as each wait begins, so the new value holds for the steps that
  // follow.
  Read(seconds, std::span(&patience, 1));
  co_return;
}

Routine StepPlayer::Quit(std::string) {
  applicationQuits = true;
  co_return;
}
