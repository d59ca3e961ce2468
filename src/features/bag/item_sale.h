#pragma once
#include <cstdint>

enum class WealthType : std::int32_t;
namespace CommonClass {
struct ItemInfo;
}

// What all ways to sell items share.
std::int64_t SalePrice(const CommonClass::ItemInfo& item); // of one; 0 without a row
int SellableAmount(const CommonClass::ItemInfo& item); // as many as the bag holds and one request can name
// False when he would have more than he may; he is told so.
bool MayEarn(WealthType wealth, std::int64_t amount);
bool CanBeTakenApart(const CommonClass::ItemInfo& piece);
// Equipment and books go whole.
void AskToSell(const CommonClass::ItemInfo& item, std::int64_t count);
