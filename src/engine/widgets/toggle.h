#pragma once
#include "engine/widgets/control.h"

// Is on or off. Of a group at most one is on; a click chooses another one. Tells its state once when it
// starts, and then every change, that of the one which is switched off first.
class Toggle : public Control {
 public:
  static void Describe(Kind<Toggle>& kind);
  // The one of a group that is on, among those that are shown.
  static Ref<Toggle> Chosen(int group);

  bool On() const { return on; }
  void Set(bool newState);
  void SetText(std::string_view text);

  void AddParts() override;
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  void OnClick() override;

  int group = 0; // 0: by itself
  bool canBeNone = false; // a click on the chosen one of a group switches it off
  Ref<SceneObject> mark; // shown while it is on
  Handlers<bool> change;

 private:
  std::vector<Ref<Toggle>> Others() const;
  void SwitchOthersOff();
  void Change(bool newState);
  void CallListeners();
  void Show();

  bool on = false, started = false;
};
