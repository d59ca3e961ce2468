/*
 * Parses JSON without exceptions and discards text that is nested more than 64 levels deep.
 */
#include "engine/base/json.h"

#include "engine/base/log.h"

nlohmann::json ParseJson(std::string_view text) {
  constexpr int deepest = 64;
  bool isTooDeep = false;
  const auto keep = [&isTooDeep](int depth, nlohmann::json::parse_event_t, const nlohmann::json&) {
    // The flag stays set, so the parser drops whatever it reports after the first value that is
    // too deep.
    isTooDeep = isTooDeep || depth > deepest;
    return !isTooDeep;
  };
  nlohmann::json json = nlohmann::json::parse(text, keep, false);
  if (!isTooDeep) return json;
  LogWarning("Ignored JSON that is nested more than {} levels deep", deepest);
  return nlohmann::json::value_t::discarded;
}
