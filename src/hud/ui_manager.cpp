/*
 * Binds the parent of the floating numbers to the "DamageUI" widget.
 */
#include "hud/ui_manager.h"

COMPONENT(UIManager);

void UIManager::Describe(Kind<UIManager>& kind) {
  kind.Widget("DamageUI", &UIManager::parent_damage);
}
