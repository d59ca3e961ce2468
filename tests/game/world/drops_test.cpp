/*
 * Checks how rewards are booked and shown: totals and levels go into the user's status, items and
 * lines climb in the drop panel, and a new level raises alarms. The Drops tests mostly build a
 * reward packet and pass it to the panel through Win; a few let the practice server hand out the
 * reward instead. Further tests cover the rewards for resting in town and the frame that shows a
 * target's hit points. The status and the panels are singletons, so each step builds on what the
 * steps before it have left there.
 */
#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quest/quest_guide_manager.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/item_info.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/page.h"
#include "world/field/world_map_field_manager.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_world_map_field_drop.h"
#include "world/windows/ui_world_map_lobby_drop.h"

namespace {

using enum WorldMap_SM_Protocol;
using Texts = std::vector<std::string>;

// Counts and texts come from the labels that GetAllBelow returns, and the tests rely on finished
// entries dropping out of that list. The pool must exist below the panel.
Texts ShownTexts(const Component& panel, std::string_view pool) {
  Texts texts;
  for (const auto& label : panel.Object().Find(pool)->GetAllBelow<Label>()) texts.push_back(label->Text());
  return texts;
}

// Returns the live record and not a copy, so a test can also set a level through it.
CharacterStatus& Status() {
  return UserInfo::instance().GetCurrentCharacterStatus();
}

bool TouchesAreBlocked() {
  return IsShown("UI_ControllInputLimitation");
}

class Drops : public FieldGame {
 protected:
  static UI_WorldMap_FieldDrop& Panel() { return *UI_WorldMap_FieldDrop::instance; }

  // The totals are worked out from the present status, so a reward has to be built right before it
  // is used. Gold is the exception: the final sum is 4321 whatever the hero had, and doesn't
  // follow from the 7 added.
  static auto Reward(std::size_t items, int levelsGained = 0) {
    Receive_Monster_Reward_Info reward(SM_MONSTER_REWARD_INFO);
    reward.lst_count_item.assign(items, {52001003, 1});
    reward.level = Status().Level + levelsGained;
    reward.isLevelUp = levelsGained != 0;
    reward.addExp = 1200;
    reward.finalExp = Status().TotalExp + reward.addExp;
    reward.addGold = 7;
    reward.finalGold = 4321;
    return reward;
  }

  // The totals are taken first, then the loot, and both come from the same packet.
  static void Win(const Receive_Monster_Reward_Info& reward) {
    Panel().TakeTotals(reward);
    Panel().TakeLoot(reward);
  }
};

TEST_F(Drops, ItemsWaitForAFreeEntryAndLinesClimb) {
  GameOption::instance->servermode = e_Server_Mode::KW; // only this edition's frame shows the gold
  const std::int64_t total = Status().TotalExp;
  Win(Reward(7));
  Panel().DropWealth(WealthType::PKGold, -1500);
  // A change of zero must not produce a line, which is why just two lines are expected below: the
  // 1,200 of the reward and the 1,500 lost.
  Panel().DropWealth(WealthType::EXP, 0);
  Wait(0.5);
  EXPECT_EQ(UserInfo::instance().GetGold(), 4321);
  EXPECT_EQ(Status().TotalExp, total + 1200);
  EXPECT_EQ(UI_UserInfo_mmo::instance->Object().FindNamed("lbl_gold")->Get<Label>()->Text(), "4,321");
  // The panel has six entries, so the seventh item waits. Four seconds after the reward the first
  // six are gone and the seventh is shown alone.
  EXPECT_EQ(ShownTexts(Panel(), "Drop_Item").size(), 6);
  const Texts lines = ShownTexts(Panel(), "Drop_Exp");
  ASSERT_EQ(lines.size(), 2);
  EXPECT_EQ(lines[0], "[7AFF87FF]EXP +1,200");
  EXPECT_TRUE(lines[1].ends_with(" -1,500")) << lines[1];
  ExpectGoodLooks(Panel().Object().Path());

  Wait(3.5);
  EXPECT_EQ(ShownTexts(Panel(), "Drop_Item").size(), 1);
  EXPECT_EQ(ShownTexts(Panel(), "Drop_Exp"), Texts{});
}

TEST_F(Drops, ItemsOfTwoMonstersLieSideBySide) {
  for (int kills = 0; kills < 2; ++kills) {
    Win(Reward(2));
    // Half a second lets the first pair climb, so that the second pair enters while the first is
    // still shown.
    Wait(0.5);
  }
  std::vector<float> heights;
  for (const auto& label : Panel().Object().Find("Drop_Item")->GetAllBelow<Label>())
    heights.push_back(label->Object().Parent()->LocalPosition().y);
  ASSERT_EQ(heights.size(), 4);
  std::ranges::sort(heights);
  // Sorted heights make it enough to compare neighbours: if each pair is at least 25 apart, no two
  // of the four entries overlap.
  for (std::size_t upper = 1; upper < heights.size(); ++upper)
    EXPECT_GE(heights[upper] - heights[upper - 1], 25);
}

TEST_F(Drops, LinesOfGoldDoNotCoverAWindow) {
  SceneObject& window = NewObject("Mail");
  OpenAs(Page::Mail, window);
  // The open window comes first, when no earlier notice can linger in the label. The same reward
  // then has to show its text once the window is closed.
  for (const bool isOpen : {true, false}) {
    window.SetActive(isOpen);
    Win(Reward(0));
    Frame(3);
    EXPECT_EQ(TextAt("LabelNotice1"), isOpen ? "" : "Obtained 7 gold.");
  }
}

TEST_F(Drops, TheWinnerOfADuelGetsCoinsAndTheLosersGems) {
  const auto loser = Stranger("Bo", {102, 100});
  practice::Purse& purse = loser->Leader().purse;
  purse.Add(WealthType::Cash, 100);
  // Both sums are read before the blow, so that the 20 gems can be followed from one purse to the
  // other. The 100 added above make sure that the loser has enough.
  const std::uint64_t his = purse.Amount(WealthType::Cash),
                      own = UserInfo::instance().GetGoods(WealthType::Cash);
  practice::Zone zone = Zone();
  // A million points of damage end the duel with one blow, and naming the hero as attacker makes
  // him the winner.
  ApplyDamage(zone, loser->location.objectId, {.attackerId = Hero()->objectID, .damage = 1e6});
  ASSERT_TRUE(InTime([] { return !ShownTexts(Panel(), "Drop_Exp").empty(); }));
  EXPECT_TRUE(ShownTexts(Panel(), "Drop_Exp")[0].ends_with(" +10"));
  EXPECT_EQ(UserInfo::instance().GetGoods(WealthType::Cash), own + 20);
  EXPECT_EQ(purse.Amount(WealthType::Cash), his - 20);
}

TEST_F(Drops, LootThatStacksIsCountedInTheBag) {
  constexpr std::uint32_t leather = 52001002;
  const practice::Bag& bag = Client().player->Leader().bag;
  const int before = bag.Count(leather);
  const auto slime = practice::ZoneMonster::Make(1);
  practice::Zone zone = Zone();
  // Loot depends on chance, so up to 200 kills are rewarded. The loop stops at the first leather,
  // which is why the client must count exactly one more.
  for (int kills = 0; kills < 200 && bag.Count(leather) == before; ++kills)
    practice::Reward(zone, *zone.HeroOf(Client()), *slime);
  Frame(3);
  EXPECT_EQ(Hero()->GetItemCount(leather), before + 1);
}

TEST_F(Drops, NewLootLeadsTheListOfTheOpenBag) {
  constexpr std::uint64_t sword = 987654;
  // The bag has to be open before the reward comes, as the test is about a list that is already on
  // screen.
  UI_CharManagement::Open();
  Frame(3, 0.2);
  auto reward = Reward(0);
  CSPACKET_EQUIPITEMINFO& piece = reward.lst_equip_item.emplace_back();
  piece.uniqueID = sword;
  piece.itemID = 11011001;
  Win(reward);
  Frame(3);
  EXPECT_EQ(UI_CharManagement::instance->invenPanel->scroll_item->GetItemListData(0)->GetUniqueID(), sword);
}

TEST_F(Drops, AHiddenPanelBooksTheRewardAndShowsTheNext) {
  const int level = Status().Level;
  Win(Reward(7));
  // The panel is hidden while it still has items of the first reward to show. The second reward
  // must raise the level all the same.
  Panel().Object().SetActive(false);
  Win(Reward(1, 1));
  Frame(2);
  EXPECT_EQ(Hero()->level, level + 1);
  EXPECT_EQ(QuestGuideManager::instance->localPlayer_Level, level + 1);
  Win(Reward(1, 5000));
  EXPECT_EQ(Status().Level, level + 1) << "a level beyond the table is not taken";

  Panel().Object().SetActive(true);
  // One item and one line are expected, so whatever was left of the three earlier rewards must not
  // come back with the panel.
  Win(Reward(1));
  Wait(0.5);
  EXPECT_EQ(ShownTexts(Panel(), "Drop_Item").size(), 1);
  EXPECT_EQ(ShownTexts(Panel(), "Drop_Exp").size(), 1);
}

TEST_F(Drops, ANewLevelBlocksTouchesOnlyForItsAlarm) {
  Win(Reward(0, 1));
  Wait(0.3);
  EXPECT_TRUE(TouchesAreBlocked());
  // The alarm must have released the touches by then, or the player could no longer do anything.
  Wait(8);
  EXPECT_FALSE(TouchesAreBlocked());
}

TEST_F(Drops, TwoLevelsAtOnceTellWhatTheFirstHasOpenedToo) {
  Status().Level = 9;
  // The level was written straight into the record, so those who follow it have to be told. The
  // reward then leads from 9 to 11 and passes over 10, whose unlocked features must be announced
  // as well.
  NotifyChanged(Change::Level);
  Frame(2);
  Win(Reward(0, 2));
  EXPECT_TRUE(Within(20, [] { return IsShown("UI_Popup_UnlockPush"); }));
}

TEST_F(Drops, ANewLevelComesBeforeWhatItUnlocks) {
  AlarmMessageManager& alarms = AlarmMessageManager::instance();
  WorldMap_MonsterManager& monsters = *Owner().GetMonsterManager();
  constexpr std::uint32_t id = 9999;
  monsters.ActivateMonsters_Pool(
      {.objectID = id, .pos = {103, 100}, .dir = {}, .zenID = 1, .hp = 9, .destnation = {}});
  const auto monster = monsters.GetMonsterController(id);
  ASSERT_TRUE(monster);
  auto reward = Reward(0, 1);
  reward.targetObjectID = id;
  // The reward is tied to the living monster and is paid out when it dies. Until then the unlock
  // alarm started below has to hold back its banner.
  monsters.SetDropItemInfo(std::make_shared<Receive_Monster_Reward_Info>(reward));
  alarms.Start_Alarm(eAlarmGroup::ALARM_UNLOCK, eDialogType::ONLY_TIME, "Arena", {}, {}, 0, 13);
  Wait(1);
  EXPECT_FALSE(alarms.ShowsBanner());
  monster->Die(false);
  Wait(0.3);
  // The death releases the reward, and the new level is told in the center first. The popup for
  // what was unlocked may follow later.
  EXPECT_TRUE(alarms.IsTellingInCenter());
  EXPECT_TRUE(Within(20, [] { return IsShown("UI_Popup_UnlockPush"); }));
}

using RestDrops = TownGame;

TEST_F(RestDrops, RaiseTheLevelOnlyBeyondItsThreshold) {
  const int level = Status().Level;
  Receive_Hero_RestGame_Reward reward(SM_HERO_RESTGAME_REWARD);
  // The table holds running totals. This amount brings the hero exactly to the entry for his
  // level, which isn't enough to rise: it takes one point more, and that point is then all he has
  // on the new level.
  reward.nExp = TableManager::instance->lst_levelExp.at(level) - Status().TotalExp;
  const std::int64_t first = reward.nExp;
  Handle(reward);
  EXPECT_EQ(Status().Level, level);
  reward.nExp = 1;
  Handle(reward);
  EXPECT_EQ(Status().Level, level + 1);
  EXPECT_EQ(Status().Exp, 1);
  EXPECT_EQ(QuestGuideManager::instance->localPlayer_Level, level + 1); // determines which quests are offered
  EXPECT_EQ(UI_WorldMap_LobbyDrop::instance->reward_exp, first + 1);
  EXPECT_EQ(ShownTexts(*UI_WorldMap_LobbyDrop::instance, "Drop_Exp").size(), 2);
  // The last entry of the table on top of what he already has goes beyond every threshold, so this
  // checks that the level stops at the end.
  reward.nExp = static_cast<std::uint64_t>(TableManager::instance->lst_levelExp.back());
  Handle(reward);
  EXPECT_EQ(Status().Level, 60); // the highest one
}

class TargetFrame : public FieldGame {
 protected:
  static constexpr std::uint32_t target = 77;
  static constexpr int ordinary = 0, raidBoss = 4;

  static UI_MonsterInfo_MMO& Target() { return *UI_MonsterInfo_MMO::instance; }
  static SceneObject& Part(const std::string& path) { return *Target().Object().Find("Body/" + path); }
  // Two gauges lie over each other: the first shows the new value soon after a hit, the second
  // stays at the old one for a moment and then follows.
  static float Layer(int number) {
    return Part(Format("Field/SpriteHpGauge{0}", number)).Get<Sprite>()->Fill();
  }
  static std::string Number() { return Part("Common/LabelHP").Get<Label>()->Text(); }
};

TEST_F(TargetFrame, FollowsTheHerosOwnHitsAndHidesAfterThem) {
  // A hit by somebody else must not open the frame, so the attacker's id is one off the hero's.
  Target().Activate(ordinary, "Slime", Hero()->objectID + 1, target, 0);
  EXPECT_FALSE(Part("Common").Shown());
  Target().Activate(ordinary, "Slime", Hero()->objectID, target, 2);
  Target().SetHp(1000, 400, 1000, ordinary, target, true, false);
  // Neither this rise to 900 nor the hit on another target below may change the display, which has
  // to stay at 400 of 1,000, or 0.4.
  Target().SetHp(400, 900, 1000, ordinary, target, true, false);
  Target().SetHp(400, 100, 1000, ordinary, target + 1, true, false);
  Wait(0.3);
  EXPECT_EQ(Number(), "400/1,000");
  EXPECT_FLOAT_EQ(Layer(1), 0.4f);
  EXPECT_FLOAT_EQ(Layer(2), 1);
  ExpectGoodLooks(Target().Object().Path());
  Wait(1);
  EXPECT_FLOAT_EQ(Layer(2), 0.4f);

  // A value below zero is shown as 0, and a maximum of 0 must not upset the fill of the gauge.
  Target().SetHp(400, -50, 0, ordinary, target, true, false);
  EXPECT_EQ(Number(), "0/0");
  // The two waits enclose the moment of hiding: the frame is still there after 2.8 seconds and
  // gone after 3.2.
  Wait(2.8);
  EXPECT_TRUE(Part("Field").Shown());
  Wait(0.4);
  EXPECT_FALSE(Part("Common").Shown());
}

TEST_F(TargetFrame, InADungeonShowsOnlyTheBossAndStays) {
  // In a dungeon the kind of monster decides and not the attacker, which is why 0 is passed for
  // him in both calls.
  Owner().IsDungeon = true;
  Target().Activate(ordinary, "Slime", 0, target, 0);
  EXPECT_FALSE(Part("Common").Shown());
  Target().ActivateUserInfo("Rival", {}, target + 1);
  Target().Activate(raidBoss, "King", 0, target, 0);
  // Far longer than the 3 seconds or so after which the frame hides in the field.
  Wait(11);
  EXPECT_TRUE(Part("Raid").Shown());
  EXPECT_FALSE(Part("Player").Shown());
}

} // namespace
