#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "tables/rows/table_data.h"

// A page of the help on the web.
struct TableDataHelper : ITableData {
  std::int32_t helperType = 0;
  std::string localizeName;
  std::string LinkURL;
  void Columns(Cells& cells) override;
};

// A button of the main menu.
struct TableDataUIMainCategory : ITableData {
  std::int32_t indexID = 0;
  std::int32_t leftRight = 0; // 0 left, 1 right
  std::string name;
  std::string icon_path;
  std::int32_t groupID = 0;
  std::int32_t subID = 0;
  std::int32_t event_delegate = 0; // the button's action, an eEventDelegate
  std::int32_t locked = 0;
  std::int32_t unlockLevel = 0;
  std::int32_t swapUse = 0;
  std::int32_t swapOrder = 0; // the button's place in the top menu, which the player can arrange
  void Columns(Cells& cells) override;
};

// The text shown when a quest unlocks a feature.
struct TableDataUnlockMessage : ITableData {
  std::int32_t level = 0;
  std::string localize_str;
  std::int32_t eventId = 0;
  std::int32_t single_dungeon_type = 0;
  std::int32_t questId = 0;
  void Columns(Cells& cells) override;
};

// A place where a hero can gain levels.
struct TableDataGradeGuide : ITableData {
  std::int32_t id = 0;
  std::int32_t group_id = 0;
  std::int32_t page_type = 0;
  std::string tab_localize_id;
  std::string desc_localize_id;
  std::int32_t baseMapObject_id = 0;
  std::int32_t move_ticket_id = 0;
  std::int32_t move_ticket_value = 0; // the price of travelling there at once
  std::array<std::int32_t, 4> boss_open_time{}; // hours of the day, the earliest first
  void Columns(Cells& cells) override;
};

// Where and when a boss can be fought.
struct TableDataBossGuide : TableDataGradeGuide {
  std::int32_t regionMap_id = 0;
  void Columns(Cells& cells) override;
};

// A step of a tutorial; the second key counts them from 1.
struct TableDataTutorial : ITableDataTwokey {
  std::int32_t tuto_next = 0;
  std::int32_t tuto_skip = 0;
  std::int32_t skip_next = 0;
  std::int32_t tuto_type = 0;
  std::int32_t cutscene_group_id = 0;
  std::int32_t tuto_all_skip = 0; // not 0: the whole tutorial can be skipped
  std::int32_t quest_tutorial = 0;
  std::int32_t quest = 0; // 1: a guide shows where to touch
  std::string path;
  void Columns(Cells& cells) override;
};
