#pragma once
#include <functional>

// Runs one frame of the game. `seconds` is the time since the previous frame.
void RunFrame(double seconds);

// Sets the function that draws a frame. Games without a window don't need one.
void SetDrawStep(std::function<void()> draw);
