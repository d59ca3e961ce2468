#pragma once
#include <functional>

// Other threads hand calls to the main thread: they run at the start of its next frame, in their order.
void PostToMain(std::function<void()> call);
void RunPosted();
