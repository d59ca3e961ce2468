#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "tables/rows/value_info.h"

struct SecretBook;

// A skill that a hero has learnt.
struct CSkillV {
  std::int32_t ID = 0;
  std::int16_t Lv = 0;
  std::vector<VInfo> Rune;
  std::int16_t TypeIndex = 0; // its place among the others
  std::int16_t UnlockLv = 0;
  std::int64_t SecretBookID = 0; // 0 for none
  bool UnlockedFormItem = false; // with an item
  std::shared_ptr<SecretBook> BookInfo;
};
