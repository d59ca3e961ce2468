/*
 * Defines the account messages and the records inside them. Each Layout with a body hands the
 * fields to the codec in wire order, so the order and width of these fields are part of the
 * protocol and can't change on one side alone. The CSPACKET structs aren't packets but elements of
 * the lists in the replies.
 */
#pragma once
#include "protocol/wire/packet.h"

// The account itself: push notices, e-mail, linking, withdrawal, attendance, referrers.
void AddAccountMessages(MessageTable& table);

struct Request_Account_Push_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string pushKey;
  std::uint8_t pushAgreement = 0;
  void Layout(Codec& io) override;
};

struct Receive_Account_Push_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t result = 0;
  std::uint8_t nPushAgreement = 0;
  void Layout(Codec& io) override { io(result, nPushAgreement); }
};

struct Request_Account_Push_Agreement : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t pushAgreement = 0;
  void Layout(Codec& io) override { io(pushAgreement); }
};

struct Receive_Account_Push_Agreement : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nPushAgreement = 0;
  void Layout(Codec& io) override { io(nPushAgreement); }
};

struct Request_Account_Email_Register : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string strEmail;
  void Layout(Codec& io) override { io(strEmail); }
};

// Carries an address but no result code, so the reply itself can't name an error.
struct Receive_Account_Email_Register : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string strEmail;
  void Layout(Codec& io) override { io(strEmail); }
};

struct Receive_Account_Guest_Android_Link : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t result = 0;
  void Layout(Codec& io) override { io(result); }
};

// Adds no fields: the message id is the whole request. The outcome comes back in nResult of the
// reply.
struct Request_AccountWithdrawal : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Account_Withdrawal : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nResult = 0;
  void Layout(Codec& io) override { io(nResult); }
};

struct Receive_Login_Attend_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nFirst = 0; // 1 at the first sign-in of the day
  std::uint16_t nAttendNormal = 0; // day of the attendance cycle
  std::uint16_t nAttendContinue = 0; // days in a row
  void Layout(Codec& io) override { io(nFirst, nAttendNormal, nAttendContinue); }
};

struct Request_Supporter_Set : RequestPacket {
  using RequestPacket::RequestPacket;
  std::int32_t inputType = 0;
  std::string input;
  void Layout(Codec& io) override { io(inputType, input); }
};

// Identifies the chosen player by id and nickname. Like the e-mail reply, it has no result code.
struct Receive_Supporter_Set : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nWardUserId = 0;
  std::string strUserNickName;
  void Layout(Codec& io) override { io(nWardUserId, strUserNickName); }
};

struct Request_Supporter_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  // The reply has a start row too, which tells where its part of the list begins. With 16 bits,
  // the highest row is 65535.
  std::uint16_t nStartRow = 0;
  void Layout(Codec& io) override { io(nStartRow); }
};

// One row of the supporter list. Layout isn't virtual here, as the codec knows the element type
// from the vector.
struct CSPACKET_SUPPORTER_INFO_FORCLIENT {
  std::uint64_t nUserID = 0;
  std::uint64_t nPayTotal = 0;
  std::uint32_t nCharacter = 0;
  // 16 bits wide, whereas the level in CSPACKET_REFERRAL_INFO has 32. The two records can't share
  // a layout.
  std::uint16_t nCharLevel = 0;
  std::string strNick;
  void Layout(Codec& io) { io(nUserID, nPayTotal, nCharacter, nCharLevel, strNick); }
};

struct Receive_Supporter_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nWardUserID = 0;
  std::uint32_t nWardCharacter = 0;
  std::uint16_t nWardCharLevel = 0;
  std::string strWardNick;
  std::uint16_t nStartRow = 0;
  std::vector<CSPACKET_SUPPORTER_INFO_FORCLIENT> listinfo;
  void Layout(Codec& io) override {
    // The single ward comes first, then the start row, and the list last.
    io(nWardUserID, nWardCharacter, nWardCharLevel, strWardNick, nStartRow, listinfo);
  }
};

struct Request_Referral_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_REFERRAL_INFO {
  std::string strNick;
  std::uint32_t nCharacter = 0;
  std::uint32_t nCharacterLevel = 0;
  std::uint8_t nIsLogon = 0;
  std::uint64_t nLastLogoffTime = 0;
  std::uint64_t nRegDate = 0;
  bool bIsMyReferral = false;
  void Layout(Codec& io) {
    // The nickname is a fixed field of size 60 here, not a plain string as in the supporter
    // record. Passing it to io with the others would shift what follows, including later elements
    // of the list.
    io.FixedText(strNick, 60);
    io(nCharacter, nCharacterLevel, nIsLogon, nLastLogoffTime, nRegDate, bIsMyReferral);
  }
};

struct Receive_Referral_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The codec handles the element count itself, so there is no count field to keep in step with
  // the vector.
  std::vector<CSPACKET_REFERRAL_INFO> listInfo;
  void Layout(Codec& io) override { io(listInfo); }
};
