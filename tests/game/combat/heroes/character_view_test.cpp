/*
 * Opens the character view prefab on heroes, a vehicle and a damaged copy, and checks the model,
 * light and glow that result. The fixture keeps one view for each test, and the tests drive it
 * through its open and close calls. Lit() then reads the lights back as one string, so a wrong
 * light and a surplus one both fail the same comparison. Frame() runs before checks that an old
 * model is gone.
 */
#include "engine/drawing/visual.h"
#include "engine/scene/assets.h"
#include "gear/hero/character_view_manager.h"
#include "kit/inventory_game.h"
#include "world/travel/vehicle_manager.h"

namespace {

class CharacterView : public InventoryGame {
 public:
  CharacterView() { LoadTemplate("Prefabs/InGame/EffectManager")->Copy(); }

  std::string Lit() const {
    std::string names;
    for (const auto& light : view.Object().GetAllBelow<Light>()) names += light->Object().name;
    return names;
  }
  static std::shared_ptr<BaseEquipItem> Worn(std::int32_t id, int part, int enchantment) {
    const auto item = std::make_shared<BaseEquipItem>(1, id, 1, 0, part);
    item->enchant_level = enchantment;
    return item;
  }

  // Initialised before the constructor's body runs, so the view is copied before the effect
  // manager.
  CharacterViewManager& view =
      *LoadTemplate("Prefabs/OutGame/CharacterManagement/CharacterView")->Copy()->Get<CharacterViewManager>();
};

TEST_F(CharacterView, ShowsOneHeroInHisLightAndGlowsFromTheTenthEnchantment) {
  view.OpenCharacterView(CharacterViewType::UserInfo, 10101001, nullptr);
  // Held across the second opening: it tests false later because the replaced model no longer
  // exists.
  const auto first = view.GetCurrentModel();
  // Level 9 on part 3 must give no glow, while level 12 on part 1 must show its mesh.
  const std::vector worn{Worn(11036001, 3, 9), Worn(13035001, 1, 12)};
  view.OpenCharacterView(CharacterViewType::UserInfo, 10103001, &worn);
  Frame();
  const auto archer = view.GetCurrentModel();
  EXPECT_FALSE(first);
  EXPECT_EQ(archer->Parent()->name, "Model_Archer");
  EXPECT_EQ(Lit(), "Light_Archer");
  EXPECT_FALSE(archer->FindNamed("Glow"));
  EXPECT_TRUE(archer->FindNamed("Mesh_PowerRing001b")->Shown());

  view.CloseCharacterView();
  Frame();
  EXPECT_FALSE(archer);
  EXPECT_EQ(Lit(), "");
}

TEST_F(CharacterView, LivesBesideThatOfAllWindows) {
  const Ref<CharacterViewManager> own =
      LoadTemplate("Prefabs/OutGame/CharacterManagement/CharacterView")->Copy()->Get<CharacterViewManager>();
  // A second copy must not take over the shared instance, yet has to show its own model.
  EXPECT_EQ(CharacterViewManager::instance.Get(), &view);
  own->OpenCharacterView(CharacterViewType::UserInfo, 10101001, nullptr);
  Frame();
  EXPECT_TRUE(own->GetCurrentModel()->Shown());
}

TEST_F(CharacterView, ShowsAVehicleInTheLightOfTheFirstClass) {
  VehicleInfo horse;
  horse.prefabName = "Figures/Mounts/BrownHorse";
  view.OpenVehicleVeiw(horse);
  EXPECT_TRUE(view.GetCurrentModel()->Shown());
  EXPECT_EQ(Lit(), "Light_Warrior");
}

TEST_F(CharacterView, SaysWhatItsTemplateLacks) {
  view.Object().FindNamed("Light_Macho")->DestroyNow();
  // The error is expected before the copy, since copying the damaged view is what raises it.
  ExpectError("Group_UserInfo - Model_Parent/Light_Macho Fail");
  view.Object().Copy();
}

} // namespace
