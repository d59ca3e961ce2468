#pragma once
#include "player/records_of.h"
#include "player/social/party.h"
#include "world/windows/ui_world_map.h"

inline Party& TheParty() {
  return ThisHero().Of<Party>();
}

// The list of all who look for partners, while it is open.
inline Ref<UI_PartyList> PartyBoard() {
  return UI_WorldMap::instance ? UI_WorldMap::instance->GetPartyList() : nullptr;
}
