// Reads the server's records of the war.
#include <algorithm>

#include "core/events/notices.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_records.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "ui/popups/alerts.h"

namespace {

using enum GuildStrengthType;
using UnitRecords = std::vector<RES_GuildWarUnitEntity>;
using PlaceRecords = std::vector<RES_GuildWarSettingEntity>;

GuildStrengthType KindOf(std::int16_t type) {
  return static_cast<GuildStrengthType>(type);
}

std::size_t CountOf(const PlaceRecords& places, GuildStrengthType kind) {
  return std::ranges::count_if(places, [kind](const auto& place) { return KindOf(place.type) == kind; });
}

} // namespace

// Holds the server's records as they came, not the units built from them. SetDefence can therefore
// build the own side afresh when changes in the window are dropped.
struct UI_GuildWarData::Defence {
  UnitRecords units;
  PlaceRecords places;
};

// Reads both guilds into local sides and moves them into the shared data only after all checks
// have passed. If a check fails, the player sees a message, false is returned, and the data of an
// earlier call stays as it was.
bool UI_GuildWarData::Initialize(const RES_GuildWarParticipationInfoDataContainer& war,
                                 bool friendlyFieldFirst) {
  const auto& ours = war.guildWarBattleInfoDataContainer;
  const auto& theirs = war.opponetGuildWarBattleInfoDataContainer;
  const auto player = GuildData::GetMyEntity();
  const auto& members = ours.guildMemberSummaryList;
  // Without a player entity the search runs with index 0. Its result isn't used then, because the
  // next test looks at `player` first.
  const auto me =
      std::ranges::find(members, player ? player->userIdx : 0, &RES_GuildMemberSummaryEntity::userIdx);
  if (!player || me == members.end()) {
    ShowTooltipText("IDS_Guild_WarFail");
    return false;
  }

  Side us, them;
  // The attacks that a guild has suffered are noted with the members of the other guild, so each
  // side is read together with the opponent's list.
  std::string fault = Read(ours, theirs.guildMemberSummaryList, false, us);
  if (fault.empty()) fault = Read(theirs, members, true, them);
  const auto& places = theirs.guildWarSettingList;
  // Only the enemy's defence is counted here. The own one may be incomplete, as long as Deploy
  // finds a soldier for each tower in it. The number of generals is reported but not checked.
  const std::size_t towers = CountOf(places, Tower), soldiers = CountOf(places, Soldier);
  if (fault.empty() && (towers != TOWER_NUM || soldiers != TOWER_NUM))
    fault = fmt::format("TowerNum : {}, MercenaryNum : {}, GeneralNum : {}", towers, soldiers,
                        CountOf(places, General));
  if (!fault.empty()) {
    CommonMethod::CreateEventOpenTooltip(fault);
    return false;
  }
  saved = std::make_shared<Defence>(ours.guildWarUnitList, ours.guildWarSettingList);
  own = std::move(us);
  enemies = std::move(them);
  // Must follow the move into `own`, because the picked units are looked up there.
  PickAnew();
  selected_friendly_field = friendlyFieldFirst;
  cur_battle_count = me->fightCount;
  max_battle_count = ours.maxBattleCnt;
  state = war.guildWarState;
  start_time = war.guildWarMatchingInfoEntity.startDate;
  end_time = war.guildWarMatchingInfoEntity.endDate;
  return true;
}

// Collects the attacks before it reads the members, since ReadMembers takes each member's lost
// stars from `side.attacks`. Returns an empty string on success, otherwise the fault.
std::string UI_GuildWarData::Read(const RES_GuildWarBattleInfoDataContainer& record,
                                  const Summaries& attackers, bool enemy, Side& side) {
  side.name = record.guildInfoSummaryEntity.name;
  side.mark = GuildData::GetGuildMark(record.guildInfoSummaryEntity.markId);
  for (const auto& attacker : attackers) {
    // Without a first target the member is skipped altogether, so a second attack counts only
    // after a first.
    if (attacker.attack1Nick.empty()) continue;
    side.attacks[attacker.attack1Nick].push_back(
        {attacker.nickName, attacker.attack1Star, attacker.attack1Destroy});
    if (attacker.attack2Nick.empty()) continue;
    side.attacks[attacker.attack2Nick].push_back(
        {attacker.nickName, attacker.attack2Star, attacker.attack2Destroy});
  }
  if (std::string fault = ReadMembers(record.guildMemberSummaryList, enemy, side); !fault.empty())
    return fault;
  return Deploy(record.guildWarUnitList, record.guildWarSettingList, side);
}

std::string UI_GuildWarData::ReadMembers(const Summaries& members, bool enemy, Side& side) {
  for (const auto& member : members) {
    // Members are found by nickname everywhere, so a name that occurs twice in a guild would make
    // scores and lookups ambiguous.
    if (std::ranges::count(side.members, member.nickName, &GuildMember::nick_name) > 0)
      return fmt::format("The list of members has {} twice", member.nickName);
    // The rank is the number of members with more power, so equals share a rank. Powers of 900,
    // 700, 700 and 500 give the ranks 0, 1, 1 and 3.
    const auto stronger = std::ranges::count_if(
        members, [&](const auto& other) { return other.battlePower > member.battlePower; });
    side.members.push_back({.nick_name = member.nickName,
                            .combatpower = member.battlePower,
                            .rank = static_cast<std::int32_t>(stronger),
                            .lose_score = side.LostStars(member.nickName),
                            .enemy = enemy,
                            .level = member.charLevel,
                            .character = member.charType});
    if (member.isDefence == 1) side.fighting.push_back(member.nickName);
  }
  // Puts the weakest member first. Members of equal rank stay in the server's order.
  std::ranges::stable_sort(side.members, std::greater(), &GuildMember::rank);
  return {};
}

// Builds the units, then places towers, soldiers and generals in separate passes, because a
// soldier needs the location that his tower creates and the server's list may have any order. On a
// fault the side stays half filled, so callers pass a temporary one.
std::string UI_GuildWarData::Deploy(const UnitRecords& units, const PlaceRecords& places, Side& side) {
  const auto unitOf = [&side](GuildStrengthType kind, std::int32_t id) -> SharedMercenary {
    const auto unit = std::ranges::find(side.dic_mercenary[kind], id, &Mercenary::id);
    return unit != side.dic_mercenary[kind].end() ? *unit : nullptr;
  };
  const auto add = [&side](GuildStrengthType kind, std::int32_t id, std::int32_t level) {
    side.dic_mercenary[kind].push_back(
        std::make_shared<Mercenary>(kind, kind == General ? NotAllocated : 0, id, level));
  };
  // The hero has no unit record. Listing him as a general of level 0 lets a place record with
  // PlayerID find him like the others.
  add(General, PlayerID, 0);
  for (const auto& unit : units) {
    // Units of level 0 or below are left out. A place that names one is then reported as a fault.
    if (unit.warUnitLevel > 0) add(KindOf(unit.warUnitType), unit.warUnitId, unit.warUnitLevel);
  }

  for (const auto& place : places) {
    if (KindOf(place.type) != Tower) continue;
    const SharedMercenary tower = unitOf(Tower, place.id);
    if (!tower) return fmt::format("The guild has no tower {}", place.id);
    // Two towers in one slot give two locations, but the search for soldiers reaches just the
    // first. The defence is then refused, for a second soldier or for a missing one.
    side.lst_location.push_back({place.slot, tower, nullptr});
  }
  for (const auto& place : places) {
    if (KindOf(place.type) != Soldier) continue;
    const SharedMercenary soldier = unitOf(Soldier, place.id);
    if (!soldier) return fmt::format("The guild has no soldier {}", place.id);
    const auto location = std::ranges::find(side.lst_location, place.slot, &Location::location);
    if (location == side.lst_location.end()) return fmt::format("Place {} has no tower", place.slot);
    if (location->soldier) return fmt::format("Place {} has two soldiers", place.slot);
    location->soldier = soldier;
  }
  for (const Location& location : side.lst_location) {
    if (!location.soldier) return fmt::format("Place {} has no soldier", location.location);
  }
  for (const auto& place : places) {
    if (KindOf(place.type) != General) continue;
    const SharedMercenary general = unitOf(General, place.id);
    if (!general) return fmt::format("The guild has no general {}", place.id);
    // Generals without a place record keep NotAllocated.
    general->location = place.slot;
  }
  return {};
}

// Takes over a defence that the server has sent. `saved` changes only if the records could be
// deployed, so ResetAllocation doesn't return to a refused defence.
std::string UI_GuildWarData::UpdateMercenaryInfo(const RES_GuildTowerInfoDataContainer& towers) {
  if (CountOf(towers.guildWarSettingList, Tower) != TOWER_NUM) return "The defence lacks towers";
  if (CountOf(towers.guildWarSettingList, Soldier) != TOWER_NUM) return "The defence lacks soldiers";
  const auto told = std::make_shared<Defence>(towers.guildWarUnitList, towers.guildWarSettingList);
  std::string fault = SetDefence(*told);
  if (fault.empty()) saved = told;
  return fault;
}

// Replaces just the units and locations of the own side. Its name, members and attacks stay, and
// on a fault nothing changes.
std::string UI_GuildWarData::SetDefence(const Defence& defence) {
  Side side;
  if (std::string fault = Deploy(defence.units, defence.places, side); !fault.empty()) return fault;
  own.dic_mercenary = std::move(side.dic_mercenary);
  own.lst_location = std::move(side.lst_location);
  PickAnew();
  return {};
}

// Deploy creates new unit objects, so the picks would still point to the old ones. Each is looked
// up again by its id and becomes null if the guild no longer has that unit.
void UI_GuildWarData::PickAnew() {
  for (auto& [kind, picked] : dic_selected_prepared_mercenary) {
    if (picked) picked = GetMercenaryByID(kind, picked->id, false);
  }
}

// Makes the given places the ones to which ResetAllocation returns. The saved units stay, since an
// allocation only moves them.
void UI_GuildWarData::KeepAllocation(const std::vector<CSPACKET_Guild_War_Setting>& places) {
  if (saved) saved->places = PlaceRecords(places.begin(), places.end());
}

void UI_GuildWarData::ResetAllocation() {
  if (saved) SetDefence(*saved);
}

// Refreshes the phase and its times without touching the sides. GetRemaindTime counts by these
// values.
void UI_GuildWarData::SetInfo(const RES_GuildWarStatusEntity& status) {
  state = status.guildWarState;
  start_time = status.startDate;
  end_time = status.endDate;
}
