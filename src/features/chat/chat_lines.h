#pragma once
#include <cstdint>
#include <string>

#include "player/social/chat_records.h"

struct Receive_ChatChannel;
struct Receive_ChatGuild;
struct Receive_ChatGuildHistory;
struct Receive_ChatParty;
struct Receive_ChatSystemCharPositionSharing;
struct Receive_ChatSystemGetItem;
struct Receive_ChatSystemGuildWarInfo;
struct Receive_ChatSystemGuildWarRegularReport;
struct Receive_ChatSystemGuildWarUserWinLose;
struct Receive_ChatSystemShareItemInfo;
struct Receive_ChatWhisper;
struct Receive_SystemItemGet;
struct Receive_System_Enchant_Item;
struct Receive_System_Get_Item_Consume;
struct Receive_System_Get_Roulette_Reward;
struct Receive_System_Item_LevelUp;
struct Receive_System_Item_Upgrade;
struct Receive_System_Jewel_Upgrade;
struct Receive_System_Transcend_Item;

// The functions in this file make chat lines from the servers' messages. The text is empty if a table lacks
// something that a message names.

// Lines of players.
SharedChatMessage CreateChatData(const Receive_ChatChannel& said);
SharedChatMessage CreateChatData(const Receive_ChatParty& said);
SharedChatMessage CreateChatData(const Receive_ChatGuild& said);
SharedChatMessage CreateChatData(const Receive_ChatWhisper& said);
SharedChatMessage CreateChatData(const Receive_ChatGuildHistory& said);
SharedChatMessage CreateChatData_System_ShareItemInfo(const Receive_ChatSystemShareItemInfo& shared);
SharedChatMessage CreateChatData_System_CharPosSharing(const Receive_ChatSystemCharPositionSharing& shared);

// Notices. `CreateChatData_SystemNotice` also shows the notice at once, in the way that `alarm` says.
SharedChatMessage CreateChatData_SystemNotice(const std::string& text, e_chat_notice_alarm_type alarm);
SharedChatMessage CreateChatData_GM_Notice(const std::string& text);
SharedChatMessage GuildApprovalOrRefuse(const std::string& text);
SharedChatMessage CreateChatData_System_Connect(e_chat_systemMsg_type whose, const std::string& nickname);

// Items that players have received, and how they have changed them.
SharedChatMessage CreateChatData_System_GetItem(const Receive_ChatSystemGetItem& find);
SharedChatMessage CreateChatData_System_GetItem(const Receive_SystemItemGet& find); // the game server's
SharedChatMessage CreateChatData_System_ConsumeItem(const Receive_System_Get_Item_Consume& find);
SharedChatMessage CreateChatData_System_Roulette_Reward(const Receive_System_Get_Roulette_Reward& win);
SharedChatMessage CreateChatData_System_EnchantItem(const Receive_System_Enchant_Item& change);
SharedChatMessage CreateChatData_System_TranscendItem(const Receive_System_Transcend_Item& change);
SharedChatMessage CreateChatData_System_Jewel_Upgrade(const Receive_System_Jewel_Upgrade& change);
SharedChatMessage CreateChatData_System_Item_Upgrade(const Receive_System_Item_Upgrade& change);
SharedChatMessage CreateChatData_System_Item_LevelUp(const Receive_System_Item_LevelUp& change);

// Guild wars, and bosses that appear. The functions for bosses return null if the region has no boss.
SharedChatMessage CreateChatData_System_Guild(const Receive_ChatSystemGuildWarInfo& war);
SharedChatMessage CreateChatData_System_Guild(const Receive_ChatSystemGuildWarUserWinLose& fight);
SharedChatMessage CreateChatData_System_Guild(const Receive_ChatSystemGuildWarRegularReport& report);
// Says that the region's boss will appear soon.
SharedChatMessage CreateChatData_SystemRandomBoss(std::int32_t region, bool show);
// Says that the region's boss has appeared, and also shows a banner.
SharedChatMessage CreateChatData_SystemRandomBoss_Show(std::int32_t region);

// Shows the line outside the chat, too, in the way that its kind and alarm say.
void ShowNoticeMessage(const ChatMessage& line);
