#pragma once
#include "engine/widgets/control.h"

// A switch. In a group, at most one toggle is on, and a click chooses another one. Runs `change` once at its
// start and then at each change. The toggle that is switched off runs its handlers first.
class Toggle : public Control {
 public:
  static void Describe(Kind<Toggle>& kind);
  // Returns the visible toggle of the group that is on, or null.
  static Ref<Toggle> Chosen(int group);

  bool On() const { return on; }
  void Set(bool newState);
  void SetText(std::string_view text);

  void AddParts() override;
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  void OnClick() override;

  // Runs before each toggle that the player switches.
  static inline std::function<void(const Toggle&)> whenClicked;

  int group = 0; // 0: belongs to no group
  bool canBeNone = false; // a click on the chosen toggle of a group switches it off
  Ref<SceneObject> mark; // shown while the toggle is on
  Handlers<bool> change;

 private:
  std::vector<Ref<Toggle>> Others() const;
  void SwitchOthersOff();
  void Change(bool newState);
  void CallListeners();
  void Show();

  bool on = false, started = false;
};
