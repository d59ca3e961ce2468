#pragma once
#include "engine/base/color.h"
#include "engine/scene/kind.h"
#include "tables/rows/kinds/wealth_type.h"

class Label;
class Sprite;
enum class WealthType : std::int32_t;

// An amount of a currency, or of an item of which the player can have several. `id` is the table's.
struct Cost {
  Cost() = default;
  Cost(std::int32_t id, std::int64_t amount) : id(id), amount(amount) {}
  Cost(WealthType currency, std::int64_t amount) : Cost(static_cast<std::int32_t>(currency), amount) {}

  std::int64_t Held() const;
  bool CanPay() const { return Held() >= amount; }

  std::int32_t id = 0;
  std::int64_t amount = 0;
};

// Colours an amount on a gold button: red if the player can't pay it, with an edge that keeps it readable.
void ColorAmount(Label& label, bool isPayable, const Color& payable = {1, 0.95f, 0.76f, 1});

// Shows a price on its label, in red while the player can't pay it. The template names the sprite that shows
// the currency's icon: <Price icon="Icon"/>
class Price : public Component {
 public:
  static void Describe(Kind<Price>& kind);
  void OnEnable() override { ShowColor(); }
  void OnFrame() override { ShowColor(); }

  void Show(Cost asked);
  // `held` is the balance of the linked wallet, or -1 if it is unknown.
  void ShowTokens(double amount, double held);
  const Cost& Asked() const { return cost; }
  bool CanPay() const { return !lacksTokens && cost.CanPay(); }

 private:
  void ShowColor() const;

  Cost cost;
  bool lacksTokens = false;
  Ref<Sprite> icon;
};

// Shows on the label how much the player has of a currency or an item, also after later changes. An id of 0
// shows an empty text.
void ShowHeld(const Label& label, std::int32_t id);
inline void ShowHeld(const Label& label, WealthType currency) {
  ShowHeld(label, static_cast<std::int32_t>(currency));
}
