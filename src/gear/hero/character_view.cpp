/*
 * Makes a display figure of a hero from the prefab that the class table names, strips what would
 * let it move or be steered, and can make it turn under a finger.
 */
#include "gear/hero/character_view.h"

#include "core/helpers/copy_of.h"
#include "engine/physics/mover.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_character_rotate.h"

Ref<SceneObject> CreateCharacter_View(std::int32_t classId, bool rotates) {
  const auto* heroClass = TableManager::instance->tableBaseCharacter.GetData(classId);
  const auto figure = heroClass ? CopyOf(heroClass->outgameprefabPath) : Ref<SceneObject>();
  if (!figure) return {};
  if (const auto mover = figure->Get<Mover>()) {
    mover->SetEnabled(false);
    mover->Remove();
  }
  for (const auto& component : figure->GetAll<Component>()) {
    if (component->KindName() == "PC_LobbyController")
      component->Remove(); // the component would let the player move the figure
  }
  for (const auto sign : {"NavigationFX", "ChangeEquipFX"}) {
    // PC_LobbyController would have hidden these effects, but has just been removed.
    if (const auto effect = figure->Find(sign)) effect->SetActive(false);
  }
  if (!rotates) return figure;

  figure->Add<UI_CharacterRotate>();
  // The height is twice the radius, so the capsule is really a ball. It spans 0 to 1 above the
  // figure's origin.
  auto& touched = figure->Add<CapsuleCollider>();
  touched.center = {0, 0.5f, 0};
  touched.radius = 0.5f;
  touched.height = 1;
  return figure;
}
