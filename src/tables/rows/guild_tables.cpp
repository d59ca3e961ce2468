/*
 * Maps the columns of the castle, guild, party bonus and mail tables to the fields of their rows.
 * Most are read straight across, but the daily reward repeats a block of columns for each tier,
 * and the party bonus uses its first cell for several purposes.
 */
#include "tables/rows/guild_tables.h"

void TableDataBaseCastle::Columns(Cells& cells) {
  Keys(cells);
  cells(1, desc, needScore, scoreRewardType, scoreRewardID, scoreRewardCount, scoreRewardmailPath,
        rankRewardGroupID);
  // The icons have columns 8 to 13 to themselves, so the next fields start at 14 however many
  // icons there are.
  cells.Filled(8, 13, lstItemIcon);
  cells(14, occupyGoldBasic, occupyGoldRate, RewardOccupyGoldMailPath, occupyGuildBuffID,
        occupyGuildBuffValue, occupyGuildPoint, rewardGuildPointMailPath, auctionFeesValue,
        minAuctionGuildGold, maxAuctionGuildGold, baseAuctionGuildGold, onoffdisplay);
}

void TableDataBaseCastleBattle::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name, icon, desc, successRewardGold, successRewardExp, successRewardGuildPoint, failRewardGold,
        failRewardExp, failRewardGuildPoint, resultRewardMailPath);
}

void TableDataBaseCastleRankReward::Columns(Cells& cells) {
  // The keys stand in reverse order here: the second in column 0, the first in column 1.
  cells(0, two_key);
  Keys(cells, 1);
  cells(2, rankValueHigh, rankValueLow, rewardItemType, rewardItemID, rewardItemCount);
}

void TableDataGuildDailyReward::Columns(Cells& cells) {
  Keys(cells);
  cells(2, guild_level, guild_maxlevel);
  for (int tier = 0; tier < 4; ++tier) {
    // A tier takes 13 columns: the points needed, then twelve for its rewards. Tier 0 starts at
    // column 4 and tier 1 at 17; tier 3 ends at 55, just before reward_exp.
    cells(4 + 13 * tier, need_point[tier]);
    cells.InTurn(5 + 13 * tier, reward_type[tier], reward_id[tier], reward_value[tier]);
  }
  cells(56, reward_exp);
}

void TableDataPartyBonus::Columns(Cells& cells) {
  // Read as text first, because only the text shows whether the number has a decimal point: "5"
  // also becomes the id, "0.5" does not.
  cells(0, reference_code);
  // This cell is both the row's id and its first penalty. If the penalty is a fraction, the id stays 0.
  if (reference_code.find('.') == std::string::npos) cells(0, reference_id);
  // Column 0 is read once more, now as a penalty. The bonuses are filled from index 1; nothing is
  // read into index 0.
  cells(0, lst_Penalty, lst_PartyBonus[1], lst_PartyBonus[2], lst_PartyBonus[3]);
  cells(13, expSprite, goldSprite);
  cells(15, lst_PenaltyPartyBonus[1], lst_PenaltyPartyBonus[2], lst_PenaltyPartyBonus[3]);
}

void TableDataGuildFlag::Columns(Cells& cells) {
  Keys(cells);
  cells(1, sprite_name, limit_type, limit_value, use_level);
}

void TableDataGuildLevel::Columns(Cells& cells) {
  Keys(cells);
  cells(1, exp, total_exp);
}

void TableDataMailPath::Columns(Cells& cells) {
  Keys(cells);
  cells(1, Description, Content_icon, Category_id, Mail_title, Mail_sub, Revert_Position);
}
