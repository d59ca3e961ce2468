/*
 * Plays the hero in a field with a server that answers, so a request changes him only after some
 * frames or a wait. The tests follow his mount through warps and journeys, bring him back from
 * outside the map and compare his targets in each mode. After a journey to another field Hero() is
 * asked for again, while a warp within the zone keeps the same figure.
 */
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "kit/field_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/page.h"
#include "world/hero/world_map_unit_detect_area.h"

namespace {

using HeroInField = FieldGame;

TEST_F(HeroInField, AZoneWarpTakesHimOffHisMountAndPutsHimBack) {
  const auto hero = Hero();
  // The armour's model stands for the whole hero: he counts as hidden when it isn't drawn.
  const auto isSeen = [&] { return hero->Object().Find("ActorParts/Armor")->Get<Model>()->Enabled(); };
  SendRequest(Request_Vehicle_GetOn(WorldMap_CM_Protocol::CM_VEHICLE_GETON));
  ASSERT_TRUE(InTime([&] { return hero->animator->In("Vehicle_Idle"); }));
  EXPECT_TRUE(hero->Object().Find("Vehicle"));

  Zone().Warp(Client(), {120, 100});
  // This falls in the middle of the warp, when he is hidden and without his mount. Half a second
  // later, both must be back.
  Wait(1.3);
  EXPECT_TRUE(hero->GetIsWarp());
  EXPECT_FALSE(isSeen());
  EXPECT_FALSE(hero->Object().Find("Vehicle"));
  Wait(0.5);
  EXPECT_FALSE(hero->GetIsWarp());
  EXPECT_TRUE(isSeen());
  // The mount returns by itself, as no second request to get on was sent.
  EXPECT_TRUE(hero->Object().Find("Vehicle"));
  EXPECT_LT(glm::distance(hero->Object().Position(), Vec3(120, 0, 100)), 0.1);

  SendRequest(Request_Vehicle_GetOff(WorldMap_CM_Protocol::CM_VEHICLE_GETOFF));
  ASSERT_TRUE(InTime([&] { return hero->animator->In("Idle"); }));
  EXPECT_FALSE(hero->Object().Find("Vehicle"));
}

TEST_F(HeroInField, HeIsFasterAndStrongerWhileHeRidesAlsoInTheNextField) {
  // Both values are taken on foot, before the request, as the measure for everything below.
  const float onFoot = Hero()->unitData->moveSpeed, strength = UserInfo::instance().GetTotalPower(true);
  SendRequest(Request_Vehicle_GetOn(WorldMap_CM_Protocol::CM_VEHICLE_GETON));
  Frame(5);
  EXPECT_FLOAT_EQ(Hero()->unitData->moveSpeed, onFoot * 1.3f);
  EXPECT_GT(UserInfo::instance().GetTotalPower(true), strength);
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  EXPECT_TRUE(Hero()->Object().Find("Vehicle"));
  // The bonus must survive the journey but not be added again: 1.3 times the speed on foot, not
  // 1.3 * 1.3 = 1.69 times.
  EXPECT_FLOAT_EQ(Hero()->unitData->moveSpeed, onFoot * 1.3f);

  // Dismissing the mount in its window ends the ride.
  Open(Page::Mounts);
  Frame(5);
  Tap("Buttons/btn_Ride");
  Frame(5);
  EXPECT_FALSE(Hero()->Object().Find("Vehicle"));
  EXPECT_EQ(Hero()->vehicleID, 0);
  // The speed must return to the exact value from before the ride, so nothing of the bonus may
  // stay behind.
  EXPECT_FLOAT_EQ(Hero()->unitData->moveSpeed, onFoot);
}

TEST_F(HeroInField, WhereNobodyRidesHeDoesntAskTo) {
  // This request is the one that the server counts. He arrives in the vault as a rider, and the
  // count stays at 1 if the client doesn't ask for the mount again there.
  SendRequest(Request_Vehicle_GetOn(WorldMap_CM_Protocol::CM_VEHICLE_GETON));
  Frame(5);
  constexpr std::int32_t golemsVault = 6002;
  ASSERT_TRUE(TravelTo(golemsVault, {100, 100}));
  EXPECT_EQ(server.world.TimesReceived(WorldMap_CM_Protocol::CM_VEHICLE_GETON), 1);
}

TEST_F(HeroInField, WhoFallsOffTheMapIsBroughtBack) {
  Hero()->Object().SetPosition({-50, 0, -50});
  Press("VAREdodiz");
  Move({20, 0});
  Wait(0.5);
  Release();
  // Half a second of running can't cover the 50 units to x = 0, so he gets there only by being put
  // back.
  ASSERT_TRUE(InTime([] { return Hero()->Object().Position().x > 0; }));
  EXPECT_NEAR(Hero()->Object().Position().y, 0, 0.1);
}

TEST_F(HeroInField, HisModeDecidesWhichPlayersAreTargets) {
  const auto player = [&](const std::string& name, vector2 place) {
    return Players().GetPlayerController(Stranger(name, place, practice::GrownHero)->location.objectId);
  };
  Stranger("Newcomer", {112, 99}); // protected from a grown hero in every mode
  // The safe zone ends at x = 110.
  player("Stranger", {112, 100});
  const auto mate = player("Mate", {112, 102});
  const auto murderer = player("Murderer", {112, 104}), sheltered = player("Sheltered", {105, 100});
  // The shared guild name spares Mate in PKM_GUILDPARTY. Sheltered is a murderer like the other
  // one, but at x = 105 he stands inside the safe zone, so only PKM_PK reaches him.
  Hero()->guildName = mate->guildName = "Ravens";
  murderer->pkState = sheltered->pkState = PKS_MURDERER;

  const std::pair<PK_MODE, std::vector<std::string>> cases[] = {
      {PKM_NORMAL, {}},
      {PKM_BROWNRED, {"Murderer"}},
      {PKM_GUILDPARTY, {"Stranger", "Murderer"}},
      {PKM_PK, {"Stranger", "Mate", "Murderer", "Sheltered"}},
  };
  WorldMap_UnitDetectArea& area = *Hero()->targetDetectArea;
  for (const auto& [mode, expected] : cases) {
    area.SetAttackMode(mode);
    // The second look must give the same names, so the list has to be rebuilt and not added to.
    // The comparison includes the order, which is that of their arrival and not of their distance.
    for (int look = 0; look < 2; ++look) {
      area.UpdateTargets_World();
      std::vector<std::string> names;
      for (const auto& target : area.lst_target)
        names.push_back(target->Get<WorldMap_PC_Controller>()->nickName);
      EXPECT_EQ(names, expected) << "mode " << mode;
    }
  }
  // The last case leaves PKM_PK set, which these two lines need. Sheltered is last in the list but
  // nearest, at x = 105 against 112 for the others.
  EXPECT_EQ(area.GetWorldTarget(true), Ref(sheltered->Object()));
  EXPECT_FALSE(area.GetWorldTarget(false));
}

} // namespace
