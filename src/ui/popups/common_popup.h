#pragma once
#include <string>

#include "core/events/callbacks.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "engine/scene/event_listener.h"
#include "ui/popups/popup.h"

// A panel of the common root, which events open and close. It registers when it is created, and hides before
// it is ever drawn.
class CommonPopup : public Popup, public EventListener {
 public:
  void OnCreate() override;

  // Hides it, and takes its entry off the back stack.
  void Close();

 protected:
  virtual void RegisterEventObject() = 0;

  // An event with another payload than the handler takes is ignored. A payload is good only until the handler
  // returns: keep a copy of what is needed later.
  template <class Self, class Param>
  void Listen(CommonEvent event, void (Self::*handler)(const Param&)) {
    Listen(event, [this, handler](EventParam& payload) {
      if (const auto* param = dynamic_cast<const Param*>(&payload))
        (static_cast<Self*>(this)->*handler)(*param);
    });
  }
  template <class Self>
  void Listen(CommonEvent event, void (Self::*handler)()) {
    Listen(event, [this, handler](EventParam&) { (static_cast<Self*>(this)->*handler)(); });
  }
  void Listen(CommonEvent event, EventManager::EventFunc handler);

  // In front of the others of its depth.
  void Show();
  // Closes first, so that the callback may ask the next question with the same popup.
  void CloseAndRun(VoidVoidDelegate callback);

  // Posts an event of the common UI that carries nothing.
  static void Post(CommonEvent event);
  // Empty when the payload's value is no text.
  static std::string TextOf(const EventParam& payload);
  // The text of the key stands in for an empty one.
  static std::string TextOr(const std::string& text, std::string_view key);
};
