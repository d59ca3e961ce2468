#pragma once

// Whether quests go on by themselves is asked once for each hero. False when he has been asked before.
bool AskAboutAutoQuests();
void AnswerAutoQuests(bool on);
