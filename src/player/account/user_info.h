#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/date.h"
#include "engine/scene/component.h"
#include "player/account/account_record.h"
#include "player/account/hero_goal.h"
#include "player/stats/character_status.h"
#include "tables/rows/kinds/value_info.h"
#include "tables/rows/kinds/wealth_type.h"

template <class T>
class Kind;
class GameItem;
class Status_Buff;
struct AttributeData;
class StatusData;
enum class ItemKind : std::int32_t;
enum class SingleDungeonType : std::int32_t;
struct CSPACKET_CNPKRANK_BASIC;
struct CSPACKET_PK_HISTROY;
struct Receive_Hero_StatWindow_AllInfos;
struct Receive_Skills_Info;
struct RES_GUILDWAR_ENEMY_ATTACK_START;
struct SecretBook;
namespace CommonClass {
struct ItemInfo;
}

// How often a kind of single play has been played, and how often that count has been reset.
struct TicketInfo {
  void Clear() { *this = {}; }

  VInfo PlayCnts;
  VInfo Reset_Count;
};

// Data of the signed-in player, as the server last sent it. Also holds values that one scene leaves for
// another.
class UserInfo : public Component {
 public:
  using Equipment = std::shared_ptr<BaseEquipItem>;
  using Item = std::shared_ptr<CommonClass::ItemInfo>;
  using Hero = std::shared_ptr<CharacterStatus>;
  using Skill = std::shared_ptr<CSkillV>;

  // Created on first use. The object exists in all scenes.
  static UserInfo& instance();
  static void Describe(Kind<UserInfo>&) {}
  UserInfo();
  ~UserInfo() override;
  void OnCreate() override;

  // The account (user_info.cpp).
  bool HasAccount() const { return data != nullptr; }
  RES_INIT& Account(); // created if there is none
  // Clears the account's data at a sign-in, so that the next player doesn't see the last one's currencies.
  void ForgetAccount();
  void SetPacketData(const Receive_Lobby_HeroDetailInfo& load);
  void SetPacketData(const Receive_HeroDetailInfo& load);

  // Currencies (purse.cpp). The first two functions report Change::Purse. A currency that isn't stored here
  // is always 0.
  void SetGoods(WealthType type, std::int64_t amount);
  void AddGoods(WealthType type, std::int64_t change);
  std::int64_t GetGoods(WealthType type) const;
  void SetGoodsPoint(WealthType type, std::int32_t current, std::int32_t total);

  std::int64_t GetGold() const { return GetGoods(WealthType::Gold); }
  std::int64_t GetCrystal() const { return GetGoods(WealthType::Crystal); }
  std::int64_t GetCash() const { return GetGoods(WealthType::Cash); }
  std::int64_t GetMileage() const { return GetGoods(WealthType::Mileage); } // nothing calls this
  std::int64_t GetPkGold() const { return GetGoods(WealthType::PKGold); } // nothing calls this
  std::int64_t GetMinePoint() const { return GetGoods(WealthType::MinePoint); }
  std::int64_t GetGuildGold() const { return GetGoods(WealthType::guild_gold); }
  std::int64_t GetGuildSeal() const { return GetGoods(WealthType::guild_seal); }
  // Nothing calls this.
  std::int64_t GetGuildContribution() const { return GetGoods(WealthType::guild_Contribution); }
  void SetGold(std::int64_t amount) { Account().Gold = amount; }
  void SetCrystal(std::int64_t amount) { Account().Crystal = amount; }
  void AddGold(std::int64_t change) { Add(WealthType::Gold, change); }

  // Counts of single play. The functions with `Dungeon` in their names ignore kinds that have no tickets.
  std::int32_t GetDungeonPlayCount(SingleDungeonType type);
  std::int32_t GetDungeonResetCount(SingleDungeonType type);
  void SetDungeonPlayCount(SingleDungeonType type, std::int32_t plays, std::int32_t resets);
  std::int32_t GetPlayCount(SingleDungeonType type);
  std::int32_t GetResetCount(SingleDungeonType type);
  void SetPlayCount(SingleDungeonType type, std::int32_t plays, std::int32_t resets);

  // The current hero (current_hero.cpp). The first two functions create the hero's record or calculator if
  // there is none.
  CharacterStatus& GetCurrentCharacterStatus();
  StatusData& GetCurrentCharacterStatusData();
  Status_Buff& GetCurrentCharacterBuffStatus();
  void SetPlayerStatusData(const CharacterStatus& hero);
  void SetPlayerStatusData(const Receive_Hero_StatWindow_AllInfos& window);
  void UpdateUnitData(Hero hero) { Character = std::move(hero); }
  std::int32_t GetLevel() const;
  std::int32_t GetJobStep() const { return Character ? std::max(Character->JobStep, 1) : 1; }
  void SetLevel(std::int32_t level); // nothing calls this
  std::int32_t GetStatusPoint(std::int32_t classId) const;
  void UpdateUnitData_StatPoint(std::int32_t points) { GetCurrentCharacterStatus().StatPoint = points; }
  void UpdateUnitData_CurrentSkillPoint(std::int32_t points) {
    GetCurrentCharacterStatus().SkillPoint = points;
  }
  void UpdateUnitData_MaxSkillPoint(std::int32_t points) {
    GetCurrentCharacterStatus().TotalSkillPoint = points;
  }
  void UpdateUnitData_BuySkillPoint(std::int32_t points) {
    GetCurrentCharacterStatus().BuySkillPoint = points;
  }
  void UpdateUnitData_BasicStat(std::int32_t str, std::int32_t dex, std::int32_t intel, std::int32_t vit);
  void UpdateCharacter_BasicStat(std::int32_t str, std::int32_t dex, std::int32_t intel, std::int32_t vit,
                                 bool showPower);
  void UpdateCharacter_MonsterBookStat(std::int32_t id, std::int32_t value);

  void SetBattlePower(float power);
  void SetChangeEquip_OldTotalPower();
  float GetTotalPower(bool serverPower);
  float GetMaxHP(std::int32_t /*characterID*/);

  // The hero's equipment (hero_equipment.cpp).
  void InitUnitData_EquipItem(std::vector<Equipment> worn);
  void InitCharacter_EquipItem(std::int32_t set, std::vector<Equipment> worn);
  // Stores copies of the items.
  void InitCharacter_EquipItem(std::int32_t set, const std::vector<Item>& items);
  void UpdateUnitData_EquipItem_Equip(Equipment item);
  void UpdateUnitData_EquipItem_UnEquip(std::int64_t uniqueId);
  Equipment GetEquipItem_PartsType(std::int32_t part) const;
  std::int32_t GetQuickEquipSlotIndex() const { return Character ? Character->EquipNum : 0; }
  // Returns the elements and race attributes of the worn items, one entry for each item that has one. Windows
  // show the sums in StatusData instead.
  std::vector<AttributeData> GetAttribute();
  // Returns the main stat that an equipment item has at that level.
  static std::optional<StatV> GetItemMainAbility_TableData(std::int32_t itemId, std::int32_t level);
  // Offers the player to put on the first quest reward that is better than what the hero wears.
  static void OnEquipChange(const std::vector<Equipment>& rewards, std::int32_t questId);

  // Update the hero's record after one of the inventory's equipment sets has changed.
  void UpdateUserInfoEquipInfo_Equip(std::int32_t set, const Item& item);
  void UpdateUserInfoEquipInfo_UnEquip(std::int32_t set, ItemKind part);
  void UpdateUserInfoEquipInfo_UnEquip(std::int32_t set, std::int64_t uniqueId);

  // Skills, their sets and their buttons (hero_skills.cpp).
  void InitUnitData_Skill(std::vector<Skill> skills) {
    GetCurrentCharacterStatus().Skills = std::move(skills);
  }
  void InitCharacter_Skill(const std::vector<CSPACKET_SKILLINFO>& skills, bool /*showPower*/);
  void UpdateUnitData_Skill(Skill skill);
  void UpdateCharacter_Skill(const CSPACKET_SKILLINFO& skill, bool showPower);
  void UpdateUnitData_EquipSkillBook(std::int32_t skillId, const SecretBook& book);
  void UpdateUnitData_UnEquipSkillBook(std::int32_t skillId);
  Skill FindEquipSkill(std::int32_t id) const { return Character ? Character->FindSkill(id) : nullptr; }

  void InitCharacter_SelectSkill(const Receive_Skills_Info& skills);
  // If the set doesn't exist, or there are too few skills for it, these log a warning and change nothing.
  void ChangeSkillSet(std::int32_t index);
  void ChangeSkillSet(std::int32_t index, std::span<const std::uint32_t> skills);
  std::span<std::uint32_t> GetSkills(std::int32_t index); // empty if the set doesn't exist
  void InitUnitData_SelectSkill(OrderedMap<std::string, std::int32_t> buttons);
  std::array<std::int32_t, 5> GetCurrentCharacterSkill();
  static std::int32_t GetSkill(const CharacterStatus* hero, std::int32_t button);

  // Mining.
  std::int32_t GetMineLeve() const;
  void SetMineBuffSpeed(float speed) { mineBuffSpeed = speed; }
  float GetMineBuffSpeed() const { return mineBuffSpeed; }

  // The hero's goal: a quest that he follows, or a place. These functions report Change::Goal.
  // The goal is the path if there is one, else the quest.
  void SetAutoPilot_GoTo(const PathGoTo* path, std::int32_t questID);
  void ResetAutoPilot_GoTo(); // drops a place, but no quest
  void SetCurrentQuestID(std::int32_t id);
  // `huntsOn`: the player has sent the hero back to the hunt, although the quest is done. Ends with the goal.
  void SetHuntsOn(bool huntsOn);
  std::int32_t GetCurrentQuestID() const { return goal.quest; }
  bool HuntsOn() const { return goal.huntsOn; }
  bool IsAutoPilot() const { return goal.isPlace || goal.quest > 0; }
  bool IsAutoPilot_GoTo() const { return goal.isPlace; }
  const PathGoTo& GetPathGoTo() const { return goal.place; }

  Ref<GameItem> gameItem;
  // Null from a sign-in until `Account` is called.
  std::shared_ptr<RES_INIT> data = std::make_shared<RES_INIT>();
  Hero Character = std::make_shared<CharacterStatus>();
  std::shared_ptr<StatusData> playerStatusDatas;
  float OldTotalPower = 0;
  std::vector<std::vector<std::uint32_t>> skillSets;
  std::int32_t selectedSkillSetIndex = 0;
  std::vector<TicketInfo> List_TicketInfo; // the first one is for SingleDungeonType 1

  // Left here by one scene or window for another.
  std::shared_ptr<RES_GUILDWAR_ENEMY_ATTACK_START> attack_guild_war_enemy;
  std::string beforeSceneName; // scene to which a window returns
  std::string beforeLobbyName; // the lobby to return to
  std::int32_t partyMemberCount = 0; // when the hero entered the dungeon
  std::vector<CSPACKET_PK_HISTROY> lst_pkHistory; // nothing reads this
  std::vector<CSPACKET_CNPKRANK_BASIC> listpkRank;
  std::string revengeTargetNickName;
  bool exitDungeon = false; // the hero has just left a dungeon
  bool revival = false; // the hero is dead and waits to be revived
  bool isRide = false;

 private:
  void ForgetLastHero();
  void SetGoal(HeroGoal newGoal);
  template <class Load>
  void TakeHeroLoad(const Load& load, std::int64_t pkGold);
  void Keep(WealthType type, std::int64_t amount);
  void Add(WealthType type, std::int64_t change);
  TicketInfo* TicketOf(SingleDungeonType type);
  bool CheckSkillSet(std::int32_t index) const;
  void TakeOff(std::int32_t set, const CommonClass::ItemInfo& item);

  HeroGoal goal;
  float mineBuffSpeed = 0;
};
