/*
 * Turns the end of a stage into the data of the result window, from either of two sources. The
 * constructors take replies of the game server; those of the four modes that pass through
 * TakeFinish also put the gains into the bag and set the player's gold, level and entries. The
 * SetData overloads take records of the web server and fill only the result. Both compare heroes
 * with their status in SingleDungeonData, so that must still be the status from before the stage.
 */
#include "stage/run/stage_result_info.h"

#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/content/arena.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/story.h"
#include "protocol/content/trial_tower.h"
#include "protocol/content/weekly_trials.h"
#include "protocol/guild/guild_war.h"
#include "stage/arena/pve_data.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/entry_payment.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/web_stage_results.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

using CommonClass::StageResultInfo;

namespace {

// Gains that the replies of all four game modes contain, under different names.
struct Earnings {
  // The constructors fill these by position, and all four have the same type. A wrong order would
  // compile and mix up gold and experience.
  std::uint64_t gold, exp;
  std::uint64_t totalGold, totalExp;
};

// Callers must expect null, and must not keep the pointer after the list of heroes changes.
const CharacterStatus* HeroOf(std::int32_t heroClass) {
  return SingleDungeonData::instance().GetCharacterStatus(heroClass);
}

const CharacterStatus* Leader() {
  return HeroOf(UserInfo::instance().Account().LeaderCharater);
}

std::int32_t SecondsPlayed() {
  return InGameManager::instance ? Truncate<std::int32_t>(InGameManager::instance->GetPlayTime()) : 0;
}

// The hero is listed even without a new level or without `before`; only the gain is then left out.
// Going from level 10 to 12 adds a gain of 2.
void AddHero(StageResultInfo& result, const CharacterStatus* before, const CharacterStatus& after) {
  if (before && after.Level > before->Level)
    result.LevelUpChar.push_back({before->ID, after.Level - before->Level});
  result.LevelUpInfos.push_back(after);
}

void AddGrownHero(StageResultInfo& result, const CharacterStatus* before, std::uint64_t totalExp) {
  if (!before) return;
  // Works on a copy, so the stored hero keeps its old level. The level is derived from the total
  // experience, because the replies passed on here give no level.
  CharacterStatus after = *before;
  after.Level = TableManager::instance->GetExpToLevel(totalExp);
  after.SetCharacterExpInfo(totalExp);
  AddHero(result, before, after);
  // Added together with the entry in LevelUpInfos, so for these replies the same index in both
  // lists means the same hero.
  result.listCharOriginStat.push_back(*before);
}

void AddWealth(SharedItems& rewards, WealthType type, std::uint64_t amount) {
  // A gain of zero would otherwise appear as an empty reward.
  if (amount == 0) return;
  rewards.push_back(
      MakeItem(ProductType::Goods, 0, static_cast<std::int32_t>(type), static_cast<std::int64_t>(amount)));
}

void TakeEntries(StageResultInfo& result, SingleDungeonType type, const auto& info) {
  // Stores the entries for the game mode itself; the lines below copy the same numbers for the
  // window.
  KeepEntries(type, info);
  result.singleDungeonPlayData = {static_cast<std::int32_t>(type), info.nFreePlayCount,
                                  static_cast<std::int32_t>(info.nDungeonTicketItemID),
                                  info.nDungeonTicketItemQty};
}

void TakeFinish(StageResultInfo& result, SingleDungeonType type, const auto& reply, const Earnings& earned) {
  result.Gold = static_cast<std::int64_t>(earned.totalGold);
  // Derived from the reply, not from the player's data: a total of 1500 with 200 earned gives 1300
  // before the stage.
  result.beforeHaveGold = static_cast<std::int64_t>(earned.totalGold - earned.gold);
  result.Exp = static_cast<std::int64_t>(earned.exp);
  result.ClearTime = reply.sInfo.nStageClearTime;
  // Must run while the leader still has the old level, or no gain would be found.
  AddGrownHero(result, Leader(), earned.totalExp);

  SharedItems& rewards = result.lst_reward_item;
  AddWealth(rewards, WealthType::Gold, earned.gold);
  // Gold and experience come first in the list, before the items.
  AddWealth(rewards, WealthType::EXP, earned.exp);
  const SharedItems items = KeepGains(reply.listEquip, reply.listCost, reply.listBooks);
  rewards.insert(rewards.end(), items.begin(), items.end());

  for (const auto& [item, amount] : reply.mailed) {
    // The reply has only ids for mailed prizes. The type is derived from the id, because the name
    // is looked up by both.
    const auto id = static_cast<std::int32_t>(item);
    result.mailed.push_back(GameItem::GetItemName(GameItem::GetItemType_ProductType(id), id));
  }

  UserInfo& user = UserInfo::instance();
  // Sets the new total instead of adding the gain, so the player's gold matches the server's
  // number.
  user.SetGoods(WealthType::Gold, result.Gold);
  CharacterStatus& hero = user.GetCurrentCharacterStatus();
  hero.Level = TableManager::instance->GetExpToLevel(earned.totalExp);
  hero.SetCharacterExpInfo(earned.totalExp);
  TakeEntries(result, type, reply.sInfo);
}

void TakeDuel(StageResultInfo& result, std::int32_t stars, std::int32_t hundredthsDestroyed) {
  result.ClearGrade = stars;
  result.attacker = UserInfo::instance().Account().NickName;
  // Taken from the member selected in the guild war window, so that selection must not change
  // before the result arrives.
  result.defender = UI_GuildWarData::GetClickedMember().nick_name;
  // Integer division drops the fraction: 8750 becomes 87 percent.
  result.destroyed_rate = hundredthsDestroyed / 100;
  result.ClearTime = SecondsPlayed();
}

SharedItems RewardsOf(const WebStageRewards& record) {
  SharedItems rewards;
  for (const auto& item : record.RewardItem) rewards.push_back(MakeItem(item));
  return rewards;
}

void TakeWebResult(StageResultInfo& result, const auto& record) {
  result.Gold = record.Gold;
  // The record has only the new amount. This must therefore run before the player's gold is
  // updated, or both amounts would be equal.
  result.beforeHaveGold = UserInfo::instance().GetGold();
  result.lst_reward_item = RewardsOf(record);
  // Copies all heroes, not just those who played, so its indexes don't match those of
  // LevelUpInfos.
  result.listCharOriginStat = SingleDungeonData::instance().listMyStatusData;
  // SetData may be called on a result that is already filled, and AddHero only appends.
  result.LevelUpChar.clear();
  result.LevelUpInfos.clear();
}

// Copies a result of the story or the tower. These have more fields than other results.
void TakeWebProgress(StageResultInfo& result, const auto& record) {
  TakeWebResult(result, record);
  result.ClearGrade = record.ClearGrade;
  result.Stamina = record.Stamina;
  result.UseStamina = record.UseStamina;
  result.ClearTime = record.ClearTime;
  result.NextStage = record.NextStage;
}

} // namespace

SharedItems KeepGains(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces,
                      const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks,
                      const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books) {
  GameItem& bag = *UserInfo::instance().gameItem;
  for (const auto& stack : stacks) bag.AddInventoryItemData_InsertAmount(MakeItem(stack), true);
  // Only this second call supplies the returned list, in which the stacks are included along with
  // the pieces and books.
  return bag.AddInventoryItemData(pieces, stacks, books);
}

StageResultInfo::StageResultInfo(const Receive_Game_Finish_Grow& reply)
    : ClearGrade(reply.sInfo.nIsStageClearGrade) {
  const auto& info = reply.sInfo;
  TakeFinish(*this, SingleDungeonType::STORY, reply,
             {info.nCharacterRewardGold, info.nCharacterRewardExp, info.nCharacterFinalGold,
              info.nCharacterFinalExp});
  // Follows the leader, who is therefore listed first. Without a partner nothing is added. Only
  // the result shows the partner's growth; the stored status isn't changed here.
  AddGrownHero(*this, SingleDungeonData::instance().FindPartner(), info.nSubCharacterFinalExp);
}

// This reply and the next give no grade, so ClearGrade stays 0.
StageResultInfo::StageResultInfo(const Receive_Game_Finish_Week& reply) {
  const auto& info = reply.sInfo;
  TakeFinish(*this, SingleDungeonType::DAYDUNGEON, reply,
             {info.nAddGold, info.nAddExp, info.nTotalGold, info.nTotalExp});
}

StageResultInfo::StageResultInfo(const Receive_Game_Finish_Endless& reply) {
  const auto& info = reply.sInfo;
  TakeFinish(*this, SingleDungeonType::TRIALTOWER, reply,
             {info.nAddGold, info.nAddExp, info.nTotalGold, info.nTotalExp});
}

StageResultInfo::StageResultInfo(const Receive_Game_Finish_Memory& reply)
    : ClearGrade(reply.sInfo.nStageClearGrade) {
  const auto& info = reply.sInfo;
  TakeFinish(*this, SingleDungeonType::SEALSTONE, reply,
             {info.nCharacterRewardGold, info.nCharacterRewardExp, info.nCharacterFinalGold,
              info.nCharacterFinalExp});
}

// AddScore can be negative. The subtraction is unsigned and wraps, but the cast restores the sign:
// a score of 1180 after 1200 gives -20. `curRankPoint` must still hold the old score here.
StageResultInfo::StageResultInfo(const Receive_Game_Finish_Combat& reply)
    : GradeID(static_cast<std::int32_t>(reply.nCombatGrade)),
      GradeScore(static_cast<std::int32_t>(reply.nCombatScore)),
      AddScore(
          static_cast<std::int32_t>(reply.nCombatScore - static_cast<std::uint64_t>(PVE_Data::curRankPoint))),
      WinCount(static_cast<std::int32_t>(reply.nCombatWinCount)),
      SuccScore(static_cast<std::int32_t>(reply.nCombatSucc)),
      DailyScore(reply.nCombatDailyWinCnt),
      SeasonScore(reply.nCombatSeasonWinCnt),
      DailyCombatReward(PVE_Data::isGetDailyReward),
      SeasonCombatReward(PVE_Data::isGetSeasonReward),
      ClearType(reply.nCombatResult),
      CombatType(static_cast<std::int32_t>(PVE_Data::pve_battleType)) {
  constexpr auto arena = SingleDungeonType::HEROCOMBAT;
  UserInfo& user = UserInfo::instance();
  KeepFreePlays(arena, reply.nFreePlayCount, reply.nFreePlayReset);
  singleDungeonPlayData = {.dungeonType = static_cast<std::int32_t>(arena),
                           .playCount = reply.nFreePlayCount};
  // The reply doesn't contain tickets, so the id comes from the entry rules and the count from the
  // bag. Without rules both keep their defaults.
  const auto* rules = EntryPayment::RulesOf(arena);
  if (!rules) return;
  singleDungeonPlayData.ticketID = rules->ticket_id;
  singleDungeonPlayData.ticketCount =
      user.gameItem->GetItemCount(ProductType::MaterialItem, rules->ticket_id, {.ignoresWorn = false});
}

StageResultInfo::StageResultInfo(const Receive_Guild_War_Battle_Result& reply) {
  TakeDuel(*this, static_cast<std::int32_t>(reply.m_nStar), static_cast<std::int32_t>(reply.m_nDestroy));
  GameItem::Converter_GetItemInfo(reply.m_rewardInfo, lst_reward_item);
}

void StageResultInfo::SetData(const RES_STORY_STAGE_RESULT& record) {
  // Comes first because it empties the lists of heroes, which are filled from the record below.
  TakeWebProgress(*this, record);
  Infos = record.Infos;
  Exp = record.Exp;
  NextExp = record.NextExp;
  IsLevelUp = record.IsLevelUp;
  PlayStage = record.PlayStage;
  CurrentStage = record.CurrentStage;
  PlayStageDic = record.PlayStageDic;
  LevelUpChar = record.LevelUpChar;
  LevelUpInfos = record.LevelUpInfos;
}

void StageResultInfo::SetData(const RES_TRIAL_TOWER_STAGE_RESULT& record) {
  TakeWebProgress(*this, record);
  // Without a leader, Exp and NextExp keep their earlier values and the list of heroes stays
  // empty.
  if (!Leader()) return;
  Exp = NextExp = 0;
  // The tower adds no experience here, so the leader is listed unchanged, without an entry in
  // LevelUpChar.
  LevelUpInfos = {*Leader()};
}

void StageResultInfo::SetData(const RES_DAILY_DUNGEON_RESULT& record) {
  TakeWebResult(*this, record);
  // The experience is found among the rewards, as goods of type EXP. The first match counts, and
  // without one the gain is 0.
  const auto experience = std::ranges::find_if(record.RewardItem, [](const auto& item) {
    return ProductType{item->Type} == ProductType::Goods && WealthType{item->ID} == WealthType::EXP;
  });
  Exp = experience != record.RewardItem.end() ? (*experience)->Value : 0;
  ClearTime = SecondsPlayed();
  // A leader who isn't in the list is passed as null; the hero is then shown without a level gain.
  if (record.Character) AddHero(*this, Leader(), *record.Character);
}

void StageResultInfo::SetData(const RES_SEAL_STONE_STAGE_RESULT& record) {
  TakeWebResult(*this, record);
  Exp = record.Exp;
  ClearGrade = record.ClearGrade;
  NextStage = record.NextStage;
  ClearTime = SecondsPlayed();
  // Unlike the daily dungeon, heroes are listed here only if their earlier status is known.
  if (record.Leader && Leader()) AddHero(*this, Leader(), *record.Leader);
  // The partner is found by the class in the record, not by the partner that is currently chosen.
  if (const auto* partner = record.SubCharacter ? HeroOf(record.SubCharacter->ID) : nullptr)
    AddHero(*this, partner, *record.SubCharacter);
}

void StageResultInfo::SetData(const RES_GUILDWAR_ENEMY_ATTACK_RESULT& record) {
  // The record has no stars, so they come from the running game's score. The InGameManager must
  // still exist, or the result shows 0 stars and 0 seconds.
  TakeDuel(*this, InGameManager::instance ? InGameManager::instance->GetScore() : 0, record.Destroy);
  lst_reward_item = RewardsOf(record);
}

// The last three values come from the caller, not from the record. Gold, rewards and heroes aren't
// touched and keep what they had.
void StageResultInfo::SetData(const RES_HERO_COMBAT_RESULT& record, std::int32_t clearType,
                              std::int32_t combatType, KillCounts killCounts) {
  GradeID = record.GradeID;
  GradeScore = record.GradeScore;
  AddScore = record.AddScore;
  WinCount = record.WinCount;
  SuccScore = record.SuccScore;
  DailyScore = record.DailyScore;
  SeasonScore = record.SeasonScore;
  DailyCombatReward = record.DailyCombatReward;
  SeasonCombatReward = record.SeasonCombatReward;
  IsGradeUp = record.IsGradeUp;
  ClearType = clearType;
  CombatType = combatType;
  dicKillCount = std::move(killCounts);
}
