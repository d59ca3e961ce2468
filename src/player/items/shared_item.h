#pragma once
#include <memory>
#include <vector>

namespace CommonClass {
struct ItemInfo;
}

// Inventory and windows share the records of items.
using SharedItem = std::shared_ptr<CommonClass::ItemInfo>;
using SharedItems = std::vector<SharedItem>;
