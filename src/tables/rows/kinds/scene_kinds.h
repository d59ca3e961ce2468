#pragma once
#include "tables/rows/kinds/scene_type.h"

// The scenes that WorldMapLobby owns.
constexpr bool IsTown(E_SceneType scene) {
  return scene == E_SceneType::LOBBY || scene == E_SceneType::GUILDLOBBY || scene == E_SceneType::BASE;
}

// The scenes of WorldMapLobby that everybody may enter.
constexpr bool IsPublicTown(E_SceneType scene) {
  return scene == E_SceneType::LOBBY || scene == E_SceneType::BASE;
}

constexpr bool IsGuildScene(E_SceneType scene) {
  return scene == E_SceneType::GUILDLOBBY || scene == E_SceneType::GUILD;
}

// The scenes where the players of a channel meet.
constexpr bool IsPublicTownOrOpenField(E_SceneType scene) {
  return IsPublicTown(scene) || scene == E_SceneType::FIELD;
}

// The scenes that WorldMap_FieldManager owns.
constexpr bool IsField(E_SceneType scene) {
  return scene == E_SceneType::FIELD || scene == E_SceneType::DUNGEON || scene == E_SceneType::GUILD_RAID;
}

// The scenes to which tickets and way points take the hero: lobbies, towns and open fields.
constexpr bool AllowsWarps(E_SceneType scene) {
  return scene >= E_SceneType::PRIVATELOBBY && scene <= E_SceneType::FIELD;
}
