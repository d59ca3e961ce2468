#pragma once
#include <cstdint>

#include "engine/scene/object.h"

enum class HelperType : std::int32_t;

// Shortcuts to functions that many windows offer.
namespace CommonMethod {

void CallHelper(HelperType topic);
void SetShowHelperButton(Ref<SceneObject> button);

} // namespace CommonMethod
