#pragma once

// Returns the seconds since the player last touched the screen, moved the mouse or held a key.
double SecondsUntouched();
// Returns true after a minute without any of these.
bool IsPlayerAway();

// Call this when something that has asked the player closes, because he was away.
void NoteUnanswered();
// Returns true if that has happened since his last touch. Then don't ask him anything else.
bool LeavesUnanswered();
