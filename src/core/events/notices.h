#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "core/helpers/hook.h"

namespace CommonClass {
struct ItemInfo;
}
enum class Ref_CmdResult : std::int32_t;

// Messages and banners that disappear automatically. They are shown in the next frame, in the order of the
// calls.
namespace CommonMethod {

void CreateEventOpenTooltip(std::string_view content);
void CreateEventOpenTooltipPacketFail(Ref_CmdResult cmdResult);
void CreateEventOpenTooltip_Manual(std::string_view content);
void CreateEventCloseTooltip_Manual();
void CreateEventOpenTooltip_Item(std::string_view content, std::shared_ptr<CommonClass::ItemInfo> itemInfo);
void CreateEventOpenTooltipIconDesc(std::string_view iconPath, std::string_view message);
void CreateEventOpenTooltip_Purple(std::string_view content);
void CreateEventOpenTooltip_Purple(std::string_view content, float duration);
void CreateEventOpenTooltip_Hilight(std::string_view content);
void CreateEventOpenSystemNotice(std::string_view notice);
void CreateEventOpenNotice(std::string_view notice);
void CreateEventCloseNotice();
void CreateEventOpenCenterNotice(std::string_view notice);
void CreateEventOpenLeftNotice(std::string_view notice);
void CreateEventOpenLog(std::string_view log);

} // namespace CommonMethod

// Called when a tooltip is shown, which may be the reply to the player's last tap.
inline constinit Hook<void()> NoteTapReply;

// Lines of the game itself in the chat. If there is no chat, nothing happens.
// Adds the text to the chat, and also shows it as a notice.
inline constinit Hook<void(const std::string& text)> PostSystemNotice;
// Same, but shows no notice while a window is open.
inline constinit Hook<void(const std::string& text)> PostSystemNoticeBelowWindows;
inline constinit Hook<void(const std::string& text)> ShowSystemNoticeInChatWindow;
