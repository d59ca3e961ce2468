#pragma once
#include <deque>
#include <string>

#include "core/events/event_manager.h"

class Label;
class Toggle;

// Shows the event bus. Buttons post events and open popups. A journal lists who received each event, and
// when.
class EventShowroom : public Component {
 public:
  static void Describe(Kind<EventShowroom>& kind);

  void OnCreate() override;
  void OnDestroy() override;

  void OnPost();
  void OnAtOnce();
  void OnTooltip();
  void OnMessage();
  void OnVictory();

 private:
  void ListenToGreetings();
  void ListenToPopups();
  void Note(const std::string& line);

  Ref<Toggle> isOpen;
  Ref<Label> journal;
  std::deque<std::string> lines;
};
