#pragma once
#include "core/events/event_manager.h"

class EntryButton;
class Label;
class Sprite;
class UI_TopMenu;
struct EntryPayment;

// What the lobbies of tower, weekly trials and sealed memories share. A widget posts what was clicked, the
// lobby changes its content's data, and the widgets redraw from that.
class TrialLobby : public Component {
 public:
  static void Describe(Kind<TrialLobby>& kind);
  void OnDestroy() override;

  // The handler runs for as long as both the widget and the lobby live.
  static void Listen(Component& widget, eEventMainKey main, EventSubKey sub, EventManager::EventFunc handler);

 protected:
  virtual eEventMainKey Events() const = 0;

  // Without a key the page keeps its name.
  void Open(std::string_view pageNameKey, int tutorial);
  static void PlayMusic();
  virtual void SetBackButtonToLobby();

  Ref<UI_TopMenu> top_menu;
};

// Each lobby's enumeration of events has a MainKeyOf.
void PostToLobby(auto event, Value param = {}) {
  EventManager::instance().PostEvent(MainKeyOf(event), event, std::move(param));
}
// The handler takes the event's payload, or nothing.
template <class Handler>
void OnLobbyEvent(Component& widget, auto event, Handler handler) {
  TrialLobby::Listen(widget, MainKeyOf(event), event, [handler](EventParam& payload) {
    if constexpr (std::invocable<Handler>) {
      handler();
    } else {
      handler(payload);
    }
  });
}

// False, with the fault in the place of the price, when the tables lack the ticket.
bool ShowEntry(const EntryButton& button, const EntryPayment& payment);

// Compares the hero's level with that of a stage: easy, normal or hard.
class LevelGrade : public Component {
 public:
  static void Describe(Kind<LevelGrade>& kind);
  // 0 easy, 1 normal, 2 hard.
  static int GradeOf(int heroLevel, int stageLevel);

  void Show(std::int32_t stageId) const;

 private:
  static constexpr int grade_count = 3;

  Ref<Label> gradeLabel, heroLevelLabel, stageLevelLabel;
  Color color_easy, color_normal, color_hard;
  std::string sprite_none, sprite_easy, sprite_normal, sprite_hard;
};
