#pragma once
#include <cstdint>

enum class WealthType : std::int32_t;
namespace CommonClass {
struct ItemInfo;
}

// Shared by all windows that sell items.
std::int64_t SalePrice(const CommonClass::ItemInfo& item); // price of one item; 0 if no table has it
// Amount in the bag, limited to what one request can hold.
int SellableAmount(const CommonClass::ItemInfo& item);
// Returns false and tells the player if he would then own more of the currency than allowed.
bool MayEarn(WealthType wealth, std::int64_t amount);
bool CanBeTakenApart(const CommonClass::ItemInfo& piece);
// Asks the server to sell the item. `count` doesn't matter for equipment and books, which have no amount.
void AskToSell(const CommonClass::ItemInfo& item, std::int64_t count);
