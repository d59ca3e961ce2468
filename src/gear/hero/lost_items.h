#pragma once

// Requests the list of lost items, to show or hide the red dot of their shortcut.
void CheckLostItems();
// Requests the list, and opens the window with it.
void AskForLostItems();
