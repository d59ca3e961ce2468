#pragma once
#include <string>
#include <string_view>

#include "kit/headless_game.h"
#include "ui/hub/support_manager.h"
#include "ui/hub/ui_popup_exit.h"

// Creates what the start-up creates for all windows: the shipped tables, the event bus, the common root and
// the hub.
SupportManager& StartWindows();

// Creates only the shipped tables and the hub.
SupportManager& StartHub();

// Returns the text of the label with the given path, as the player reads it. Returns an empty text if no such
// label is shown.
std::string TextAt(std::string_view path);
bool IsShown(std::string_view path);

// Returns the type of the exit popup, or NONE if it isn't open.
EXIT_POPUP_TYPE ShownExitPopup();
// Returns the type of the exit popup, and closes it without an answer. For tests that act in the player's
// place.
EXIT_POPUP_TYPE TakeExitPopup();

// A game in which windows can open. For one that plays online: WithWindows<OnlineGame>.
template <class Game>
class WithWindows : public Game {
 public:
  SupportManager& hub = StartWindows();
};

using WindowGame = WithWindows<HeadlessGame>;
