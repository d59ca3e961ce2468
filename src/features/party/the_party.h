#pragma once
#include "player/records_of.h"
#include "player/social/party.h"
#include "world/windows/ui_world_map.h"

inline Party& TheParty() {
  return ThisHero().Of<Party>();
}

// Returns the board of parties that look for partners, or null if it isn't open.
inline Ref<UI_PartyList> PartyBoard() {
  return UI_WorldMap::instance ? UI_WorldMap::instance->GetPartyList() : nullptr;
}
