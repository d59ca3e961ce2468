#pragma once
#include <cstdint>

#include "engine/scene/object.h"

enum class HelperType : std::int32_t;

// Short ways to what many windows offer.
namespace CommonMethod {

void CallHelper(HelperType topic);
void SetShowHelperButton(Ref<SceneObject> button);

} // namespace CommonMethod
