#pragma once
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

// Splits the data of a connection into its messages, whatever the size of the pieces in which it arrives.
// Each message begins with its own length, a uint32 that includes itself.
class FrameCutter {
 public:
  using Message = std::vector<std::uint8_t>;

  static constexpr std::uint32_t shortest = 8;
  static constexpr std::uint32_t longest = 8 << 20; // far above any message of the game

  // Returns the messages that these bytes complete.
  std::vector<Message> Add(std::span<const std::uint8_t> bytes);

  // Why the rest of the data can't be read; after this error no more messages are returned.
  const std::string& Fault() const { return fault; }

 private:
  // The length of the message at this place; 0 until the whole message has arrived.
  std::uint32_t WholeLength(std::span<const std::uint8_t> bytes);

  std::vector<std::uint8_t> pending; // the beginning of an incomplete message
  std::string fault;
};
