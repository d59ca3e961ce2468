#pragma once
#include <map>

#include "protocol/shop/shop_catalogue.h"

// An entry of the costume shop.
struct CostumeItemData {
  CSPACKET_SHOP_TBL_PACKAGEGOODS Data;
  bool IsBuy = false; // the player owns it
};

// What the costume shop sells, as the server told the account last.
struct CostumeCatalogue {
  using Goods = std::map<std::int32_t, CostumeItemData>; // by their ids

  void Keep(const Receive_Shop_Costume_Infos& received);
  const CostumeItemData* Find(std::int32_t heroClass, std::int32_t id) const;

  int version = 0;
  std::map<std::int32_t, Goods> byClass;
};
