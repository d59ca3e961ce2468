#pragma once
#include <cstdint>

// What a mail is, and the box of the mail window that it lies in.
enum class PostType : std::int32_t { Normal, SendMessage, ReceiveMessage, RewardItem, GachaItem };
enum class PostBoxType : std::int32_t {
  Normal,
  ReceivePostBox,
  SendPostBox,
  RewardItem,
  GachaItem,
  PurchaseItem,
};

// The boxes of the mail window, as the server numbers them.
enum class MailBoxType : std::uint8_t { NONE, REWARDBOX, PURCHASEBOX, RECEIVENOTEBOX };

// Why a mail was sent: its row in the table of mail. Only those that are worded in a way of their own.
enum class SystemPostType : std::int32_t {
  NONE,
  REPEAT_DAILY_QUEST,
  REPEAT_WEEKLY_QUEST,
  REPEAT_MONTHLY_QUEST,
  ACHIEVE_QUEST,
  SCROLL_QUEST,
  RECEIVE_NOTE = 10,
  PACKAGE = 12,
  GUILD_WITH_DRAW = 21,
  TUTORIAL_REWORD,
  MISSION_PACKAGE = 35,
  GM = 37,
};
