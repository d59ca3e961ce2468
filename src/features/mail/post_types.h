#pragma once
#include <cstdint>

// Kind of a mail, and the box that contains it.
enum class PostType : std::int32_t { Normal, SendMessage, ReceiveMessage, RewardItem, GachaItem };
enum class PostBoxType : std::int32_t {
  Normal,
  ReceivePostBox,
  SendPostBox,
  RewardItem,
  GachaItem,
  PurchaseItem,
};

// Boxes of the mail window, by the server's numbers.
enum class MailBoxType : std::uint8_t { NONE, REWARDBOX, PURCHASEBOX, RECEIVENOTEBOX };

// Reason for a mail, which is its row in the table of mail. Lists only reasons that need special texts.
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
  GUILD_NEWS = 38,
};
