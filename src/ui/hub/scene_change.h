#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/helpers/hook.h"
#include "core/helpers/scene_name.h"

enum class E_FIELDSCENE_SUBTYPE : std::int32_t;

// The active scene, and changes to other scenes. The hooks are defined in `app`, because all directories take
// part in a change of scene.
namespace CommonMethod {

// Changes the scene: closes all windows, popups and alarms, and keeps the windows of towns and fields only
// for scenes that are shared with others.
inline constinit Hook<void(std::string_view scene, bool showLoadingPage)> LoadLevel;
inline constinit Hook<void()> GotoLobby;
inline constinit Hook<void()> LeaveSinglePlay; // then the server sends the hero back to the world
inline constinit Hook<void()> GoPreScene;
inline constinit Hook<void()> GoToLogin;
// Ends the hero's walk to a quest or place, and AUTO, for example because a window opens.
inline constinit Hook<void()> ResetNavController;

const std::string& GetCurrentSceneName();
bool IsCastleSubSceneType(E_FIELDSCENE_SUBTYPE type);

} // namespace CommonMethod
