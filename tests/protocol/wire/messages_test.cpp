/*
 * Sends a filled sample of every class through Encode and Decode in two editions and expects the
 * same bytes when the result is encoded again. AllClasses collects functions that make an empty
 * message, from the tables and from a list kept by hand, and each check calls them for fresh
 * objects.
 */
#include <gtest/gtest.h>

#include "kit/message_sampler.h"
#include "protocol/content/events.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/travel.h"
#include "protocol/guild/guild_rankings.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/wire/chat_messages.h"
#include "protocol/wire/world_messages.h"

namespace {

using Make = std::function<std::shared_ptr<Packet>()>;

template <class... Messages>
std::vector<Make> Classes() {
  // The pack expands to one function for each type in the list.
  return {[] { return std::make_shared<Messages>(); }...};
}

std::vector<Make> AllClasses() {
  // These classes are in no table, because they have no id, or share one with another class.
  auto classes = Classes<Receive_Event_Bit_Info, Receive_Hero_Reward, Request_MapPortalWarp,
                         Request_Inven_Equip_Jewel_UnMount_ToInven, Request_Rank_Guild_Honor_List,
                         Receive_Rank_Guild_Honor_List, Request_Shop_InApp_Reserve_VY3,
                         Receive_Shop_InApp_Reserve_VY3>();
  const auto add = [&classes](const auto& side) {
    for (const auto& [id, make] : side) classes.push_back(make);
  };
  add(WorldMessages().requests);
  add(WorldMessages().replies);
  add(ChatMessages().requests);
  add(ChatMessages().replies);
  return classes;
}

void ExpectToGoThroughUnchanged(const Make& make, e_Server_Mode edition) {
  const auto sent = make();
  Packet& message = *sent;
  // typeid on a reference to a polymorphic object gives its actual class, so a failure names the
  // class and not Packet.
  SCOPED_TRACE(typeid(message).name());
  MessageSampler sampler;
  // The sampler, Encode and Decode must all get the same edition, because a Layout may differ
  // between them.
  sampler.servermode = edition;
  message.Layout(sampler);
  const auto bytes = Encode(message, edition);
  ASSERT_TRUE(bytes);

  const auto received = make();
  // Clears what the constructor may have set, so the size checked below comes from the bytes.
  received->header = {};
  ASSERT_TRUE(Decode(*received, *bytes, edition));
  EXPECT_EQ(received->header.m_size, bytes->size());
  EXPECT_EQ(Encode(*received, edition), bytes);
  // This holds for a message without a body too: its header is then one byte short.
  EXPECT_FALSE(Decode(*make(), std::span(*bytes).first(bytes->size() - 1), edition)) << "with a byte missing";
}

} // namespace

TEST(Messages, AllGoThroughWriteAndReadUnchanged) {
  for (const Make& make : AllClasses()) {
    ExpectToGoThroughUnchanged(make, e_Server_Mode::GLOBAL);
    ExpectToGoThroughUnchanged(make, e_Server_Mode::KW);
  }
}
