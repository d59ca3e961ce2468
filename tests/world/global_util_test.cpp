/*
 * Checks the helpers of GlobalUtil against small tables, scenes and objects that each test builds
 * for itself. The fixture publishes rows for scenes, field areas and portals, loads them and sets
 * the present region; a test then moves the hero, or sets the stage or the scene name, and asks
 * again. Answers about scenes hang on state that is shared by the whole program, such as
 * PlayedStage::type and CommonMethod::sceneName, so the order of the lines within a test matters.
 * The remaining tests cover ground heights, safe zones, units, effects, input locks, damage, name
 * colours and item codes.
 */
#include "core/global_util.h"

#include <gmock/gmock.h>

#include "core/settings/game_option.h"
#include "core/settings/present_region.h"
#include "engine/animation/particle_system.h"
#include "engine/drawing/camera.h"
#include "kit/bare_field.h"
#include "kit/idle_town.h"
#include "kit/own_tables.h"
#include "net/world_map_packet_manager.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "protocol/hero/hero_load.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/map_tables.h"
#include "ui/hub/scene_change.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/travel/vehicle_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum E_SceneType;

namespace {

// Region 1 has a town and, from x = 100 on, a field. The other scenes belong to no area.
class GlobalUtilTest : public OwnTables {
 public:
  // The rows have to be published before Load reads them.
  GlobalUtilTest() {
    Publisher("Scene_total",
              "1,Town,,2,,1,,BgmTown,,,,,0\n2,Field,,5,,1,,,,,,,3\n3,Arena,,9,,7,,,,,,,0\n4,Hall,,12,,8\n"
              "5,Raid,,8,,9\n");
    // The two areas share the edge x = 100: the first reaches from (0, 0) to (100, 200), the
    // second from (100, 0) to (200, 200).
    Publisher("World_FieldArea", "1,1,1,1,0,0,100,200\n2,1,2,1,100,0,200,200\n");
    // Only portal 101 is whole: it stands in scene 1 and leads to 102, which stands in scene 2.
    // Portal 102 leads to 999, which has no row, and 103 stands in scene 77, which has none
    // either.
    Publisher("World_Portal",
              "101,,,,,,,,,,,,,,,,,1,,102\n102,,,,,,,,,,,,,,,,,2,,999\n103,,,,,,,,,,,,,,,,,77\n");
    Load();
    SetPresentRegion(1);
  }

  // The hero gets his position before BareField takes him, so the area is right from the first
  // question on. Tests move him afterwards through the returned reference.
  WorldMap_PC_Controller& HeroAt(const Vec3& position) {
    auto& hero = NewObject("Hero").Add<WorldMap_PC_Controller>();
    hero.Object().SetPosition(position);
    BareField(hero);
    return hero;
  }
};

} // namespace

TEST_F(GlobalUtilTest, TheFieldAreaSaysWhatKindOfSceneItIs) {
  CommonMethod::sceneName = "Arena"; // only counts in single play
  WorldMap_PC_Controller& hero = HeroAt({50, 0, 50});
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneType(), LOBBY);
  // x = 100 lies on the edge of both areas, and the field has to win it.
  hero.Object().SetPosition({100, 0, 50});
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneType(), FIELD);
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SubSceneType({}, true), E_FIELDSCENE_SUBTYPE::CASTLE);
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneType("Town"), LOBBY);
  // Arena has a row in the scene table, but outside single play it belongs to no area, so even its
  // name gives NONE.
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneType("Arena"), NONE);

  // From here on the scene name counts. The hero still stands in the field, yet the call without a
  // name answers for Arena, which was set at the top of the test.
  PlayedStage::type = E_StageEventType::STORY;
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneType(), PERFORM);
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneType("FIELD"), FIELD);
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneType("Nowhere"), NONE);
}

TEST_F(GlobalUtilTest, ScenesAreKnownByName) {
  // Names are found whatever their case: the row says Town, and both town and TOWN lead to it.
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_Region("town"), 1);
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneIndex("ARENA"), 3);
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneInfo("TOWN")->BgmName, "BgmTown");
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_Region("Nowhere"), -1);
  // Scenes are also asked for when the tables are gone, for instance while everything is torn
  // down. The lookups must then answer as they do for an unknown name.
  FindObject("TableManager")->DestroyNow();
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_Region("town"), -1);
  EXPECT_EQ(GlobalUtil::GetApplicationLoaded_SceneType("Town"), NONE);
}

TEST_F(GlobalUtilTest, TheActionCameraServesTheSharedWorldAndSomeStages) {
  GameOption& options = NewObject("GameOption").Add<GameOption>();
  // Arena stands in most rows so that the stage alone makes the difference: STORY refuses the
  // camera there, while PVE, RAID, TUTORIAL and NONE allow it. The first two rows show that for
  // STORY the scene decides as well.
  for (const auto& [stage, scene, expected] : {std::tuple(E_StageEventType::STORY, "Town", true),
                                               {E_StageEventType::STORY, "Arena", false},
                                               {E_StageEventType::PVE, "Arena", true},
                                               {E_StageEventType::RAID, "Arena", true},
                                               {E_StageEventType::SEAL, "Hall", false},
                                               {E_StageEventType::TUTORIAL, "Arena", true},
                                               {E_StageEventType::NONE, "Arena", true}}) {
    PlayedStage::type = stage;
    CommonMethod::sceneName = scene;
    EXPECT_EQ(GlobalUtil::GetUseFreeCamera(), expected) << NameOf(stage) << " in " << scene;
  }
  // The loop ends with NONE in Arena, which has just allowed the camera, so only the option can
  // turn the answer round.
  options.isActionCamera = false;
  EXPECT_FALSE(GlobalUtil::GetUseFreeCamera());
}

TEST_F(GlobalUtilTest, TheAccountLeavesTownsAndFieldsInWaysOfTheirOwn) {
  // A stage of single play is set, so that the name of the previous scene is what decides. Town
  // and Hall check out by the lobby's message, Raid by the field's, and so does an empty name.
  PlayedStage::type = E_StageEventType::STORY;
  auto& connection = NewObject("Network").Add<WorldMap_PacketManager>();
  for (const auto& [scene, message] : {std::pair("Town", WorldMap_CM_Protocol::LOBBY_CM_ACCOUNT_CHECKOUT),
                                       {"Hall", WorldMap_CM_Protocol::LOBBY_CM_ACCOUNT_CHECKOUT},
                                       {"Raid", WorldMap_CM_Protocol::FIELD_CM_ACCOUNT_CHECKOUT},
                                       {"", WorldMap_CM_Protocol::FIELD_CM_ACCOUNT_CHECKOUT}}) {
    connection.preSceneName = scene;
    EXPECT_EQ(GlobalUtil::GetCheckOutProtocol(), message) << scene;
  }
}

TEST_F(GlobalUtilTest, PortalsLeadFromSceneToScene) {
  // Here true asks for the scene in which the portal itself stands: 101 is in Town, a LOBBY. False
  // follows it to portal 102, which is in Field.
  EXPECT_EQ(GlobalUtil::GetPortalIndexSceneType(101, true), LOBBY);
  EXPECT_EQ(GlobalUtil::GetPortalIndexSceneType(101, false), FIELD);
  // The flag has the opposite sense in this method: true follows the portal to its target, false
  // stays with the portal itself. Don't carry a flag from one call over to the other.
  EXPECT_EQ(GlobalUtil::GetPortalIndex_SceneName(101, true), "Field");
  // The three failures end at different steps, and each gives an empty name and its own log line:
  // 5 isn't a portal, the target 999 of 102 isn't one, and 103 is found but its scene 77 isn't.
  EXPECT_EQ(GlobalUtil::GetPortalIndex_SceneName(5, false), "");
  EXPECT_EQ(GlobalUtil::GetPortalIndex_SceneName(102, true), "");
  EXPECT_EQ(GlobalUtil::GetPortalIndex_SceneName(103, false), "");
  EXPECT_TRUE(Logged("Not Found Current Portal. Portal Index = 5"));
  EXPECT_TRUE(Logged("Not Found Next Portal. Portal Index = 999"));
  EXPECT_TRUE(Logged("Not Found Portal Scene Info. Portal Index = 103, Scene Number = 77"));
}

TEST_F(GlobalUtilTest, TheSceneDecidesWhoseManagersServe) {
  auto& town = IdleTown();
  town.vehicleManager = NewObject("Vehicles").Add<VehicleManager>();
  town.nickNameManager = std::make_shared<WorldMap_NickNameManager>();
  WorldMap_PC_Controller& hero = HeroAt({50, 0, 50});
  // The instance is read only after HeroAt, whose BareField call sets up the field.
  WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
  field.vehicleManager = NewObject("Vehicles").Add<VehicleManager>();
  field.nickNameMgr = std::make_shared<WorldMap_NickNameManager>();
  // Town and field both have their managers by now, so the answers show which one is chosen and
  // not merely which one exists.
  EXPECT_EQ(GlobalUtil::GetVehicleManager(), town.vehicleManager);
  EXPECT_EQ(GlobalUtil::GetNickNameManager(), town.nickNameManager);
  EXPECT_FALSE(GlobalUtil::IsCreateLocalPlayer()); // always false in the town
  hero.Object().SetPosition({150, 0, 50});
  EXPECT_EQ(GlobalUtil::GetVehicleManager(), field.vehicleManager);
  EXPECT_EQ(GlobalUtil::GetNickNameManager(), field.nickNameMgr);
  EXPECT_TRUE(GlobalUtil::IsCreateLocalPlayer());
  // A kind of scene that is neither town nor field gets no manager, although both are there.
  EXPECT_FALSE(GlobalUtil::GetVehicleManager(DUNGEON));
}

TEST_F(GlobalUtilTest, PointsComeDownToTheGround) {
  // Ground and Hall are on the map's layer, Roof isn't. Hall also has the area -1, which keeps it
  // from counting as ground although its layer is right.
  Template(R"(<template name="Map">
    <surface at="Ground" y="3" size="40 0 40" layer="MMO_Map_Collider"/>
    <surface at="Roof" y="9" size="40 0 40"/>
    <surface at="Hall" layer="MMO_Map_Collider" area="-1" position="-15 5 0" size="4 4 4"/>
  </template>)")
      ->Copy();
  // The roof at 9 hangs above this point, but it isn't on the map's layer, so the ground at 3 is
  // found.
  EXPECT_NEAR(GlobalUtil::GetWorldPosition(5, 7, 5).y, 3, 0.001f);
  EXPECT_NEAR(GlobalUtil::GetWorldPosition(-15, 7, 0).y, 3, 0.001f) << "nobody stands on the hall's roof";
  // There is no surface at x = 50, so the point comes back as it was given. The call without a
  // height puts 50 in its place.
  EXPECT_EQ(GlobalUtil::GetWorldPosition(50, 7, 5), Vec3(50, 7, 5));
  EXPECT_EQ(GlobalUtil::GetWorldPosition(50, 5), Vec3(50, 50, 5));
  // The last argument is the height that is used where no ground is found, as the next line shows.
  // A position of all zeros counts as none at all and gives way to the second argument.
  EXPECT_NEAR(GlobalUtil::GetWorldMapStartPosition({5, 0, 5}, {1, 2, 3}, 100).y, 3, 0.001f);
  EXPECT_EQ(GlobalUtil::GetWorldMapStartPosition({50, 0, 5}, {1, 2, 3}, 100), Vec3(50, 100, 5));
  EXPECT_EQ(GlobalUtil::GetWorldMapStartPosition({0, 0, 0}, {1, 2, 3}, 100), Vec3(1, 2, 3));

  // Unlike the calls above, this one doesn't look at the layer, so it stops at the roof. Where
  // there is nothing below, the height is -28.
  EXPECT_NEAR(GlobalUtil::GetNavMeshPosition(5, 5).y, 9, 0.3f); // the first surface below the start height
  EXPECT_EQ(GlobalUtil::GetNavMeshPosition(500, 5), Vec3(500, -28, 5));
}

TEST_F(GlobalUtilTest, SafeZonesAreCirclesAndOutlines) {
  auto& table = TableManager::instance->tableDataSafeZone;
  const auto add = [&table](std::int32_t id, std::int32_t region, SafeZoneType type,
                            std::vector<Vec2> points) {
    TableDataSafeZone zone;
    zone.reference_id = id;
    zone.reference_code = std::to_string(id);
    zone.regionCode = region;
    zone.safeZoneType = type;
    // Both zones carry the circle around (10, 10) with a radius of 5, also the polygon. The point
    // (5, 2) is outside that circle and yet safe in region 2, so the outline must be what counts
    // there.
    zone.circle = {10, 10};
    zone.circleDistance = 5;
    zone.lstPoint = std::move(points);
    table.AddData(zone);
  };
  add(1, 1, SafeZoneType::CICLE, {});
  add(2, 2, SafeZoneType::POLYGON, {{0, 0}, {10, 0}, {10, 10}, {5, 3}, {0, 10}}); // a polygon with a notch
  // Height is ignored, and z is the second coordinate. The point (15, 10) is exactly 5 from the
  // centre and still safe, 15.1 isn't. In the polygon, (5, 2) lies below the notch's tip at (5, 3)
  // and (5, 6) lies in the notch. At x = 1 the notch begins at z = 8.6, so (1, 7) is inside.
  // Region 3 has no zone, and then every point is safe.
  for (const auto& [region, point, safe] : {std::tuple(1, Vec3(15, 99, 10), true),
                                            {1, {15.1f, 0, 10}, false},
                                            {2, {5, 0, 2}, true},
                                            {2, {5, 0, 6}, false},
                                            {2, {1, 0, 7}, true},
                                            {2, {11, 0, 1}, false},
                                            {3, {500, 0, 500}, true}}) {
    EXPECT_EQ(GlobalUtil::IsSafeZone(region, point), safe) << region << ": " << point.x << ", " << point.z;
  }
}

TEST_F(GlobalUtilTest, UnitsStandWhereTheServerSays) {
  // The error has to be announced beforehand, because the last call below provokes it.
  ExpectError("Prefabs/Warrior");
  const Ref<SceneObject> parent = NewObject("Units"), start = NewObject("Start");
  start->SetPosition({1, 2, 3});
  start->SetEuler({0, 90, 0});
  CSPACKET_HEROINFO hero;
  hero.object_id = 7;
  hero.nickName = "Aru";
  hero.pos = {5, 6};
  const auto unit =
      GlobalUtil::CreateWorldMapUnit(Template("<template name='Warrior'/>"), hero, parent, start, "Warrior");
  EXPECT_EQ(unit->Path(), "Units/7_Aru");
  // The packet gives only x and z. No ground exists in this test, so the height is 100 and the 2
  // of the start object isn't taken. Its rotation is, as the next line shows.
  EXPECT_EQ(unit->Position(), Vec3(5, 100, 6));
  EXPECT_FLOAT_EQ(unit->Euler().y, 90);
  EXPECT_FALSE(GlobalUtil::CreateWorldMapUnit(nullptr, hero, parent, start, "Prefabs/Warrior"));
  EXPECT_TRUE(Logged("[GlobalUtil : CreateWorldMapUnit] Not Found Prefab Path.Prefabs/Warrior"));
}

TEST_F(GlobalUtilTest, EffectsSayHowLongTheyPlay) {
  // The longest sum of delay and duration counts: 1 + 2 = 3 beats 1.5. No particles, or a duration
  // of 0, gives 2 seconds, and a single looping system makes it 200. Without an effect at all the
  // answer is 0.
  for (const auto& [particles, seconds] :
       {std::pair("", 2.0f),
        {"<particles duration='1' delay='2'/><particles at='Smoke' duration='1.5'/>", 3.0f},
        {"<particles duration='0'/>", 2.0f},
        {"<particles duration='1'/><particles at='Fire' loop='1'/>", 200.0f}}) {
    const auto effect = Template(fmt::format("<template name='Effect'>{}</template>", particles))->Copy();
    EXPECT_FLOAT_EQ(GlobalUtil::GetParticleSystemDuration(effect), seconds) << particles;
  }
  EXPECT_EQ(GlobalUtil::GetParticleSystemDuration(nullptr), 0);
}

TEST_F(GlobalUtilTest, AnInterfaceCanBeLocked) {
  // Locking works through the camera's touch mask: an empty mask lets no touch through, and
  // unlocking sets all layers again.
  const auto camera = Interface("")->GetBelow<InterfaceCamera>();
  GlobalUtil::ClickLocked("UI", true);
  EXPECT_EQ(camera->touches, LayerMask());
  GlobalUtil::ClickLocked("UI", false);
  EXPECT_EQ(camera->touches, LayerMask::All());
  GlobalUtil::ClickLocked("Nowhere", true);
  EXPECT_TRUE(Logged("[GlobalUtile : ClickLocked] Not Found UIRoot"));
}

TEST_F(GlobalUtilTest, DamageNamesAndItems) {
  // Only the positive entry gives way to the second argument, also when that is 0. Negative
  // entries and zeros stay, and an empty list stays empty.
  EXPECT_THAT(GlobalUtil::ElementDamageSetting(std::array{10, -5, 0}, 3), ElementsAre(3, -5, 0));
  EXPECT_THAT(GlobalUtil::ElementDamageSetting(std::array{10, -5, 0}, 0), ElementsAre(0, -5, 0));
  EXPECT_THAT(GlobalUtil::ElementDamageSetting({}, 3), IsEmpty());

  // Both limits belong to the white range: -5 to 5 is white, 6 is blue and -6 is red.
  for (const auto& [gap, tag] :
       {std::pair(6, "[50D0FF]"), {5, "[ffffff]"}, {-5, "[ffffff]"}, {-6, "[ff0000]"}})
    EXPECT_EQ(GlobalUtil::GetApplyColorName(gap, "Wolf"), std::string(tag) + "Wolf");

  // The ring is the only item that the test adds to the table. Its variety of 2 is what marks it
  // as the same for every class.
  TableDataBaseItem ring;
  ring.reference_id = 17011001;
  ring.reference_code = "17011001";
  ring.item_variety = 2;
  TableManager::instance->tableBaseItemInfo.AddData(ring);
  // For BOW the fourth digit of the code changes from 1 to 3, so 11011001 becomes 11031001, while
  // SHINMU keeps it. A code of seven digits can't be converted and gives -1.
  for (const auto& [leader, code, item] : {std::tuple(E_CHARACTER::BOW, "11011001", 11031001),
                                           {E_CHARACTER::SHINMU, "11011001", 11011001},
                                           // The same item for every class.
                                           {E_CHARACTER::BOW, "17011001", 17011001},
                                           {E_CHARACTER::BOW, "1101100", -1}}) {
    UserInfo::instance().Account().LeaderCharater = static_cast<std::int32_t>(leader);
    EXPECT_EQ(GlobalUtil::Convert_BaseInfoItem(code), item) << code;
  }
}
