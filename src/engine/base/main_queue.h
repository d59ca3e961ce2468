#pragma once
#include <functional>

// Lets other threads call functions on the main thread. The calls run in order at the start
// of the next frame.
void PostToMain(std::function<void()> call);
void RunPosted();
