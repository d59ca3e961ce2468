#pragma once
#include <string>
#include <string_view>

#include "kit/headless_game.h"
#include "ui/hub/support_manager.h"
#include "ui/hub/ui_popup_exit.h"

// What the start-up leaves for all windows: the shipped tables, the bus, the common root and the hub.
SupportManager& StartWindows();

// Only tables and hub.
SupportManager& StartHub();

// The text of the shown label at the end of that path, as the player reads it; empty when none is shown.
std::string TextAt(std::string_view path);
bool IsShown(std::string_view path);

// The form of the exit popup; NONE while there is none.
EXIT_POPUP_TYPE ShownExitPopup();
// The same for a test that answers in the player's place: the popup goes without doing anything.
EXIT_POPUP_TYPE TakeExitPopup();

// A game in which windows can open. For one that plays online: WithWindows<OnlineGame>.
template <class Game>
class WithWindows : public Game {
 public:
  SupportManager& hub = StartWindows();
};

using WindowGame = WithWindows<HeadlessGame>;
