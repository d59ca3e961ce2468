#pragma once

// Whether the automatic search for a party has begun. It begins once after sign-in, if the player has chosen
// that. Access: ThisAccount().Of<AutoParty>().
struct AutoParty {
  bool hasBegun = false;
};
