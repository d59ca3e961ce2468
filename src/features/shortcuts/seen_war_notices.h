#pragma once

// Whether the player has opened the notices about the guild's war and the siege since they began. Get it with
// ThisAccount().Of<SeenWarNotices>().
struct SeenWarNotices {
  bool ofWar = false, ofSiege = false;
};
