/*
 * Describes the messages for tokens bound to equipment, for exchanging and consuming the currency,
 * and for wallet queries. Each Layout lists the fields in the order of the message, and the Codec
 * runs it for writing as well as for reading. Some types serve several ids, so their meaning
 * depends on the id they were sent or received under. One reply also changes its fields with the
 * server mode held by the Codec.
 */
#pragma once
#include "engine/base/ordered_map.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The token edition: equipment bound to tokens, the edition's currency, and the player's wallet. Amounts are
// decimal texts.
void AddTokenWalletMessages(MessageTable& table);

// The token of each piece of equipment, in the order of the message.
using TokensOfItems = OrderedMap<std::uint64_t, std::string>;

struct RequestNftTokensOfOwnerInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string wstrUser;
  void Layout(Codec& io) override { io(wstrUser); }
};

struct RequestNftMintInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string wstrUserSignature;
  std::string wstrContractAddress;
  std::string wstrUser;
  std::string wstrNonce;
  std::string wstrAccessToken;
  // The only number among the fields; it follows the five texts, and the reply returns a field of
  // the same name.
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override {
    io(wstrUserSignature, wstrContractAddress, wstrUser, wstrNonce, wstrAccessToken, nItemDBIdx);
  }
};

// Burns, locks or unlocks a token, depending on the message's id.
struct RequestNftInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string wstrUserSignature;
  std::string wstrContractAddress;
  std::string wstrUser;
  std::string wstrNonce;
  std::string wstrAccessToken;
  std::string wstrNFTTokenID;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override {
    // The token's id comes between the access token and the item's index. The first five texts
    // match RequestNftMintInfo, so the two requests differ only from the sixth field on.
    io(wstrUserSignature, wstrContractAddress, wstrUser, wstrNonce, wstrAccessToken, wstrNFTTokenID,
       nItemDBIdx);
  }
};

struct RequestInvenEquipEnchantNFT : RequestPacket {
  using RequestPacket::RequestPacket;
  // A whole record that its own layout expands at the front of the message; the signature and the
  // other texts come after it.
  CSPACKET_INVEN_EQUIP_ENCHANT_INFO invenEquipEnchantInfo;
  std::string wstrUserSignature;
  std::string wstrContractAddress;
  std::string wstrUser;
  std::string wstrNonce;
  std::string wstrAccessToken;
  std::string wstrNFTTokenID;
  void Layout(Codec& io) override {
    io(invenEquipEnchantInfo, wstrUserSignature, wstrContractAddress, wstrUser, wstrNonce, wstrAccessToken,
       wstrNFTTokenID);
  }
};

struct ReceiveInvenEquipNftUnlockInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // A list despite its name: it does not look items up by key, and an item that appears twice
  // stays in it twice.
  std::vector<CSPACKET_EQUIPITEMINFO> mapEquipInvenItemsNFTUnlock;
  // Filled through the pair list in the source file and not by a direct Codec call, hence the
  // Layout defined there.
  TokensOfItems mapTokens;
  void Layout(Codec& io) override;
};

struct ReceiveNftTokensInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  TokensOfItems mapTokens;
  void Layout(Codec& io) override;
};

// Answers both minting and burning, with the same two fields. Which of the two took place shows
// only in the message's id.
struct ReceiveNftMintAndBurnInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nItemDBIdx = 0;
  std::string wstrNFTTokenID;
  void Layout(Codec& io) override { io(nItemDBIdx, wstrNFTTokenID); }
};

// Answers both locking and unlocking. It has no field for the new state, so a handler must take
// that from the message's id.
struct ReceiveNftLockAndUnlockInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};

struct Request_FT_Airdrop_Recv : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_FT_Airdrop_Recv : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t rewardID = 0;
  void Layout(Codec& io) override { io(rewardID); }
};

struct Request_FT_Exchange_Base_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_FT_Exchange_Base_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  double dExchangeRate = 0; // only sent in the edition KW; GLOBAL sends the next two fields
  std::int32_t exchangeRatio = 0;
  std::int32_t consumeRatio = 0;
  std::int32_t exchangeQty = 0;
  std::int32_t exchangeQtyMax = 0;
  std::int32_t exchangeQtyResetBaseHour = 0;
  void Layout(Codec& io) override {
    // The mode must be set on the Codec before this runs. In KW the two ratios keep their zeros,
    // and in the other modes the rate does, so a zero there means the field was not sent. The
    // three quantity fields follow in either case.
    if (io.servermode == e_Server_Mode::KW) {
      io(dExchangeRate);
    } else {
      io(exchangeRatio, consumeRatio);
    }
    io(exchangeQty, exchangeQtyMax, exchangeQtyResetBaseHour);
  }
};

struct Request_FT_Exchange_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string userSignature;
  std::string contractAddress;
  std::string userWalletAddress;
  std::string userNonce;
  // The fifth text here, while in Request_FT_Consume_Info the fifth is column and the amount comes
  // sixth.
  std::string amount;
  void Layout(Codec& io) override {
    io(userSignature, contractAddress, userWalletAddress, userNonce, amount);
  }
};

// Has no fields of its own, so the new balance cannot be read from it.
struct Receive_FT_Exchange_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Request_FT_Consume_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string userSignature;
  std::string contractAddress;
  std::string userWalletAddress;
  std::string userNonce;
  std::string column;
  std::string amount;
  void Layout(Codec& io) override {
    // Six strings in a row: the compiler cannot notice a wrong order, so compare this list with
    // the message's definition when changing it.
    io(userSignature, contractAddress, userWalletAddress, userNonce, column, amount);
  }
};

struct Receive_FT_Consume_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Request_BalanceOf_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string userWalletAddress;
  void Layout(Codec& io) override { io(userWalletAddress); }
};

struct Receive_BalanceOf_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Text because such numbers outgrow 64 bits. With a token of 18 decimals, for instance, an
  // unsigned 64-bit integer would end at about 18 whole tokens.
  std::string balanceOf; // in the token's smallest unit
  void Layout(Codec& io) override { io(balanceOf); }
};

struct Request_Contracts_Address_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  // Sent as one byte, so values above 255 do not fit.
  std::uint8_t contractType = 0;
  void Layout(Codec& io) override { io(contractType); }
};

struct Receive_Contracts_Address_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string contractAddress;
  void Layout(Codec& io) override { io(contractAddress); }
};
