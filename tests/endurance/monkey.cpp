// Chooses what the monkey touches.
#include "endurance/monkey.h"

#include <fmt/ranges.h>

#include "engine/base/game_time.h"
#include "engine/drawing/camera.h"
#include "engine/host/device.h"
#include "engine/host/host.h"
#include "engine/host/input.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/widgets/interface_view.h"
#include "engine/widgets/joystick.h"
#include "engine/widgets/touch_area.h"
#include "practice/practice_server.h"
#include "practice/world/debug_commands.h"

namespace {

constexpr double frame = 0.1; // seconds, as on a slow phone; fewer frames also save time

class DeviceWithoutBrowser : public Device {
  void Open(const std::string&) override {}
};

// Posts the event without running a frame, so that callers can put several fingers into the same
// frame. They have to run the frames themselves.
void Finger(TouchPhase phase, Vec2 pixel, int number = 0) {
  PostInput(TouchEvent{number, phase, pixel});
}

Vec2 SizeOnScreen(const TouchArea& area) {
  // The two points lie one pixel apart on both axes, so this is the size of a pixel in the area's
  // own units. With 0.5 units in a pixel, a rectangle 100 units wide covers 200 pixels. The lower
  // bound below prevents a division by zero.
  const Vec2 unitsInPixel = glm::abs(area.PointAt({1, 1}) - area.PointAt({0, 0}));
  const Rect rect = area.LocalRect();
  return Vec2{rect.width, rect.height} / glm::max(unitsInPixel, 0.01f);
}

// Returns the middle of the joystick, unless something covers it.
std::optional<Vec2> FreeStick() {
  const Ref<Joystick> stick = FindInScene<Joystick>();
  if (!stick) return std::nullopt;
  const Ref<TouchArea> area = stick->Object().GetBelow<TouchArea>();
  return TouchArea::At(area->OnScreen()) == area ? std::optional(area->OnScreen()) : std::nullopt;
}

} // namespace

// Seeds the monkey's generator and the game's with the same number, so that a run can be repeated.
// The device and the answer to questions are global, so the destructor has to put them back.
Monkey::Monkey(practice::PracticeServer& server, std::uint32_t seed) : server(server), chance(seed) {
  SeedRandom(seed);
  SetDevice(std::make_unique<DeviceWithoutBrowser>());
  // While it is lost, the monkey takes the account that its caller has set, and so comes home with
  // a known hero. At other times, it picks any choice.
  SetAskPerson([this](const auto&, const auto& choices, const auto& answer) {
    answer(isLost ? account : chance() % choices.size());
  });
}

Monkey::~Monkey() {
  // The handler holds a pointer to this monkey, so it must not outlive it.
  SetAskPerson({});
  SetDevice(std::make_unique<Device>());
}

void Monkey::TapAt(Vec2 pixel) {
  Finger(TouchPhase::Began, pixel);
  RunFrame(frame);
  Finger(TouchPhase::Ended, pixel);
  RunFrame(frame);
}

// Runs one frame for each tenth of a second that has begun: 0.25 takes three frames. Zero or less
// runs none, which Romp makes use of.
void Monkey::Pass(double seconds) {
  for (; seconds > 0; seconds -= frame) RunFrame(frame);
}

Vec2 Monkey::AnyDirection() {
  const auto angle = static_cast<float>(Between(0, glm::two_pi<double>()));
  return {std::cos(angle), std::sin(angle)};
}

practice::WorldClient* Monkey::Client() const {
  // Takes the first client that plays, or null if there is none. Ask again after running frames,
  // since the connection may have broken by then.
  for (practice::WorldClient& client : server.world.Playing()) return &client;
  return nullptr;
}

// A backdrop can only be touched beside its window, and a row of a list may be half hidden. So other points
// than the middle are tried, too.
std::vector<Monkey::Target> Monkey::Targets() {
  // Fractions of the area's size, counted from its middle, which is tried first. The edge would be
  // at 0.5, so 0.45 stays just inside: on 200 by 100 pixels, the second point is 90 and 45 pixels
  // away from the middle.
  static constexpr Vec2 shares[] = {{0, 0}, {-0.45, 0.45}, {0.45, -0.45}, {0.45, 0.45}, {-0.45, -0.45}};
  const InterfaceView view;
  const Vec2 screen(ScreenSize());
  std::vector<Target> targets;
  std::map<std::string, int> namesakes;
  for (const Ref<TouchArea>& area : FindAllInScene<TouchArea>()) {
    const Vec2 middle = area->OnScreen(), size = SizeOnScreen(*area);
    for (const Vec2& share : shares) {
      const Vec2 pixel = glm::clamp(middle + share * size, screen * 0.01f, screen * 0.99f);
      if (view.AreaAt(pixel) != area) continue;
      const std::string path = area->Object().Path();
      // Counts just the widgets that can be reached, so the number of a row depends on what is
      // covered. The first keeps the plain path, the next one gets " #2".
      const int number = ++namesakes[path];
      targets.push_back({number == 1 ? path : fmt::format("{} #{}", path, number), pixel, area});
      break;
    }
  }
  return targets;
}

std::string Monkey::Sight() {
  std::string sight = fmt::format("{}{}", ActiveScene(), TouchesLocked() ? ", touches locked" : "");
  for (const Target& target : Targets()) sight += "\n  " + target.path;
  return sight;
}

std::string Monkey::Report() const {
  std::string report =
      fmt::format("Monkey: has seen {} things to touch, in {}", timesChosen.size(), fmt::join(scenes, " "));
  for (const auto& [path, times] : timesChosen) {
    if (times == 0) report += "\nMonkey: never touched " + path;
  }
  return report;
}

// Walks back from each untouched widget through the touches that came before it first appeared. If
// B appeared after A, and the untouched C after B, the result is A and B. A walk ends at the empty
// path, which stands for the start, or at a path that is in the set already, since the rest of its
// chain is there, too. The lookups find every path, because Choose enters it into firstSeenAfter
// before timesChosen.
std::set<std::string> Monkey::WaysToTheUntouched() const {
  std::set<std::string> ways;
  for (const auto& [path, times] : timesChosen) {
    if (times > 0) continue;
    for (auto way = firstSeenAfter.at(path); !way.empty() && ways.insert(way).second;)
      way = firstSeenAfter.at(way);
  }
  return ways;
}

// Prefers widgets that it has seldom touched, or that have led to new ones. While it is lost, it tries
// everything.
Monkey::Target Monkey::Choose() {
  const std::vector<Target> targets = Targets();
  // With nothing in reach, the middle of the screen is touched without being counted, so it
  // doesn't turn up in the report.
  if (targets.empty()) return {"nothing", Vec2(ScreenSize()) / 2.0f, {}};
  std::vector<double> weights;
  const auto ways = WaysToTheUntouched();
  for (const auto& [path, pixel, area] : targets) {
    firstSeenAfter.try_emplace(path, lastChosen);
    // An untouched widget weighs 1. After three touches it weighs 1/16, or 1/2 if it leads to
    // something untouched. Reading timesChosen also enters a new path with 0, from which Report
    // learns what was seen but never touched. While the monkey is lost, this line enters nothing.
    weights.push_back(isLost ? 1 : std::pow(1 + timesChosen[path], ways.contains(path) ? -0.5 : -2));
  }
  const Target& target = targets[std::discrete_distribution(weights.begin(), weights.end())(chance)];
  ++timesChosen[lastChosen = target.path];
  scenes.insert(ActiveScene());
  LogInformation("Monkey: {:.1f} s, {}: touches {}", RealTime(), ActiveScene(), target.path);
  return target;
}

void Monkey::Romp(double seconds) {
  // The numbers are weights with a sum of 196, so a plain tap is chosen about 61 percent of the
  // time.
  static constexpr std::pair<void (Monkey::*)(), int> habits[] = {
      {&Monkey::Tap, 120},       {&Monkey::TapTwice, 12},   {&Monkey::TapWithTwoFingers, 8},
      {&Monkey::TapAnywhere, 8}, {&Monkey::Drag, 8},        {&Monkey::PushStick, 10},
      {&Monkey::PressBack, 12},  {&Monkey::Idle, 6},        {&Monkey::LeaveTheApp, 1},
      {&Monkey::Hold, 5},        {&Monkey::MakeTrouble, 3}, {&Monkey::RunRandomDebugCommand, 3},
  };
  const auto weights = habits | std::views::values;
  std::discrete_distribution habit(weights.begin(), weights.end());
  bool wasAway = false;
  // The end moves closer just on a return to the town. A romp that starts there keeps its full
  // time until the monkey has been elsewhere.
  for (double end = RealTime() + seconds; RealTime() < end;) {
    // Leave the town soon, or the monkey would spend most of its time there.
    if (std::exchange(wasAway, ActiveScene() != town) && !wasAway) end = std::min(end, RealTime() + 5);
    (this->*habits[habit(chance)].first)();
    if (KeyboardOwner()) Type();
    // A third of these values are negative and run no frame, so the next habit follows at once.
    Pass(Between(-0.2, 0.4));
  }
}

void Monkey::Tap() {
  TapAt(Choose().pixel);
}

void Monkey::TapTwice() {
  const Vec2 pixel = Choose().pixel;
  LogInformation("Monkey: twice");
  TapAt(pixel);
  TapAt(pixel);
}

void Monkey::TapWithTwoFingers() {
  const Vec2 first = Choose().pixel, second = Choose().pixel;
  LogInformation("Monkey: both at once");
  for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
    Finger(phase, first, 0);
    Finger(phase, second, 1);
    RunFrame(frame);
  }
}

void Monkey::TapAnywhere() {
  const Vec2 pixel = Vec2(ScreenSize()) * Vec2{Between(0, 1), Between(0, 1)};
  const Ref<TouchArea> area = TouchArea::At(pixel);
  LogInformation("Monkey: taps {:.0f} {:.0f}, {}", pixel.x, pixel.y,
                 area ? area->Object().Path() : "the scene");
  TapAt(pixel);
}

void Monkey::Hold() {
  const Vec2 pixel = Choose().pixel;
  LogInformation("Monkey: holds it");
  Finger(TouchPhase::Began, pixel);
  Pass(Between(0.5, 3));
  Finger(TouchPhase::Ended, pixel);
  RunFrame(frame);
}

void Monkey::Drag() {
  Vec2 pixel = Choose().pixel;
  const Vec2 step = AnyDirection() * 80.0f;
  LogInformation("Monkey: drags it");
  Finger(TouchPhase::Began, pixel);
  for (int i = 0; i < 4; ++i) {
    RunFrame(frame);
    Finger(TouchPhase::Moved, pixel += step);
  }
  Finger(OneOf(std::array{TouchPhase::Ended, TouchPhase::Canceled}), pixel);
  Pass(2 * frame);
}

void Monkey::PushStick() {
  const auto middle = FreeStick();
  if (!middle) return;
  // Differs from the 0 that Tap uses, so that a widget can be tapped while the stick is still
  // held.
  constexpr int thumb = 2;
  const Vec2 pulled = *middle + AnyDirection() * 80.0f;
  LogInformation("Monkey: pushes the stick");
  Finger(TouchPhase::Began, *middle, thumb);
  Finger(TouchPhase::Moved, pulled, thumb);
  Pass(Between(0.2, 3));
  if (chance() % 2) Tap();
  Finger(TouchPhase::Ended, pulled, thumb);
  RunFrame(frame);
}

// Compares positions on the server, so a hero who moves just on the screen doesn't count. The
// connection may break during these 1.5 seconds, so the client is asked for anew at the end, while
// the shared pointer keeps the player alive.
bool Monkey::Walks() {
  const auto middle = FreeStick();
  if (!middle || !Client() || !Client()->place) return false;
  const std::shared_ptr<practice::Player> player = Client()->player;
  const vector2 before = player->location.position;
  const Vec2 pulled = *middle + AnyDirection() * 80.0f;
  Finger(TouchPhase::Began, *middle);
  Finger(TouchPhase::Moved, pulled);
  Pass(1);
  Finger(TouchPhase::Ended, pulled);
  Pass(0.5);
  return practice::Distance(before, player->location.position) > 1 && Client() && Client()->place &&
         FreeStick();
}

void Monkey::PressBack() {
  LogInformation("Monkey: presses the back key");
  for (const bool down : {true, false}) PostInput(KeyEvent{Key::Escape, down});
  RunFrame(frame);
}

void Monkey::Type() {
  static constexpr std::string_view odd[] = {"",       " ",        "0",     "99999999999",
                                             "원숭이", "[b]{0}%s", "a@b.c", "Veteran"};
  const std::string text = chance() % 2 ? std::string(OneOf(odd)) : fmt::format("Ape{}", chance() % 1000);
  LogInformation("Monkey: types \"{}\"", text);
  PostInput(TextEvent{text});
  for (const bool down : {true, false}) PostInput(KeyEvent{Key::Return, down});
  RunFrame(frame);
}

void Monkey::Idle() {
  Pass(Between(1, 6));
}

void Monkey::LeaveTheApp() {
  LogInformation("Monkey: leaves the app for a moment");
  for (const bool paused : {true, false}) PostInput(PauseEvent{paused});
  RunFrame(frame);
}

void Monkey::MakeTrouble() {
  using enum practice::Fault::Kind;
  if (!makesTrouble) return;
  // Repeated entries raise the odds: late comes up 3 times in 14, cut once. The services below
  // work likewise, with the world at 4 in 6.
  static constexpr std::array kinds{late,    late,    late,    denied,  denied,  denied,  cut,
                                    dropped, refused, missing, missing, garbled, garbled, silent};
  const std::array<practice::ServicePorts*, 6> services{&server.world, &server.world,  &server.world,
                                                        &server.world, &server.signIn, &server.chat};
  const practice::Fault fault{.kind = OneOf(kinds), .seconds = Between(0.5, 12)};
  LogInformation("Monkey: asks for {}, {:.1f} s", NameOf(fault.kind), fault.seconds);
  OneOf(services)->Misbehave(fault);
  Tap();
}

// Lets the server send messages without a request.
void Monkey::RunRandomDebugCommand() {
  std::vector<std::string> names;
  for (const auto name : std::views::split(practice::DebugCommandNames(), std::string_view(", ")))
    names.emplace_back(name.begin(), name.end());
  const std::string& command = OneOf(names);
  LogInformation("Monkey: hears {}", command);
  practice::RunDebugCommand(server.world, command);
}
