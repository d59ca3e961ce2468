/*
 * Prepares arena teams for display and ranking. Records from the server become CharacterStatus
 * objects in HeroesOf, and TeamOf reduces a rival's heroes to the entries of his team. OwnTeam
 * builds the same structure from the player's stored data, so PVE_Data and the hero list have to
 * be filled first. RankTeams then orders such teams, and the last two functions make random teams
 * for tests.
 */
#include "stage/arena/pve_teams.h"

#include "core/settings/edition.h"
#include "engine/base/game_time.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "protocol/hero/hero_records.h"
#include "stage/arena/pve_data.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/kinds/hero_class.h"

namespace {

PVE_ChallengeCharactersData EntryOf(const CharacterStatus& hero) {
  return {.char_id = hero.ID, .char_lv = hero.Level, .char_power = static_cast<float>(hero.TotalPower)};
}

// Returns the entry of the player's own hero. Lists his skills without gaps, even if one of his skill buttons
// is empty.
PVE_ChallengeCharactersData OwnEntryOf(const CharacterStatus& hero) {
  PVE_ChallengeCharactersData entry = EntryOf(hero);
  // Takes at most as many skills as the entry has room for; with fewer, the remaining places keep
  // their default. Skills of buttons 0 and 2 alone land in places 0 and 1.
  std::ranges::copy(hero.SelectSkills | std::views::values | std::views::take(entry.char_skill.size()),
                    entry.char_skill.begin());
  return entry;
}

PVE_ChallengeCharactersData RivalEntryOf(const CharacterStatus& hero) {
  PVE_ChallengeCharactersData entry = EntryOf(hero);
  entry.char_guid = hero.guid;
  // Here each place belongs to the button of the same number, so an empty button isn't closed up
  // as in OwnEntryOf.
  for (int button = 0; button < std::ssize(entry.char_skill); ++button)
    entry.char_skill[button] = UserInfo::GetSkill(&hero, button);
  return entry;
}

} // namespace

bool FightsInArena(std::int64_t heroClass) {
  // The KW edition admits only LONG_SWARD; elsewhere this check lets every class through.
  return !IsKwEdition() || heroClass == static_cast<std::int64_t>(E_CHARACTER::LONG_SWARD);
}

std::vector<CharacterStatus> HeroesOf(std::span<const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO> team,
                                      std::int64_t leader) {
  std::vector<CharacterStatus> heroes;
  for (const auto& hero : team) {
    // A class of 0 marks an empty place and is skipped. The comparison by std::cmp_equal stays
    // correct if one number is signed and the other isn't.
    if (hero.nCharacter != 0) heroes.emplace_back(hero).charleader = std::cmp_equal(hero.nCharacter, leader);
  }
  return heroes;
}

PVE_ChallengeReadyInfo TeamOf(const CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO& rival) {
  PVE_ChallengeReadyInfo team{.user_idx = static_cast<std::int64_t>(rival.nUserIdx),
                              .rank = static_cast<std::int64_t>(rival.nCombatRank),
                              .team_name = rival.wstrNick,
                              .point = static_cast<std::int64_t>(rival.nCombatScore),
                              .isWin = rival.nIsWin == 1};
  for (const CharacterStatus& hero : HeroesOf(rival.sCharacterInfo, rival.nBaseCharType)) {
    // Skipped heroes add neither an entry nor power. If the leader is one of them, leader_id keeps
    // its default.
    if (!FightsInArena(hero.ID)) continue;
    if (hero.charleader) team.leader_id = hero.ID;
    team.char_data.push_back(RivalEntryOf(hero));
    team.team_power += static_cast<float>(hero.TotalPower);
  }
  return team;
}

PVE_ChallengeReadyInfo OwnTeam() {
  UserInfo& user = UserInfo::instance();
  PVE_ChallengeReadyInfo team{.isMyTeam = true,
                              .rank = PVE_Data::curGroupRank,
                              .team_name = user.Account().NickName,
                              .team_power = PVE_Data::curTeamPower,
                              .leader_id = user.Account().LeaderCharater,
                              .point = PVE_Data::curRankPoint};
  using enum E_CHARACTER;
  for (const E_CHARACTER heroClass : {LONG_SWARD, Macho, BOW, SORCERER}) {
    if (!FightsInArena(static_cast<std::int64_t>(heroClass))) continue;
    const CharacterStatus* hero =
        SingleDungeonData::instance().GetCharacterStatus(static_cast<std::int32_t>(heroClass));
    // A class without a hero still gets a blank entry, so the entries keep the order of the list
    // above. TeamOf leaves such heroes out instead.
    team.char_data.push_back(hero ? OwnEntryOf(*hero) : PVE_ChallengeCharactersData());
  }
  return team;
}

// Returns indexes into the teams from lowest to highest and leaves the teams in their places. With
// a ceiling, though, their points are lowered for good: a ceiling of 1000 turns 900, 1200 and 1100
// into 900, 1000 and 1000.
std::vector<std::size_t> RankTeams(std::vector<PVE_ChallengeReadyInfo>& teams,
                                   std::optional<std::int64_t> ceiling, std::string_view ownName) {
  std::vector<std::size_t> order;
  for (PVE_ChallengeReadyInfo& team : teams) {
    if (ceiling) team.point = std::min(team.point, *ceiling);
    order.push_back(order.size());
  }
  std::ranges::stable_sort(order, {}, [&](std::size_t index) {
    const PVE_ChallengeReadyInfo& team = teams[index];
    // At equal points the player's team comes after the others, even if they are stronger; only
    // then does power decide. Teams equal in all three keep their order.
    return std::tuple(team.point, team.team_name == ownName, team.team_power);
  });
  return order;
}

std::vector<PVE_TestTeam> CreateTestRandomCharacter(int first, int count) {
  std::vector<PVE_TestTeam> teams;
  // The names continue from the given number: first 5 and count 3 give Test_5 to Test_7. A count
  // of 0 gives an empty list.
  for (int index = first; index < first + count; ++index) {
    const int classIndex = Random(0, 3);
    CharacterStatus leader(static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD) + 1000 * classIndex);
    leader.Equip = CreateTestEquipParts(classIndex);
    teams.push_back(
        {fmt::format("Test_{}", index), std::move(leader), {Random(1, 10000), Random(1000, 10000), 100}});
  }
  return teams;
}

std::vector<std::shared_ptr<BaseEquipItem>> CreateTestEquipParts(int classIndex) {
  std::vector<std::shared_ptr<BaseEquipItem>> pieces;
  for (const int part : {12010000, 13010000, 14010000, 11010000}) {
    // Each addend fills digits of its own. For class index 2 and draws of 3 and 4, the first piece
    // gets 12010000 + 20000 + 3000 + 4 = 12033004.
    pieces.emplace_back(std::make_shared<BaseEquipItem>())->ItemID =
        part + 10000 * classIndex + 1000 * Random(1, 8) + Random(1, 6);
  }
  return pieces;
}
