#pragma once
#include <string>

#include "engine/base/color.h"
#include "player/social/chat_records.h"

// How lines look, wherever they are shown.
Color GetChatTextColor(e_chatting_type kind, e_chat_systemMsg_type about);
// For a label: in its colour, between marks; whatever a player typed is plain text.
std::string ColouredText(const ChatMessage& line);
std::string InColour(const Color& colour, std::string_view text);
// The square picture of a hero's class; "" for none.
std::string FaceOf(std::int32_t heroClass);
// What a grade in a guild is called; "" for none.
std::string GuildTerm(std::int32_t grade);
