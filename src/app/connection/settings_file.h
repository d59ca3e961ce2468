#pragma once
#include <string>

// Reads the file of the option --settings, whose settings replace the shipped ones. Returns false if that
// fails.
bool TakeSettings(const std::string& file);
// Reads the same file again. A practice server writes it anew at each start, because its ports change, and
// maybe its edition.
void RenewSettings();
