#pragma once
#include <string>

#include "engine/scene/component.h"

template <class T>
class Kind;

// Called by the platform's shop.
class IapBridge : public Component {
 public:
  static inline Ref<IapBridge> instance;

  static void Describe(Kind<IapBridge>&) {}
  void OnCreate() override;

  // Call when an order has been paid. Informs the server, which then delivers the goods.
  void BuyProductId(const std::string& orderId, const std::string& productId);

  // These only write to the log.
  static void ResultBuyItem(const std::string& result);
  static void ResultBuyItemIdentifier(const std::string& productId);
  static void ResultRestoreItem(const std::string& productId); // paid for before the program was last started
};
