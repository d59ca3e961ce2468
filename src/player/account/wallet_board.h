#pragma once
#include <cstdint>
#include <string>

// What the token edition's wallet and the game's windows leave for one another.
struct KestrixBlackboard {
  static inline std::string walletAddress; // empty while no wallet is linked
  // No provider of wallets can be had here: this one stands in for the player's.
  static void LinkWallet() { walletAddress = "desk-wallet"; }
  // The piece of equipment that the player wants to have turned into a token, locked, released or certified.
  static inline std::uint64_t itemId = 0;
  static inline std::string nftTokenId; // of that piece, if it has one
  static void Ask(std::int64_t item, std::string token) {
    itemId = static_cast<std::uint64_t>(item);
    nftTokenId = std::move(token);
  }
};
