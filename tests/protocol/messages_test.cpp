/*
 * Sends a filled sample of each class in the world and chat tables through Encode and Decode, and
 * expects the same bytes when the result is encoded again.
 */
#include <gtest/gtest.h>

#include "kit/message_sampler.h"
#include "protocol/chat_messages.h"
#include "protocol/world_messages.h"

namespace {

void ExpectToGoThroughUnchanged(const auto& classes) {
  for (const auto& [id, make] : classes) {
    SCOPED_TRACE(id);
    const auto sent = make();
    MessageSampler sampler;
    // The sampler walks the same Layout as Encode does, so a field added there is covered without
    // a change here.
    sent->Layout(sampler);
    const auto bytes = Encode(*sent);
    ASSERT_TRUE(bytes);
    const auto received = make();
    ASSERT_TRUE(Decode(*received, *bytes));
    EXPECT_EQ(received->header.m_message, id);
    EXPECT_EQ(received->header.m_size, bytes->size());
    // Comparing bytes spares the classes a comparison of their own.
    EXPECT_EQ(Encode(*received), bytes);
    // One byte less than its fields need: refused.
    if (bytes->size() > PACKETHEADER::size) {
      EXPECT_FALSE(Decode(*make(), std::span(*bytes).first(bytes->size() - 1)));
    }
  }
}

} // namespace

TEST(WorldMessages, GoThroughWriteAndReadUnchanged) {
  ExpectToGoThroughUnchanged(WorldMessages().requests);
  ExpectToGoThroughUnchanged(WorldMessages().replies);
}

TEST(ChatMessages, GoThroughWriteAndReadUnchanged) {
  ExpectToGoThroughUnchanged(ChatMessages().requests);
  ExpectToGoThroughUnchanged(ChatMessages().replies);
}
