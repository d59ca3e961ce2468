#pragma once

// Asks the player whether quests go on automatically. Returns false if he has been asked before with this
// hero, or if the tables switch the question off.
bool AskAboutAutoQuests();
// Stores the player's answer. The hero starts the next quest at once if both `on` and `setsOut` are true.
void AnswerAutoQuests(bool on, bool setsOut = true);
