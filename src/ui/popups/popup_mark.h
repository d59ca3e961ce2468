#pragma once

// Held by the answers of a popup, which lets go of them when it closes or another takes its place. Whoever
// asked keeps a weak pointer to it, and so never closes somebody else's popup.
struct PopupMark {};
