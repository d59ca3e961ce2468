#pragma once
#include <deque>
#include <memory>
#include <utility>
#include <vector>

#include "engine/scene/object.h"
#include "ui/hub/escape_data.h"
#include "ui/hub/open_windows.h"

class InterfacePart;

// The hub of all windows, which lie below its object for the whole run: two stacks, by which the back key
// closes windows and popups in the reverse order of their opening. A window has a `BackEntry`; what others
// ask for is in `open_windows.h`.
class SupportManager : public Component {
 public:
  using BackStack = std::vector<std::shared_ptr<const EscapeData>>; // the last one lies on top

  static inline Ref<SupportManager> instance;

  static void Describe(Kind<SupportManager>&) {}
  void OnCreate() override;
  void OnFrame() override { EscapeButton(); }
  void OnLateFrame() override;

  // An entry leaves its stack before its callback runs (back_stacks.cpp).
  void OpenUI(BackStack::value_type entry);
  void OpenUIPopup(BackStack::value_type entry);
  void CloseUI(int Type); // whatever lies on top
  void CloseUIAll();
  // Takes it off, wherever it lies, and runs nothing.
  void RemoveEntry(const std::shared_ptr<const EscapeData>& entry);
  // What is open rests unseen while that window is shown, and is there again as it was left
  // (hidden_openers.cpp).
  void HideOpeners(SceneObject& window);
  bool ReplaceHidden(const std::shared_ptr<const EscapeData>& old, BackStack::value_type renewed);
  void DisableBackKeyWhile(SceneObject& whileShown);
  bool MayBeInterrupted() const;
  void EscapeButton();
  // Also for the moment before what rests is back.
  bool IsPopup() const { return !UI_STACK.empty() || !UI_POPUP_STACK.empty() || IsAnyHidden(); }
  // Closes those of the last five that are still open, but for the exit popup.
  void ExceptionCloseUI();

  void Exit(); // what the back key means when nothing is open

  BackStack UI_STACK, UI_POPUP_STACK;
  std::deque<BackStack::value_type> openUIDataQueue; // the last five
  BackStack::value_type MainCategoryEvent, QuestEvent; // held apart from the stacks
  bool IsMainCategoryOpen = false;

 private:
  struct Resting {
    Ref<SceneObject> below; // that window
    BackStack windows, popups;
    BackStack::value_type quest;
    std::vector<std::pair<Ref<InterfacePart>, float>> hidden; // with the alpha that they had
  };

  bool IsAnyHidden() const;
  void Push(BackStack& stack, BackStack::value_type entry);
  void EnqueueOpenUIData(BackStack::value_type data);
  void CloseTopPopup(int Type);
  void CloseMainCategory(int Type);
  void CloseQuestPopup();
  void FallThroughToExit();

  void RemoveHidden(const std::shared_ptr<const EscapeData>& entry);
  void BringBack(); // those that rest below the last window

  std::vector<Resting> resting;
  std::vector<Ref<SceneObject>> backKeyBlockers;
};
