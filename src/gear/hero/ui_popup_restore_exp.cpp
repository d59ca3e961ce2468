/*
 * Fills a popup with the lost experience and the prices of four ways to restore it, and sends the
 * chosen way to the server as a number from 1 to 4. OpenPopup writes the labels once, while the
 * gold and crystal buttons read the price again at each click. Sending a request doesn't close the
 * popup. It closes on the ClosePopupRestoreExp event, on OnClick_Close, or in OnFrame once nothing
 * is left to restore.
 */
#include "gear/hero/ui_popup_restore_exp.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_PopupRestoreExp);

void UI_PopupRestoreExp::Describe(Kind<UI_PopupRestoreExp>& kind) {
  using Self = UI_PopupRestoreExp;
  kind.Widget("Frame/SpriteFrame/lbl_desc", &Self::descLabel);
  kind.Widget("Frame/SpriteFrame/btn_Free/lbl_text", &Self::freeLabel);
  kind.Widget("Frame/SpriteFrame/btn_Gold/lbl_text", &Self::goldLabel);
  kind.Widget("Frame/SpriteFrame/btn_Greenruby/lbl_text", &Self::greenRubyLabel);
  kind.Widget("Frame/SpriteFrame/btn_Item/lbl_text", &Self::itemLabel);
  kind.Operation("OnClick_Free", &Self::OnClick_Free);
  kind.Operation("OnClick_Gold", &Self::OnClick_Gold);
  kind.Operation("OnClick_Greenruby", &Self::OnClick_Greenruby);
  kind.Operation("OnClick_Item", &Self::OnClick_Item);
  kind.Operation("OnClick_Close", &Self::OnClick_Close);
}

void UI_PopupRestoreExp::OpenPopup() {
  instance = *this;
  OnEvent(*this, eEventMainKey::EMK_POPUP_RESTORE_EXP, CommonEvent::ClosePopupRestoreExp,
          [this](EventParam&) { OnClick_Close(); });
  const LostExp& lost = ThisHero().Of<LostExp>();
  const RestorePrices prices = lost.Prices();
  const auto number = [](std::int64_t amount) { return CommonMethod::GetCommaText(amount); };
  descLabel->SetText(Text("IDS_RestoreExp_Desc", number(lost.Amount()), number(prices.freeExp),
                          number(prices.crystals), number(prices.gold)));
  freeLabel->SetText(Text("IDS_RestoreExp_ButtonMsg", lost.UsedFree(), lost.MaxFree()));
  goldLabel->SetText(Text("IDS_RestoreExp_ButtonMsg_01", number(prices.gold)));
  greenRubyLabel->SetText(Text("IDS_RestoreExp_ButtonMsg_02", number(prices.crystals)));
  itemLabel->SetText(Text("IDS_RestoreExp_ButtonMsg_03", number(prices.itemExp)));
  // ClosePopup is handed over as a callback. No method of this class calls it directly, so closing
  // has to go through OnClick_Close.
  Stack(UI_POPUP_STATE::POPUP_RESTORE_EXP, {this, &UI_PopupRestoreExp::ClosePopup});
}

// Closes when the offer ends at midnight.
void UI_PopupRestoreExp::OnFrame() {
  Popup::OnFrame();
  // The amount is read anew in each frame, so the popup notices that it dropped to zero without
  // needing an event.
  if (ThisHero().Of<LostExp>().Amount() == 0) OnClick_Close();
}

void UI_PopupRestoreExp::ClosePopup() {
  // Clear the shared pointer first, so that nobody finds a popup that is about to be destroyed.
  instance = nullptr;
  Object().Destroy();
}

// Shows an alert and sends nothing if `canPay` is false. The check uses the client's own figures,
// and the type travels as a single byte.
void UI_PopupRestoreExp::Ask(int type, bool canPay) {
  if (!canPay) return ShowAlert(Text("IDS_RestoreExp_Wanning_Msg"));
  Request_Hero_LostExp_Restore request(WorldMap_CM_Protocol::CM_HERO_LOSTEXP_RESTORE);
  request.restoreType = static_cast<std::uint8_t>(type);
  AskOnce(request, NoCallbacks());
}

void UI_PopupRestoreExp::OnClick_Free() {
  Ask(1, true); // the server checks whether the player may still do this free of charge
}

void UI_PopupRestoreExp::OnClick_Gold() {
  // The exact price is enough: at a price of 500, 500 gold sends the request and 499 shows the
  // alert.
  Ask(2, UserInfo::instance().GetGold() >= ThisHero().Of<LostExp>().Prices().gold);
}

void UI_PopupRestoreExp::OnClick_Greenruby() {
  Ask(3, UserInfo::instance().GetCrystal() >= ThisHero().Of<LostExp>().Prices().crystals);
}

void UI_PopupRestoreExp::OnClick_Item() {
  // A single item is enough to ask. Which item counts is set by a system variable.
  Ask(4, GameItem::instance->GetItemAmount_UniqueID(SystemVariable(VariableId::lostExpItem)) > 0);
}
