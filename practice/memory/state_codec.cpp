/*
 * Reads and writes texts and lengths for StateCodec, and compares the shapes of saved and present
 * data. Reads go through Take, which checks the bounds and moves the position. After a failure it
 * hands out no more bytes.
 */
#include "practice/memory/state_codec.h"

namespace practice {
namespace {

// Returns the rest of the text from the closing bracket of the present record on.
std::string_view EndOfRecord(std::string_view shape) {
  for (int depth = 0; !shape.empty(); shape.remove_prefix(1)) {
    if (shape.front() == ')' && depth-- == 0) break;
    if (shape.front() == '(') ++depth;
  }
  return shape;
}

} // namespace

std::optional<std::uint32_t> StateCodec::Length() {
  std::uint32_t length = 0;
  if (position == end) return std::nullopt;
  Number(length);
  if (length > end - position) failed = true; // each element has at least one byte
  return failed ? std::nullopt : std::optional(length);
}

const std::uint8_t* StateCodec::Take(std::size_t count) {
  // Subtracting can't overflow, while `position + count` could with a damaged length.
  if (failed || count > end - position) {
    failed = true;
    return nullptr;
  }
  return &written[std::exchange(position, position + count)];
}

void StateCodec::Text(std::string& text) {
  if (mode == Mode::Describe) {
    shape += 't';
  } else if (mode == Mode::Write) {
    auto length = static_cast<std::uint32_t>(text.size());
    Number(length);
    bytes.insert(bytes.end(), text.begin(), text.end());
  } else if (const auto length = Length()) {
    const auto* first = *length == 0 ? nullptr : Take(*length);
    text = first ? std::string(first, first + *length) : std::string();
  }
}

bool IsReadable(std::string_view written, std::string_view wanted) {
  while (!written.empty() && !wanted.empty()) {
    if (written.front() != wanted.front()) {
      // A difference is allowed only where one record ends first. "(4t)" and "(4t8)" differ at ')'
      // and '8'; both skip to their closing bracket and match. "(4t)" and "(48)" differ within
      // both records, so they don't.
      if (written.front() != ')' && wanted.front() != ')') return false;
      written = EndOfRecord(written);
      wanted = EndOfRecord(wanted);
      if (written.empty() || wanted.empty()) return false;
    }
    written.remove_prefix(1);
    wanted.remove_prefix(1);
  }
  return written.empty() && wanted.empty();
}

} // namespace practice
