// Tokens of the edition KW. There is no real wallet: pieces become tokens and change their state when a
// player or a debug command says so. The other editions use the same save file, but their clients can't show
// tokens. So the server sends all pieces as ordinary ones there.
#include "practice/shared_tables.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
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

void SendUnlocked(WorldService& world, WorldClient& client) {
  if (world.edition != e_Server_Mode::KW) return;
  const Hero& hero = client.player->Leader();
  ReceiveInvenEquipNftUnlockInfo list(SM_INVEN_EQUIP_NFT_UNLOCK_INFO);
  list.mapTokens = client.player->Leader().Of<Tokens>().unlocked;
  for (const auto& [id, piece] : hero.bag.pieces) {
    if (list.mapTokens.contains(id)) list.mapEquipInvenItemsNFTUnlock.push_back(piece);
  }
  world.Send(client, list);
}

void ListTokens(WorldService& world, WorldClient& client, const RequestNftTokensOfOwnerInfo&) {
  SendTokens(world, client);
  SendUnlocked(world, client);
}

void Move(WorldService& world, WorldClient& client, std::uint64_t item, bool isUnlocked) {
  Tokens& tokens = client.player->Leader().Of<Tokens>();
  if (isUnlocked) SendUnlocked(world, client); // the client ignores changes until it has got the list
  auto [from, to] =
      isUnlocked ? std::tie(tokens.locked, tokens.unlocked) : std::tie(tokens.unlocked, tokens.locked);
  to[item] = from[item];
  from.erase(item);
  ReceiveNftLockAndUnlockInfo update(isUnlocked ? SM_NFT_UNLOCK_INFO : SM_NFT_LOCK_INFO);
  update.nItemDBIdx = item;
  world.Send(client, update);
}

// Keeps tokens from being used up as ordinary equipment. Only the edition KW treats them differently. In the
// other editions the hero may have given away such a piece, or put on an unlocked one.
void ProtectTokens(const WorldService& world, Hero& hero) {
  hero.bag.tokens.clear();
  if (world.edition != e_Server_Mode::KW) return;
  Tokens& tokens = hero.Of<Tokens>();
  for (TokensOfItems* list : {&tokens.locked, &tokens.unlocked}) {
    for (auto token = list->begin(); token != list->end();) {
      const bool isHere = hero.bag.pieces.contains(token->first);
      if (isHere) hero.bag.tokens.insert(token->first);
      token = isHere ? std::next(token) : list->erase(token);
    }
  }
  for (const auto& [item, token] : tokens.unlocked) hero.bag.pieces.at(item).equipSet = 0;
}

// Turns the piece into a token. The hero can wear it until the token is unlocked.
void Make(WorldService& world, WorldClient& client, std::uint64_t item) {
  ReceiveNftMintAndBurnInfo update(SM_NFT_MINT_INFO);
  update.nItemDBIdx = item;
  update.wstrNFTTokenID = client.player->Leader().Of<Tokens>().locked[item] = fmt::format("token-{}", item);
  ProtectTokens(world, client.player->Leader());
  world.Send(client, update);
}

bool IsFree(Hero& hero, const CSPACKET_EQUIPITEMINFO& piece) {
  const Tokens& tokens = hero.Of<Tokens>();
  return piece.equipSet == 0 && equipmentTable.Row(piece.itemID).useNft != 0 &&
         !tokens.locked.contains(piece.uniqueID) && !tokens.unlocked.contains(piece.uniqueID);
}

bool IsWorthy(const CSPACKET_EQUIPITEMINFO& piece) {
  const auto& row = equipmentTable.Row(piece.itemID);
  return piece.level >= row.useNftValue1 && piece.enchant_level >= row.useNftValue2 &&
         row.grade >= row.useNftValue3;
}

// Takes the fee in red crystals, which the client has shown in its question.
bool PayFee(WorldService& world, WorldClient& client, const RequestPacket& request, std::int32_t variable) {
  return Trade(world, client, request,
               {.price = {ItemAmount(WealthType::Cash, variables.Row(variable).value)}})
      .has_value();
}

void MakeToken(WorldService& world, WorldClient& client, const RequestNftMintInfo& request) {
  Hero& hero = client.player->Leader();
  const auto* piece = hero.bag.FindPiece(request.nItemDBIdx);
  if (!piece || !IsFree(hero, *piece) || !IsWorthy(*piece))
    return world.Refuse(client, request, Refusal::NotUsable);
  if (PayFee(world, client, request, VariableId::tokenPrice)) Make(world, client, request.nItemDBIdx);
}

template <bool isUnlocked>
void MoveToken(WorldService& world, WorldClient& client, const RequestNftInfo& request) {
  const Tokens& tokens = client.player->Leader().Of<Tokens>();
  if (!(isUnlocked ? tokens.locked : tokens.unlocked).contains(request.nItemDBIdx))
    return world.Refuse(client, request, Refusal::NotOwned);
  const auto* piece = client.player->Leader().bag.FindPiece(request.nItemDBIdx);
  if (isUnlocked && piece && piece->equipSet != 0) return world.Refuse(client, request, Refusal::ItemWorn);
  if (PayFee(world, client, request, isUnlocked ? VariableId::tokenUnlockPrice : VariableId::tokenLockPrice))
    Move(world, client, request.nItemDBIdx, isUnlocked);
}

// Debug command: turns the first possible piece into a token, however low its grade is.
void MakeAny(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  const auto piece = std::ranges::find_if(hero.bag.pieces,
                                          [&hero](const auto& entry) { return IsFree(hero, entry.second); });
  if (piece != hero.bag.pieces.end()) Make(world, client, piece->first);
}

template <bool isUnlocked>
void MoveFirst(WorldService& world, WorldClient& client) {
  const Tokens& tokens = client.player->Leader().Of<Tokens>();
  const TokensOfItems& from = isUnlocked ? tokens.locked : tokens.unlocked;
  if (!from.empty()) Move(world, client, from.begin()->first, isUnlocked);
}

const DebugCommand made("token-made", MakeAny);
const DebugCommand unlocked("token-unlocked", MoveFirst<true>);
const DebugCommand locked("token-locked", MoveFirst<false>);

void SendRate(WorldService& world, WorldClient& client, const Request_FT_Exchange_Base_Info&) {
  const Ware& ware = *FindWare(ferlWare);
  Receive_FT_Exchange_Base_Info answer(SM_FT_EXCHANGE_BASE_INFO);
  answer.dExchangeRate = static_cast<double>(ware.price.count) / ware.count;
  answer.exchangeRatio = 14; // rubies for a token; the editions other than KW only have whole numbers
  answer.consumeRatio = 12;
  answer.exchangeQtyMax = static_cast<std::int32_t>(ware.limit);
  answer.exchangeQty = static_cast<std::int32_t>(ware.limit - LeftToBuy(world, client, ware));
  world.Send(client, answer);
}

// Sends the amount in the hero's purse, since there is no wallet.
void SendBalance(WorldService& world, WorldClient& client, const Request_BalanceOf_Info&) {
  constexpr std::size_t decimals = 18;
  Receive_BalanceOf_Info answer(SM_BALANCEOF_INFO);
  answer.balanceOf =
      std::to_string(client.player->Leader().purse.Amount(WealthType::Ferl)) + std::string(decimals, '0');
  world.Send(client, answer);
}

const WorldFeature tokens([](WorldService& world) {
  world.On(CM_NFT_TOKENSOFOWNER_INFO, ListTokens);
  world.On(CM_NFT_MINT_INFO, MakeToken);
  world.On(CM_NFT_UNLOCK_INFO, MoveToken<true>);
  world.On(CM_NFT_LOCK_INFO, MoveToken<false>);
  world.On(CM_FT_EXCHANGE_BASE_INFO, SendRate);
  world.On(CM_BALANCEOF_INFO, SendBalance);
});

} // namespace

bool IsUnlockedToken(Hero& hero, std::uint64_t piece) {
  return hero.Of<Tokens>().unlocked.contains(piece);
}

void SendTokens(WorldService& world, WorldClient& client) {
  ProtectTokens(world, client.player->Leader());
  const Tokens& tokens = client.player->Leader().Of<Tokens>();
  ReceiveNftTokensInfo list(SM_NFT_TOKENS_INFO);
  if (world.edition == e_Server_Mode::KW) list.mapTokens = tokens.locked;
  // The client adds crystals to a note only if the ticket for them is a token.
  const auto ticket = static_cast<std::uint64_t>(variables.Row(VariableId::crystalGiftItem).value);
  list.mapTokens.try_emplace(ticket, fmt::format("token-{}", ticket));
  world.Send(client, list);
  // This list makes an open bag show its page of tokens, so skip it if it is empty.
  if (!tokens.unlocked.empty()) SendUnlocked(world, client);
}

} // namespace practice
