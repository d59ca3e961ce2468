#include "ui/popups/tell_player.h"

#include "core/common_method.h"

void TellPlayer(std::string_view key) {
  CommonMethod::CreateEventOpenTooltip(CommonMethod::GetLocalText(key));
}
