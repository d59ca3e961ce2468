/*
 * Plays the game client against a practice server and checks how gadgets in the field are offered,
 * worked at, finished, given up and removed. The fixture has two ways in: Place puts a gadget into
 * the server's zone, so requests for it are answered, while Show feeds the client's manager alone,
 * so the server doesn't know it. From there the button starts the work, the server's messages
 * drive it, and the tests read the outcome from the hero's state, the button's parts, the gadget's
 * flags and the bag. Time passes through Frame and Wait alone, so their lengths are part of what
 * is tested.
 */
#include "practice/field/gadgets.h"

#include "app/developer/look_check.h"
#include "engine/animation/animator.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/reconnect.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/windows/ui_gadget_action_button.h"
#include "world/windows/ui_speech_bubble.h"

namespace {

using enum e_StateWorldGadget;
using enum WorldMap_SM_Protocol;
using Gadget = Ref<WorldMap_Gaget_Controller>;

// These ids serve the server's PlaceGadget as well as the client's message. The catapult stands
// apart: the manager is expected to make no gadget of it.
constexpr std::int32_t herb = 1001, ore = 1002, chest = 1003, sealStone = 1004, signalFire = 1005,
                       cage = 1006, bones = 1007, crystals = 1008, rustySpikes = 1009, spikes = 1010,
                       catapult = 1101;
// The herb yields herbItem and the vein ironItem. The herb's number is also part of its text key,
// IDS_Item_52001003.
constexpr std::int32_t ironItem = 52001001, herbItem = 52001003;

class FieldGadgets : public FieldGame {
 protected:
  static WorldMap_GagetManager& Manager() { return *Owner().gadgetMgr; }
  static UI_Gadget_ActionButton& Button() { return *UI_Gadget_ActionButton::instance; }
  static SceneObject& Part(std::string_view path) { return *Button().Object().Find(path); }
  static bool Offers() { return Part("btn_Gadget").Shown(); }
  static bool Works() { return Hero()->GetState() == E_PC_State::ACTIVATE_GADGET; }
  int Owned(std::int32_t item) { return Client().player->Leader().bag.Count(item); }

  // Places a gadget at that distance east of the hero.
  Gadget Place(std::int32_t gimmick, float distance = 1) {
    // The server places the gadget first; the five frames let its message reach the client.
    // Without them the lookup by id could come before the client knows the gadget.
    practice::Zone zone = Zone();
    const Vec3 hero = Hero()->Object().Position();
    const std::uint32_t id = practice::PlaceGadget(zone, gimmick, {hero.x + distance, hero.z});
    Frame(5);
    return Manager().GetGaget_ObjectID(id);
  }
  void Begin() {
    // The work begins with the server's answer, not with the click, so a few frames pass before a
    // test looks at the state.
    Button().OnClickGadget();
    Frame(3);
  }
  // Shows a gadget that only the client knows.
  static Gadget Show(std::uint32_t id, std::int32_t gimmick, float x) {
    // Here x is a coordinate of the map, not a distance from the hero as in Place. The result is
    // null if the manager refuses the gimmick.
    Manager().ActivateGagetObject({.objectID = id,
                                   .pos = {x, 100},
                                   .dir = {},
                                   .gimmickID = static_cast<std::uint16_t>(gimmick),
                                   .count = 1});
    return Manager().GetGaget_ObjectID(id);
  }
};

TEST_F(FieldGadgets, AHerbIsGatheredAndItsObjectServesTheNext) {
  const int before = Owned(herbItem);
  const Gadget first = Place(herb);
  ASSERT_TRUE(Offers());
  Begin();
  Wait(1.5);
  EXPECT_TRUE(Works());
  // Half a gauge after 1.5 seconds means about three seconds of work, so the two further seconds
  // below reach past its end.
  EXPECT_NEAR(Part("spt_Slide").Get<Sprite>()->Fill(), 0.5, 0.1);
  ExpectGoodLooks(Button().Object().Path());

  Wait(2);
  EXPECT_FALSE(Works());
  EXPECT_FALSE(first->Object().Shown());
  EXPECT_FALSE(Part("spt_Slide").Shown());
  EXPECT_FALSE(Manager().CheckGadget(Hero()->objectID));
  EXPECT_EQ(Owned(herbItem), before + 1);

  // The manager hands out the finished gadget's object again, so this is the same reference. Flags
  // left from its first life would make the new herb look used up.
  EXPECT_EQ(Place(herb), first);
  EXPECT_FALSE(first->used || first->gadgetWorldObject->isComplete);
  EXPECT_TRUE(Offers());
}

TEST_F(FieldGadgets, AHerbForWhichTheBagHasNoRoomIsNamedAndMailed) {
  practice::Bag& bag = Client().player->Leader().bag;
  // Taking out the herbs he has makes the last check exact: none owned means that nothing went
  // into the bag.
  bag.AddToStack(herbItem, -Owned(herbItem));
  bag.size = 0;
  Place(herb);
  Begin();
  const std::string line = Text("IDS_MMO_Collect_005", Text("IDS_Item_52001003"), 1);
  EXPECT_TRUE(InTime([&] { return FindText(line).has_value(); }));
  EXPECT_EQ(Owned(herbItem), 0);
}

TEST_F(FieldGadgets, AVeinCountsItsCatches) {
  practice::Purse& purse = Client().player->Leader().purse;
  ASSERT_TRUE(
      purse.Spend(WealthType::MinePoint, purse.Amount(WealthType::MinePoint))); // beginners take longest
  const int before = Owned(ironItem);
  const Gadget vein = Place(ore);
  Begin();
  // A round lasts 5.2 seconds and reads the label one second in, at about 1, 6.2 and 11.4 seconds.
  // The third catch has to be over when the loop ends at 15.6 seconds.
  for (const char* count : {"0 / 3", "1 / 3", "2 / 3"}) {
    Wait(1);
    EXPECT_EQ(Part("spt_Slide/lbl_countLabel").Get<Label>()->Text(), count);
    Wait(4.2);
  }
  EXPECT_FALSE(vein->Object().Shown());
  EXPECT_EQ(Owned(ironItem), before + 3);
}

TEST_F(FieldGadgets, WithSeveralInReachTheButtonServesEachInTurn) {
  const std::vector<Gadget> all = {Place(bones), Place(crystals, -1), Place(signalFire, 0.5f)};
  for (std::size_t i = 0; i < all.size(); ++i) {
    ASSERT_TRUE(Offers()) << i;
    // The button itself chooses which gadget comes next, so the test asks it before the work
    // begins instead of expecting the order of placing.
    const Gadget served = Manager().GetGaget_ObjectID(Button().gimmickObjectID);
    Begin();
    Wait(2.5);
    EXPECT_TRUE(served->gadgetWorldObject->isComplete) << i;
  }
  Wait(2);
  EXPECT_FALSE(Offers());
  for (const Gadget& gadget : all) EXPECT_FALSE(gadget->Object().Shown());
}

TEST_F(FieldGadgets, LeavingTheWorkShowsTheStopAndFreesTheGadget) {
  const Gadget plant = Place(herb);
  Begin();
  // Leaving the state is enough to give up the work: the gadget is free at once, while the gauge
  // stays for a moment with another sprite to show the stop.
  Hero()->pcState->ChangeState(E_PC_State::IDLE);
  EXPECT_EQ(Part("spt_Slide").Get<Sprite>()->Name(), "gauge_11");
  EXPECT_FALSE(plant->used);
  Begin();
  EXPECT_FALSE(Works()) << "taps are ignored meanwhile";

  Wait(4);
  EXPECT_FALSE(Part("spt_Slide").Shown());
  EXPECT_TRUE(Offers());
  // This entry names the gadget to work at, and it has to work after a stop just as a tap does.
  Button().OnClickGadgetAutoCollect(plant->Object());
  Frame(3);
  EXPECT_TRUE(Works());
}

TEST_F(FieldGadgets, ARefusedOneKeepsItsButtonButIsNotCollectedForAMinute) {
  // Number 7 stands closest to the hero but exists on the client alone, so the server refuses the
  // request that Begin sends for it.
  const Gadget unknownToTheServer = Show(7, herb, 101);
  const Gadget near = Show(8, ore, 110);
  Show(9, ore, 110);
  Frame(5);
  Begin();
  EXPECT_TRUE(Offers());
  // -1 asks for gadgets of any kind. Number 7 is passed over after its refusal, and of the two
  // ores at the same place 8 is expected.
  EXPECT_EQ(Manager().GetAutoCollectTarget(-1), Ref(near->Object()));
  // The 59 seconds stay just within the minute; the two after them lead past it, and the closest
  // gadget counts again.
  Wait(59);
  EXPECT_TRUE(WorldMap_GagetManager::IsErrorGadgets(7));
  Wait(2);
  EXPECT_EQ(Manager().GetAutoCollectTarget(-1), Ref(unknownToTheServer->Object()));
  EXPECT_EQ(Manager().GetAutoCollectTarget(ore), Ref(near->Object()));
}

TEST_F(FieldGadgets, ATrapIsNotGathered) {
  constexpr std::int32_t trap = 1009;
  // The trap is nearer than the herb, so a choice by distance alone would take it.
  Show(7, trap, 101);
  const Gadget plant = Show(8, herb, 110);
  Frame(5);
  EXPECT_EQ(Manager().GetAutoCollectTarget(-1), Ref(plant->Object()));
}

TEST_F(FieldGadgets, AChestOpensAtOnceAndACagesPrisonerSpeaks) {
  for (const std::int32_t gimmick : {chest, cage}) {
    const Gadget box = Place(gimmick);
    Begin();
    // The chest must be open after 0.3 seconds, whereas the cage is given 2.3 seconds of work.
    Wait(gimmick == cage ? 2.3 : 0.3);
    EXPECT_TRUE(box->animator->In("Die"));
    EXPECT_NE(Manager().GetAutoCollectTarget(gimmick), Ref(box->Object())) << "it is empty";
    // There may be no bubble at all, as with the chest, hence the null checks here and below.
    const auto bubble = UI_SpeechBubbleManager::instance->GetSpeechBubble(0);
    EXPECT_EQ(bubble && bubble->Active(), gimmick == cage);
    Wait(1.4);
    EXPECT_FALSE(box->Object().Shown() || (bubble && bubble->Active()));
    // The next round places its gadget beside the same hero, who must have finished with this one.
    EXPECT_TRUE(InTime([] { return Hero()->IsIdleOrMoveState(); }));
  }
}

TEST_F(FieldGadgets, OtherPlayersLeaveTheButtonAlone) {
  const Gadget fire = Place(signalFire, 6);
  const auto stranger = Stranger("Stranger", {106, 101});
  Frame(5);
  // The stranger counts as being in the gadget's reach, yet the button answers to the player's own
  // hero, who is six away.
  EXPECT_EQ(fire->gadgetWorldObject->lsTriggerEnter.size(), 1);
  EXPECT_FALSE(Offers());

  const Gadget own = Place(crystals);
  own->gadgetWorldObject->GadgetReady({}, 2, stranger->location.objectId);
  EXPECT_FALSE(Button().gadgetActionStart);
  own->gadgetWorldObject->GadgetCancel(*Players().GetPlayerController(stranger->location.objectId));
  Wait(2);
  EXPECT_TRUE(Offers());

  // The gadget vanishes while the hero stands beside it, so both the button and his reference to
  // it have to be cleared.
  Zone().Remove(own->objectID);
  Frame(3);
  EXPECT_FALSE(Offers());
  EXPECT_FALSE(Hero()->gadgetController);
}

TEST_F(FieldGadgets, HisWorkIsHisOwn) {
  const Gadget vein = Place(ore), far = Place(ore, 6);
  const std::uint32_t stranger = Stranger("Stranger", {101, 101})->location.objectId;
  Begin();
  Receive_Use_Object_Ready ready(FIELD_SM_USEOBJECT_READY);
  // Both messages name the stranger as the user of the vein at which the hero works. Matching by
  // gadget alone would end or restart his own work.
  ready.userObjectID = stranger;
  ready.useObjectID = vein->objectID;
  Handle(ready);
  Receive_Use_Object use(FIELD_SM_USEOBJECT);
  use.userObjectID = stranger;
  use.useObjectID = vein->objectID;
  Handle(use);
  EXPECT_TRUE(Works() && Button().gadgetActionStart);
  Hero()->pcState->ChangeState(E_PC_State::IDLE);
  EXPECT_FALSE(Button().gadgetActionStart);

  // A late answer for the hero himself must not put him back to work after he has left.
  ready.userObjectID = Hero()->objectID;
  ready.useObjectID = far->objectID;
  Handle(ready);
  EXPECT_FALSE(Works()) << "he has left it";
  // No player here has the id 77; the gadget is marked as used all the same, until the cancel
  // frees it.
  ready.userObjectID = 77;
  Handle(ready);
  EXPECT_TRUE(far->used);
  Receive_Use_Object_Cancel cancel(SM_USEOBJECT_CANCEL);
  cancel.userObjectID = 77;
  cancel.gimmickObjectID = far->objectID;
  Handle(cancel);
  EXPECT_FALSE(far->used);
}

TEST_F(FieldGadgets, ACutLetsHimBeginAnew) {
  Place(herb);
  // With 0 frames the connection breaks before the answer to the click can be handled, with 30
  // after the work has had time to begin. Neither may leave the hero or the gadget occupied.
  for (const int framesOfWork : {0, 30}) {
    Button().OnClickGadget();
    Frame(framesOfWork);
    Client().Close();
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    ASSERT_TRUE(InTime([] { return Offers() && !Works(); })) << framesOfWork;
  }
  Begin();
  EXPECT_TRUE(Works());
}

TEST_F(FieldGadgets, ALostAnswerEndsTheWork) {
  Place(ore);
  Begin();
  // The fault is set after Begin, so the work has started and it is the message of its completion
  // that stays away.
  server.world.Misbehave({practice::Fault::Kind::silent, "FIELD_SM_USEOBJECT"});
  Wait(12);
  EXPECT_FALSE(Works());
}

TEST_F(FieldGadgets, ASealStoneRestsFiveSecondsAfterItIsSwitchedOff) {
  ASSERT_TRUE(TravelTo(3001, {107, 100}));
  ASSERT_TRUE(InTime(Offers));
  ASSERT_TRUE(InTime([] { return Hero()->IsIdleOrMoveState(); }));
  Begin();
  // The region brings this stone along, so the test gets it from the hero instead of placing it.
  const Gadget stone = Hero()->gadgetController;
  ASSERT_TRUE(stone);
  Wait(2.5);
  EXPECT_EQ(stone->stateMgr->curState, ON);
  EXPECT_FALSE(Offers());
  Wait(23.5);
  EXPECT_EQ(stone->stateMgr->curState, ON);
  Wait(2);
  EXPECT_EQ(stone->stateMgr->curState, IDLE);
  EXPECT_TRUE(Offers());

  Receive_SectorStateChange change(FIELD_SM_SECTOR_OBJECT_STATECHANGE);
  change.objectID = stone->objectID;
  // The messages come at 0, 2 and 4 seconds. The rest begun at 2 would end at 7, and the check at
  // 10 shows that it doesn't turn the stone idle after the new activation.
  for (const auto state : {E_ObjectState::ACTIVE, E_ObjectState::INACTIVE, E_ObjectState::ACTIVE}) {
    change.stateNew = state;
    Handle(change);
    Wait(2);
  }
  Wait(4);
  EXPECT_EQ(stone->stateMgr->curState, ON) << "it was switched on again meanwhile";
}

TEST_F(FieldGadgets, TrapsAttackAndOnlySomeDie) {
  for (const std::int32_t gimmick : {rustySpikes, spikes}) {
    // The gimmick's number serves as the object's id too, which is why the strike below can name
    // it as the attacker.
    const Gadget trap = Show(gimmick, gimmick, 110);
    Frame(2);
    Receive_SkillStrike strike(FIELD_SM_SKILLSTRUCK);
    strike.attackerID = gimmick;
    Handle(strike);
    EXPECT_TRUE(trap->animator->In("Attack"));
    Wait(1);
    EXPECT_EQ(trap->stateMgr->curState, IDLE);
    // Completion kills the rusty spikes, while the others stay ready to attack again.
    trap->gadgetWorldObject->GadgetComplete();
    EXPECT_EQ(trap->stateMgr->curState, gimmick == rustySpikes ? DIE : IDLE);
  }
}

TEST_F(FieldGadgets, OnlyWhatIsAGadgetIsPlacedAndMapped) {
  // Gadgets of the region itself would otherwise be counted among the icons below.
  Manager().GadgetAllClear();
  EXPECT_FALSE(Show(1, catapult, 110));
  EXPECT_FALSE(Show(2, 999, 110));
  const Gadget stone = Show(3, sealStone, 110);
  // The id 3 is taken, so the manager keeps the stone and ignores the other kind and place.
  EXPECT_EQ(Show(3, herb, 120), stone);
  Show(4, ore, 120);

  std::vector<IconInfo> icons;
  Manager().GetGadgetPos(icons);
  // The stone and the ore both exist, but the ore alone gets an icon on the map.
  ASSERT_EQ(icons.size(), 1);
  EXPECT_EQ(icons[0]._objectID, 4);
}

} // namespace
