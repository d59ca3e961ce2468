#pragma once
#include <gtest/gtest.h>

#include "net/packet_handlers.h"

// As if the server had said it. Not for what only a town or a field hears.
template <class Message>
void Hear(const Message& message) {
  EXPECT_TRUE(PacketHandlers::OfAnyScene().Handle(std::make_shared<Message>(message)));
}
