#pragma once
#include <map>

#include "protocol/shop/shop_catalogue.h"

// A costume in the shop.
struct CostumeItemData {
  // Returns true if the player's hero has all pieces, or if the player has bought the costume for a hero of
  // another class. If a piece was taken apart, the costume can be bought again.
  bool IsOwned() const;

  CSPACKET_SHOP_TBL_PACKAGEGOODS Data;
  bool IsBuy = false; // true if the player has bought it
  bool isInStorage = false; // true if the hero has all pieces, but not all of them in his bag
};

// The costumes on sale, as the server last sent them to this account.
struct CostumeCatalogue {
  using Goods = std::map<std::int32_t, CostumeItemData>; // by id

  void Keep(const Receive_Shop_Costume_Infos& received);
  const CostumeItemData* Find(std::int32_t heroClass, std::int32_t id) const;

  int version = 0;
  std::map<std::int32_t, Goods> byClass;
};
