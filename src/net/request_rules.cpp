#include "net/request_rules.h"

#include <algorithm>
#include <map>
#include <vector>

namespace {

std::map<WorldMap_CM_Protocol, std::vector<RequestRule::Rule>>& Rules() {
  static std::map<WorldMap_CM_Protocol, std::vector<RequestRule::Rule>> rules;
  return rules;
}

} // namespace

RequestRule::RequestRule(std::initializer_list<WorldMap_CM_Protocol> requests, Rule maySend) {
  for (const WorldMap_CM_Protocol request : requests) Rules()[request].push_back(maySend);
}

bool RequestRule::MaySend(WorldMap_CM_Protocol request) {
  const auto rules = Rules().find(request);
  return rules == Rules().end() ||
         std::ranges::all_of(rules->second, [request](const Rule& maySend) { return maySend(request); });
}
