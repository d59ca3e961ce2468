/*
 * Keeps the player's arena standing in static fields that the arena's code shares. Init takes over
 * a complete reply with standing, rivals and heroes, while SetPVE_Data replaces the standing
 * alone. The choices for the next battle are kept beside it and are handed to the fight through a
 * hook.
 */
#include "stage/arena/pve_data.h"

#include "combat/fight_director.h"
#include "core/helpers/ui_server_time.h"
#include "engine/base/number.h"
#include "player/account/user_info.h"
#include "player/reset_on_sign_in.h"
#include "protocol/content/arena.h"
#include "stage/arena/pve_teams.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"

namespace {

const ResetOnSignIn noFormation([] {
  PVE_Data::control_char_type = 0;
  PVE_Data::player_start_position = {};
});

// The values are read when the hook is called, so the choices have to be made before that.
const DefineHook choices(ArenaChoices, [] {
  return ArenaBattle{PVE_Data::pve_enemy_nick_name, PVE_Data::control_char_type,
                     PVE_Data::player_start_position};
});

} // namespace

PVE_Data::Rivals PVE_Data::listRivals, PVE_Data::listChallengeRivals;

void PVE_Data::Init(const Receive_Basic_Info_Combat& reply) {
  UserInfo& user = UserInfo::instance();
  // Must come before HeroesOf below, which marks the hero of this class as the leader.
  curCharId = control_char_type = user.Account().LeaderCharater;
  listRivals = reply.listRival;
  KeepEntries(SingleDungeonType::HEROCOMBAT, reply.sInfo);
  SetPVE_Data(reply.sInfo);
  SingleDungeonData::instance().listMyStatusData = HeroesOf(reply.sInfo.sCharacterInfo, curCharId);
  curTeamPower = 0;
  // The hero list above keeps each hero of the reply, but the team's power counts only classes
  // that may fight in this edition.
  for (const auto& hero : reply.sInfo.sCharacterInfo) {
    if (FightsInArena(static_cast<std::int64_t>(hero.nCharacter)))
      curTeamPower += static_cast<float>(hero.nBattlePower);
  }
}

void PVE_Data::SetPVE_Data(const CSPACKET_SINGLE_DUNGEON_COMBAT_INFO& info) {
  curTierId = info.nCombatGrade;
  curRankPoint = info.nCombatScore;
  curRank = info.nCombatRank;
  curWinCount = info.nCombatWinCount;
  curWinStreakCount = info.nCombatSucc;
  curBattleRewardCnt = info.nCombatDailyWinCnt;
  curSeasonRewardCnt = info.nCombatSeasonWinCnt;
  isGetDailyReward = info.nCombatDailyReward != 0;
  isGetSeasonReward = info.nCombatSeasonReward != 0;
  curBattleResetCnt = info.nCombatResetCount;
  curChallengeResetCnt = info.nCombatGradeUpResetCount;
  isChallenge = info.nCombatCanUpgrade != 0;
  CombatSeasonRank = info.nCombatSeasonRank;
  // The server sends the seconds that are left. Storing the end as a moment lets SecondsOfSeason
  // count down without another reply: 3600 becomes one hour from now.
  seasonEnd = UI_ServerTime::UniversalNow() + std::chrono::seconds(Convert<std::int32_t>(info.nCombatTime));
}

int PVE_Data::SecondsOfSeason() {
  const auto left = std::chrono::floor<std::chrono::seconds>(seasonEnd - UI_ServerTime::UniversalNow());
  // A started second doesn't count, so 59.9 seconds give 59. After the end the difference is
  // negative and becomes 0.
  return std::max(Convert<int>(left.count()), 0);
}

PVE_Data::Rivals& PVE_Data::RivalsOf(PVE_READY_STATE row) {
  // Any other state, including the zero that pve_battleType starts with, gives the normal row.
  return row == PVE_READY_STATE::PVE_CHALLENGE_TIER_UP ? listChallengeRivals : listRivals;
}

std::vector<CharacterStatus> PVE_Data::GetRivalData(std::uint64_t userIdx) {
  const Rivals& rivals = RivalsOf(pve_battleType);
  const auto rival = std::ranges::find(rivals, userIdx, &Rivals::value_type::nUserIdx);
  return rival != rivals.end() ? HeroesOf(rival->sCharacterInfo, rival->nBaseCharType)
                               : std::vector<CharacterStatus>();
}
