/*
 * Follows the hero through the field: whom he sees, what the client remembers of others, how
 * portals and gates lead on, and how he recovers from a cut connection. Either the practice server
 * moves a player or a test hands a packet to the client, and the client's player manager is then
 * compared with what was sent. That manager keeps records apart from figures, so a player who is
 * far away can be known without being there. The tests with a cut wait until the player is told of
 * it or simply reconnect, and most of them use Walks to prove that the server hears the hero
 * again.
 */
#include "core/settings/game_option.h"
#include "core/settings/present_region.h"
#include "engine/drawing/camera.h"
#include "engine/scene/assets.h"
#include "kit/field_game.h"
#include "kit/reconnect.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "practice/world/debug_commands.h"
#include "protocol/account/session.h"
#include "protocol/field/combat.h"
#include "protocol/field/moves.h"
#include "protocol/field/player_kills.h"
#include "protocol/field/travel.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_info.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/ui_popup_exit.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/skills/world_map_unit_data.h"
#include "world/town/npc_lobby_controller.h"
#include "world/windows/ui_world_die.h"
#include "world/windows/ui_world_map.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using practice::MoveKind;
using Fault = practice::Fault;

namespace {

class FieldTest : public FieldGame {
 public:
  // Moves the player on the server, within the zone of the hero's client, and leaves four frames
  // for the news to arrive. The client must be in a zone, since its place is used unchecked.
  void Put(practice::Player& player, vector2 position, MoveKind moveKind = MoveKind::Stands) {
    server.world.Move(*Client().place, player, position, {0, 1}, moveKind);
    Frame(4);
  }
  // Only the server's position is changed, so the hero needn't walk to the portal on the client
  // before he asks for the warp.
  void UsePortalAt(float x, float z) {
    Client().player->location.position = {x, z};
    SendRequest(Request_PortalWarp(FIELD_CM_POTAL_WARP));
  }
  static bool IsTold() { return static_cast<bool>(UI_PopupExit::instance); }
  // Returns true if his steps reach the server again.
  bool Walks() {
    if (!Hero() || Hero()->isWarp) return false;
    // The request keeps its default position, and its x of 0 serves as the mark to look for on the
    // server. The server's hero is then really at that x, so a test that goes on to check who is
    // near has to put him back.
    SendRequest(Request_Move(FIELD_CM_MOVE_END));
    // All playing clients are searched, because a reconnect may have replaced the one that the
    // test knew. One that is in no zone doesn't count.
    const auto isHeard = [](const practice::WorldClient& client) {
      return client.place && client.player->location.position.x == 0;
    };
    Frame(2);
    return std::ranges::any_of(server.world.Playing(), isHeard);
  }
};

// One fault in the course of a warp: the server's answer that it strikes, and whether that answer
// is dropped or the connection is cut there.
struct Cut {
  const char* answer;
  Fault::Kind kind;
};

class CutWarp : public FieldTest, public testing::WithParamInterface<Cut> {};

} // namespace

TEST_F(FieldTest, TheHeroArrivesAndSeesTheMillerOnlyFromNear) {
  EXPECT_EQ(ActiveScene(), "Level_Mmo01_A");
  EXPECT_EQ(Hero()->Object().name, fmt::format("{}_Veteran", Hero()->objectID));
  EXPECT_LT(DistanceTo(Hero(), 100, 100), 0.1f);
  EXPECT_EQ(Players().Dic_Player().size(), 1u);

  const auto miller = Players().GetNPCController(9009);
  const auto sight = static_cast<float>(GameOption::instance->maxEyesight);
  // Being seen and being close enough to talk are two limits. At 5.5 the miller is visible but not
  // the closest, which -1 stands for, and at 4 his id is returned.
  for (const auto& [away, shown, nearest] :
       {std::tuple{sight + 1, false, -1}, {5.5f, true, -1}, {4.f, true, 9009}}) {
    Hero()->Object().SetPosition(miller->Object().Position() - forward * away);
    Frame(2);
    EXPECT_EQ(miller->Object().Active(), shown) << away;
    EXPECT_EQ(Players().GetNPCID_PlayerCloser(), nearest) << away;
  }
}

TEST_F(FieldTest, AnotherPlayerWalksLeavesAndReturnsChangedInAPooledFigure) {
  const auto other = Stranger("Bori", {103, 100});
  const std::uint32_t id = other->location.objectId;
  ASSERT_TRUE(Players().GetPlayerController(id));
  Put(*other, {103, 100}, MoveKind::Starts);
  Put(*other, {103, 102}, MoveKind::Stops);
  EXPECT_TRUE(InTime([&] { return DistanceTo(Players().GetPlayerController(id), 103, 102) < 0.1f; }));

  Frame(30);
  // Just out of sight the figure is kept but switched off, and its name plate must go with it, as
  // it would otherwise hang in the air.
  Put(*other, {100, 100.f + static_cast<float>(GameOption::instance->maxEyesight) + 6});
  EXPECT_FALSE(Players().GetPlayerTransform(id)->Active());
  const auto plate = Players().GetPlayerController(id)->ui_nickName;
  EXPECT_FALSE(plate->Active());
  Put(*other, {103, 102});
  EXPECT_TRUE(plate->Active());
  Put(*other, {10, 10});
  // Farther away the figure is given up altogether. The record stays, so the id is still known as
  // a player's.
  EXPECT_FALSE(Players().GetPlayerController(id));
  EXPECT_EQ(Owner().GetObjectIDType(id), FieldObjectType::PLAYER);

  // He has no figure now, so the guild and the new name can go into the record alone. The figure
  // must take them from there when he returns.
  Players().SetGuild(id, {9, "Owls", 0});
  Players().UpdateUserData_NickName(id, "Borin");
  // Inactive figures are counted too. The number must be the same after seven visits, which shows
  // that figures are used again and not piled up.
  const auto figures = Players().Object().GetAllBelow<WorldMap_PC_Controller>(true).size();
  for (int visit = 0; visit < 7; ++visit) {
    Put(*other, {10, 10});
    Put(*other, {98, 100});
  }
  const auto back = Players().GetPlayerController(id);
  ASSERT_TRUE(back);
  EXPECT_TRUE(back->Object().Active());
  EXPECT_LT(DistanceTo(back, 98, 100), 0.1f);
  EXPECT_EQ(back->guildName, "Owls");
  EXPECT_EQ(back->guildID, 9u);
  EXPECT_EQ(Players().GetPlayerObjectId("Borin"), id);
  EXPECT_EQ(Players().Object().GetAllBelow<WorldMap_PC_Controller>(true).size(), figures);
}

TEST_F(FieldTest, AGuildIsKnownWholeOrNotAtAll) {
  const std::uint32_t other = Stranger("Bori", {103, 100})->location.objectId;
  const auto figure = Players().GetPlayerController(other);
  // Guild 7 is made hostile beforehand, so that joining it shows in the figure's state at once.
  GuildData::AddHostileGuild(7);
  Receive_HeroGuildInfo_For_Other joined(SM_HERO_GUILD_INFO_FOR_OTHER);
  joined.sInfo = {other, "Owls", 1, 7};
  Handle(joined);
  EXPECT_EQ(figure->pkState, PKS_HOSTILE_GUILD);
  EXPECT_EQ(Players().dic_userData[other].guildID, 7u) << "for when he is seen again";
  Receive_HeroGuild_Leave left(SM_HERO_GUILD_LEAVE);
  left.objectID = other;
  Handle(left);
  EXPECT_EQ(figure->pkState, PKS_NORMAL);
  // The record has to be cleared along with the figure, or he would be back in the guild the next
  // time he comes into view.
  EXPECT_EQ(Players().dic_userData[other].guildID, 0u);
}

TEST_F(FieldTest, RecordsFollowRenamesAndCastlesAndNeverRemoveTheOwnHero) {
  const std::uint32_t own = Hero()->objectID, other = Stranger("Bori", {103, 100})->location.objectId;
  Players().UpdateUserData_NickName(other, "Borin");
  EXPECT_EQ(Players().GetPlayerObjectId("Borin"), other);
  // The old name must find nobody, and 0 stands for that.
  EXPECT_EQ(Players().GetPlayerObjectId("Bori"), 0u);

  Players().SetGuild(own, {1, "X"});
  // The castle first belongs to the hero's guild. The news names the winner only by the guild's
  // name, and it must both give the title to Y and take it from X.
  Players().dic_userData[own].guildOccupyCastleID = 3;
  Players().SetGuild(other, {2, "Y"});
  Receive_CastleOccupyWarWinnerInfo winner(SM_CASTLE_OCCUPY_WAR_WINNER_INFO);
  winner.castleID = 3;
  winner.guildName = "Y";
  Players().UpdateCastleTitle(winner);
  EXPECT_EQ(Players().dic_userData[own].guildOccupyCastleID, 0u);
  EXPECT_EQ(Players().dic_userData[other].guildOccupyCastleID, 3u);

  Receive_SectorNewHero unknown(FIELD_SM_SECTOR_NEWOBJECT_HERO);
  // No record was ever sent for 77, so there is nothing to build a figure from and the packet must
  // be ignored.
  unknown.heroInfo.objectID = 77;
  Handle(unknown);
  EXPECT_FALSE(Players().GetPlayerController(77));

  Receive_SectorRemoveObject removal(FIELD_SM_SECTOR_REMOBJECT);
  // A sector may report the hero himself as gone. Following that would leave the client without
  // the figure that it steers.
  removal.objectID = own;
  Handle(removal);
  EXPECT_TRUE(Hero());
}

TEST_F(FieldTest, ANewClassAndPointsShowAtOnce) {
  Receive_JobUpgrade upgrade(SM_HERO_JOB_UPGRADE);
  upgrade.jobStep = 2;
  Handle(upgrade);
  EXPECT_EQ(Hero()->unitData->jobStep, 2);
  Receive_PKPoint_Change points(SM_HERO_PKPOINT_CHANGED);
  points.pkPoint = 7;
  Handle(points);
  EXPECT_EQ(Hero()->pkPoint, 7);
}

TEST_F(FieldTest, ARefusedSkillOrGrabLetsTheHeroWalkAgain) {
  // A result other than 0 is a refusal. The grab below keeps its default result and must release
  // the hero just the same.
  Receive_SkillAttack skill(FIELD_SM_SKILLATTACK);
  skill.result = 1;
  Receive_GrabAttack grab(FIELD_SM_GRABATTACK);
  Receive_Error error(SM_ERROR);
  // For a plain blow the refusal comes as a general error, and the id of the request it carries is
  // the link to the attack that is waiting.
  error.packetID = static_cast<std::uint32_t>(FIELD_CM_NORMALATTACK);
  error.errorCode = static_cast<std::uint16_t>(practice::Refusal::NotHere);
  Hero()->underWay.Await(AttackUnderWay::Kind::Skill);
  Handle(skill);
  EXPECT_FALSE(Hero()->underWay);
  Hero()->underWay.Await(AttackUnderWay::Kind::Grab);
  Handle(grab);
  EXPECT_FALSE(Hero()->underWay);
  Hero()->underWay.Await(AttackUnderWay::Kind::Blow);
  Handle(error);
  EXPECT_FALSE(Hero()->underWay);
}

TEST_F(FieldTest, AProjectileHitsPlayersWithinItsReachAndKeepsTheOthers) {
  WorldMap_HitInfo hits(Receive_SkillStrike(FIELD_SM_SKILLSTRUCK), 1, 0);
  // The projectile flies at x 100, so the two stand 2.4 and 2.6 away and the reach must lie
  // between these. Whoever is hit leaves the list, and the other stays in it for a later hit.
  for (const auto& [name, x] : {std::pair{"Near", 102.4f}, {"Far", 102.6f}})
    hits.lst_HitDetail.emplace_back().objectID = Stranger(name, {x, 110})->location.objectId;
  const std::uint32_t far = hits.lst_HitDetail.back().objectID;
  SceneObject& projectile = NewObject("Projectile");
  projectile.SetPosition({100, 0, 110});
  Players().PlayerProjectileHits(projectile, hits);
  ASSERT_EQ(hits.lst_HitDetail.size(), 1u);
  EXPECT_EQ(hits.lst_HitDetail.front().objectID, far);
}

TEST_F(FieldTest, ASlotThatAChangeOfSkillsEmptiesLosesItsSpecialSkill) {
  WorldMap_UnitData& data = Hero()->WorldData();
  // The same mark in every slot makes it visible which ones are cleared.
  data.special_skillAmount.fill(7);
  // The first slot keeps its skill and the other four are emptied, so the second must lose its
  // special skill along with its index.
  const std::array skills{static_cast<std::uint32_t>(data.skillSlotIndex[0]), 0u, 0u, 0u, 0u};
  Players().ChangePlayerSkill(Hero()->objectID, skills);
  EXPECT_EQ(data.skillSlotIndex[0], 3106);
  EXPECT_EQ(data.skillSlotIndex[1], 0);
  EXPECT_EQ(data.special_skillAmount[1], 0);
  EXPECT_EQ(data.special_skillID[1], 0);
}

TEST_F(FieldTest, PortalsLeadThroughEveryFieldAndTheDungeon) {
  // Each row starts where the one before it has ended, so the rows can't be reordered: the portal
  // at 190, 100 leads to a different scene from each field.
  const std::tuple<float, float, const char*> ways[] = {
      {100, 190, "Level_Mmo02_A"},   {100, 10, "Level_Mmo01_A"},  {190, 100, "Level_Mmo01_B"},
      {100, 10, "Level_Mmo02_B"},    {100, 190, "Level_Mmo01_B"}, {190, 100, "Level_Mmo01_C"},
      {190, 100, "Castle_01"},       {190, 100, "Castle_02"},     {190, 100, "Castle_03"},
      {10, 100, "Castle_02"},        {10, 100, "Castle_01"},      {10, 100, "Level_Mmo01_C"},
      {100, 190, "BossRaid_Network"}};
  for (const auto& [x, z, scene] : ways) {
    // The way from the hill into the dungeon opens only once the seal is broken, so the server is
    // told to break it just before that row.
    if (z == 190 && Client().place->region == hill) practice::RunDebugCommand(server.world, "seal-broken");
    UsePortalAt(x, z);
    ASSERT_TRUE(Arrives()) << scene;
    EXPECT_EQ(ActiveScene(), scene);
    EXPECT_NEAR(Hero()->Object().Position().y, 0, 0.2f) << scene;
  }
  EXPECT_EQ(Owner().dungeonID, 301);
  EXPECT_TRUE(Owner().Ready_Dungeon);

  UsePortalAt(100, 190);
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(PresentRegion(), hill);
  // The mark for leaving the dungeon must be taken back on arrival, or it would still hold in the
  // next field.
  EXPECT_FALSE(UserInfo::instance().exitDungeon);
  // A newcomer who appears shows that the field takes in other players again after the dungeon.
  EXPECT_TRUE(Players().GetPlayerController(Stranger("Bori", {100, 178})->location.objectId));
}

TEST_F(FieldTest, TheCameraLooksAtTheGroundUntilTheHeroComes) {
  practice::SendRegionWarp(server.world, Client(), shore, {100, 100});
  // Waits for the scene alone and not for the whole arrival, in order to catch the moment when the
  // ground is there and the hero isn't.
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Level_Mmo01_B"; }));
  Frame();
  EXPECT_FALSE(Hero());
  EXPECT_GT(Camera::Main()->Object().Position().y, 5);
}

TEST_F(FieldTest, TheGardensGatesShowOnlyTheAreaWhereTheyEnd) {
  ASSERT_TRUE(TravelTo(hill, {100, 24}));
  // Both areas belong to the same field, and the pair tells which of them is switched on. Exactly
  // one may be.
  const auto shown = [] {
    return std::pair(Owner().lst_FieldArea[0]->Active(), Owner().lst_FieldArea[1]->Active());
  };
  EXPECT_EQ(shown(), std::pair(true, false));
  const std::uint32_t gardener = Stranger("Bori", {252, 100})->location.objectId;

  // The hero is set on the gate on the client, which has to notice it by itself. The gardener is
  // out of sight from the first area, so his figure is the sign that the hero has come through.
  Hero()->Object().SetPosition({100, 0, 21});
  ASSERT_TRUE(InTime([&] { return static_cast<bool>(Players().GetPlayerController(gardener)); }));
  EXPECT_EQ(shown(), std::pair(false, true));
  EXPECT_LT(DistanceTo(Hero(), 250, 97), 0.1f);

  Hero()->Object().SetPosition({250, 0, 102});
  // The gate back lets him out at z 26, short of the spot at z 21 that sent him off before, so
  // that he doesn't go through again at once.
  ASSERT_TRUE(InTime([] { return DistanceTo(Hero(), 100, 26) < 0.1f; }));
  EXPECT_EQ(shown(), std::pair(true, false));
  EXPECT_TRUE(Walks());
}

TEST_F(FieldTest, AWarpToAPlaceThatTheTablesLackKeepsTheHeroWhereHeIs) {
  Receive_PortalWarp portal(FIELD_SM_PORTAL_WARP);
  portal.portalIndex = 999;
  Receive_RegionWarp region(FIELD_SM_REGION_WARP);
  region.regionCode = 999;
  for (ReceivePacket* warp : std::initializer_list<ReceivePacket*>{&portal, &region}) {
    // Puts the hero into the state of a warp that he has asked for, in which he can't walk. A
    // failed lookup has to undo this and must not check him out of the server.
    Hero()->SetIsWarp(true, static_cast<int>(FIELD_CM_POTAL_WARP));
    Handle(*warp);
    EXPECT_FALSE(WorldMap_PacketManager::instance->sendCheckout);
    EXPECT_TRUE(Walks());
  }
}

TEST_F(FieldTest, AfterACutInTheFieldEverybodyIsThereOnce) {
  const std::uint32_t other = Stranger("Bori", {103, 100})->location.objectId;
  const auto hero = Hero();
  // The server's hero is fetched while the client is still connected, as his hit points are
  // changed after the cut.
  const auto served = Zone().HeroOf(Client());
  // The monster and the stun of 60 seconds exist on the client only. The server doesn't mention
  // either after the reconnect, so both must be cleared by the fresh start.
  Owner().monsterMgr->ActivateMonsters_Pool(
      {.objectID = 900, .pos = {103, 100}, .dir = {}, .zenID = 1, .hp = 9, .destnation = {}});
  ASSERT_TRUE(Owner().CheckMonster(900));
  hero->buffState->ApplyBuff({.buffID = 1, .buffType = StateAttribute::STUN, .durationTime = 60});
  ASSERT_EQ(hero->GetState(), E_PC_State::STUN);
  Client().Close();
  served->SetHp(served->Hp() / 2);
  ASSERT_TRUE(InTime(IsTold));
  WorldMap_PacketManager::instance->DefaultReconnect();
  ASSERT_TRUE(InTime([this] { return Walks(); }));
  EXPECT_FALSE(Owner().CheckMonster(900)) << "it went meanwhile";
  EXPECT_EQ(hero->GetState(), E_PC_State::IDLE) << "the end of his stun was lost";
  EXPECT_EQ(hero->unitData->hp, static_cast<int>(Zone().HeroOf(Client())->Hp()));
  // Walks has left the server's hero at x 0. He is moved back next to the other player, so that
  // the count of two shows that nobody is missing or doubled.
  Put(*Client().player, {100, 100});
  EXPECT_EQ(Hero(), hero);
  EXPECT_EQ(Players().Dic_Player().size(), 2u);
  EXPECT_TRUE(Players().GetPlayerController(other));
}

TEST_F(FieldTest, ASecondLoadMovesTheHeroToItsPlaceAndId) {
  const auto hero = Hero();
  // A copy of the hero's own record with a new id and place stands for a second load. The figure
  // must take these over instead of getting a twin.
  CSPACKET_HEROINFO load = Players().dic_userData[hero->objectID];
  load.object_id = 4000;
  load.pos = {110, 100};
  Players().CreatePlayer(load, true);
  Frame(2);
  EXPECT_EQ(Hero(), hero);
  EXPECT_EQ(Players().Dic_Player().size(), 1u);
  EXPECT_LT(DistanceTo(hero, 110, 100), 0.1f);
}

TEST_F(FieldTest, WhoDiesOrRisesDuringACutDoesSoAfterIt) {
  const auto choiceIsOpen = [] { return IsShown("spt_Background/btn_Revival"); };
  // The hit points are changed while nobody is connected, so the client can learn of the death or
  // the revival from the reconnect alone. The wait gives the choice to revive time to open.
  const auto comeBack = [this](std::uint32_t hp) {
    const auto served = Zone().HeroOf(Client());
    Client().Close();
    served->SetHp(hp);
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    Wait(8);
  };
  ASSERT_NO_FATAL_FAILURE(comeBack(0));
  EXPECT_TRUE(Hero()->IsDead() && choiceIsOpen());

  UI_WorldDie::instance->OnClickResurrectionOK(); // no server receives this
  EXPECT_EQ(Hero()->cashRevivalCount, 1);
  ASSERT_NO_FATAL_FAILURE(comeBack(0));
  // The revival was counted on the client without the server's consent, so the reconnect has to
  // take it back and offer the choice again.
  EXPECT_EQ(Hero()->cashRevivalCount, 0);
  EXPECT_TRUE(Hero()->IsDead() && choiceIsOpen());

  ASSERT_NO_FATAL_FAILURE(comeBack(7));
  EXPECT_FALSE(Hero()->IsObjectDie() || choiceIsOpen());
  EXPECT_TRUE(Walks());
}

TEST_F(FieldTest, AZoneListForgetsWhoIsNotInIt) {
  const std::uint32_t gone = Stranger("Bori", {10, 10})->location.objectId;
  EXPECT_EQ(Owner().GetObjectIDType(gone), FieldObjectType::PLAYER);
  // The list holds just the hero. The other player was known by his record alone, being out of
  // sight, and must be forgotten as a whole.
  Players().SaveUserData(std::array{Players().dic_userData[Hero()->objectID]});
  EXPECT_NE(Owner().GetObjectIDType(gone), FieldObjectType::PLAYER);
}

TEST_P(CutWarp, EndsWithTheHeroWalkingAgain) {
  Put(*Client().player, {190, 100}); // so that the sectors on the hero's way are behind him
  // The fault has to be arranged before the portal is used, since the answers it waits for belong
  // to that warp.
  server.world.Misbehave({GetParam().kind, GetParam().answer});
  UsePortalAt(190, 100);
  ASSERT_TRUE(InTime(IsTold));
  WorldMap_PacketManager::instance->DefaultReconnect();
  EXPECT_TRUE(InTime([this] { return Walks(); }));
}

INSTANTIATE_TEST_SUITE_P(AtEachStep, CutWarp,
                         testing::Values(Cut{"FIELD_SM_PORTAL_WARP", Fault::Kind::dropped},
                                         Cut{"LOBBY_SM_SERVER_READY", Fault::Kind::dropped},
                                         Cut{"FIELD_SM_ACCOUNT_CHECKIN", Fault::Kind::cut},
                                         Cut{"FIELD_SM_ACCOUNT_ENTER_ROOM", Fault::Kind::dropped},
                                         Cut{"FIELD_SM_HERO_LOADINFO", Fault::Kind::cut},
                                         Cut{"FIELD_SM_ZONE_INFO", Fault::Kind::dropped},
                                         Cut{"FIELD_SM_SECTOR_NEWINFO", Fault::Kind::cut}),
                         [](const auto& cut) { return cut.param.answer; });

TEST_F(FieldTest, OnlyHisOwnRevivalEndsTheHerosWatchInADungeon) {
  const auto other = Stranger("Bori", {102, 100});
  auto& dungeon = *LoadTemplate("Prefabs/OutGame/OutGameEtc/RaidDungeonManager")
                       ->CopyUnder(UI_WorldMap::instance->Object().Find("UI"))
                       ->Get<UI_DungeonManager>();
  dungeon.ActiveWatchMode(true);
  Receive_HeroResurrection revival(WorldMap_SM_Protocol::FIELD_SM_HERO_RESURRECTION);
  revival.pos = {100, 100};
  // The other player's revival comes first, while the watch is still on. In the reverse order the
  // hero's would have ended it already and the check would prove nothing.
  for (const auto& [id, watches] : {std::pair{other->location.objectId, true}, {Hero()->objectID, false}}) {
    revival.objectID = id;
    Handle(revival);
    EXPECT_EQ(dungeon.isWatch, watches);
  }
}

TEST_F(FieldTest, ACutWhileTheHeroVanishesDoesNotStopHisWarp) {
  // Bound before the warp begins, so that the connection closed below is the one to the field he
  // is leaving.
  practice::WorldClient& client = Client();
  UsePortalAt(190, 100);
  ASSERT_TRUE(InTime([] { return WorldMap_PacketManager::instance->sendCheckout; }));
  // A few frames after the checkout the hero is on his way out. The lost connection is no longer
  // needed then, so the warp has to go on without a reconnect.
  Frame(3);
  client.Close();
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(ActiveScene(), "Level_Mmo01_B");
  EXPECT_TRUE(Walks());
}
