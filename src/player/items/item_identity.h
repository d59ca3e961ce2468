#pragma once
#include <cstdint>

enum class ProductType : std::int32_t;
namespace CommonClass {
struct ItemInfo;
}

// Equipment and skill books have a unique id each. The bag stacks all other items, and identifies a stack by
// its table id.
bool IsUnique(ProductType type);
bool IsUnique(const CommonClass::ItemInfo& item);
std::int64_t IdentityOf(const CommonClass::ItemInfo& item);

// Returns true if the player hasn't looked at the item in the bag yet.
bool IsMarkedNew(const CommonClass::ItemInfo& item);
