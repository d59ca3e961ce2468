#pragma once
#include "engine/scene/component.h"
#include "protocol/shop/shop_catalogue.h"

// An entry of the costume shop.
struct CostumeItemData {
  CSPACKET_SHOP_TBL_PACKAGEGOODS Data;
  bool IsBuy = false; // the player owns it
  bool IsSelect = false; // it is being tried on
  Ref<Component> Com; // the list item that shows it
};
