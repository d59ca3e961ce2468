#pragma once
#include "core/helpers/scene_type.h"

// The scenes that WorldMapLobby owns.
constexpr bool IsTown(E_SceneType scene) {
  return scene == E_SceneType::LOBBY || scene == E_SceneType::GUILDLOBBY || scene == E_SceneType::BASE;
}

// Those among them that everybody may enter.
constexpr bool IsPublicTown(E_SceneType scene) {
  return scene == E_SceneType::LOBBY || scene == E_SceneType::BASE;
}
