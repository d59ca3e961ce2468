#pragma once
#include <string>

// Where the link to a wallet leaves what it has learnt, for shop, market and player data to read.
struct KestrixBlackboard {
  static inline std::string walletAddress; // empty while no wallet is linked
};
