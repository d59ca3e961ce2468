// Answers that never arrive, in situations of every day. LOST_SEED is the first seed, LOST_SEEDS the number
// of seeds, and LOST_ANSWERS how many answers each of them loses.
#include <random>

#include "endurance/monkey.h"
#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "engine/host/host.h"
#include "engine/host/input.h"
#include "engine/widgets/tap_target.h"
#include "hud/in_game_events.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "practice/single/single_play.h"
#include "protocol/content/story.h"
#include "protocol/field/travel.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/single_dungeon_data.h"
#include "ui/menu/enter_content.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum practice::Fault::Kind;

// Length of a step in this file: Frame(50, frame) covers 5 units of game time.
constexpr double frame = 0.1;

// Each round arms one fault, makes a journey that should run into it, finds the way home, and
// compares client and server. All choices come from the seed, so a failing seed can be repeated
// alone.
class LostAnswers : public TownGame, public testing::WithParamInterface<int> {
 protected:
  const auto& OneOf(const auto& choices) { return choices[chance() % std::size(choices)]; }

  // Listing missing twice makes it half of the faults; dropped and silent are a quarter each. The
  // text in lost names the fault in failure messages.
  void Lose(const std::vector<std::string>& answers) {
    const practice::Fault fault{OneOf(std::array{missing, missing, dropped, silent}), OneOf(answers)};
    lost = fmt::format("{} {}", NameOf(fault.kind), fault.answer);
    server.world.Misbehave(fault);
  }

  // Leaves the town by its gate, and returns by the meadow's.
  void GoThroughTheGates() {
    // The list covers both directions, so the fault may strike on the way out or on the way back.
    Lose({"LOBBY_SM_MAP_PORTALWARP", "LOBBY_SM_SERVER_READY", "FIELD_SM_ACCOUNT_CHECKIN",
          "FIELD_SM_ACCOUNT_ENTER_ROOM", "FIELD_SM_HERO_LOADINFO", "FIELD_SM_PORTAL_WARP",
          "LOBBY_SM_ACCOUNT_CHECKIN", "LOBBY_SM_HERO_LOADINFO"});
    StandAt({190, 100});
    SendRequest(Request_MapPortalWarp(LOBBY_CM_MAP_PORTALWARP));
    // If the hero doesn't arrive, the return is skipped, and GetsHome has to find the way.
    if (Within(10, [] { return FieldGame::Hero() && !FieldGame::Hero()->GetIsWarp(); }, frame))
      LeaveTheField();
    Frame(50, frame);
  }

  // Wins a stage of the story, and returns to the town.
  void WinAStage() {
    // The answer to the finish is listed twice, so it is lost in 2 of 7 cases.
    Lose({"SM_ACCOUNT_CHECKIN_WEBLOBBY", "SM_MAP_DUNGEON_ENTER", "SM_BASIC_INFO_GROW", "SM_GAME_START_GROW",
          "SM_GAME_FINISH_GROW", "SM_GAME_FINISH_GROW", "LOBBY_SM_REGION_WARP"});
    // Refilled each time, so that earlier rounds can't use up the entries.
    practice::EntriesOf(*Client().player, SingleDungeonType::STORY).freePlays = 5;
    EnterContent(SingleDungeonType::STORY);
    // The lost answer may keep the stage selection from opening. That is no failure yet: GetsHome
    // decides.
    if (!Within(10, [] { return ActiveScene() == "StageSelectTemp4"; }, frame)) return;
    Request_Game_Start_Grow request(CM_GAME_START_GROW);
    request.info = {static_cast<std::uint32_t>(E_CHARACTER::BOW), 101};
    // The client's own record must name the same character as the request.
    SingleDungeonData::instance().subCharacter_idx = request.info.nSubCharacter;
    SendRequest(request);
    const auto isRunning = [] {
      return InGameManager::instance && InGameManager::instance->Is(InGameManager::InGameStatus::Started);
    };
    if (Within(15, isRunning, frame)) PostInGameEvent(InGameEvent::StageFinish);
    Frame(60, frame);
  }

  // Does what a patient player does: he answers questions, and taps the buttons that plainly lead on.
  bool GetsHome() {
    SetAskPerson([](const auto&, const auto&, const auto& answer) { answer(std::size_t(Who::Veteran)); });
    // Tries for at most 200 seconds. Each pass first tests whether the hero walks in town, then
    // leaves a field, then taps the first sign that is free. Only one is tapped per pass, because
    // a tap may change what is shown.
    for (const double end = RealTime() + 200; RealTime() < end; Frame(8, frame)) {
      if (Walks()) return true;
      if (FieldGame::Hero() && !FieldGame::Hero()->GetIsWarp()) LeaveTheField();
      for (const std::string_view sign :
           {"UI_PopupExit/Frame/Left", "UI_PopupExit/Frame/Center", "SpriteFrame/ButtonOK",
            "SpriteFrame/ButtonTwo", "btn_Exit_lobby", "btn_02", "Frame/ExitButton", "BackGroup/Btn_Back",
            "GVLoginButton", "ButtonTouch", "Btn_Select"}) {
        if (TapIfFree(sign)) break;
      }
    }
    return false;
  }

  // Call this after GetsHome has succeeded, when the hero stands in town. Small differences in
  // position are allowed, but level and gold must be equal.
  void ExpectAgreement() {
    const practice::Player& player = *Client().player;
    EXPECT_EQ(Client().place->region, townRegion) << lost;
    EXPECT_LT(DistanceTo(Hero(), player.location.position.x, player.location.position.z), 2) << lost;
    EXPECT_EQ(UserInfo::instance().GetLevel(), player.Leader().Level()) << lost;
    EXPECT_EQ(UserInfo::instance().GetGold(), player.Leader().purse.Amount(WealthType::Gold)) << lost;
  }

  std::mt19937 chance{static_cast<std::uint32_t>(GetParam())};
  std::string lost;

 private:
  // Writes the position straight into the server's record, so the hero needn't walk to a gate
  // before asking to pass it.
  void StandAt(vector2 place) {
    Client().player->location.position = place;
    Frame(3, frame);
  }

  // Returns null while the hero is in no place.
  practice::WorldClient* Playing() {
    for (practice::WorldClient& client : server.world.Playing()) {
      if (client.place) return &client;
    }
    return nullptr;
  }

  void LeaveTheField() {
    const auto client = Playing();
    if (!client) return;
    client->player->location.position = {10, 100};
    SendRequest(Request_PortalWarp(FIELD_CM_POTAL_WARP));
    Frame(30, frame);
  }

  // Returns true if the keys move the hero and the server knows his new position.
  bool Walks() {
    if (ActiveScene() != "Level_ComLobby_A" || !Hero() || IsShown("UI_PopupExit")) return false;
    const auto client = Playing();
    if (!client) return false;
    // Shares ownership, because the client may leave the server's list during the frames below.
    const std::shared_ptr<practice::Player> player = client->player;
    const vector2 before = player->location.position;
    // Walks towards the middle: from x = 190 to the left, from x = 10 to the right. So an edge of
    // the map can't be mistaken for a hero who is stuck.
    const Key key = before.x < 100 ? Key::Right : Key::Left;
    PostInput(KeyEvent{key, true});
    Frame(10, frame);
    // Without the release, the key would stay pressed for whatever follows. The next frames give
    // the server time to learn the new position.
    PostInput(KeyEvent{key, false});
    Frame(5, frame);
    return practice::Distance(before, player->location.position) > 1;
  }

  // Returns false without touching anything if the target reports a problem. A tap needs both
  // phases, with a frame after each.
  static bool TapIfFree(std::string_view path) {
    const TapTarget target(path);
    if (!target.problem.empty()) return false;
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
      PostInput(TouchEvent{0, phase, target.pixel});
      Frame(1, frame);
    }
    return true;
  }
};

TEST_P(LostAnswers, LeaveAWayOnAndNoDisagreement) {
  constexpr std::uint64_t expOfStage = 2500;
  for (int number = 0; number < Setting("LOST_ANSWERS", 3); ++number) {
    const std::uint64_t exp = Client().player->Leader().totalExp;
    chance() % 2 ? GoThroughTheGates() : WinAStage();
    // Fatal, because the next journey has to begin in town.
    ASSERT_TRUE(GetsHome()) << number << ": " << lost << ", no way on from " << Monkey::Sight();
    ExpectAgreement();
    // The hero's equipment raises the stage's experience, but never doubles it.
    EXPECT_LT(Client().player->Leader().totalExp, exp + 2 * expOfStage) << "paid twice: " << lost;
  }
}

const int firstSeed = Setting("LOST_SEED", 0);
// Range excludes its end, so the defaults run seeds 0 and 1.
INSTANTIATE_TEST_SUITE_P(Seeds, LostAnswers, testing::Range(firstSeed, firstSeed + Setting("LOST_SEEDS", 2)));

} // namespace
