#pragma once
#include <vector>

#include "stage/windows/stage_window.h"

class UI_SequenceManager;
namespace CommonClass {
struct StageResultInfo;
}

// Base of all result windows. A stage has one of them. It opens with the stage's result, and passes that to
// the UI_SequenceManager on its object. Its buttons tell the InGameManager what the player wants to do next.
class ResultWindow : public StageWindow {
 public:
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

  // Handles the back key if no other window is open. Opens the pause, or leaves if a result is shown.
  static void GoBack();

 protected:
  // Binds a button that is disabled at first. Otherwise a player who is still attacking when the fight ends
  // would press it by mistake.
  void BindButton(std::string_view path, InGameEvent raised);
  // Binds the buttons, and registers the events that only this window handles.
  virtual void SetUp() = 0;
  virtual void EventActivate(const EventParam& event);
  virtual void EventInActivate() { Hide(); }

  // Returns an empty result if the event has another kind of value.
  static CommonClass::StageResultInfo ResultOf(const EventParam& event);
  void Play(const CommonClass::StageResultInfo& result) const;
  // Disables the back key for the first seconds. After that, the key leaves the stage.
  void TakeBackKey();
  static void ReleaseBackKey() { withBackKey = {}; }
  // Slides in the panel with the stars and the one with the numbers. Only some layouts have them.
  void SlidePanelsIn() const;
  void Crash() const;

  Ref<UI_SequenceManager> sequenceManager; // if null, the window only appears and disappears

 private:
  static inline Ref<ResultWindow> withBackKey;

  void EventChangeToHighLevelItem() const;
  void ShowAtOnce(); // called when the player touches the screen beside the panels
  bool IsLocked() const;

  double backKeyFrom = 0; // game time from which the back key works
  double shownAt = 0, lockedUntil = 0; // in real time
  std::vector<Ref<Button>> waysOn;
  Ref<SceneObject> crushEffect;
};
