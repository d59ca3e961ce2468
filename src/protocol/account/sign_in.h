/*
 * Declares the packets exchanged during sign-in; where a packet has fields of its own, its Layout
 * hands them to the Codec in wire order. Some answers supply values for a later request: the unity
 * login returns a userID of the kind that Request_Account_login_UserID sends, and the world list
 * holds the nWorldID that Request_World_select names. Client and server must agree on order and
 * widths, so a change to a Layout changes the protocol.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// From the first connection to the chosen hero: versions, captcha, account, worlds, the waiting queue,
// characters.
void AddSignInMessages(MessageTable& table);

struct Receive_ServerReady : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Request_Client_Version_Check : RequestPacket {
  using RequestPacket::RequestPacket;
  std::int32_t nVersion1 = 0;
  std::int32_t nVersion2 = 0;
  std::int32_t nVersion3 = 0;
  std::int32_t nVersion4 = 0;
  void Layout(Codec& io) override { io(nVersion1, nVersion2, nVersion3, nVersion4); }
};

struct Receive_Client_Version_Check : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Values to compare with nResult. Being static, they are no part of a packet, and Layout does
  // not pass them on.
  static constexpr std::uint16_t wrongVersion = 1850, underMaintenance = 1851; // results that end the sign-in
  std::int32_t nVersion1 = 0;
  std::int32_t nVersion2 = 0;
  std::int32_t nVersion3 = 0;
  std::int32_t nVersion4 = 0;
  std::uint16_t nResult = 0;
  bool bIsBlockIP = false;
  void Layout(Codec& io) override { io(nVersion1, nVersion2, nVersion3, nVersion4, nResult, bIsBlockIP); }
};

struct Request_Captcha_Key : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Captcha_Key : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string captchaKey;
  void Layout(Codec& io) override { io(captchaKey); }
};

struct Request_Captcha_UserInput : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string userInput;
  void Layout(Codec& io) override { io(userInput); }
};

struct Receive_Captcha_UserInput : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Success is result == 0. This is a count and not an error code: a 2 means two wrong answers.
  std::uint16_t result = 0; // 0 when right, else how many answers were wrong
  void Layout(Codec& io) override { io(result); }
};

struct Request_Account_Login_QuickSDK : RequestPacket {
  using RequestPacket::RequestPacket;
  std::int32_t channelCode = 0;
  // A string here, whereas the userID of Request_Account_login_UserID and of
  // Receive_Account_login_unity is a 64-bit number.
  std::string userID;
  std::string token;
  std::int32_t productKey = 0;
  void Layout(Codec& io) override;
};

struct Request_Account_login_unity : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string accountName;
  std::uint64_t tokenKey = 0; // a new random number for each sign-in
  void Layout(Codec& io) override { io(accountName, tokenKey); }
};

struct Request_Account_login_UserID : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t userID = 0;
  std::uint64_t tokenKey = 0;
  // The user comes before the token here, but Receive_Account_login_unity has its token first.
  // Both fields have the same type, so the compiler will not notice if they are swapped.
  void Layout(Codec& io) override { io(userID, tokenKey); }
};

struct Receive_Account_login_unity : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t tokenID = 0;
  std::uint64_t userID = 0;
  bool referralInputAvailable = false;
  void Layout(Codec& io) override;
};

struct CSPACKET_WORLD_INFO {
  std::uint16_t nWorldID = 0;
  std::uint16_t nRealWorldID = 0;
  std::string wstrWorldName;
  std::uint8_t nEventTab = 0;
  std::uint8_t nWorldStatus = 0;
  std::uint16_t nCountry = 0;
  void Layout(Codec& io) { io(nWorldID, nRealWorldID, wstrWorldName, nEventTab, nWorldStatus, nCountry); }
};

struct Receive_World_infos : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nLastWorldId = 0;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_WORLD_INFO> listWorlds;
  std::uint8_t nPushAgreement = 0;
  std::uint8_t nExistWithdrawal = 0; // not 0 when signing in cancelled the account's withdrawal
  // The count and its vector form one step, and nCount, with 16 bits, can express at most 65535
  // worlds. The two bytes after the list have no fixed position, since it depends on how many
  // worlds there are and on the length of their names.
  void Layout(Codec& io) override {
    io(nLastWorldId);
    io.List(nCount, listWorlds);
    io(nPushAgreement, nExistWithdrawal);
  }
};

struct Request_World_select : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t nWorldID = 0;
  void Layout(Codec& io) override { io(nWorldID); }
};

struct Receive_Waitqueue_info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Both sequences are unsigned, so compare them before taking a difference: 5 - 7 would give
  // 4294967294 and not -2.
  std::uint32_t nCurrentSequence = 0;
  std::uint32_t nMySequence = 0;
  void Layout(Codec& io) override { io(nCurrentSequence, nMySequence); }
};

// Tells the client to connect to the servers of its world.
struct Receive_World_Connect_info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t cookie = 0;
  std::uint64_t accountIdx = 0;
  std::uint64_t tokenId = 0;
  // SOCKADDR_INET is the Windows union for IPv4 and IPv6 addresses. Look at si_family before using
  // its Ipv4 or Ipv6 member.
  SOCKADDR_INET worldAddress;
  SOCKADDR_INET chatAddress;
  std::uint64_t userId = 0;
  std::uint8_t worldType = 0;
  void Layout(Codec& io) override;
};

struct CSPACKET_CHARACTERLIST_CHARINFO {
  std::uint32_t characterType = 0;
  std::uint64_t characterExp = 0;
  std::uint8_t characterJobStep = 0;
  std::uint32_t characterBattlePower = 0;
  void Layout(Codec& io) { io(characterType, characterExp, characterJobStep, characterBattlePower); }
};

struct Receive_Account_Character_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Only 8 bits wide, so this list can hold at most 255 characters.
  std::uint8_t count = 0;
  std::vector<CSPACKET_CHARACTERLIST_CHARINFO> info;
  std::uint32_t lastCharType = 0;
  std::string nickName;
  void Layout(Codec& io) override {
    io.List(count, info);
    io(lastCharType, nickName);
  }
};

struct Request_CharacterList : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_CharacterList : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Holds the same records as Receive_Account_Character_List, but this packet has neither a count
  // field nor the last character played.
  std::vector<CSPACKET_CHARACTERLIST_CHARINFO> lst_info;
  std::string nickName;
  void Layout(Codec& io) override;
};

struct CSPACKET_CHARACTER_MAKE_INFO {
  std::uint32_t nCharacter = 0;
  std::string wstrNickName;
  std::uint64_t nReferralCode = 0;
  void Layout(Codec& io) {
    io(nCharacter);
    // The name goes through FixedText with a size of 60, not as an ordinary string, so both sides
    // must use the same size.
    io.FixedText(wstrNickName, 60);
    // The referral code belongs to the layout in KW mode alone. In another mode it is skipped,
    // whatever its value, so both sides must run in the same mode or they disagree on where the
    // packet ends.
    if (io.servermode == e_Server_Mode::KW) io(nReferralCode);
  }
};

struct Request_Character_create : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_CHARACTER_MAKE_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_Character_create : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Request_Account_Character_Select : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nCharacter = 0;
  void Layout(Codec& io) override { io(nCharacter); }
};

struct Receive_CharacterChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  SOCKADDR_INET address;
  void Layout(Codec& io) override { io(address); }
};
