#pragma once
#include <array>
#include <string>
#include <string_view>

struct Receive_HeroOtherHeroInfo;

// One of another hero's records, such as his rank, with an icon.
struct HeroRecord {
  std::string_view title; // key of the text
  std::string icon, text;
};

// Returns the records for stages, trials, memories, power, attendance and the arena. They are empty if the
// player hides them.
std::array<HeroRecord, 6> ComparedRecords(const Receive_HeroOtherHeroInfo& hero);
