#pragma once
#include <any>
#include <map>

#include "practice/player/bag.h"
#include "practice/player/purse.h"
#include "practice/player/skills.h"

struct TableDataBaseCharacter;
struct TableDataStatusInfo;

namespace practice {

// What features remember of a hero or a player, each in a struct that only its own file needs to know.
class FeatureStates {
 public:
  // Made when it is first asked for.
  template <class State>
  State& Of() {
    std::any& state = states[&key<State>];
    return state.has_value() ? std::any_cast<State&>(state) : state.emplace<State>();
  }

 private:
  // Features may call their states alike, each in its own file: those have one type name, but not one key.
  template <class State>
  static inline char key = 0;

  std::map<const void*, std::any> states;
};

struct Hero : FeatureStates {
  using BodyPoints = std::array<std::uint16_t, 4>; // strength, dexterity, intelligence, vitality

  static constexpr int grownLevel = 50; // leaves some levels to gain

  // With nothing to its name: starting_kits.h makes heroes to play.
  explicit Hero(std::int32_t heroClass) : heroClass(heroClass) {}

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
  std::uint32_t mount = 0; // the kind of vehicle that is chosen for riding
};

// The total at which a level begins.
std::uint64_t ExpOfLevel(int level);

} // namespace practice
