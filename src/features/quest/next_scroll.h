#pragma once
#include "protocol/items/inventory.h"

// Uses the next scroll after a scroll's quest is done. The hero then starts its quest automatically.
struct Request_NextScroll : Request_Item_Use {
  using Request_Item_Use::Request_Item_Use;
};
