#pragma once
#include "core/helpers/hook.h"

// Whether the automatic search for a party has begun. It begins once after sign-in, if the player has chosen
// that. Access: ThisAccount().Of<AutoParty>().
struct AutoParty {
  bool hasBegun = false;
  bool isSearching = false; // the present search has begun in this way
};

// Ends the search for a party if it has begun automatically.
inline constinit Hook<void()> EndAutomaticSearch;
