#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "tables/rows/kinds/value_info.h"

// Records of the web server whose ids are strings. The client converts them to records with numeric ids.

struct StatInfo {
  std::string ID;
  float value = 0;
};

// A random option of an equipment item.
struct RStatInfo {
  std::string ID;
  float value = 0;
  std::int32_t extra = 0; // slot, from 0
};

// An equipment item.
struct EquipItemInfo {
  EquipItemInfo() = default;
  explicit EquipItemInfo(std::string id, std::string itemID = {}, std::int32_t itemLv = 0,
                         std::int32_t itemExp = 0, std::int32_t equipType = 0)
      : ID(std::move(id)),
        ItemID(std::move(itemID)),
        ItemLevel(itemLv),
        EquipType(equipType),
        ItemExp(itemExp) {}

  std::string ID; // unique
  std::string ItemID; // id in the table
  std::int32_t QualityGrade = 0;
  std::int32_t ItemLevel = 0;
  std::int32_t EquipType = 0;
  std::int32_t ItemExp = 0;
  std::optional<StatInfo> MainAbility;
  float Maxdamage = 0;
  std::vector<StatInfo> Abilitys;
  std::vector<RStatInfo> RandomAbility;
  std::int32_t SetID = 0;
  std::string JobType;
  std::vector<ValueInfo> Jewels;
};

// A skill that a hero has learnt.
struct CSkill {
  CSkill() = default;
  CSkill(std::string id, std::int32_t level, std::vector<ValueInfo> runes = {})
      : ID(std::move(id)), Lv(level), Rune(std::move(runes)) {}

  std::string ID;
  std::int32_t Lv = 0;
  std::vector<ValueInfo> Rune;
};

using StrValueList = VInfoStrList;
