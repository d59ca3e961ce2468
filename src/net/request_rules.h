#pragma once
#include <functional>
#include <initializer_list>

#include "protocol/wire/packet.h"

// What a directory has to say or to do before a request goes out, from a file of its own:
//   const RequestRule leaving({LOBBY_CM_ACCOUNT_CHECKOUT}, [](auto) { CloseWhatIsOpen(); return true; });
// The request isn't sent if it says no. Each has one, so that it doesn't matter who is heard first.
struct RequestRule {
  using Rule = std::function<bool(WorldMap_CM_Protocol request)>;
  RequestRule(std::initializer_list<WorldMap_CM_Protocol> requests, Rule maySend);

  static bool MaySend(WorldMap_CM_Protocol request);
};
