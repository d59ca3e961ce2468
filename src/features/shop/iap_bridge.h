#pragma once
#include <string>

#include "engine/scene/component.h"

template <class T>
class Kind;

// What the platform's shop reports to the client.
class IapBridge : public Component {
 public:
  static inline Ref<IapBridge> instance;

  static void Describe(Kind<IapBridge>&) {}
  void OnCreate() override;

  // An order was paid: the server hears of it, and delivers.
  void BuyProductId(const std::string& orderId, const std::string& productId);

  // For the log alone.
  static void ResultBuyItem(const std::string& result);
  static void ResultBuyItemIdentifier(const std::string& productId);
  static void ResultRestoreItem(const std::string& productId); // paid for in an earlier run
};
