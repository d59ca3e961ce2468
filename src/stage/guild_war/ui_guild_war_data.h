#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date.h"
#include "protocol/guild/guild_kinds.h"
#include "protocol/guild/guild_records.h"
#include "protocol/guild/guild_war_state.h"

struct RES_GuildMemberSummaryEntity;
struct RES_GuildTowerInfoDataContainer;
struct RES_GuildWarBattleInfoDataContainer;
struct RES_GuildWarParticipationInfoDataContainer;
struct RES_GuildWarSettingEntity;
struct RES_GuildWarStatusEntity;
struct RES_GuildWarUnitEntity;

// The guild war, as the members of the player's guild see it. The lobby and the duels fill it with
// `Initialize`; before that, it is empty.
class UI_GuildWarData : public GuildWarPlaces {
 public:
  enum class RankGroup { Upper, Middle, Lower };
  enum class ResultToAllocate { Success, MissingTower, MissingSoldier, MissingGeneral, MissingPlayer };

  static constexpr std::int32_t NotAllocated = 2147483647; // `location` of a general who isn't placed
  static constexpr std::size_t MERCENARY_NUM_PER_TOWER = 1;
  static constexpr std::size_t BATTLEFIELD_NUM_PER_ONE_FRAME = 6;
  static constexpr std::int32_t MAX_SCORE = 3; // stars that a defender can lose

  struct GuildMember {
    bool IsMine() const;
    bool IsDuringBattle() const { return UI_GuildWarData::IsDuringBattle(enemy, nick_name); }
    std::string GetLevelToString() const;

    std::string nick_name;
    std::int32_t combatpower = 0;
    std::int32_t rank = 0; // rank in his guild; 0 is the strongest, and equal members share a rank
    std::int32_t lose_score = 0; // the most stars that an attack has taken from him
    bool enemy = false;
    std::int32_t level = 0, character = 0;
  };

  // An attack on a member.
  struct Attack {
    std::string attacker;
    std::int32_t stars = 0;
    std::int32_t destroyed = 0; // in hundredths of a percent
  };

  // A tower, a soldier or a general.
  struct Mercenary {
    bool IsAllocated() const { return location != NotAllocated; }
    bool IsPlayer() const { return id == PlayerID; }
    bool IsSelected() const;
    std::string GetIconPath() const;
    std::string GetDisposeSpritePath() const;
    std::string GetMonsterName() const;
    std::string GetLevelToString() const; // "" for the player
    std::string GetLevelNameToString() const;
    std::int32_t GetCombatPower() const;

    GuildStrengthType mercenary_type{};
    std::int32_t location = 0; // place of a general; those of towers and soldiers are in a `Location`
    std::int32_t id = 0;
    std::int32_t level = 0;
  };
  using SharedMercenary = std::shared_ptr<Mercenary>;
  using Mercenaries = std::vector<SharedMercenary>;

  // A place for a tower with its soldier.
  struct Location {
    std::int32_t location = 0;
    SharedMercenary tower, soldier;
  };

  // Fills this class from the server's record. If the record is wrong, or the player has no part in the war,
  // returns false and shows him the reason.
  static bool Initialize(const RES_GuildWarParticipationInfoDataContainer& war, bool selectedFriendlyField);
  // Updates the units of the player's guild and their places. Returns an error message, or "".
  static std::string UpdateMercenaryInfo(const RES_GuildTowerInfoDataContainer& towers);
  static void SetInfo(const RES_GuildWarStatusEntity& status);

  static GuildWarState GetGuildWarState() { return state; }
  // Returns the time until the battle begins or ends, by the server's clock. Negative if that time is over.
  static std::chrono::milliseconds GetRemaindTime();

  // `UpdateDuringBattle` and `UpdateUserScore` handle the server's messages about duels.
  static void UpdateDuringBattle(bool isStart, std::string_view defender);
  static void UpdateUserScore(std::string_view attacker, std::string_view defender, std::int32_t stars,
                              std::int32_t destroyed);

  static const std::string& GetGuildName() { return own.name; }
  static const std::string& GetOppenentGuildName() { return enemies.name; }
  static const std::string& GetGuildMark() { return own.mark; }
  static const std::string& GetOppenentGuildMark() { return enemies.mark; }
  static std::int64_t GetGuildCombatPower() { return own.CombatPower(); }
  static std::int64_t GetOppenentGuildCombatPower() { return enemies.CombatPower(); }
  static std::int32_t GetGuildTotalScore() { return enemies.LostStars(); }
  static std::int32_t GetOppenentTotalScore() { return own.LostStars(); }
  static std::int32_t GetGuildMaxScore() { return MostStars(own, enemies); }
  static std::int32_t GetOppenentMaxScore() { return MostStars(enemies, own); }
  static std::size_t GetGuildAttackCount() { return enemies.SufferedAttacks(); }
  static std::size_t GetOppenentAttackCount() { return own.SufferedAttacks(); }
  static std::size_t GetGuildAttackMaxCount() { return own.members.size() * max_battle_count; }
  static std::size_t GetOppenentAttackMaxCount() { return enemies.members.size() * max_battle_count; }
  static std::int32_t GetCurBattleCout() { return cur_battle_count; } // duels that the player has fought
  static std::int32_t GetMaxBattleCout() { return max_battle_count; }

  // `GetGuildMembers` and `GetOppenentMembers` return the members of a guild, the weakest first.
  static const std::vector<GuildMember>& GetGuildMembers() { return own.members; }
  static const std::vector<GuildMember>& GetOppenentMembers() { return enemies.members; }
  static const GuildMember* GetMember(std::string_view nickName);
  // Attacks on that member, in the order in which they ended.
  static const std::vector<Attack>& GetAttacker(std::string_view defender);
  static std::int32_t GetLoseScore(std::string_view nickName);
  static bool IsDuringBattle(bool enemy, std::string_view nickName);
  static RankGroup RankToRankGroup(std::int32_t rank);

  // The member whom the player has selected, to look at him or to attack him.
  static void SetClickedMember(std::string_view nickName);
  static const GuildMember& GetClickedMember() { return ClickedMember; }

  static const Mercenaries& GetMercenaries(GuildStrengthType type, bool enemy);
  static SharedMercenary GetMercenary(GuildStrengthType type, std::int32_t location, bool enemy);
  static SharedMercenary GetMercenaryByID(GuildStrengthType type, std::int32_t id, bool enemy);
  static const Location* GetLocation(std::int32_t location, bool enemy);

  // Placing the defence of the player's guild (defence_placing.cpp). The player selects a unit, and then its
  // place. A soldier's place is the number of his tower, or 100 times that number plus the soldier's own
  // number.
  static SharedMercenary GetSelectedPreparedMercenary(GuildStrengthType type);
  static bool IsSelectedPareparedMercenary(GuildStrengthType type) {
    return GetSelectedPreparedMercenary(type) != nullptr;
  }
  // Selects a unit. Clears the selection if the unit is selected already, or null.
  static void SetSelectedPreparedMercenary(GuildStrengthType type, const SharedMercenary& unit);
  static void AllocateMercenary(GuildStrengthType type, std::int32_t place);
  static void RelieveMercenary(GuildStrengthType type, std::int32_t place);
  static void AutoAllocate();
  static ResultToAllocate CheckSettingComplete();
  // Ids of the placed units, by place.
  using Places = std::map<std::int32_t, std::int32_t>;
  static Places GetAllocatedTower() { return PlacesOf(&Location::tower); }
  static Places GetAllocatedSoldier() { return PlacesOf(&Location::soldier); }
  static Places GetAllocatedGeneral();
  // Selects a general's place, and with it the general who stands there.
  static void SetClickedAlloacatedGeneralIndex(std::int32_t place);
  static std::int32_t GetClickedAllocatedGeneralIndex() { return selected_allocated_general_index; }
  // KeepAllocation stores the places that the server has accepted. `ResetAllocation` returns to them.
  static void KeepAllocation(const std::vector<CSPACKET_Guild_War_Setting>& places);
  static void ResetAllocation();

  static GuildMember ClickedMember; // the name is empty if nobody is selected
  // True if the window opens with the field of the player's guild.
  static inline bool selected_friendly_field = true;
  static inline std::int32_t acquire_star = 0; // stars won since the window last showed them

 private:
  using Units = std::map<GuildStrengthType, Mercenaries>;
  struct Side {
    std::int64_t CombatPower() const;
    std::int32_t LostStars() const;
    std::int32_t LostStars(std::string_view nickName) const;
    std::size_t SufferedAttacks() const;

    std::string name, mark;
    std::vector<GuildMember> members;
    std::map<std::string, std::vector<Attack>, std::less<>> attacks; // by the member who was attacked
    std::vector<std::string> fighting; // members who are under attack now
    Units dic_mercenary;
    std::vector<Location> lst_location;
  };
  struct Defence;
  using Summaries = std::vector<RES_GuildMemberSummaryEntity>;

  // `Read` and the next functions read the server's records (guild_war_records.cpp). Each returns an error
  // text, or "".
  static std::string Read(const RES_GuildWarBattleInfoDataContainer& record, const Summaries& attackers,
                          bool enemy, Side& side);
  static std::string ReadMembers(const Summaries& members, bool enemy, Side& side);
  static std::string Deploy(const std::vector<RES_GuildWarUnitEntity>& units,
                            const std::vector<RES_GuildWarSettingEntity>& places, Side& side);
  static std::string SetDefence(const Defence& defence);
  static void PickAnew(); // selects the same units again after new records have replaced them

  static Side& SideOf(bool enemy) { return enemy ? enemies : own; }
  static Side* SideOf(std::string_view nickName); // null if no guild has such a member
  static std::int32_t MostStars(const Side& attackers, const Side& defenders);
  static Places PlacesOf(SharedMercenary Location::* unit);
  static Location* OwnLocation(std::int32_t place);

  static inline Side own, enemies;
  static inline std::shared_ptr<Defence> saved; // defence of the player's guild, as the server has it
  static inline std::int32_t cur_battle_count = 0, max_battle_count = 0;
  static inline GuildWarState state = GuildWarState::NONE;
  static inline DateTime start_time, end_time; // in universal time
  static inline std::map<GuildStrengthType, SharedMercenary> dic_selected_prepared_mercenary;
  static inline std::int32_t selected_allocated_general_index = 0;
};
