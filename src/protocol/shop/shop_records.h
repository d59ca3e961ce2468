#pragma once
#include <cstdint>
#include <string>

// A product for real money, in the server's form: its prices and its codes in each store.
struct RES_ShopPurchaseIdEntity {
  std::int32_t tableId = 0;
  std::string shopId;
  std::string name;
  double cashAOS = 0;
  double cashIOS = 0;
  std::string puchaseCodeAOS;
  std::string puchaseCodeIOS;
  double cashONESTORE = 0;
  std::string puchaseCodeONESTORE;
  double cashKR = 0;
};
