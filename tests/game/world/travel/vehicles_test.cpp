/*
 * Drives the mounts window by taps and checks what its labels show, along with the hero and the
 * vehicle manager behind it. The fixture opens the page and runs some frames, so a Vehicles test
 * begins with the window present. Taps go through the widgets, while Hold feeds in a server
 * message to set an amount of material. The last test leaves the window closed and asks the
 * manager alone.
 */
#include "features/mounts/ui_vehicle_manager.h"
#include "features/shop/go_shop.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/page.h"
#include "ui/widgets/top_bar.h"
#include "world/hero/local_player.h"
#include "world/travel/vehicle_manager.h"

namespace {

constexpr int brownHorse = 1001, warHorse = 1002;
constexpr int feed = 52004002;

// The veteran has chosen his brown horse, and has 99 of every material.
class Vehicles : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    ::Open(Page::Mounts);
    ::Open(Page::Mounts);
    Frame(5);
    ASSERT_TRUE(UI_VehicleManager::instance);
  }

  static void Click(std::string_view path) {
    Tap(path);
    Frame(5);
  }
  // Both calls come before the next frame runs, and together they must count as one level: the
  // loop over levels 2 to 9 calls this eight times and ends where the button offers the upgrade.
  static void Grow() {
    // The upgrade must be paid only once.
    for (int taps = 0; taps < 2; ++taps) UI_VehicleManager::instance->OnClick_LevelUp();
    Frame(3);
  }
  void Hold(int material, int count) {
    Receive_ItemCountChanged change(WorldMap_SM_Protocol::LOBBY_SM_ITEM_COUNTCHANGED);
    change.itemID = material;
    change.itemCount = count;
    Handle(change);
  }
};

TEST_F(Vehicles, AMountGrowsLevelByLevelIntoItsNextGrade) {
  ExpectGoodLooks("UI_Vehicle_CN(Clone)");
  Click("btn_LevelUp");
  EXPECT_EQ(TextAt("Status/Level/lbl_Number"), "2 / 10");
  // One of the 99 has been spent, which leaves 98.
  EXPECT_EQ(TextAt("Icon/lbl_NumberText"), "98 / 2");
  EXPECT_EQ(TextAt("Group_Ability/Critical/lbl_Status_Number"), "0.2%");
  Wait(2.6);
  // The panel with the gains hides by itself within 2.6 seconds, while the level stays.
  EXPECT_FALSE(IsShown("Group_Ability"));
  EXPECT_EQ(TextAt("Status/Level/lbl_Number"), "2 / 10");

  for (int level = 2; level < 10; ++level) Grow();
  EXPECT_EQ(TextAt("btn_LevelUp/lbl_Text"), "Upgrade");
  Hold(feed, 0); // the upgrade doesn't need any
  Grow();
  EXPECT_EQ(UI_VehicleManager::instance->selectVehicleID, warHorse);
  EXPECT_EQ(TextAt("1002/VehicleName/lbl_VehicleName"), "War Horse");
  // The old id now leads to the new grade, and the record under the old id is empty, with an id of
  // 0.
  EXPECT_EQ(Town().vehicleManager->GetVehicleIDToGroup(brownHorse), warHorse);
  EXPECT_EQ(CommonMethod::GetVehicleInfo(brownHorse).id, 0);
  EXPECT_FALSE(Town().vehicleManager->IsEnableLevelUp()) << "he owns no other";
  EXPECT_TRUE(Town().vehicleManager->CanImproveAny()) << "he can summon another";
}

TEST_F(Vehicles, TooLittleMaterialOffersTheShop) {
  Hold(feed, 0);
  Click("btn_LevelUp");
  EXPECT_EQ(TextAt("Status/Level/lbl_Number"), "1 / 10");
  Confirm();
  Frame(3);
  EXPECT_FALSE(UI_VehicleManager::instance) << "the way to the shop closes all windows";
  // The category outlives the test, so it is read and set back to -1 in one step.
  EXPECT_EQ(std::exchange(CommonMethod::showshopcategory, -1), 14);
}

TEST_F(Vehicles, ThePreviewComparesWithTheHighestGrade) {
  Click("btn_ShowMaxStatus");
  // 57 of these 60 are the gain, so the mount itself gives 3 now.
  EXPECT_EQ(TextAt("Status/Attack/lbl_Number"), "60");
  EXPECT_EQ(TextAt("Status/Attack/lbl_AddValue"), "57");
  Click("Grid/2001");
  EXPECT_EQ(TextAt("Status/Attack/lbl_AddValue"), "27");
  Click("btn_Summon");
  EXPECT_FALSE(IsShown("Status/Attack/lbl_AddValue"));
  EXPECT_EQ(TextAt("Tap/Vehicle/lbl_Number"), "2");
  EXPECT_EQ(Hero()->vehicleID, brownHorse); // only the first mount is chosen automatically
}

TEST_F(Vehicles, TheChosenMountIsPutAwayAndChosenAgain) {
  Hero()->SetVehicle(brownHorse);
  const float strength = UserInfo::instance().GetTotalPower(true);
  // The first tap puts the mount away, so the id becomes 0, and the second chooses it again. The
  // button's text offers the opposite of the present state.
  for (const int chosen : {0, brownHorse}) {
    Click("btn_Ride");
    EXPECT_FLOAT_EQ(UserInfo::instance().GetTotalPower(true), strength); // on foot, every mount counts
    EXPECT_FALSE(Hero()->isRide);
    EXPECT_EQ(Hero()->vehicleID, chosen);
    EXPECT_EQ(IsShown("spt_RideFlag"), chosen != 0);
    EXPECT_EQ(TextAt("btn_Ride/lbl_Text"), chosen ? "Choose none" : "Choose");
  }
  Strike(Key::Escape);
  Frame(3);
  EXPECT_FALSE(IsShown("VehicleList"));
}

using MountsInTown = TownGame;

TEST_F(MountsInTown, AreKnownToTheMenuBeforeThePlayerOpensTheirWindow) {
  // The manager's data must arrive without the window, so this waits for it with no page opened.
  EXPECT_TRUE(InTime([] { return VehicleManager::OfScene()->IsEnableLevelUp(); }));
  EXPECT_FALSE(UI_VehicleManager::instance);
}

} // namespace
