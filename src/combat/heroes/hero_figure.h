#pragma once
#include <cstdint>

#include "engine/base/ref.h"

class SceneObject;

// Colours the glow of an enchanted weapon or armour, and puts it below its parent.
void SetEnchantEff(Ref<SceneObject> parent, Ref<SceneObject> effect, std::int32_t enchantLevel);
void SetArmorEnchantEff(Ref<SceneObject> parent, Ref<SceneObject> effect, std::int32_t enchantLevel,
                        bool onRootBone);
