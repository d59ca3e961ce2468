#pragma once
#include <string>

// What the windows of the guild war share.
// Not built yet.
struct UI_GuildWarData {
  struct Member {
    std::string nick_name;
  };

  // The rival whom the player has chosen.
  static Member GetClickedMember() { return {}; }
};
