#pragma once

// Returns true if a monster is near the player's hero, so that he can try what a lesson about fighting
// teaches.
bool IsPreyNear();
