// Tokens of the edition KW. There is no real wallet: pieces become tokens and change their state when a
// player or a debug command says so.
#include "practice/shared_tables.h"
#include "practice/world/hero_load.h"
#include "practice/world/news.h"
#include "practice/world/trade.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"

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

void Move(WorldService& world, WorldGuest& guest, std::uint64_t item, bool isUnlocked) {
  Tokens& tokens = guest.player->Leader().Of<Tokens>();
  if (isUnlocked) SendUnlocked(world, guest); // the client ignores changes until it has got the list
  auto [from, to] =
      isUnlocked ? std::tie(tokens.locked, tokens.unlocked) : std::tie(tokens.unlocked, tokens.locked);
  to[item] = from[item];
  from.erase(item);
  ReceiveNftLockAndUnlockInfo news(isUnlocked ? SM_NFT_UNLOCK_INFO : SM_NFT_LOCK_INFO);
  news.nItemDBIdx = item;
  world.Send(guest, news);
}

// Turns the piece into a token. The hero can't use it until it is unlocked.
void Make(WorldService& world, WorldGuest& guest, std::uint64_t item) {
  ReceiveNftMintAndBurnInfo news(SM_NFT_MINT_INFO);
  news.nItemDBIdx = item;
  news.wstrNFTTokenID = guest.player->Leader().Of<Tokens>().locked[item] = fmt::format("token-{}", item);
  world.Send(guest, news);
}

bool IsFree(Hero& hero, const CSPACKET_EQUIPITEMINFO& piece) {
  const Tokens& tokens = hero.Of<Tokens>();
  return piece.equipSet == 0 && equipmentTable->GetData(piece.itemID)->useNft != 0 &&
         !tokens.locked.contains(piece.uniqueID) && !tokens.unlocked.contains(piece.uniqueID);
}

bool IsWorthy(const CSPACKET_EQUIPITEMINFO& piece) {
  const auto& row = *equipmentTable->GetData(piece.itemID);
  return piece.level >= row.useNftValue1 && piece.enchant_level >= row.useNftValue2 &&
         row.grade >= row.useNftValue3;
}

// Takes the fee in red crystals, which the client has shown in its question.
bool PayFee(WorldService& world, WorldGuest& guest, const RequestPacket& request, std::int32_t variable) {
  return Trade(world, guest, request,
               {.price = {Goods(WealthType::Cash, variables->GetData(variable)->value)}})
      .has_value();
}

void MakeToken(WorldService& world, WorldGuest& guest, const RequestNftMintInfo& request) {
  Hero& hero = guest.player->Leader();
  const auto* piece = hero.bag.FindPiece(request.nItemDBIdx);
  if (!piece || !IsFree(hero, *piece) || !IsWorthy(*piece))
    return world.Refuse(guest, request, Refusal::NotUsable);
  if (PayFee(world, guest, request, VariableId::tokenPrice)) Make(world, guest, request.nItemDBIdx);
}

template <bool isUnlocked>
void MoveToken(WorldService& world, WorldGuest& guest, const RequestNftInfo& request) {
  const Tokens& tokens = guest.player->Leader().Of<Tokens>();
  if (!(isUnlocked ? tokens.locked : tokens.unlocked).contains(request.nItemDBIdx))
    return world.Refuse(guest, request, Refusal::NotOwned);
  if (PayFee(world, guest, request, isUnlocked ? VariableId::tokenUnlockPrice : VariableId::tokenLockPrice))
    Move(world, guest, request.nItemDBIdx, isUnlocked);
}

// Debug command: turns the first possible piece into a token, however low its grade is.
void MakeAny(WorldService& world, WorldGuest& guest) {
  Hero& hero = guest.player->Leader();
  const auto piece = std::ranges::find_if(hero.bag.pieces,
                                          [&hero](const auto& entry) { return IsFree(hero, entry.second); });
  if (piece != hero.bag.pieces.end()) Make(world, guest, piece->first);
}

template <bool isUnlocked>
void MoveFirst(WorldService& world, WorldGuest& guest) {
  const Tokens& tokens = guest.player->Leader().Of<Tokens>();
  const TokensOfItems& from = isUnlocked ? tokens.locked : tokens.unlocked;
  if (!from.empty()) Move(world, guest, from.begin()->first, isUnlocked);
}

const News made("token-made", MakeAny);
const News unlocked("token-unlocked", MoveFirst<true>);
const News locked("token-locked", MoveFirst<false>);

void TellRate(WorldService& world, WorldGuest& guest, const Request_FT_Exchange_Base_Info&) {
  Receive_FT_Exchange_Base_Info answer(SM_FT_EXCHANGE_BASE_INFO);
  answer.dExchangeRate = answer.exchangeRatio = 14; // rubies for a token, the same as in the shop
  answer.consumeRatio = 12;
  answer.exchangeQty = 3;
  answer.exchangeQtyMax = 10;
  world.Send(guest, answer);
}

// Sends the amount in the hero's purse, since there is no wallet.
void TellBalance(WorldService& world, WorldGuest& guest, const Request_BalanceOf_Info&) {
  constexpr std::size_t decimals = 18;
  Receive_BalanceOf_Info answer(SM_BALANCEOF_INFO);
  answer.balanceOf =
      std::to_string(guest.player->Leader().purse.Amount(WealthType::Ferl)) + std::string(decimals, '0');
  world.Send(guest, answer);
}

const WorldFeature tokens([](WorldService& world) {
  world.On(CM_NFT_TOKENSOFOWNER_INFO, ListTokens);
  world.On(CM_NFT_MINT_INFO, MakeToken);
  world.On(CM_NFT_UNLOCK_INFO, MoveToken<true>);
  world.On(CM_NFT_LOCK_INFO, MoveToken<false>);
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
  // Always list this item as a token, or the client hides the button that adds crystals to a note.
  const auto ticket = static_cast<std::uint64_t>(variables->GetData(VariableId::crystalGiftItem)->value);
  list.mapTokens.try_emplace(ticket, fmt::format("token-{}", ticket));
  world.Send(guest, list);
  // This list makes an open bag show its page of tokens, so skip it if it is empty.
  if (!tokens.unlocked.empty()) SendUnlocked(world, guest);
}

} // namespace practice
