#pragma once
#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"

class InputField;
class Label;

enum class NameChangeType : std::int32_t { CHARACTER, GUILD };

// Asks for a new name of the hero or the guild. Stays open until the server has accepted a name.
class UI_PopupNameChange : public Component {
 public:
  static void Describe(Kind<UI_PopupNameChange>& kind);
  void OnDestroy() override;

  void Open(NameChangeType type);

 private:
  void LabelSetting();
  void EventSetting();
  void OnClickConfirm();
  void OnClickClose();
  void EventReceiveNameChangeSuccess(NameChangeType changed);

  Ref<InputField> inputName;
  Ref<Label> title, description;
  NameChangeType currType = NameChangeType::CHARACTER;
  BackEntry backEntry;
};
