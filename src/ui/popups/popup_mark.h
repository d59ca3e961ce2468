#pragma once

// Owned by the callbacks of a popup, which are dropped when the popup closes or shows another question. The
// code that asked keeps a weak pointer to it. If that is expired, the popup is somebody else's, and must not
// be closed.
struct PopupMark {};
