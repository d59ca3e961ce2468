#pragma once

// What lives through all scenes of the game: settings, tables, bus, hub and common windows. No sound is
// heard. Each benchmark begins with nothing, as the one before has called Lifecycle::EndAll.
void MakeManagers();
// Without a connection the HUD stays hidden. This one leads nowhere, and stays so.
void ConnectToNobody();
