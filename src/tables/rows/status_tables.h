#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "tables/rows/table_data.h"

// A stat that items, buffs, skills and titles can change.
struct TableDataStatusID : ITableData {
  std::int32_t id = 0;
  std::string name_eng;
  std::string name_kor;
  std::string type; // "value" or "rate"
  std::string info_col_name;
  std::int32_t max_limit = 0;
  std::int32_t min_limit = 0;
  std::string ui_notation;
  std::string sprite_name;
  std::int32_t convert_mmo_status = 0; // above 0: id of the stat that a buff of this kind changes instead
  std::string name_alt;
  std::string desc;
  std::int32_t sec_type = 0;
  void Columns(Cells& cells) override;
};

// An element or race; its points decide its grade of strength.
struct TableDataAttribute : ITableData {
  // The stat that gives an attribute its points has the attribute's id plus this number.
  static constexpr std::int32_t statOffset = 1000;

  std::int32_t input_id = 0;
  std::string name;
  std::int32_t type = 0;
  std::int32_t grade1_min = 0;
  std::int32_t grade2_min = 0;
  std::int32_t grade3_min = 0;
  std::int32_t grade4_min = 0;
  float grade1_dmgrate = 0;
  float grade2_dmgrate = 0;
  float grade3_dmgrate = 0;
  float grade4_dmgrate = 0;
  std::int32_t advantage = 0;
  std::int32_t weakness = 0; // id of the element or race against which it is weak
  std::string grade1_ui;
  std::string grade2_ui;
  std::string grade3_ui;
  std::string grade4_ui; // "0": none
  std::string icon;
  void Columns(Cells& cells) override;
};

// A buff of the fields.
struct TableDataWorldBuff : ITableData {
  std::string engName;
  std::string korName;
  std::int32_t needProcess = 0;
  std::int32_t needrecalability = 0;
  std::array<std::int32_t, 10> statusID{}; // 0 for none
  std::string spriteName;
  std::string messageLocalize;
  std::array<std::string, 10> messageValue; // "rate": shown in hundredths
  std::int32_t groupID = 0;
  std::int32_t mapBuff = 0;
  std::string buffDesc; // stays empty
  void Columns(Cells& cells) override;
};

// A buff of an event, which changes the shop.
struct TableDataWorldBuffSpecial : ITableData {
  std::int32_t buffType = 0;
  std::int32_t buffGroup = 0;
  std::string buffName;
  std::string buffIcon;
  std::string buffDesc;
  void Columns(Cells& cells) override;
};

// The strength of an event's buff; the second key is the buff.
struct TableDataWorldBuffEvent : ITableDataTwokey {
  std::int32_t buffValue = 0; // in ten-thousandths
  void Columns(Cells& cells) override;
};

// The item that renews a buff.
struct TableDataBuffContinueDefine : ITableData {
  std::string buffName;
  std::int32_t materialID = 0;
  void Columns(Cells& cells) override;
};

// A mount; those of one group are its grades.
struct TableDataVehicleInfo : ITableData {
  std::int32_t id = 0;
  std::int32_t groupID = 0;
  std::string name;
  std::string spriteName;
  std::string prefabName;
  std::int32_t grade = 0;
  std::int32_t levelLimite = 0;
  std::int32_t unlockLevel = 0;
  std::int32_t unlockItemID = 0;
  std::int32_t unlockItemCount = 0;
  std::int32_t boardingStatusRate = 0;
  std::int32_t unloadStatusRate = 0;
  std::int32_t upgradeItemID = 0;
  std::int32_t upgradeItemCount = 0;
  std::int32_t nextGradeID = 0;
  std::array<std::string, 9> lst_groundStepSoundType; // by kind of ground; the sounds' names without number
  std::int32_t switchOnOff = 0; // 0 hides it from the window
  void Columns(Cells& cells) override;
};

// A mount at a level; the second key is the level.
struct TableDataVehicleStatus : ITableDataTwokey {
  static constexpr int MAX_STATUS_COUNT = 6;
  std::int32_t levelupItemID = 0;
  std::int32_t levelupItemCount = 0;
  float moveSpeed = 0;
  std::array<std::int32_t, 6> statusID{};
  std::array<std::int32_t, 6> statusValue{};
  void Columns(Cells& cells) override;
};
