/*
 * Drives the developer tools as a person would, by keys and console commands, and looks at what
 * changes: the time scale, the scene, the hero's health, the events and the log. Tests on
 * DeveloperTools turn the tools on before the game starts. The one on OnlineGame needs a server
 * instead, because it looks at the messages that arrive there. The cheat keys work only in cheat
 * mode, so a test has to strike Shift and F1 or set isUseCheat first.
 */
#include <gmock/gmock.h>

#include "app/developer/custom_game_cheat.h"
#include "app/developer/game_cheat.h"
#include "app/developer/profile_info.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_controller.h"
#include "core/events/common_event.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/profiling.h"
#include "core/helpers/screen_log.h"
#include "engine/base/game_time.h"
#include "gear/hero/ui_popup_restore.h"
#include "kit/event_recorder.h"
#include "kit/online_game.h"
#include "kit/started_game.h"
#include "kit/window_game.h"
#include "net/world_map_packet_manager.h"
#include "player/stats/status_data.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/scene_change.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class DeveloperTools : public StartedGame {
 public:
  DeveloperTools() { hasDeveloperTools = true; }

  // Presses the held key before the other and releases it afterwards, so that the stroke falls
  // while it is down. The last frame lets the game take in the release; otherwise the next stroke
  // could still count as a combination.
  static void StrikeWith(Key held, Key key) {
    PostInput(KeyEvent{held, true});
    Strike(key);
    PostInput(KeyEvent{held, false});
    Frame();
  }
};

} // namespace

TEST_F(DeveloperTools, ShortcutsNeedTheirMode) {
  Start();
  // Cheat mode is still off, so the shortcut for slow motion must leave the time scale at 1.
  StrikeWith(Key::LeftShift, Key::F3);
  EXPECT_EQ(Time().scale, 1);
  StrikeWith(Key::LeftShift, Key::F1);
  ASSERT_TRUE(GameCheat::instance->isUseCheat);
  // Even in cheat mode F3 does nothing without Shift.
  Strike(Key::F3);
  EXPECT_EQ(Time().scale, 1);
  StrikeWith(Key::LeftShift, Key::F3);
  EXPECT_FLOAT_EQ(Time().scale, 0.1f);
  StrikeWith(Key::LeftShift, Key::F4);
  EXPECT_EQ(Time().scale, 1);
  StrikeWith(Key::LeftShift, Key('m'));
  EXPECT_EQ(CommonMethod::sceneName, "Tutorials_Sea");
  // The same shortcut leaves cheat mode again. Without the developer tools the next stroke must
  // not bring it back.
  StrikeWith(Key::LeftShift, Key::F1);
  hasDeveloperTools = false;
  StrikeWith(Key::LeftShift, Key::F1);
  EXPECT_FALSE(GameCheat::instance->isUseCheat);
}

TEST_F(DeveloperTools, TheHeroOfAStageIsAtHand) {
  Start();
  Frame(4); // to the next scene
  GameCheat::instance->isUseCheat = true;
  auto& team = NewObject("Team").Add<CharacterManager>();
  auto& hero = NewObject("Hero").Add<UnitData>();
  hero.Object().Add<UnitController>().unitData = hero;
  hero.unitType = UnitDataType::PLAYER;
  hero.statusData = std::make_shared<StatusData>();
  hero.statusData->unitStatus.emplace().status.healthPoint = 700;
  hero.hp = 700;
  Strike(Key('e'));
  EXPECT_EQ(hero.hp, 700); // the hero isn't in the team yet
  // The keys act on the team's current character, which is looked up in this table. Until the hero
  // is entered, the stroke above changes nothing.
  CharacterManager::dic_characters[team.current_character] = hero.Object();
  Strike(Key('e'));
  EXPECT_EQ(hero.hp, 10);
  Strike(Key('o'));
  EXPECT_EQ(hero.demonformGauge_amount, 180);
  // Fills the health up again, from 10 to the 700 of his status.
  Strike(Key('y'));
  EXPECT_EQ(hero.hp, 700);
}

TEST_F(DeveloperTools, CommandsReachWhatTheyName) {
  AllowErrors("there is no text"); // the tables come later
  GameOption& option = Start();
  Frame(4); // to the next scene
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenTooltip, "tooltip");
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenPopup_TwoButton_Cost, "cost");
  StartHub();
  auto& console = *FindInScene<CustomGameCheat>();
  // Calls the handler of a command directly, without ExecuteCommand, so that a test sees what the
  // handler throws. A misspelt command makes at() throw.
  const auto run = [&console](std::vector<std::string> words) {
    console.commands.at(words[0])(CustomGameCheat::GetArgs(words));
  };
  // ExecuteCommand tells by its result whether the line was a command: unknown words and mere
  // blanks are not.
  EXPECT_FALSE(console.ExecuteCommand("hello there"));
  EXPECT_FALSE(console.ExecuteCommand("  "));
  EXPECT_TRUE(console.ExecuteCommand("SL hello"));
  ScreenLog& screen = *option.Object().Get<ScreenLog>();
  EXPECT_THAT(screen.Texts()[0].text, HasSubstr("hello"));
  option.ClearScreenLog();
  EXPECT_EQ(screen.Texts()[0].text, "");
  run({"targetframerate", "25"});
  // A word that is no number and a missing argument both leave the rate at the 25 set before.
  run({"targetframerate", "fast"});
  run({"targetframerate"});
  EXPECT_EQ(targetFrameRate, 25);
  run({"setscreenlog", "false"});
  EXPECT_FALSE(option.isShowScreenLog);
  run({"setscreenlog", "TRUE"});
  EXPECT_TRUE(option.isShowScreenLog);
  // Pairs of argument and expected number of items: what is no number counts as 0, and 20 is cut
  // to 10.
  constexpr std::pair<const char*, std::size_t> restored[] = {{"3", 3}, {"0", 0}, {"x", 0}, {"20", 10}};
  for (const auto& [count, expected] : restored) {
    run({"openrestore", count});
    EXPECT_EQ(UI_PopupRestore::instance->RestoreAllItemList.size(), expected) << count;
  }
  EXPECT_THROW(run({"makecrash"}), std::runtime_error);
  run({"tooltip"});
  run({"test1", "0"});
  Frame();
  EXPECT_THAT(events.Taken(), ElementsAre(HasSubstr("tooltip"), HasSubstr("cost")));
}

// The first call has two arguments and the second four. As the first message to arrive holds 5 and
// 8, the short call has sent nothing, and the values come from the first and last of the four
// arguments.
TEST_F(OnlineGame, ACommandThatLacksANumberSendsNothing) {
  Connect();
  const auto& command = NewObject("Console").Add<CustomGameCheat>().commands.at("req_ibreg");
  command({"1", "2"});
  command({"5", "6", "7", "8"});
  std::shared_ptr<RequestItemBookRegister> first;
  ASSERT_TRUE(Soon([&] {
    // Gives null until the message has arrived; the assignment keeps it for the checks below.
    return (first = server.Received<RequestItemBookRegister>(WorldMap_CM_Protocol::CM_ITEMBOOK_REGISTER)) !=
           nullptr;
  }));
  EXPECT_EQ(first->itemBookID, 5);
  EXPECT_EQ(first->itemValue, 8);
}

TEST_F(DeveloperTools, SectionsAreMeasured) {
  LogMgr::SetGroup(LogEnum::Profiling);
  Profiling::BeginProfiling("a");
  // Beginning a section twice is an error, but the first beginning remains, so one end still
  // yields a time. Ending "b", which never began, is an error too.
  Profiling::BeginProfiling("a");
  Profiling::EndProfiling("a");
  Profiling::EndProfiling("b");
  LogMgr::ReleaseGroup(LogEnum::Profiling);
  EXPECT_THAT(log,
              ElementsAre("Wrong Begin Profiling id : a",
                          AllOf(HasSubstr("<color=grey> Profiling ID : a, Time : "), HasSubstr("</color>")),
                          "Wrong End Profiling id : b"));
  // Samples from each range of times in seconds: 0.05 is still grey, 0.2 green, 0.5 yellow and 2
  // red.
  constexpr std::pair<double, const char*> colors[] = {
      {0.05, "<color=grey>"}, {0.2, "<color=green>"}, {0.5, "<color=yellow>"}, {2, "<color=red>"}};
  for (const auto& [seconds, color] : colors) EXPECT_EQ(Profiling::ColorOf(seconds), color);
}

TEST_F(DeveloperTools, TellHowMuchMemoryAssetsTake) {
  Start();
  Wait(0.5); // until the logo is shown
  ProfileInfo& profile = ProfileInfo::instance();
  StrikeWith(Key::LeftShift, Key::F12);
  // The display starts without text; it is filled after a key of the keypad has chosen what to
  // show.
  EXPECT_TRUE(profile.Texts().empty());
  Strike(Key::Keypad0);
  Frame();
  ASSERT_EQ(profile.Texts().size(), 1);
  EXPECT_THAT(profile.Texts()[0].text, testing::ContainsRegex("   Teature Memory      - [1-9][0-9]* MB\n"));
  EXPECT_THAT(profile.Texts()[0].text, testing::ContainsRegex("   World .* calls, .* triangles\n"));
  Strike(Key::Keypad7);
  // 1024 × 1024 pixels of 4 bytes each make 4194304 bytes.
  EXPECT_THAT(log, Contains(HasSubstr("NotBundle/1024x1024_en_kestrix : 4194304")));
  StrikeWith(Key::LeftShift, Key::F12);
  EXPECT_TRUE(profile.Texts().empty());
}
