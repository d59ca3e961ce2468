#pragma once

// The objects that exist in all scenes of the game: settings, tables, bus, hub and common windows. Sound is
// off. Each benchmark makes them again, as the one before has called Lifecycle::EndAll.
void MakeManagers();
// The HUD is hidden without a connection. This one has no server, and stays open.
void ConnectToNobody();
