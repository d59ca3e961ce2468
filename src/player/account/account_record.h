#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "net/web/result_records.h"

struct CharacterStatus;

// The signed-in account.
struct RES_INIT : RES_BASE {
  void Fields(JsonFields& io) override;

  std::string NickName;
  std::int64_t AccountID = 0;
  std::int64_t Gold = 0;
  std::int64_t Crystal = 0; // green crystals
  std::int64_t Cash = 0; // red crystals
  std::int64_t pkGold = 0;
  std::int64_t MinePoint = 0;
  std::int64_t pkPoint = 0;
  std::int64_t Mileage = 0;
  std::int64_t GuildPoint = 0;
  std::int64_t GuildGold = 0;
  std::int64_t GuildSeal = 0;
  std::int64_t GuildContribution = 0;
  std::int32_t LeaderCharater = 0; // class of the leading hero
  std::vector<std::shared_ptr<CharacterStatus>> Character; // heroes; the game server doesn't send them here
  std::int32_t tutorialPlay = 0; // 1 once the first tutorial is over; nothing reads this
  bool firstLogin = false; // first sign-in of the day
  std::uint16_t attendNormal = 0;
  std::uint16_t attendContinue = 0;
};

// The answer to registering a nickname.
struct RES_REGIST_NICK : RES_BASE {
  void Fields(JsonFields& io) override;

  std::vector<std::shared_ptr<CharacterStatus>> charaters;
  std::vector<std::shared_ptr<CharacterStatus>> team;
  bool isSuccess = false;
};
