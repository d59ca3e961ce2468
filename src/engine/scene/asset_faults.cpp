/*
 * Links the live objects into a stack through `outer`, so they must be destroyed in reverse order
 * of creation; a newer error replaces the stored one.
 */
#include "engine/scene/asset_faults.h"

#include <utility>

#include "engine/base/log.h"
#include "engine/base/missing.h"

AssetFaults::AssetFaults() : outer(std::exchange(innermost, this)) {}

AssetFaults::~AssetFaults() {
  innermost = outer;
}

void AssetFaults::Report(std::string fault) {
  if (!innermost) return Log(LogLevel::Error, fault);
  innermost->last = std::move(fault);
}

void AssetFaults::ReportMissing(std::string_view asset) {
  if (!innermost) return ::ReportMissing("asset", asset);
  Report(fmt::format("there is no asset {}", asset));
}
