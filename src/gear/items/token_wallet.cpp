/*
 * Sends the requests about an item's token. Item and token ids come from KestrixBlackboard, so
 * they must be set there before AskWallet is called.
 */
#include "gear/items/token_wallet.h"

#include "net/ask_once.h"
#include "player/account/wallet_board.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"

namespace {

void Ask(auto request) {
  KestrixBlackboard::LinkWallet();
  request.wstrUser = KestrixBlackboard::walletAddress;
  request.nItemDBIdx = KestrixBlackboard::itemId;
  // Compiled in just for a request type that has this field.
  if constexpr (requires { request.wstrNFTTokenID; }) request.wstrNFTTokenID = KestrixBlackboard::nftTokenId;
  AskOnce(std::move(request), NoCallbacks());
}

} // namespace

void AskWallet(WorldMap_CM_Protocol change) {
  change == WorldMap_CM_Protocol::CM_NFT_MINT_INFO ? Ask(RequestNftMintInfo(change))
                                                   : Ask(RequestNftInfo(change));
}
