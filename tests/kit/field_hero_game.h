/*
 * Puts the player's hero, and on request other heroes, on an empty ground. Play runs in the
 * constructor, and a test can call it again for another class. Both Play and Other copy a figure
 * by its class and initialize its controller from a Record.
 */
#pragma once
#include "core/settings/present_region.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "kit/bare_field.h"
#include "kit/ground_game.h"
#include "protocol/hero/hero_load.h"
#include "protocol/hero/hero_look.h"
#include "tables/rows/kinds/hero_class.h"
#include "world/hero/world_map_pc_network_controller.h"

// The player's hero on an empty ground that belongs to the first field's region.
class FieldHeroGame : public GroundGame {
 public:
  static constexpr Vec3 start{100, 0, 100};

  FieldHeroGame() {
    SetPresentRegion(2001);
    Connect();
    LayGround();
    Play(E_CHARACTER::LONG_SWARD);
  }

  static CSPACKET_HEROINFO Record(E_CHARACTER heroClass, std::uint32_t objectID) {
    CSPACKET_HEROINFO record;
    record.object_id = objectID;
    record.character = static_cast<std::uint32_t>(heroClass);
    record.hp = record.maxHp = 100;
    record.moveSpeed = 5;
    record.attackSpeed = 1;
    return record;
  }

  // Replaces the former hero.
  void Play(E_CHARACTER heroClass) {
    if (hero) hero->Object().DestroyNow();
    SceneObject& figure = Figure(heroClass, start);
    // The template comes with the network controller that Other uses. It is switched off and
    // removed before the player's own is added, so that two controllers don't drive one figure.
    figure.Get<WorldMap_PC_NetworkController>()->SetEnabled(false);
    figure.Get<WorldMap_PC_NetworkController>()->Remove();
    hero = figure.Add<WorldMap_PC_Controller>();
    // Each call makes a new field that knows the new hero before he is initialized.
    BareField(hero);
    hero->Initialize(Record(heroClass, 0), {});
    Frame(3);
  }

  WorldMap_PC_NetworkController& Other(E_CHARACTER heroClass = E_CHARACTER::LONG_SWARD,
                                       const Vec3& place = start) {
    auto& other = *Figure(heroClass, place).Get<WorldMap_PC_NetworkController>();
    // Counting up first gives the others ids from 11 on, apart from the player's 0.
    other.Initialize(Record(heroClass, ++lastObjectID), {});
    Frame();
    return other;
  }

  Ref<WorldMap_PC_Controller> hero;

 private:
  static SceneObject& Figure(E_CHARACTER heroClass, const Vec3& place) {
    return *LoadTemplate(fmt::format("Prefabs/Character/{}_Network", static_cast<int>(heroClass)))
                ->Copy(place);
  }

  std::uint32_t lastObjectID = 10;
};
