#pragma once
#include "tables/rows/kinds/scene_type.h"

// Returns true for the scenes that the component WorldMapLobby runs.
constexpr bool IsTown(E_SceneType scene) {
  return scene == E_SceneType::LOBBY || scene == E_SceneType::GUILDLOBBY || scene == E_SceneType::BASE;
}

// Returns true for lobbies and towns that everybody may enter.
constexpr bool IsPublicTown(E_SceneType scene) {
  return scene == E_SceneType::LOBBY || scene == E_SceneType::BASE;
}

constexpr bool IsGuildScene(E_SceneType scene) {
  return scene == E_SceneType::GUILDLOBBY || scene == E_SceneType::GUILD;
}

// Returns true for the scenes where the players of a channel meet.
constexpr bool IsPublicTownOrOpenField(E_SceneType scene) {
  return IsPublicTown(scene) || scene == E_SceneType::FIELD;
}

// Returns true for the scenes that the component WorldMap_FieldManager runs.
constexpr bool IsField(E_SceneType scene) {
  return scene == E_SceneType::FIELD || scene == E_SceneType::DUNGEON || scene == E_SceneType::GUILD_RAID;
}

// Returns true for the scenes to which tickets and way points take the hero: lobbies, towns and open fields.
constexpr bool AllowsWarps(E_SceneType scene) {
  return scene >= E_SceneType::PRIVATELOBBY && scene <= E_SceneType::FIELD;
}
