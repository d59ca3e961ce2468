#pragma once
#include <string_view>

// The scenes that code names.
struct SceneName {
  static constexpr std::string_view GAME_OPTION = "GameOption";
  static constexpr std::string_view STAGE_SELECT = "StageSelectTemp4";
  static constexpr std::string_view ACTION_TEST = "avatartActionTest";
  static constexpr std::string_view SOUND = "Sound";
  static constexpr std::string_view LOADING = "Loading";
  static constexpr std::string_view LOGIN = "Login";
  static constexpr std::string_view CHARACTER_SELECT = "CharacterSelect_Renewal";
  static constexpr std::string_view SELECT_CHARACTER = "CharacterSelect_Renewal";
  static constexpr std::string_view TEAM_MANAGEMENT = "TeamManagement";
  static constexpr std::string_view CHARACTER_MANAGEMENT = "CharacterManagement";
  static constexpr std::string_view SKILL_MANAGEMENT = "SkillManagement";
  static constexpr std::string_view TOWER_OF_ORDEAL = "TowerOfOrdeal";
  static constexpr std::string_view STORE = "Store";
  static constexpr std::string_view WAY_Of_ASCETICISM = "WayOfAsceticism";
  static constexpr std::string_view SEALED_MOEMORY = "SealedMemory";
  static constexpr std::string_view PVE_READY = "Level_Pve_01";
  static constexpr std::string_view PVE = "PVE";
  static constexpr std::string_view GUILD = "Guild";
  static constexpr std::string_view GUILD_STRENGTH_MANAGEMENT = "GuildStrengthManagement";
  static constexpr std::string_view GUILD_WAR = "GuildSetting";
  static constexpr std::string_view SMITHY = "Smithy";
  static constexpr std::string_view PROLOGUE = "Prologue";
  static constexpr std::string_view LOBBY = "Lobby";
  static constexpr std::string_view GUILDLOBBY = "Level_GuildLobby_A(KW)";
  static constexpr std::string_view WORLDMAP_LOBBY = "Level_ComLobby_A";
  static constexpr std::string_view WORLDMAP_FIELD_A = "Level_Mmo01_A";
  static constexpr std::string_view WORLDMAP_FIELD_B = "Level_Mmo01_B";
  static constexpr std::string_view WORLDMAP_FIELD_C = "Level_Mmo01_C";
  static constexpr std::string_view WORLDMAP_FIELD2_A = "Level_Mmo02_A";
  static constexpr std::string_view WORLDMAP_FIELD2_B = "Level_Mmo02_B";
  static constexpr std::string_view WORLDMAP_FIELD2_C = "Level_Mmo02_C";
  static constexpr std::string_view WORLDMAP_FIELD3_A_01 = "Level_Mmo03_A_01";
  static constexpr std::string_view WORLDMAP_FIELD3_A_02 = "Level_Mmo03_A_02";
  static constexpr std::string_view WORLDMAP_FIELD3_B_01 = "Level_Mmo03_B_01";
  static constexpr std::string_view WORLDMAP_FIELD3_B_02 = "Level_Mmo03_B_02";
  static constexpr std::string_view WORLDMAP_FIELD3_C_01 = "Level_Mmo03_C_01";
  static constexpr std::string_view WORLDMAP_FIELD3_C_02 = "Level_Mmo03_C_02";
  static constexpr std::string_view WORLDMAP_FIELD3_D_01 = "Level_Mmo03_D_01";
  static constexpr std::string_view WORLDMAP_FIELD3_D_02 = "Level_Mmo03_D_02";
  static constexpr std::string_view WORLDMAP_LOBBY_01 = "Level_PlashPoint01";
  static constexpr std::string_view WORLDMAP_LOBBY_02 = "Level_PlashPoint02";
  static constexpr std::string_view WORLDMAP_DUNGEON_1 = "BossRaid_Network";
  static constexpr std::string_view TUTORIAL = "TutorialScene_FV";
  static constexpr std::string_view TUTORIAL_DIRECT = "Tutorials_Sea";
};
