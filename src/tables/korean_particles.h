#pragma once
#include <string>

// Chooses the particle that fits the word before it: "검을(를)" becomes "검을", "바위을(를)" "바위를". Both
// particles stay behind words whose last sound isn't known, such as words in Latin letters.
std::string WithParticles(std::string text);
