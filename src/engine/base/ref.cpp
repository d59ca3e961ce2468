/*
 * Gives each entity a slot whose generation rises both when it is taken and when it is left, so
 * older references stop matching.
 */
#include "engine/base/ref.h"

#include "engine/base/type_name.h"

MissingReference::MissingReference(const std::type_info& type)
    : std::runtime_error("a call through a reference to " + TypeName(type) + " that reads as none") {}

Entity::Entity() {
  if (freeSlots.empty()) {
    slot = static_cast<std::uint32_t>(slots.size());
    slots.emplace_back();
  } else {
    slot = freeSlots.back();
    freeSlots.pop_back();
  }
  generation = ++slots[slot].generation;
  slots[slot].entity = this;
}

Entity::~Entity() {
  Forget();
}

void Entity::Forget() {
  // Without this, the destructor after an explicit Forget would free the slot twice.
  if (slots[slot].generation != generation) return;
  ++slots[slot].generation;
  slots[slot].entity = nullptr;
  freeSlots.push_back(slot);
}
