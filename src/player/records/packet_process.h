#pragma once
#include <string>
#include <string_view>

#include "net/web/web_records.h"

class WebCommands;

// Answers web commands where the client plays without a server: most with an empty record.
class PacketProcess {
 public:
  static void Register(WebCommands& commands);
  // By the answer's own name, "TeamChange". Throws std::invalid_argument for a name that answers nothing, or
  // a request that is no such record.
  static CmdResult Answer(std::string_view name, const std::string& request);
};
