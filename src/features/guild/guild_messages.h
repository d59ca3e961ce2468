#pragma once

// Requests whether the player still has to attend his guild today, which the menu marks.
void AskForGuildAttendance();
// Copies the guild's gold and seals into UserInfo, where windows and prices look for them.
void KeepGuildPurse();
