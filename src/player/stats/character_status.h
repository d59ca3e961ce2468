#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date.h"
#include "engine/base/ordered_map.h"
#include "player/account/quick_use_item.h"
#include "player/stats/stat_value.h"

struct BaseEquipItem;
struct CSkillV;
struct CSPACKET_Guild_Battle_Member;
struct CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO;
struct CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO;
struct CSPACKET_SKILLINFO;
struct CSPACKET_STATUS_INFO;
struct Receive_HeroDetailInfo;
struct Receive_Lobby_HeroDetailInfo;

// Fields of a CharacterStatus, which defines how they are copied.
struct HeroFields {
  std::int64_t guid = 0;
  std::int16_t charleader = 0; // 1 for the leader of a team
  std::int32_t ID = 0; // the class
  std::int32_t Level = 0;
  std::int32_t JobStep = 0;
  std::int64_t Exp = 0; // within the level
  std::int64_t NextLevelExp = 0;
  std::int64_t TotalExp = 0;
  std::int32_t TotalPower = 0;

  std::int32_t StatPoint = 0; // not spent yet
  std::vector<StatV> Stats; // the body stats, 101 to 104
  std::vector<StatV> MonsterBookStats;
  std::shared_ptr<std::vector<StatV>> SetAbilitys; // shared with all copies
  OrderedMap<std::int32_t, float> StatusAbility; // every stat that the server sent

  std::int32_t SkillPoint = 0;
  std::int32_t BuySkillPoint = 0;
  std::int32_t TotalSkillPoint = 0;
  std::vector<std::shared_ptr<CSkillV>> Skills;
  // By button, "0" to "4", in the order in which the server sent them.
  OrderedMap<std::string, std::int32_t> SelectSkills;
  std::vector<std::int32_t> SlotLock;

  std::int32_t EquipNum = 0; // number of the worn equipment set
  std::vector<std::shared_ptr<BaseEquipItem>> Equip;
  std::array<std::uint32_t, 4> costume{}; // head, armour, cloak, weapon
  std::array<std::uint8_t, 4> costumeShow{};
  std::vector<QuickUseItemInfo> QuickUseInfo;
  std::int32_t CurrentInvenSize = 0;
  std::int32_t MaxInvenSize = 0;
  std::int32_t MaxStorageSize = 0;

  std::int32_t MFragment = 0; // memory fragments
  std::int32_t LastBaseRegion = 0;
  std::int32_t LastRegion = 0;
  double RegionPosX = 0;
  double RegionPosZ = 0;
  std::int32_t MercConsume = 0;
  DateTime DailyQuestTime;
};

// A hero, as the server last sent him.
struct CharacterStatus : HeroFields {
  CharacterStatus() = default;
  explicit CharacterStatus(std::int32_t characterID) { ID = characterID; }
  explicit CharacterStatus(const CSPACKET_Guild_Battle_Member& fighter);
  explicit CharacterStatus(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO& summary);
  explicit CharacterStatus(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO& hero);
  // A copy has skills and equipment of its own, and no storage size.
  CharacterStatus(const CharacterStatus& other);
  CharacterStatus(CharacterStatus&&) = default;
  CharacterStatus& operator=(const CharacterStatus& other) { return *this = CharacterStatus(other); }
  CharacterStatus& operator=(CharacterStatus&&) = default;

  // These take the data from a message of the server.
  void SetInfo(const Receive_Lobby_HeroDetailInfo& load);
  void SetInfo(const Receive_HeroDetailInfo& load);
  void SetInfo(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO& hero);
  void SetCharacterExpInfo(std::uint64_t totalExp);
  void SetCharacterMonseterBookStat(StatV stat); // adds to the present value
  void SetCharcterAbilitys(const std::vector<CSPACKET_STATUS_INFO>& stats);

  // Instead of the runes of these skills, the hero's record stores the stats that the runes give.
  void SetCharacterSkillList(const std::vector<CSPACKET_SKILLINFO>& skills);
  void SetCharacterSkillItem(const CSPACKET_SKILLINFO& skill);
  std::int32_t GetCharcterStatusAbility(std::int32_t skillID, std::int32_t runeStatusID) const;
  std::shared_ptr<CSkillV> FindSkill(std::int32_t id) const;

  void ClearCharacterEquipList() { Equip.clear(); }
  std::shared_ptr<BaseEquipItem> WornOn(std::int32_t part) const;
  // Returns what others see on each part: the costume if it is shown, or else the equipment.
  std::array<std::uint32_t, 4> GetCurrentCharEquipInfo() const;
  // A slot that doesn't exist is always empty.
  void SetCostume(std::int32_t slot, std::uint32_t id);
  void SetCostumeView(std::int32_t slot, bool show);
  std::uint32_t GetCostume(std::int32_t slot) const;
  bool GetCostumeView(std::int32_t slot) const;
};
