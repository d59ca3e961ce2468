#pragma once
#include <string>

// Requests the list of lost items, to show or hide the red dot of their shortcut.
void CheckLostItems();
// Requests the list, and opens the window with it.
void AskForLostItems();
// Says that enchanting has destroyed the piece with that name, and offers to restore it. `results` says what
// a run of tries has brought before. It is empty after a single try.
void OfferToRestore(const std::string& piece, const std::string& results = {});
