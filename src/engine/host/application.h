#pragma once
#include <array>
#include <cstdint>
#include <string>

// Major, minor, build and revision.
inline std::array<std::int32_t, 4> applicationVersion{1, 0, 0, 0};

// The identifier of this edition of the client in its app store.
inline std::string applicationIdentifier;

// Greatest number of frames per second.
inline int targetFrameRate = 60;

// True while nobody can see the window. Frames are then rare, and say nothing about the device's speed.
inline bool isPictureHidden = false;

// If true, the program ends after the present frame.
inline bool applicationQuits = false;

// True if the client was started by a developer: shortcuts and overlays for developers are enabled.
inline bool hasDeveloperTools = false;
