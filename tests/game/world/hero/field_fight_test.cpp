/*
 * Plays fights in the field with a real client and a practice server, and compares what the client
 * shows with what the server has settled. Clicks become requests; the server reduces health at
 * once and answers, and the client plays the attack and lowers the shown health at the strike
 * points, so the two differ for a while and must agree at the end. Many tests wait for a state
 * with Enters before the next step, because a click in the wrong state does something else.
 * Further tests cover knocks and buffs, potions, fights between players, and death with its ways
 * back, often with an answer denied or lost on purpose.
 */
#include "core/events/notices.h"
#include "core/global_util.h"
#include "engine/animation/animator.h"
#include "engine/drawing/camera.h"
#include "engine/host/input.h"
#include "engine/physics/navigation.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "hud/stage/ui_black_screen.h"
#include "hud/ui_buttons.h"
#include "kit/chat_lines.h"
#include "kit/look.h"
#include "kit/monster_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/account/cool_times.h"
#include "player/account/quick_slots.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/social/guild_badge.h"
#include "player/social/party.h"
#include "practice/field/buffs.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/account/session.h"
#include "protocol/field/player_kills.h"
#include "protocol/field/travel.h"
#include "protocol/guild/guild_info.h"
#include "protocol/hero/skills.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/hero/fighting/hero_quick_slots.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"
#include "world/windows/ui_world_die.h"

namespace {

using enum E_PC_State;
using enum WorldMap_SM_Protocol;

// Health exists twice here: the practice server holds the true value and unitData the one the
// client shows. The helpers either change both, as Wound does, or let the server's messages carry
// the change over.
class FieldFight : public MonsterGame {
 public:
  static constexpr std::uint32_t potion = 54001001;

  // Runs the listener directly, with no touch and no search for the button on the screen.
  static void Click(E_BUTTONS button) { UI_Buttons::GetEventListener(button)->click.Run(); }
  static void TapUnit(const SceneObject& unit) {
    // The touch goes through the camera to a point a little above the unit's feet. The frame
    // before the release lets the game see the press first.
    PostInput(TouchEvent{0, TouchPhase::Began, Vec2(Camera::Main()->ToScreen(unit.Position() + up * 0.3f))});
    Frame();
    Release();
  }
  static bool Enters(E_PC_State state) {
    // Waits for the state to come up and gives false if time runs out, so a test can first wait
    // for the attack and then for its end.
    return InTime([state] { return Hero()->GetState() == state; });
  }

  // Adds a monster that survives the test and doesn't attack.
  std::shared_ptr<practice::ZoneMonster> Dummy(vector2 place = {102, 100}) {
    const auto dummy = AddDummy(place);
    Wait(1);
    return dummy;
  }
  static std::uint32_t ShownHp(const practice::ZoneMonster& monster) {
    return Monsters().GetMonsterController(monster.objectId)->unitData->hp;
  }

  void Become(E_CHARACTER heroClass) {
    // The class changes on the server, and the journey makes the client load the hero anew. The
    // target is the one of the two regions where he isn't, so repeated calls keep changing the
    // region.
    Client().player->leader = static_cast<std::uint32_t>(heroClass);
    ASSERT_TRUE(TravelTo(Client().place->region == meadow ? shore : meadow, {100, 100}));
  }

  // Sets the hero's health on the server, and sends the hit to the client.
  void Wound(std::uint32_t left, int knock = 0) {
    // The server gets the value first; the hit on the client alone would leave the two sides with
    // different health.
    Zone().HeroOf(Client())->SetHp(left);
    Hero()->BaseHit({}, 0, 1, static_cast<int>(left), knock, {101, 0, 100}, {});
  }
  void Die() {
    practice::Zone zone = Zone();
    // The blow is dealt on the server, so the client learns of the death from messages, as in
    // play.
    practice::ApplyDamage(zone, HeroId(), {.damage = 1e7f});
    ASSERT_TRUE(InTime([] { return UI_WorldDie::instance->Object().Shown(); }));
    EXPECT_FALSE(IsShown("Death/Timer/lbl_timer")) << "it hasn't counted yet";
    Frame(2);
  }
};

TEST_F(FieldFight, AChainWaitsForTheServerAndShowsItsHitsAtTheStrikePoints) {
  const auto dummy = Dummy();
  Click(E_BUTTONS::ATTACK);
  // The click has merely sent a request; the hero stays idle until the server's answer starts the
  // blow.
  EXPECT_EQ(Hero()->GetState(), IDLE);
  ASSERT_TRUE(Enters(ATTACK));
  // The server has already taken the health while the client still shows it full, because the blow
  // hasn't landed on the screen yet.
  EXPECT_LT(dummy->hp, dummy->maxHp);
  EXPECT_EQ(ShownHp(*dummy), dummy->maxHp);
  EXPECT_TRUE(Monsters().GetMonster(dummy->objectId)->FindNamed("FX_Marker001"));
  for (const int step : {2, 3}) {
    // A press during one blow asks for the next. As each step begins, its damage is settled on the
    // server but not yet shown.
    Click(E_BUTTONS::ATTACK);
    ASSERT_TRUE(InTime([step] { return Hero()->pcState->currentCombo == step; }));
    EXPECT_GT(ShownHp(*dummy), dummy->hp);
  }

  // A press that comes too late ends the chain.
  ASSERT_TRUE(InTime([] { return Hero()->animator->NormalizedTime() > 0.75f; }));
  // The server has settled the third blow by now, so an unchanged value proves that the late press
  // caused no further one.
  const std::uint32_t left = dummy->hp;
  Click(E_BUTTONS::ATTACK);
  ASSERT_TRUE(Enters(IDLE));
  EXPECT_EQ(dummy->hp, left);
  EXPECT_EQ(ShownHp(*dummy), left);
  EXPECT_EQ(TextAt("UIDamage_Combo/lbl_Damage"), "4"); // the third attack hits twice
}

TEST_F(FieldFight, AChainGoesOnWithFewFrames) {
  const auto dummy = Dummy();
  // Clicks about every 0.3 seconds through 15 seconds of play and returns the damage done. At 1/60
  // second that is about 900 frames, at 0.3 seconds about 50 with a click in nearly every one.
  const auto damageIn = [&](double frame) {
    Wait(2);
    const std::uint32_t before = dummy->hp;
    double sinceClick = 0;
    for (double played = 0; played < 15; played += frame, sinceClick += frame) {
      if (sinceClick >= 0.3) Click(E_BUTTONS::ATTACK), sinceClick = 0;
      Frame(1, frame);
    }
    return before - dummy->hp;
  };
  const std::uint32_t many = damageIn(1.0 / 60), few = damageIn(0.3);
  // Equal damage isn't demanded, since long frames let the presses arrive less precisely, but more
  // than half of it must remain.
  EXPECT_GT(few, many / 2);
}

TEST_F(FieldFight, HisBlowIsForWhoStandsBesideHimNotForWhomHeHuntedBefore) {
  // The hero stands near x 100: one monster is seven to his right, the other 1.5 to his left.
  const auto far = Dummy({107, 100}), near = Dummy({98.5f, 100});
  for (const bool rests : {false, true}) { // AUTO is paused while he attacks by hand
    SCOPED_TRACE(rests);
    Hero()->hunting->isAuto = rests;
    // This is the target that a hunt would have left behind; the blow must pass it over for the
    // monster within reach.
    Hero()->target = Monsters().GetMonster(far->objectId);
    const auto before = near->hp;
    Click(E_BUTTONS::ATTACK);
    EXPECT_TRUE(InTime([&] { return near->hp < before; }));
    ASSERT_TRUE(Enters(IDLE));
  }
}

TEST_F(FieldFight, ARefusalFreesWhatItRefused) {
  WorldMap_PC_Controller& hero = *Hero();
  // The marks are set by hand, as if both requests were on their way. While such a mark stands,
  // the client waits for an answer.
  hero.underWay.Await(AttackUnderWay::Kind::Blow);
  hero.quickSlotUse->isRequested[1] = true;
  for (const auto request :
       {WorldMap_CM_Protocol::FIELD_CM_NORMALATTACK, WorldMap_CM_Protocol::FIELD_CM_HERO_USE_QUICKSLOT}) {
    Receive_Error error(SM_ERROR);
    // The error carries the id of the refused request, and this is what tells the client which
    // mark to clear.
    error.packetID = static_cast<std::uint32_t>(request);
    Handle(error);
  }
  EXPECT_FALSE(hero.underWay || hero.quickSlotUse->isRequested[1]);
}

TEST_F(FieldFight, HeStrikesAgainAfterABlowThatWasNeverAnswered) {
  const auto dummy = Dummy();
  for (const bool runs : {false, true}) {
    SCOPED_TRACE(runs);
    // The fault swallows one answer, so it is set anew in each round, and the second click of the
    // round is answered again.
    server.world.Misbehave({practice::Fault::Kind::missing, "FIELD_SM_NORMALSTRUCK"});
    Click(E_BUTTONS::ATTACK);
    if (runs) Hero()->pcState->ResetAttack(false); // as if the hero had stopped for the attack
    // After its patience has run out the client stops waiting for the lost answer. A second click
    // before that could still count as a repetition.
    Wait(AttackUnderWay::patience + 1);
    Click(E_BUTTONS::ATTACK);
    EXPECT_TRUE(Enters(ATTACK));
    ASSERT_TRUE(Enters(IDLE));
  }
}

TEST_F(FieldFight, EachClassAttacksChargesAndFollowsUp) {
  for (const E_CHARACTER heroClass : practice::heroClasses) {
    SCOPED_TRACE(static_cast<int>(heroClass));
    ASSERT_NO_FATAL_FAILURE(Become(heroClass));
    // The record of cool times belongs to the hero and outlasts the change of class, so a charge
    // from the round before could still block this one.
    ThisHero().Of<CoolTimes>() = {};
    const auto dummy = Dummy();
    Click(E_BUTTONS::ATTACK);
    ASSERT_TRUE(InTime([&] { return ShownHp(*dummy) < dummy->maxHp; }));
    ASSERT_TRUE(Enters(IDLE));

    const std::uint32_t before = dummy->hp;
    Click(E_BUTTONS::CHARGE);
    ASSERT_TRUE(Enters(CHARGE_ATTACK));
    // The second press of the same button becomes the follow-up, but just within the time in which
    // the charge allows it.
    ASSERT_TRUE(InTime([] { return Hero()->pcState->PossibleBTypeAttack(); }));
    Click(E_BUTTONS::CHARGE);
    ASSERT_TRUE(Enters(BTYPEATTACK));
    ASSERT_TRUE(Enters(IDLE));
    EXPECT_TRUE(UI_Buttons::instance->CheckCoolTime(E_BUTTONS::CHARGE));
    EXPECT_LT(dummy->hp, before);
    EXPECT_EQ(ShownHp(*dummy), dummy->hp);
    // Because Become switches between two regions, a later class returns to this one and would
    // meet the old dummy.
    Zone().Remove(dummy->objectId);
  }
}

TEST_F(FieldFight, EveryKnockEndsInIdleAndLeavesHimAbleToAttack) {
  // The knock counts up with the list: 0 is HIT, 1 KNOCKDOWN, 2 KNOCKOUT, 3 KNOCKFLOATAIR and 4
  // PULLED. Reordering the states breaks the test.
  int knock = 0;
  for (const E_PC_State reaction : {HIT, KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR, PULLED}) {
    if (reaction != HIT) Click(E_BUTTONS::ATTACK); // the hero is on the ground when the answer arrives
    Wound(Hero()->unitData->maxHp - 1, knock++);
    EXPECT_EQ(Hero()->GetState(), reaction);
    ASSERT_TRUE(Enters(IDLE));
    // An attack still marked as under way from before the knock would swallow this click.
    Click(E_BUTTONS::ATTACK);
    ASSERT_TRUE(Enters(ATTACK));
    ASSERT_TRUE(Enters(IDLE));
  }
}

TEST_F(FieldFight, AKnockLeavesHimOnTheMap) {
  Hero()->BaseHit({}, 0, 1, Hero()->unitData->maxHp - 1, 2, {-50, 0, 100}, {});
  EXPECT_EQ(Hero()->GetState(), KNOCKOUT);
  ASSERT_TRUE(Enters(IDLE));
  // There must be walkable ground within a distance of 1 of where he comes to rest, although x was
  // -50 in the hit.
  EXPECT_TRUE(NearestOnMesh(Hero()->Object().Position(), 1));
}

TEST_F(FieldFight, AKnockEndsAStunAndGoesOn) {
  constexpr std::uint16_t stun = 8;
  practice::Zone zone = Zone();
  int knock = 0;
  for (const E_PC_State reaction : {KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR}) {
    GiveBuff(zone, HeroId(), {stun, 1});
    ASSERT_TRUE(Enters(STUN));
    // Counting starts at 1 here, so the plain HIT is left out.
    Wound(Hero()->unitData->maxHp - 1, ++knock);
    // A moment later the knock must still be playing; the stun, which is still running, may not
    // take the state back.
    Wait(0.2);
    EXPECT_EQ(Hero()->GetState(), reaction);
    ASSERT_TRUE(Enters(IDLE));
    // The stun lasts one second, so the old one is gone before the next round gives a new one.
    Wait(1);
  }
}

TEST_F(FieldFight, AGuardTakesHitsUntilItsTimeIsUp) {
  ASSERT_NO_FATAL_FAILURE(Become(E_CHARACTER::Macho));
  // Press and release follow without a frame between them, so the guard has to last by itself and
  // not by a held button.
  UI_Buttons::GetEventListener(E_BUTTONS::DODGE)->press.Run();
  UI_Buttons::GetEventListener(E_BUTTONS::DODGE)->release.Run();
  Wait(1);
  // The message would leave him 5 hit points and knock him down. In the guard, whose state is
  // ROLL, he keeps both his footing and his full health.
  Hero()->BaseHit({}, 0, 10, 5, 1, Vec3(0), {});
  EXPECT_EQ(Hero()->GetState(), ROLL);
  EXPECT_EQ(Hero()->unitData->hp, Hero()->unitData->maxHp);
  EXPECT_TRUE(Enters(IDLE));
}

TEST_F(FieldFight, OthersSeeAGuardFaceItsEnemy) {
  WireClient& field = Companion("Bo", E_CHARACTER::Macho, {103, 100});
  const auto hero = Zone().HeroOf(Client("Bo"));
  Request_Defence guard(WorldMap_CM_Protocol::FIELD_CM_SKILL_DEFENCE);
  guard.skillID = static_cast<std::uint16_t>(hero->player->Leader().Class().specialActionID);
  guard.pos = hero->position;
  // The direction points to the hero, who stands to the left of the companion, and the other
  // client's view must turn the figure the same way.
  guard.dir = {-1, 0};
  guard.defenceOn = 1;
  field.Send(guard);
  const auto seen = Players().GetPlayerController(hero->objectId);
  ASSERT_TRUE(InTime([&] { return seen->GetState() == ROLL; }));
  EXPECT_NEAR(seen->Object().Forward().x, -1, 0.01);
}

TEST_F(FieldFight, WhoIsCalledInAFightReadsWhoCalls) {
  // The key 1 of this member is the one that the call names below.
  ThisHero().Of<Party>().Add({1, "Bo", 0, 0, 2001, 5});
  Hero()->SetBattleState(true);
  Receive_PartyCalled call(SM_PARTY_HELP);
  call.info.partyUserKey = 1;
  Handle(call);
  Frame(3);
  EXPECT_TRUE(IsShown("UI_Popup_TowButton_Cost"));
  // The popup of the first call is closed, so that the last check can't find the old one.
  Back();
  Hero()->Die();
  Handle(call);
  Frame(3);
  EXPECT_FALSE(IsShown("UI_Popup_TowButton_Cost")) << "the player decides about the revival";
}

TEST_F(FieldFight, WhoReadsInAWindowHearsThatHisHeroIsLosing) {
  const auto most = static_cast<std::uint32_t>(Hero()->unitData->maxHp);
  const auto warns = [] {
    return IsShown("UI_Tooltip") && TextAt("UI_Tooltip") == Text("IDS_Hero_InDanger");
  };
  // Two fifths of his health bring no warning while the field is in view. Behind the map window
  // one fifth does.
  Wound(most * 2 / 5);
  Frame(3);
  EXPECT_FALSE(warns()) << "he sees it";
  Tap("btn_WorldMap");
  Wait(0.5);
  Wound(most / 5);
  EXPECT_TRUE(InTime(warns));
}

TEST_F(FieldFight, ATapPicksAMonsterAndASecondOneHuntsIt) {
  // The picked monster is about 3.2 away and the other 2, so a hunt that chose by distance would
  // strike the wrong one.
  const auto nearer = Dummy({102, 100}), picked = Dummy({97, 101});
  const auto monster = Monsters().GetMonster(picked->objectId);
  TapUnit(*monster);
  EXPECT_EQ(Hero()->pickingTarget, monster);
  EXPECT_FALSE(Hero()->IsAuto());
  // The first tap merely picks. The second, on the monster already picked, sets the hero going.
  TapUnit(*monster);
  ASSERT_TRUE(InTime([&] { return ShownHp(*picked) < picked->maxHp; }));
  EXPECT_EQ(nearer->hp, nearer->maxHp);
}

TEST_F(FieldFight, AHeldSkillButtonLetsTheHuntUseItAndCastsNothing) {
  const auto button = UI_Buttons::GetEventListener(E_BUTTONS::SKILL1);
  button->press.Run();
  // Holding for 1.2 seconds hands the skill over to the hunt. The click that follows the release
  // belongs to the same touch and must not cast it.
  Wait(1.2);
  button->release.Run();
  button->click.Run();
  Wait(0.3);
  EXPECT_FALSE(UI_Buttons::instance->IsManualSkillButton(E_BUTTONS::SKILL1));
  EXPECT_EQ(Hero()->GetState(), IDLE);
}

TEST_F(FieldFight, ASkillIsCastAgainAsSoonAsItsButtonLooksReady) {
  // With two seconds left the click sends nothing; with none left a request is under way at once,
  // in the same frame.
  for (const float cools : {2.0f, 0.0f}) {
    ThisHero().Of<CoolTimes>().Start(E_BUTTONS::SKILL1, cools);
    Click(E_BUTTONS::SKILL1);
    EXPECT_EQ(Hero()->underWay.Is(AttackUnderWay::Kind::Skill), cools == 0);
  }
}

TEST_F(FieldFight, AStunnedMonsterIsGrabbedAndThrown) {
  constexpr std::uint16_t stun = 8;
  // Without this option the attack on a stunned monster need not become a grab.
  GameOption::instance->isBattleCatch = true;
  const auto dummy = Dummy({101, 100});
  practice::Zone zone = Zone();
  GiveBuff(zone, dummy->objectId, {stun, 5});
  Frame(3);
  Click(E_BUTTONS::ATTACK);
  // The same click that otherwise leads to ATTACK leads to BACKHOLD, because the target is stunned
  // and close.
  ASSERT_TRUE(Enters(BACKHOLD));
  ASSERT_TRUE(Enters(IDLE));
  Wait(1);
  EXPECT_LT(dummy->hp, dummy->maxHp);
  EXPECT_EQ(ShownHp(*dummy), dummy->hp);
}

TEST_F(FieldFight, KillsFillTheGaugeOfTheDemonFormWhichEndsByItself) {
  practice::Zone zone = Zone();
  // A kill is reckoned as 100 points, so a gauge of 1000 would take ten. The loop stops as soon as
  // the sum reaches what the class needs.
  for (int kill = 0; kill * 100 < Client().player->Leader().Class().transform_gauge; ++kill) {
    ApplyDamage(zone, CallUp(slime)->objectId, {.attackerId = HeroId(), .damage = 1e7f});
    Frame(2);
  }
  Wait(4); // until the orbs have reached him
  const auto dummy = Dummy();
  Tap("btn_Shinmu");
  ASSERT_TRUE(Enters(DEMONFORM_START));
  ASSERT_TRUE(Enters(IDLE));
  EXPECT_TRUE(Hero()->isDemonForm);
  // Nobody has attacked the dummy, so the damage comes from the change of form itself.
  EXPECT_LT(ShownHp(*dummy), dummy->maxHp);
  // These are 310 frames of 0.1 seconds, 31 seconds in all, after which the form must have ended
  // without a tap.
  Frame(31 * 10, 0.1);
  EXPECT_FALSE(Hero()->isDemonForm);
}

TEST_F(FieldFight, ATalismanIsRenewedWhenItsBuffEnds) {
  constexpr std::uint32_t talisman = 54002001, ofSureFeet = 54002004, slot = 1;
  constexpr std::int32_t slowResistance = 11101;
  practice::Bag& bag = Client().player->Leader().bag;
  // Adding the difference leaves exactly two, whatever the bag held before.
  bag.AddToStack(talisman, 2 - bag.Count(talisman));
  bag.quickSlots[slot] = talisman;
  bag.AddToStack(ofSureFeet, 2 - bag.Count(ofSureFeet));
  bag.quickSlots[3] = ofSureFeet;
  // The bag and slots were changed on the server directly; the journey brings them to the client.
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  ASSERT_TRUE(InTime([] { return Hero()->buffState->CheckTarlismanBuff(); }));
  EXPECT_TRUE(InTime([] { return Hero()->buffState->GivesStat(slowResistance); }));
  Frame(60, 1);
  ASSERT_TRUE(TravelTo(hill, {100, 100}));
  // About two minutes have passed by now, with a second journey between them. One talisman of each
  // kind is gone, so neither time nor travel has used up another.
  Frame(60, 1);
  EXPECT_EQ(bag.Count(talisman), 1) << "the first works for ten minutes";
  EXPECT_EQ(bag.Count(ofSureFeet), 1);
  auto zone = Zone();
  // The talisman of sure feet wards off SLOW but not BLEEDING, which shows that it doesn't stop
  // afflictions in general.
  for (const auto& [state, strikes] :
       {std::pair{StateAttribute::SLOW, false}, {StateAttribute::BLEEDING, true}}) {
    practice::SkillStatus status;
    status.id = static_cast<std::int32_t>(state);
    status.chance = 10'000;
    status.seconds = 5;
    practice::Afflict(zone, Hero()->objectID, status, 0, 100);
    EXPECT_EQ(practice::HasBuff(zone, Hero()->objectID, practice::BuffWithStatus(status.id)), strikes);
  }
  // Steps of ten seconds pass the time quickly. The limit of 2000 seconds keeps the loop finite
  // and lies well beyond the ten minutes of the first talisman.
  for (int second = 0; second < 2000 && bag.Count(talisman) > 0; second += 10) Frame(1, 10);
  EXPECT_EQ(bag.Count(talisman), 0);
}

// The other player sends requests over his own connection. Each client shows what the other player does.
TEST_F(FieldFight, TwoWhoFightOneMonsterEndWithTheServersHitPoints) {
  using enum WorldMap_CM_Protocol;
  WireClient& field = Companion("Bo", E_CHARACTER::BOW, {104, 100});
  const auto archer = Zone().HeroOf(Client("Bo"));
  const auto seen = Players().GetPlayerController(archer->objectId);
  ASSERT_TRUE(seen);

  const auto foe = Dummy();
  // A hold of 0 lets the dummy strike back, as the archer's wounds show later. The long hold after
  // the rounds keeps it quiet, so that the values settle before they are compared.
  foe->Hold(0);
  Request_Archer_NormalAttack shot(FIELD_CM_ARCHER_NORMALATTACK);
  std::tie(shot.pos, shot.dir, shot.skillID, shot.targetID) =
      std::tuple(archer->position, vector2{-1, 0}, 1401, foe->objectId);
  // The archer shoots and the warrior strikes in turn, so each client has to mix its own blows
  // with those of the other.
  for (int round = 0; round < 3; ++round) {
    field.Send(shot);
    ASSERT_TRUE(InTime([&] { return seen->GetState() == ATTACK; }));
    Wait(2);
    Click(E_BUTTONS::ATTACK);
    Wait(1);
  }
  foe->Hold(1000);
  Wait(2);
  EXPECT_LT(archer->Hp(), archer->MaxHp());
  EXPECT_EQ(seen->unitData->hp, archer->Hp());
  EXPECT_EQ(Hero()->unitData->hp, Zone().HeroOf(Client())->Hp());
  EXPECT_EQ(ShownHp(*foe), foe->hp);

  // The warrior landed the last hit.
  std::uint32_t heard = 0;
  // The companion has no screen, so his messages are searched instead. The loop keeps the health
  // from the last blow he was told of, which must be the server's final value.
  for (const auto& message : field.connector.TakeMessages()) {
    Receive_NormalStruck struck(FIELD_SM_NORMALSTRUCK);
    if (WorldMap_SM_Protocol{MessageId(message)} == FIELD_SM_NORMALSTRUCK && Decode(struck, message))
      heard = struck.lst_Hit.at(0).hp;
  }
  EXPECT_EQ(heard, foe->hp);
}

TEST_F(FieldFight, ALevelGainedRaisesHisPower) {
  practice::Hero& hero = Client().player->Leader();
  const int level = hero.Level();
  const float power = UserInfo::instance().GetTotalPower(true);
  // One point short of the next level, so that a single kill is enough.
  hero.totalExp = TableManager::instance->lst_levelExp.at(level) - 1;
  practice::Zone zone = Zone();
  ApplyDamage(zone, CallUp(slime)->objectId, {.attackerId = HeroId(), .damage = 1e7f});
  ASSERT_TRUE(InTime([level] { return Hero()->level == level + 1; }));
  EXPECT_GT(UserInfo::instance().GetTotalPower(true), power);
}

TEST_F(FieldFight, ABattleShoutTauntsAndSteelsHim) {
  constexpr int battleShout = 3304;
  ASSERT_NO_FATAL_FAILURE(Become(E_CHARACTER::Macho));
  const auto dummy = Dummy();
  const auto& chosen = Hero()->unitData->skill_ID;
  // The hero holds a variant of the skill with its own id, so the search compares main ids while
  // the variant found is what gets sent.
  const auto shout = std::ranges::find(chosen, battleShout, Worldmap_PC_AllSkill::GetMainSkillID);
  ASSERT_NE(shout, chosen.end());
  Hero()->pcState->allSkill->SendSkillPacket(*shout);
  Wait(0.5);
  // One cast has two effects: the monster is bound to him, and he himself gains defence.
  EXPECT_TRUE(Monsters().GetMonsterController(dummy->objectId)->buffState->CheckBuff(StateAttribute::AGGRO));
  EXPECT_TRUE(Hero()->buffState->CheckBuff(StateAttribute::INCREASE_DEF));
  EXPECT_TRUE(Enters(IDLE));
}

TEST_F(FieldFight, AnotherPlayersFollowUpLeavesOwnButtonsAlone) {
  const auto other = Players().GetPlayerController(Stranger("Bo", {102, 100})->location.objectId);
  Receive_NormalAttack attack(FIELD_SM_NORMALATTACK);
  // The messages arrive as if another player had done his follow-up. His figure must play it, and
  // the cool time of the player's own button must not start.
  attack.attack = {other->objectID, {102, 100}, {102, 100}, {0, 1}, 1021};
  Handle(attack);
  Receive_NormalStruck struck(FIELD_SM_NORMALSTRUCK);
  struck.attackerID = other->objectID;
  struck.skillID = 1021;
  Handle(struck);
  EXPECT_EQ(other->GetState(), BTYPEATTACK);
  ASSERT_TRUE(InTime([&] { return other->GetState() == IDLE; }));
  EXPECT_FALSE(UI_Buttons::instance->CheckCoolTime(E_BUTTONS::CHARGE));
}

bool IsNoticed(std::string_view key) {
  return IsShown("UI_Panel_SystemNotice") &&
         std::ranges::count(FindObject("UI_Panel_SystemNotice")->GetAllBelow<Label>(), Text(key),
                            &Label::Text) > 0;
}

TEST_F(FieldFight, PotionsAreDrunkByTapAndByThemselvesUntilTheLastClearsTheSlot) {
  practice::Bag& bag = Client().player->Leader().bag;
  bag.AddToStack(potion, 2 - bag.Count(potion));
  Wait(2);
  const int most = Hero()->unitData->maxHp;
  // One missing point is enough for a tap to drink, and the first potion fills it up.
  Wound(most - 1);
  Click(E_BUTTONS::ITEM_QUICK_SLOT1);
  ASSERT_TRUE(InTime([most] { return Hero()->unitData->hp == most; }));
  EXPECT_EQ(Hero()->GetItemCount(potion), 1);

  // At half his health the last potion is drunk without a tap. The slot then takes the other kind,
  // of which the bag gets exactly one.
  Wound(most / 2);
  constexpr std::uint32_t otherPotion = 54001002;
  practice::ChangeItems(server.world, Client(), otherPotion, 1 - bag.Count(otherPotion));
  EXPECT_TRUE(InTime([] { return ThisHero().Of<QuickSlots>().ItemIn(0) == otherPotion; }));
  // A potion gives back at least a fifth of his full health.
  EXPECT_GE(Hero()->unitData->hp, most / 2 + most / 5);
  // Now the last potion of the other kind goes as well, and with nothing left to follow it the
  // slot becomes empty.
  Wound(most / 2);
  EXPECT_TRUE(InTime([] { return !Hero()->GetQuickSlotCheck(0); }));

  // A slot number far beyond the slots has to be ignored, both when the message comes and when the
  // slot is asked for.
  Receive_Hero_Quickslot_Info beyond(SM_HERO_QUICKSLOT_INFO);
  beyond.quickSlotInfo = {700, potion};
  Handle(beyond);
  EXPECT_FALSE(Hero()->GetQuickSlotCheck(700));
}

TEST_F(FieldFight, ADeepWoundKeepsPotionsFromHealing) {
  Wait(2);
  // With automatic drinking stopped, a potion could be used by the tap alone.
  Hero()->StopQuickSlotAuto();
  practice::Zone zone = Zone();
  // The wound lasts three seconds and so covers the tap and the second of waiting after it.
  GiveBuff(zone, Hero()->objectID, {.id = practice::deepWoundBuff, .seconds = 3});
  const int hurt = Hero()->unitData->maxHp / 2;
  Wound(hurt);
  const int potions = Hero()->GetItemCount(potion);
  Click(E_BUTTONS::ITEM_QUICK_SLOT1);
  Wait(1);
  EXPECT_NEAR(Hero()->unitData->hp, hurt, 100) << "he recovers a little by himself";
  EXPECT_EQ(Hero()->GetItemCount(potion), potions);
}

TEST_F(FieldFight, ABleedingHeroReadsThatTalismansHaveToWait) {
  constexpr std::uint32_t talisman = 54002001;
  Wait(2);
  Hero()->StopQuickSlotAuto();
  Receive_QuickSlot_Change slot(FIELD_SM_HERO_QUICKSLOTCHANGE);
  // Slots count from 0 in the message and from 1 on the buttons, so slot 2 belongs to
  // ITEM_QUICK_SLOT3.
  slot.slotID = 2;
  slot.itemID = talisman;
  Handle(slot);
  practice::Zone zone = Zone();
  GiveBuff(zone, Hero()->objectID,
           {.id = practice::BuffWithStatus(static_cast<std::int32_t>(StateAttribute::BLEEDING)),
            .seconds = 5,
            .value = 1});
  Wait(1);
  Click(E_BUTTONS::ITEM_QUICK_SLOT3);
  EXPECT_TRUE(Within(1, [] { return IsNoticed("IDS_BattleSkill_Tip2"); }));
}

TEST_F(FieldFight, RevengeIsOfferedOnceAndTargetsTheAttacker) {
  Zone().Warp(Client(), {120, 100});
  Wait(3);
  const auto player = Stranger("Bo", {122, 100}, practice::GrownHero);
  const auto other = Players().GetPlayerTransform(player->location.objectId);
  // Takes one hit point on the client and names the other player as the attacker; half a second or
  // so of frames lets the offer open.
  const auto hit = [&] {
    Hero()->BaseHit(other, 0, 1, Hero()->unitData->hp - 1, 0, Vec3(0), {});
    Frame(30);
  };
  // Nothing is offered within 30 seconds after a monster's hit.
  Hero()->BaseHit({}, 0, 1, Hero()->unitData->hp - 1, 0, Vec3(0), {});
  hit();
  EXPECT_FALSE(IsShown("UI_Tooltip_TwoButton"));
  // Now the time after the monster's hit is over, and the same blow brings the offer.
  Wait(30);
  hit();
  ASSERT_TRUE(IsShown("UI_Tooltip_TwoButton"));
  Tap("UI_Tooltip_TwoButton/SpriteFrame/ButtonOK");
  ASSERT_TRUE(InTime([] { return Hero()->pkMode == PKM_BROWNRED; }));
  // He already fights back, so a further blow asks nothing and leaves the attacker as his target.
  hit();
  EXPECT_FALSE(IsShown("UI_Tooltip_TwoButton"));
  EXPECT_EQ(Hero()->pickingTarget, other);

  EXPECT_TRUE(Hero()->IsAuto());
  Hero()->AutoStop();
  // Right after the player has stopped the hunt a blow doesn't start it again. After four quiet
  // seconds it does.
  hit();
  EXPECT_FALSE(Hero()->IsAuto()) << "the player's own hand fights";
  Wait(4);
  hit();
  EXPECT_TRUE(Hero()->IsAuto()) << "he was struck unawares";
}

TEST_F(FieldFight, ADuelEndsWithTheServersHitPoints) {
  using enum WorldMap_CM_Protocol;
  Zone().Warp(Client(), {120, 100});
  Wait(2);
  WireClient& field = Companion("Bo", E_CHARACTER::BOW, {123, 100});
  const auto archer = Zone().HeroOf(Client("Bo"));
  const auto seen = Players().GetPlayerController(archer->objectId);
  // The companion turns to this mode first, so that his shot may hit another player.
  Request_Hero_PKMode mode(FIELD_CM_HERO_PKMODE);
  mode.pkMode = PKM_PK;
  field.Send(mode);
  Request_Archer_NormalAttack shot(FIELD_CM_ARCHER_NORMALATTACK);
  // The shot starts at the place the server knows and points left, towards the hero.
  std::tie(shot.pos, shot.dir, shot.skillID, shot.targetID) =
      std::tuple(archer->position, vector2{-1, 0}, 1401, HeroId());
  field.Send(shot);
  ASSERT_TRUE(InTime([] { return IsShown("UI_Tooltip_TwoButton"); }));
  EXPECT_EQ(seen->pkState, PKS_ATTACKER);
  EXPECT_TRUE(InTime([] { return Hero()->unitData->hp < Hero()->unitData->maxHp; }));

  Frame(30);
  Tap("UI_Tooltip_TwoButton/SpriteFrame/ButtonOK");
  ASSERT_TRUE(InTime([&] { return seen->GetState() == DIE; }));
  EXPECT_EQ(archer->Hp(), 0u);
  EXPECT_EQ(Hero()->pkState, PKS_NORMAL) << "he only struck back";
  // One side is signed and the other isn't, hence the comparison by value.
  EXPECT_TRUE(InTime([&] { return std::cmp_equal(Hero()->unitData->hp, Zone().HeroOf(Client())->Hp()); }));
}

TEST_F(FieldFight, HisModeSparesPartyAndGuild) {
  Zone().Warp(Client(), {120, 100});
  Wait(3);
  const auto player = [&](const std::string& name, vector2 place) {
    const auto other = Stranger(name, place, practice::GrownHero);
    return Players().GetPlayerController(other->location.objectId);
  };
  // Seen from x 120 the distances are about 1.4 for the party, 1.8 for the guild and 2.5 for the
  // stranger. Each mode spares one more of them, so the nearest one allowed tells which rule was
  // used.
  const auto party = player("Party", {119, 101}), guild = player("Guild", {121, 101.5f});
  const auto stranger = player("Stranger", {122.5f, 100});
  constexpr float more = 10'000; // than the party regains before the end
  Client().player->Leader().bookStats[static_cast<std::int32_t>(StatusOptionType::DMG_BONUS_VALUE)] = more;
  // The party and guild are known to the client alone, which is where the target is chosen.
  ThisHero().Of<Party>().Add({1, "Party", 0, 0, 2001, party->objectID});
  for (const auto& mate : {Hero(), guild}) mate->SetGuild({1, "Ravens", 1});

  const struct {
    PK_MODE mode;
    Ref<WorldMap_PC_Controller> nearest;
    bool picksParty;
  } cases[] = {{PKM_PK, party, true},
               {PKM_PARTY, guild, false},
               {PKM_GUILDPARTY, stranger, false},
               {PKM_NORMAL, {}, false}};
  for (const auto& [mode, nearest, picksParty] : cases) {
    SCOPED_TRACE(mode);
    Request_Hero_PKMode request(WorldMap_CM_Protocol::FIELD_CM_HERO_PKMODE);
    request.pkMode = mode;
    SendRequest(request);
    ASSERT_TRUE(InTime([&] { return Hero()->pkMode == mode; }));
    // The first round ends with the party member picked. Changing to a mode that spares him must
    // drop that choice.
    EXPECT_FALSE(Hero()->pickingTarget) << "a mate is let go of";

    Click(E_BUTTONS::ATTACK);
    ASSERT_TRUE(Enters(ATTACK));
    ASSERT_TRUE(Enters(IDLE));
    // In the normal mode nobody is left as a target, so there is a null to compare with.
    const auto target = Hero()->GetTargetMonster();
    EXPECT_EQ(target ? target->Get<WorldMap_PC_Controller>() : nullptr, nearest);
    TapUnit(party->Object());
    EXPECT_EQ(Hero()->pickingTarget == Ref(party->Object()), picksParty);
  }
  EXPECT_LT(party->unitData->hp, party->unitData->maxHp);
}

TEST_F(FieldFight, TheLoserIsToldWhatHeHasLost) {
  const struct {
    WorldMap_SM_Protocol id;
    std::uint32_t cash;
    std::uint8_t type;
    std::vector<std::string> keys; // texts after the one with the killer's name
  } cases[] = {{SM_HERO_PK_ITEM_DROP, 0, 0, {"IDS_RePK_UserDie_Msg02"}},
               {SM_HERO_PK_ITEM_DROP, 7, 0, {"IDS_RePK_UserDie_Msg04"}},
               {SM_HERO_CNPK_ITEM_DROP, 0, 1, {"IDS_RePK_UserDie_Msg02"}},
               {SM_HERO_CNPK_ITEM_DROP, 7, 1, {"IDS_RePK_UserDie_Msg04"}},
               {SM_HERO_CNPK_ITEM_DROP, 7, 2, {}}};
  for (const auto& [id, cash, type, keys] : cases) {
    // Earlier lines are taken out first, because the comparison below covers the whole list.
    TakeChatLines();
    Receive_PK_Item_Drop loss(id);
    loss.info = {"Bo", cash, 0, type};
    Handle(loss);
    // The killer's name comes first in every case. Message type 2 says nothing more, even though
    // an amount is given.
    std::vector<std::string> expected{Text("IDS_RePK_UserDie_Msg01", "Bo")};
    if (!keys.empty()) expected.push_back(Text(keys[0], "7"));
    EXPECT_EQ(TakeChatLines(), expected);
  }
}

TEST_F(FieldFight, TheDeathWindowNamesWhoHasFelledHim) {
  const auto dummy = Dummy();
  // The blow that kills him in Die names no attacker, so the window has to remember the one who
  // struck him last.
  Hero()->BaseHit(Monsters().GetMonster(dummy->objectId), 0, 1, 1, 0, {101, 0, 100}, {});
  ASSERT_NO_FATAL_FAILURE(Die());
  EXPECT_EQ(TextAt("spt_Background/lbl_diedesc"), "Felled by Slime");
}

TEST_F(FieldFight, HeRisesOnTheSpotAfterAWhileAndForAPrice) {
  practice::Purse& purse = Client().player->Leader().purse;
  constexpr WealthType crystals{50000002};
  // He starts without crystals, so the first try below fails for lack of them.
  purse.Spend(crystals, purse.Amount(crystals));
  EXPECT_FALSE(UI_BlackScreen::IsEnabled());
  ASSERT_NO_FATAL_FAILURE(Die());
  EXPECT_TRUE(UI_BlackScreen::IsEnabled());
  ExpectGoodLooks("Death");
  const auto height = [](std::string_view path) { return FindShown(path)->Position().y; };
  EXPECT_GT(height("btn_Exit"), height("Btn_ChatOnOff") + 0.1f) << "the chat lies over it";
  CommonMethod::CreateEventOpenSystemNotice("Bori killed you.");
  Wait(0.5f);
  EXPECT_GT(height("LabelNotice1"), height("Death/spt_Background/Head/lbl_HeadText"));
  // The button shows its price from the start but can't be touched until the timer has run out.
  const auto button = UI_WorldDie::instance->Object().GetBelow<Button>();
  EXPECT_FALSE(button->Touchable());
  EXPECT_EQ(TextAt("btn_Revival/Price"), "5");
  Frame(12, 1);
  EXPECT_TRUE(button->Touchable());
  EXPECT_FALSE(IsShown("Timer/lbl_timer"));

  // After either refusal he must still be dead, with the count of paid revivals unchanged and the
  // button there for another try.
  for (const bool denied : {false, true}) { // the first time he has too few crystals
    if (denied) server.world.Misbehave({practice::Fault::Kind::denied, "FIELD_CM_HERO_RESURRECTION"});
    UI_WorldDie::instance->OnClickButtonRevival();
    UI_WorldDie::instance->OnClickResurrectionOK();
    Frame(5);
    EXPECT_TRUE(Hero()->IsDead());
    EXPECT_EQ(Hero()->cashRevivalCount, 0);
    EXPECT_TRUE(button->Object().Shown());
  }

  // Of the seven crystals the price of five is taken, which leaves two and also shows that the
  // refused tries cost nothing.
  purse.Add(crystals, 7);
  UI_WorldDie::instance->OnClickResurrectionOK();
  ASSERT_TRUE(Enters(IDLE));
  EXPECT_EQ(purse.Amount(crystals), 2u);
  EXPECT_FALSE(IsShown("Death") || UI_BlackScreen::IsEnabled());
  EXPECT_FALSE(Hero()->isWarp);
}

TEST_F(FieldFight, HeMayChooseAgainIfNobodyAnswersThePaidRevival) {
  ASSERT_NO_FATAL_FAILURE(Die());
  Frame(12, 1);
  // Starting from 1 lets the test tell a count that is taken back from one that is reset to 0.
  Hero()->cashRevivalCount = 1;
  server.world.Misbehave({practice::Fault::Kind::missing, "FIELD_SM_HERO_RESURRECTION"});
  UI_WorldDie::instance->OnClickButtonRevival();
  Frame(2);
  Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  const auto mayChoose = [] { return IsShown("Death/spt_Background/btn_Revival"); };
  EXPECT_FALSE(mayChoose());
  // The count rises with the request, before any answer. When none comes within the 32 seconds
  // below, it returns to 1 and the choice is offered again.
  EXPECT_EQ(Hero()->cashRevivalCount, 2);
  Frame(32, 1);
  EXPECT_TRUE(mayChoose());
  EXPECT_EQ(Hero()->cashRevivalCount, 1);

  // The same answer is lost for the free way out, yet here he must end up alive and with his warp
  // finished.
  server.world.Misbehave({practice::Fault::Kind::missing, "FIELD_SM_HERO_RESURRECTION"});
  UI_WorldDie::instance->OnClickButtonExit();
  EXPECT_TRUE(InTime([] { return !Hero()->IsObjectDie() && !Hero()->isWarp; }));
}

TEST_F(FieldFight, WhoFallsBeforeHisWarpRisesWhereHeArrives) {
  ASSERT_NO_FATAL_FAILURE(Die());
  // The warp reaches a hero who is already dead, so arriving has to bring him back on the server
  // as well as on the client.
  Zone().Warp(Client(), {120, 100});
  EXPECT_TRUE(InTime([] { return !Hero()->IsObjectDie() && !Hero()->isWarp; }));
  EXPECT_GT(Zone().HeroOf(Client())->Hp(), 0u);
}

TEST_F(FieldFight, MonstersSpareAHeroUntilHisWarpIsOver) {
  // With one hit point left a single bite would kill him, and the provoked wolves wait one step to
  // either side of where he arrives.
  Zone().HeroOf(Client())->SetHp(1);
  for (const float x : {121.0f, 119.0f}) CallUp(wolf, {x, 100})->Provoke(HeroId());
  Zone().Warp(Client(), {120, 100});
  ASSERT_TRUE(InTime([] { return !Hero()->isWarp; }));
  EXPECT_GT(Zone().HeroOf(Client())->Hp(), 0u);
}

TEST_F(FieldFight, AWarpDoesntShortenTheProtectionAfterAPaidRevival) {
  practice::Zone zone = Zone();
  practice::GiveBuff(zone, HeroId(), {.id = practice::invincibleBuff, .seconds = 5});
  zone.Warp(Client(), {120, 100});
  // Three of the five seconds have passed. If the warp put a shorter protection in place of this
  // one, it could be gone by now.
  Wait(3);
  EXPECT_TRUE(practice::HasBuff(zone, HeroId(), practice::invincibleBuff));
}

TEST_F(FieldFight, WhoFallsInADungeonMayRiseOrWatch) {
  ASSERT_TRUE(TravelTo(hill, {100, 188}));
  // The command stands in for breaking the seal, after which the portal request leads into the
  // dungeon.
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "seal-broken"));
  SendRequest(Request_PortalWarp(WorldMap_CM_Protocol::FIELD_CM_POTAL_WARP));
  ASSERT_TRUE(Arrives());
  ASSERT_NO_FATAL_FAILURE(Die());
  server.world.Misbehave({practice::Fault::Kind::denied, "FIELD_CM_HERO_RESURRECTION"});
  UI_WorldDie::instance->OnClickResurrectionOK();
  Frame(5);
  // The refusal leaves the question open, so he can still decide.
  EXPECT_TRUE(IsShown("UI_Popup_TowButton_Cost"));
  // Declining to pay makes him a watcher, but the choice isn't final: the confirmation that
  // follows still revives him.
  UI_WorldDie::instance->OnClickResurrectionCancel();
  EXPECT_TRUE(UI_DungeonManager::instance->isWatch);
  UI_WorldDie::instance->OnClickResurrectionOK();
  ASSERT_TRUE(Enters(IDLE));
  EXPECT_FALSE(IsShown("DeadGuide(Clone)")) << "it would cover the fight";
  EXPECT_TRUE(UserInfo::instance().revival) << "it opens outside";
}

TEST_F(FieldFight, WhoWaitsIsRevivedWhereTheRegionBegins) {
  // He falls 20 away from the region's beginning at x 100, so that the place where he rises shows
  // which way back was taken.
  Zone().Warp(Client(), {120, 100});
  Wait(3);
  ASSERT_NO_FATAL_FAILURE(Die());
  UI_WorldDie::instance->OnClickButtonRevival();
  Frame(2);
  EXPECT_TRUE(IsShown("UI_Popup_TowButton_Cost"));
  // The question about payment stays open and unanswered for 62 seconds, until he is revived
  // without paying. The popup has to go with it, or a late tap could still ask for a paid revival.
  Frame(62, 1);
  ASSERT_TRUE(InTime([] { return !Hero()->IsDead() && !Hero()->isWarp; }));
  EXPECT_NEAR(Hero()->Object().Position().x, 100, 1);
  EXPECT_FALSE(IsShown("UI_Popup_TowButton_Cost")) << "nobody has to pay any more";
}

} // namespace
