/*
 * Checks how the buffs of a hero in town switch states on and off and change the hero's stats.
 * Start and the zone packets feed buffs into one WorldMap_BuffState, which calls the handlers kept
 * for each state. For six states the fixture swaps those handlers for ones that record their
 * calls, so tests compare lines of text; other states keep their own handlers, and their effect is
 * read from the hero's status. Buffs end by id, by a zone packet, by clearing or by the clock.
 */
#include "world/buffs/world_map_buff_state.h"

#include "core/settings/present_region.h"
#include "kit/inventory_game.h"
#include "player/stats/status_buff.h"
#include "protocol/hero/buffs.h"

using enum StateAttribute;
using Lines = std::vector<std::string>;

namespace {

constexpr std::uint16_t demonForm = 1, ironSkin = 2, townBlessing = 5, poison = 6, powerTonic = 7, might = 15,
                        warCry = 21, attackTalisman = 24, advertisementPass = 517, festival = 4005,
                        callToArms = 10006;

// The player's hero in a town. Some states record the calls of their handlers.
class WorldBuffs : public InventoryGame {
 public:
  WorldBuffs() {
    SetPresentRegion(2100);
    buffs.Initialize(true);
    for (const StateAttribute state :
         {ATTACK_DAMAGE_VALUE, DEFENCE_VALUE, POISON_DOT, ANGRY, ADD_EXP, ADD_GOLD}) {
      // The state is copied into each handler, since the loop variable is gone by the time a buff
      // calls it.
      const auto note = [this, state](std::string_view what) {
        return [=, this](const BuffInfo& info) {
          calls.push_back(fmt::format("{} {} {}", what, NameOf(state), info.value));
        };
      };
      const auto release = [this](StateAttribute ended) { calls.push_back("release " + NameOf(ended)); };
      // Replaced after Initialize has run, so that the recording handlers are the ones in place
      // when buffs start.
      buffs.dic_buffList[state] =
          std::make_shared<BuffFunction>(BuffFunction{note("apply"), release, note("tick")});
    }
  }

  // Every buff started here lasts 10 seconds, a length that the test of the clock relies on.
  void Start(std::uint16_t id, std::vector<float> values) {
    CSPACKET_BUFFINFO buff;
    buff.buffID = id;
    buff.durationTime = 10;
    buff.value = std::move(values);
    buffs.AddBuff(buff, false);
  }
  // Hands over the record and empties it, so each check sees only the calls made since the last
  // one.
  Lines Calls() { return std::exchange(calls, {}); }

  WorldMap_BuffState& buffs = NewObject("Hero").Add<WorldMap_BuffState>();
  Lines calls;
};

TEST_F(WorldBuffs, AStartSetsTheStatesOfItsRow) {
  const std::tuple<std::uint16_t, std::vector<float>, Lines> starts[] = {
      {festival, {5, 6}, {"apply ADD_EXP 5", "apply ADD_GOLD 6"}},
      {callToArms, {30}, {"apply ATTACK_DAMAGE_VALUE 30", "apply DEFENCE_VALUE 0"}}, // one value is missing
      {20002, {}, {"apply ANGRY 0"}},
      {2001, {1}, {}},
      {townBlessing, {1}, {}}, // a buff of the map
      {777, {1}, {}},
  };
  for (const auto& [id, values, expected] : starts) {
    Start(id, values);
    EXPECT_EQ(Calls(), expected) << id;
  }
  EXPECT_TRUE(buffs.dic_mapBuff.contains(townBlessing));
  buffs.AllBuffClear();
  // One release for each state applied above: two from festival, two from callToArms and one from
  // 20002.
  EXPECT_EQ(Calls().size(), 5);
  EXPECT_TRUE(buffs.dic_mapBuff.empty());
  EXPECT_FALSE(buffs.CheckBuff(ANGRY));
}

TEST_F(WorldBuffs, AStateLastsUntilTheLastOfItsBuffsEnds) {
  const auto& stats = UserInfo::instance().GetCurrentCharacterBuffStatus().dic_status;
  Start(powerTonic, {10});
  Start(callToArms, {30, 40});
  // The later buff's 30 replaces the 10 of the first and is not added to it. When it ends, the
  // state stays on and the stat goes back to 10.
  EXPECT_EQ(stats.at(201).value, 30);
  buffs.EndBuff(callToArms);
  EXPECT_TRUE(buffs.CheckBuff(ATTACK_DAMAGE_VALUE));
  EXPECT_EQ(stats.at(201).value, 10);
  // Only callToArms gave this stat, so nothing holds it any longer.
  EXPECT_FALSE(stats.contains(207));
  buffs.EndBuff(powerTonic);
  EXPECT_FALSE(buffs.CheckBuff(ATTACK_DAMAGE_VALUE));
  EXPECT_FALSE(stats.contains(201));
}

TEST_F(WorldBuffs, AStatReturnsToWhatTheOtherBuffsGive) {
  constexpr std::int32_t attack = 2001;
  const auto& stats = UserInfo::instance().GetCurrentCharacterBuffStatus().dic_status;
  Start(attackTalisman, {1000});
  Start(warCry, {2000});
  buffs.EndBuff(warCry);
  ASSERT_TRUE(stats.contains(attack));
  // 1000 is what the remaining talisman gives; the stat disappears only when that ends too.
  EXPECT_EQ(stats.at(attack).value, 1000);
  buffs.EndBuff(attackTalisman);
  EXPECT_FALSE(stats.contains(attack));

  Start(might, {1000});
  Start(demonForm, {3000});
  buffs.EndBuff(might);
  // demonForm is still running, but it does not keep the attack entry alive once might has ended.
  EXPECT_FALSE(stats.contains(attack));
}

TEST_F(WorldBuffs, AZonesBuffLeavesNeitherIconNorStateBehind) {
  Receive_ZoneMapBuff zone;
  zone.buffID = townBlessing;
  buffs.ApplyBuff(zone);
  EXPECT_TRUE(buffs.dic_mapBuff.contains(townBlessing));
  buffs.EndBuff(zone);
  EXPECT_TRUE(buffs.dic_mapBuff.empty());

  // Unlike the blessing, poison sets a state even when a zone brings it, and clearing must release
  // that state.
  zone.buffID = poison;
  buffs.ApplyBuff(zone);
  buffs.AllBuffClear();
  EXPECT_EQ(Calls().back(), "release POISON_DOT");
}

TEST_F(WorldBuffs, OnlyActiveStatesTick) {
  const CSPACKET_BUFFSTRUCK tick{.buffID = poison, .damage = 12};
  // This strike comes before the buff starts and must leave no record. The one after the start is
  // passed on with its damage of 12 as the value.
  buffs.BuffStrike(tick);
  Start(poison, {1});
  buffs.BuffStrike(tick);
  EXPECT_EQ(Calls(), (Lines{"apply POISON_DOT 1", "tick POISON_DOT 12"}));
}

TEST_F(WorldBuffs, ABuffCollidesWithItselfAndItsGroup) {
  Start(ironSkin, {1});
  Start(poison, {1});
  // Group 0 matches no one, so only the buff's own id can collide here. Id 99 is not running and
  // collides through group 2 alone.
  EXPECT_TRUE(buffs.CheckGroupBuffID(poison, 0));
  EXPECT_TRUE(buffs.CheckGroupBuffID(99, 2));
  EXPECT_FALSE(buffs.CheckGroupBuffID(99, 0));
}

TEST_F(WorldBuffs, InATownItEndsByTheClock) {
  Start(ironSkin, {1});
  Start(advertisementPass, {0}); // has no state
  // 99 frames of 0.1 seconds make 9.9, just short of the 10 seconds. The 13 frames below bring it
  // to 11.2, when both buffs must be gone, even the one without a state.
  Frame(99, 0.1);
  EXPECT_TRUE(buffs.CheckBuff(DEFENCE_VALUE));
  EXPECT_TRUE(buffs.CheckGroupBuffID(advertisementPass, 0));
  Frame(13, 0.1);
  EXPECT_FALSE(buffs.CheckBuff(DEFENCE_VALUE));
  EXPECT_FALSE(buffs.CheckGroupBuffID(advertisementPass, 0));
}

} // namespace
