/*
 * Makes a message for each id in the world table, fills it, and expects it to survive Encode and
 * Decode byte for byte.
 */
#include "protocol/world_messages.h"

#include <gtest/gtest.h>

#include "kit/message_sampler.h"

TEST(WorldMessages, GoThroughWriteAndReadUnchanged) {
  for (const std::uint32_t id : WorldMessages().Ids()) {
    SCOPED_TRACE(id);
    auto sent = WorldMessages().Make(id);
    MessageSampler sampler;
    sent->Layout(sampler);
    const auto bytes = Encode(*sent);
    ASSERT_TRUE(bytes);
    // A second, fresh object, so a field that Decode misses can't still hold the sent value.
    auto received = WorldMessages().Make(id);
    ASSERT_TRUE(Decode(*received, *bytes));
    EXPECT_EQ(received->header.m_message, id);
    EXPECT_EQ(received->header.m_size, bytes->size());
    EXPECT_EQ(Encode(*received), bytes);
    // One byte less than its fields need: refused.
    if (bytes->size() > PACKETHEADER::size) {
      EXPECT_FALSE(Decode(*WorldMessages().Make(id), std::span(*bytes).first(bytes->size() - 1)));
    }
  }
}
