#include "hud/stage/ui_manager.h"

#include "stage/windows/ui_start_message.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"

COMPONENT(UIManager);

void UIManager::Describe(Kind<UIManager>& kind) {
  kind.Member("ui_start", &UIManager::ui_start);
}

void UIManager::OnCreate() {
  instance = *this;
  SetShown(ui_start, false);
  parent_damage = Object().Find("DamageUI");
  if (!parent_damage) parent_damage = NewObject("DamageUI", Object());
}

void UIManager::OnStart() {
  CollectHideObjects();
  if (WorldMap_FieldManager::InDungeon()) SetShown(Object().Find("ExitButton"), false);
}
