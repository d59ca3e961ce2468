#include "features/costume_shop/ui_costume_shop_list_item.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/costume_shop/costume_item_data.h"
#include "tables/local_text.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CostumeShopListItem);

void UI_CostumeShopListItem::Describe(Kind<UI_CostumeShopListItem>& kind) {
  using Self = UI_CostumeShopListItem;
  kind.Widget("Selected", &Self::SelectImg);
  kind.Widget("Ribbon", &Self::EventBG);
  kind.Widget("Picture", &Self::ItemImg);
  kind.Widget("Name", &Self::NameLabel);
  kind.Widget("Price", &Self::CostLabel);
  kind.Widget("Owned", &Self::owned);
  kind.Operation("OnClickButton", &Self::OnClickButton);
}

void UI_CostumeShopListItem::Init(const CostumeItemData& costume, bool isSelected) {
  constexpr std::uint32_t lastRibbon = 3;
  const CSPACKET_SHOP_TBL_PACKAGEGOODS& goods = costume.Data;
  id = static_cast<std::int32_t>(goods.nID);
  SelectImg->SetActive(isSelected);
  const std::uint32_t tag = goods.m_nPackage_Tag;
  const bool hasRibbon = tag > 0 && tag <= lastRibbon;
  SetShown(EventBG, hasRibbon);
  if (hasRibbon) EventBG->SetName(fmt::format("window/goods_rebon_0{}", tag));
  CommonMethod::SetSprite(ItemImg, goods.m_wstrPackageImage);
  NameLabel->SetText(Text(goods.m_wstrName));
  SetShown(owned, costume.IsOwned());
  SetShown(CostLabel, !costume.IsOwned());
  CostLabel->Show({static_cast<std::int32_t>(goods.m_nWealth_Type), goods.m_nWealth_Value});
}

void UI_CostumeShopListItem::OnClickButton() {
  EventManager::instance().PostEvent(eEventMainKey::EMK_COSTUME_SHOP, CommonEvent::CostumeShopListItemClick,
                                     id);
}
