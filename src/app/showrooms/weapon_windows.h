#pragma once
#include "engine/scene/kind.h"

class Label;
class Sprite;
class UI_MakeItem;

// Windows for improving a weapon. No button of the game opens them.

class UI_WeaponManagement : public Component {
 public:
  static void Describe(Kind<UI_WeaponManagement>& kind) {
    kind.Operation("Activate", &UI_WeaponManagement::Activate);
  }

  void Activate() {}
};

class UI_WeaponDetail : public Component {
 public:
  static void Describe(Kind<UI_WeaponDetail>& kind);

  void Activate(std::int32_t weaponID, const std::vector<std::int32_t>& /*skillIDs*/) const;

 private:
  void OnClickOrderUnit() const;

  Ref<Sprite> unitImage;
  Ref<Label> unitLevel, unitName;
  std::vector<Ref<Sprite>> spt_SkillImages;
  std::vector<Ref<Label>> lst_status, lbl_skillLevel;
  Ref<SceneObject> obj_orderUnit;
};

class UI_WeaponLevelUp : public Component {
 public:
  static void Describe(Kind<UI_WeaponLevelUp>& kind);

  void Activate(std::int32_t weaponID, int /*weaponLevel*/) const;

 private:
  void OnCliclLevelUp() const;

  Ref<Label> lbl_weaponName, lbl_makeItemName, lbl_itemName, lbl_itemNumber;
  std::vector<Ref<Label>> lbl_statusNames, lbl_statusNumber;
  Ref<UI_MakeItem> uiMakeItem;
};
