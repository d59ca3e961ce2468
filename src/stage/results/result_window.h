#pragma once
#include <vector>

#include "stage/windows/stage_window.h"

class UI_SequenceManager;
namespace CommonClass {
struct StageResultInfo;
}

// What all result windows share. A stage holds one; it opens with the stage's result, which it hands to the
// sequence on its object, and its buttons tell the runner how the player goes on.
class ResultWindow : public StageWindow {
 public:
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

  // What the back key means where only the stage is: its pause or, over a result, the exit.
  static void GoBack();

 protected:
  // It rests at first: whoever still strikes when the fight ends would choose without reading.
  void BindButton(std::string_view path, InGameEvent raised);
  // Binds the buttons, and listens to what only this window hears.
  virtual void SetUp() = 0;
  virtual void EventActivate(const EventParam& event);
  virtual void EventInActivate() { Hide(); }

  // Another payload shows as an empty result.
  static CommonClass::StageResultInfo ResultOf(const EventParam& event);
  void Play(const CommonClass::StageResultInfo& result) const;
  // The back key is dead for the first seconds, and then means the exit.
  void TakeBackKey();
  static void ReleaseBackKey() { withBackKey = {}; }
  // For layouts with a panel of stars and one of numbers.
  void SlidePanelsIn() const;
  void Crash() const;

  Ref<UI_SequenceManager> sequence_manager; // without one, the window only shows and hides

 private:
  static inline Ref<ResultWindow> withBackKey;

  void EventChangeToHighLevelItem() const;
  void ShowAtOnce(); // by a touch beside the panels
  bool IsLocked() const;

  double backKeyFrom = 0; // on the game's clock
  double shownAt = 0, lockedUntil = 0; // in real time
  std::vector<Ref<Button>> waysOn;
  Ref<SceneObject> fx_crush;
};
