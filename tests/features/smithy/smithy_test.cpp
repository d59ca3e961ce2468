/*
 * Runs the smithy's scene and checks the state behind it: the chosen product, the materials and
 * the pieces that can be worked on. Choices go through the handlers of UI_SmithyManager, and the
 * outcome of the work is handed to it as a packet result, so no server takes part. The effects are
 * then read from UI_SmithyData.
 */
#include "engine/scene/scene.h"
#include "features/smithy/ui_smithy_data.h"
#include "kit/headless_game.h"
#include "kit/window_game.h"
#include "tables/rows/crafting_tables.h"

namespace {

// The scene with the data of its showroom.
class Smithy : public HeadlessGame {
 public:
  Smithy() {
    LoadScene("Smithy");
    Frame(5);
  }
  static UI_SmithyData& Data() { return UI_SmithyManager::instance->Data(); }
  // The product must be in the list, since the result of the search is used unchecked.
  static const std::shared_ptr<ProductionItem>& Product(std::int32_t id) {
    return *std::ranges::find(Data().lst_production_item, id,
                              [](const auto& item) { return item->GetMakeItemTable().output_id; });
  }
  static void Choose(std::int32_t id) {
    UI_SmithyManager::instance->EventClickedItemListItem(Product(id));
    Frame(3);
  }
};

constexpr std::int32_t fineSword = 11012001, rareSword = 11013001, armour = 13012001, ironOre = 52001001;

} // namespace

TEST_F(Smithy, WorkUsesUpWhatItTakesAndGivesAPieceForTheNext) {
  Choose(fineSword);
  EXPECT_TRUE(Data().CheckProduceMaterial());
  EXPECT_FALSE(Data().IsProduce()); // no piece is chosen yet
  // The material alone isn't enough: IsProduce() turns true only once a main piece is chosen too.
  UI_SmithyManager::instance->EventClickedMainMaterial(Data().lst_main_material.back());
  Frame(2);
  ASSERT_TRUE(Data().IsProduce());
  const int ore = Data().GetMaterialCount(ironOre);
  const auto owned = Data().dic_main_material.size();
  UI_SmithyManager::instance->PacketResultProduceEquipItem(
      {true, std::make_shared<BaseEquipItem>(7, fineSword, 1)});
  // Lets the work play to its end. By then 5 ore and the chosen piece are gone, but the new piece
  // 7 joins the others only after the success window is closed.
  Wait(6);
  EXPECT_EQ(Data().GetMaterialCount(ironOre), ore - 5);
  EXPECT_EQ(Data().dic_main_material.size(), owned - 1);
  Tap("UI/Success/Frame/CloseButton");
  Frame(3);
  EXPECT_TRUE(Data().dic_main_material.contains(7));
  EXPECT_FALSE(Data().AddMainMaterial(7, fineSword, ProductType::Equip, 1, 1)); // the item is there already
}

TEST_F(Smithy, ALockedEntryLeavesTheChosenOneAsItIs) {
  Choose(armour);
  // The rare sword is still locked, so the armour stays chosen and the speech bubble names level
  // 30 instead.
  Choose(rareSword);
  EXPECT_EQ(Data().GetSelectedProductionItem(), Product(armour));
  EXPECT_NE(Data().GetBubbleSpeech().front().find("30"), std::string::npos); // the required level
}

TEST_F(Smithy, LeavingItsSceneDuringTheWorkUncoversTheScreen) {
  Choose(armour);
  // Even an empty result starts the work and covers the screen. The cover outlives the scene's own
  // objects unless leaving the scene takes it away.
  UI_SmithyManager::instance->PacketResultProduceEquipItem({});
  Frame(3);
  EXPECT_TRUE(IsShown("UI_ControllInputLimitation"));
  LoadScene("Empty");
  Frame(5);
  EXPECT_FALSE(IsShown("UI_ControllInputLimitation"));
}
