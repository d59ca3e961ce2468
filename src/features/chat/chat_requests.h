#pragma once
#include <cstdint>
#include <string>

// What the client asks of the chat server. Without a connection the player is told so, and nothing goes out.
void SendChatRequestAccount(); // checks in
void SendChatChannelEnter();
void SendChangeChatChannel(std::uint32_t channel); // from 0
void SendChatMessage_Common(const std::string& text);
void SendChatMessage_Party(const std::string& text);
void SendChatMessage_Guild(const std::string& text);
void SendChatMessage_Whisper(const std::string& receiver, const std::string& text);
// Both are answered with a hero's level, power and equipment.
void SendChatMessage_CharacterInfo(const std::string& nickname);
void SendChatMessage_GuildMemberCharacterInfo(const std::string& nickname);
void SendChatBlockUserDelete(const std::string& nickname);
