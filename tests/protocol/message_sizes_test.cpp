/*
 * Makes a request for each listed id from the table of world messages, encodes it untouched and
 * compares its length. The sizes include the header, so 8 means a message without a body.
 */
#include <gtest/gtest.h>

#include <utility>

#include "protocol/world_messages.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// With empty texts and lists.
constexpr std::pair<WorldMap_CM_Protocol, std::size_t> requests[] = {
    {CM_WORLD_SELECT, 10},          {CM_HERO_CHARACTER_LIST, 8},
    {CM_CHARACTER_CREATE, 72},      {CM_ACCOUNT_CHARACTER_SELECT, 12},
    {LOBBY_CM_ACCOUNT_CHECKOUT, 8}, {CM_ACCOUNT_EMAIL_REGISTER, 12},
    {CM_SUPPORTER_SET, 16},         {CM_SUPPORTER_INFO, 10},
    {CM_REFERRAL_INFO, 8},
};

} // namespace

TEST(MessageSizes, AreThoseThatTheServerExpects) {
  for (const auto& [id, size] : requests) {
    SCOPED_TRACE(NameOf(id));
    auto request = WorldMessages().MakeRequest(static_cast<std::uint32_t>(id));
    // Ends the whole test, so the ids after a missing one aren't checked.
    ASSERT_TRUE(request);
    EXPECT_EQ(Encode(*request).value().size(), size);
  }
}
