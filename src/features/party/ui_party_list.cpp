#include "features/party/ui_party_list.h"

COMPONENT(UI_PartyList);
