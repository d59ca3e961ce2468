/*
 * Checks the client's tables of stages and its records of finished runs without playing a stage.
 * The fixture writes a known hero, partner and gold balance into singletons. Two tests then fill
 * in a server reply by hand and build a StageResultInfo from it. Building that object also applies
 * a growth reply to the account, so the checks read both the object and the singletons, and a
 * second construction starts from what the first one left.
 */
#include "kit/class_ids.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "practice/player/hero.h"
#include "protocol/content/arena.h"
#include "protocol/content/story.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/arena/pve_data.h"
#include "stage/results/ui_sequence_manager.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_result_info.h"
#include "stage/run/web_stage_results.h"
#include "tables/stage_event_info.h"
#include "tables/stage_event_type.h"
#include "tables/table_manager.h"

namespace {

using CommonClass::StageResultInfo;
using enum WorldMap_SM_Protocol;

constexpr std::int32_t ticket = 56001001;
constexpr std::uint32_t herb = 52001003;

class StageRecords : public WindowGame {
 protected:
  // Gives the replies a base to be measured against: 1000 gold and a level 3 warrior. The archer
  // is named as partner but has no status yet.
  StageRecords() {
    user.Account().LeaderCharater = warrior;
    user.SetGold(1000);
    SingleDungeonData::instance().subCharacter_idx = archer;
    SingleDungeonData::instance().SetCharacterStatus(Hero(warrior, 3));
  }
  static CharacterStatus Hero(std::int32_t heroClass, int level) {
    CharacterStatus hero(heroClass);
    hero.Level = level;
    return hero;
  }
  int Tickets() {
    return user.gameItem->GetItemCount(ProductType::MaterialItem, ticket,
                                       {.ignoresWorn = false, .ignoresLocked = false});
  }

  UserInfo& user = UserInfo::instance();
};

TEST_F(StageRecords, StagesAreFoundByIdRowAndType) {
  const StageEventBaseData& stages = TableManager::instance->stageEventBaseData;
  EXPECT_EQ(stages.GetStageEventData(102).stageIndex, 2);
  // An unknown id yields a record whose stageID is 0, so callers test that field.
  EXPECT_EQ(stages.GetStageEventData(7).stageID, 0);
  EXPECT_EQ(stages.GetStageEventIndex(1)->stageType, E_StageEventType::THEME);
  EXPECT_EQ(stages.GetTypeList(E_StageEventType::PVE).at(0)->stageID, 40000001);
  EXPECT_TRUE(stages.GetTypeList(E_StageEventType::NONE).empty());
  EXPECT_EQ(StageEventBaseData::GetEventType("battle"), E_StageEventType::STORY);
}

TEST_F(StageRecords, AFinishPaysAndTellsWhatWasWon) {
  Receive_Game_Finish_Grow reply(SM_GAME_FINISH_GROW);
  // The reply carries new totals beside the gains: 1000 gold plus the reward of 150 makes the
  // final 1150.
  reply.sInfo = {.nCharacterRewardGold = 150,
                 .nFreePlayCount = 4,
                 .nDungeonTicketItemID = ticket,
                 .nDungeonTicketItemQty = 2,
                 .nCharacterFinalGold = 1150,
                 .nCharacterFinalExp = practice::ExpOfLevel(5),
                 .nSubCharacterFinalExp = practice::ExpOfLevel(2)};
  CSPACKET_EQUIPITEMINFO& piece = reply.listEquip.emplace_back();
  std::tie(piece.uniqueID, piece.itemID, piece.equipType) = std::tuple(7, 11011001, 3);
  reply.listCost = {{herb, 2}};
  reply.mailed = {{11034001, 1}};
  const StageResultInfo alone(reply);
  EXPECT_TRUE(user.gameItem->GetInventoryItem(7));
  EXPECT_EQ(user.gameItem->GetItemCount(ProductType::MaterialItem, herb,
                                        {.ignoresWorn = false, .ignoresLocked = false}),
            2);
  EXPECT_EQ(user.GetLevel(), 5);
  EXPECT_EQ(UI_SequenceManager::GetData(E_Result_Sequence::GOLD, alone, true), 150);
  EXPECT_EQ(user.GetGold(), 1150);
  EXPECT_EQ(user.GetDungeonPlayCount(SingleDungeonType::STORY), 4);
  EXPECT_EQ(Tickets(), 2);
  ASSERT_EQ(alone.LevelUpChar.size(), 1u);
  // Value counts the levels gained, 5 - 3 = 2, while listCharOriginStat keeps the level from
  // before the reply.
  EXPECT_EQ(alone.LevelUpChar[0].Value, 2);
  EXPECT_EQ(alone.listCharOriginStat.at(0).Level, 3);
  EXPECT_EQ(alone.mailed, std::vector<std::string>{GameItem::GetItemName(ProductType::Equip, 11034001)});
  EXPECT_EQ(alone.lst_reward_item.size(), 3u); // no entry if the experience is 0

  // With a status, the partner gets an entry of his own. His final experience is that of level 2,
  // which he already has.
  SingleDungeonData::instance().SetCharacterStatus(Hero(archer, 2));
  // The quantity is a balance and not a gain, so 0 clears the two tickets.
  reply.sInfo.nDungeonTicketItemQty = 0;
  const StageResultInfo withPartner(reply);
  EXPECT_EQ(withPartner.LevelUpInfos.at(1).ID, archer);
  EXPECT_EQ(withPartner.LevelUpChar.size(), 1u);
  EXPECT_EQ(Tickets(), 0);
}

TEST_F(StageRecords, ArenaAndGuildWarTellTheirScores) {
  Receive_Game_Finish_Combat fight(SM_GAME_FINISH_COMBAT);
  fight.nCombatScore = 1020;
  PVE_Data::curRankPoint = 1050;
  // The difference to the stored rank points may be negative: 1020 - 1050 = -30.
  EXPECT_EQ(StageResultInfo(fight).AddScore, -30);
  EXPECT_NE(StageResultInfo(fight).singleDungeonPlayData.ticketID, 0);
  PVE_Data::curRankPoint = 0;

  Receive_Guild_War_Battle_Result duel(WorldMap_SM_Protocol{186088});
  duel.m_nDestroy = 9950;
  // The rate is divided by 100 and cut, not rounded: 9950 gives 99, so 100 stands for complete
  // destruction.
  EXPECT_EQ(StageResultInfo(duel).destroyed_rate, 99);
}

} // namespace
