#pragma once
#include <string>
#include <string_view>

#include "engine/base/color.h"
#include "hud/stage/ui_team_frame.h"

class Label;
template <class T>
class Kind;

// The player's frame in the HUD, which other code updates by calling its functions.
class UI_UserInfo : public UI_TeamFrame {
 public:
  static inline Ref<UI_UserInfo> instance;

  static void Describe(Kind<UI_UserInfo>& kind);
  void OnCreate() override;

  void SetHp(int hp, int hpMax, bool /*isattack*/);
  void SetMp(int mp, int mpMax);
  void SetSp(int sp, int spMax) { SetSp(static_cast<float>(sp), static_cast<float>(spMax)); }
  void SetSp(float sp, float spMax);
  void SetLevel(float level);
  void SetCurrentUnitInfoData(Ref<SceneObject> target);
  // Shows the data and the level of the hero in play.
  void SetCurrentUnitInfoData() override;
  // Shows a hero in a field. If the class is unknown, logs it and changes nothing.
  void SetWorldUserInfo(std::int32_t characterID, int hp, int maxHp, int level); // nothing calls this
  void Display_PartyHost(bool visible); // nothing calls this
  void RegisterBuffIcon(std::int32_t id, float lifeTime, float value);
  void UnRegisterBuffIcon(std::int32_t id);

  // Defined in ui_user_info_pk.cpp.

  void BtnPKModeChange(int pkMode); // asks the server to change the mode
  void ReceivePKModeChange(int pkMode); // nothing calls this
  void ChangePKMode(int pkMode);
  void PkModeSelectCurser(int mode);
  static std::string_view GetPKModeSpriteName(int mode);
  static Color GetPkStateColor(int mode);
  static std::string GetPkStateText(int mode);
  void OnClickPkStateChange();
  void OnClickPKModePeaceMode() { BtnPKModeChange(0); }
  void OnClickPKModeJudgementMode() { BtnPKModeChange(1); }
  void OnClickPKModePartyAndGuild() { BtnPKModeChange(2); }
  void OnClickPKModeMurdererMode() { BtnPKModeChange(3); }

 private:
  Ref<Sprite> spGage, mpGage, pkIcon;
  Ref<Label> pkText;
};
