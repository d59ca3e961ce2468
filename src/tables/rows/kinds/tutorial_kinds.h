/*
 * Numbers tutorial lessons in two separate enums and turns values of the first into table ids.
 * Both cover many of the same subjects under different numbers: POTION is 10 but Potion is 1,
 * while the weapon lessons from 32 on happen to agree. A value must therefore be matched by its
 * meaning, not cast from one enum to the other.
 */
#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

// The lessons, by the last two digits of their tutorial's id.
enum class OutGameTutorial : std::int32_t {
  NONE = -1,
  TALK_SUPPRESS = 0,
  TALK_ASCETICISM = 1,
  TALK_TOWER = 2,
  TALK_MEMORY = 3,
  TALK_PVE = 4,
  SKILL = 5,
  SKILL_TOUCH = 6,
  SKILL_BOOK = 7,
  INVEN = 8,
  RIVIZO = 9,
  POTION = 10,
  POTION_EQUIP = 11,
  STAT = 12,
  QUIST_EQUIP = 13,
  BUFF_EQUIP = 14,
  WEAPON_EQUIP = 15,
  QUEST_CHARGE = 16,
  QUEST_EXIT = 17,
  QUEST_CHARGE_TALK = 18,
  QUEST_GRADE = 19,
  MAKE_ITEM = 20,
  NICKNAME_ATTACH = 21,
  COLLECTIONBOOK = 22,
  GUILD = 23,
  MARKET = 24,
  TOUCH_SUPPRESS = 25,
  TOUCH_ASCETICISM = 26,
  TOUCH_MINE = 27,
  TOUCH_TOWER = 28,
  TOUCH_MEMORY = 29,
  TOUCH_PVE = 30,
  TOUCH_PVP = 31,
  WEAPON_REINFORCE = 32,
  WEAPON_COMBINE = 33,
  WEAPON_ENCHANT = 37,
  SKILL_LEVELUP = 38,
  SKILL_LEVELUP_CLICK = 39,
  EXIT = 97,
  GACHA = 99
};

// Returns the lesson's id in the table of tutorials.
constexpr std::int32_t TutorialIdOf(OutGameTutorial lesson) {
  constexpr std::int32_t ofWindows = 200, exit = 997;
  // The sum gives 299 for GACHA, but EXIT needs its own case, since it would give 297 instead of
  // 997. NONE has no such case and gives 199.
  return lesson == OutGameTutorial::EXIT ? exit : ofWindows + static_cast<std::int32_t>(lesson);
}

// Lessons that quests teach.
NAMED_ENUM(QuestTutorial, std::int32_t, None = 0, Potion = 1, Gacha = 2, Skill = 3, PotionEquip = 4, Stat = 5,
           BuffEquip = 6, QuestEquip = 7, WeaponEquip = 8, Rivizo = 9, Exit = 10, QuestCharge = 11,
           QuestExit = 12, QuestGrade = 13, MakeItem = 14, NickNameAttach = 15, CollectionBook = 16,
           GuildGuide = 17, Market = 18, Suppress = 20, Asceticism = 21, Mine = 22, Tower = 23, Memory = 24,
           Pve = 25, Pvp = 26, Inven = 27, WeaponReinforce = 32, WeaponCombine = 33, WeaponEnchant = 37,
           SkillLevelup = 38)
