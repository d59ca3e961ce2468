#pragma once
#include <cstdint>

struct Receive_Shop_All_Infos;

// The shop's catalogue.
// Not built yet.
class StoreData {
 public:
  static inline std::uint32_t version = 0; // that the client holds
  static void Init(const Receive_Shop_All_Infos& /*catalogue*/) {}
};
