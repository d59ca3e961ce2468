#include "engine/scene/asset_faults.h"

#include <utility>

#include "engine/base/log.h"

AssetFaults::AssetFaults() : outer(std::exchange(innermost, this)) {}

AssetFaults::~AssetFaults() {
  innermost = outer;
}

void AssetFaults::Report(std::string fault) {
  if (!innermost) return Log(LogLevel::Error, fault);
  innermost->last = std::move(fault);
}
