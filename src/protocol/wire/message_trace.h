#pragma once
#include "protocol/wire/packet.h"

// The log lines about a message that is sent or has been read.
struct MessageTrace {
  std::string_view group; // group of the log to which the lines belong
  std::vector<std::string> lines; // empty for most messages
};

MessageTrace TraceOf(const Packet& message);
