#pragma once

// The level at which the hero got a notice about new goods. Reset when he follows the notice. Get it with
// ThisHero().Of<ProductNotice>().
struct ProductNotice {
  int level = -1; // -1: no notice
  bool isSeen = false;
};

// The hero has seen the notices about goods up to this level. 0 before he enters the game.
struct ToldOfGoods {
  int level = 0;
};

// Returns true if advertising disturbs nobody: no fight, no open window, no message about a new level.
bool MayAdvertise();
