#pragma once
#include <cstdint>

#include "engine/base/ref.h"

class SceneObject;

// Set the colours of the glow of an enchanted weapon or armour, and attach the glow to `parent`.
void SetEnchantEff(Ref<SceneObject> parent, Ref<SceneObject> effect, std::int32_t enchantLevel);
void SetArmorEnchantEff(Ref<SceneObject> parent, Ref<SceneObject> effect, std::int32_t enchantLevel,
                        bool onRootBone);
