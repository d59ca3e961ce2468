#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/helpers/scene_name.h"

enum class E_FIELDSCENE_SUBTYPE : std::int32_t;

// The scene that plays, and the ways to others. The app defines them, as all directories have a part in a
// change.
namespace CommonMethod {

// Changes the scene: closes all windows, popups and alarms, and keeps the windows of towns and fields only
// for scenes that are shared with others.
void LoadLevel(std::string_view scene, bool showLoadingPage);
const std::string& GetCurrentSceneName();
bool IsCastleSubSceneType(E_FIELDSCENE_SUBTYPE type);
void GotoLobby();
void LeaveSinglePlay(); // the server leads the hero back
void GoPreScene();
void GoToLogin();
// Ends the hero's walk to a quest or place, for example because a window opens. A hunt on AUTO continues.
void ResetNavController();

} // namespace CommonMethod
