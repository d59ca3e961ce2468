#pragma once
#include <string_view>

#include "engine/scene/kind.h"
#include "features/shop/store_data.h"

class Label;
class Price;

// Returns an amount of real money in the player's currency.
std::string MoneyText(std::int64_t amount);
// Returns the text of a price in items: how many the player has, in another colour, and how many he needs.
std::string ItemCostText(std::int64_t held, std::string_view cost);

// Text and icon of a button that buys goods: the price in a currency or in real money, or another text.
// Belongs to the template Prefabs/OutGame/Store/StoreETC/GoodsPrice.
class GoodsPrice : public Component {
 public:
  static void Describe(Kind<GoodsPrice>& kind);

  void Show(const StoreData::StoreItem& goods);
  void Say(std::string_view text);

 private:
  Ref<Price> price;
  Ref<Label> words;
};
