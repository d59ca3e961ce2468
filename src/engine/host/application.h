#pragma once
#include <array>
#include <cstdint>
#include <string>

// Major, minor, build and revision.
inline std::array<std::int32_t, 4> applicationVersion{1, 0, 0, 0};

// The identifier under which this edition of the client is installed; its store gives it.
inline std::string applicationIdentifier;

// The most frames that a second may have.
inline int targetFrameRate = 60;

// Once it is set, the program ends after the frame that runs.
inline bool applicationQuits = false;

// The client was started to work on it: developer shortcuts and overlays are on.
inline bool hasDeveloperTools = false;
