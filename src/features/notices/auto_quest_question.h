#pragma once

// Call this when a hero arrives. Applies what the player has chosen for him, or asks whether quests go on
// automatically. Returns true if it asks.
bool AskAboutAutoQuests();
// Stores the choice for the current hero.
void ChooseAutoQuests(bool on);
// Stores the player's answer. If it is yes, the hero starts the next quest at once.
void AnswerAutoQuests(bool on);
