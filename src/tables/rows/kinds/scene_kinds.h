#pragma once
#include "tables/rows/kinds/scene_type.h"

// The scenes that WorldMapLobby owns.
constexpr bool IsTown(E_SceneType scene) {
  return scene == E_SceneType::LOBBY || scene == E_SceneType::GUILDLOBBY || scene == E_SceneType::BASE;
}

// Those among them that everybody may enter.
constexpr bool IsPublicTown(E_SceneType scene) {
  return scene == E_SceneType::LOBBY || scene == E_SceneType::BASE;
}

constexpr bool IsGuildScene(E_SceneType scene) {
  return scene == E_SceneType::GUILDLOBBY || scene == E_SceneType::GUILD;
}

// Where the players of a channel meet.
constexpr bool IsPublicTownOrOpenField(E_SceneType scene) {
  return IsPublicTown(scene) || scene == E_SceneType::FIELD;
}

// The scenes that WorldMap_FieldManager owns.
constexpr bool IsField(E_SceneType scene) {
  return scene == E_SceneType::FIELD || scene == E_SceneType::DUNGEON || scene == E_SceneType::GUILD_RAID;
}

// Where tickets and way points take the hero elsewhere: lobbies, towns and open fields.
constexpr bool AllowsWarps(E_SceneType scene) {
  return scene >= E_SceneType::PRIVATELOBBY && scene <= E_SceneType::FIELD;
}
