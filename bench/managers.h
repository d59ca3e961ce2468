#pragma once

// What lives through all scenes of the game: settings, tables, bus, hub and common windows. No sound is
// heard.
void MakeManagers();
// Without a connection the HUD stays hidden. This one leads nowhere, and stays so.
void ConnectToNobody();
