#pragma once
#include <string>

#include "player/stats/character_status.h"

// Somebody in a lobby that several share.
struct LobbyMemberInfo {
  std::string tokenID;
  std::string nickName;
  std::string userID;
  CharacterStatus character;
};
