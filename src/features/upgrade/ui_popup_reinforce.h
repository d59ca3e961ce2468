#pragma once
#include "features/items/ui_poup_item_base.h"

class DimButton;
class Price;
class UI_ItemRandomOption;
class UI_ItemStatusInfo;

// The piece of equipment that others are fed to: what it would become, and what that costs. At its highest
// level it can only be combined.
class UI_PopupReinforce : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupReinforce>& kind);

  void InitPopup(const SharedItem& item);
  void ExpAni(const CommonClass::ItemInfo& before, const CommonClass::ItemInfo& now); // after a rise
  void ShowMaterials(const SharedItems& materials);
  bool CanPay() const;

  Ref<UI_ItemStatusInfo> statusInfo;

 private:
  Ref<UI_ItemRandomOption> randomOptionInfo;
  Ref<Label> lb_select_count;
  Ref<Price> lb_costText;
  Ref<DimButton> btn_reinforce, btn_combine;
};
