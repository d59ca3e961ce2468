#pragma once
#include <cstdint>
#include <map>

#include "player/items/shared_item.h"
#include "player/stats/status_data.h"

enum class ItemKind : std::int32_t;

// Equipment that the player's hero could wear, to compare how strong he would be in it.
class Outfit {
 public:
  // Starts with the set's pieces and the worn costumes. The lost costumes no longer give anything.
  explicit Outfit(std::int32_t set, const SharedItems& lost = {});

  // Tries the pieces one after another, and keeps each one on that makes the hero stronger. Returns those
  // that he wears in the end. The caller checks that the hero can wear them.
  SharedItems PutOnBetter(const SharedItems& candidates);
  // Takes off the lost pieces, and replaces changed ones, which have the same unique id.
  void Change(const SharedItems& lost, const SharedItems& changed);
  float Power() const { return Sheet().GetCalculateTotalPower(); }
  StatusData Sheet() const; // the hero's stats in this equipment
  Status_Item Stats() const; // the part of the hero's stats that this equipment gives

 private:
  std::map<ItemKind, SharedItem> pieces; // by part; null if nothing is worn there
  Status_Item wardrobe; // what the costumes give that aren't worn
};
