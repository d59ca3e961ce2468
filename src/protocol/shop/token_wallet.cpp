/*
 * Enters the wallet and equipment token messages in the message table and converts token maps to
 * and from their form in a message. Most entries pair a request with its reply; a few messages
 * stand alone under a single id. The two Layout methods at the end share the helper Tokens, which
 * works in both directions.
 */
#include "protocol/shop/token_wallet.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddTokenWalletMessages(MessageTable& table) {
  table.Add<RequestNftTokensOfOwnerInfo>({CM_NFT_TOKENSOFOWNER_INFO});
  table.Add<RequestNftMintInfo, ReceiveNftMintAndBurnInfo>({{CM_NFT_MINT_INFO, SM_NFT_MINT_INFO}});
  // RequestNftInfo serves three ids in this and the next entry. The type alone does not tell
  // burning from locking or unlocking, so the id must be kept with the message.
  table.Add<RequestNftInfo, ReceiveNftMintAndBurnInfo>({{CM_NFT_BURN_INFO, SM_NFT_BURN_INFO}});
  table.Add<RequestNftInfo, ReceiveNftLockAndUnlockInfo>(
      {{CM_NFT_UNLOCK_INFO, SM_NFT_UNLOCK_INFO}, {CM_NFT_LOCK_INFO, SM_NFT_LOCK_INFO}});
  table.Add<RequestInvenEquipEnchantNFT>({CM_INVEN_EQUIP_ENCHANT_NFT});
  table.Add<ReceiveInvenEquipNftUnlockInfo>({SM_INVEN_EQUIP_NFT_UNLOCK_INFO});
  table.Add<ReceiveNftTokensInfo>({SM_NFT_TOKENS_INFO});
  table.Add<Request_FT_Airdrop_Recv, Receive_FT_Airdrop_Recv>({{CM_FT_AIRDROP_RECV, SM_FT_AIRDROP_RECV}},
                                                              Costs);
  table.Add<Request_FT_Exchange_Base_Info, Receive_FT_Exchange_Base_Info>(
      {{CM_FT_EXCHANGE_BASE_INFO, SM_FT_EXCHANGE_BASE_INFO}});
  table.Add<Request_FT_Exchange_Info, Receive_FT_Exchange_Info>({{CM_FT_EXCHANGE_INFO, SM_FT_EXCHANGE_INFO}});
  table.Add<Request_FT_Consume_Info, Receive_FT_Consume_Info>({{CM_FT_CONSUME_INFO, SM_FT_CONSUME_INFO}});
  table.Add<Request_BalanceOf_Info, Receive_BalanceOf_Info>({{CM_BALANCEOF_INFO, SM_BALANCEOF_INFO}});
  table.Add<Request_Contracts_Address_Info, Receive_Contracts_Address_Info>(
      {{CM_CONTRACTS_ADDRESS_INFO, SM_CONTRACTS_ADDRESS_INFO}});
}

namespace {

struct TokenOfItem {
  std::uint64_t item = 0;
  std::string token;
  void Layout(Codec& io) { io(item, token); }
};

// Messages contain the map as a list of pairs. If an item appears twice, its later token counts.
void Tokens(Codec& io, TokensOfItems& tokens) {
  // Writing needs the list filled beforehand and reading needs the map filled afterwards, so both
  // steps run each time, whatever the direction.
  std::vector<TokenOfItem> pairs;
  for (const auto& [item, token] : tokens) pairs.push_back({item, token});
  io(pairs);
  // Entries from before the read must not survive it. Pairs (7, a), (9, b), (7, c) then give 7 the
  // token c and 9 the token b.
  tokens.clear();
  for (auto& [item, token] : pairs) tokens[item] = std::move(token);
}

} // namespace

void ReceiveInvenEquipNftUnlockInfo::Layout(Codec& io) {
  // The equipment list precedes the tokens in the message, so this call must stay first.
  io(mapEquipInvenItemsNFTUnlock);
  Tokens(io, mapTokens);
}

void ReceiveNftTokensInfo::Layout(Codec& io) {
  Tokens(io, mapTokens);
}
