#pragma once
#include "engine/widgets/control.h"

// Shows one of several texts; a click opens a list below it, in which another one can be chosen.
class ChoiceList : public Control {
 public:
  static void Describe(Kind<ChoiceList>& kind);

  // Keeps what is chosen if the new entries hold it, and else chooses the first, which is a change. So is
  // that from no entries to some.
  void SetEntries(std::vector<std::string> newEntries);
  const std::vector<std::string>& Entries() const { return entries; }
  // At first the first entry.
  const std::string& Chosen() const;
  void Choose(std::string_view entry);

  void AddParts() override;
  void OnCreate() override { Show(); }
  void OnClick() override;
  void OnFrame() override;
  void OnDisable() override { Close(); }
  void Close();

  Handlers<> change;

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
