#include <gtest/gtest.h>

#include <utility>

#include "protocol/world_messages.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// With empty texts and lists.
constexpr std::pair<WorldMap_CM_Protocol, std::size_t> requests[] = {
    {CM_WORLD_SELECT, 10},
    {CM_HERO_CHARACTER_LIST, 8},
    {CM_CHARACTER_CREATE, 72},
    {CM_ACCOUNT_CHARACTER_SELECT, 12},
    {LOBBY_CM_ACCOUNT_CHECKOUT, 8},
    {CM_ACCOUNT_EMAIL_REGISTER, 12},
    {CM_SUPPORTER_SET, 16},
    {CM_SUPPORTER_INFO, 10},
    {CM_REFERRAL_INFO, 8},
    {CM_INVEN_EQUIP_EQUIP, 18},
    {CM_INVEN_EQUIP_AUTOEQUIP, 81},
    {CM_INVEN_EQUIP_ITEMLOCK, 17},
    {CM_INVEN_ITEM_TRANSCEND_ENCHANT, 24},
    {CM_INVEN_EQUIP_LEVELUP, 18},
    {CM_INVEN_EQUIP_UPGRADE, 36},
    {CM_INVEN_EQUIP_JEWEL_MOUNT, 21},
    {CM_INVEN_EQUIP_JEWEL_UNMOUNT, 17},
    {CM_INVEN_EQUIP_OPTION_CHANGE, 23},
    {CM_INVEN_EQUIP_ENCHANT, 32},
    {CM_INVEN_ITEM_TRANSCEND, 27},
    {CM_INVEN_SKILLBOOK_EQUIPITEM, 20},
    {CM_MAKE_ITEM, 23},
    {CM_INVEN_MEGAPHONE, 13},
    {CM_ITEMBOOK_REGISTER, 26},
    {CM_ITEMBOOK_REGISTER_MULTI, 20},
    {CM_GUILD_INFO_MODIFY, 24},
    {CM_GUILD_INJECTION_UNIT, 18},
    {CM_GUILD_REGIST, 44},
    {CM_GUILD_SEARCH, 68},
    {CM_GUILD_WAR_BATTLE_RESULT, 30},
    {CM_GUILD_DONTATION, 20},
    {CM_GUILD_NAME_CHANGE, 58},
    {CM_GUILD_HOSTILE_SET, 17},
    {CM_GUILD_RAID_OPEN, 13},
    {CM_CASTLE_REWARD, 13},
    {CM_CASTLE_AUCTION_BID, 20},
};

constexpr std::pair<WorldMap_SM_Protocol, std::size_t> replies[] = {
    {SM_SYSTEM_MSG_EQUIPITEMGET, 88},
    {SM_HERO_GUILD_INFO, 71},
    {SM_HERO_GUILD_INFO_FOR_OTHER, 74},
    {SM_INVEN_EQUIP_AUTOEQUIP, 90},
    {SM_INVEN_ITEM_TRANSCEND_ENCHANT, 26},
    {SM_INVEN_EQUIP_UPGRADE, 57},
    {SM_INVEN_EQUIP_OPTION_CHANGE, 81},
    {SM_INVEN_ITEM_TRANSCEND, 88},
    {SM_INVEN_EQUIP_OPTION_UNLOCK, 31},
    {SM_MAKE_ITEM, 22},
    {SM_ITEMBOX_OPEN, 27},
    {SM_INVEN_EQUIP_RESTORE, 79},
    {SM_AWAREHOUSE_ITEM_INFO, 24},
    {SM_RANK_GUILD_EXP_LIST, 154},
    {SM_RANK_GUILD_WAR_LIST, 152},
    {SM_GUILD_INJECTION_UNIT, 62},
    {SM_GUILD_LEVEL_UP_UNIT, 44},
    {SM_GUILD_TOWER_INFO, 44},
    {SM_GUILD_UNLOCK_UNIT, 44},
    {SM_GUILD_WAR_BATTLE_RESULT, 64},
    {SM_GUILD_WAR_CHEATKEY, 28},
    {SM_GUILD_WAR_STATUS, 28},
    {SM_GUILD_WAR_USER_WIN_LOSE, 22},
    {SM_GUILD_MEMBER_ATTENDANCE, 21},
    {SM_GUILD_ATTENDANCE_INFO, 21},
    {SM_GUILD_DONATION, 60},
    {SM_GUILD_NAME_CHANGE, 66},
    {SM_GUILD_RAID_OPEN, 20},
    {SM_GUILD_RAID_RESERVE, 540},
    {SM_CASTLE_INFO, 334},
    {SM_CASTLE_AUCTION_BASIC_INFO, 56},
    {SM_CASTLE_AUCTION_INFO, 38},
    {SM_CASTLE_AUCTION_GIVEUP, 20},
    {SM_CASTLE_OCCUPY_WAR_POINT_CHANGE, 74},
    {SM_CASTLE_OCCUPY_WAR_WINNER_INFO, 62},
    {SM_CASTLE_WAR_APPLICATION_BASIC_INFO, 44},
};

} // namespace

TEST(MessageSizes, AreThoseThatTheServerExpects) {
  for (const auto& [id, size] : requests) {
    SCOPED_TRACE(NameOf(id));
    auto request = WorldMessages().MakeRequest(static_cast<std::uint32_t>(id));
    ASSERT_TRUE(request);
    EXPECT_EQ(Encode(*request).value().size(), size);
  }
  for (const auto& [id, size] : replies) {
    SCOPED_TRACE(NameOf(id));
    auto reply = WorldMessages().MakeReply(static_cast<std::uint32_t>(id));
    ASSERT_TRUE(reply);
    EXPECT_EQ(Encode(*reply).value().size(), size);
  }
}
