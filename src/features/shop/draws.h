#pragma once

struct Purchase;

// Shows the items of a draw as cards, in the shop's place while that is open.
void RevealDraw(const Purchase& purchase);
