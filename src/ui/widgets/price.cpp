/*
 * Writes prices and held amounts on labels. Price checks its colour again on every frame, so it
 * follows the purse without listening for changes. HeldAmount instead rewrites its text when the
 * purse or the bag changes. Both ask Cost::Held, which looks up a currency in UserInfo and
 * anything else in the bag.
 */
#include "ui/widgets/price.h"

#include "core/helpers/common_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(Price);

namespace {

class HeldAmount : public Component {
 public:
  static void Describe(Kind<HeldAmount>&) {}
  void OnCreate() override {
    for (const Change what : {Change::Purse, Change::Bag}) OnChange(*this, what, [this] { Show(id); });
  }
  void Show(std::int32_t newId) {
    // Kept for the listeners from OnCreate, which show the same id again after a change.
    id = newId;
    Object().Get<Label>()->SetText(id == 0 ? "" : CommonMethod::GetCommaText(Cost(id, 0).Held()));
  }

 private:
  std::int32_t id = 0;
};
COMPONENT(HeldAmount);

} // namespace

void ShowHeld(const Label& label, std::int32_t id) {
  label.Object().GetOrAdd<HeldAmount>().Show(id);
}

std::int64_t Cost::Held() const {
  if (GameItem::GetItemType_ProductType(id) == ProductType::Goods)
    return UserInfo::instance().GetGoods(static_cast<WealthType>(id));
  return GameItem::instance ? GameItem::instance->GetItemAmount_UniqueID(id) : 0;
}

void Price::Describe(Kind<Price>& kind) {
  kind.Member("icon", &Price::icon);
}

void Price::Show(Cost asked) {
  cost = asked;
  lacksTokens = false;
  Object().Get<Label>()->SetText(CommonMethod::GetCommaText(cost.amount));
  if (icon)
    CommonMethod::SetSprite(icon,
                            GameItem::GetIconSpritePath(GameItem::GetItemType_ProductType(cost.id), cost.id));
  ShowColor();
}

void Price::ShowTokens(double amount, double held) {
  // Show clears lacksTokens and writes the amount 0, so the real text and the flag have to be set
  // after it.
  Show({WealthType::Ferl, 0});
  Object().Get<Label>()->SetText(CommonMethod::GetCommaText(amount));
  // A held value of -1 never counts as too little, but 3 held for a price of 5 does.
  lacksTokens = held >= 0 && held < amount;
  ShowColor();
}

void Price::ShowColor() const {
  // With an id of 0, as before the first Show, the label keeps its own colours.
  if (cost.id != 0) ColorAmount(*Object().Get<Label>(), CanPay());
}

void ColorAmount(Label& label, bool isPayable, const Color& payable) {
  constexpr Color shadow{0, 0, 0, 0.44f}, brightEdge{1, 0.95f, 0.88f, 1};
  label.color = isPayable ? payable : CommonData::color_lack;
  label.style.outline = isPayable ? shadow : brightEdge;
}
