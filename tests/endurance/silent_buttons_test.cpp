// Opens every window of the town with a grown account: from the HUD, from each townsperson, from each entry
// of the main menu, and by the monkey's outings. Here these are called doors. Taps each button behind a door
// separately, on a newly opened window. Something must follow: a visible change, or a message. Then leaves
// the door in every possible way. DOOR is the first one, DOORS their number; 180 are all of them in both
// editions. BUTTONS is the number of buttons that are tapped behind each. MONKEY_DIARY=1 prints what
// followed.
//
// SITUATION opens the same doors as a newcomer (1) or with a slow server (2), or taps the buttons in a raid
// (3).
#include <fmt/ranges.h>

#include "core/settings/game_option.h"
#include "endurance/monkey.h"
#include "endurance/setting.h"
#include "engine/host/device.h"
#include "engine/host/store.h"
#include "engine/widgets/button.h"
#include "engine/widgets/interface_view.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/toggle.h"
#include "engine/widgets/touch_area.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "practice/world/travel/travel.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"
#include "world/town/npc_lobby_controller.h"

namespace {

// Buttons with these words in their paths may do nothing, at least here.
constexpr std::string_view rightlySilent[] = {
    "NickNames/", // the player's own name
    "UI_Chatting/Panel_Detail", // lines that only the player has written
    "CategoryListItem", // captions of groups
    "UI_PopupStoreListItem",
    "UI_MakeItemTopList",
    "UI_MakeItemLeftList",
    "Pages/Grid/1",
    "MetamorphosisMain/Slot1", // the only ones in their lists
    "UI_CostumeShop/Back", // turns the figure, when it is dragged
    "CharacterManagement_CN(Clone)/Cover", // the same in the management window
    "CharacterManagement_KW(Clone)/Cover",
    "ScrollView/0/btn_ad", // the advertisement plays outside of the game
};

// Touches that lead from a door to a view.
using Way = std::vector<std::string>;
// Text, sprites, position and colour of the widgets, by path.
using Sight = std::map<std::string, std::string>;

class BrowserWatch : public Device {
 public:
  void Open(const std::string&) override { ++pages; }
  static inline int pages = 0;
};

Sight LookAround() {
  Sight sight;
  for (const InterfaceView::Sight& seen : InterfaceView().Sights()) {
    const Rect box = seen.Box();
    if (box.width <= 0 || seen.widget->Alpha() <= 0) continue;
    const std::string path = seen.widget->Object().Path();
    if (const auto label = seen.widget.As<Label>()) sight[path] += label->ShownText();
    if (const auto sprite = seen.widget.As<Sprite>())
      sight[path] += fmt::format("{} {:.2f} ", sprite->Name(), sprite->Fill());
    const Color color = seen.widget->color * seen.widget->shade;
    sight[path + " lies"] +=
        fmt::format("{:.0f} {:.0f} {:.0f} {:.0f} {:.1f} {:.1f} {:.1f} {:.1f} ", box.x / 8, box.y / 8,
                    box.width / 8, box.height / 8, color.r, color.g, color.b, color.a);
  }
  return sight;
}

std::set<std::string> Differences(const Sight& before, const Sight& after) {
  std::vector<Sight::value_type> different;
  std::ranges::set_symmetric_difference(before, after, std::back_inserter(different));
  const auto paths = different | std::views::keys;
  return {paths.begin(), paths.end()};
}

// A button that is switched off looks so, and in a group the chosen one is marked. Both don't count.
bool IsButton(const Monkey::Target& target) {
  const SceneObject& object = target.area->Object();
  if (const auto toggle = object.Get<Toggle>())
    return toggle->Enabled() && !(toggle->On() && toggle->group != 0);
  if (const auto button = object.Get<Button>()) return button->Enabled();
  return !target.area->click.Empty() || !target.area->press.Empty();
}

// All rows of a list count as the same button.
std::string KindOf(std::string path) {
  std::erase_if(path, [](char sign) { return sign == '#' || sign == ' ' || (sign >= '0' && sign <= '9'); });
  return path;
}

// Each function opens one door, starting in the town with no window open.
const std::vector<std::function<void(Monkey&)>>& AllDoors() {
  static const auto all = [] {
    std::vector<std::function<void(Monkey&)>> doors{[](Monkey&) {}}; // the HUD
    for (int person = 9001; person <= 9008; ++person) {
      doors.emplace_back([person](Monkey&) {
        const Vec3 place = TownGame::Town().GetNPCController(person)->Object().Position();
        TownGame::Hero()->Object().SetPosition(place - forward * 2.0f);
      });
    }
    for (const auto& [name, entry] : EnumTableOf<eEventDelegate>().Entries())
      doors.emplace_back(
          [entry](Monkey&) { UI_MainCategory::instance->ExecuteEvent(eEventDelegate(entry)); });
    for (const Monkey::Outing& outing : Monkey::outings) {
      if (outing.scene == Monkey::town && !(outing.taps.empty() && outing.window.empty()))
        doors.emplace_back(outing.begin);
    }
    return doors;
  }();
  return all;
}

enum class Situation { Usual, Newcomer, SlowServer, Raid };

class Doors : public TownGame, public testing::WithParamInterface<int> {
 public:
  explicit Doors(Situation situation = Situation(Setting("SITUATION", 0))) : situation(situation) {
    if (static_cast<std::size_t>(GetParam()) / AllDoors().size() % 2 == 1) {
      PlayInKw();
      GameOption::appliedLanguage = e_Game_language::KOREA;
      Store().SetInt("LANGUAGE", static_cast<int>(e_Game_language::KOREA));
    }
    monkey.account = static_cast<std::size_t>(Who::Veteran);
    monkey.makesTrouble = false;
    SetDevice(std::make_unique<BrowserWatch>());
  }

  void SetUp() override {
    if (situation == Situation::Newcomer) {
      ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
    } else {
      ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    }
    EnterRaid();
  }
  void EnterRaid() {
    constexpr std::int32_t raid = 3001;
    if (situation != Situation::Raid) return;
    practice::SendRegionWarp(server.world, server.world.Playing().front(), raid, practice::StartOf(raid));
    Monkey::Pass(8);
    home = ActiveScene();
  }
  bool GoHome() {
    const bool isInTown = monkey.GoHome();
    EnterRaid();
    return isInTown;
  }

  void Open() {
    if (situation == Situation::Raid) return Monkey::Pass(0.5); // only the HUD
    AllDoors()[static_cast<std::size_t>(GetParam()) % AllDoors().size()](monkey);
    Monkey::Pass(1.5);
  }

  static std::optional<Monkey::Target> Find(std::string_view path) {
    const auto targets = Monkey::Targets();
    const auto found = std::ranges::find(targets, path, &Monkey::Target::path);
    return found == targets.end() ? std::nullopt : std::optional(*found);
  }

  // Returns true if no window is open and nothing covers the joystick.
  bool IsFree() const {
    const SupportManager& hub = *SupportManager::instance;
    const auto stick = FindShown("VAREdodiz");
    return ActiveScene() == home && !hub.IsPopup() && !hub.IsMainCategoryOpen && !IsWindowOpen() &&
           !UI_PopupExit::instance && stick && TapTarget("VAREdodiz").problem.empty();
  }
  void PressBackUntilFree() {
    for (int presses = 0; presses < 8 && !IsFree(); ++presses) {
      monkey.PressBack();
      Monkey::Pass(0.6);
    }
  }

  // Returns false if one of the touches finds nothing any more.
  bool Reopen(const Way& way) {
    PressBackUntilFree();
    if (!IsFree() && !GoHome()) return false;
    Open();
    for (const std::string& path : way) {
      std::optional<Monkey::Target> target;
      if (!Within(2, [&] { return (target = Find(path)).has_value(); }, 0.1)) return false;
      Monkey::TapAt(target->pixel);
      Monkey::Pass(1.2);
    }
    return true;
  }

  void LearnWhatMovesByItself(double seconds) {
    for (Sight before = LookAround(); seconds > 0; seconds -= 0.2) {
      Monkey::Pass(0.2);
      Sight now = LookAround();
      restless.merge(Differences(before, now));
      before = std::move(now);
    }
    std::erase_if(restless, [](const std::string& path) { return path.find("Tooltip") != path.npos; });
  }

  // Returns what happens within two seconds, or an empty text if nothing does.
  std::string Tap(const Monkey::Target& button) {
    constexpr double delay = 4;
    Within(8, [] { return !IsShown("UI_Tooltip"); }, 0.2); // or its end would count as a reply
    if (situation == Situation::SlowServer)
      server.world.Misbehave({.kind = practice::Fault::Kind::late, .seconds = delay});
    const Sight before = LookAround();
    const auto typing = KeyboardOwner();
    const int pages = BrowserWatch::pages;
    std::size_t logged = log.size();
    std::string reply;
    const auto watch = [&](double seconds, const auto& counts) {
      for (; seconds > 0 && ActiveScene() == home; seconds -= 0.2) {
        Monkey::Pass(0.2);
        const Sight now = LookAround();
        for (const std::string& path : Differences(before, now)) {
          if (reply.empty() && !restless.contains(path) && counts(path)) reply = path;
        }
        for (const auto& [path, text] : now) {
          if (text == Text("IDS_System_NotOpenYet")) isUnanswered = true;
        }
      }
    };
    const std::string own = button.area->Object().Path();
    PostInput(TouchEvent{0, TouchPhase::Began, button.pixel});
    watch(0.2,
          [&own](const std::string& path) { return !path.ends_with(" lies") && !path.starts_with(own); });
    PostInput(TouchEvent{0, TouchPhase::Ended, button.pixel});
    Monkey::Pass(0.1);
    watch(2, [](const std::string&) { return true; });
    if (std::exchange(isUnanswered, false)) return "";
    if (ActiveScene() != home) return "another scene";
    if (KeyboardOwner() != typing) return "the keyboard";
    if (BrowserWatch::pages != pages) return "a page";
    // A player sees no requests. With a usual server, the answer comes before he wonders.
    if (situation == Situation::SlowServer) return reply;
    for (; reply.empty() && logged < log.size(); ++logged) {
      const std::string& line = log[logged];
      if (line.starts_with("Send ") && !line.ends_with("KEEPALIVE")) reply = line;
    }
    return reply;
  }

  // A button that is chosen already only reacts after another one beside it has been chosen.
  std::string TapAfterANeighbour(const Way& way, const std::string& button,
                                 const std::vector<std::string>& view) {
    const auto above = [](const std::string& path) { return path.substr(0, path.rfind('/')); };
    std::string reply;
    int tries = 5;
    for (const std::string& other : view | std::views::reverse) {
      const bool isBeside = above(other) == above(button) || KindOf(other) == KindOf(button);
      if (other == button || !isBeside) continue;
      if (!reply.empty() || --tries < 0 || !Reopen(way)) break;
      if (const auto neighbour = Find(other)) Monkey::TapAt(neighbour->pixel);
      Monkey::Pass(1.2);
      if (const auto again = Find(button)) reply = Tap(*again);
    }
    return reply;
  }

  static std::vector<std::string> Buttons() {
    std::vector<std::string> buttons;
    for (const auto& target : Monkey::Targets()) {
      if (IsButton(target)) buttons.push_back(target.path);
    }
    return buttons;
  }

  // Only the first three rows of a list are tapped.
  bool IsNew(const std::string& button) { return !known.contains(button) && timesTapped[KindOf(button)] < 3; }

  // Taps the button on a newly opened view. Returns false if there is no such button any more.
  bool Try(const Way& way, const std::string& button, const std::vector<std::string>& view) {
    const auto target = Reopen(way) ? Find(button) : std::nullopt;
    if (!target) return false;
    known.insert(button);
    ++timesTapped[KindOf(button)];
    std::string reply = Tap(*target);
    // If the tap has folded the HUD, tap again to unfold it.
    if (const auto again = Find(button); again && IsFree()) Monkey::TapAt(again->pixel);
    const bool leadsOn = std::ranges::any_of(Buttons(), [this](const auto& next) { return IsNew(next); });
    if (leadsOn && !button.ends_with("btn_Extend")) { // the entries of the main menu are separate doors
      ways.push_back(way);
      ways.back().push_back(button);
    }
    if (reply.empty()) reply = TapAfterANeighbour(way, button, view);
    const auto story = fmt::format("{} > {}", fmt::join(way, " > "), button);
    if (Setting("MONKEY_DIARY", 0)) fmt::print("{} {}: {}\n", GetParam(), story, reply);
    const bool isRight =
        std::ranges::any_of(rightlySilent, [&](auto part) { return button.find(part) != button.npos; });
    EXPECT_TRUE(isRight || !reply.empty()) << story << " is silent";
    return true;
  }

  // Ways to leave what is open.
  void TapCloseButtons() {
    constexpr std::string_view names[] = {"Btn_Back",    "Btn_Close",   "btn_Close", "btn_close",
                                          "ButtonClose", "CloseButton", "/Close"};
    for (int taps = 0; taps < 4 && !IsFree(); ++taps) {
      const auto buttons = Buttons();
      const auto close = std::ranges::find_if(buttons, [&](const auto& button) {
        return std::ranges::any_of(names, [&](auto name) { return button.ends_with(name); });
      });
      if (close == buttons.end()) return PressBackUntilFree();
      Monkey::TapAt(Find(*close)->pixel);
      Monkey::Pass(0.6);
    }
  }
  void TapBesideIt() {
    for (const std::string& button : Buttons()) {
      if (const auto target = Find(button); target && button.ends_with("Backdrop"))
        Monkey::TapAt(target->pixel);
    }
    PressBackUntilFree();
  }
  void OpenAnother() {
    UI_MainCategory::instance->ExecuteEvent(eEventDelegate::GAMEOPTION);
    Monkey::Pass(1);
    PressBackUntilFree();
  }
  void ChangeScene() {
    for (const std::int32_t region : {guildLobbyRegion, townRegion}) {
      practice::SendRegionWarp(server.world, Client(), region, practice::StartOf(region));
      Monkey::Pass(6);
    }
  }

  // Returns true if the hero can walk, and the back key asks whether to leave.
  bool Plays() {
    // Try twice, because the hero may have stood before a wall the first time.
    if (!IsFree() || !(monkey.Walks() || monkey.Walks())) return false;
    monkey.PressBack();
    Monkey::Pass(0.6);
    const bool asks = ShownExitPopup() == EXIT_POPUP_TYPE::EXIT;
    PressBackUntilFree();
    return asks && IsFree();
  }

  void TapEachButton() {
    Monkey::Pass(2);
    LearnWhatMovesByItself(5);
    const bool isHud = static_cast<std::size_t>(GetParam()) % AllDoors().size() == 0;
    if (const auto buttons = Buttons(); !isHud) known.insert(buttons.begin(), buttons.end());
    int taps = 0;
    const int most = Setting("BUTTONS", 6);
    for (; !ways.empty(); ways.pop_front()) {
      const Way way = ways.front();
      if (!Reopen(way)) continue;
      LearnWhatMovesByItself(1);
      const auto view = Buttons();
      for (const std::string& button : view) {
        if (taps == most) return;
        if (IsNew(button)) taps += Try(way, button, view);
      }
    }
    fmt::print("Door {}: {} buttons are all\n", GetParam(), taps);
  }

  std::deque<Way> ways{{}}; // to views with buttons that haven't been tapped yet
  std::set<std::string> known, restless;
  std::map<std::string, int> timesTapped;
  const Situation situation;
  std::string home{Monkey::town}; // the scene in which the buttons are tapped
  bool isUnanswered = false; // a tooltip has said that there is nothing to open yet
  Monkey monkey{server, 1};
};

TEST_P(Doors, NoButtonBehindThemIsSilent) {
  TapEachButton();
}

TEST_P(Doors, AreLeftInEveryWay) {
  constexpr std::pair<std::string_view, void (Doors::*)()> waysOut[] = {
      {"the back key", &Doors::PressBackUntilFree}, {"its button", &Doors::TapCloseButtons},
      {"a tap beside it", &Doors::TapBesideIt},     {"another window", &Doors::OpenAnother},
      {"another scene", &Doors::ChangeScene},
  };
  for (const auto& [name, leave] : waysOut) {
    Open();
    if (const TapTarget service("btn_alarm"); service.problem.empty()) Monkey::TapAt(service.pixel);
    Monkey::Pass(1);
    if (ActiveScene() != Monkey::town) {
      EXPECT_TRUE(monkey.GoHome());
      return;
    }
    (this->*leave)();
    EXPECT_TRUE(Plays()) << GetParam() << " after " << name << ": " << Monkey::Sight();
    if (!IsFree()) monkey.GoHome();
  }
}

template <Situation place>
class DoorsIn : public Doors {
 public:
  DoorsIn() : Doors(place) {}
};
using DoorsOfANewcomer = DoorsIn<Situation::Newcomer>;
using DoorsOnASlowConnection = DoorsIn<Situation::SlowServer>;
using ButtonsOfARaid = DoorsIn<Situation::Raid>;

TEST_P(DoorsOfANewcomer, NoButtonIsSilent) {
  TapEachButton();
}
TEST_P(DoorsOnASlowConnection, NoButtonIsSilent) {
  TapEachButton();
}
TEST_P(ButtonsOfARaid, NoneIsSilent) {
  TapEachButton();
}

constexpr int storekeeper = 4;
INSTANTIATE_TEST_SUITE_P(Hud, DoorsOfANewcomer, testing::Values(0));
INSTANTIATE_TEST_SUITE_P(Storekeeper, DoorsOnASlowConnection, testing::Values(storekeeper));
INSTANTIATE_TEST_SUITE_P(Hud, ButtonsOfARaid, testing::Values(0));
const int firstDoor = Setting("DOOR", storekeeper);
INSTANTIATE_TEST_SUITE_P(All, Doors, testing::Range(firstDoor, firstDoor + Setting("DOORS", 1)));

} // namespace
