/*
 * Feeds one hero only: TakeFirst drops the others who arrived since the last frame, and the food
 * hides itself.
 */
#include "stage/gadgets/food_object.h"

#include "core/sound/sound_manager.h"

COMPONENT(FoodObject);

void FoodObject::Describe(Kind<FoodObject>& kind) {
  kind.Extends<GadgetObject>();
}

void FoodObject::OnFrame() {
  const auto eater = TakeFirst(lsTriggerEnter);
  if (!eater) return;
  Object().SetActive(false);
  eater->Send("AddHP", gadgetstatus.Hp);
  SoundManager::Play("Impact_Food_Pick");
}
