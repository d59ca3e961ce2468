#pragma once

// Somebody to fight is within reach of the player's hero: what he is taught about fighting can be tried.
bool IsPreyNear();
