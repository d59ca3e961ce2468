#pragma once

// Whether quests go on by themselves is asked once for each hero. False when he has been asked before.
bool AskAboutAutoQuests();
// With setsOut, the hero begins the next quest at once if `on` is true.
void AnswerAutoQuests(bool on, bool setsOut = true);
