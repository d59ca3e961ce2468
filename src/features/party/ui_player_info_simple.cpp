#include "features/party/ui_player_info_simple.h"

COMPONENT(UI_PlayerInfo_Simple);
