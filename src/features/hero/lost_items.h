#pragma once

// Asks what the player could buy back, only to mark the shortcut that leads there.
void CheckLostItems();
// Shows it, too.
void AskForLostItems();
