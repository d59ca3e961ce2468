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
