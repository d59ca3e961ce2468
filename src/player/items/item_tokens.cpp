/*
 * Holds the tokens of locked and unlocked NFT items by unique id, in two separate optional maps.
 * Until an Init method has set a map, adding to it or removing from it changes nothing, and
 * lookups find no token. Unlocked items also fill an inventory category, which is rebuilt by Init
 * and emptied by Clear, while adding or removing a single token leaves it alone.
 */
#include "core/helpers/log_mgr.h"
#include "player/items/game_item.h"

namespace {

using Tokens = std::optional<GameItem::NftTokens>;

// An unset map and an unknown id give the same result, so callers can't tell them apart.
std::string TokenOf(const Tokens& tokens, std::uint64_t uniqueId) {
  return tokens && tokens->contains(uniqueId) ? tokens->at(uniqueId) : "";
}

// A token's id is the public number of an item, so it may be logged.
void LogTokens(std::string_view state, std::string_view tag, const Tokens& tokens) {
  LogMgr::Log(LogEnum::KestrixSdk, "[ShowLog ({}) Token] {}", state, tag);
  // The heading above is logged even if the map is unset, which tells that state apart from a
  // missing call.
  if (!tokens) return;
  for (int index = 0; const auto& [uniqueId, token] : *tokens) {
    LogMgr::Log(LogEnum::KestrixSdk, " index : {} itemID : {} token : {}", index++, uniqueId, token);
  }
}

} // namespace

void GameItem::InitNftLockedItems(NftTokens tokens) {
  ClearNftLockedItems();
  nftLockedTokens = std::move(tokens);
}

void GameItem::ClearNftLockedItems() {
  nftLockedTokens.reset();
  ShowLogLockedToken("ClearNftLockedItems");
}

void GameItem::AddNftLockedItem(std::uint64_t uniqueId, std::string token) {
  // Replaces the token if the id is already there.
  if (nftLockedTokens) (*nftLockedTokens)[uniqueId] = std::move(token);
  ShowLogLockedToken("AddNftLockedItem");
}

void GameItem::RemoveNftLockedItem(std::uint64_t uniqueId) {
  if (nftLockedTokens) nftLockedTokens->erase(uniqueId);
  ShowLogLockedToken("RemoveNftLockedItem");
}

std::string GameItem::GetNftLockedToken(std::uint64_t uniqueId) const {
  return TokenOf(nftLockedTokens, uniqueId);
}

void GameItem::ShowLogLockedToken(std::string_view tag) const {
  LogTokens("Locked", tag, nftLockedTokens);
}

void GameItem::InitNftUnlockedItems(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces, NftTokens tokens) {
  // Copied before the clearing below resets the map, because the loop needs the previous ids.
  const auto known = nftUnlockedTokens;
  ClearNftUnlockedItems();
  nftUnlockedTokens = std::move(tokens);
  for (const auto& piece : pieces) {
    // An item is new if the previous map didn't contain it. If that map held 7 and the pieces are
    // 7 and 9, only 9 is new. Without a previous map, all pieces are.
    const bool isNew = !known || !known->contains(piece.uniqueID);
    AddInventoryItemData(ItemCategory::UNLOCKED_NFT, MakeItem(piece), isNew);
  }
  ShowLogUnlockedToken("InitNftUnlockedItems");
}

void GameItem::ClearNftUnlockedItems() {
  nftUnlockedTokens.reset();
  // The check keeps `operator[]` from creating the category just to empty it.
  if (categoryItems.contains(ItemCategory::UNLOCKED_NFT)) categoryItems[ItemCategory::UNLOCKED_NFT] = {};
  ShowLogUnlockedToken("ClearNftUnlockedItems");
}

void GameItem::AddNftUnlockedItem(std::uint64_t uniqueId, std::string token) {
  if (nftUnlockedTokens) (*nftUnlockedTokens)[uniqueId] = std::move(token);
  ShowLogUnlockedToken("AddNftUnlockedItem");
}

void GameItem::RemoveNftUnlockedItem(std::uint64_t uniqueId) {
  if (nftUnlockedTokens) nftUnlockedTokens->erase(uniqueId);
  ShowLogUnlockedToken("RemoveNftUnlockedItem");
}

std::string GameItem::GetNftUnlockedToken(std::uint64_t uniqueId) const {
  return TokenOf(nftUnlockedTokens, uniqueId);
}

void GameItem::ShowLogUnlockedToken(std::string_view tag) const {
  LogTokens("Unlocked", tag, nftUnlockedTokens);
}
