#pragma once
#include <string>

#include "engine/scene/component.h"

template <class T>
class Kind;

// Receives the results of payments from the platform's shop.
class IapBridge : public Component {
 public:
  static inline Ref<IapBridge> instance;

  static void Describe(Kind<IapBridge>&) {}
  void OnCreate() override;

  // Call when an order has been paid. Informs the server, which then delivers the goods.
  void BuyProductId(const std::string& orderId, const std::string& productId);

  // The next three functions only write to the log.
  static void ResultBuyItem(const std::string& result);
  static void ResultBuyItemIdentifier(const std::string& productId);
  // Logs goods that were paid for before the program was last started.
  static void ResultRestoreItem(const std::string& productId);
};
