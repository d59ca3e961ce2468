#pragma once
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

// Cuts the stream of a connection into its messages, however the bytes arrive. Each message begins with its
// own length, a uint32 that counts itself.
class FrameCutter {
 public:
  using Message = std::vector<std::uint8_t>;

  static constexpr std::uint32_t shortest = 8;
  static constexpr std::uint32_t longest = 8 << 20; // far above any message of the game

  // The messages that these bytes complete.
  std::vector<Message> Add(std::span<const std::uint8_t> bytes);

  // Why the stream makes no sense from here on; nothing more is cut from it.
  const std::string& Fault() const { return fault; }

 private:
  // The length of the message at this place; 0 while it hasn't come whole.
  std::uint32_t WholeLength(std::span<const std::uint8_t> bytes);

  std::vector<std::uint8_t> pending; // the beginning of a message whose rest hasn't come yet
  std::string fault;
};
