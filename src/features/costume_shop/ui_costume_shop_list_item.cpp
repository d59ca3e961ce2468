/*
 * Fills a row of the costume shop from a costume's goods data and turns a click on the row into an
 * event. The row holds no link to the shop: the event carries only the id that the latest Init
 * stored, so Init has to run before a click means anything.
 */
#include "features/costume_shop/ui_costume_shop_list_item.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/costume_shop/costume_item_data.h"
#include "features/shop/shop_event.h"
#include "tables/local_text.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CostumeShopListItem);

void UI_CostumeShopListItem::Describe(Kind<UI_CostumeShopListItem>& kind) {
  using Self = UI_CostumeShopListItem;
  kind.Widget("Selected", &Self::selectImage);
  kind.Widget("Ribbon", &Self::eventBG);
  kind.Widget("Picture", &Self::itemImage);
  kind.Widget("Name", &Self::nameLabel);
  kind.Widget("Price", &Self::costLabel);
  kind.Widget("Owned", &Self::owned);
  kind.Operation("OnClickButton", &Self::OnClickButton);
}

void UI_CostumeShopListItem::Init(const CostumeItemData& costume, bool isSelected) {
  constexpr std::uint32_t lastRibbon = 3;
  const CSPACKET_SHOP_TBL_PACKAGEGOODS& goods = costume.Data;
  id = static_cast<std::int32_t>(goods.nID);
  selectImage->SetActive(isSelected);
  const std::uint32_t tag = goods.m_nPackage_Tag;
  // Tag 0 means no ribbon. Tags 1 to 3 give the sprites goods_rebon_01 to goods_rebon_03; a tag of
  // 4 hides the ribbon instead of asking for a sprite by that number.
  const bool hasRibbon = tag > 0 && tag <= lastRibbon;
  SetShown(eventBG, hasRibbon);
  if (hasRibbon) eventBG->SetName(fmt::format("window/goods_rebon_0{}", tag));
  CommonMethod::SetSprite(itemImage, goods.m_wstrPackageImage);
  nameLabel->SetText(Text(goods.m_wstrName));
  SetShown(owned, costume.IsOwned());
  SetShown(costLabel, !costume.IsOwned());
  // The price is set even while the owned note hides it. LoweredByEvent gets the type and amount
  // together, so the label shows what the event leaves to pay.
  costLabel->Show(LoweredByEvent({static_cast<std::int32_t>(goods.m_nWealth_Type), goods.m_nWealth_Value}));
}

void UI_CostumeShopListItem::OnClickButton() {
  EventManager::instance().PostEvent(eEventMainKey::EMK_COSTUME_SHOP, CommonEvent::CostumeShopListItemClick,
                                     id);
}
