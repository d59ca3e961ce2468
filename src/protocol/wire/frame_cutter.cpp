/*
 * Collects incoming bytes in pending, copies out each complete message and keeps the remainder for
 * the next call. Messages cut before a fault are still returned.
 */
#include "protocol/wire/frame_cutter.h"

#include <fmt/format.h>

#include <cstring>

std::vector<FrameCutter::Message> FrameCutter::Add(std::span<const std::uint8_t> bytes) {
  std::vector<Message> messages;
  if (!fault.empty()) return messages;
  pending.insert(pending.end(), bytes.begin(), bytes.end());
  std::span<const std::uint8_t> rest = pending;
  // A length of 0 ends the loop, both for an incomplete message and for a fault.
  while (const std::uint32_t length = WholeLength(rest)) {
    messages.emplace_back(rest.begin(), rest.begin() + length);
    rest = rest.subspan(length);
  }
  // rest points into pending, so erasing must wait until the loop is done.
  pending.erase(pending.begin(), pending.end() - static_cast<std::ptrdiff_t>(rest.size()));
  return messages;
}

std::uint32_t FrameCutter::WholeLength(std::span<const std::uint8_t> bytes) {
  std::uint32_t length = 0;
  if (bytes.size() < sizeof length) return 0;
  std::memcpy(&length, bytes.data(), sizeof length);
  if (length < shortest || length > longest) {
    fault = fmt::format("a message can't be {} bytes long", length);
    return 0;
  }
  return length <= bytes.size() ? length : 0;
}
