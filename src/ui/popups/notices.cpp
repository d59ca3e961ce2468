/*
 * Sends the player short messages such as tooltips and notices. The event chooses the kind of
 * message, and the payload is plain text unless an icon, an item or a duration goes with it. A
 * failed command ends up as a tooltip too, with its result code turned into text first.
 */
#include "core/events/notices.h"

#include "core/events/common_event.h"
#include "core/events/event_params.h"
#include "core/helpers/log_mgr.h"
#include "net/web/cmd_result.h"
#include "player/items/item_info.h"
#include "tables/local_text.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/alerts.h"
#include "ui/popups/common_events.h"

using CommonClass::ItemInfo;
using enum CommonEvent;

void CommonMethod::CreateEventOpenTooltipPacketFail(Ref_CmdResult cmd_result) {
  // Two codes have fixed texts. Any other is looked up by its name, so a new code needs a packet
  // error text rather than a new case.
  switch (cmd_result) {
    case Ref_CmdResult::WRONG_POST_ID:
      return ShowTooltipText("SysMsg_not_reward_item");
    case Ref_CmdResult::NOT_ENOUGH_CHARACTER_LEVEL:
      return ShowTooltipText("SysMsg_Character_Level_short");
    default:
      return CreateEventOpenTooltip(GetLocalTextPacketError(NameOf(cmd_result)));
  }
}

void CommonMethod::CreateEventOpenTooltip_Item(std::string_view content, std::shared_ptr<ItemInfo> itemInfo) {
  // content is only a view, so the payload needs its own string to outlast the caller's text.
  PostCommonEvent(OpenTooltipItem, EventParamTooltipItem{std::string(content), std::move(itemInfo)});
}

void CommonMethod::CreateEventOpenTooltipIconDesc(std::string_view iconPath, std::string_view message) {
  auto& param = CommonPayload<EventParamTooltipIconDesc>(OpenTooltip_IconDesc);
  param.icon_path = iconPath;
  param.message = message;
}

void CommonMethod::CreateEventOpenTooltip_Purple(std::string_view content, float duration) {
  // The overload without a duration posts the same event with bare text, so listeners have to
  // expect both payloads.
  auto& param = CommonPayload<EventParamTooltipPurple>(OpenTooltip_Purple);
  param.content = content;
  param.duration = duration;
}

void CommonMethod::CreateEventOpenLog(std::string_view log) {
  // Logged first, so the line is written whether or not a window listens.
  LogMgr::Log(LogEnum::Default, log);
  PostCommonEvent(OpenLog, log);
}

void CommonMethod::CreateEventOpenTooltip(std::string_view content) {
  // Noted before the post, so that the note is there when a listener runs. The manual tooltip
  // makes none.
  TapReply::Note();
  PostCommonEvent(OpenTooltip, content);
}

void CommonMethod::CreateEventOpenTooltip_Manual(std::string_view content) {
  PostCommonEvent(OpenToolTip_Manual, content);
}

void CommonMethod::CreateEventCloseTooltip_Manual() {
  PostCommonEvent(CloseToolTip_Manual);
}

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
