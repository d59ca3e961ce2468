#pragma once
#include <cstdint>

#include "engine/base/ref.h"

class SceneObject;

// How windows, towns and stages show a hero.
void SetEnchantEff(Ref<SceneObject> parent, Ref<SceneObject> effect, std::int32_t enchantLevel);
void SetArmorEnchantEff(Ref<SceneObject> parent, Ref<SceneObject> effect, std::int32_t enchantLevel,
                        bool onRootBone);
// A figure that nothing moves, but a finger that turns it if `rotates`.
Ref<SceneObject> CreateCharacter_View(std::int32_t classId, bool rotates);
