#pragma once
#include <string>
#include <string_view>

// Whether others may read what the player has typed, in any window. If not, he is told so.
bool MayBeRead(std::string_view text, std::string_view refusal = "IDS_Slang_Word");

// As lines go to the chat: "[" travels as "[[##]", which no client takes for a mark. `EscapeMarkup` turns it
// back for labels.
std::string AsSent(std::string_view typed);
