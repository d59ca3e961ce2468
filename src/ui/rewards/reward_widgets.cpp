#include "ui/rewards/reward_widgets.h"

#include "core/common_method.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/ngui_container.h"

COMPONENT(UI_SelectReward);

void UI_SelectReward::Describe(Kind<UI_SelectReward>& kind) {
  kind.Member("checkTweenScale", &UI_SelectReward::checkTweenScale);
}

void UI_SelectReward::Initialize() {
  NGUIContainer widgets(Object());
  item_icon = widgets.GetNGUI<Sprite>("Icon");
  item_bg = widgets.GetNGUI<Sprite>("ItemBG");
  item_name = widgets.GetNGUI<Label>("ItemName");
  item_explain = widgets.GetNGUI<Label>("ItemExplain");
}

void UI_SelectReward::SetItemInfo(std::string_view iconName, std::string_view itemName,
                                  std::string_view itemExplain) {
  CommonMethod::SetSprite(item_icon, iconName);
  if (item_name) item_name->SetText(itemName);
  if (item_explain) item_explain->SetText(itemExplain);
}

void UI_SelectReward::SetItemInfo(std::string_view iconName, std::string_view itemName,
                                  std::string_view itemExplain, std::string_view bgPath) {
  SetItemInfo(iconName, itemName, itemExplain);
  CommonMethod::SetSprite(item_bg, bgPath);
}
