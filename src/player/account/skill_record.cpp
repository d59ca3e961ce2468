/*
 * Builds a learnt skill from its parts. Two shorter constructors end here, and level, position and
 * unlock level must fit into 16 bits.
 */
#include "player/account/skill_record.h"

CSkillV::CSkillV(std::int32_t id, std::int32_t level, std::int32_t typeIndex, std::int32_t unlockLevel,
                 std::vector<VInfo> runes, std::int64_t bookId)
    : ID(id),
      Lv(static_cast<std::int16_t>(level)),
      Rune(std::move(runes)),
      TypeIndex(static_cast<std::int16_t>(typeIndex)),
      UnlockLv(static_cast<std::int16_t>(unlockLevel)),
      SecretBookID(bookId) {}
