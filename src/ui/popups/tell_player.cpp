#include "ui/popups/tell_player.h"

#include "core/common_method.h"

void TellPlayer(std::string_view key) {
  CommonMethod::CreateEventOpenTooltip(CommonMethod::GetLocalText(key));
}

void NotifyPlayer(std::string_view text) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(text,
                                                 CommonMethod::GetLocalText("IDS_System_Chat_Notice_001"));
}
