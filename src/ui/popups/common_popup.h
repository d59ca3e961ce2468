#pragma once
#include <string>

#include "core/events/callbacks.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "engine/scene/event_listener.h"
#include "ui/popups/popup.h"

// A popup below the common root that events open and close. It registers for its events when it is created,
// and hides before it is drawn.
class CommonPopup : public Popup, public EventListener {
 public:
  void OnCreate() override;

  // Hides the popup and removes its entry from the back stack.
  void Close();

 protected:
  virtual void RegisterEventObject() = 0;

  // An event whose payload has another type than the handler's parameter is ignored. The payload is only
  // valid until the handler returns: copy what is needed later.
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

  // Shows the popup in front of others with the same depth.
  void Show();
  // Shows a popup whose opener has raised a cover over the screen. Closing the popup lowers the cover. If the
  // popup was open already, lowers one of the two covers.
  void ShowUnderCover();
  // Closes the popup first, so that the callback can ask the next question with the same popup.
  void CloseAndRun(VoidVoidDelegate callback);

  // Posts an event without a payload to the common popups.
  static void Post(CommonEvent event);
  // Returns an empty string if the payload's value isn't a string.
  static std::string TextOf(const EventParam& payload);
  // Returns the text, or that of the key if the text is empty.
  static std::string TextOr(const std::string& text, std::string_view key);
};
