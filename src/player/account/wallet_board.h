#pragma once
#include <cstdint>
#include <string>

// Values that the wallet of the token edition and the game's windows share.
struct KestrixBlackboard {
  static inline std::string walletAddress; // empty while no wallet is linked
  // There is no real provider of wallets. This links a stand-in for the player's wallet.
  static void LinkWallet() { walletAddress = "desk-wallet"; }
  // Equipment that the player wants to turn into a token, lock, release or certify.
  static inline std::uint64_t itemId = 0;
  static inline std::string nftTokenId; // token of that equipment, if it has one
  static void Ask(std::int64_t item, std::string token) {
    itemId = static_cast<std::uint64_t>(item);
    nftTokenId = std::move(token);
  }
};
