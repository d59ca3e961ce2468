#pragma once
#include <functional>

// Runs one frame of the game, `seconds` after the one before.
void RunFrame(double seconds);

// What draws a frame when its turn has come; none in a game without a window.
void SetDrawStep(std::function<void()> draw);
