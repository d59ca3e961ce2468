// The hero hunts, gathers or walks, and the player gives him an order that is refused or over at once.
// Afterwards, the hero has to go on. Each case plays the order with touches, closes all windows, and answers
// each question with no.
#include "kit/orders.h"
#include "kit/monster_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "practice/field/gadgets.h"
#include "practice/world/debug_commands.h"
#include "tables/known_ids.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/menu/event_delegate.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/messages/receivers.h"

namespace {

// The hero's activity when he gets the order.
enum class Before {
  Hunts, // on AUTO, while no monster is near
  Fights, // on AUTO
  Gathers,
  GathersWithQuest, // a quest in a castle
  // Fights on AUTO in a castle:
  HasDoneQuest, // the quest after the done one only asks for a level
  HasLevelQuest, // a new quest only asks for a level
  HasFieldQuest,
  // Fights on AUTO in a field:
  HasCastleQuest,
  HasCastleReward, // the quest is done, and its NPC is in a castle
  HasNewCastleQuest, // the NPC who gives the quest is elsewhere
  HasStage, // near the safe zone; the next quest is won in a stage
  // Walks to the monsters of a quest:
  WalksInCastle,
  WalksInMine,
  WalksInField,
};
enum class After { GoesOn, HasLeft, IsSafe };
enum class Quests { ByHand, Automatic };

struct Case {
  std::string_view name;
  Before before;
  // Paths of buttons, keys of texts, and events, which begin with a colon.
  std::vector<std::string_view> order;
  After after = After::GoesOn;
  Quests quests = Quests::ByHand;
};

constexpr std::string_view agree = "UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK";

using namespace orders;
using enum Before;
using enum After;
using enum Quests;
const Case cases[] = {
    {"Bag", Fights, {menu, "Top_100/btn_icon", "IDS_Menu_EQUIPMENT"}},
    {"Shop", Hunts, {menu, shop}},
    {"ShopInAFight", Fights, {menu, shop}},
    {"ShopWhileGathering", Gathers, {menu, shop}},
    {"AutoBegins", Fights, {menu, settings, "ToggleBattle", "AutoBattleTypeBToggle"}},
    {"GrowthPass", Fights, {menu, events, "IDS_Menu_PASS"}},
    {"Adverts", Fights, {menu, events, "IDS_Menu_ADS"}},
    {"UnlockedContent", Fights, {":unlocked", "UI_PanelUnLock/Frame/SpriteFrame/GoButton"}},
    {"Boss", Fights, {":random-boss", boss}},
    {"BossUnanswered", Fights, {":random-boss", boss, ":silence"}},
    {"BossInAFight", Fights, {":random-boss", boss, pay}},
    {"BossWhileGathering", Gathers, {":random-boss", boss}},
    {"FreeBattle", Hunts, {menu, dungeons, ":scroll", "IDS_Dungeon_8"}},
    {"StoryInAFight", Fights, {menu, dungeons, "IDS_Dungeon_11"}},
    {"StoryAsAFightBegins", Hunts, {menu, dungeons, "IDS_Dungeon_11", ":blow"}},
    {"HandIn", HasDoneQuest, {quest, handIn}},
    {"HandInOnAutomaticQuests", HasDoneQuest, {quest}, GoesOn, Automatic},
    {"LevelQuest", HasLevelQuest, {quest}},
    {"LevelQuestOnAutomaticQuests", HasLevelQuest, {quest}, GoesOn, Automatic},
    {"CastleQuestInAFight", HasCastleQuest, {quest}},
    {"NewCastleQuestInAFight", HasNewCastleQuest, {quest}},
    {"NewCastleQuestOnAutomaticQuests", HasNewCastleQuest, {quest}, HasLeft, Automatic},
    {"CastleRewardOnAutomaticQuests", HasCastleReward, {quest}, HasLeft, Automatic},
    {"FieldQuestInAFight", HasFieldQuest, {quest}},
    {"FieldQuestOnAutomaticQuests", HasFieldQuest, {quest, ":question", yes}, HasLeft, Automatic},
    {"CastleQuestWhileGathering", GathersWithQuest, {quest}, HasLeft},
    {"LeaveInAFight", HasLevelQuest, {leave, yes}},
    {"LeaveCastle", WalksInCastle, {leave, yes}, HasLeft},
    {"LeaveCastleOnAutomaticQuests", WalksInCastle, {leave, yes}, HasLeft, Automatic},
    {"LeaveMine", WalksInMine, {leave, yes}, HasLeft},
    {"CastleOnTheMap",
     WalksInField,
     {"btn_WorldMap", "Info/WorldName", "World_1/2", "ButtonSet/btn_Enter", agree},
     HasLeft},
    {"HandInBeforeAStage", HasStage, {quest}, IsSafe, Automatic},
};

std::ostream& operator<<(std::ostream& out, const Case& one) {
  return out << one.name;
}

struct Setting {
  std::int32_t region = FieldGame::meadow;
  vector2 place{60, 60};
  int level = 0; // 0: the grown hero, without quests
  std::int32_t lastDone = 0; // main quest
};

Setting SettingOf(Before before) {
  constexpr std::int32_t mist = 4002;
  switch (before) {
    case HasDoneQuest:
      return {mist, {60, 60}, 41, 11144};
    case HasStage:
      return {FieldGame::hill, {100, 84}, 30, 11145};
    case HasFieldQuest:
      return {mist, {100, 84}, 31, 11121};
    case HasLevelQuest:
      return {mist, {60, 60}, 41, 11135};
    case GathersWithQuest:
    case HasCastleQuest:
    case HasCastleReward:
      return {FieldGame::meadow, {60, 60}, 31, 11122};
    case HasNewCastleQuest:
      return {FieldGame::meadow, {60, 60}, 31, 11122};
    case WalksInCastle:
      return {mist, {100, 100}, 39, 11143};
    case WalksInMine:
      return {mineRegion, {100, 100}, 20, 11119};
    case WalksInField:
      return {FieldGame::hill, {100, 100}, 31, 11121};
    default:
      return {};
  }
}

class Orders : public MonsterGame, public testing::WithParamInterface<Case> {
 protected:
  static constexpr double frame = 0.05; // seconds; longer ones save work

  void SetUp() override;
  void MeetMonster();
  void Do(std::string_view touch);
  void Cause(std::string_view event);
  static int Herbs() { return std::max(WorldMap_PC_LobbyController::GetItemCount(herbItem), 0); }
  void ExpectToGoOn();
  void ExpectToHaveLeft();
  void ExpectToBeSafe();

  static constexpr std::int32_t herb = 1001, herbItem = 52001003;

  const Case& given = GetParam();
  const Setting setting = SettingOf(given.before);
  std::shared_ptr<practice::ZoneMonster> foe;
  E_AutoHuntingMode mode{};
  std::int32_t followed = 0; // quest
};

// The hero is alone in the place, but for a monster of the test.
void Orders::SetUp() {
  constexpr std::int32_t stage = 10303, swordsman = 20010016;
  server.world.givesQuests = setting.level != 0;
  ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
  ASSERT_TRUE(InTime([] { return bool(TownGame::Hero()); }));
  if (setting.level != 0) PrepareHero(*Client().player, setting.level, setting.lastDone);
  ASSERT_TRUE(TravelTo(setting.region, setting.place));
  GameOption::instance->maxEyesight = 20;
  auto zone = Zone();
  for (const auto& monster : zone.All<practice::ZoneMonster>()) zone.Remove(monster->objectId);
  Wait(1);
  GameOption::instance->isAutoQuestProcess = given.quests == Automatic;
  if (given.before >= WalksInCastle) {
    Do(quest);
    ASSERT_TRUE(InTime([] { return Hero()->IsNavigation(); }));
    followed = UserInfo::instance().GetCurrentQuestID();
    return;
  }
  practice::Player& player = *Client().player;
  const bool gathers = given.before == Gathers || given.before == GathersWithQuest;
  if (given.before == HasDoneQuest)
    practice::CountDeed(server.world, player, QuestTitleType::SINGLE_DUNGEON_GROW, stage);
  // Otherwise, he would first walk to the NPC who gives the quest.
  if (given.before == HasCastleQuest || given.before == GathersWithQuest)
    practice::CountDeed(server.world, player, QuestTitleType::BATTLE, swordsman);
  if (given.before == HasCastleReward)
    practice::CountDeed(server.world, player, QuestTitleType::BATTLE, swordsman, 20);
  for (int count = 0; gathers && count < 6; ++count)
    practice::PlaceGadget(zone, herb, {setting.place.x + 4 * static_cast<float>(count), setting.place.z});
  if (given.before != Hunts && !gathers) MeetMonster();
  for (int presses = gathers ? 3 : 2; presses > 0; --presses) Do(autoButton);
  Wait(2);
  mode = Hero()->hunting->huntingMode;
  ASSERT_TRUE(Hero()->IsAuto());
}

// The monster hits him, and survives all that he does.
void Orders::MeetMonster() {
  constexpr std::int32_t crossbowman = 207;
  const bool isShotAt = given.after == IsSafe;
  for (int count = isShotAt ? 4 : 1; count > 0; --count) {
    foe = practice::ZoneMonster::Make(isShotAt ? crossbowman : slime);
    foe->position = foe->home = {setting.place.x + 2 * static_cast<float>(count), setting.place.z};
    foe->hp = foe->maxHp = dummyHealth;
    Zone().Add(foe);
    foe->Provoke(HeroId());
  }
  Wait(1);
}

void Orders::Do(std::string_view touch) {
  if (touch.starts_with(":")) return Cause(touch.substr(1));
  ASSERT_TRUE(TapInTime(touch)) << touch;
}

void Orders::Cause(std::string_view event) {
  if (event == "blow") {
    Hero()->SetBattleState(true);
  } else if (event == "silence") {
    Wait(6);
    EXPECT_TRUE(InTime([] { return Hero()->IsAutoMode(); }));
  } else if (event == "question") {
    ASSERT_TRUE(Within(60, [] { return IsShown(yes); }, frame));
  } else if (event == "scroll") {
    Wait(1); // until the list of dungeons stands still
    Press("ScrollView/2");
    for (int step = 0; step < 6; ++step) Move({0, 100});
    Release();
    Wait(1);
  } else if (event == "unlocked") {
    AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::ALARM_UNLOCK, eDialogType::ONLY_TIME, "Dungeons",
                                                {}, {}, 0, static_cast<int>(eEventDelegate::DUNGEON_SINGLE));
    ASSERT_TRUE(InTime([] { return IsShown("UI_PanelUnLock"); }));
  } else {
    ASSERT_TRUE(practice::RunDebugCommand(server.world, event));
  }
}

// In the same way as before.
void Orders::ExpectToGoOn() {
  constexpr int secondsToGoOn = 6;
  if (!foe) MeetMonster();
  Wait(1);
  CloseAll();
  EXPECT_FALSE(IsAnythingOpen());
  Frame(static_cast<int>(secondsToGoOn / frame), frame);
  const auto health = foe->hp;
  const int herbs = Herbs();
  const auto goesOn = [&] {
    const bool works = given.before == Gathers ? Herbs() > herbs : foe->hp < health;
    return works && Hero() && Hero()->IsAuto() && Hero()->hunting->huntingMode == mode;
  };
  EXPECT_TRUE(Within(secondsToGoOn, goesOn, frame));
}

void Orders::ExpectToHaveLeft() {
  const auto isThere = [scene = std::string(ActiveScene())] { return ActiveScene() == scene; };
  ASSERT_TRUE(Within(60, [&] { return !isThere() && WorldHero(); }, frame));
  const auto turnsBack = [&] { return isThere() || UserInfo::instance().GetCurrentQuestID() == followed; };
  Wait(1);
  EXPECT_FALSE(Within(12, turnsBack, frame));
}

void Orders::ExpectToBeSafe() {
  constexpr double longest = 60, peace = 6;
  double fought = RealTime();
  const auto isSafe = [&] {
    if (!Hero() || Hero()->IsBattleState) fought = RealTime();
    return RealTime() > fought + peace;
  };
  EXPECT_TRUE(Within(longest, isSafe, frame));
}

TEST_P(Orders, CostNothingIfTheyAreRefusedOrOverAtOnce) {
  for (const std::string_view touch : given.order) ASSERT_NO_FATAL_FAILURE(Do(touch));
  if (given.after == HasLeft) return ExpectToHaveLeft();
  given.after == IsSafe ? ExpectToBeSafe() : ExpectToGoOn();
}

INSTANTIATE_TEST_SUITE_P(All, Orders, testing::ValuesIn(cases),
                         [](const auto& one) { return std::string(one.param.name); });

} // namespace
