/*
 * Tests how monsters in fields look and act in the client, and whether this agrees with the
 * practice server. Many tests use a puppet, a monster that only the test controls: they hand
 * made-up messages straight to the monster manager and read state, health and position afterwards.
 * Others call up a served monster, let the server compute damage, and pass the resulting record on
 * to the client with Force. Released monsters return to a pool and are used again, so several
 * tests check that nothing of the former life remains. The usual scene has the hero near 100 100
 * and a puppet at 103 100.
 */
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "engine/widgets/label.h"
#include "kit/monster_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/account/hero_exp.h"
#include "player/account/user_info.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/world/debug_commands.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/ui_common.h"
#include "world/field/world_map_nick_name_manager.h"

using enum E_MonsterState;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

class FieldMonsters : public MonsterGame {
 public:
  // Each record moves its target to 106 100, three metres from where a puppet usually stands. The
  // end position thus tells whether a knock really moved it.
  static CSPACKET_NORMALSTRUCK Struck(std::uint32_t id, int damage, std::uint32_t hp,
                                      std::uint8_t action = 0) {
    return {.objectID = id, .actionType = action, .newPos = {106, 100}, .damage = damage, .hp = hp};
  }
  static Receive_NormalStruck HerosStrike(std::vector<CSPACKET_NORMALSTRUCK> records) {
    Receive_NormalStruck strike(FIELD_SM_NORMALSTRUCK);
    strike.attackerID = HeroId();
    strike.lst_Hit = std::move(records);
    return strike;
  }
  // Lets the whole strike land at once, without waiting for a strike point of the hero's
  // animation. The tests can therefore check health and state in the very next line.
  static void Force(std::vector<CSPACKET_NORMALSTRUCK> records) {
    Monsters().MonstersNormalAttackHit(HerosStrike(std::move(records)), 0, 1, 1, true);
  }
  // Makes the puppet use a skill. The place is where the server says that the monster ends up,
  // which may differ from where it stands.
  static void Cast(std::uint16_t skill, vector2 to = {103, 100}) {
    Receive_SkillAttack attack(FIELD_SM_SKILLATTACK);
    attack.info.objectID = puppetId;
    attack.info.newPos = to;
    attack.info.skillID = skill;
    Monsters().SetAttack_New(attack);
  }
  static float X(const Monster& monster) { return monster->Object().Position().x; }
};

TEST_F(FieldMonsters, AStrikeIsCutIntoHitsThatWaitForTheirStrikePoints) {
  const Monster monster = Puppet(slime);
  // One strike on two targets, cut into three hits. The sound comes with the first record, and the
  // details are shown for the puppet, whose id is the last argument.
  const WorldMap_HitInfo hits(HerosStrike({Struck(HeroId(), 300, 700), Struck(puppetId, 100, 200)}), 3,
                              puppetId);
  auto onHero = hits.lst_HitDetail[0], onMonster = hits.lst_HitDetail[1];
  EXPECT_TRUE(onHero.isSound && !onHero.isShowInfo && !onMonster.isSound && onMonster.isShowInfo);
  // After the first of three hits the hero's record holds an interim value: 700 + 300 - 100 = 900.
  // The monster's record keeps the final 200, because its share is only taken off at each strike
  // point.
  onHero.UpdateHP(0, 3);
  onMonster.UpdateHP(0, 3);
  EXPECT_EQ(onHero.hp, 900u);
  EXPECT_EQ(onMonster.hp, 200u);

  Monsters().AddMonsterHit(onMonster);
  Monsters().AddMonsterHit(onMonster);
  onMonster.UpdateHP(2, 3);
  Monsters().AddMonsterHit(onMonster);
  // 100 / 3 gives 33 for each hit: 300, 267, 234. The last hit sets the server's 200 instead of
  // 201, so no remainder is left over. The fourth strike finds the queue empty and changes
  // nothing.
  for (const int left : {267, 234, 200, 200}) {
    Monsters().Strike(puppetId);
    EXPECT_EQ(monster->unitData->hp, left);
  }
  EXPECT_EQ(monster->state->curState, HIT);
  EXPECT_TRUE(Reaches(monster, IDLE));
}

TEST_F(FieldMonsters, WhatWasPulledStandsUpAgain) {
  const auto pulled = CallUp(slime);
  const Monster monster = Monsters().GetMonsterController(pulled->objectId);
  practice::Zone zone = Zone();
  ApplyDamage(zone, pulled->objectId, {.attackerId = HeroId(), .damage = 1, .knock = practice::Knock::Pull});
  // The server's blow isn't passed on to the client here, so the state is set by hand.
  monster->state->ChangeState(PULLED);
  Frame();
  // Without this check the next line would also pass if the monster had never been pulled.
  ASSERT_EQ(monster->state->curState, PULLED);
  EXPECT_TRUE(Within(3, [&] { return monster->state->curState != PULLED; }));
}

TEST_F(FieldMonsters, EachKnockPlaysThroughAndOnlySomeMoveIt) {
  struct Case {
    std::uint8_t action;
    E_MonsterState state;
    float endsAt;
  };
  // All records name 106 as the new place, but only the knockout carries the monster there. The
  // other three play through at 103.
  for (const auto [action, state, endsAt] :
       {Case{1, KNOCKDOWN, 103}, {2, KNOCKOUT, 106}, {3, KNOCKFLOATAIR, 103}, {9, HIT, 103}}) {
    const Monster monster = Puppet(slime);
    Force({Struck(puppetId, 10, 290, action)});
    EXPECT_EQ(monster->state->curState, state);
    EXPECT_EQ(monster->unitData->hp, 290);
    EXPECT_TRUE(Reaches(monster, IDLE));
    // The state may already be IDLE while the animator still changes over, so the animation is
    // checked two frames later.
    Frame(2);
    EXPECT_TRUE(monster->animator->In("Idle")) << NameOf(state);
    EXPECT_NEAR(X(monster), endsAt, 0.2);
    Monsters().ReleaseMonsters(puppetId, true);
  }
}

TEST_F(FieldMonsters, ABossKeepsItsFeetAndThoseAfterItAreStillHit) {
  // The boss comes first in the strike, so a loop that stopped at it would leave the slime unhurt.
  // Action 2 knocks out a slime, as the test above shows, but the boss only takes the damage and
  // stays at 103.
  const Monster boss = Puppet(drake), other = Puppet(slime, {103, 103}, 901);
  Force({Struck(puppetId, 10, 290, 2), Struck(901, 10, 290, 4)});
  EXPECT_EQ(boss->state->curState, HIT_NOMOTION);
  EXPECT_EQ(other->state->curState, PULLED);
  EXPECT_FLOAT_EQ(X(other), 106);
  EXPECT_TRUE(Reaches(boss, IDLE));
  EXPECT_FLOAT_EQ(X(boss), 103);
}

TEST_F(FieldMonsters, ABlowShowsOnHeroesTooWhoeverElseItHits) {
  Puppet(boar);
  const Monster other = Puppet(slime, {103, 103}, 901);
  Receive_SkillStrike skill(FIELD_SM_SKILLSTRUCK);
  skill.attackerID = puppetId;
  // The monster is struck before the hero, so the test fails if the handling ends after the first
  // target or only looks for monsters.
  skill.lst_info = {Struck(901, 10, 290), Struck(HeroId(), 10, 280)};
  Players().PlayerSkillAttackHits(skill, 0, 1, 1);
  EXPECT_EQ(other->unitData->hp, 290);
  EXPECT_EQ(Hero()->unitData->hp, 280);

  Receive_NormalStruck unseen = HerosStrike({Struck(HeroId(), 10, 270)});
  // No monster of this test has the id 77. The hero must lose health even if the client doesn't
  // know who hit him.
  unseen.attackerID = 77;
  Handle(unseen);
  EXPECT_EQ(Hero()->unitData->hp, 270);
}

TEST_F(FieldMonsters, OneWithTheIdOfATownspersonHasItsOwnPlate) {
  constexpr std::uint32_t miller = 9009;
  // Object ids of monsters and ids of townspeople can coincide. The monster must still get a name
  // plate under its own id.
  Puppet(slime, {103, 100}, miller);
  EXPECT_TRUE(Owner().nickNameMgr->GetNickInfo(miller));
}

TEST_F(FieldMonsters, OnItsWayHomeItDoesNotFlinch) {
  const Monster monster = Puppet(slime);
  Monsters().MonsterMove({puppetId, 6, {103, 100}, {110, 100}});
  // The blow comes while it walks from 103 to 110. Its state stays CHASE instead of HIT, and it
  // walks on to the end.
  Force({Struck(puppetId, 10, 290)});
  EXPECT_EQ(monster->state->curState, CHASE);
  EXPECT_TRUE(Reaches(monster, IDLE));
  EXPECT_NEAR(X(monster), 110, 0.3);
  EXPECT_FALSE(monster->returnMove);
}

TEST_F(FieldMonsters, ItComesBackFromThePoolClean) {
  const Monster monster = Puppet(slime);
  // Leaves behind all that could cling to the object: an unfinished way home, a waiting hit and a
  // reward. It is released in the middle of this.
  Monsters().MonsterMove({puppetId, 6, {103, 100}, {115, 100}});
  Frame(3);
  monster->AddHitInfo({});
  monster->SetDropItemInfo(std::make_shared<Receive_Monster_Reward_Info>(SM_MONSTER_REWARD_INFO));
  Monsters().ReleaseMonsters(puppetId, true);

  // The pool has to hand out the very same object. With a new one, the checks below would pass
  // without showing anything.
  ASSERT_EQ(Puppet(slime, {103, 100}, 901), monster);
  EXPECT_TRUE(monster->animator->In("Idle"));
  EXPECT_TRUE(monster->que_Hit.empty());
  EXPECT_FALSE(monster->dropInfo || monster->returnMove);
  EXPECT_FLOAT_EQ(X(monster), 103);
}

TEST_F(FieldMonsters, ARewardThatWaitsForItsDeathDoesNotBringOldTotalsBack) {
  const Monster monster = Puppet(slime);
  const auto reward = std::make_shared<Receive_Monster_Reward_Info>(SM_MONSTER_REWARD_INFO);
  reward->targetObjectID = puppetId;
  reward->finalGold = 4321;
  const CharacterStatus& status = UserInfo::instance().GetCurrentCharacterStatus();
  const std::int64_t before = status.TotalExp;
  // The level stays as it is, so that only the experience changes.
  reward->level = static_cast<std::uint16_t>(status.Level);
  reward->finalExp = static_cast<std::uint64_t>(before + 1);
  // The totals count at once, although the reward itself waits for the monster's death.
  Monsters().SetDropItemInfo(reward);
  EXPECT_EQ(UserInfo::instance().GetGold(), 4321);
  EXPECT_EQ(status.TotalExp, before + 1);
  // Newer totals arrive while the reward still waits: 4000 gold instead of 4321, and one more
  // point of experience. The death must not write the older ones over them.
  UserInfo::instance().SetGoods(WealthType::Gold, 4000);
  StoreExperience(status.Level, before + 2);
  monster->DieForce();
  EXPECT_EQ(UserInfo::instance().GetGold(), 4000);
  EXPECT_EQ(status.TotalExp, before + 2);
}

TEST_F(FieldMonsters, ALateMoveLeavesTheStunnedAloneAndTakesTheHiddenAlong) {
  const Monster stunned = Puppet(slime), hidden = Puppet(slime, {125, 100}, 901);
  stunned->state->ChangeState(STUN);
  // At 125 the second monster is out of sight, so it doesn't walk but stands at the destination at
  // once, before any frame has passed. The stunned one ignores the move.
  for (const std::uint32_t id : {puppetId, 901u}) Monsters().MonsterMove({id, 6, {103, 100}, {130, 100}});
  EXPECT_EQ(stunned->state->curState, STUN);
  EXPECT_FLOAT_EQ(X(hidden), 130);
}

TEST_F(FieldMonsters, ADeathOutOfSightEndsAtOnce) {
  // At 121 it is just too far from the hero to be shown. Nobody could see it fall, so it is gone
  // as soon as it dies.
  EXPECT_FALSE(Puppet(slime, {121, 100})->Object().Active());
  Monsters().DieMonster(FIELD_SM_DIE, puppetId);
  EXPECT_FALSE(Monsters().CheckMonster(puppetId));

  const Monster monster = Puppet(slime);
  Monsters().DieMonster(FIELD_SM_DIE, puppetId);
  Force({Struck(puppetId, 300, 0)});
  // This call removes a living puppet at once, but one that dies in view stays until its death has
  // played. Once it is out of sight, two frames are enough to remove it.
  Monsters().ReleaseMonsters(puppetId, true);
  EXPECT_TRUE(Monsters().CheckMonster(puppetId));
  monster->Object().SetPosition({125, 0, 100});
  Frame(2);
  EXPECT_FALSE(Monsters().CheckMonster(puppetId));
}

TEST_F(FieldMonsters, AThrowHitsEachBystanderOnce) {
  const Monster thrown = Puppet(slime), near = Puppet(slime, {106, 100}, 901),
                far = Puppet(slime, {106, 104}, 902);
  const auto grab = std::make_shared<Receive_GrabStruck>(FIELD_SM_GRABSTRUCK);
  grab->mainInfo.objectID = HeroId();
  grab->mainInfo.targetID = puppetId;
  grab->mainInfo.targetPos = {103, 100};
  grab->mainInfo.targetNewPos = {106, 100};
  // There is no monster with the id 903 yet. Its hit has to wait until one appears or the throw
  // ends.
  for (const std::uint32_t id : {901, 902, 903})
    grab->lst_throwHit.push_back({.objectID = id, .newPos = {108, 102}, .damage = 20, .hp = 280});
  thrown->Grab({});
  Monsters().GrabHit(grab);
  // The thrown monster lands at 106 100, where the near one stands. The far one is four metres
  // aside, so its health is still whole at this moment.
  ASSERT_TRUE(Reaches(near, KNOCKOUT));
  EXPECT_EQ(far->unitData->hp, 300);
  const Monster late = Puppet(slime, {106, 104}, 903);
  // The end of the throw deals the hits that are still open: to the far one, whom the flight
  // missed, and to the late one, who came after it began. The near one has had its hit and stays
  // at 280.
  Monsters().CleraGrabInfo(*grab);
  EXPECT_TRUE(Reaches(thrown, IDLE));
  EXPECT_EQ(near->unitData->hp, 280);
  EXPECT_EQ(far->unitData->hp, 280);
  EXPECT_EQ(late->unitData->hp, 280);
}

TEST_F(FieldMonsters, AProjectileShowsItsHitWhenItComesNear) {
  const Monster monster = Puppet(slime);
  WorldMap_HitInfo hits(HerosStrike({Struck(puppetId, 10, 290), Struck(999, 10, 0)}), 1, 0);
  SceneObject& arrow = NewObject("Arrow");
  arrow.SetPosition({99, 0, 100});
  Monsters().MonsterProjectileHits(arrow, hits);
  // The arrow is still four metres away, so the monster's hit is kept. The record of 999 is
  // dropped, because no such monster exists.
  EXPECT_EQ(hits.lst_HitDetail.size(), 1u);
  // Now 2.5 metres away on the ground. The height of 9 shows that only the distance on the ground
  // counts.
  arrow.SetPosition({100.5f, 9, 100});
  Monsters().MonsterProjectileHits(arrow, hits);
  EXPECT_TRUE(hits.lst_HitDetail.empty());
  EXPECT_EQ(monster->unitData->hp, 290);
}

TEST_F(FieldMonsters, EachSkillHasItsStateAndSlidesToWhereTheServerSays) {
  const Monster monster = Puppet(king);
  float x = 103;
  for (const auto& [skill, state] : std::map<std::uint16_t, E_MonsterState>{{10212, BATTLE_ATTACK},
                                                                            {10133, BATTLE_LONG_SKILL},
                                                                            {10136, BATTLE_SHORT_SKILL},
                                                                            {10138, EXPANSION_SKILL_1},
                                                                            {10401, BATTLE_SHORT_SKILL},
                                                                            {10403, EXPANSION_SKILL_1}}) {
    // Switches between 103 and 106, so that each skill has to slide three metres. With the same
    // place twice, the check of the position would prove nothing.
    x = x == 103 ? 106 : 103;
    Cast(skill, {x, 100});
    EXPECT_EQ(monster->state->curState, state) << skill;
    EXPECT_TRUE(Reaches(monster, IDLE)) << skill;
    EXPECT_NEAR(X(monster), x, 0.3) << skill;
    Frame(2);
  }
}

TEST_F(FieldMonsters, OneThatBurstsSwellsAndItsSuccessorDoesNot) {
  const Monster monster = Puppet(burstingSlime);
  // After this call the skill swells the monster and ends in its death. The successor below uses
  // the same skill without it and simply returns to IDLE.
  Monsters().HPChange(puppetId, 0, 0, 300);
  Cast(10404);
  EXPECT_TRUE(InTime([&] { return monster->Object().LocalScale().x > 1.69f; }));
  EXPECT_TRUE(Reaches(monster, DIE));
  EXPECT_TRUE(InTime([] { return !Monsters().CheckMonster(puppetId); }));

  // It has to be the same object from the pool, since the question is whether the swollen size was
  // reset to 1.
  ASSERT_EQ(Puppet(burstingSlime), monster);
  Cast(10404);
  EXPECT_TRUE(Reaches(monster, IDLE));
  EXPECT_EQ(monster->Object().LocalScale().x, 1);
}

TEST_F(FieldMonsters, EveryKindFightsTheHeroAsTheServerSays) {
  constexpr std::int32_t regeneration = 2020;
  // Otherwise he would regain more health than these weak hits cost.
  Client().player->Leader().bookStats[regeneration] = -1000;
  for (const std::int32_t spawn : {slime, boar, wolf, archer, toad, king}) {
    SCOPED_TRACE(spawn);
    const auto hero = Zone().HeroOf(Client());
    const auto monster = CallUp(spawn, {hero->position.x + 3, hero->position.z});
    monster->damage = 20;
    // One hit could be chance. Four in a row show that the monster keeps attacking.
    for (int attack = 0; attack < 4; ++attack) {
      const std::uint32_t before = hero->Hp();
      ASSERT_TRUE(InTime([&] { return hero->Hp() < before; }));
    }
    EXPECT_TRUE(InTime([&] { return Hero()->unitData->hp == static_cast<int>(hero->Hp()); }));
    // Otherwise this monster would go on hitting him and the next kind could pass without a single
    // blow of its own.
    Zone().Remove(monster->objectId);
  }
}

TEST_F(FieldMonsters, ARowMayDressItInAnotherMaterial) {
  // This is a copy, so the material of the other monsters stays as it is.
  TableDataWorldMonster row = CallUp(slime)->row;
  row.materialname = "Prefabs/Effect/FX_CH_GuildMarkRed";
  ASSERT_TRUE(Monsters().CreateMonster(row));
  // The new monster lies at the end of its row's pool and may be inactive, so the search includes
  // inactive objects.
  const auto worn = Monsters().dic_MonstersPool.at(row.reference_id).back()->Object().GetBelow<Model>(true);
  EXPECT_GT(worn->material.colors.at("_Color").r, 2 * worn->material.colors.at("_Color").g);
}

TEST_F(FieldMonsters, TheKingScattersHisGreatSkill) {
  const Monster boss = Puppet(king);
  Cast(10138, {103, 100});
  ASSERT_TRUE(InTime([&] { return boss->skillEffectParent->Find("10138") != nullptr; }));
  // The effect has to begin away from the king, at least one metre but less than six, although he
  // casts the skill at his own place.
  const float away =
      glm::distance(boss->skillEffectParent->Find("10138")->Position(), boss->Object().Position());
  EXPECT_TRUE(away >= 1 && away < 6) << away;
}

TEST_F(FieldMonsters, BossesLeaveBeadsAndTheFifthEndsTheRow) {
  practice::Zone zone = Zone();
  for (int kills = 1; kills <= 5; ++kills) {
    const auto served = CallUp(drake, {108, 100});
    // Without this the server would send a replacement, and the next kill would find one boss too
    // many.
    served->comesBack = false;
    const Monster monster = Monsters().GetMonsterController(served->objectId);
    const auto record = ApplyDamage(zone, served->objectId, {.attackerId = HeroId(), .damage = 1e6});
    // The bead appears only after the last hit.
    ASSERT_TRUE(InTime([&] { return monster->que_newBead.size() == 1; }));
    Force({*record});
    EXPECT_TRUE(monster->que_newBead.empty());
    // After the kills the hero has 1, 2, 3 and 4 beads, and none after the fifth, since 5 % 5 is
    // 0.
    EXPECT_EQ(std::ranges::count(Client().player->Leader().beads, 2), kills % 5);
  }
}

TEST_F(FieldMonsters, AGuardianSleepsWakesAndGoesHomeHealed) {
  const auto served = CallUp(guardian, {108, 100});
  const Monster monster = Monsters().GetMonsterController(served->objectId);
  ASSERT_TRUE(Reaches(monster, HOLD));
  practice::Zone zone = Zone();
  Force({*ApplyDamage(zone, served->objectId, {.attackerId = HeroId(), .damage = 50})});
  monster->unitData->hp = static_cast<int>(served->hp);
  // The first blow wakes it, and it has to get up before it can attack.
  EXPECT_TRUE(Reaches(monster, HOLD_END));
  EXPECT_TRUE(Reaches(monster, BATTLE_ATTACK));

  // From 90 to the guardian's place at 108 are 18 metres, so it gives up the hero and turns back.
  server.world.Move(zone.place, *Client().player, {90, 100}, {0, 1}, practice::MoveKind::Silent);
  EXPECT_TRUE(InTime([&] { return monster->returnMove; }));
  // On its way home it can't be hurt: the server returns no record of damage.
  EXPECT_FALSE(ApplyDamage(zone, served->objectId, {.damage = 50}));
  EXPECT_TRUE(Reaches(monster, HOLD));
  EXPECT_EQ(monster->unitData->hp, monster->maxHp);
}

TEST_F(FieldMonsters, WithoutItsTargetItTurnsToWhoeverElseFightsIt) {
  const auto served = CallUp(wolf, {108, 100});
  const std::uint32_t other = Stranger("Rook", {107, 100})->location.objectId;
  practice::Zone zone = Zone();
  // The hero strikes first and becomes the target. The damage is small, so the wolf survives both,
  // and it ignores defence, so that it still counts.
  for (const std::uint32_t attacker : {HeroId(), other})
    ApplyDamage(zone, served->objectId, {.attackerId = attacker, .damage = 2, .ignoresDefence = true});
  ASSERT_EQ(served->targetId, HeroId());
  server.world.Move(zone.place, *Client().player, {90, 100}, {0, 1}, practice::MoveKind::Silent);
  EXPECT_TRUE(InTime([&] { return served->targetId == other; }));
  // A monster that goes home is healed, as the guardian is above. The missing health shows that
  // the wolf stayed in the fight.
  EXPECT_LT(served->hp, served->maxHp);
}

TEST_F(FieldMonsters, AKillIsRewardedAndAnotherTakesItsPlace) {
  const auto served = CallUp(slime, {108, 100});
  const Monster monster = Monsters().GetMonsterController(served->objectId);
  practice::Hero& hero = Client().player->Leader();
  // One point short of level 51, so even the smallest reward lifts him to it.
  hero.totalExp = practice::ExpOfLevel(51) - 1;
  const std::uint64_t gold = hero.purse.Amount(WealthType::Gold);
  practice::Zone zone = Zone();
  // Counted with the slime still alive. The same number at the end means that another one has
  // taken its place.
  const std::size_t count = zone.All<practice::ZoneMonster>().size();

  const auto record =
      ApplyDamage(zone, served->objectId, {.attackerId = HeroId(), .damage = 1000, .hits = 3});
  // The client cuts the damage into three hits, so the server has to send an amount that divides
  // evenly.
  EXPECT_EQ(record->damage % 3, 0);
  Force({*record});
  EXPECT_EQ(monster->state->curState, DIE);
  EXPECT_TRUE(InTime([&] { return !Monsters().CheckMonster(served->objectId); }));
  EXPECT_EQ(hero.Level(), 51);
  EXPECT_GT(hero.purse.Amount(WealthType::Gold), gold);
  EXPECT_TRUE(InTime([&] { return !zone.Find(served->objectId); }));
  EXPECT_TRUE(InTime([&] { return zone.All<practice::ZoneMonster>().size() == count; }));
}

TEST_F(FieldMonsters, TheWavesOfADungeonComeFromItsPools) {
  constexpr std::int32_t gate = 107, withWaves = 303;
  // Set the dungeon here. Usually the player chooses it in a window.
  auto& portal = *const_cast<TableDataPortal*>(TableManager::instance->tableDataPortal.GetData(gate));
  const TableDataPortal usual = portal;
  // The row is shared by the whole program, so a copy was taken above and goes back after the
  // warp.
  portal.dungeonID = withWaves;
  portal.endPos.z = 132; // far enough away that no monster appears before the test wants it
  ASSERT_TRUE(TravelTo(hill, {100, 188}));
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "seal-broken"));
  SendRequest(Request_PortalWarp(FIELD_CM_POTAL_WARP));
  ASSERT_TRUE(Arrives());
  portal = usual; // other tests read the same rows
  ASSERT_EQ(Owner().dungeonID, withWaves);
  // The banner may have closed already, for example because a monster is near. Its text stays.
  const auto banner = UI_Common::instance->Object().FindNamed("txt_AreaType")->Get<Label>();
  EXPECT_TRUE(InTime([&] { return banner->Text() == TextAt("lbl_PkState"); })) << banner->Text();
  EXPECT_EQ(Monsters().dic_MonstersPool.at(20010012).size(), 2u) << "one for the scene, one for the waves";
  const auto made = [] { return Monsters().Object().GetAllBelow<WorldMap_Monster_Controller>(true).size(); };
  // Counts the inactive monsters too, that is, all that the pools have made before the first wave.
  const std::size_t ahead = made();

  practice::Zone zone = Zone();
  for (const auto& spawns : std::vector<std::vector<std::int32_t>>{{36, 37}, {38, 39}, {king}}) {
    std::vector<std::shared_ptr<practice::ZoneMonster>> wave;
    // The monsters of a wave stand one metre apart, beginning at 99.5.
    for (float x = 99.5f; const std::int32_t spawn : spawns) wave.push_back(CallUp(spawn, {x++, 135}));
    for (const auto& served : wave) {
      const Monster monster = Monsters().GetMonsterController(served->objectId);
      ASSERT_TRUE(monster);
      ASSERT_TRUE(InTime([&] { return monster->Object().Shown(); }));
      served->comesBack = false;
      Force({*ApplyDamage(zone, served->objectId, {.attackerId = HeroId(), .damage = 1e7f})});
      EXPECT_TRUE(Reaches(monster, E_MonsterState::DIE));
    }
  }
  // Three waves have come and gone without a single new object, so each monster was taken from a
  // pool.
  EXPECT_EQ(made(), ahead);
}

TEST_F(FieldMonsters, ASlowedOneIsWhereTheServerHasIt) {
  const auto served = CallUp(wolf, {112, 100});
  const Monster monster = Monsters().GetMonsterController(served->objectId);
  const float usual = monster->m_WalkSpeed;
  served->Provoke(HeroId());
  Wait(0.5);
  practice::Zone zone = Zone();
  const std::uint16_t slow = practice::BuffWithStatus(static_cast<std::int32_t>(StateAttribute::SLOW));
  // A value of 4000 takes away 40 percent, which leaves 0.6 of the usual speed. At the check after
  // 1.5 seconds the buff still holds, and one second later its 2 seconds are over.
  GiveBuff(zone, served->objectId, {.id = slow, .seconds = 2, .value = 4000});
  Wait(1.5);
  EXPECT_FLOAT_EQ(monster->m_WalkSpeed, usual * 0.6f);
  // Client and server each move the wolf by themselves. If only one of them slowed it down, the
  // two places would drift apart.
  EXPECT_NEAR(X(monster), served->position.x, 0.4);
  Wait(1);
  EXPECT_FLOAT_EQ(monster->m_WalkSpeed, usual);
}

TEST_F(FieldMonsters, ARaidBossAppearsRaisesItsShieldAndLiesLong) {
  ASSERT_TRUE(TravelTo(hill, {100, 188}));
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "seal-broken"));
  SendRequest(Request_PortalWarp(FIELD_CM_POTAL_WARP));
  ASSERT_TRUE(Arrives());

  practice::Zone zone = Zone();
  for (const float z : {135.0f, 143.0f}) {
    // Moves the hero in the scene and at the server, in two steps towards the boss at 100 150.
    Hero()->Object().SetPosition({100, 0, z});
    server.world.Move(zone.place, *Client().player, {100, z}, {0, 1}, practice::MoveKind::Silent);
    Frame(3);
  }
  const auto served = MonstersIn(zone, {{100, 150}, {0, 1}, 1}).at(0);
  const Monster boss = Monsters().GetMonsterController(served->objectId);
  // The server already has the boss, but the client shows it only after its entrance begins.
  EXPECT_FALSE(boss->Object().Active());
  EXPECT_TRUE(InTime([&] { return boss->Object().Active(); }));
  Frame(2);

  // The server computes the damage and the client gets its record, so both agree on health and
  // shield. The frames give the state time to follow.
  const auto strike = [&](std::uint32_t damage) {
    Force({*ApplyDamage(
        zone, served->objectId,
        {.attackerId = HeroId(), .damage = static_cast<float>(damage), .ignoresDefence = true})});
    Frame(3);
  };
  // Losing half its health makes the boss raise its shield.
  strike(served->maxHp / 2);
  const int hp = boss->unitData->hp;
  ASSERT_GT(boss->unitData->rechargeShieldHp, 0);
  // The blow is as strong as the boss's whole health, but the shield takes it all. The shield
  // breaks, the health stays the same, and the boss is stunned for a while.
  strike(served->maxHp);
  EXPECT_EQ(boss->unitData->rechargeShieldHp, 0);
  EXPECT_EQ(boss->unitData->hp, hp);
  EXPECT_EQ(boss->state->curState, E_MonsterState::GROGGY);
  EXPECT_TRUE(boss->Object().FindNamed("Shield_Crash")->Active());
  // Half and a third are gone now, so a sixth of the health is left and the boss grows angry.
  strike(served->maxHp / 3);
  EXPECT_TRUE(Reaches(boss, E_MonsterState::ANGRY));

  const double killedAt = Time().time;
  strike(served->maxHp);
  EXPECT_TRUE(InTime([&] { return !Monsters().CheckMonster(served->objectId); }));
  // The body has to lie for ten seconds before it is removed.
  EXPECT_NEAR(Time().time - killedAt, 10, 0.2);
}

} // namespace
