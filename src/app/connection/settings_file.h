#pragma once
#include <string>

// Reads the file of the option --settings, whose settings replace the shipped ones. Returns false if that
// fails.
bool TakeSettings(const std::string& file);
// Reads the same file again. A practice server replaces it at each start, because its ports and maybe its
// edition change.
void RenewSettings();
