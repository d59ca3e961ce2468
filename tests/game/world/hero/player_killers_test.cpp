/*
 * Lets players strike and kill each other in the server's zone and checks what it costs the
 * killer, what the fallen lose and whom a mode allows to be attacked. Damage, modes, parties and
 * guilds are changed directly on the server, where the result can be read at once. What Hero()
 * shows is the client's copy, which needs a few frames to follow.
 */
#include "kit/monster_game.h"
#include "kit/window_game.h"

#include "practice/field/hero_attacks.h"
#include "practice/guilds/guilds.h"
#include "practice/world/party/party.h"
#include "protocol/field/player_kill.h"

namespace {

// Adds a deadly blow and a measured one, both dealt straight in the zone, so that no test depends
// on aim, reach or weapons.
class PlayerKillers : public MonsterGame {
 protected:
  // The damage is far beyond any hp and passes by the defence, so one call kills. The frames let
  // the client learn of it before its values are read.
  void Slay(std::uint32_t victim, std::uint32_t killer) {
    auto zone = Zone();
    practice::ApplyDamage(zone, victim, {.attackerId = killer, .damage = 1e8f, .ignoresDefence = true});
    Frame(5);
  }
  // The blow is the same each time, so two results on one target differ only by what has changed
  // about the hero. The target must be one that can be hit, since the result is used without a
  // check.
  int DamageOn(std::uint32_t target) {
    auto zone = Zone();
    return practice::ApplyDamage(zone, target, {.attackerId = HeroId(), .damage = 10'000})->damage;
  }
};

TEST_F(PlayerKillers, AMurdererStrikesWeakerForAWhile) {
  const auto dummy = AddDummy({103, 100});
  // Taken before the first kill, as the measure for the penalties below.
  const int usual = DamageOn(dummy->objectId);
  Slay(Stranger("Rook", {110, 100})->location.objectId, HeroId());
  EXPECT_NEAR(Hero()->pkTime, 300, 2);
  EXPECT_EQ(Hero()->pkPoint, 50);
  EXPECT_NEAR(DamageOn(dummy->objectId), usual * 0.95, 1);

  Slay(Stranger("Crow", {110, 100})->location.objectId, HeroId());
  Slay(Stranger("Daw", {110, 100})->location.objectId, HeroId());
  // Each kill costs another 5 percent: where 1000 was usual, one kill leaves 950 and three leave
  // 850.
  EXPECT_NEAR(DamageOn(dummy->objectId), usual * 0.85, 1);
  const int before = Hero()->pkTime;
  Wait(12);
  // The wide tolerance accepts a loss of 2 to 22 seconds, enough to show that the time is running
  // down.
  EXPECT_NEAR(Hero()->pkTime, before - 12, 10);

  Tap("spt_PKModeIcon");
  Wait(1);
  EXPECT_EQ(TextAt("MyPkPenalty/lbl_PveAttack"), "Attack on monsters -15%");

  Zone().Live(1000);
  Frame(5);
  EXPECT_EQ(Hero()->pkPoint, 0) << "all is forgiven";
}

TEST_F(PlayerKillers, AMurdererWhoFallsLosesAPieceThatHeCanHaveBack) {
  practice::Bag& bag = Client().player->Leader().bag;
  const auto spare = [&] {
    return std::ranges::count_if(bag.pieces, [&bag](const auto& entry) { return bag.IsSpare(entry.second); });
  };
  const auto owned = spare();
  // With no spare piece he could lose nothing, and the checks below would say little.
  ASSERT_GT(owned, 0);
  const auto rook = Stranger("Rook", {110, 100}), avenger = Stranger("Crow", {111, 100});
  Slay(HeroId(), avenger->location.objectId);
  EXPECT_EQ(spare(), owned) << "an innocent loses none";
  practice::Zone zone = Zone();
  // He has to be alive again to kill and to fall a second time. Between his two falls lies the
  // murder of Rook, which makes the difference between losing nothing and losing one piece.
  practice::Rise(zone, HeroId());
  Frame(5);
  Slay(rook->location.objectId, HeroId());
  Slay(HeroId(), avenger->location.objectId);
  EXPECT_EQ(spare(), owned - 1);
}

TEST_F(PlayerKillers, WhatBotsHaveIsWorthNoMoney) {
  const auto rook = Stranger("Rook", {110, 100});
  // Without a client he counts as a bot. His purse is filled so that there would be something to
  // take.
  rook->hasClient = false;
  rook->Leader().purse.Add(WealthType::Cash, 5000);
  practice::Hero& hero = Client().player->Leader();
  const auto gems = hero.purse.Amount(WealthType::Cash);
  std::set<std::uint64_t> owned;
  // Remembers what he owned before, so that the loot can be told from it afterwards.
  for (const auto& [id, piece] : hero.bag.pieces) owned.insert(id);
  // Twenty kills give six weapons, at the 3rd, 6th and so on up to the 18th, so there is loot to
  // look at.
  for (int kill = 0; kill < 20; ++kill) { // his weapon comes with every third kill
    Slay(rook->location.objectId, HeroId());
    EXPECT_EQ(rook->Leader().purse.Amount(WealthType::Cash), 5000);
    practice::Rise(Zone(), rook->location.objectId);
  }
  EXPECT_EQ(hero.purse.Amount(WealthType::Cash), gems);
  EXPECT_GT(hero.bag.pieces.size(), owned.size());
  for (const auto& [id, piece] : hero.bag.pieces) {
    if (!owned.contains(id)) EXPECT_TRUE(piece.belong) << "the market would pay for it";
  }

  // No Rise follows this kill, unlike those in the loop, so his return has to come from the zone.
  Slay(rook->location.objectId, HeroId());
  EXPECT_EQ(practice::ZoneHero(rook).Hp(), 0u);
  EXPECT_TRUE(Within(10, [&] { return practice::ZoneHero(rook).Hp() > 0; })) << "he gets up by himself";
}

TEST_F(PlayerKillers, WhoJoinsHisPartyIsSafeFromAModeChosenBefore) {
  constexpr vector2 outside{125, 100};
  const auto rook = Stranger("Rook", outside, practice::GrownHero);
  practice::Zone zone = Zone();
  // Both must stand outside the safe zone, which ends at x = 110, or the place would matter as
  // well as the mode.
  server.world.Move(zone.place, *Client().player, outside, {0, 1}, practice::MoveKind::Silent);
  const auto attacks = [&] {
    return practice::MayAttack(zone, *zone.HeroOf(Client()),
                               *zone.Find<practice::ZoneHero>(rook->location.objectId));
  };
  practice::TakeMode(zone, *zone.HeroOf(Client()), PKM_PK);
  EXPECT_TRUE(attacks());
  ASSERT_TRUE(practice::JoinParty(server.world, rook, Client().player));
  // Joining replaces the mode on the server at once. The client shows the new one some frames
  // later.
  EXPECT_FALSE(attacks());
  Frame(5);
  EXPECT_EQ(Hero()->pkMode, PKM_GUILDPARTY);

  practice::TakeMode(zone, *zone.HeroOf(Client()), PKM_PK);
  EXPECT_TRUE(attacks()) << "the player has chosen it again";
  // A choice made within the party holds only as long as that party. Joining again resets the mode
  // as it did the first time.
  practice::LeaveParty(server.world, rook, ePARTYLEAVE_TYPE::LEAVE);
  ASSERT_TRUE(practice::JoinParty(server.world, rook, Client().player));
  EXPECT_FALSE(attacks()) << "a friend who joins again";
}

TEST_F(PlayerKillers, HisModeSaysWhomHeSpares) {
  constexpr vector2 outside{125, 100}; // outside the safe zone
  const auto rook = Stranger("Rook", outside, practice::GrownHero);
  const auto crow = Stranger("Crow", outside, practice::GrownHero);
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, rook));
  practice::Zone zone = Zone();
  server.world.Move(zone.place, *Client().player, outside, {0, 1}, practice::MoveKind::Silent);
  const auto attacks = [&](PK_MODE mode, const practice::Player& player) {
    const auto own = zone.HeroOf(Client());
    // The mode stays set after the question, so each check names its own and none relies on the
    // one before.
    practice::TakeMode(zone, *own, static_cast<std::uint8_t>(mode));
    return practice::MayAttack(zone, *own, *zone.Find<practice::ZoneHero>(player.location.objectId));
  };
  for (const PK_MODE mode : {PKM_GUILDPARTY, PKM_PARTY}) {
    EXPECT_FALSE(attacks(mode, *rook)) << "one of his party";
    EXPECT_TRUE(attacks(mode, *crow));
  }
  EXPECT_TRUE(attacks(PKM_PK, *rook));

  EXPECT_FALSE(attacks(PKM_BROWNRED, *crow)) << "a bystander";
  const auto guild = practice::FoundGuild(server.world, "Larkspur", Client().player);
  const auto enemies = practice::FoundGuild(server.world, "Nettle", crow);
  // The enmity lasts for an hour from now, well beyond the test. It turns Crow from a bystander
  // into a target in the same mode.
  practice::MakeEnemies(server.world, guild, enemies, server.world.SecondsSince1970() + 3600);
  EXPECT_TRUE(attacks(PKM_BROWNRED, *crow)) << "an enemy of his guild";
  // Ends the enmity on the hero's side, so that the next answer rests on Crow's being a newcomer.
  guild->hostileGuilds.clear();

  crow->Leader().totalExp = 0;
  EXPECT_FALSE(attacks(PKM_PK, *crow)) << "a newcomer at peace";
  // Crow still has no experience, but choosing this mode costs him the protection of a newcomer.
  practice::TakeMode(zone, *zone.Find<practice::ZoneHero>(crow->location.objectId), PKM_PK);
  EXPECT_TRUE(attacks(PKM_PK, *crow)) << "who attacks others can be attacked";
}

TEST_F(PlayerKillers, WhoeverHasFallenIsNotAskedToStrikeBack) {
  const std::uint32_t rook = Stranger("Rook", {110, 100})->location.objectId;
  const auto figure = Players().GetPlayerTransform(rook);
  // The blow is one short of his hp, so he survives it and can be asked whether to strike back.
  Hero()->BaseHit(figure, 0, 1, Hero()->unitData->hp - 1, 0, Vec3(0), {});
  Frame(30);
  EXPECT_TRUE(IsShown("UI_Tooltip_TwoButton"));
  // The question is still open when he dies, and his death has to close it.
  Slay(HeroId(), rook);
  Wait(1);
  EXPECT_FALSE(IsShown("UI_Tooltip_TwoButton"));
}

TEST_F(PlayerKillers, EnemiesOfHisGuildAreFairGame) {
  const auto rook = Stranger("Rook", {110, 100});
  const auto own = practice::FoundGuild(server.world, "Larkspur", Client().player);
  // Only the hero's guild lists the other as hostile, again for an hour. That is enough to make
  // Rook fair game.
  own->hostileGuilds[practice::FoundGuild(server.world, "Nettle", rook)->id] =
      server.world.SecondsSince1970() + 3600;
  DamageOn(rook->location.objectId);
  Frame(5);
  // A blow alone must leave him unmarked, so this is checked before the kill.
  EXPECT_EQ(Hero()->pkState, PKS_NORMAL);
  Slay(rook->location.objectId, HeroId());
  EXPECT_EQ(Hero()->pkTime, 0);
}

TEST_F(PlayerKillers, WhoOnlyDefendsHimselfIsNoMurderer) {
  // A first murder gives him points, so that the unchanged count below is compared with something
  // other than zero.
  Slay(Stranger("Rook", {110, 100})->location.objectId, HeroId());
  const auto points = Hero()->pkPoint;
  const std::uint32_t avenger = Stranger("Crow", {110, 100})->location.objectId;
  auto zone = Zone();
  // One point of damage is enough to make the other the attacker, and killing him then costs
  // nothing.
  practice::ApplyDamage(zone, HeroId(), {.attackerId = avenger, .damage = 1});
  Slay(avenger, HeroId()); // his equipment may kill the attacker, too
  EXPECT_EQ(Hero()->pkPoint, points);

  // Crow's blow doesn't count beyond his death. He hasn't struck since he rose, so this kill is a
  // murder again.
  practice::Rise(zone, avenger);
  Slay(avenger, HeroId());
  EXPECT_GT(Hero()->pkPoint, points) << "this time he has begun";
}

} // namespace
