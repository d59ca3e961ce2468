/*
 * Dresses a hero figure through PlayerParts and checks which meshes, palette and wing it then has.
 * The tests change the parts by items, by class or to the demon's, and the helpers read the result
 * back from the scene nodes, not from PlayerParts. The wing follows the job step in UnitData until
 * one is chosen.
 */
#include "combat/heroes/player_parts.h"

#include "combat/units/unit_data.h"
#include "engine/animation/mesh_model.h"
#include "kit/inventory_game.h"

namespace {

class HeroParts : public InventoryGame {
 public:
  static constexpr std::uint32_t grandSword = 11016001;

  HeroParts() { LoadTemplate("Prefabs/InGame/EffectManager")->Copy(); }

  const MeshModel& Worn(const std::string& part) const {
    return *hero->Find("ActorParts/" + part)->Get<MeshModel>();
  }
  // Exactly one is asked for, so a mesh that was put on twice fails as well.
  bool Wears(const std::string& part, const std::string& mesh) const {
    return std::ranges::count(Worn(part).Meshes(), mesh) == 1;
  }
  // Gives an empty text if there is no wing. More than one child would mean that an old wing
  // wasn't removed.
  std::string Wing() const {
    const auto node = hero->FindNamed("WingTransform");
    EXPECT_LE(node->ChildCount(), 1u);
    return node->ChildCount() == 0 ? "" : node->Child(0).name;
  }

  Ref<SceneObject> hero = LoadTemplate("Figures/Heroes/Warrior")->Copy();
  // Refers into the figure, so it has to be declared after hero, which is initialised first.
  PlayerParts& parts = *hero->Get<PlayerParts>();
};

TEST_F(HeroParts, TheFirstItemOfAPartIsWornAndComesBackAfterTheDemonForm) {
  EXPECT_EQ(Worn("Head").skeleton, hero->Find("root_bone"));
  hero->Add<UnitData>().jobStep = 2;
  // Both items are swords for the same part. The first one, grandSword, has to win.
  parts.ChangeParts(E_CHARACTER::LONG_SWARD, {std::make_shared<BaseEquipItem>(1, grandSword, 1, 0, 3),
                                              std::make_shared<BaseEquipItem>(2, plainSword, 1, 0, 3)});
  parts.ChangeDemonParts();
  EXPECT_TRUE(Wears("Head", "Horns"));
  EXPECT_EQ(Wing(), "");

  // Without arguments, the parts given before are put on again.
  parts.ChangeParts();
  EXPECT_TRUE(Wears("Head", "Circlet"));
  EXPECT_TRUE(Wears("Weapon", "BladeWings"));
  EXPECT_TRUE(Worn("Weapon").palette.colors.contains("gold"));
  EXPECT_FALSE(Worn("Head").palette.colors.contains("gold"));
  EXPECT_EQ(Wing(), "WING_01");
}

TEST_F(HeroParts, AChosenWingGoesBeforeThatOfTheJobStep) {
  auto& unit = hero->Add<UnitData>();
  for (const auto& [step, wing] : {std::pair{1, ""}, {2, "WING_01"}, {3, "WING_02"}}) {
    unit.jobStep = step;
    parts.ChangeParts();
    EXPECT_EQ(Wing(), wing);
  }
  // The job step is still 3, which alone would give WING_02.
  parts.ChangeWingEffect(EffectType::WING_01, true);
  EXPECT_EQ(Wing(), "WING_01");
}

// A missing part is logged, which fails the test.
TEST_F(HeroParts, EveryClassHasItsOwnPartsAndThoseOfItsDemon) {
  for (const auto type :
       {E_CHARACTER::LONG_SWARD, E_CHARACTER::Macho, E_CHARACTER::BOW, E_CHARACTER::SORCERER}) {
    // No items are given, so the class's own parts are worn.
    parts.ChangeParts(type, std::span<const std::uint32_t>());
    EXPECT_TRUE(Wears("Head", "Face"));
    parts.ChangeDemonParts();
    EXPECT_TRUE(Wears("Head", "Helm"));
  }
}

} // namespace
