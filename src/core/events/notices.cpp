/*
 * Turns calls from game code into events on the common event bus. Plain messages travel as bare
 * text through PostCommonEvent, and closing events carry nothing. Messages with several values use
 * a parameter struct, either passed complete or filled in through the reference from
 * CommonPayload.
 */
#include "core/events/notices.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "core/helpers/log_mgr.h"

using CommonClass::ItemInfo;
using enum CommonEvent;

// The text is copied into a string of its own, so the caller's buffer may go away before the event
// is handled. The event shares ownership of the item.
void CommonMethod::CreateEventOpenTooltip_Item(std::string_view content, std::shared_ptr<ItemInfo> itemInfo) {
  PostCommonEvent(OpenTooltipItem, EventParamTooltipItem{std::string(content), std::move(itemInfo)});
}

void CommonMethod::CreateEventOpenTooltipIconDesc(std::string_view iconPath, std::string_view message) {
  // The reference matters: with a plain auto, the fields would be set on a copy and lost.
  auto& param = CommonPayload<EventParamTooltipIconDesc>(OpenTooltip_IconDesc);
  param.icon_path = iconPath;
  param.message = message;
}

void CommonMethod::CreateEventOpenTooltip_Purple(std::string_view content, float duration) {
  auto& param = CommonPayload<EventParamTooltipPurple>(OpenTooltip_Purple);
  param.content = content;
  param.duration = duration;
}

void CommonMethod::CreateEventOpenLog(std::string_view log) {
  LogMgr::Log(LogEnum::Default, log);
  PostCommonEvent(OpenLog, log);
}

void CommonMethod::CreateEventOpenTooltip(std::string_view content) {
  // Of the tooltips posted here, only this one counts as a possible reply to a tap.
  NoteTapReply();
  PostCommonEvent(OpenTooltip, content);
}

void CommonMethod::CreateEventOpenTooltip_Manual(std::string_view content) {
  PostCommonEvent(OpenToolTip_Manual, content);
}

void CommonMethod::CreateEventCloseTooltip_Manual() {
  PostCommonEvent(CloseToolTip_Manual);
}

// Posts the same event as the overload with a duration, but with the bare text as its payload.
void CommonMethod::CreateEventOpenTooltip_Purple(std::string_view content) {
  PostCommonEvent(OpenTooltip_Purple, content);
}

void CommonMethod::CreateEventOpenTooltip_Hilight(std::string_view content) {
  PostCommonEvent(OpenTooltip_Hilight, content);
}

void CommonMethod::CreateEventOpenSystemNotice(std::string_view notice) {
  PostCommonEvent(OpenSystemNotice, notice);
}

void CommonMethod::CreateEventOpenNotice(std::string_view notice) {
  PostCommonEvent(OpenNotice, notice);
}

void CommonMethod::CreateEventCloseNotice() {
  PostCommonEvent(CloseNotice);
}

void CommonMethod::CreateEventOpenCenterNotice(std::string_view notice) {
  PostCommonEvent(OpenCenterNotice, notice);
}

void CommonMethod::CreateEventOpenLeftNotice(std::string_view notice) {
  PostCommonEvent(OpenLeftNotice, notice);
}
