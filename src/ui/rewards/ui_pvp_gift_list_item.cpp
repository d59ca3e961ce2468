#include "ui/rewards/ui_pvp_gift_list_item.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/stats/number_texts.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PvpGiftListItem);

void UI_PvpGiftListItem::Describe(Kind<UI_PvpGiftListItem>& kind) {
  kind.Widget("txt_Point", &UI_PvpGiftListItem::txt_Point);
  kind.Widget("txt_GiftInfo", &UI_PvpGiftListItem::txt_GiftInfo);
  kind.Widget("img_GiftIcon", &UI_PvpGiftListItem::img_GiftIcon);
  kind.Widget("img_Select", &UI_PvpGiftListItem::img_Select);
}

void UI_PvpGiftListItem::Show(const Gift& gift) {
  txt_Point->SetText(gift.condition);
  txt_GiftInfo->SetText(fmt::format("{} x{}", gift.name, CommonMethod::GetCommaText(gift.amount)));
  CommonMethod::SetSprite(img_GiftIcon, gift.icon);
  img_Select->SetActive(gift.isOwn);
}
