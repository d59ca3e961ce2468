#pragma once
#include <map>

#include "practice/memory/feature_states.h"
#include "practice/player/bag.h"
#include "practice/player/purse.h"
#include "practice/player/skills.h"

struct TableDataBaseCharacter;
struct TableDataStatusInfo;

namespace practice {

// In a town or an open field.
struct Spot {
  void Layout(StateCodec& io) { io(region, position); }

  std::int32_t region = 0; // none
  vector2 position;
};

struct Hero : FeatureStates {
  using BodyPoints = std::array<std::uint16_t, 4>; // strength, dexterity, intelligence, vitality

  static constexpr int grownLevel = 50; // leaves some levels to gain

  // With nothing to its name: starting_kits.h makes heroes to play.
  explicit Hero(std::int32_t heroClass) : heroClass(heroClass) {}

  static constexpr std::string_view savedAs = "hero";
  void Layout(StateCodec& io) {
    io(heroClass, totalExp, jobStep, placedPoints, boughtPoints, wonStatPoints, wonSkillPoints, purse, bag,
       skills, costumesShown, beads, boxes, boxSlots, freeOpening, titles, wornTitle, bookStats, mount,
       stoodAt, honours);
  }

  int Level() const;
  // Who comes grown is taken to have played before.
  bool IsGrown() const { return Level() >= grownLevel; }
  const TableDataBaseCharacter& Class() const;
  const TableDataStatusInfo& LevelRow() const;
  // All that levels and memories have brought so far, and those he has bought.
  std::uint32_t AllSkillPoints() const;
  std::uint32_t FreeSkillPoints() const;
  // Equipment for another class is made for this one, where there is such a piece.
  std::int32_t VariantOf(std::int32_t itemId) const;
  // Tells how much of the gold there was room for.
  std::uint64_t Earn(std::uint64_t gold, std::uint64_t exp);

  std::int32_t heroClass;
  std::uint64_t totalExp = 0;
  std::uint8_t jobStep = 1;
  BodyPoints placedPoints{};
  BodyPoints boughtPoints{};
  std::uint32_t wonStatPoints = 0, wonSkillPoints = 0; // in the sealed memories
  Purse purse;
  Bag bag;
  Skills skills;
  std::array<std::uint8_t, 4> costumesShown{1, 1, 1, 1}; // head, armour, cloak, weapon
  std::array<std::uint8_t, 5> beads{}; // their grades; the last place is always empty
  std::vector<std::uint32_t> boxes; // that monsters left, by their kinds
  std::uint16_t boxSlots = 10;
  std::uint64_t freeOpening = 0; // when it comes, in seconds since 1970
  std::vector<std::uint32_t> titles;
  std::uint32_t wornTitle = 0;
  std::map<std::int32_t, float> bookStats; // what entries of the books have brought for good, by stat
  std::map<std::int32_t, float>
      honours; // what he has by his standing among others, by stat (world/honours.cpp)
  std::uint32_t mount = 0; // the kind of vehicle that is chosen for riding
  bool isRiding = false;
  Spot stoodAt; // when another was chosen, or the player left
};

// The total at which a level begins.
std::uint64_t ExpOfLevel(int level);

} // namespace practice
