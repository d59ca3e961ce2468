#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "engine/scene/object.h"
#include "ui/hub/escape_data.h"
#include "ui/hub/open_windows.h"

// The hub of all windows. They lie below its object, which exists as long as the game runs. By its two
// stacks, the back key closes the window or popup that was opened last. Windows have a `BackEntry`; the
// functions for other code are in `open_windows.h`.
class SupportManager : public Component {
 public:
  using BackStack = std::vector<std::shared_ptr<const EscapeData>>; // the last one lies on top

  static inline Ref<SupportManager> instance;

  static void Describe(Kind<SupportManager>&) {}
  void OnCreate() override;
  void OnFrame() override { EscapeButton(); }

  // An entry leaves its stack before its callback runs (back_stacks.cpp).
  void OpenUI(BackStack::value_type entry);
  void OpenUIPopup(BackStack::value_type entry);
  void CloseUI(int type); // closes the window or popup that was opened last
  // Closes everything but the questions that wait for the player. With `sceneEnds`, closes those of the
  // scene, too.
  void CloseUIAll(bool sceneEnds = false);
  // Removes the entry, wherever it lies, without running a callback.
  void RemoveEntry(const std::shared_ptr<const EscapeData>& entry);
  void DisableBackKeyWhile(SceneObject& whileShown);
  bool MayBeInterrupted() const;
  void EscapeButton();
  bool IsPopup() const { return !UI_STACK.empty() || !UI_POPUP_STACK.empty(); }
  // Closes the windows and popups that are still open, of the last five that were opened. Leaves the exit
  // popup and the questions open that wait for the player.
  void ExceptionCloseUI();

  void Exit(); // does what the back key does when nothing is open

  BackStack UI_STACK, UI_POPUP_STACK;
  std::deque<BackStack::value_type> openUIDataQueue; // the last five entries that were opened
  // Entries of the main menu and the quest popup, which aren't on the stacks.
  BackStack::value_type MainCategoryEvent, QuestEvent;
  bool IsMainCategoryOpen = false;

 private:
  void Push(BackStack& stack, BackStack::value_type entry);
  void EnqueueOpenUIData(BackStack::value_type data);
  void CloseTopPopup(int type);
  void CloseMainCategory(int type);
  void CloseQuestPopup();
  void FallThroughToExit();

  std::vector<Ref<SceneObject>> backKeyBlockers; // while one is shown, the back key is disabled
};
