#pragma once
#include <cstdint>
#include <map>

#include "player/items/shared_item.h"
#include "player/stats/status_data.h"

enum class ItemKind : std::int32_t;

// Equipment that the player's hero could wear, to compare how strong he would be in it.
class Outfit {
 public:
  // Starts with the set's pieces and the worn costumes.
  explicit Outfit(std::int32_t set);

  // Tries the pieces one after another, and keeps each one on that makes the hero stronger. Returns those
  // that he wears in the end. The caller checks that the hero can wear them.
  SharedItems PutOnBetter(const SharedItems& candidates);
  float Power() const; // the hero's power in this equipment
  Status_Item Stats() const; // the part of the hero's stats that this equipment gives

 private:
  std::map<ItemKind, SharedItem> pieces; // by part; null if nothing is worn there
  Status_Item wardrobe; // what the costumes give that aren't worn
};
