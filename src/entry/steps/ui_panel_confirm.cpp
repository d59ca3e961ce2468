/*
 * Fills and shows a message window with one button. Set writes the texts and stores the callback
 * before it activates the window, so the first click already finds the callback. A click runs the
 * callback stored last, and does nothing if that one is empty.
 */
#include "entry/steps/ui_panel_confirm.h"

#include "engine/widgets/label.h"
#include "entry/steps/entry_manager.h"

COMPONENT(UI_PanelConfirm);

void UI_PanelConfirm::Describe(Kind<UI_PanelConfirm>& kind) {
  kind.Widget("Frame/LabelTitle", &UI_PanelConfirm::titleLabel);
  kind.Widget("Frame/LabelContent", &UI_PanelConfirm::contentLabel);
  kind.Widget("Frame/ButtonOK/Label", &UI_PanelConfirm::confirmLabel);
  kind.Operation("OnClickConfirm", &UI_PanelConfirm::OnClickConfirm);
}

void UI_PanelConfirm::Set(std::string_view title, std::string_view contents, VoidVoidDelegate onConfirm) {
  titleLabel->SetText(title);
  contentLabel->SetText(contents);
  confirmLabel->SetText(EntryManager::GetLocalize("IDS_System_NetworkButton"));
  confirm = std::move(onConfirm);
  Object().SetActive(true);
}

void UI_PanelConfirm::OnClickConfirm() {
  // call a copy, because the callback may set another one
  if (const VoidVoidDelegate callback = confirm) callback();
}
