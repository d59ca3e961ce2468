#pragma once
#include <string>
#include <string_view>

// Returns true if others may read what the player has typed. Otherwise, shows him the text `refusal`. All
// windows use this.
bool MayBeRead(std::string_view text, std::string_view refusal = "IDS_Slang_Word");

// Returns the text as the chat sends it: "[" becomes "[[##]", which no client takes for a mark.
// `EscapeMarkup` prepares it for display.
std::string AsSent(std::string_view typed);
