#pragma once
#include "engine/scene/object.h"

class Button;

// Asks the player to confirm with a check mark that he wants to delete his account, and then deletes it.
class UI_Popup_GameOut : public Component {
 public:
  static void Describe(Kind<UI_Popup_GameOut>& kind);
  void OnStart() override { Initialize(); }

  void OpenPopup() { Initialize(); }

 private:
  void Initialize() { SetCheck(false); }
  void OnClickAgreeCheckBox() { SetCheck(!check); }
  void OnClickAgree();
  void SetCheck(bool given);

  bool check = false;
  Ref<SceneObject> checkSprite;
  Ref<Button> agreeButton;
};
