#pragma once
#include "engine/widgets/control.h"

// Shows the chosen one of several texts. A click opens a list below it, in which the player can
// choose another one.
class ChoiceList : public Control {
 public:
  static void Describe(Kind<ChoiceList>& kind);

  // Replaces the entries. If the chosen one is missing in the new list, chooses the first entry, and runs the
  // handlers of a change.
  void SetEntries(std::vector<std::string> newEntries);
  const std::vector<std::string>& Entries() const { return entries; }
  // Returns the first entry until another one is chosen.
  const std::string& Chosen() const;
  void Choose(std::string_view entry);

  void AddParts() override;
  void OnCreate() override { Show(); }
  void OnClick() override;
  void OnFrame() override;
  void OnDisable() override { Close(); }
  void Close();

  Handlers<> change;
  // Is called when the player opens the list, and when he chooses an entry.
  static inline std::function<void(const ChoiceList&)> whenClicked;

 private:
  void Open();
  void ListenForBackKey(bool on);
  void AddRow(SceneObject& list, const std::string& entry, Vec2 size, float y);
  void CallListeners();
  void Show();

  std::vector<std::string> entries;
  std::string chosen;
  Ref<SceneObject> opened;
};
