/*
 * Gives code fixed constants for scene names, and keeps the current scene's name in one shared
 * string. Code can compare that string with the constants to find out where the player is.
 */
#pragma once
#include <string>
#include <string_view>

// Scenes whose names are used in code.
struct SceneName {
  // Comparisons are exact and distinguish upper and lower case, so a constant has to match its
  // scene's name to the letter.
  static constexpr std::string_view GAME_OPTION = "GameOption";
  static constexpr std::string_view STAGE_SELECT = "StageSelectTemp4";
  static constexpr std::string_view LOADING = "Loading", LOADING_2 = "Loading_2";
  static constexpr std::string_view LOGIN = "Login";
  static constexpr std::string_view CHARACTER_SELECT = "CharacterSelect_Renewal";
  static constexpr std::string_view CHARACTER_MANAGEMENT = "CharacterManagement";
  static constexpr std::string_view SKILL_MANAGEMENT = "SkillManagement";
  static constexpr std::string_view STORE = "Store";
  // Easy to confuse with PVE below, whose text is a different name.
  static constexpr std::string_view PVE_READY = "Level_Pve_01";
  static constexpr std::string_view PVE = "PVE";
  static constexpr std::string_view GUILD = "Guild";
  static constexpr std::string_view GUILD_STRENGTH_MANAGEMENT = "GuildStrengthManagement";
  // The text differs from the identifier here, so search for "GuildSetting" as well when you look
  // for uses of this scene.
  static constexpr std::string_view GUILD_WAR = "GuildSetting";
  static constexpr std::string_view PROLOGUE = "Prologue";
  static constexpr std::string_view LOBBY = "Lobby";
  static constexpr std::string_view GUILDLOBBY = "Level_GuildLobby_A(KW)";
  static constexpr std::string_view WORLDMAP_LOBBY = "Level_ComLobby_A";
  static constexpr std::string_view TUTORIAL = "TutorialScene_FV";
  static constexpr std::string_view TUTORIAL_DIRECT = "Tutorials_Sea";
};

namespace CommonMethod {

// As an inline variable it is the same string in all files that include this header. It is empty
// at first, and then equals none of the constants above.
inline std::string sceneName; // the scene that was loaded last, or is about to load

} // namespace CommonMethod
