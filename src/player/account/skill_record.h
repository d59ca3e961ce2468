#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "tables/rows/kinds/value_info.h"

struct CSkill;
struct CSPACKET_SKILLBOOKITEMINFO;
struct SecretBook;

// A skill that a hero has learnt. A copy shares the book.
struct CSkillV {
  CSkillV() = default;
  CSkillV(std::int32_t id, std::int32_t level, std::vector<VInfo> runes = {})
      : CSkillV(id, level, 0, 0, std::move(runes)) {}
  CSkillV(std::int32_t id, std::int32_t level, std::int32_t typeIndex, std::int32_t unlockLevel,
          std::int64_t bookId = 0)
      : CSkillV(id, level, typeIndex, unlockLevel, {}, bookId) {}
  CSkillV(std::int32_t id, std::int32_t level, std::int32_t typeIndex, std::int32_t unlockLevel,
          std::vector<VInfo> runes, std::int64_t bookId = 0);
  explicit CSkillV(const CSkill& skill); // an id that isn't a number becomes 0

  CSkill ToCSkill() const; // nothing calls this

  std::int32_t ID = 0;
  std::int16_t Lv = 0;
  std::vector<VInfo> Rune; // rune and level; stat and value after CharacterStatus::SetCharacterSkillItem
  std::int16_t TypeIndex = 0; // position among the hero's skills
  std::int16_t UnlockLv = 0;
  std::int64_t SecretBookID = 0; // 0: no book
  bool UnlockedFormItem = false; // unlocked with an item
  std::shared_ptr<SecretBook> BookInfo;
};

// Returns the book in the skill's slot, or null if there is none. If only the book's id is known, looks for
// the book in the bag, and among the books of the other heroes in the player's team.
std::shared_ptr<SecretBook> BookIn(CSkillV& skill);
// Stores the books of the heroes who fight beside the leader. They aren't in his bag.
void StoreTeamsBooks(const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books);
