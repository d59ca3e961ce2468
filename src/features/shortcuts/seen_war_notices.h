#pragma once
#include "player/seen_numbers.h"

// The notices about the guild's war and the siege. Get them with ThisAccount().Of<SeenWarNotices>().
struct SeenWarNotices {
  SeenNotice ofWar{"guildWar"}, ofSiege{"siege"};
};
