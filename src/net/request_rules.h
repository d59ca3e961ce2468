#pragma once
#include <functional>
#include <initializer_list>

#include "protocol/wire/packet.h"

// A check or an action before a request is sent. Define it in the source file of the feature that needs it:
//   const RequestRule leaving({LOBBY_CM_ACCOUNT_CHECKOUT}, [](auto) { CloseWhatIsOpen(); return true; });
// If the rule returns false, the request isn't sent. Each request can have only one rule, so their order
// doesn't matter.
struct RequestRule {
  using Rule = std::function<bool(WorldMap_CM_Protocol request)>;
  RequestRule(std::initializer_list<WorldMap_CM_Protocol> requests, Rule maySend);

  static bool MaySend(WorldMap_CM_Protocol request);
};
