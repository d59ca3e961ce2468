#pragma once

// Runs one frame of the game, `seconds` after the one before.
void RunFrame(double seconds);
