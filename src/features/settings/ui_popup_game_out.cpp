/*
 * Keeps the check mark and the agree button in step, both starting unchecked at each opening, and
 * asks for the withdrawal of the account when the player agrees.
 */
#include "features/settings/ui_popup_game_out.h"

#include "engine/widgets/button.h"
#include "net/ask_once.h"
#include "protocol/account/account.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/widgets/dim_button.h"

COMPONENT(UI_Popup_GameOut);

void UI_Popup_GameOut::Describe(Kind<UI_Popup_GameOut>& kind) {
  kind.Widget("Frame/SpriteFrame/btn_check/spt_check", &UI_Popup_GameOut::checkSprite);
  kind.Widget("Frame/SpriteFrame/ButtonTwo", &UI_Popup_GameOut::agreeButton);
  kind.Operation("OnClickAgreeCheckBox", &UI_Popup_GameOut::OnClickAgreeCheckBox);
  kind.Operation("OnClickAgree", &UI_Popup_GameOut::OnClickAgree);
}

// Every change of check goes through here, so that the sprite and the button can't disagree with
// it.
void UI_Popup_GameOut::SetCheck(bool given) {
  check = given;
  checkSprite->SetActive(check);
  AllowTouch(*agreeButton, check, "IDS_WhyNot_Tick");
}

void UI_Popup_GameOut::OnClickAgree() {
  AskOnce(Request_AccountWithdrawal(WorldMap_CM_Protocol::CM_ACCOUNT_WITHDRAWAL), NoCallbacks());
}
