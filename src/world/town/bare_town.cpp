/*
 * Puts a copy of the chosen hero's figure under its own object, gives it the poses and then has
 * the loading screen closed.
 */
#include "world/town/bare_town.h"

#include "core/common_method.h"
#include "engine/animation/animator.h"
#include "engine/scene/assets.h"
#include "engine/scene/kind.h"
#include "entry/heroes/character_data.h"

COMPONENT(BareTown);

void BareTown::OnStart() {
  constexpr std::array figures{"Figures/Heroes/Warrior", "Figures/Heroes/Macho", "Figures/Heroes/Archer",
                               "Figures/Heroes/Sorcerer"};
  // Set `heroClass` before this starts. Its index must be within `figures`.
  const Ref<SceneObject> hero = LoadTemplate(figures[GetCharacterIndex(heroClass)])->CopyUnder(Object());
  hero->name = "Hero";
  hero->GetOrAdd<Animator>().SetStates(LoadAssetAs<StateMachine>("Figures/Poses"));
  CommonMethod::CreateEventCloseLoading();
}
