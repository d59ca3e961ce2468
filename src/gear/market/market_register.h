#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "ui/hub/back_entry.h"

class Button;
class CountedItem;
class Label;
class NumberPad;
class Sprite;

// Offers an item of the bag. The player sets the amount, the price of each, and whether buyers need a
// password.
class MarketRegister : public Component {
 public:
  static void Describe(Kind<MarketRegister>& kind);

  void RegisterPopupOpen(const SharedItem& item);
  void RegisterPopupClose() { backEntry.Close(); }

  void RegisterPopupCountLabelClick();
  void RegisterPopupCostLabelClick();
  void RegisterPopupPasswordButtonClick();
  void RegisterPopupEnterButtonClick();

 private:
  std::int64_t GetNeedTradeMinCost() const;
  std::int64_t TotalCost() const { return count * cost; }
  std::int64_t MostCost() const; // highest price of one item with which the total is within the limit
  std::int64_t Commission() const;
  void Select(Ref<Button> field);
  void ShowValues();
  void ShowPassword();
  void RegisterPopupCloseEvent() { Object().SetActive(false); }

  SharedItem item;
  std::int64_t count = 0, cost = 0;
  bool needsPassword = false;
  Ref<CountedItem> registerItemIcon;
  Ref<NumberPad> pad;
  Ref<Button> countField, costField;
  Ref<Label> countLabel, costLabel, totalLabel, commissionLabel, saleFeeLabel, passwordLabel;
  Ref<Sprite> costIcon, totalIcon, commissionImage, passwordSprite;
  Ref<SceneObject> passwordGroup;
  BackEntry backEntry;
};
