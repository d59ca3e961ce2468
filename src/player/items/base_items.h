#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "player/stats/stat_value.h"
#include "tables/rows/kinds/value_info.h"

// Data of a single item, as the server sends it. CommonClass::ItemInfo wraps these records.

// An item of which only the amount matters.
struct BaseItem {
  BaseItem() = default;
  explicit BaseItem(std::int32_t id, std::int32_t value = 0) : ID(id), Value(value) {}
  BaseItem(std::int32_t type, std::int32_t id, std::int32_t value) : Type(type), ID(id), Value(value) {}

  std::int32_t Type = 0; // a ProductType
  std::int32_t ID = 0; // in its table
  std::int32_t Value = 0; // amount
  std::int16_t belong = 0; // not 0 when bound to the account
};

// A skill book. Books aren't stacked, so `Value` isn't an amount, but the third of the book's random options.
struct SecretBook : BaseItem {
  SecretBook() : SecretBook(0) {}
  explicit SecretBook(std::int64_t uniqueID, std::int32_t tableID = 0);

  std::int64_t UniqueID = 0;
  std::int32_t Percent = 0;
  std::int32_t LifeTime = 0;
};

struct RStatInfo;

// A random option of an equipment item.
struct RStatV {
  RStatV() = default;
  RStatV(std::int32_t id, float value, std::int32_t extra = 0) : ID(id), Value(value), Extra(extra) {}
  explicit RStatV(const RStatInfo& stat); // an id that isn't a number becomes 0

  RStatInfo ToRStatInfo() const; // nothing calls this

  std::int32_t ID = 0;
  float Value = 0;
  std::int32_t Extra = 0; // the option's slot, from 0
};

// An equipment item. Stats are in the units of the tables.
struct BaseEquipItem {
  BaseEquipItem() = default;
  // Creates an item that nobody owns. Its table id is also its unique id.
  explicit BaseEquipItem(std::int32_t id) : ID(id), ItemID(id) {}
  explicit BaseEquipItem(std::int64_t id) : ID(id) {}
  BaseEquipItem(std::int64_t id, std::int32_t itemID, std::int32_t itemLv = 0, std::int32_t itemExp = 0,
                std::int32_t equipType = 0)
      : ID(id), ItemID(itemID), ItemLevel(itemLv), EquipType(equipType), ItemExp(itemExp) {}

  // Returns a copy that isn't bound to an account.
  BaseEquipItem Copy() const;
  // Returns how many sockets hold a gem.
  int UseItemGemSlot() const;

  std::int64_t ID = 0; // unique
  std::int32_t ItemID = 0; // id in the table
  std::int32_t QualityGrade = 0; // number of open sockets
  std::int32_t ItemLevel = 0;
  std::int32_t EquipType = 0; // an ItemKind
  std::int32_t ItemExp = 0;
  std::optional<StatV> MainAbility; // `nullopt` until it is calculated; for a weapon, the lowest damage
  float Maxdamage = 0;
  std::vector<StatV> Abilitys; // the fixed options
  std::vector<RStatV> RandomAbility;
  StatV Attribute; // an element and its points
  std::int32_t JobType = 0; // the class that may wear it
  std::vector<VInfoInt> Jewels; // Extra is the socket, from 1
  std::int16_t belong = 0; // not 0 when bound to the account
  std::int32_t enchant_level = 0;
  bool RemoveLock = false;
};
