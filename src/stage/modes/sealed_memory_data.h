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

// What the web server says of their stages.
struct RES_SEAL_STONE_STAGE_INFO {
  std::vector<VInfo> StageList; // the open ones, with their stars
  std::vector<std::int32_t> ThemeReward;
  std::int32_t PlayTicket = 0;
};

struct SealedMemoryStage {
  std::int32_t stage_id = 0;
  bool enable = false; // open
  std::int32_t clear_grade = 0; // stars
  const TableDataStageResultSeal* table = nullptr;
};

struct SealedMemoryTheme {
  // Sums its stages up.
  void SetThemeInfo();

  std::int32_t theme_id = 0; // its hundreds digit is its place in the list, from 1
  std::int32_t clear_count = 0, clear_max_count = 0; // stars
  std::string title, main_desc, sub_desc, path_sprite;
  bool theme_reward = false; // taken
  std::vector<std::shared_ptr<SealedMemoryStage>> lst_stage_result_seal;
};

// The sealed memories of the leader's class, as the server last told.
class SealedMemoryData {
 public:
  using Stage = std::shared_ptr<SealedMemoryStage>;
  using Theme = std::shared_ptr<SealedMemoryTheme>;

  static void Init();
  static void Init(const RES_SEAL_STONE_STAGE_INFO& info);
  static void Init(const Receive_Basic_Info_Memory& info);
  // With the result of the stage that Main names.
  static void Update(const Receive_Game_Finish_Memory& result);
  static void Update(const RES_SEAL_STONE_STAGE_RESULT& result);

  static void SetSelectedThemeID(std::int32_t id) { selected_theme_id = id; }
  // That of a first clear, for as long as this is being shown.
  static std::int32_t GetSelectedThemeID();
  static void SetSelectedThemeIDByScrollIndex(int scroll_index);
  static int GetSelecteThemeIDToScollIndex();
  static Theme GetSelectedTheme() { return FindTheme(GetSelectedThemeID()); }
  static Theme FindTheme(std::int32_t id);

  static inline OrderedMap<std::int32_t, Theme> dic_theme;
  static inline std::int32_t selected_stage_id = 0; // what a start loads
  // What the lobby has yet to show of a first clear: its reward, the stage, and the one that it opened.
  static inline Stage stage_reward, stage_clear, stage_open;

 private:
  static void BuildThemes();
  static void Update(std::int32_t grade, std::int32_t nextStage);

  static inline std::int32_t selected_theme_id = 0;
  static inline std::optional<std::int32_t> curr_leader_character; // whose themes are built
};
