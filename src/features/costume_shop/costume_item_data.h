#pragma once
#include "protocol/shop/shop_catalogue.h"

// An entry of the costume shop.
struct CostumeItemData {
  CSPACKET_SHOP_TBL_PACKAGEGOODS Data;
  bool IsBuy = false; // the player owns it
};
