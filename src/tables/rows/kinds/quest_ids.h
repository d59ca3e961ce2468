#pragma once
#include <array>
#include <cstdint>

// Quests that have code of their own.
namespace eQuestIdTutorial {
inline constexpr std::int32_t FIRST = 11001, STAT = 11006, QUICK_SLOT_EQUIP = 11008, QUEST_GRADE_UP = 11009,
                              BUY_POTION = 11010, USE_SCROLL_QUEST = 11012, PLACE_STAT_POINT = 11014,
                              EQUIP_POTION = 11017, WEAPON_LEVEL_UP = 11020, WEAPON_COMBINE = 11023,
                              WEAPON_ENCHANT = 11028, ADVANCE_CLASS = 11106, GUEST_LEVEL = 20014,
                              BEIGGNER_BOSS_RAID = 30105, USE_SKILL_THRICE = 30204, USE_SKILL_SPECIAL = 30208,
                              USE_SKILL_DEMON = 30209, USE_SKILL_CHARGE = 30507, RAISE_MOUNT = 31111,
                              UPGRADE_MOUNT = 31123, SUMMON_VEHICLE_HORSE = 90001;
// About buttons that the edition KW lacks. Its server passes these quests without a reward.
inline constexpr std::array missingInKw{USE_SKILL_CHARGE, USE_SKILL_DEMON, PLACE_STAT_POINT};
} // namespace eQuestIdTutorial
