#pragma once
#include <functional>

// Does that as soon as the player stands in the world with a connection; not if he ends at the title.
void OnceBack(std::function<void()> then);
