#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/object.h"

enum class HelperType : std::int32_t;

// Short ways to what many windows offer.
namespace CommonMethod {

void CallHelper(HelperType topic);
void SetShowHelperButton(Ref<SceneObject> button);
void ShowEpilogue(int number);
void PartyJoin(const std::string& nickname); // invites a player

} // namespace CommonMethod
