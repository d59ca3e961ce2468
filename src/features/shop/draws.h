#pragma once

struct Purchase;

// Shows the items of a draw as cards. Hides the shop during the draw if it is open.
void RevealDraw(const Purchase& purchase);
