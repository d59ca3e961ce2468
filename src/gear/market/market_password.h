#pragma once
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class InputField;

// Asks for the password of an offer, and then buys it. Closing the popup in any other way buys nothing.
class MarketPassword : public Component {
 public:
  static void Describe(Kind<MarketPassword>& kind);

  static void Buy(std::uint64_t offer, std::uint32_t password);

  void Open(std::uint64_t newOffer);
  void Close() { backEntry.Close(); }
  void BuyButtonClick();

 private:
  void Hide() { Object().SetActive(false); }

  std::uint64_t offer = 0;
  Ref<InputField> subPopupInput;
  BackEntry backEntry;
};
