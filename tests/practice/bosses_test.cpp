// Bosses of the practice server. A player who is invited to a boss, or pays for the way, finds him there.
#include "core/settings/game_option.h"
#include "kit/chat_lines.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/free_battle/free_battle.h"
#include "practice/player/hero.h"
#include "practice/raids/gates.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "world/travel/ask_for_ticket.h"

namespace {

// Plays visits to bosses with a client that taps its own windows, while the test reaches into the
// server's zone to find, hurt and move its inhabitants. Find and Strike work on the zone where the
// player is at that moment, so a test travels first and looks afterwards. Long spells pass in
// steps of one second with Frame, and rare events are called up by debug commands.
// AcceptsInvitation needs an invitation that is already shown.
class Bosses : public FieldGame {
 protected:
  static constexpr std::int32_t drake = 20010011;

  // A monster without hit points doesn't count, even if it is still listed in the zone. So a null
  // result means "gone or slain", and tests use it in both senses.
  std::shared_ptr<practice::ZoneMonster> Find(auto isMeant) {
    for (const auto& monster : Zone().All<practice::ZoneMonster>()) {
      if (monster->hp > 0 && isMeant(*monster)) return monster;
    }
    return nullptr;
  }
  std::shared_ptr<practice::ZoneMonster> FindKind(std::int32_t kind) {
    return Find([kind](const practice::ZoneMonster& monster) { return monster.row.reference_id == kind; });
  }
  std::shared_ptr<practice::ZoneMonster> King() {
    return Find([](const practice::ZoneMonster& monster) { return monster.IsRaidBoss(); });
  }
  // The blow ignores defence, so that tests can reckon with the amount: 1e9 is meant to kill, and
  // half of maxHp to leave about half.
  void Strike(const practice::ZoneMonster& monster, float damage) {
    auto zone = Zone();
    ApplyDamage(zone, monster.objectId,
                {.attackerId = Hero()->objectID, .damage = damage, .ignoresDefence = true});
  }
  static bool IsInvited() { return IsShown("UI_Panel_RandomBossShow/Info"); }
  bool AcceptsInvitation() {
    Wait(2); // the window slides in
    Tap("UI_Panel_RandomBossShow/Info/ButtonWarp");
    Frame(2);
    Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
    return Arrives();
  }
  static int Tickets() { return GameItem::instance->GetItemAmount_UniqueID(teleportTicket); }
};

TEST_F(Bosses, TakeNoTicketForAnEmptyLair) {
  constexpr std::int32_t greymanesLair = 1220, elderDrakesLair = 1224, drakesLair = 1020;
  const int owned = Tickets();
  // No boss has been called to this lair, so the client has to say that he is gone.
  WarpToMapPoint(greymanesLair); // Greymane only visits the meadow
  EXPECT_TRUE(InTime([] { return TextAt("UI_Tooltip") == Text("IDS_Random_Boss_Gone"); }));

  ASSERT_TRUE(TravelTo(hill, {100, 100}));
  ASSERT_TRUE(FindKind(drake));
  // The lair is emptied just before the journey, so the drake's own map point is refused like that
  // of the elder drake, who hasn't been called.
  Strike(*FindKind(drake), 1e9f);
  Wait(2);
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  for (const std::int32_t lair : {drakesLair, elderDrakesLair}) {
    WarpToMapPoint(lair);
    // The whole five seconds pass when no warp begins. The server's own record is read, since a
    // warp that had only begun would already be wrong.
    EXPECT_FALSE(Within(5, [this] { return Client().player->warp.has_value(); })) << lair;
  }
  EXPECT_EQ(Tickets(), owned);
  Frame(120, 1); // the boss returns while nobody is there
  WarpToMapPoint(drakesLair);
  ASSERT_TRUE(Arrives());
  EXPECT_TRUE(InTime([this] { return FindKind(drake) != nullptr; }));
  // Three attempts led nowhere and one arrived, so exactly one ticket is gone.
  EXPECT_EQ(Tickets(), owned - 1);
}

// Red crystals are sold for money, and some strong monsters return every few seconds.
TEST_F(Bosses, YieldOnlyAFewRedCrystalsADay) {
  constexpr std::uint64_t mostADay = 10;
  ASSERT_TRUE(TravelTo(hill, {100, 100}));
  auto zone = Zone();
  const auto slain = FindKind(drake);
  const auto hero = zone.HeroOf(Client());
  const practice::Purse& purse = Client().player->Leader().purse;
  for (int today = 0; today < 2; ++today) {
    const std::uint64_t before = purse.Amount(WealthType::Cash);
    // The reward is called directly, so one drake can be paid for 200 times without dying or
    // returning.
    for (int kills = 0; kills < 200; ++kills) practice::Reward(zone, *hero, *slain);
    EXPECT_EQ(purse.Amount(WealthType::Cash) - before, mostADay);
    // The second round begins a day later and must yield ten again, which shows that the limit
    // belongs to the day and not to the player for good.
    server.world.daysAhead += std::chrono::days(1);
  }
}

TEST_F(Bosses, AVisitorWaitsForAPlayerWhoSetsOut) {
  constexpr int secondsOfStay = 900;
  constexpr std::int32_t elderDrake = 20010023;
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "random-boss"));
  ASSERT_TRUE(InTime(IsInvited));
  // He accepts after 885 of the 900 seconds. With the 60 seconds that follow, at least 945 have
  // passed, and the visitor is still there because somebody set out for him.
  Frame(secondsOfStay - 15, 1);
  ASSERT_TRUE(AcceptsInvitation());
  Frame(60, 1);
  EXPECT_TRUE(FindKind(elderDrake));
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  // The wait is over once the guest has gone, so the visitor doesn't stay for a second journey.
  Frame(200, 1);
  ASSERT_TRUE(TravelTo(hill, {100, 60}));
  EXPECT_FALSE(FindKind(elderDrake));
}

TEST_F(Bosses, AVisitorsInvitationEndsWhenHeLeaves) {
  constexpr int secondsOfStay = 900;
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "random-boss"));
  ASSERT_TRUE(InTime(IsInvited));
  Frame(secondsOfStay - 15, 1);
  EXPECT_TRUE(IsInvited());
  // 885 + 30 = 915 seconds, just past the stay. The check before it, at 885, shows that the
  // invitation didn't end early.
  Frame(30, 1);
  EXPECT_FALSE(IsInvited());
}

TEST_F(Bosses, AVisitorIsBeatenByAHeroOfLevelTenWithTheOthersOfTheField) {
  practice::Hero& hero = Client().player->Leader();
  // The reference leads into the player, so the assignment replaces his hero in place. The ticket
  // has to be added afterwards, as the old bag goes with the old hero.
  hero = practice::OrdinaryHero(hero.heroClass, 10);
  hero.bag.AddToStack(teleportTicket, 1);
  server.world.botCount = 3;
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "random-boss"));
  ASSERT_TRUE(InTime(IsInvited));
  ASSERT_TRUE(AcceptsInvitation());
  constexpr std::int32_t greymane = 20010022;
  ASSERT_TRUE(InTime([this] { return FindKind(greymane) != nullptr; }));
  const auto boss = FindKind(greymane);
  const std::uint64_t before = hero.totalExp;
  const auto rook =
      Stranger("Rook", {101, 66}, [](std::int32_t kind) { return practice::OrdinaryHero(kind, 10); });
  // Rook is entered among the foes by hand, so he has a part in the fight without depending on his
  // own decisions.
  boss->foes[rook->location.objectId] = 10;
  Hero()->Object().SetPosition({boss->position.x - 2, 0, boss->position.z});
  Tap("UI_InGameAction/Auto");
  ASSERT_TRUE(Within(60, [&] { return boss->hp == 0; }));
  // The hero and Rook make two, so a third foe must be one of the bots.
  EXPECT_GT(boss->foes.size(), 2U) << "the others help";
  Wait(1);
  EXPECT_GT(hero.totalExp, before);
  // Rook is compared with the hero's earlier experience, because both began as ordinary heroes of
  // level 10.
  EXPECT_GT(rook->Leader().totalExp, before) << "whoever gives the last blow";
  EXPECT_GT(Zone().HeroOf(Client())->Hp(), 0U);
}

TEST_F(Bosses, PayThePlayersWhoHaveDoneTheirPart) {
  ASSERT_TRUE(TravelTo(hill, {100, 100}));
  std::map<char, std::shared_ptr<practice::Player>> heroes; // by the first letter of their names
  for (const std::string name : {"Ada", "Ned", "Bob", "Pia", "Quin", "Rolf", "Sam"})
    heroes[name[0]] = Stranger(name, {101, 101});
  // Without a client Bob and Sam count as bots; the other five count as players.
  for (const char bot : {'B', 'S'}) heroes[bot]->hasClient = false;
  ASSERT_TRUE(JoinParty(server.world, heroes['P'], heroes['Q']));
  ASSERT_TRUE(JoinParty(server.world, heroes['R'], heroes['S']));
  const auto zone = Zone();
  const auto boss = FindKind(drake);
  const auto ordinary =
      Find([](const practice::ZoneMonster& monster) { return !monster.IsBoss() && monster.CanBeHurt(); });
  ASSERT_TRUE(boss && ordinary);
  // Plays a fight from a string in which each letter is one hit by the hero with that initial, and
  // returns the initials of those who are paid. The foes are cleared first, so that an earlier
  // fight doesn't count. The set sorts the letters, so expected results must be in alphabetical
  // order.
  const auto paidFor = [&](practice::ZoneMonster& monster, const std::string& hits) {
    monster.foes.clear();
    auto field = Zone();
    for (const char hero : hits)
      ApplyDamage(field, monster.objectId, {.attackerId = heroes[hero]->location.objectId});
    std::set<char> paid;
    for (const auto& hunter : HuntersOf(zone, monster, KillerOf(zone, monster).get()))
      paid.insert(hunter->player->nickname[0]);
    return std::string(paid.begin(), paid.end());
  };
  const auto many = [](char hero) { return std::string(30, hero); };
  // Each row gives the hits, then who is paid for a boss and who for an ordinary monster. Thirty
  // hits make the others' share small: Ned's one hit of 32 earns nothing from a boss, but his four
  // of 34 do. The ordinary monster pays him for neither, yet it does when he gives the last blow.
  const struct {
    std::string hits, boss, ordinary;
  } fights[] = {
      {"N" + many('A') + "B", "A", "A"}, // the newcomer Ned hits once, and a bot gives the last blow
      {many('A') + "N", "A", "N"}, // Ned gives the last blow himself
      {"NNNN" + many('A'), "AN", "A"}, // Ned hits four times
      {"N" + many('B'), "N", "N"}, // only bots help Ned
      {"AN", "AN", "N"}, // a short fight
      {"Q" + many('P') + "B", "PQ", "PQ"}, // a weak member of a party
      {"Q" + many('P') + many('A'), "APQ", "A"}, // the party's hits also count for its weak member
      {"N" + many('S') + many('A') + "S", "AR", "R"}, // Rolf is paid for the hits of his bot
  };
  for (const auto& fight : fights) {
    EXPECT_EQ(paidFor(*boss, fight.hits), fight.boss) << fight.hits;
    EXPECT_EQ(paidFor(*ordinary, fight.hits), fight.ordinary) << fight.hits;
  }
}

TEST_F(Bosses, InviteAgainWhoeverWalksThroughAGateInThatMoment) {
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "random-boss"));
  ASSERT_TRUE(InTime(IsInvited));
  // He leaves right after the window has appeared, so the invitation must be shown again in the
  // new field. After 20 more seconds the next journey must not repeat it.
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  EXPECT_TRUE(Within(10, IsInvited));
  Wait(20);
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  EXPECT_FALSE(Within(10, IsInvited)) << "he has had time to answer";
}

TEST_F(Bosses, KeepTheirWoundsWhileAFallenFoeLiesBesideThem) {
  ASSERT_TRUE(TravelTo(hill, {146, 52}));
  const auto boss = FindKind(drake);
  ASSERT_TRUE(boss);
  Strike(*boss, static_cast<float>(boss->maxHp) / 2);
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "hero-falls"));
  Frame(20, 1);
  // The boss was struck down to half. Below six tenths after 20 seconds means that he hasn't begun
  // to recover, although his only foe is lying there.
  EXPECT_LT(boss->hp, boss->maxHp * 6 / 10);
  // Once the hero is taken far away, the fight is over and the boss heals completely.
  Zone().Warp(Client(), {100, 100});
  EXPECT_TRUE(Within(20, [&] { return boss->hp == boss->maxHp; }));
}

TEST_F(Bosses, TheKingOfTheBattleOfWorldsFitsHisVisitorsAndReturns) {
  constexpr std::int32_t gateOfWorlds = 3004, sealedKing = 20010012;
  for (const int level : {30, 50}) {
    // The level is set before the journey, because the king is fitted to whoever arrives. The trip
    // to the meadow ends each visit before the next level is tried.
    Client().player->Leader().totalExp = practice::ExpOfLevel(level);
    ASSERT_TRUE(TravelTo(gateOfWorlds, {100, 122}));
    ASSERT_TRUE(InTime([this] { return King() != nullptr; }));
    EXPECT_EQ(King()->row.level, level);
    EXPECT_EQ(practice::SpeciesOf(King()->row), sealedKing) << "the missions count both";
    ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  }
  ASSERT_TRUE(TravelTo(gateOfWorlds, {100, 122}));
  const std::string aim(
      server.world.realm.InItsTongue("Beat the Sealed King, straight ahead. All heroes here will help you."));
  Wait(8);
  // Exactly one line: the aim must be told, but not repeated during the eight seconds.
  EXPECT_EQ(std::ranges::count(TakeChatLines(), aim), 1);
  Strike(*King(), 1e9f);
  Wait(5);
  EXPECT_FALSE(King());
  EXPECT_TRUE(Within(60, [this] { return King() != nullptr; }));
}

TEST_F(Bosses, ARagingKingIsCalmOnceHeHasRecovered) {
  constexpr std::int32_t gateOfWorlds = 3004;
  constexpr std::uint16_t rage = 20001;
  ASSERT_TRUE(TravelTo(gateOfWorlds, {100, 130}));
  ASSERT_TRUE(InTime([this] { return King() != nullptr; }));
  const auto king = King();
  const auto isRaging = [&] { return practice::HasBuff(Zone(), king->objectId, rage); };
  // The condition strikes as well as checks, so each poll can take another quarter. With 1000 hit
  // points and no shield, blows at 1000, 750 and 500 leave 250; then the blows stop, so that the
  // king isn't killed before he rages.
  ASSERT_TRUE(Within(30, [&] {
    const std::uint32_t quarter = king->maxHp / 4;
    if (king->shieldHp > 0 || king->hp >= 2 * quarter) Strike(*king, static_cast<float>(quarter));
    return isRaging();
  }));
  Zone().Warp(Client(), {100, 100});
  ASSERT_TRUE(Within(20, [&] { return king->hp == king->maxHp; }));
  // The rage is looked at a moment after he is whole, so the server has time to take it away.
  Wait(0.5);
  EXPECT_FALSE(isRaging());
}

TEST_F(Bosses, MonstersOfTheDuelGroundsKeepTheirStrength) {
  ASSERT_TRUE(TravelTo(battleRegion, {100, 118}));
  auto zone = Zone();
  const auto hero = zone.HeroOf(Client());
  const auto golem = Find([](const practice::ZoneMonster&) { return true; });
  ASSERT_TRUE(golem);
  // The hero is healed before each blow, so both losses start from full health and the order of
  // the two calls doesn't matter.
  const auto lossBy = [&](std::uint32_t attacker) {
    hero->SetHp(hero->MaxHp());
    ApplyDamage(zone, hero->objectId, {.attackerId = attacker, .damage = 500, .ignoresDefence = true});
    return hero->MaxHp() - hero->Hp();
  };
  EXPECT_GT(lossBy(0), 3 * lossBy(golem->objectId)); // only heroes strike harder there
}

TEST_F(Bosses, HaveTheHoursOfTheTimetable) {
  using namespace std::chrono_literals;
  constexpr std::int32_t raidsOfSealHill = 1;
  const std::chrono::local_days wednesday{2026y / 12 / 30};
  const struct {
    // The opening hour counts and the closing one doesn't: at 12:00 a full hour is left, at
    // 12:59:50 ten seconds, and at 13:00 nothing. Zero means closed. The last row belongs to a
    // second opening, in the evening.
    std::chrono::seconds time, left;
  } times[] = {{11h + 59min, 0s}, {12h, 1h}, {12h + 59min + 50s, 10s}, {13h, 0s}, {20h + 30min, 30min}};
  for (const auto& [time, left] : times)
    EXPECT_EQ(practice::TimeOpen(raidsOfSealHill, wednesday + time), left) << time.count();
}

} // namespace
