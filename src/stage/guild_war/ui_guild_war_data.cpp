/*
 * Keeps the guild war's data for the window and the battle, and answers questions about members,
 * units, places and attacks. Both sides are shared static data that Initialize fills; most lookups
 * first choose a side, by a flag or by a nickname, and then search its lists. During the war
 * UpdateDuringBattle and UpdateUserScore apply the server's news to them. Pointers and references
 * that the lookups return stay valid only until the lists change.
 */
#include "stage/guild_war/ui_guild_war_data.h"

#include <algorithm>
#include <numeric>

#include "combat/fight_director.h"
#include "core/helpers/ui_server_time.h"
#include "engine/base/unicode.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"

namespace {

// Pads to two digits: 7 becomes "07", while 123 stays as it is.
std::string TwoDigits(std::int32_t level) {
  return fmt::format("{:02}", level);
}

const TableDataBaseMonster* RowOf(std::int32_t unit) {
  return TableManager::instance->tableBaseMonster.GetData(unit);
}

// Reads the name when the hook is called, so the text follows the member clicked last.
const DefineHook rivalName(GuildWarRivalName, [] { return UI_GuildWarData::GetClickedMember().nick_name; });

} // namespace

// A copy, not a pointer, so it outlives a new Initialize. Later changes of the member's score
// don't reach it.
UI_GuildWarData::GuildMember UI_GuildWarData::ClickedMember;

bool UI_GuildWarData::GuildMember::IsMine() const {
  return EqualIgnoringCase(nick_name, UserInfo::instance().Account().NickName);
}

std::string UI_GuildWarData::GuildMember::GetLevelToString() const {
  return TwoDigits(level);
}

// Compares ids instead of pointers, because Deploy creates new objects for the same units.
bool UI_GuildWarData::Mercenary::IsSelected() const {
  const SharedMercenary picked = GetSelectedPreparedMercenary(mercenary_type);
  return picked && picked->id == id;
}

std::string UI_GuildWarData::Mercenary::GetIconPath() const {
  // The hero has no monster row, so he gets a fixed picture.
  if (IsPlayer()) return "UI/prefab/MonsterThumbnail/Icon_Mob_random_character_01";
  const auto* row = RowOf(id);
  return row ? row->image_name : "";
}

std::string UI_GuildWarData::Mercenary::GetDisposeSpritePath() const {
  const auto* row = RowOf(id);
  return row ? row->sprite_name_dispose : "";
}

std::string UI_GuildWarData::Mercenary::GetMonsterName() const {
  if (IsPlayer()) return Text("IDS_GuildWar_Member");
  const auto* row = RowOf(id);
  return row ? Text(row->name_kor) : "";
}

std::string UI_GuildWarData::Mercenary::GetLevelToString() const {
  return IsPlayer() ? "" : TwoDigits(level);
}

std::string UI_GuildWarData::Mercenary::GetLevelNameToString() const {
  return IsPlayer() ? GetMonsterName() : fmt::format("LV.{} {}", GetLevelToString(), GetMonsterName());
}

// The table of strengths has a row for each level, found by adding the level to the unit's
// `status_id`: 1000 and level 5 lead to row 1005. A missing row gives 0.
std::int32_t UI_GuildWarData::Mercenary::GetCombatPower() const {
  const TableManager& tables = *TableManager::instance;
  const auto* unit = tables.tableDataBaseInfoWarUnit.GetData(id);
  const auto* strength = unit ? tables.tableMonsterInfo.GetData(unit->status_id + level) : nullptr;
  return strength ? strength->battlePoint : 0;
}

std::int64_t UI_GuildWarData::Side::CombatPower() const {
  // Sums in 64 bits, as the powers of a whole guild could overflow 32.
  return std::accumulate(
      members.begin(), members.end(), std::int64_t{0},
      [](std::int64_t sum, const GuildMember& member) { return sum + member.combatpower; });
}

std::int32_t UI_GuildWarData::Side::LostStars() const {
  return std::accumulate(members.begin(), members.end(), 0,
                         [](std::int32_t sum, const GuildMember& member) { return sum + member.lose_score; });
}

std::int32_t UI_GuildWarData::Side::LostStars(std::string_view nickName) const {
  const auto suffered = attacks.find(nickName);
  // Only the best attack counts. Attacks with 1, 3 and 2 stars cost the defender 3, not 6. A list
  // is created together with its first attack, so `max` doesn't meet an empty one.
  return suffered == attacks.end() ? 0 : std::ranges::max(suffered->second, {}, &Attack::stars).stars;
}

std::size_t UI_GuildWarData::Side::SufferedAttacks() const {
  return std::accumulate(attacks.begin(), attacks.end(), std::size_t{0},
                         [](std::size_t sum, const auto& entry) { return sum + entry.second.size(); });
}

// Counts to the end during the battle and to the start in other states. The result is negative
// once that time has passed.
std::chrono::milliseconds UI_GuildWarData::GetRemaindTime() {
  return (state == GuildWarState::BATTLE ? end_time : start_time) - UI_ServerTime::UniversalNow();
}

void UI_GuildWarData::UpdateDuringBattle(bool isStart, std::string_view defender) {
  Side* side = SideOf(defender);
  if (!side) return;
  // Removes the name first, so a repeated start message doesn't list the defender twice.
  std::erase(side->fighting, defender);
  if (isStart) side->fighting.emplace_back(defender);
}

// Records an attack and raises the defender's loss if it was better than earlier ones. Names that
// neither guild has are ignored.
void UI_GuildWarData::UpdateUserScore(std::string_view attacker, std::string_view defender,
                                      std::int32_t stars, std::int32_t destroyed) {
  Side* side = SideOf(defender);
  if (!side) return;
  side->attacks[std::string(defender)].push_back({std::string(attacker), stars, destroyed});
  // The result of `find` needs no check, because SideOf has just found the name in this list.
  auto& lost = std::ranges::find(side->members, defender, &GuildMember::nick_name)->lose_score;
  // Must run before `lost` is raised. If a defender has lost 1 star, an attack with 3 adds 2, and
  // a later one with 2 adds nothing. Attacks on the own guild don't count here.
  if (side == &enemies) acquire_star += std::max(0, stars - lost);
  lost = std::max(lost, stars);
}

// Returns the most stars that the attackers can win. A member may attack several times, but each defender can
// lose his stars only once.
std::int32_t UI_GuildWarData::MostStars(const Side& attackers, const Side& defenders) {
  // Ten attackers with two attacks each can make 20 attacks, but against 15 defenders only 15 of
  // them can bring MAX_SCORE.
  const std::size_t attacks = attackers.members.size() * max_battle_count;
  return MAX_SCORE * static_cast<std::int32_t>(std::min(attacks, defenders.members.size()));
}

// Searches the own guild first, so a name that both guilds have leads to the own member. Returns
// null for an unknown name.
UI_GuildWarData::Side* UI_GuildWarData::SideOf(std::string_view nickName) {
  for (Side* side : {&own, &enemies}) {
    if (std::ranges::count(side->members, nickName, &GuildMember::nick_name) > 0) return side;
  }
  return nullptr;
}

const UI_GuildWarData::GuildMember* UI_GuildWarData::GetMember(std::string_view nickName) {
  const Side* side = SideOf(nickName);
  return side ? &*std::ranges::find(side->members, nickName, &GuildMember::nick_name) : nullptr;
}

const std::vector<UI_GuildWarData::Attack>& UI_GuildWarData::GetAttacker(std::string_view defender) {
  // Static, so that a reference to an empty list can be returned for defenders without attacks.
  static const std::vector<Attack> none;
  const Side* side = SideOf(defender);
  // Without a side the iterator is just a placeholder. The next line tests `side` first and
  // doesn't compare it.
  const auto suffered = side ? side->attacks.find(defender) : own.attacks.end();
  return side && suffered != side->attacks.end() ? suffered->second : none;
}

std::int32_t UI_GuildWarData::GetLoseScore(std::string_view nickName) {
  const Side* side = SideOf(nickName);
  return side ? side->LostStars(nickName) : 0;
}

bool UI_GuildWarData::IsDuringBattle(bool enemy, std::string_view nickName) {
  return std::ranges::count(SideOf(enemy).fighting, nickName) > 0;
}

UI_GuildWarData::RankGroup UI_GuildWarData::RankToRankGroup(std::int32_t rank) {
  const auto* most = TableManager::instance->tableDataSystemVariable.GetData("Guild_Battle_User_Max");
  if (!most) return RankGroup::Upper;
  // With a maximum of 50 members the bound is 15: ranks 0 to 14 are Upper, 15 to 29 Middle, and
  // the rest Lower.
  const int third = static_cast<int>(static_cast<float>(most->value) * 0.3f);
  return rank < third ? RankGroup::Upper : rank < 2 * third ? RankGroup::Middle : RankGroup::Lower;
}

void UI_GuildWarData::SetClickedMember(std::string_view nickName) {
  const GuildMember* member = GetMember(nickName);
  // An unknown name clears the selection, so the data of the member clicked before isn't shown.
  ClickedMember = member ? *member : GuildMember();
}

const UI_GuildWarData::Mercenaries& UI_GuildWarData::GetMercenaries(GuildStrengthType type, bool enemy) {
  return SideOf(enemy).dic_mercenary[type];
}

// Useful for generals, whose `location` Deploy sets. Towers and soldiers keep 0 there; their
// places are found with GetLocation.
UI_GuildWarData::SharedMercenary UI_GuildWarData::GetMercenary(GuildStrengthType type, std::int32_t location,
                                                               bool enemy) {
  const Mercenaries& units = GetMercenaries(type, enemy);
  const auto unit = std::ranges::find(units, location, &Mercenary::location);
  return unit != units.end() ? *unit : nullptr;
}

UI_GuildWarData::SharedMercenary UI_GuildWarData::GetMercenaryByID(GuildStrengthType type, std::int32_t id,
                                                                   bool enemy) {
  const Mercenaries& units = GetMercenaries(type, enemy);
  const auto unit = std::ranges::find(units, id, &Mercenary::id);
  return unit != units.end() ? *unit : nullptr;
}

// Returns the tower and its soldier together, or null if the slot has no tower.
const UI_GuildWarData::Location* UI_GuildWarData::GetLocation(std::int32_t location, bool enemy) {
  const auto& places = SideOf(enemy).lst_location;
  const auto place = std::ranges::find(places, location, &Location::location);
  return place != places.end() ? &*place : nullptr;
}
