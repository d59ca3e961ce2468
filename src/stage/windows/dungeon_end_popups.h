#pragma once
#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class Label;

// Announces how a dungeon has ended. Its button calls a function of the code that has opened it, which also
// closes it. Without such a function, the button is hidden.
class DungeonEndPopup : public CommonPopup {
 public:
  static void Describe(Kind<DungeonEndPopup>& kind);

 protected:
  template <class Param>
  void Open(const EventParam& event) {
    ShowUnderCover();
    const auto* data = dynamic_cast<const Param*>(&event);
    onConfirmMethod = data ? data->onConfirmMethod : OnClickConfirm();
    exitButton->SetActive(onConfirmMethod != nullptr);
  }

  OnClickConfirm onConfirmMethod;

 private:
  void ClickedExitButton() const;

  Ref<SceneObject> exitButton;
};

class UI_Popup_Victory : public DungeonEndPopup {
 public:
  static constexpr std::string_view LB_VICTORY = "Label_StageClear";

  static void Describe(Kind<UI_Popup_Victory>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParam& event);
  void EventClosePopup();
  void DestroyEffect();

  Ref<Label> title;
  Ref<SceneObject> victoryEffect;
};

class UI_Popup_Defeat : public DungeonEndPopup {
 public:
  static void Describe(Kind<UI_Popup_Defeat>& kind) { kind.Extends<DungeonEndPopup>(); }

 private:
  void RegisterEventObject() override;
};
