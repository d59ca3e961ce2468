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

// The guild's war, as its own members see it. The lobby and the duels begin it with `Initialize`; before that
// it is empty.
class UI_GuildWarData : public GuildWarPlaces {
 public:
  enum class RankGroup { Upper, Middle, Lower };
  enum class ResultToAllocate { Success, MissingTower, MissingSoldier, MissingGeneral, MissingPlayer };

  static constexpr std::int32_t NotAllocated = 2147483647; // where a general is who stands nowhere
  static constexpr std::size_t MERCENARY_NUM_PER_TOWER = 1;
  static constexpr std::size_t BATTLEFIELD_NUM_PER_ONE_FRAME = 6;
  static constexpr std::int32_t MAX_SCORE = 3; // stars that a defender can lose

  struct GuildMember {
    bool IsMine() const;
    bool IsDuringBattle() const { return UI_GuildWarData::IsDuringBattle(enemy, nick_name); }
    std::string GetLevelToString() const;

    std::string nick_name;
    std::int32_t combatpower = 0;
    std::int32_t rank = 0; // in his guild, from 0 for the strongest; equals share one
    std::int32_t lose_score = 0; // the most stars that an attack has taken from him
    bool enemy = false;
    std::int32_t level = 0, character = 0;
  };

  // An attack that a member has suffered.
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
    std::int32_t location = 0; // of a general; towers and soldiers stand in a `Location`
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

  // False when the record makes no war, or the player has no part in it; he is told why.
  static bool Initialize(const RES_GuildWarParticipationInfoDataContainer& war, bool selected_friendly_field);
  // The own guild's units and their places. Says what is wrong with them, or "".
  static std::string UpdateMercenaryInfo(const RES_GuildTowerInfoDataContainer& towers);
  static void SetInfo(const RES_GuildWarStatusEntity& status);

  static GuildWarState GetGuildWarState() { return state; }
  // Until the battle begins or ends, by the server's clock; negative once that has passed.
  static std::chrono::milliseconds GetRemaindTime();

  // What the server says of the duels.
  static void UpdateDuringBattle(bool is_start, std::string_view defender);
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
  static std::int32_t GetCurBattleCout() { return cur_battle_count; } // the player's own duels
  static std::int32_t GetMaxBattleCout() { return max_battle_count; }

  // The weakest first.
  static const std::vector<GuildMember>& GetGuildMembers() { return own.members; }
  static const std::vector<GuildMember>& GetOppenentMembers() { return enemies.members; }
  static const GuildMember* GetMember(std::string_view nick_name);
  static const std::vector<Attack>& GetAttacker(std::string_view defender); // in the order of their ends
  static std::int32_t GetLoseScore(std::string_view nick_name);
  static bool IsDuringBattle(bool enemy, std::string_view nick_name);
  static RankGroup RankToRankGroup(std::int32_t rank);

  // Whom the player has chosen to look at, and to attack.
  static void SetClickedMember(std::string_view nick_name);
  static const GuildMember& GetClickedMember() { return ClickedMember; }

  static const Mercenaries& GetMercenaries(GuildStrengthType type, bool enemy);
  static SharedMercenary GetMercenary(GuildStrengthType type, std::int32_t location, bool enemy);
  static SharedMercenary GetMercenaryByID(GuildStrengthType type, std::int32_t id, bool enemy);
  static const Location* GetLocation(std::int32_t location, bool enemy);

  // The placing of the own defence (defence_placing.cpp). A unit is picked, then placed. A soldier's place is
  // his tower's, or that times 100 and his number there.
  static SharedMercenary GetSelectedPreparedMercenary(GuildStrengthType type);
  static bool IsSelectedPareparedMercenary(GuildStrengthType type) {
    return GetSelectedPreparedMercenary(type) != nullptr;
  }
  // Picked a second time, or none, it is put back.
  static void SetSelectedPreparedMercenary(GuildStrengthType type, const SharedMercenary& unit);
  static void AllocateMercenary(GuildStrengthType type, std::int32_t place);
  static void RelieveMercenary(GuildStrengthType type, std::int32_t place);
  static void AutoAllocate();
  static ResultToAllocate CheckSettingComplete();
  // Which unit stands at each place.
  using Places = std::map<std::int32_t, std::int32_t>;
  static Places GetAllocatedTower() { return PlacesOf(&Location::tower); }
  static Places GetAllocatedSoldier() { return PlacesOf(&Location::soldier); }
  static Places GetAllocatedGeneral();
  // Also picks the general who stands there.
  static void SetClickedAlloacatedGeneralIndex(std::int32_t place);
  static std::int32_t GetClickedAllocatedGeneralIndex() { return selected_allocated_general_index; }
  // What the server has taken stays; `ResetAllocation` takes back what was placed since.
  static void KeepAllocation(const std::vector<CSPACKET_Guild_War_Setting>& places);
  static void ResetAllocation();

  static GuildMember ClickedMember; // without a name: nobody
  static inline bool selected_friendly_field = true; // the window opens on the own guild's field
  static inline std::int32_t acquire_star = 0; // won since the window last showed it

 private:
  using Units = std::map<GuildStrengthType, Mercenaries>;
  struct Side {
    std::int64_t CombatPower() const;
    std::int32_t LostStars() const;
    std::int32_t LostStars(std::string_view nick_name) const;
    std::size_t SufferedAttacks() const;

    std::string name, mark;
    std::vector<GuildMember> members;
    std::map<std::string, std::vector<Attack>, std::less<>> attacks; // by whom they struck
    std::vector<std::string> during_the_battle; // who is under attack
    Units dic_mercenary;
    std::vector<Location> lst_location;
  };
  struct Defence;
  using Summaries = std::vector<RES_GuildMemberSummaryEntity>;

  // What the server's records say (guild_war_records.cpp). Each tells what is wrong with them, or "".
  static std::string Read(const RES_GuildWarBattleInfoDataContainer& record, const Summaries& attackers,
                          bool enemy, Side& side);
  static std::string ReadMembers(const Summaries& members, bool enemy, Side& side);
  static std::string Deploy(const std::vector<RES_GuildWarUnitEntity>& units,
                            const std::vector<RES_GuildWarSettingEntity>& places, Side& side);
  static std::string SetDefence(const Defence& defence);
  static void PickAnew(); // of the units that have replaced the former

  static Side& SideOf(bool enemy) { return enemy ? enemies : own; }
  static Side* SideOf(std::string_view nick_name); // none for a stranger
  static std::int32_t MostStars(const Side& attackers, const Side& defenders);
  static Places PlacesOf(SharedMercenary Location::* unit);
  static Location* OwnLocation(std::int32_t place);

  static inline Side own, enemies;
  static inline std::shared_ptr<Defence> saved; // the own one, as the server has it
  static inline std::int32_t cur_battle_count = 0, max_battle_count = 0;
  static inline GuildWarState state = GuildWarState::NONE;
  static inline DateTime start_time, end_time; // universal
  static inline std::map<GuildStrengthType, SharedMercenary> dic_selected_prepared_mercenary;
  static inline std::int32_t selected_allocated_general_index = 0;
};
