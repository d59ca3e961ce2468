#pragma once
#include <array>
#include <string>
#include <string_view>

struct Receive_HeroOtherHeroInfo;

// What another hero has reached, with a picture and a text.
struct HeroRecord {
  std::string_view title; // its key
  std::string icon, text;
};

// Stages, trials, memories, power, attendance and the arena. Who hides his records shows none.
std::array<HeroRecord, 6> ComparedRecords(const Receive_HeroOtherHeroInfo& hero);
