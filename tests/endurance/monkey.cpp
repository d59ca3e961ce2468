#include "endurance/monkey.h"

#include "engine/base/game_time.h"
#include "engine/drawing/camera.h"
#include "engine/host/device.h"
#include "engine/host/host.h"
#include "engine/host/input.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/widgets/interface_view.h"
#include "engine/widgets/joystick.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "practice/practice_server.h"
#include "practice/world/travel.h"
#include "ui/hub/support_manager.h"
#include "world/town/world_map_lobby.h"

namespace {

constexpr double frame = 0.1; // of a slow phone, which is cheap too
constexpr std::int32_t townRegion = 2100;
constexpr std::string_view town = "Level_ComLobby_A";

class DeviceWithoutBrowser : public Device {
  void Open(const std::string&) override {}
};

void Finger(TouchPhase phase, Vec2 pixel, int number = 0) {
  PostInput(TouchEvent{number, phase, pixel});
}

void TapAt(Vec2 pixel) {
  Finger(TouchPhase::Began, pixel);
  RunFrame(frame);
  Finger(TouchPhase::Ended, pixel);
  RunFrame(frame);
}

// Its middle, unless something lies over it.
std::optional<Vec2> FreeStick() {
  const Ref<Joystick> stick = FindInScene<Joystick>();
  if (!stick) return std::nullopt;
  const Ref<TouchArea> area = stick->Object().GetBelow<TouchArea>();
  return TouchArea::At(area->OnScreen()) == area ? std::optional(area->OnScreen()) : std::nullopt;
}

} // namespace

Monkey::Monkey(practice::PracticeServer& server, std::uint32_t seed) : server(server), chance(seed) {
  SeedRandom(seed);
  SetDevice(std::make_unique<DeviceWithoutBrowser>());
  SetAskPerson(
      [this](const auto&, const auto& choices, const auto& answer) { answer(chance() % choices.size()); });
}

Monkey::~Monkey() {
  SetAskPerson({});
  SetDevice(std::make_unique<Device>());
}

void Monkey::Pass(double seconds) {
  for (; seconds > 0; seconds -= frame) RunFrame(frame);
}

Vec2 Monkey::AnyDirection() {
  const auto angle = static_cast<float>(Between(0, glm::two_pi<double>()));
  return {std::cos(angle), std::sin(angle)};
}

practice::WorldGuest* Monkey::Guest() const {
  for (practice::WorldGuest& guest : server.world.Playing()) return &guest;
  return nullptr;
}

std::vector<Monkey::Target> Monkey::Targets() {
  const InterfaceView view;
  const Vec2 screen(ScreenSize());
  std::vector<Target> targets;
  for (const Ref<TouchArea>& area : FindAllInScene<TouchArea>()) {
    // A backdrop is free only beside its window.
    for (const Vec2& pixel : {area->OnScreen(), screen * 0.02f}) {
      if (!Rect{0, 0, screen.x, screen.y}.Contains(pixel) || view.AreaAt(pixel) != area) continue;
      targets.push_back({area->Object().Path(), pixel});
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

// It is curious: what it has seldom touched comes first.
Monkey::Target Monkey::Choose() {
  const std::vector<Target> targets = Targets();
  if (targets.empty()) return {"nothing", Vec2(ScreenSize()) / 2.0f};
  std::vector<double> weights;
  for (const Target& target : targets) weights.push_back(std::pow(1 + timesChosen[target.path], -2));
  const Target& target = targets[std::discrete_distribution(weights.begin(), weights.end())(chance)];
  ++timesChosen[target.path];
  LogInformation("Monkey: {:.1f} s, {}: touches {}", RealTime(), ActiveScene(), target.path);
  return target;
}

void Monkey::Romp(double seconds) {
  static constexpr std::pair<void (Monkey::*)(), int> habits[] = {
      {&Monkey::Tap, 120},       {&Monkey::TapTwice, 12}, {&Monkey::TapWithTwoFingers, 8},
      {&Monkey::TapAnywhere, 8}, {&Monkey::Drag, 8},      {&Monkey::PushStick, 10},
      {&Monkey::PressBack, 12},  {&Monkey::Idle, 6},      {&Monkey::LeaveTheApp, 1},
      {&Monkey::MakeTrouble, 3},
  };
  const auto weights = habits | std::views::values;
  std::discrete_distribution habit(weights.begin(), weights.end());
  bool wasAway = false;
  for (double end = RealTime() + seconds; RealTime() < end;) {
    // Or most of its life would pass in the town.
    if (std::exchange(wasAway, ActiveScene() != town) && !wasAway) end = std::min(end, RealTime() + 5);
    (this->*habits[habit(chance)].first)();
    if (KeyboardOwner()) Type();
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
  static constexpr std::array kinds{late, late, late, denied, denied, denied, cut, dropped, refused};
  const std::array<practice::Door*, 6> doors{&server.world, &server.world,  &server.world,
                                             &server.world, &server.signIn, &server.chat};
  const practice::Fault fault{.kind = OneOf(kinds), .seconds = Between(0.5, 12)};
  LogInformation("Monkey: asks for {}, {:.1f} s", NameOf(fault.kind), fault.seconds);
  OneOf(doors)->Misbehave(fault);
  Tap();
}

// Chance alone would seldom hit the few messages on which a change of scene hangs.
void Monkey::LayAmbush() {
  static constexpr std::string_view requests[] = {"LOBBY_CM_ACCOUNT_CHECKIN",     "FIELD_CM_ACCOUNT_CHECKIN",
                                                  "CM_ACCOUNT_CHECKIN_WEBLOBBY",  "CM_DUNGEON_LEAVE",
                                                  "FIELD_CM_ZONE_ALLINFO_RELOAD", "LOBBY_CM_LOBBYINFO",
                                                  "CM_ACCOUNT_CHARACTER_SELECT",  "CM_HERO_CHARACTER_LIST",
                                                  "FIELD_CM_HERO_RESURRECTION",   "CM_DUNGEON_RESURRECTION"};
  static constexpr std::string_view answers[] = {"LOBBY_SM_SERVER_READY", "LOBBY_SM_REGION_WARP",
                                                 "FIELD_SM_REGION_WARP", "SM_MAP_DUNGEON_ENTER",
                                                 "SM_MAP_WEB_ENTER"};
  using enum practice::Fault::Kind;
  const auto kind = OneOf(std::array{late, denied, cut});
  const auto lay = [&](std::string name) {
    if (const auto side = name.find("CM_"); kind != denied && side != name.npos) name[side] = 'S';
    LogInformation("Monkey: the next {} will be {}", name, NameOf(kind));
    server.world.Misbehave({kind, name, Between(0.5, 15)});
  };
  if (kind != denied && chance() % 3 == 0) return lay(std::string(OneOf(answers)));
  if (chance() % 2) return lay(std::string(OneOf(requests)));
  const auto step = OneOf(std::array{"BASIC_INFO", "GAME_START", "GAME_FINISH"});
  for (const auto content : {"GROW", "COMBAT", "ENDLESS", "MEMORY", "WEEK"})
    lay(fmt::format("CM_{}_{}", step, content));
}

void Monkey::SetOut() {
  if (chance() % 3) LayAmbush();
  // Or he stays: the town has enough to touch.
  const auto dice = chance() % 16;
  if (dice < 8) return EnterSinglePlay();
  if (dice < 13) return EnterField();
  if (dice < 14) WorldMapLobby::instance->OnClickGoToLobby();
}

void Monkey::EnterSinglePlay() {
  using Hub = SupportManager;
  struct Way {
    void (*enter)(Hub&);
    std::vector<std::string_view> toStart;
  };
  static const Way story{
      [](Hub& hub) { hub.OnClickStory(); },
      {"StageIcon1", "Character_02", "UI_ScrollItemSelectGuardian", "DecisionButton", "StartButton"}};
  static const Way ways[] = {
      story,
      story,
      {[](Hub& hub) { hub.OnClickColosseum(); }, {"RankInfo/Challenge", "ChallengeReady/StartButton"}},
      {[](Hub& hub) { hub.OnClickTowerOfOrdeal(0); }, {"ButtonOrdealStart"}},
      {[](Hub& hub) { hub.OnClickSealedMemory(0); }, {"SealedMemoryStage1", "Managed/StartButton"}},
      {[](Hub& hub) { hub.OnClickWayOfTraning(); }, {"Stages/Stage1", "Stage/StartButton"}},
  };
  const Way& way = OneOf(ways);
  LogInformation("Monkey: heads for {}", way.toStart.back());
  way.enter(*Hub::instance);
  if (chance() % 3 == 0) return;
  Pass(3);
  for (const std::string_view path : way.toStart) {
    TapFirstOf({path});
    Pass(0.7);
  }
  // Left alone, the heroes get as far as the result.
  if (chance() % 2) Pass(Between(0, 60));
}

void Monkey::EnterField() {
  const std::int32_t region = OneOf(std::array{2001, 2001, 2002, 2003, 4001, 100001, 100002});
  const vector2 anywhere{static_cast<float>(Between(40, 160)), static_cast<float>(Between(40, 160))};
  LogInformation("Monkey: is sent to {}", region);
  practice::SendRegionWarp(server.world, *Guest(), region,
                           chance() % 2 ? anywhere : practice::StartOf(region));
}

// The stick moves him, and the server knows.
bool Monkey::Walks() {
  const auto middle = FreeStick();
  if (!middle || !Guest() || !Guest()->place) return false;
  const std::shared_ptr<practice::Player> player = Guest()->player;
  const vector2 before = player->placing.position;
  const Vec2 pulled = *middle + AnyDirection() * 80.0f;
  Finger(TouchPhase::Began, *middle);
  Finger(TouchPhase::Moved, pulled);
  Pass(1);
  Finger(TouchPhase::Ended, pulled);
  Pass(0.5);
  return practice::Distance(before, player->placing.position) > 1 && Guest() && Guest()->place && FreeStick();
}

bool Monkey::TapFirstOf(std::initializer_list<std::string_view> paths) {
  for (const std::string_view path : paths) {
    const TapTarget target(path);
    if (!target.problem.empty()) continue;
    LogInformation("Monkey: {:.1f} s, {}: follows {}", RealTime(), ActiveScene(), path);
    TapAt(target.pixel);
    return true;
  }
  return false;
}

// The buttons that plainly lead towards the town.
bool Monkey::FollowSigns() {
  const bool isEntering = ActiveScene() == "Login" || ActiveScene() == "CharacterSelect_Renewal";
  if (!isEntering) return TapFirstOf({"UI/Menu/Town"});
  return TapFirstOf(
      {"UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo", "GVLoginButton", "ButtonTouch", "Btn_Select"});
}

bool Monkey::GoHome() {
  constexpr double patience = 300;
  LogInformation("Monkey: goes home");
  for (const double end = RealTime() + patience; RealTime() < end; Pass(0.5)) {
    if (Walks()) {
      if (ActiveScene() == town) return true;
      // Who walks in a field gets to its gate; the server saves him the minutes.
      if (Guest()->place->region != townRegion && ActiveScene() != "Lobby") {
        practice::SendRegionWarp(server.world, *Guest(), townRegion, practice::StartOf(townRegion));
        Pass(2);
        continue;
      }
    }
    if (chance() % 4 && FollowSigns()) continue;
    if (ActiveScene() == "Login" || chance() % 3 == 0) {
      Tap();
    } else {
      PressBack();
    }
    if (KeyboardOwner()) Type();
  }
  return false;
}
