#pragma once

// Whether the player has just created a hero who hasn't begun the tutorial yet: ThisAccount().Of<NewHero>().
struct NewHero {
  bool isMade = false;
};
