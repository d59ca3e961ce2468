#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/ordered_map.h"
#include "tables/rows/kinds/value_info.h"

struct RES_SEAL_STONE_STAGE_RESULT;
struct Receive_Basic_Info_Memory;
struct Receive_Game_Finish_Memory;
struct TableDataStageResultSeal;

// The player's progress in the sealed memories, in the format of the web server.
struct RES_SEAL_STONE_STAGE_INFO {
  std::vector<VInfo> StageList; // open stages, with their stars
  std::vector<std::int32_t> ThemeReward;
  std::int32_t PlayTicket = 0;
};

struct SealedMemoryStage {
  std::int32_t stage_id = 0;
  bool enable = false; // the player may enter it
  std::int32_t clear_grade = 0; // stars
  const TableDataStageResultSeal* table = nullptr;
};

struct SealedMemoryTheme {
  // Calculates the theme's data from its stages.
  void SetThemeInfo();

  std::int32_t theme_id = 0; // its hundreds digit is its place in the list, from 1
  std::int32_t clear_count = 0, clear_max_count = 0; // stars
  std::string title, main_desc, sub_desc, path_sprite;
  bool theme_reward = false; // the reward has been taken
  std::vector<std::shared_ptr<SealedMemoryStage>> lst_stage_result_seal;
};

// The sealed memories of the leader's class, as last received from the server.
class SealedMemoryData {
 public:
  using Stage = std::shared_ptr<SealedMemoryStage>;
  using Theme = std::shared_ptr<SealedMemoryTheme>;

  static void Init();
  static void Init(const RES_SEAL_STONE_STAGE_INFO& info);
  static void Init(const Receive_Basic_Info_Memory& info);
  // Adds the result of the stage `Main::stageId`.
  static void Update(const Receive_Game_Finish_Memory& result);
  static void Update(const RES_SEAL_STONE_STAGE_RESULT& result); // nothing calls this

  static void SetSelectedThemeID(std::int32_t id) { selected_theme_id = id; }
  static std::int32_t GetSelectedThemeID() { return selected_theme_id; }
  static void SetSelectedThemeIDByScrollIndex(int scrollIndex);
  static int GetSelecteThemeIDToScollIndex();
  static Theme GetSelectedTheme() { return FindTheme(GetSelectedThemeID()); }
  static Theme FindTheme(std::int32_t id);

  static inline OrderedMap<std::int32_t, Theme> dic_theme;
  static inline std::int32_t selected_stage_id = 0; // stage that is loaded when the player starts
  // Effects of a first clear that the lobby still has to show: on the stage with the reward, on the cleared
  // stage, and on the stage that has opened.
  static inline Stage stage_reward, stage_clear, stage_open;

 private:
  static void BuildThemes();
  static void Update(std::int32_t grade, std::int32_t nextStage);

  static inline std::int32_t selected_theme_id = 0;
  static inline std::optional<std::int32_t> curr_leader_character; // class for which the themes were built
};
