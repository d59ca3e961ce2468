#pragma once
#include <string>

#include "engine/scene/kind.h"

// Where a platform reports to the client that an order was paid, it tells this, and the server hears of it.
class IapBridge : public Component {
 public:
  static inline Ref<IapBridge> instance;

  static void Describe(Kind<IapBridge>&) {}
  void OnCreate() override;
  void BuyProductId(const std::string& orderId, const std::string& productId);
};
