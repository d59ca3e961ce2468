#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct Receive_Shop_All_Infos;

// A package among the shop's goods.
// Not built yet.
struct RES_ShopPackageGoodsEntity {
  std::uint32_t id = 0, missionPackageId = 0;
};

// The shop's catalogue.
// Not built yet.
class StoreData {
 public:
  // Not built yet: goods as far as a payment needs them.
  struct StoreItem {
    enum class CostType : std::int32_t { Normal = 1, Ticket, Cash };

    CostType GetCostType() const { return purchase_id != 0 ? CostType::Cash : CostType::Normal; }
    std::int32_t GetCostValue() const;

    std::string title; // a text's key
    std::int32_t product_amount = 0;
    std::int32_t cost = 0, purchase_id = 0, ticket_id = 0, ticket_count = 0;
  };

  static bool Sells(std::int32_t /*category*/, std::int32_t /*itemID*/) { return false; }
  static bool IsTicketItems() { return false; } // a free ticket can be used
  static inline std::vector<RES_ShopPackageGoodsEntity> packageGoodsEntities;
  static void Init() { version = 0; }
  static inline std::uint32_t version = 0; // that the client holds
  static void Init(const Receive_Shop_All_Infos& /*catalogue*/) {}
};
