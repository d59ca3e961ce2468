/*
 * Fills one line of a reward list: the condition, the reward's name with its amount, its icon, and
 * a mark for rewards the player has earned.
 */
#include "ui/rewards/ui_pvp_gift_list_item.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/stats/number_texts.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PvpGiftListItem);

void UI_PvpGiftListItem::Describe(Kind<UI_PvpGiftListItem>& kind) {
  kind.Widget("txt_Point", &UI_PvpGiftListItem::pointText);
  kind.Widget("txt_GiftInfo", &UI_PvpGiftListItem::giftInfoText);
  kind.Widget("img_GiftIcon", &UI_PvpGiftListItem::giftIconImage);
  kind.Widget("img_Select", &UI_PvpGiftListItem::selectImage);
}

void UI_PvpGiftListItem::Show(const Gift& gift) {
  pointText->SetText(gift.condition);
  // A gift named Gem with an amount of 5 reads "Gem x5".
  giftInfoText->SetText(fmt::format("{} x{}", gift.name, CommonMethod::GetCommaText(gift.amount)));
  CommonMethod::SetSprite(giftIconImage, gift.icon);
  selectImage->SetActive(gift.isOwn);
}
