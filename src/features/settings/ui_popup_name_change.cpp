/*
 * Lets the player type a new name and sends it as a guild or a hero request, depending on the type
 * given to Open. Confirming only sends the request and leaves the popup as it is. The success
 * event then shows a message and closes the popup by the same path as the close button, so a
 * refused name can be corrected and sent again.
 */
#include "features/settings/ui_popup_name_change.h"

#include "core/events/common_event_bus.h"
#include "core/events/event_manager.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "net/ask_once.h"
#include "protocol/guild/guild_info.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/popups/ui_common.h"

COMPONENT(UI_PopupNameChange);

using enum WorldMap_CM_Protocol;

namespace {

constexpr int nameLengthCommand = 15;

// Sends the request only if the whole name fits into it. Each change costs a ticket, so a name must not be
// cut.
template <class Request>
void AskIfItFits(Request request) {
  // A name that can't be encoded ends here with a tooltip, before anything is sent.
  if (!Encode(request)) return ShowTooltipText("IDS_Change_Name_TooLong");
  AskOnce(std::move(request), NoCallbacks());
}

} // namespace

void UI_PopupNameChange::Describe(Kind<UI_PopupNameChange>& kind) {
  kind.Widget("InputGroup/InputName", &UI_PopupNameChange::inputName);
  kind.Widget("txt_Title", &UI_PopupNameChange::title);
  kind.Widget("txt_Desc", &UI_PopupNameChange::description);
  kind.Operation("OnClickConfirm", &UI_PopupNameChange::OnClickConfirm);
  kind.Operation("OnClickClose", &UI_PopupNameChange::OnClickClose);
}

void UI_PopupNameChange::Open(NameChangeType type) {
  // Must be set first, because LabelSetting picks the texts by it.
  currType = type;
  LabelSetting();
  EventSetting();
  backEntry.Open(UI_POPUP_STATE::NAME_CHANGE, {this, [] { UI_Common::instance->CloseNameChangeUI(); }});
  // If there is no number for the limit, the field keeps the limit it had, and AskIfItFits still
  // checks the name.
  if (const auto most = CommandNumber(nameLengthCommand, 1)) inputName->limit = *most;
}

// The handler captures this, so it must not outlive the component.
void UI_PopupNameChange::OnDestroy() {
  ForgetCommonEvent(*this, CommonEvent::NameChangeSuccess);
}

void UI_PopupNameChange::LabelSetting() {
  const bool ofGuild = currType == NameChangeType::GUILD;
  title->SetText(Text(ofGuild ? "IDS_GuildNameChange_Title" : "IDS_Change_Nick_Title"));
  description->SetText(Text(ofGuild ? "IDS_GuildNameChange_Desc" : "IDS_Change_Nick_Desc"));
}

void UI_PopupNameChange::EventSetting() {
  OnCommonEvent(*this, CommonEvent::NameChangeSuccess, [this](EventParam& payload) {
    EventReceiveNameChangeSuccess(payload.param.As<NameChangeType>());
  });
}

void UI_PopupNameChange::OnClickConfirm() {
  if (currType == NameChangeType::GUILD) {
    Request_Guild_Name_Change request(CM_GUILD_NAME_CHANGE);
    request.wstrNewGuildName = inputName->Text();
    return AskIfItFits(std::move(request));
  }
  Request_Hero_Nickname_Change request(CM_HERO_NICKNAME_CHANGE);
  request.wstrNewNickName = inputName->Text();
  AskIfItFits(std::move(request));
}

void UI_PopupNameChange::OnClickClose() {
  backEntry.Close();
}

// Takes the type from the event and not from currType, so that the message fits the change that
// was reported.
void UI_PopupNameChange::EventReceiveNameChangeSuccess(NameChangeType changed) {
  ShowTooltipText(changed == NameChangeType::GUILD ? "IDS_GuildNameChange_Success"
                                                   : "IDS_Change_Nick_Success");
  OnClickClose();
}
