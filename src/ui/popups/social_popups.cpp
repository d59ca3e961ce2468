/*
 * Turns calls about guilds, mail and account details into events on the common bus. Events with
 * named fields get them through the reference that CommonPayload returns, while a single value, or
 * none, goes straight into PostCommonEvent. NotifyRegistered instead opens a title popup.
 */
#include "ui/popups/social_popups.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "protocol/content/events.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenGuildWarNotice(std::int32_t guildState, std::string_view killer,
                                                 std::string_view killedMember) {
  // Keep the reference: with plain `auto` the fields would go into a copy, and the event would not
  // get them.
  auto& param = CommonPayload<EventParamGuildWarNotice>(OpenGuildWarNotice);
  param.notice = guildState;
  param.killer = killer;
  param.killed_member = killedMember;
}

void CommonMethod::CreateEventAddReferrerSuccess(std::string_view userName) {
  CommonPayload<EventParamReferrer>(AddReferrerSuccess).userName = userName;
}

void CommonMethod::CreateEventAddEMailSuccess(std::string_view userEmail) {
  CommonPayload<EventParamEmail>(AddEMailSuccess).emailName = userEmail;
}

void CommonMethod::CreateEventOpenGuildAttendance(std::shared_ptr<RES_GuildAttendDataContainer> attend) {
  PostCommonEvent(OpenGuildAttendance, attend);
}

void CommonMethod::CreateEventOpenGuildInfo(std::shared_ptr<RES_GuildInfoDataContainer> guildInfo) {
  PostCommonEvent(OpenGuildInfo, guildInfo);
}

void CommonMethod::CreateEventOpenMail() {
  PostCommonEvent(OpenMail);
}

void CommonMethod::CreateEventOpenSendMail(Value param) {
  PostCommonEvent(OpenSendMail, std::move(param));
}

// Without callbacks, the button and the back key only end the message. As `seconds` stays 0, it
// waits for one of them.
void NotifyRegistered() {
  // These keys come from an early test, and the tables still use them.
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("후견인 테스트 456"), .text = Text("후견인테스트 123"), .hasCloseButton = false});
}
