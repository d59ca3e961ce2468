#pragma once

// What lives through all scenes of the game: settings, tables, bus, hub and common windows. No sound is
// heard.
void MakeManagers();
