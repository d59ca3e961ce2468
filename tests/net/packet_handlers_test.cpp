/*
 * Checks how message ids find their handlers and classes, and what is logged when an id is given
 * twice. The first test fills its own PacketHandlers, the second uses the shared sets for town,
 * field and any scene, and the last fills a MessageTable.
 */
#include "net/packet_handlers.h"

#include <gmock/gmock.h>

#include "kit/log_lines.h"
#include "protocol/account/session.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_SM_Protocol;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(PacketHandlers, KeepTheFirstHandlerOfAnIdAndHandOutTheMessageItself) {
  const LogLines log;
  PacketHandlers handlers;
  std::shared_ptr<Receive_Error> kept;
  handlers.On<Receive_Error>({SM_ERROR}, [&](const std::shared_ptr<Receive_Error>& error) { kept = error; });
  handlers.Ignore({SM_ERROR});
  EXPECT_THAT(log.lines, ElementsAre("SM_ERROR has a handler already"));
  const auto error = std::make_shared<Receive_Error>(SM_ERROR);
  EXPECT_TRUE(handlers.Handle(error));
  // The handler doesn't get this message, as kept still holds the first one at the end. Handle
  // returns true nevertheless, because the id has a handler.
  EXPECT_TRUE(handlers.Handle(std::make_shared<Receive_Error2>(SM_ERROR))); // a message of another class
  EXPECT_FALSE(handlers.Handle(std::make_shared<Receive_Error2>(SM_ERROR2)));
  EXPECT_EQ(kept, error);
}

namespace {

// The tests never mention the three families below. Constructing them is enough to put their
// handlers into the shared sets, so each needs an id of its own.
constexpr WorldMap_SM_Protocol inBoth{1}, inTown{2}, everywhere{3};
const PacketFamily both(PacketFamily::TownAndField, [](auto& handlers) { handlers.Ignore({inBoth}); });
const PacketFamily all(PacketFamily::Everywhere, [](auto& handlers) { handlers.Ignore({everywhere}); });
const PacketFamily town(PacketFamily::Town, [](auto& handlers) { handlers.Ignore({inTown}); });

} // namespace

TEST(PacketHandlers, OfAScenesKindComeFromTheirFamilies) {
  const LogLines log;
  const auto message = [](WorldMap_SM_Protocol id) { return std::make_shared<Receive_Error>(id); };
  for (const auto* scene : {&PacketHandlers::OfTown(), &PacketHandlers::OfField()}) {
    EXPECT_TRUE(scene->Handle(message(inBoth)));
    EXPECT_TRUE(scene->Handle(message(everywhere)));
  }
  EXPECT_TRUE(PacketHandlers::OfAnyScene().Handle(message(everywhere)));
  EXPECT_FALSE(PacketHandlers::OfAnyScene().Handle(message(inBoth)));
  EXPECT_TRUE(PacketHandlers::OfTown().Handle(message(inTown)));
  EXPECT_FALSE(PacketHandlers::OfField().Handle(message(inTown)));
  EXPECT_THAT(log.lines, IsEmpty());
}

TEST(MessageTable, ReportsARepeatedId) {
  const LogLines log;
  MessageTable table;
  table.Add<Receive_Error>({SM_ERROR});
  table.Add<Receive_Error2>({SM_ERROR});
  // The table reports the id as a number, while PacketHandlers reports the name SM_ERROR for the
  // same id.
  EXPECT_THAT(log.lines, ElementsAre("The message 172042 has a class already"));
}
