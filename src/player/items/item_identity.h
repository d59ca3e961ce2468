#pragma once
#include <cstdint>

enum class ProductType : std::int32_t;
namespace CommonClass {
struct ItemInfo;
}

// Equipment and books have an id each. Of anything else the bag holds one stack of a kind, known by the id of
// its table.
bool IsUnique(ProductType type);
bool IsUnique(const CommonClass::ItemInfo& item);
std::int64_t IdentityOf(const CommonClass::ItemInfo& item);

// Whether the player has yet to see it in the bag.
bool IsMarkedNew(const CommonClass::ItemInfo& item);
