#pragma once
#include <vector>

#include "engine/scene/object.h"
#include "protocol/items/equipment_upgrade.h"

// Lists the lost equipment that can be had back.
// Not built yet.
class UI_PopupRestore : public Component {
 public:
  static inline Ref<UI_PopupRestore> instance;

  static void Describe(Kind<UI_PopupRestore>&) {}
  void OnCreate() override;
  void Open(const std::vector<CSPACKET_RESTOREBOX_ITEM_INFO>& list) { items = list; }

  std::vector<CSPACKET_RESTOREBOX_ITEM_INFO> items;
};
