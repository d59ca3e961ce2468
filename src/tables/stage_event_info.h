#pragma once
#include <array>
#include <cstdint>
#include <string>

enum class E_StageEventType : std::int32_t;
enum class eStageModeType : std::int32_t;

// A stage of single play. A failed search gives a record with the id 0.
struct StageEventInfo {
  // In the player's language.
  std::string themeTitle() const;
  std::string themeStory() const;
  std::string stageName() const;
  // The theme's title with both numbers: "Forest Road 1-2".
  std::string NumberedTitle() const;

  std::int32_t stageID = 0;
  std::int32_t stageIconID = 0; // the monster that the stage's icon shows
  std::string monsterTableID;
  E_StageEventType stageType{};
  std::int32_t themeIndex = 0, stageIndex = 0;
  std::string themeTitleID, themeStoryID, stageNameID;
  std::string sceneName;
  std::string prefabName; // path of the template with the stage's events
  std::int32_t cost = 0;
  eStageModeType mode_type{};
  std::string ingame_uptheme, ingame_downtheme; // keys of the two lines of its banner
  std::int32_t fn_mon_id = 0; // combat level of the stage
  std::int32_t stage_difficult = 0;
  std::array<std::int32_t, 6> enemy_id{};
  std::array<std::int32_t, 10> ui_reward_type{};
  std::array<std::string, 10> ui_reward_id;
  std::array<std::string, 3> drop_item_sprite;
  std::string drop_info_desc;
  std::int32_t nextstageid = 0;
  std::array<std::string, 3> setpSound; // footsteps
};
