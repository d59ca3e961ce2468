#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/helpers/scene_name.h"

enum class E_FIELDSCENE_SUBTYPE : std::int32_t;

// The active scene, and changes to other scenes. The functions are defined in `app`, because all directories
// take part in a change of scene.
namespace CommonMethod {

// Changes the scene: closes all windows, popups and alarms, and keeps the windows of towns and fields only
// for scenes that are shared with others.
void LoadLevel(std::string_view scene, bool showLoadingPage);
const std::string& GetCurrentSceneName();
bool IsCastleSubSceneType(E_FIELDSCENE_SUBTYPE type);
void GotoLobby();
void LeaveSinglePlay(); // then the server sends the hero back to the world
void GoPreScene();
void GoToLogin();
// Ends the hero's walk to a quest or place, for example because a window opens. A hunt on AUTO continues.
void ResetNavController();

} // namespace CommonMethod
