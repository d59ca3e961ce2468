#pragma once
#include <cstdint>
#include <string>

// A world that the player can choose.
struct RES_WorldEntity {
  std::int32_t worldIdx = 0;
  std::int32_t realWorldID = 0;
  std::string worldname;
  std::int32_t eventTab = 0;
  std::int32_t worldStatus = 0;
  std::int32_t country = 0;
};

// A world in which the account has played.
struct RES_AccountWorldListEntity {
  std::int32_t worldIdx = 0;
  std::string nickname;
  std::int64_t lastTime = 0;
};

// The account's session in the world that it has entered.
struct SessionEntity {
  std::uint64_t accountIdx = 0;
  std::uint64_t tokenId = 0; // 0: not signed in
  std::string nickname;
};

struct ChatServerInfo {
  std::string ipAddress;
  std::int32_t port = 0;
  std::string channelID;
};

// How the account signed in on its platform.
struct REQ_LoginEntity {
  std::string platformType;
};
