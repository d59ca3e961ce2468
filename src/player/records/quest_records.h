/*
 * Holds the state of quests in two shapes: entities and their container, which derive from
 * RES_BASEEntity, and results of web commands, which derive from RES_BASE and contain small
 * entries. The results and entities override a virtual Fields method to hand their members to a
 * JsonFields, while QuestData and ScQuestData have a plain one. Numbers and flags have initial
 * values, so a partly filled record is still well defined.
 */
#pragma once
#include <memory>
#include <optional>

#include "engine/base/date.h"
#include "net/web/result_records.h"
#include "player/items/base_items.h"
#include "tables/rows/kinds/value_info.h"

// The name suffices because RES_QUEST_REWARD holds the hero through a shared_ptr, which allows an
// incomplete type.
struct CharacterStatus;

// A quest that the hero is working on.
struct RES_QuestProgressEntity : RES_BASEEntity {
  RES_QuestProgressEntity() = default;
  // Leaves the grade and the resets at 0: (7, 3, true) gives tableId 7, questValue 3, questGrade
  // 0, resetCount 0 and accept true.
  RES_QuestProgressEntity(std::int32_t id, std::int32_t value, bool accepted)
      : RES_QuestProgressEntity(id, value, 0, 0, accepted) {}
  // The first four arguments are all 32-bit integers, so swapped ones compile without an error.
  RES_QuestProgressEntity(std::int32_t id, std::int32_t value, std::int32_t grade, std::int32_t resets,
                          bool accepted)
      : tableId(id), questValue(value), questGrade(grade), resetCount(resets), accept(accepted) {}
  void Fields(JsonFields& io) override;

  // No constructor sets this, so it stays 0 until it is assigned.
  std::int64_t charIdx = 0;
  std::int32_t tableId = 0;
  std::int32_t questValue = 0; // progress
  std::int32_t questGrade = 0;
  std::int32_t resetCount = 0; // how often the player has reset the grade
  bool accept = false;
};

struct RES_QuestDoneEntity : RES_BASEEntity {
  RES_QuestDoneEntity() = default;
  // Being explicit, it keeps a bare number from turning into a finished quest. The grade stays 0.
  explicit RES_QuestDoneEntity(std::int32_t id) : tableId(id) {}
  void Fields(JsonFields& io) override;

  std::int64_t charIdx = 0;
  std::int32_t tableId = 0;
  std::int32_t questGrade = 0;
};

// All quests of the player. The game server only fills the first two lists, which then include scroll quests.
struct RES_QuestInfoDataContainer : RES_BASEEntity {
  void Fields(JsonFields& io) override;

  std::vector<RES_QuestProgressEntity> questList;
  std::vector<RES_QuestDoneEntity> questDoneList;
  std::vector<RES_QuestProgressEntity> repeatQuestList;
  // Bare ids, unlike questDoneList, whose entries also have a grade.
  std::vector<std::int32_t> repeatQuestDoneList;
  std::vector<RES_QuestProgressEntity> achiveQuestList;
  std::vector<std::int32_t> achiveQuestDoneList;
  std::vector<RES_QuestProgressEntity> scrollQuestList;
  DateTime ResetHour;
  DateTime ResetDayOfWeek;
  DateTime ResetDay;
};

// The results of the quests' web commands, and their entries.

struct QuestData {
  void Fields(JsonFields& io);

  std::int32_t ID = 0;
  std::int32_t Value = 0;
  // Starts at 2, whereas questGrade of RES_QuestProgressEntity starts at 0, so a conversion
  // between the two has to copy the grade explicitly.
  std::int32_t Grade = 2; // B
  std::int32_t ResetCnt = 0;
};

struct ScQuestData {
  void Fields(JsonFields& io);

  std::int32_t ID = 0;
  std::int32_t Value = 0;
};

struct RES_QUEST_ACCEPT : RES_BASE {
  void Fields(JsonFields& io) override;

  std::int32_t QuestID = 0;
};

struct RES_QUEST_INFO : RES_BASE {
  void Fields(JsonFields& io) override;

  std::vector<QuestData> QuestList;
  std::vector<std::int32_t> QuestDoneList;
  std::vector<IValueInfo> RepeatQuestList;
  std::vector<std::int32_t> RepeatQuestDoneList;
  std::vector<IValueInfo> AchiveList;
  std::vector<std::int32_t> AchiveDoneList;
  std::vector<ScQuestData> ScrollQuestList;
  DateTime ResetHour;
  DateTime ResetDayOfWeek;
  DateTime ResetDay;
};

struct RES_QUEST_PROGRESS : RES_BASE {
  void Fields(JsonFields& io) override;

  std::int32_t QuestID = 0;
  bool Accepted = false;
};

struct RES_QUEST_GRADE_RESET : RES_BASE {
  void Fields(JsonFields& io) override;

  std::int32_t QuestID = 0;
  std::int32_t QuestGrade = 0;
  std::int32_t ResetCount = 0;
  std::int64_t Gold = 0; // the player's gold after paying
  std::int64_t Crystal = 0;
  std::int64_t Cash = 0;
};

struct RES_QUEST_REWARD : RES_BASE {
  void Fields(JsonFields& io) override;

  std::int32_t QuestID = 0;
  std::int32_t QuestType = 0;
  std::int64_t Gold = 0; // the player's gold after the reward
  std::int64_t Crystal = 0;
  // Null until a hero is assigned.
  std::shared_ptr<CharacterStatus> Character;
  // An unset optional means that there is no list, which differs from a list without entries. The
  // same goes for RewardEquip.
  std::optional<std::vector<BaseItem>> RewardItem;
  std::optional<std::vector<BaseEquipItem>> RewardEquip;
  bool OpenMakeItem = false; // the reward unlocks crafting
};

struct RES_QUEST_SCROLL_CANCEL : RES_BASE {
  void Fields(JsonFields& io) override;

  std::vector<ScQuestData> ScrollQuestList; // remaining scroll quests
};

struct RES_QUEST_SCROLL_USE : RES_BASE {
  void Fields(JsonFields& io) override;

  BaseItem ItemInfo; // the scroll
  ScQuestData ScrollQuestInfo;
};
