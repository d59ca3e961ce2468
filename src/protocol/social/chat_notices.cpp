/*
 * Enters the chat server's announcements in the same kind of table as the chat messages. The
 * entries name SM ids alone, because the client sends none of these messages. Each type serves
 * exactly one id, even where several types have the same fields, so a handler can rely on the type
 * alone.
 */
#include "protocol/social/chat_notices.h"

void AddChatNoticeMessages(ChatMessageTable& table) {
  using enum Chat_SM_Protocol;
  table.Add<Receive_ChatSystemGuildMemberConnect>({SM_CHAT_GUILD_MEMBER_CONNECT});
  table.Add<Receive_ChatSystemFriendConnect>({SM_CHAT_FRIEND_CONNECT});
  table.Add<Receive_ChatSystemPunishmentInfo>({SM_CHAT_SYSTEM_PUNISHMENT_INFO});
  table.Add<Receive_MegaPhone>({SM_CHAT_MEGAPHONE});
  table.Add<Receive_Chat_System_Admin_Notice>({SM_CHAT_SYSTEM_ADMIN_NOTICE});
  table.Add<Receive_ChatSystem_GM_Notify>({SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE});
  // The type has no fields of its own; its arrival is the whole notice.
  table.Add<Receive_POST_DEST_SIZE_FULL>({SM_CHAT_SYSTEM_POST_DEST_SIZE_FULL});
  // Equipment and consumable items are announced by different types, as only this one has a
  // quality grade and an attribute.
  table.Add<Receive_ChatSystemGetItem>({SM_CHAT_SYSTEM_GET_ITEM});
  table.Add<Receive_System_Get_Item_Consume>({SM_CHAT_SYSTEM_GET_ITEM_CONSUME});
  table.Add<Receive_System_Get_Roulette_Reward>({SM_CHAT_SYSTEM_GET_ROULETTE_REWARD});
  table.Add<Receive_Roulette>({SM_CHAT_ROULETTE_MSG});
  table.Add<Receive_System_Transcend_Item>({SM_CHAT_SYSTEM_TRANSCEND_ITEM});
  table.Add<Receive_System_Enchant_Item>({SM_CHAT_SYSTEM_ENCHANT_ITEM});
  table.Add<Receive_System_Item_LevelUp>({SM_CHAT_SYSTEM_ITEM_LEVELUP});
  table.Add<Receive_System_Item_Upgrade>({SM_CHAT_SYSTEM_ITEM_UPGRADE});
  table.Add<Receive_System_Jewel_Upgrade>({SM_CHAT_SYSTEM_JEWEL_UPGRADE});
  table.Add<Receive_ChatSystemShareItemInfo>({SM_CHAT_SYSTEM_SHARE_ITEMINFO});
  table.Add<Receive_ChatSystemCharPositionSharing>({SM_CHAT_SYSTEM_CHAR_POSITION_SHARRING});
  table.Add<Receive_ChatSystemGuildWarInfo>({SM_CHAT_SYSTEM_GUILD_WAR_INFO});
  table.Add<Receive_ChatSystemGuildWarUserBattleStart>({SM_CHAT_SYSTEM_GUILD_WAR_USER_BATTLE_START});
  table.Add<Receive_ChatSystemGuildWarUserWinLose>({SM_CHAT_SYSTEM_GUILD_WAR_USER_WIN_LOSE});
  table.Add<Receive_ChatSystemGuildWarRegularReport>({SM_CHAT_SYSTEM_GUILD_WAR_REGULAR_REPORT});
  // This type and the next have GuildWar in their names, but their ids do not. Search for the id
  // when tracing a message, since the names do not match word for word.
  table.Add<Receive_ChatSystemGuildWarPkGuildMemberDeath>({SM_CHAT_SYSTEM_PK_GUILD_MEMBER_DEATH});
  table.Add<Receive_ChatSystemGuildWarPkGuildMemberKill>({SM_CHAT_SYSTEM_PK_GUILD_MEMBER_KILL});
  table.Add<Receive_ChatSystem_Guild_War_NoMatching>({SM_CHAT_SYSTEM_GUILD_WAR_NOMATCHING});
  // Approval, refusal and exile each carry just a guild name, so entering one under another's id
  // would read without any error and show the wrong notice.
  table.Add<Receive_ChatSystem_Guild_Approval_OK>({SM_CHAT_SYSTEM_GUILD_APPROVAL_OK});
  table.Add<Receive_ChatSystem_Guild_Approval_Refuse>({SM_CHAT_SYSTEM_GUILD_APPROVAL_REFUSE});
  table.Add<Receive_ChatSystem_Guild_Member_Exile>({SM_CHAT_SYSTEM_GUILD_MEMBER_EXILE});
  table.Add<Receive_Castle_Auction_Rank_Change>({SM_CHAT_SYSTEM_CASTLE_AUCTION_RANK_CHANGE});
  // The three raid entries cover opening, the last ten minutes and the end. The first two carry a
  // finish time, the last has no fields.
  table.Add<Receive_ChatSystem_GuildRaidOpne>({SM_CHAT_SYSTEM_GUILD_RAID_OPEN});
  table.Add<Receive_ChatSystem_GuildRaidFinishTenMin>({SM_CHAT_SYSTEM_GUILD_RAID_FINISH_AFTER10MIN});
  table.Add<Receive_ChatSystem_GuildRaidFinish>({SM_CHAT_SYSTEM_GUILD_RAID_FINISH});
  table.Add<ReceiveChatSystemGuildHostileSet>({SM_CHAT_SYSTEM_GUILD_HOSTILE_SET});
  table.Add<ReceiveChatSystemFreeBattleKillCount>({SM_CHAT_SYSTEM_FREEBATTLE_KILLCOUNT});
  table.Add<ReceiveChatSystemPKKill>({SM_CHAT_SYSTEM_PK_KILL});
}
