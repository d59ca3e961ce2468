/*
 * Keeps the rules in one map, which RequestRule's constructor fills and MaySend consults by the
 * request's ID.
 */
#include "net/request_rules.h"

#include <map>

#include "engine/base/log.h"
#include "protocol/wire/protocol_ids.h"

namespace {

std::map<WorldMap_CM_Protocol, RequestRule::Rule>& Rules() {
  // Created on first use, so rules that are global objects in other source files can register
  // during static initialization in any order.
  static std::map<WorldMap_CM_Protocol, RequestRule::Rule> rules;
  return rules;
}

} // namespace

RequestRule::RequestRule(std::initializer_list<WorldMap_CM_Protocol> requests, Rule maySend) {
  for (const WorldMap_CM_Protocol request : requests) {
    // emplace keeps the first rule if there is one already; the second is dropped and logged.
    if (!Rules().emplace(request, maySend).second) LogError("{} has a rule already", NameOf(request));
  }
}

bool RequestRule::MaySend(WorldMap_CM_Protocol request) {
  const auto rule = Rules().find(request);
  // A request without a rule may be sent.
  return rule == Rules().end() || rule->second(request);
}
