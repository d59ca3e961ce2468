#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

// The check-in at the chat server is encrypted: the frame has its length, a uint32 that includes itself, then
// the encrypted message. Returns `nullopt` if the key doesn't fit the message.
std::optional<std::vector<std::uint8_t>> EncipherFrame(std::string_view publicKey,
                                                       std::span<const std::uint8_t> message);
std::optional<std::vector<std::uint8_t>> DecipherFrame(std::string_view privateKey,
                                                       std::span<const std::uint8_t> frame);
