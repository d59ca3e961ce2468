#pragma once
#include <map>

#include "practice/memory/feature_states.h"
#include "practice/player/bag.h"
#include "practice/player/purse.h"
#include "practice/player/skills.h"

struct TableDataBaseCharacter;
struct TableDataStatusInfo;

namespace practice {

// A position in a town or an open field.
struct Spot {
  void Layout(StateCodec& io) { io(region, position); }

  std::int32_t region = 0; // 0: no position
  vector2 position;
};

struct Hero : FeatureStates {
  using BodyPoints = std::array<std::uint16_t, 4>; // strength, dexterity, intelligence, vitality

  static constexpr int grownLevel = 50; // leaves some levels to gain for trying things out

  // Creates a hero without equipment or skills. The functions in starting_kits.h create complete heroes.
  explicit Hero(std::int32_t heroClass) : heroClass(heroClass) {}

  static constexpr std::string_view savedAs = "hero";
  void Layout(StateCodec& io) {
    io(heroClass, totalExp, jobStep, placedPoints, boughtPoints, wonStatPoints, wonSkillPoints, purse, bag,
       skills, costumesShown, beads, boxes, boxSlots, freeOpening, titles, wornTitle, bookStats, mount,
       stoodAt, rankBonuses);
  }

  int Level() const;
  // The server assumes that heroes of this level have played before, even if they were created so.
  bool IsGrown() const { return Level() >= grownLevel; }
  const TableDataBaseCharacter& Class() const;
  const TableDataStatusInfo& LevelRow() const;
  // Returns all skill points from levels and sealed memories, and those that the hero has bought.
  std::uint32_t AllSkillPoints() const;
  std::uint32_t FreeSkillPoints() const;
  // Returns the item for this hero's class if the given one is for another class, and if there is such an
  // item.
  std::int32_t VariantOf(std::int32_t itemId) const;
  // Returns true if these are pieces and books that the hero can give up. None of them may be listed twice.
  bool AreSpare(const std::vector<std::uint64_t>& ids) const;
  // Adds gold and experience. Returns how much of the gold fits into the purse.
  std::uint64_t Earn(std::uint64_t gold, std::uint64_t exp);

  std::int32_t heroClass;
  std::uint64_t totalExp = 0;
  std::uint8_t jobStep = 1;
  BodyPoints placedPoints{};
  BodyPoints boughtPoints{};
  std::uint32_t wonStatPoints = 0, wonSkillPoints = 0; // from the sealed memories
  Purse purse;
  Bag bag;
  Skills skills;
  std::array<std::uint8_t, 4> costumesShown{1, 1, 1, 1}; // head, armour, cloak, weapon
  std::array<std::uint8_t, 5> beads{}; // grades of the beads; the last place is always empty
  std::vector<std::uint32_t> boxes; // kinds of the boxes that monsters have left
  std::uint16_t boxSlots = 10;
  std::uint64_t freeOpening = 0; // time of the next free opening, in seconds since 1970
  std::vector<std::uint32_t> titles;
  std::uint32_t wornTitle = 0;
  std::map<std::int32_t, float> bookStats; // permanent gains from completed entries of the books, by stat
  std::map<std::int32_t, float> rankBonuses; // gains from ranks and guild, by stat
  std::uint32_t mount = 0; // kind of the mount that the player has chosen
  bool isRiding = false;
  bool ridesAgain = false; // true if the hero only goes on foot because the place allows no mounts
  Spot stoodAt; // where the hero stood when the player last signed out or chose another hero
};

// Returns the total experience at which that level begins.
std::uint64_t ExpOfLevel(int level);

} // namespace practice
