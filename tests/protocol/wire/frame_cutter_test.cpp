/*
 * Feeds streams of bytes to a FrameCutter and compares the messages that it cuts out of them. A
 * message starts with its own length in four bytes, and that length counts these bytes too.
 */
#include "protocol/wire/frame_cutter.h"

#include <gmock/gmock.h>

namespace {

using Bytes = std::vector<std::uint8_t>;

// The length must be at least 4, since it is written over the first four bytes.
Bytes Message(std::uint32_t length, std::uint8_t fill) {
  Bytes message(length, fill);
  std::memcpy(message.data(), &length, sizeof length);
  return message;
}

Bytes Join(const std::vector<Bytes>& messages) {
  Bytes stream;
  for (const Bytes& message : messages) stream.insert(stream.end(), message.begin(), message.end());
  return stream;
}

} // namespace

TEST(FrameCutter, FindsTheMessagesHoweverTheStreamIsSplit) {
  const std::vector<Bytes> messages = {Message(8, 1), Message(30, 2), Message(8, 3), Message(9, 4)};
  const Bytes stream = Join(messages);
  // The stream has 8 + 30 + 8 + 9 = 55 bytes, so the pieces range from single bytes, which split
  // even the lengths, to the whole stream at once.
  for (std::size_t piece = 1; piece <= stream.size(); ++piece) {
    FrameCutter cutter;
    std::vector<Bytes> found;
    for (std::size_t at = 0; at < stream.size(); at += piece) {
      for (Bytes& message : cutter.Add(std::span(stream).subspan(at, std::min(piece, stream.size() - at))))
        found.push_back(std::move(message));
    }
    EXPECT_EQ(found, messages) << "in pieces of " << piece;
  }
}

TEST(FrameCutter, StopsAtALengthThatCannotBe) {
  // 7 and longest + 1 lie just outside the permitted range.
  for (const std::uint32_t length : {0u, 7u, FrameCutter::longest + 1, 0xFFFFFFFFu}) {
    Bytes stream = Message(8, 1);
    const auto* header = reinterpret_cast<const std::uint8_t*>(&length);
    stream.insert(stream.end(), header, header + sizeof length);
    FrameCutter cutter;
    EXPECT_THAT(cutter.Add(stream), testing::ElementsAre(Message(8, 1)));
    EXPECT_EQ(cutter.Fault(), fmt::format("a message can't be {} bytes long", length));
    // After a fault even a proper message is no longer cut out.
    EXPECT_TRUE(cutter.Add(Message(8, 2)).empty());
  }
}
