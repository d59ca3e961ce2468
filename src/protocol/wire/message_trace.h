#pragma once
#include "protocol/wire/packet.h"

// What the log tells of a message that is sent or has been read.
struct MessageTrace {
  std::string_view group; // of the log
  std::vector<std::string> lines; // of most messages none
};

MessageTrace TraceOf(const Packet& message);
