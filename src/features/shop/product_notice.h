#pragma once

// The level that brought the hero a notice of new goods, until he follows it: ThisHero().Of<ProductNotice>().
struct ProductNotice {
  int level = -1; // none
};

// The level up to which he has heard what the shop has for it; 0 before he has come.
struct ToldOfGoods {
  int level = 0;
};

// Nobody is called to the shop out of a fight, a window or the news of his level.
bool MayAdvertise();
