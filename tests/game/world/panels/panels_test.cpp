/*
 * Drives the panels of the field screen and checks what they show: player-kill modes and revenge,
 * lists of nearby players, seal stones, timed raids and the castle war. Strike() and Slay() act on
 * the practice server's zone, and the client learns the outcome in the frames that follow, so
 * tests let frames or seconds pass before they read a label. Other tests hand a message straight
 * to the client with Handle() and check the result at once.
 */
#include "core/settings/game_option.h"
#include "engine/scene/assets.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/tap_target.h"
#include "features/party/ui_party_mmo.h"
#include "features/raid/ui_dungeon_sign_board.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/world/party/party.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/player_kills.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_info.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/panels/ui_world_map_seal_stone.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

namespace {

using enum WorldMap_SM_Protocol;

class Panels : public FieldGame {
 public:
  static UI_WorldMap& Hud() { return *UI_WorldMap::instance; }
  // Bypasses the client and applies the damage in the server's zone. Defence is ignored, so the
  // amount isn't reduced by the victim's equipment or level.
  void Strike(std::uint32_t objectId, std::uint32_t attackerId, float damage) {
    auto zone = Zone();
    practice::ApplyDamage(zone, objectId,
                          {.attackerId = attackerId, .damage = damage, .ignoresDefence = true});
  }
  // The damage is far beyond any health used here, so one blow kills. The frames afterwards give
  // the client time to show the death.
  void Slay(std::uint32_t objectId) {
    Strike(objectId, Hero()->objectID, 1e8f);
    Frame(5);
  }
  // Chooses the mode in which the hero attacks all players.
  void AttackAllPlayers() {
    Tap("spt_PKModeIcon");
    Wait(1.5);
    Tap("btn_PKMode_Murderer");
    Frame(5);
  }
  auto SealStones() {
    auto all = Zone().All<practice::ZoneMonster>();
    std::erase_if(all, [](const auto& monster) { return monster->spawn.monsterID != 20010014; });
    return all;
  }
};

TEST_F(Panels, RevengeGoesToTheRivalWhoWasTapped) {
  const auto rook = Stranger("Rook", {140, 100});
  server.realm.absent.push_back(rook); // the server looks for players by key here
  Slay(rook->location.objectId);
  // Renamed after the kill, so the record must follow the player and not the name that was stored
  // or seen at his death.
  rook->nickname = "Raven";
  Stranger("Rook", {120, 100}); // has Raven's former name, but wasn't involved
  AttackAllPlayers();
  EXPECT_EQ(Hero()->pkMode, 3);
  // The server is told to deny the mode request that the next tap sends, so the frame's position
  // below is that after a refusal.
  server.world.Misbehave({practice::Fault::Kind::denied, "FIELD_CM_HERO_PKMODE"});
  Tap("btn_PKMode_Normal");
  Frame(5);
  EXPECT_EQ(FindShown("PKModeButton/spt_SelectFrame")->LocalPosition().y, -220);
  EXPECT_EQ(TextAt("spt_Kill_Record_00/lbl_Kill_Name"), "Raven");
  EXPECT_FALSE(IsShown("spt_Kill_Record_01"));

  Tap("spt_Kill_Record_00/btn_Teleport");
  // The list is emptied while the question is still open. Confirming must therefore lead to Raven
  // at x = 140 without looking the record up again; the namesake waits at 120.
  UserInfo::instance().listpkRank.clear();
  Confirm();
  ASSERT_TRUE(Arrives());
  EXPECT_NEAR(Hero()->Object().Position().x, 140, 1);
}

TEST_F(Panels, TheScanListsTheNearestAndDropsWhomTheModeSpares) {
  std::shared_ptr<practice::Player> nearest;
  // Foe0 stands at x = 112 and Foe9 at 103, so the last one made is the nearest, and the order of
  // creation is the reverse of the order by distance.
  for (int i = 0; i < 10; ++i)
    nearest = Stranger(fmt::format("Foe{}", i), {112.0f - static_cast<float>(i), 100}, practice::GrownHero);
  Wait(1);
  UI_SelectPlayerForPKScan& scan = *UI_SelectPlayerForPKScan::instance;
  const auto& found = scan.objInfos;
  Receive_NormalStruck strike(FIELD_SM_NORMALSTRUCK);
  strike.attackerID = nearest->location.objectId;
  strike.lst_Hit.emplace_back().objectID = Hero()->objectID;
  scan.TryAddFightUser(strike);
  // The strike makes its attacker an enemy for the first pass. The 6 seconds at the end of that
  // pass let this lapse, so the second pass must find an ordinary player.
  for (const ObjType type : {ObjType::enemyPlayer, ObjType::normalPlayer}) {
    scan.ScanTargets(false);
    EXPECT_EQ(found.at(0).objType, type);
    Wait(6);
  }
  Hero()->pkMode = 3;
  OpenScanTab();
  scan.ScanTargets(true);
  // Ten players are around, but only eight are listed. By distance the rows begin with Foe9, Foe8,
  // Foe7, so row 2 is Foe7. Tapping it moves it to the front and pushes Foe9 to row 1.
  ASSERT_EQ(found.size(), 8);
  Tap("Users/2");
  Frame(2);
  EXPECT_EQ(TextAt("Users/0/txt_party"), "Foe7");
  EXPECT_EQ(TextAt("Users/1/txt_party"), "Foe9");

  // No scan is requested after this change. The list has to notice the new mode by itself within
  // the frames that follow.
  Hero()->pkMode = 0;
  Frame(10);
  EXPECT_TRUE(found.empty());
}

TEST_F(Panels, TheTargetListNamesThePlayersAround) {
  GameOption::instance->SetPKTargetMode(true); // as the button in the town does
  ASSERT_TRUE(TravelTo(shore, {120, 100}));
  // Far is created before Near, so a list in order of arrival would fail the check of the first
  // row.
  Stranger("Far", {124, 100}, practice::GrownHero);
  Stranger("Near", {122, 100}, practice::GrownHero);
  for (const char* button : {"spt_PKModeIcon", "btn_PKMode_Murderer", "PkMode_CN/btn_Close"}) {
    Tap(button);
    Frame(3);
  }
  Wait(1);
  EXPECT_EQ(TextAt("BtnUser00/lbl_text"), "Near");
  Tap("BtnUser01");
  Frame(3);
  EXPECT_TRUE(IsShown("BtnUser01/spt_select"));
  Tap("TargetList/BG/btn_Close");
  Frame(3);
  EXPECT_FALSE(IsShown("TargetList"));

  // The height depends on the edition, so the mode is set first and a fresh copy is measured
  // instead of the list that is already open.
  GameOption::instance->servermode = e_Server_Mode::KW;
  EXPECT_EQ(LoadTemplate("Prefabs/World/TargetList")->CopyUnder(Hud().GetFieldParent())->LocalPosition().y,
            140);
}

TEST_F(Panels, WhoIsChosenAmongThePlayersNearbyCanBeLetGo) {
  // Outside the safe zone, where AUTO would drop them as targets.
  Stranger("Near", {112, 100}, practice::GrownHero);
  const auto far = Stranger("Far", {115, 100}, practice::GrownHero);
  AttackAllPlayers();
  Tap("btn_PlayersNearby");
  Wait(1);
  EXPECT_FALSE(IsShown("PkMode_CN"));
  ASSERT_EQ(TextAt("BtnUser00/lbl_text"), "Near");
  Tap("BtnUser00");
  Frame(3);
  EXPECT_TRUE(IsShown("BtnUser00/spt_select"));
  EXPECT_TRUE(Hero()->IsAuto());
  Hero()->AutoStop();
  Wait(1);
  EXPECT_FALSE(Hero()->IsAuto());

  // The target changes without a tap on the list, so the mark has to follow the hero's target and
  // move from the first row to the second.
  Hero()->SetTarget(Owner().GetPlayer(far->location.objectId), Hero()->pkMode, false); // as after a touch
  Wait(1);
  EXPECT_TRUE(IsShown("BtnUser01/spt_select"));
  EXPECT_FALSE(IsShown("BtnUser00/spt_select"));
}

TEST_F(Panels, ATapOnANameChoosesThatPlayerEvenIfAnotherOneComesNearer) {
  const auto tapped = Stranger("Tapped", {112, 100}, practice::GrownHero);
  Stranger("Other", {115, 100}, practice::GrownHero);
  AttackAllPlayers();
  Tap("btn_PlayersNearby");
  Wait(1);
  ASSERT_EQ(TextAt("BtnUser00/lbl_text"), "Tapped");
  // The finger stays down while the rows change places: Tapped moves from x = 112 to 117, behind
  // Other at 115. On release the first row already reads Other, yet the choice must be the player
  // who was under the finger at the press.
  Press("BtnUser00");
  SceneObject& moved = Players().GetPlayerController(tapped->location.objectId)->Object();
  moved.SetPosition(moved.Position() + Vec3(5, 0, 0));
  Wait(0.5);
  Release();
  Wait(0.5);
  EXPECT_EQ(TextAt("BtnUser00/lbl_text"), "Other");
  EXPECT_EQ(Hero()->pickingTarget, Owner().GetPlayer(tapped->location.objectId));
}

TEST_F(Panels, NobodyIsChosenWhoCannotBeAttacked) {
  const auto spared = Stranger("Spared", {115, 100}, practice::GrownHero),
             sheltered = Stranger("Sheltered", {105, 100}, practice::GrownHero),
             rival = Stranger("Rival", {118, 100}, practice::GrownHero);
  Wait(1);
  Hero()->pkMode = PKM_PK;
  // Lowered only in what the client knows of him. Spared (level) and Sheltered (place) are both
  // nearer than Rival at x = 118, so choosing simply the nearest would pick the wrong one.
  Players().GetPlayerController(spared->location.objectId)->level = 10;
  UI_SelectPlayerForPKScan::instance->AttackFirstPlayer();
  EXPECT_EQ(Hero()->pickingTarget, Owner().GetPlayer(rival->location.objectId));
  for (const auto& other : {spared, sheltered})
    EXPECT_TRUE(Owner().CannotBeAttacked(Owner().GetPlayer(other->location.objectId))) << other->nickname;
}

TEST_F(Panels, RevengeOnWhoIsInNoFieldNamesHim) {
  const auto rook = Stranger("Rook", {140, 100});
  server.realm.absent.push_back(rook); // the server looks for players by key here
  Slay(rook->location.objectId);
  // The record of the kill remains, but its player now has no place to teleport to, so confirming
  // must end in a message.
  server.world.Leave(*Client().place, rook);
  Tap("spt_PKModeIcon");
  Wait(1.5);
  Tap("spt_Kill_Record_00/btn_Teleport");
  Confirm();
  Frame(5);
  EXPECT_EQ(TextAt("UI_Tooltip"), "Rook isn't in any field right now.");
}

TEST_F(Panels, FourSealStonesOpenTheRaidForAWhile) {
  ASSERT_TRUE(TravelTo(hill, {100, 100}));
  const auto stones = SealStones();
  ASSERT_EQ(stones.size(), 4);
  Slay(stones[0]->objectId);
  Wait(0.6);
  EXPECT_TRUE(IsShown("Stones/spt_icon_0"));
  EXPECT_TRUE(IsShown("BONGINSECK_KILL/234"));

  // A friend has the last hit on the others. They count for both.
  const auto mate = Stranger("Rook", {101, 100});
  mate->hasClient = true;
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, mate));
  for (const auto& stone : stones) {
    Strike(stone->objectId, Hero()->objectID, 1);
    Strike(stone->objectId, mate->location.objectId, 1e8f);
  }
  Frame(5);
  // The countdown starts at 30 minutes. A few frames later the rest is cut down to whole seconds,
  // hence 29:59.
  EXPECT_EQ(TextAt("SealStones/Time/txt_time"), "29:59");

  Hud().DungeonDialog(107);
  EXPECT_TRUE(Hud().GetDungeonSignBoard());

  UI_WorldMap_SealStone& stoneTime = *UI_WorldMap_SealStone::instance;
  // The countdown must not depend on the panel being active: 10 seconds of waiting have to take
  // about 10 from SecondsOpen() even now.
  stoneTime.Object().SetActive(false); // as an open menu does
  const int before = stoneTime.SecondsOpen();
  Wait(10);
  EXPECT_NEAR(stoneTime.SecondsOpen(), before - 10, 1);
  stoneTime.Object().SetActive(true);

  stoneTime.SetTimer(200, 30);
  Wait(0.5);
  EXPECT_FALSE(IsShown("SealStones/Time"));
}

TEST_F(Panels, TheServerSaysWhetherATimedRaidIsOpen) {
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  Hud().DungeonDialog(121);
  // Nothing may open before the server has answered, so the board is absent right after the
  // request and appears only later.
  EXPECT_FALSE(Hud().GetDungeonSignBoard());
  ASSERT_TRUE(InTime([] { return Hud().GetDungeonSignBoard() != nullptr; }));
  Hud().CloseDungeonSignBoard();

  // With its fields left at their defaults, the message reports a closed raid. The chosen dungeon
  // has to be forgotten too, hence the check for 0.
  Receive_Raid_Info closed(SM_PORTAL_RAID_INFO);
  Handle(closed);
  EXPECT_FALSE(Hud().GetDungeonSignBoard());
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Raid_Event_closed"));
  EXPECT_EQ(Hud().dungeonID, 0);
}

TEST_F(Panels, ACastleWarIsRankedAndEndsWithItsScene) {
  ASSERT_TRUE(TravelTo(4001, {20, 100}));
  Receive_CastleOccupyWarInfo war(SM_CASTLE_OCCUPY_WAR_INFO);
  // While startTime is above 0 the war has yet to begin. Once it is 0, endTime counts: 3725
  // seconds are 62 minutes and 5 seconds, shown as 62:05.
  war.startTime = 60;
  war.endTime = 3725;
  Handle(war);
  EXPECT_EQ(TextAt("UserCount/txt_Time"), "About to begin");
  war.startTime = 0;
  // Deliberately unsorted and with a tie. A leads with 300, while B and C share rank 2 at 200 and
  // keep the order of the message. There is no fourth guild, so row(3) adds nothing.
  war.lst_pointInfo = {{7, "B", 200}, {8, "A", 300}, {9, "C", 200}};
  Handle(war);
  EXPECT_EQ(TextAt("UserCount/txt_Time"), "War ends in 62:05");
  const auto row = [](int place) {
    return TextAt(fmt::format("{}/txt_Rank", place)) + TextAt(fmt::format("{}/txt_Name", place));
  };
  EXPECT_EQ(row(0) + row(1) + row(2) + row(3), "1A2B2C");
  EXPECT_NE(TextAt("UI_Tooltip"), Text("IDS_Occup_War_Begin")) << "the player's guild has no part in it";
  Receive_Guild_Info own(SM_GUILD_INFO);
  // Guild 7 is B in the list above. The same war message now concerns the player, so the
  // announcement appears.
  own.m_GuildInfo.guildIdx = 7;
  Handle(own);
  Handle(war);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Occup_War_Begin"));

  Receive_CastleOccupyWarPointChange change(SM_CASTLE_OCCUPY_WAR_POINT_CHANGE);
  // C goes from 200 to 400 points, past A's 300, so the rows have to be sorted again and not just
  // updated in place.
  change.pointInfo = {9, "", 400};
  Handle(change);
  EXPECT_EQ(row(0), "1C");
  Receive_CastleOccupyWarWinnerNotify end(SM_CASTLE_OCCUPY_WAR_WINNER_NOTIFY);
  end.winnerIdx = 9;
  Handle(end);
  EXPECT_EQ(TextAt("LabelReward"), "The castle now belongs to C!");
  Wait(0.5);
  ExpectGoodLooks("CastleOccupation");

  Hud().SetCastleOccupation(true); // the player requests a castle, but arrives elsewhere
  ASSERT_TRUE(TravelTo(hill, {100, 100}));
  EXPECT_FALSE(IsShown("CastleOccupation"));
}

} // namespace
