#pragma once

// The lesson in fighting by hand, which a new hero is offered once after the first quest.

// Returns true if the first quest is done, the second isn't, and nobody has offered the lesson yet.
bool IsFirstFightDue();
// Asks the player, and starts the lesson if the answer is yes.
void OfferFirstFight();
