/*
 * OnlineHero isn't a component class, so a hero is found by casting an object's components, and
 * the own hero's controller comes from his figure.
 */
#include "combat/heroes/online_hero.h"

#include "combat/heroes/player_unit_controller2.h"

const OnlineHero* OnlineHero::Of(const SceneObject& object) {
  for (const auto& component : object.GetAll<Component>()) {
    if (const auto* hero = dynamic_cast<const OnlineHero*>(component.Get())) return hero;
  }
  return nullptr;
}

Ref<PlayerUnitController2> OwnFieldHero() {
  const auto* hero = OwnOnlineHero();
  return hero ? hero->Figure().Get<PlayerUnitController2>() : nullptr;
}
