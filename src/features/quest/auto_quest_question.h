#pragma once

// Whether quests go on by themselves is asked once for each hero. False when he has been asked before.
bool AskAboutAutoQuests();
// Stores the player's answer. The hero starts the next quest at once if both `on` and `setsOut` are true.
void AnswerAutoQuests(bool on, bool setsOut = true);
