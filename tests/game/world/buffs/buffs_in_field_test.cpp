/*
 * Gives buffs to the hero and to monsters and checks what the client makes of them: numbers,
 * states, effects and icons. Many tests go through Give, which acts on the practice server's zone
 * and lets a few frames pass so that the client hears of it; others hand a packet or a buff
 * straight to the client. The client's units are then compared with fixed results or with the
 * server's records. Many waits end just before or just after a buff does, so durations and waits
 * have to be changed together.
 */
#include "combat/units/unit_data.h"
#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "gear/items/renewed_buffs.h"
#include "hud/ui_buff.h"
#include "hud/ui_buff_icon.h"
#include "hud/ui_buttons.h"
#include "kit/look.h"
#include "kit/monster_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "practice/field/buffs.h"
#include "practice/field/happy_hours.h"
#include "practice/world/debug_commands.h"
#include "protocol/content/events.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/support_manager.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/panels/ui_user_info_mmo.h"

namespace {

using enum StateAttribute;

// The value that goes with an id has its own unit: haste of 2000 means 2000/10000, so the hero
// moves 1.2 times as fast, while rest of 10 heals ten hit points a second.
constexpr std::uint16_t haste = 3, rest = 4, blessing = 5, poison = 6, tonic = 7, stun = 8, mining = 31,
                        bonusExp = 3001;
constexpr int huntersHour = 33;

// For buffs that are added on the client alone. No server will announce their end, so the client's
// own clock or a call of EndBuff has to finish them.
CSPACKET_BUFFINFO ForThreeSeconds(std::uint16_t id) {
  CSPACKET_BUFFINFO buff;
  buff.buffID = id;
  buff.durationTime = 3;
  return buff;
}

class FieldBuffs : public MonsterGame {
 protected:
  // The zone is fetched anew at each call, so this also works after the hero has travelled.
  // Without the frames at the end, a check right after the call could run before the client has
  // received the buff.
  void Give(std::uint32_t target, practice::Buff buff) {
    auto zone = Zone();
    practice::GiveBuff(zone, target, buff);
    Frame(3);
  }
  // The effect may be a path, such as TopEffect/Stun. A node that was never created counts as not
  // shown, so a false result doesn't prove that the effect exists.
  static bool Shows(SceneObject& unit, const std::string& effect) {
    const auto node = unit.Find("SkillEffectParent/" + effect);
    return node && node->Shown();
  }
  static SceneObject& Bar() { return *UI_UserInfo_mmo::instance->Object().Find("Buffinfo"); }
  // Returns the icons from left to right.
  static std::vector<int> IconsIn(std::string_view group) {
    // The group must exist below the bar, as the result of Find is used unchecked. Icons at the
    // same x keep the order in which they were found, so overlapping icons still give a stable
    // list.
    auto icons = Bar().Find(group)->GetAllBelow<UI_BuffIcon>();
    std::ranges::stable_sort(icons, {}, [](auto icon) { return icon->Object().Position().x; });
    std::vector<int> ids;
    for (const auto icon : icons) ids.push_back(icon->statusId);
    return ids;
  }
};

TEST_F(FieldBuffs, ATalismanOfLifeAndPlacedPointsRaiseTheHealth) {
  const auto most = [] { return Hero()->unitData->maxHp; };
  const auto usual = most();
  Give(HeroId(), {practice::BuffWithStatus(static_cast<std::int32_t>(TARISMAN_INCREASE_HP)), 1, 1000});
  // 1000 ten-thousandths are a tenth, hence the factor 1.1. The margin of 2 leaves room for
  // rounding to whole hit points.
  EXPECT_NEAR(most(), usual * 1.1, 2);
  Wait(1.5);
  EXPECT_EQ(most(), usual);

  // The points are put into the server's record first, because the request below spends exactly
  // these ten, all in the last of the four places.
  Client().player->Leader().wonStatPoints += 10;
  Request_Hero_Stat_Set points(WorldMap_CM_Protocol::CM_HERO_STAT_SET);
  points.alloc_stat_point = {0, 0, 0, 10};
  SendRequest(points);
  EXPECT_TRUE(InTime([&] { return most() > usual; }));
}

TEST_F(FieldBuffs, ConditionsShowAndHurtUntilTheServerEndsThem) {
  const auto foe = CallUp(drake, {110, 100});
  // A foe without damage leaves the loss of hit points to the conditions alone.
  foe->damage = 0;
  const auto monster = Monsters().GetMonsterController(foe->objectId);
  const std::pair<std::uint16_t, std::string> conditions[] = {{poison, "Poison"}, {stun, "TopEffect/Stun"},
                                                              {9, "Slow"},        {10, "Bleeding"},
                                                              {11, "Freeze"},     {12, "Electric"}};
  for (const auto& [id, effect] : conditions) {
    SCOPED_TRACE(effect);
    foe->Hold(10);
    for (const std::uint32_t target : {HeroId(), foe->objectId}) Give(target, {id, 2, 7});
    EXPECT_TRUE(Shows(Hero()->Object(), effect) && Shows(monster->Object(), effect));
    // Just one of the six conditions may change the state. For the other five this expects that
    // neither the hero nor the monster is stunned.
    EXPECT_EQ(Hero()->GetState() == E_PC_State::STUN, id == stun);
    EXPECT_EQ(monster->state->curState == E_MonsterState::STUN, id == stun);
    // The conditions last 2 seconds, so after 2.2 both effects must be gone before the next pass
    // gives another one.
    Wait(2.2);
    EXPECT_FALSE(Shows(Hero()->Object(), effect) || Shows(monster->Object(), effect));
    EXPECT_TRUE(InTime([] { return Hero()->GetState() == E_PC_State::IDLE; }));
  }
  EXPECT_LT(foe->hp, foe->maxHp);
  EXPECT_EQ(monster->unitData->hp, foe->hp);
  EXPECT_EQ(Hero()->unitData->hp, Zone().HeroOf(Client())->Hp());
}

TEST_F(FieldBuffs, AMonsterThatPoisonKillsDiesAtOnce) {
  const auto foe = CallUp(slime, {110, 100});
  const auto monster = Monsters().GetMonsterController(foe->objectId);
  // The fourth member names the hero as the one who gave the poison, and a single tick of a
  // million is more than the slime has.
  Give(foe->objectId, {poison, 5, 1e6f, HeroId()});
  ASSERT_TRUE(InTime([&] { return foe->hp == 0; }));
  Wait(0.5);
  EXPECT_TRUE(monster->IsDie) << "its loot comes with its death";
}

TEST_F(FieldBuffs, AKnockedMonsterLiesOnWhenItsStunEnds) {
  const auto foe = CallUp(slime, {110, 100});
  auto zone = Zone();
  // The stun ends after half a second, but the knock keeps the monster down for longer. After 2
  // seconds it must still lie at the same x, and only later may it set off towards a smaller one.
  foe->Hold(0);
  Give(foe->objectId, {stun, 0.5});
  practice::ApplyDamage(zone, foe->objectId,
                        {.attackerId = HeroId(), .damage = 1, .knock = practice::Knock::Down});
  const vector2 place = foe->position;
  Wait(2);
  EXPECT_EQ(foe->position.x, place.x);
  EXPECT_TRUE(InTime([&] { return foe->position.x < place.x; }));

  Give(foe->objectId, {stun, 3});
  const vector2 stopped = foe->position;
  // 2.8 seconds stay below the 3 of the stun even with the frames that Give adds, so any step
  // until then is an error.
  Wait(2.8);
  EXPECT_EQ(foe->position.x, stopped.x);
  // The monster may already be close enough to strike instead of walking, so a wounded hero also
  // counts as a sign that it acts again.
  EXPECT_TRUE(
      InTime([&] { return foe->position.x < stopped.x || Hero()->unitData->hp < Hero()->unitData->maxHp; }));
}

TEST_F(FieldBuffs, HealingThatIsGivenTwiceHealsOnceASecond) {
  const int wounded = Hero()->unitData->hp - 100;
  // Only the client's number is lowered. The check therefore comes after 2.2 of the 3 seconds,
  // while the healing still runs: two ticks of 10 make 20, where two buffs side by side would make
  // 40.
  Hero()->unitData->SetHP(wounded);
  Give(HeroId(), {rest, 3, 10});
  Give(HeroId(), {rest, 3, 10});
  Wait(2.2);
  EXPECT_EQ(Hero()->unitData->hp, wounded + 20);
}

TEST_F(FieldBuffs, HealingOverTimeEndsWithTheServersHitPoints) {
  constexpr std::int32_t regeneration = 2020;
  // The large negative number keeps the usual regeneration out of the sum, so that just three
  // ticks of 7, or 21, are added on both sides.
  Client().player->Leader().bookStats[regeneration] = -1000;
  const int wounded = Hero()->unitData->maxHp - 100;
  Zone().HeroOf(Client())->SetHp(wounded);
  Hero()->unitData->SetHP(wounded);
  Give(HeroId(), {rest, 3, 7});
  Wait(4);
  EXPECT_EQ(Hero()->unitData->hp, wounded + 21);
  EXPECT_EQ(Zone().HeroOf(Client())->Hp(), wounded + 21);
}

TEST_F(FieldBuffs, ATauntThatIsGivenTwiceLastsItsTimeAndEndsByItself) {
  const auto monster = Puppet(slime);
  // Both calls come at the same moment. If their times were added up, the taunt would last 6
  // seconds and still be there at the second check, after 3.5.
  for (int time = 0; time < 2; ++time) monster->buffState->AddBuff(ForThreeSeconds(10021), true);
  Wait(2.5);
  EXPECT_TRUE(Shows(monster->Object(), "Aggro"));
  Wait(1);
  EXPECT_FALSE(Shows(monster->Object(), "Aggro") || monster->buffState->CheckBuff(AGGRO));
}

TEST_F(FieldBuffs, OnlyABossTurnsGroggy) {
  for (const std::int32_t spawn : {slime, king}) {
    // Adding the spawn number gives each puppet an id of its own, as the first one is still there
    // when the second is made.
    const auto monster = Puppet(spawn, {103, 100}, puppetId + spawn);
    monster->buffState->AddBuff(ForThreeSeconds(20000), true);
    EXPECT_EQ(monster->state->curState == E_MonsterState::GROGGY, spawn == king);
    monster->buffState->EndBuff(20000);
    EXPECT_EQ(monster->state->curState, E_MonsterState::IDLE);
  }
}

TEST_F(FieldBuffs, LongBuffsGoAlongToTheNextFieldAndOnlyThoseForHoursOutliveDeath) {
  constexpr std::uint16_t adPass = 517;
  const float pace = Hero()->unitData->moveSpeed;
  Give(HeroId(), {haste, 600, 2000});
  Give(HeroId(), {mining, 600, 2500});
  Give(HeroId(), {adPass, 86400});
  // This poison has seconds to spare but must not follow the hero, unlike the two buffs of ten
  // minutes and the one of 86400 seconds, which is a day.
  Give(HeroId(), {poison, 20, 1});
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  EXPECT_TRUE(Hero()->buffState->CheckTarlismanBuff());
  EXPECT_FLOAT_EQ(Hero()->unitData->moveSpeed, pace * 1.2f);
  EXPECT_EQ(UserInfo::instance().GetMineBuffSpeed(), 25);
  EXPECT_FALSE(Hero()->buffState->CheckBuff(POISON_DOT));

  Give(HeroId(), {poison, 5, 1e6});
  ASSERT_TRUE(InTime([] { return Hero()->IsDead(); }));
  Frame(3);
  EXPECT_FALSE(Hero()->buffState->CheckTarlismanBuff());
  EXPECT_EQ(UserInfo::instance().GetMineBuffSpeed(), 0);
  // Checked on both sides: the server's record and the hero on the client must agree that the
  // day-long buff has survived his death.
  EXPECT_TRUE(practice::HasBuff(Client().player->Leader(), adPass));
  EXPECT_TRUE(Hero()->CheckGroupBuffID(adPass, 0));
}

TEST_F(FieldBuffs, TheBarKeepsOneIconABuffAndScrollsFromEleven) {
  Tap("Buffinfo/spt_Buff");
  // This buff ends during the wait, so its icon must be gone, and the second tonic must renew the
  // first one's icon instead of adding another.
  Give(HeroId(), {2, 1, 5});
  Give(HeroId(), {tonic, 60, 5});
  Wait(1.2);
  Give(HeroId(), {tonic, 60, 5});
  EXPECT_EQ(IconsIn("Frame"), std::vector<int>{tonic});
  Tap("Table/Point0/Icon");
  EXPECT_EQ(Bar().Find("Frame/BuffInfoText/txt_BuffInfo")->Get<Label>()->Text(),
            CommonMethod::GetBuffMessage(tonic, std::array{5.0f}));

  const auto arrow = Bar().Find("Frame/BG/BG1/spt_Arrow");
  // Ten ids join the tonic. The arrow is checked before each is given, that is with one to ten
  // icons, and must appear with the eleventh.
  for (std::uint16_t id = 14; id <= 23; ++id) {
    EXPECT_FALSE(arrow->Shown());
    Give(HeroId(), {id, 4, 100});
  }
  EXPECT_TRUE(arrow->Shown());
  // The last of the ten was given for 4 seconds, so by now just the tonic with its 60 seconds is
  // left.
  Wait(4.2);
  EXPECT_EQ(IconsIn("Frame"), std::vector<int>{tonic});
  ExpectGoodLooks();
}

TEST_F(FieldBuffs, OnlyHisOwnBuffIsRenewedFromTheBagWhenItEnds) {
  GameItem::instance->InitCostItemList({{54003001, 5}});
  Receive_BuffEnd end(WorldMap_SM_Protocol::FIELD_SM_USERBUFF_END);
  end.endInfo.buffID = tonic;
  // The stranger's id has to come first because the server's count is never reset: it must still
  // be 0 after his buff ends and 1 after the hero's. The flag doubles as that number.
  for (const auto& [id, isRenewed] : {std::pair{HeroId() + 1, false}, {HeroId(), true}}) {
    end.endInfo.objectID = id;
    Handle(end);
    Wait(0.6);
    EXPECT_EQ(server.world.TimesReceived(WorldMap_CM_Protocol::CM_INVEN_COUNT_USE), isRenewed);
  }
}

TEST_F(FieldBuffs, OneEditionRenewsOnlyWhatIsKeptActive) {
  constexpr std::int32_t item = 54003001;
  GameOption::instance->servermode = e_Server_Mode::KW;
  practice::Bag& bag = Client().player->Leader().bag;
  bag.AddToStack(item, 2);
  // The server's bag and the client's list are filled alike, since the client asks for the use and
  // the server takes the item away.
  GameItem::instance->InitCostItemList({{item, 2}});
  // The pass without the setting goes first, as the inserted item stays in the set. The bag thus
  // holds 2 after the first pass and 1 after the second.
  for (const bool isKept : {false, true}) {
    if (isKept) ThisAccount().Of<RenewedBuffs>().items.insert(item);
    const int held = bag.Count(item);
    Give(HeroId(), {tonic, 1, 5});
    Wait(3);
    EXPECT_EQ(bag.Count(item), held - isKept);
  }
}

TEST_F(FieldBuffs, SpecialIconsLineUpByKind) {
  Give(HeroId(), {blessing, 60, 1000});
  Receive_HotTimeInfo event(WorldMap_SM_Protocol::SM_EVENT_HOTTIME_INFO);
  event.info = {77, 930, 1745, 5000, 0};
  Handle(event);
  UI_UserInfo_mmo::instance->RegisterPartyBuff(3);
  Give(HeroId(), {bonusExp, 60, 1000});
  // The blessing was given first yet stands last, so the row is sorted by kind and not by arrival.
  EXPECT_EQ(IconsIn("SpecialBuff"), (std::vector{3022, 3022, 3023, 77, 5}));

  // An event with nothing but its id ends the one that is shown. Together with the party of one
  // this removes 77, 3023 and one of the two 3022.
  event.info = {77};
  Handle(event);
  UI_UserInfo_mmo::instance->RegisterPartyBuff(1);
  EXPECT_EQ(IconsIn("SpecialBuff"), (std::vector{3022, 5}));
  EXPECT_EQ(std::ranges::count(UI_BuffIcon::GetTimeText(59.9f), ' '), 0);
  // Two spaces mean three parts for a full hour, while anything below a minute is a single part.
  EXPECT_EQ(std::ranges::count(UI_BuffIcon::GetTimeText(3600), ' '), 2);
}

TEST_F(FieldBuffs, AHappyHourBlessesTheFieldForAWhile) {
  practice::RunDebugCommand(server.world, "happy-hour");
  Wait(2);
  EXPECT_EQ(IconsIn("SpecialBuff"), std::vector{huntersHour});
  EXPECT_EQ(practice::HuntersBonus(Zone()), 5000);
  // The buff belongs to the field and not to the hero: its icon goes when he leaves and returns
  // with him.
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  EXPECT_TRUE(IconsIn("SpecialBuff").empty());
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  EXPECT_EQ(IconsIn("SpecialBuff"), std::vector{huntersHour});
  EXPECT_TRUE(Within(200, [] { return IconsIn("SpecialBuff").empty(); }, 0.2));
  EXPECT_EQ(practice::HuntersBonus(Zone()), 0);
  // A player who arrives later gets the buff, too.
  Receive_ZoneInfo zone(WorldMap_SM_Protocol::FIELD_SM_ZONE_INFO);
  zone.lst_mapbuff.push_back({.buffID = huntersHour, .remainTime = 60, .values = {5000, 5000}});
  // The row is empty at this point, so the icon can come from this packet alone.
  Handle(zone);
  EXPECT_EQ(IconsIn("SpecialBuff"), std::vector{huntersHour});
}

} // namespace
