#pragma once
#include <string>
#include <string_view>

#include "net/web/web_records.h"

class WebCommands;

// Answers web commands if the client plays without a server, mostly with an empty record.
class PacketProcess {
 public:
  static void Register(WebCommands& commands);
  // `name` is the name of the answer, such as "TeamChange". Throws std::invalid_argument if there is no such
  // answer, or if the request doesn't fit it.
  static CmdResult Answer(std::string_view name, const std::string& request);
};
