#pragma once

// Whether the player has been where the notices about the guild's war and the siege lead since they began.
// Get it with ThisAccount().Of<SeenWarNotices>().
struct SeenWarNotices {
  bool ofWar = false, ofSiege = false;
};
