#pragma once
#include "engine/scene/kind.h"

class GridLayout;
class Label;
class Sprite;
class UI_LevelSliderBar;

// The list of the player's heroes and the details of one. No button of the game opens these windows.

class UI_UnitDetailSkill : public Component {
 public:
  static void Describe(Kind<UI_UnitDetailSkill>& kind);
  void OnCreate() override;

  // level 0: the skill is still locked
  void Initialize(std::int32_t id, int level);

  std::int32_t skillID = 0;
  int skillLevel = 0;

 private:
  Ref<Sprite> skillImageSprite, levelFrameSprite;
  Ref<Label> skillLevelLabel, skillDescriptionLabel;
};

class UI_UnitDetailEquipment : public Component {
 public:
  static void Describe(Kind<UI_UnitDetailEquipment>& kind);

  void Activate(std::int32_t id, int level);

  std::int32_t itemID = 0;
  int itemLevel = 0;

 private:
  Ref<Sprite> equipmentImageSprite;
  Ref<Label> levelLabel;
};

class UI_UnitDetailStatus : public Component {
 public:
  static void Describe(Kind<UI_UnitDetailStatus>& kind);
  void OnCreate() override { Deactivate(); }

  void Activate(std::int32_t /*unitID*/, int /*unitLevel*/, int /*battlePower*/) { Object().SetActive(true); }
  void Deactivate() { Object().SetActive(false); }

 private:
  Ref<SceneObject> obj_statusTextParent;
  Ref<GridLayout> grid;
};

class UI_UnitDetailInfomation : public Component {
 public:
  static inline Ref<UI_UnitDetailInfomation> instance;

  static void Describe(Kind<UI_UnitDetailInfomation>& kind);
  void OnCreate() override { instance = *this; }

  void Initialize(std::int32_t /*id*/) {}

  std::int32_t characterID = 0;
  int characterLevel = 0;
  Ref<UI_LevelSliderBar> ui_levelSlideBar;
  std::vector<Ref<UI_UnitDetailSkill>> ui_skillLayout;
  std::vector<Ref<UI_UnitDetailEquipment>> ui_equipmentLayout;

 private:
  void OnClickStatusDetailWindow() { ui_DetailStatus->Activate(characterID, characterLevel, 0); }

  Ref<Label> lbl_attackPower, lbl_defence, lbl_HealthPoint, lbl_StaminaPoint, lbl_AttackSpeed;
  Ref<UI_UnitDetailStatus> ui_DetailStatus;
};

class UI_UnitDetailWindow : public Component {
 public:
  static void Describe(Kind<UI_UnitDetailWindow>& kind);

  void Activate(std::int32_t /*id*/) {}

  Ref<UI_UnitDetailInfomation> ui_detailImformation;

 private:
  void OnCliclCloseWindow() { Object().SetActive(false); }
  void OnItemTestEXP() {}

  Ref<Sprite> spt_unitImage;
  Ref<Label> lbl_unitName, lbl_battlePower;
};

class UI_TeamManagement_Character_Panel : public Component {
 public:
  static void Describe(Kind<UI_TeamManagement_Character_Panel>& kind);

  // Changes nothing if the tables don't have the hero.
  void Activate(std::int32_t id, int level);

  std::int32_t characterID = 0;
  int characterLevel = 0;

 private:
  void OnClickItem();

  Ref<UI_UnitDetailWindow> ui_detailWindow;
  Ref<Sprite> characterImageSprite;
  Ref<Label> levelLabel, nameLabel;
};

class UI_TeamManagement : public Component {
 public:
  static void Describe(Kind<UI_TeamManagement>& kind);

  std::vector<Ref<UI_TeamManagement_Character_Panel>> lst_panel;

 private:
  void OnClickGotoLobby();
  void OnClickCheatGold() {}
  void OnClickCheatItem() {}
};

// A picture with a text, in the window that describes a stage.
class UI_SummonInfo : public Component {
 public:
  static void Describe(Kind<UI_SummonInfo>& kind);

  // Hides the slot if the id has no picture.
  void Initialize(std::int32_t id, std::string_view text) const;
  void ToggleSlot(bool activate) const;
  // Names of the small portraits of enemies 0 to 3; empty for others.
  static std::string GetEnemyImageName(int id); // nothing calls this
  static std::string GetItemImageName(int /*id*/) { return {}; } // nothing calls this

 private:
  Ref<Sprite> spt_imageFrame, spt_Image, spt_textFrame;
  Ref<Label> lbl_text;
};
