#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

// The check-in at the chat server travels enciphered: the frame's length, a uint32 that counts itself, then
// the cipher of the whole message. None when key and message don't go together.
std::optional<std::vector<std::uint8_t>> EncipherFrame(std::string_view publicKey,
                                                       std::span<const std::uint8_t> message);
std::optional<std::vector<std::uint8_t>> DecipherFrame(std::string_view privateKey,
                                                       std::span<const std::uint8_t> frame);
