// The token edition. No wallet is behind it: pieces become tokens, and change their state, when the news say
// so.
#include "practice/world/hero_load.h"
#include "practice/world/news.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

struct Tokens {
  static constexpr std::string_view savedAs = "tokens";
  void Layout(StateCodec& io) { io(locked, unlocked); }

  TokensOfItems locked, unlocked;
};

void SendUnlocked(WorldService& world, WorldGuest& guest) {
  const Hero& hero = guest.player->Leader();
  ReceiveInvenEquipNftUnlockInfo list(SM_INVEN_EQUIP_NFT_UNLOCK_INFO);
  list.mapTokens = guest.player->Leader().Of<Tokens>().unlocked;
  for (const auto& [id, piece] : hero.bag.pieces) {
    if (list.mapTokens.contains(id)) list.mapEquipInvenItemsNFTUnlock.push_back(piece);
  }
  world.Send(guest, list);
}

void ListTokens(WorldService& world, WorldGuest& guest, const RequestNftTokensOfOwnerInfo&) {
  SendTokens(world, guest);
  SendUnlocked(world, guest);
}

// The first one of them changes its state.
void Move(WorldService& world, WorldGuest& guest, TokensOfItems& from, TokensOfItems& to,
          WorldMap_SM_Protocol id) {
  if (from.empty()) return;
  const auto [item, token] = *from.begin();
  ReceiveNftLockAndUnlockInfo news(id);
  news.nItemDBIdx = item;
  world.Send(guest, news);
  from.erase(item);
  to[item] = token;
}

// The first piece that may become one; it is out of play until it is unlocked.
void MakeToken(WorldService& world, WorldGuest& guest) {
  Hero& hero = guest.player->Leader();
  Tokens& tokens = hero.Of<Tokens>();
  const auto isFit = [&tokens](const auto& entry) {
    const auto& [id, piece] = entry;
    return piece.equipSet == 0 && equipmentTable->GetData(piece.itemID)->useNft != 0 &&
           !tokens.locked.contains(id) && !tokens.unlocked.contains(id);
  };
  const auto piece = std::ranges::find_if(hero.bag.pieces, isFit);
  if (piece == hero.bag.pieces.end()) return;
  ReceiveNftMintAndBurnInfo news(SM_NFT_MINT_INFO);
  news.nItemDBIdx = piece->first;
  news.wstrNFTTokenID = tokens.locked[piece->first] = fmt::format("token-{}", piece->first);
  world.Send(guest, news);
}

void UnlockToken(WorldService& world, WorldGuest& guest) {
  SendUnlocked(world, guest); // the client keeps none before it has had the list
  Tokens& tokens = guest.player->Leader().Of<Tokens>();
  Move(world, guest, tokens.locked, tokens.unlocked, SM_NFT_UNLOCK_INFO);
}

void LockToken(WorldService& world, WorldGuest& guest) {
  Tokens& tokens = guest.player->Leader().Of<Tokens>();
  Move(world, guest, tokens.unlocked, tokens.locked, SM_NFT_LOCK_INFO);
}

const News made("token-made", MakeToken);
const News unlocked("token-unlocked", UnlockToken);
const News locked("token-locked", LockToken);
void TellRate(WorldService& world, WorldGuest& guest, const Request_FT_Exchange_Base_Info&) {
  Receive_FT_Exchange_Base_Info answer(SM_FT_EXCHANGE_BASE_INFO);
  answer.dExchangeRate = answer.exchangeRatio = 120; // red rubies for a token
  answer.consumeRatio = 100;
  answer.exchangeQty = 3;
  answer.exchangeQtyMax = 10;
  world.Send(guest, answer);
}

// The same in every wallet.
void TellBalance(WorldService& world, WorldGuest& guest, const Request_BalanceOf_Info&) {
  Receive_BalanceOf_Info answer(SM_BALANCEOF_INFO);
  answer.balanceOf = "1234567800000000000000";
  world.Send(guest, answer);
}

const WorldFeature tokens([](WorldService& world) {
  world.On(CM_NFT_TOKENSOFOWNER_INFO, ListTokens);
  world.On(CM_FT_EXCHANGE_BASE_INFO, TellRate);
  world.On(CM_BALANCEOF_INFO, TellBalance);
});

} // namespace

bool IsUnlockedToken(Hero& hero, std::uint64_t piece) {
  return hero.Of<Tokens>().unlocked.contains(piece);
}

void SendTokens(WorldService& world, WorldGuest& guest) {
  const Tokens& tokens = guest.player->Leader().Of<Tokens>();
  ReceiveNftTokensInfo list(SM_NFT_TOKENS_INFO);
  list.mapTokens = tokens.locked;
  world.Send(guest, list);
  // This one turns an open bag to its page of tokens.
  if (!tokens.unlocked.empty()) SendUnlocked(world, guest);
}

} // namespace practice
