#pragma once
#include <SDL.h>

// Starts a part of SDL. Returns false if this fails. Ctrl+C and `kill` still end the program at once: SDL
// would turn them into events, and many programs read none.
inline bool StartSdlPart(std::uint32_t part) {
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  return SDL_InitSubSystem(part) == 0;
}
