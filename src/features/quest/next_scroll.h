#pragma once
#include "protocol/items/inventory.h"

// The use of the scroll that follows one that is done: its quest is taken up by itself.
struct Request_NextScroll : Request_Item_Use {
  using Request_Item_Use::Request_Item_Use;
};
