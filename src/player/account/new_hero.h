#pragma once

// ThisAccount().Of<NewHero>(), until he begins the tutorial.
struct NewHero {
  bool isMade = false;
};
