#include "app/developer/look_check.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/scene/assets.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/tutorial/touch_step.h"
#include "features/tutorial/tutorial_command.h"
#include "features/tutorial/tutorial_manager.h"
#include "gear/bag/ui_char_management.h"
#include "kit/field_game.h"
#include "kit/reconnect.h"
#include "kit/window_game.h"
#include "net/network_manager.h"
#include "net/packet_error_message.h"
#include "net/world_map_packet_manager.h"
#include "player/account/quick_slots.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "practice/field/damage.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/known_ids.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/widgets/ui_utility.h"

using enum WorldMap_CM_Protocol;

namespace {

class Lessons : public FieldGame {
 public:
  explicit Lessons(bool inKw = false) {
    if (inKw) PlayInKw();
  }

  static TutorialManager& Teacher() { return *TutorialManager::instance; }

  static void Touch(const TouchArea& area) {
    PostInput(TouchEvent{0, TouchPhase::Began, area.OnScreen()});
    Frame();
    Release();
  }

  static bool IsOver() { return !TutorialManager::IsRunning(); }

  // Touches what the lesson points at, and waits while it talks. Returns the number of touches.
  static int Follow(const std::function<bool()>& isDone = IsOver) {
    int touches = 0;
    Ref<TouchStep> seen;
    const bool ends = Within(120, [&] {
      const auto step = FindInScene<TouchStep>();
      if (isDone() || !step) return isDone();
      const bool isAnywhere = static_cast<bool>(step->Object().Get<TutorialCommand>());
      const bool needsNothing = step->targets.empty() && step->menu == 0;
      const auto target = step->Target();
      if (!target && !(needsNothing && isAnywhere)) return false;
      if (std::exchange(seen, step) != step) return false; // the step's cover opens in the next frame
      Touch(isAnywhere ? *step->Object().Get<TouchArea>() : *target);
      ++touches;
      Wait(1.2);
      return false;
    });
    EXPECT_TRUE(ends) << "it never ends";
    return touches;
  }

  // Checks that nothing of the lesson is left.
  static void ExpectFree() {
    EXPECT_FALSE(TutorialManager::IsRunning());
    EXPECT_FALSE(Teacher().TalkState || Teacher().TouchTutorialState);
    Frame(2);
    EXPECT_FALSE(IsShown("UI_Tutorial"));
    EXPECT_FALSE(IsWindowOpen());
  }
};

class LessonsInBothEditions : public Lessons, public testing::WithParamInterface<bool> {
 public:
  LessonsInBothEditions() : Lessons(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(InKw, LessonsInBothEditions, testing::Bool());

TEST_P(LessonsInBothEditions, EachIsFollowedToItsEndByTheTouchesThatItAsksFor) {
  constexpr std::pair<int, int> lessons[] = {{205, 5}, {208, 2}, {238, 4}, {211, 7}, {213, 5}, {212, 6},
                                             {209, 2}, {214, 6}, {210, 4}, {220, 5}, {222, 4}, {221, 4},
                                             {223, 4}, {224, 5}, {299, 3}, {237, 5}, {216, 5}};
  for (const auto& [lesson, touches] : lessons) {
    SCOPED_TRACE(lesson);
    Teacher().QuestTutorialStart(lesson);
    // A lesson about stats, which players in KW can't distribute.
    const bool isTaught = lesson != 212 || !IsKwEdition();
    ASSERT_EQ(TutorialManager::IsRunning(), isTaught);
    if (isTaught) EXPECT_EQ(Follow(), touches);
    CloseUIAll();
    Frame(2);
    ExpectFree();
    Teacher().QuestTutorialStart(lesson);
    EXPECT_FALSE(TutorialManager::IsRunning()) << "a second time";
  }
}

class LessonsInDungeons : public Lessons, public testing::WithParamInterface<std::tuple<bool, int>> {
 public:
  LessonsInDungeons() : Lessons(std::get<0>(GetParam())) {}
};
INSTANTIATE_TEST_SUITE_P(InKw, LessonsInDungeons,
                         testing::Combine(testing::Bool(), testing::Values(225, 226, 228, 229, 230)));

TEST_P(LessonsInDungeons, TheListComesToTheOneThatIsMeant) {
  Teacher().ResetTutorialComplete(); // otherwise the lessons would count as finished, like the hero's quests
  Teacher().InitDungeonTutorialInfo({});
  UserInfo::instance().SetLevel(1);
  UI_SingleDungeon::instance->SetShowUnlockAnimation(1);
  UserInfo::instance().SetLevel(60); // all dungeons open with the list
  Teacher().QuestTutorialStart(std::get<1>(GetParam()));
  const double begin = Time().time;
  EXPECT_EQ(Follow(), 3);
  EXPECT_LT(Time().time - begin, 10);
  EXPECT_FALSE(Teacher().TalkState || Teacher().TouchTutorialState);
}

TEST_F(Lessons, NoneShowsTheWayToAnotherModeWhereNobodyCanGoThere) {
  Teacher().ResetTutorialComplete();
  Teacher().InitDungeonTutorialInfo({});
  ASSERT_TRUE(TravelTo(mineRegion, {100, 30}));
  Teacher().QuestTutorialStart(226);
  EXPECT_FALSE(TutorialManager::IsRunning());
  EXPECT_TRUE(InTime([] { return FindText("IDS_System_ContentsMine").has_value(); }));
}

TEST_P(LessonsInBothEditions, AWeaponIsRaisedAndWornOnceThereIsABetterOne) {
  constexpr int wearing = 215, raising = 232, combining = 233;
  constexpr std::int32_t legendarySword = 11015001, log = 11001002;
  practice::Bag& bag = Client().player->Leader().bag;
  Teacher().ResetTutorialComplete(); // otherwise the lessons would count as finished, like the hero's quests
  const auto better = std::ranges::find_if(
      bag.pieces, [](const auto& entry) { return std::cmp_equal(entry.second.itemID, legendarySword); });
  ASSERT_NE(better, bag.pieces.end());
  GameItem::instance->RemoveInventoryItemData(better->first);
  bag.pieces.erase(better);
  EXPECT_FALSE(Teacher().IsNeeded(wearing)) << "his own is the best that he has";
  CSPACKET_EQUIPITEMINFO& sword = bag.AddPiece(legendarySword);
  sword.level = 30;
  GameItem::instance->AddInventoryItemData(std::vector{sword});
  GameItem::instance->AddInventoryItemData(std::vector{bag.AddPiece(log)});
  for (const auto& [lesson, touches] : {std::pair{raising, 7}, {combining, 5}, {wearing, 4}}) {
    SCOPED_TRACE(lesson);
    ASSERT_TRUE(Teacher().IsNeeded(lesson));
    Teacher().QuestTutorialStart(lesson);
    EXPECT_EQ(Follow(), touches);
    CloseUIAll();
    Frame(2);
    ExpectFree();
    EXPECT_FALSE(Teacher().IsNeeded(lesson)) << "a second time";
  }
}

// A template may use any of these commands, although only some are used.
TEST_F(Lessons, ACommandDoesWhatItsButtonWouldDo) {
  using enum TutorialCommandType;
  constexpr std::int32_t log = 11001002;
  constexpr WorldMap_CM_Protocol nothing{};
  GameItem::instance->AddInventoryItemData(std::vector{Client().player->Leader().bag.AddPiece(log)});
  const std::tuple<TutorialCommandType, std::string_view, WorldMap_CM_Protocol> commands[] = {
      {OpenInventory, "Panel_Inven_CN(Clone)", nothing},
      {ClickConsumeTab, "Panel_Inven_CN(Clone)", nothing},
      {ClickInventoryCurrentTabListFirstItem, "Panel_EtcItemPopup(Clone)/Group_EtcItemInfo", nothing},
      {CloseUI, "Panel_Inven_CN(Clone)", nothing},
      {ClickStatus, "Anchor_Center/Panel_Status", nothing},
      {ClickAddStatus, "Anchor_Center/Panel_Status", nothing},
      {ClickReinforeStatus, "Anchor_Center/Panel_Status", CM_HERO_STAT_SET},
      {ClickEquipWeaponSlot, "BottomBtnGroup/Btn_Reinforce_Equip", nothing},
      {OpenReinforcePopup, "Group_Reinforce", nothing},
      {ClickLevelUpListFirstItem, "Group_Reinforce", nothing},
      {OpenSkillManagement, "SKill_Left", nothing},
      {ClickSelectSkill, "SKill_Left", nothing},
      {ClickChangeSkill, "Panel_SkillSettingDesc", nothing},
  };
  for (const auto& [command, shown, asked] : commands) {
    SCOPED_TRACE(NameOf(command));
    if (command == OpenSkillManagement) CloseUIAll();
    Frame(3);
    const auto before = server.world.TimesReceived(asked);
    TutorialCommand& step = NewObject("Command", Interface("")).Add<TutorialCommand>();
    step.commandType = command;
    step.ExecuteCommand();
    step.Object().Destroy();
    Wait(1);
    if (!shown.empty()) EXPECT_TRUE(IsShown(shown));
    if (asked != nothing) EXPECT_EQ(server.world.TimesReceived(asked), before + 1);
    if (command == ClickLevelUpListFirstItem)
      EXPECT_EQ(UI_CharManagement::instance->listMultiSelectedItems.size(), 1u) << "the material is chosen";
  }
}

TEST_F(Lessons, ALostAnswerLetsOneWaitForTheNextTouch) {
  const auto touch = [] {
    ASSERT_TRUE(InTime([] { return FindInScene<TouchStep>()->Target() != nullptr; }));
    Frame(2);
    Touch(*FindInScene<TouchStep>()->Target());
    Wait(2);
  };
  Teacher().QuestTutorialStart(212);
  ASSERT_NO_FATAL_FAILURE(touch());
  const auto aboutStats = FindInScene<TouchStep>();
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_HERO_STATWINDOW_ALLINFOS"});
  ASSERT_NO_FATAL_FAILURE(touch());
  EXPECT_EQ(FindInScene<TouchStep>(), aboutStats);
  ASSERT_NO_FATAL_FAILURE(touch());
  EXPECT_NE(FindInScene<TouchStep>(), aboutStats);
}

TEST_F(Lessons, AFirstDrawThatWasRefusedIsForgottenWithTheShop) {
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_SHOP_BUY"});
  Teacher().QuestTutorialStart(299);
  Follow();
  CloseUIAll();
  Frame(2);
  Teacher().GachaCloseTuto(); // as after a later draw
  EXPECT_FALSE(TutorialManager::IsRunning());
}

TEST_F(Lessons, WhoIsTakenAwayFromOneIsFree) {
  constexpr int skillLevel = 238, potion = 211;
  const std::tuple<const char*, int, std::function<void()>> ends[] = {
      {"a warp", skillLevel, [this] { EXPECT_TRUE(TravelTo(shore, {100, 100})); }},
      {"a lost connection", skillLevel, [] { UI_PopupExit::Open(EXIT_POPUP_TYPE::RECONNECT); }},
      {"the button to skip it", skillLevel, [] { Wait(1.1), Tap("btn_TutorialSkip"); }},
      {"a window that doesn't open", potion, [] { Wait(TouchStep::patience + 1); }}};
  for (const auto& [name, lesson, end] : ends) {
    SCOPED_TRACE(name);
    Teacher().QuestTutorialStart(lesson);
    ASSERT_TRUE(FindInScene<TouchStep>());
    Back();
    EXPECT_TRUE(TutorialManager::IsRunning()) << "it has a button of its own";
    if (name == std::string_view("a window that doesn't open")) SetShown(UI_Shortcut_MMO::instance, false);
    end();
    TakeExitPopup();
    SetShown(UI_Shortcut_MMO::instance, true);
    Frame(2);
    ExpectFree();
  }
  Teacher().QuestTutorialStart(potion);
  EXPECT_FALSE(TutorialManager::IsRunning()) << "what can't be pointed at would come again and again";
}

TEST_F(Lessons, APotionThatWasTakenOutForOneIsPutBackIfItEndsEarly) {
  const auto potion = [] { return ThisHero().Of<QuickSlots>().ItemIn(0); };
  const auto before = potion();
  ASSERT_NE(before, 0);
  const std::function<void()> ends[] = {[this] { EXPECT_TRUE(TravelTo(shore, {100, 100})); },
                                        [] { Tap("btn_TutorialSkip"); }};
  for (const auto& end : ends) {
    Teacher().QuestTutorialStart(211);
    Follow([&potion] { return potion() == 0; });
    ASSERT_TRUE(TutorialManager::IsRunning());
    end();
    EXPECT_TRUE(InTime([&] { return potion() == before; }));
  }
}

TEST_F(Lessons, APotionIsNotPutIntoTheSlotsOfAnotherHero) {
  const auto potion = [] { return ThisHero().Of<QuickSlots>().ItemIn(0); };
  Teacher().QuestTutorialStart(211);
  Follow([&potion] { return potion() == 0; });
  NetworkManager::instance().userId += " the second"; // as if the player had signed in with another account
  Tap("btn_TutorialSkip");
  Wait(3);
  EXPECT_EQ(potion(), 0);
}

TEST_F(Lessons, WhoIsDisconnectedMeanwhileCanReadWhyAndLeave) {
  Frame(40, 0.1); // since the player's last touch
  Teacher().QuestTutorialStart(238);
  constexpr int idle = 40;
  Packet_ErrorMessage::Disconnect_Error(idle);
  Frame(2);
  EXPECT_EQ(TapTarget("UI_Popup_OneButton/Frame/SpriteFrame/ButtonOK").problem, "");
  Frame(700, 0.1);
  EXPECT_TRUE(IsShown("UI_Popup_OneButton")) << "he reads it when he comes back";
}

TEST_F(Lessons, WhoFallsMeanwhileCanRise) {
  Teacher().QuestTutorialStart(238);
  practice::Zone zone = Zone();
  practice::ApplyDamage(zone, Client().player->location.objectId, {.damage = 1e9f, .ignoresDefence = true});
  EXPECT_TRUE(InTime([] { return !TutorialManager::IsRunning(); }));
  Frame(2);
  EXPECT_FALSE(IsShown("UI_Tutorial") || Teacher().TouchTutorialState);
}

TEST_F(Lessons, TheFirstBattleWaitsForWhoWantsToLeaveIt) {
  const std::string popup = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/";
  WorldMap_PacketManager::instance->ChangeSingleMode(SingleDungeonType::TUTORIAL, true);
  ASSERT_TRUE(InTime([] { return IsShown("Obj/Info/Box/btn_AutoMove"); }));
  Client().Close();
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  Wait(3);
  EXPECT_TRUE(IsShown("Obj/Info/Box/btn_AutoMove")) << "it goes on where it was";
  for (const bool leaves : {false, true}) {
    Tap("Obj/btn_Exit");
    ASSERT_TRUE(InTime([&popup] { return IsShown(popup + "ButtonTwo"); }));
    EXPECT_EQ(Time().scale, 0);
    Tap(popup + (leaves ? "ButtonTwo" : "ButtonOne"));
    EXPECT_EQ(Time().scale, 1);
    EXPECT_EQ(TutorialManager::IsRunning(), !leaves);
  }
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(server.world.TimesReceived(CM_GAME_FINISH_TUTORIAL), 1);
  ExpectFree();
}

TEST_F(Lessons, ATalkIsSavedOnceItHasBeenHeard) {
  Teacher().InitDungeonTutorialInfo({});
  Teacher().ContentDungeonTutorialStart(200);
  ASSERT_TRUE(IsShown("UI_Tutorial/Camera/Descript"));
  EXPECT_TRUE(Teacher().TalkState);
  EXPECT_EQ(TextAt("Descript/Speaker_R/Label"), "Mira");
  Wait(0.5);
  Tap("SpriteNext");
  EXPECT_TRUE(Within(7, [] { return !TutorialManager::IsRunning(); })) << "three seconds for a line";
  ExpectFree();
  EXPECT_EQ(server.world.TimesReceived(CM_TUTORIAL_SAVE), 1);
  Teacher().ContentDungeonTutorialStart(200);
  EXPECT_FALSE(TutorialManager::IsRunning());
}

// The beginning of the story, shown in the title while the bundles are downloaded.
TEST_F(Lessons, AStoryGoesOnByItselfOrAtATouch) {
  LoadTemplate("NotBundle/Title/Prologue")->CopyUnder(Interface(""));
  Wait(1);
  EXPECT_TRUE(IsShown("Stage/Step0") && !TextAt("Title/Label").empty());
  Tap("Prologue/Cover");
  EXPECT_TRUE(IsShown("Stage/Step1"));
  Tap("Prologue/Cover");
  EXPECT_TRUE(IsShown("Stage/Step1")) << "too early";
  Wait(6.1);
  EXPECT_TRUE(IsShown("Stage/Step2"));
  Wait(6.1);
  EXPECT_TRUE(TextAt("Title/Label").empty());
}

} // namespace
