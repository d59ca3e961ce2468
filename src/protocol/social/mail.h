/*
 * Defines the packets for listing, reading, deleting, collecting and sending mail. The list brings
 * one record per post, and its nPostIdx is the key that the read, delete and collect requests send
 * back. Fields travel in the order in which Layout names them, and texts have fixed widths that
 * differ from field to field. The number of a box has the same meaning in records and requests.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The player's mail. It has three boxes: 1 rewards, 2 goods, 3 messages.
void AddMailMessages(MessageTable& table);

// Layout alternates between io and FixedText because the texts stand between the numbers on the
// wire. Grouping the numbers into one call would change the format.
struct CSPACKET_POST_INFO {
  std::uint64_t nPostIdx = 0;
  std::string wstrSendernickName;
  std::uint32_t nSenderCharType = 0;
  std::string wstrSenderGuildName;
  std::uint32_t nSenderGuildMark = 0;
  std::uint8_t nPostType = 0; // the box
  std::uint8_t nPostTextIdx = 0; // the sender, as a row of the mail table
  std::string wstrMessage; // the message or its beginning
  std::uint64_t nExpireDateUnix = 0; // seconds since 1970
  std::uint16_t nItemType = 0;
  std::uint32_t nItemID = 0;
  std::uint32_t nItemValue = 0;
  std::uint8_t nPostRead = 0;
  void Layout(Codec& io) {
    io(nPostIdx);
    io.FixedText(wstrSendernickName, 60);
    io(nSenderCharType);
    io.FixedText(wstrSenderGuildName, 50);
    io(nSenderGuildMark, nPostType, nPostTextIdx);
    // The width here is 102, against 402 in CSPACKET_POST_READ_INFO, so a longer message is
    // complete only in the answer to Request_Post_Read.
    io.FixedText(wstrMessage, 102);
    io(nExpireDateUnix, nItemType, nItemID, nItemValue, nPostRead);
  }
};

// The number of posts in a box.
struct CSPACKET_POST_NEW_INFO {
  std::uint8_t nPostType = 0;
  std::uint32_t nPostQty = 0;
  void Layout(Codec& io) { io(nPostType, nPostQty); }
};

struct CSPACKET_POST_READ_INFO {
  std::uint64_t nPostIdx = 0;
  std::string wstrFullMessage;
  void Layout(Codec& io) {
    io(nPostIdx);
    // Has the same width as the text in CSPACKET_POST_SENDMSG_INFO, so a message can be read back
    // at the length at which it was sent.
    io.FixedText(wstrFullMessage, 402);
  }
};

struct CSPACKET_POST_SENDMSG_INFO {
  std::string wstrNickName; // the addressee
  std::string wstrFullMessage;
  std::uint64_t nSendCashAQty = 0; // green rubies sent with it
  void Layout(Codec& io) {
    io.FixedText(wstrNickName, 60);
    io.FixedText(wstrFullMessage, 402);
    io(nSendCashAQty);
  }
};

struct Request_Post_List : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nPostType = 0;
  // Works as an offset for loading a box in steps: the first request sends 0, and after 20 posts
  // have arrived the next one sends 20.
  std::uint32_t nStart = 0; // the number of the box's posts that the client already has
  void Layout(Codec& io) override { io(nPostType, nStart); }
};

struct Receive_Post_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_POST_INFO> listPost;
  std::uint16_t nSize = 0;
  std::vector<CSPACKET_POST_NEW_INFO> lstNewPost;
  // The flags follow the order of the box numbers, so box 1 belongs to nExistReward, box 2 to
  // nExistPaid and box 3 to nExistMessage.
  bool nExistReward = false; // these three say whether the boxes for rewards, goods and messages contain mail
  bool nExistPaid = false;
  bool nExistMessage = false;
  void Layout(Codec& io) override {
    io.List(nCount, listPost);
    io.List(nSize, lstNewPost);
    io(nExistReward, nExistPaid, nExistMessage);
  }
};

struct Request_Post_Read : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nPostIdx = 0;
  void Layout(Codec& io) override { io(nPostIdx); }
};

struct Receive_Post_Read : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_POST_READ_INFO sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

struct Request_Post_Delete : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nPostIdx = 0;
  void Layout(Codec& io) override { io(nPostIdx); }
};

struct Receive_Post_Delete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nPostIdx = 0;
  void Layout(Codec& io) override { io(nPostIdx); }
};

struct Request_Post_Receive : RequestPacket {
  using RequestPacket::RequestPacket;
  // With post_id 0 the box decides what is collected: post_id 0 and post_box_type 2 ask for all
  // mail in the goods box.
  std::uint64_t post_id = 0; // 0: all mails of the box
  std::uint8_t post_box_type = 0;
  void Layout(Codec& io) override { io(post_id, post_box_type); }
};

// One answer covers a single post as well as a whole box, which is why the post ids come as a
// list. What was gained is split by kind into four more lists.
struct Receive_Post_Receive : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool isLevelUp = false;
  std::uint32_t level = 0;
  bool bIsGachaTicket = false;
  std::uint16_t nCountPostIdx = 0;
  std::vector<std::uint64_t> lstPostIdx;
  std::uint16_t reward_count = 0;
  std::vector<CSPACKET_WEALTHINFO> lst_reward_info;
  std::uint16_t equip_count = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> lst_equip_info;
  std::uint16_t costs_count = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> lst_costs_info;
  std::uint16_t skillbook_count = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> lst_skillbook_info;
  void Layout(Codec& io) override {
    io(isLevelUp, level, bIsGachaTicket);
    // Five lists follow one another, each with its own count. Their record types differ, so a list
    // that is moved or left out makes everything after it decode wrongly.
    io.List(nCountPostIdx, lstPostIdx);
    io.List(reward_count, lst_reward_info);
    io.List(equip_count, lst_equip_info);
    io.List(costs_count, lst_costs_info);
    io.List(skillbook_count, lst_skillbook_info);
  }
};

struct Request_Post_Send_Msg : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_POST_SENDMSG_INFO send_msg;
  void Layout(Codec& io) override { io(send_msg); }
};

// Has no body of its own, so it repeats neither the addressee nor the rubies that were sent.
struct Receive_Post_Send_Msg : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};
