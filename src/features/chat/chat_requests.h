#pragma once
#include <cstdint>
#include <string>

// Requests to the chat server. Without a connection, they send nothing and show the player a message.
void SendChatRequestAccount(); // checks in
void SendChatChannelEnter();
void SendChangeChatChannel(std::uint32_t channel); // from 0
void SendChatMessage_Common(const std::string& text);
void SendChatMessage_Party(const std::string& text);
void SendChatMessage_Guild(const std::string& text);
void SendChatMessage_Whisper(const std::string& receiver, const std::string& text);
// The server answers `SendChatMessage_CharacterInfo` and `SendChatMessage_GuildMemberCharacterInfo` with the
// hero's level, power and equipment.
void SendChatMessage_CharacterInfo(const std::string& nickname);
void SendChatMessage_GuildMemberCharacterInfo(const std::string& nickname);
void SendChatBlockUserDelete(const std::string& nickname);
