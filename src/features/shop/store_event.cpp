/*
 * Posts and subscribes to store events under a single main key, with a shop state deciding whether
 * a listener's handler runs.
 */
#include "features/shop/store_event.h"

#include "features/shop/ui_store_manager.h"

void PostStoreEvent(StoreEvent event, Value payload) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_STORE, event, std::move(payload));
}

void OnStoreEvent(Component& listener, StoreEvent event, StoreState state, EventManager::EventFunc handler,
                  bool whileItHolds) {
  EventManager::instance()
      .CreateEventObject(eEventMainKey::EMK_STORE, event, listener.Object())
      .SetEventFunc(EventOwner<UI_StoreManager>(), static_cast<int>(state), std::move(handler), whileItHolds);
}

void HideOutside(Component& listener, StoreState state) {
  // Passing false reverses the condition, so the handler runs in states other than this one.
  OnStoreEvent(
      listener, StoreEvent::SetMenuTypeButton, state,
      [object = Ref<SceneObject>(listener.Object())](EventParam&) { object->SetActive(false); }, false);
}
