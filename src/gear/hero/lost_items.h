#pragma once
#include <string>

// Requests the list of lost items, to show or hide the red dot of their shortcut.
void CheckLostItems();
// Requests the list, and opens the window with it.
void AskForLostItems();
// Tells the player that enchanting has destroyed his piece, and offers to restore it. `results` are those of
// a run of tries, or empty.
void OfferToRestore(const std::string& piece, const std::string& results = {});
