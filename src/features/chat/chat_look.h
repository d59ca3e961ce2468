#pragma once
#include <string>

#include "engine/base/color.h"
#include "player/social/chat_records.h"

// Appearance of chat lines, in every window that shows them.
Color GetChatTextColor(e_chatting_type kind, e_chat_systemMsg_type about);
// Returns the line for a label, in the line's colour. Markup that a player has typed has no effect.
std::string ColouredText(const ChatMessage& line);
std::string InColour(const Color& colour, std::string_view text);
// Returns the sprite with the square picture of a hero's class, or "" if there is none.
std::string FaceOf(std::int32_t heroClass);
// Returns the name of a grade in a guild, or "" if there is none.
std::string GuildTerm(std::int32_t grade);
