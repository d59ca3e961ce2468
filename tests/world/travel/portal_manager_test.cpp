/*
 * Feeds the portal manager small tables of its own and checks its answers about both ends of a
 * portal, scene changes, warps and markers. The expected values come straight from the rows in the
 * fixture, so changing a row can break several tests. State such as PortalIndex and the saved
 * scene number is set within the test that needs it.
 */
#include <gmock/gmock.h>

#include "engine/host/store.h"
#include "kit/own_tables.h"
#include "player/place/world_map_area.h"
#include "world/travel/point_info.h"
#include "world/travel/world_map_portal_manager.h"

using Portals = WorldMap_PortalManager;
using enum E_SceneType;

namespace {

// Portals 1 and 2 connect a town and a field, 3 and 4 the field and a dungeon. Portal 5 has no target, 6 no
// scene.
class PortalTables : public OwnTables {
 public:
  PortalTables() {
    Publisher("Scene_total", "1,Town,,2,,10\n2,Field,,5,,20\n3,Cave,,8,,30\n4,Home,,1,,40\n");
    Publisher("World_Portal",
              "1,1,,,10,,1,1,20,,5,6,,,,,,1,0,2,0,,,,2\n"
              "2,0,,,20,,2,2,10,,7,8,,,,,,2,1,1,0,,,,2\n"
              "3,0,,,20,,3,3,30,,0,0,,,,,,2,2,4,301,,,,6\n"
              "4,0,,,30,,4,4,20,,0,0,,,,,,3,1,3,0,,,,0\n"
              "5,0,,,20,,9,9,20,,8,8,,,,,,2,1,99,0,,,,11\n"
              "6,0,,,20,,0,0,20,,0,0,,,,,,77,1,6\n");
    Publisher("MMO_BossRaid", "301,,,,,,3\n302,,,,,,3\n");
    Load();
  }
};

TEST_F(PortalTables, BothEndsAreKnown) {
  EXPECT_EQ(Portals::GetPortalSceneType(1, true), LOBBY);
  // The town is scene 1 of row 1, while the field comes from row 2, the target of portal 1.
  EXPECT_EQ(Portals::GetPortalSceneType(1, false), FIELD);
  EXPECT_EQ(Portals::GetResion_PortalDest(1, false), 20);
  EXPECT_EQ(Portals::GetOutPortalArea(1, true), 0);
  EXPECT_EQ(Portals::GetOutPortalArea(4, false), 1);
  EXPECT_TRUE(Portals::ChangeScene(1));
  EXPECT_EQ(Portals::GetDungeonID_PortalIndex(3, false), 301);
  EXPECT_EQ(Portals::GetDungeonID_PortalIndex(3, true), -1);
  // Of the portals in region 20 only row 3 names a dungeon.
  EXPECT_EQ(Portals::GetRegionIncludeDungeon(20), 301);

  Store().SetInt("PortalIndex", 1);
  EXPECT_EQ(Portals::GetFieldSceneName(), "Field");
  auto& portals = NewObject("Portals").Add<Portals>();
  portals.Initialize(2);
  // 7 and 8 stand in row 2, where portal 1 arrives; row 1 itself has 5 and 6.
  EXPECT_EQ(portals.startPosition, Vec3(7, 0, 8));
}

TEST_F(PortalTables, APortalWithoutATargetIsItsOwn) {
  EXPECT_EQ(Portals::GetArrivalPortalData(5), Portals::GetDeparturePortalData(5));
  EXPECT_TRUE(Portals::ChangeScene(5));
  WorldMap_Area::SaveWorldMapSceneNumber(2);
  // Portal 5 lies in scene 2 and stands in for its missing target 99, so with scene 2 saved the
  // same call now fails.
  EXPECT_FALSE(Portals::ChangeScene(5));
  EXPECT_TRUE(Logged("Not Found Next Portal. Portal Index = 99"));
}

TEST_F(PortalTables, AWarpToNowhereChangesNothing) {
  // Row 6 names scene 77, which Scene_total lacks, and there is no row 7.
  for (const int portal : {6, 7}) {
    EXPECT_FALSE(Portals::LeadsToScene(portal));
    NewObject("Portals").Add<Portals>().Warp(portal);
    EXPECT_FALSE(Store().Has("PortalIndex"));
  }
}

TEST_F(PortalTables, MarkersAreFoundByKindAndZone) {
  using testing::ElementsAre;
  EXPECT_THAT(Portals::GetRegionTypePos(20, 2, 1, PathType::PORTAL), ElementsAre(Vec3(2, 0, 2)));
  // A waypoint is placed at the second position of row 5, not at its first, 9 and 9.
  EXPECT_THAT(Portals::GetRegionTypePos(20, 2, 1, PathType::WAYPOINT), ElementsAre(Vec3(8, 0, 8)));
  EXPECT_THAT(Portals::GetRegionTypePos(20, 2, 2, PathType::PORTAL_FIELD_DUNGEON),
              ElementsAre(Vec3(3, 0, 3)));
  // Zone 2 does have portal 3, but that is of the other kind, so the list stays empty.
  EXPECT_THAT(Portals::GetRegionTypePos(20, 2, 2, PathType::PORTAL), ElementsAre());
}

} // namespace
