#pragma once
#include <map>
#include <string_view>
#include <vector>

#include "combat/heroes/pc_buttons.h"
#include "engine/scene/object.h"
#include "engine/widgets/touch_area.h"

class Button;
class Label;
class Sprite;
template <class R>
class RecordMembers;

// The action pad of town, field and stage. It only draws: the hero of the scene attaches the actions. What is
// asked of a button that the layout lacks is skipped.
class UI_Buttons : public Component {
 public:
  struct ButtonInfo {
    static void Describe(RecordMembers<ButtonInfo>& members);

    E_BUTTONS e_button{};
    Ref<SceneObject> obj_button;
  };

  static inline Ref<UI_Buttons> instance;

  static void Describe(Kind<UI_Buttons>& kind);
  void OnCreate() override;
  void OnStart() override;
  // Draws the cool-times that are recorded for the hero.
  void OnFrame() override;

  // ui_buttons.cpp

  // Where the button takes touches.
  static Ref<TouchArea> GetEventListener(E_BUTTONS e_button);
  static Ref<SceneObject> GetBtnObject(E_BUTTONS e_button);
  static Ref<SceneObject> GetTargetUIParent(E_BUTTONS _button) { return GetBtnObject(_button); }

  void ActiveButton(E_BUTTONS e_button, bool isActive);
  void SetActiveGameObject(E_BUTTONS _button, std::string_view _path, bool _isActive);
  // Switches the button's component; dimmed, a disabled one lies under a full sweep.
  void EnabledButton(E_BUTTONS e_button, bool isEnabled, bool isDimmed);
  // A locked button's gauge doesn't fill.
  void SetLockBtn(E_BUTTONS e_button, bool isLock) { dic_lock_btn[e_button] = isLock; }
  void SetButtonScale(E_BUTTONS enumButton, const Vec3& changeScale, bool isEnableButtonScale);
  void SetRedDotToButton(E_BUTTONS _button, bool isVisible);
  void ShowBtnEffect(E_BUTTONS _type, bool _isShow);
  void SetAutoIcon(bool _isAutoAI, bool _isAutoSkill);
  void SetAutoIcon(bool _isAuto) { ShowBtnEffect(E_BUTTONS::AUTO, _isAuto); }

  // Riding and resting, where the scene allows them.
  void SetVehicleIcon();
  void SetVehicleLock();
  void SetRestIcon();
  void SetRestButton(bool bActive) { SetActiveGameObject(E_BUTTONS::REST, "IconSelected", bActive); }

  // A line over the pad, for two seconds. One that comes with each press names the seconds in which it isn't
  // repeated.
  void SetButtonMessage(std::string_view message, double pause = 0);
  void DisableButtonMessage();
  Ref<Label> GetButtonMessage() const;
  // `text` is a key.
  void SetTooltipBalloon(E_BUTTONS enumButton, std::string_view text);

  // The pad of town and field outlives its scenes, and its heroes.
  void Enable_SceneChange();
  void ResetToUnitChange();

  // ui_buttons_cool_times.cpp

  // Whether one is recorded.
  bool CheckCoolTime(E_BUTTONS _button) const;
  // Draws one moment of it. Only skills and quick slots can be touched meanwhile.
  void SetCoolTime(E_BUTTONS e_button, float coolTime, float maxCool);
  void ClearCoolTime(E_BUTTONS e_button);
  void ClearQuickSlotCoolTime(E_BUTTONS e_button);
  void ClearAllSkillCoolTime();
  // Whether it can be touched.
  void EnableUICoolTimeBtn(E_BUTTONS e_button, bool _isEnabled);

  // ui_buttons_slots.cpp

  // While the attack button is held.
  void StartChargeTime();
  void AccumChargeTime(float currentTime, float chargeTime);
  void EndChargeTime();

  // Adds to a skill's gauge, or with `_directionPass` sets it. True when it is full.
  bool AccumSkillSpecialCharge(E_BUTTONS e_button, float charge, float accumulationMax, bool _directionPass);
  void EndSkillSpecialCharge(E_BUTTONS e_button);
  void EnableSpecialSkillLight(E_BUTTONS e_button, bool isEnabled);

  // Automatic play casts no manual skill. On, Off and Toggle store the choice; "On" lets it cast the skill.
  bool IsManualSkillButton(E_BUTTONS button) const;
  void SetManualSkill(E_BUTTONS button, bool isManualSkill);
  void ToggleManualSkill(E_BUTTONS button) { ChooseManual(button, !IsManualSkillButton(button)); }
  void OnManualSkill(E_BUTTONS button) { ChooseManual(button, false); }
  void OffManualSkill(E_BUTTONS button) { ChooseManual(button, true); }
  // Takes the stored choice.
  void UpdateManualSkill(E_BUTTONS button);
  void SetAutoSkillSprite(E_BUTTONS button, bool isAutoSkill);
  void SetAutoSkillSprite(E_BUTTONS button) {
    SetAutoSkillSprite(button, autoCastsAll || !IsManualSkillButton(button));
  }
  bool autoCastsAll = false; // whatever the player has chosen

  void SetQuickSlotItem(E_BUTTONS _button, std::int32_t _itemID, int _itemCount);
  void ClearQuickSlot(E_BUTTONS _button);
  void ShowQuickSlots(); // as the player has filled them
  static void TargetObjectActive(SceneObject& _target, std::string_view _targetName, bool _isActive);
  static void SetQuickSlotSprite(SceneObject& _target, std::string_view _targetName, std::string_view path,
                                 float alpha);
  static void SetQuickSlotLabel(SceneObject& _target, std::string_view _targetName, std::string_view _text);

  std::vector<ButtonInfo> lst_button;

 private:
  struct Widgets {
    Ref<SceneObject> object;
    Ref<Button> button;
    Ref<Sprite> spt_coolTime, bg_coolTime, spt_chargeTime;
    Ref<Label> lbl_coolTime;
    float pressedScale = 1; // as the layout gives it
  };

  static constexpr std::array quickSlots{E_BUTTONS::ITEM_QUICK_SLOT1, E_BUTTONS::ITEM_QUICK_SLOT2,
                                         E_BUTTONS::ITEM_QUICK_SLOT3, E_BUTTONS::ITEM_QUICK_SLOT4};
  static bool IsQuickSlot(E_BUTTONS button) { return button >= quickSlots[0] && button <= quickSlots[3]; }

  // All none for a button that no pad has.
  static const Widgets& WidgetsOf(E_BUTTONS button);
  void Register(const ButtonInfo& info);
  void DetachHandlers();
  static Ref<SceneObject> MakeEffect(E_BUTTONS button);
  void OnClickAdReward();
  void OnClickEventBitCoin();

  void DrawCoolTime(E_BUTTONS button, bool drawn);
  void FinishCoolTime(E_BUTTONS button);

  void ChooseManual(E_BUTTONS button, bool isManual);

  // A later pad replaces the entries of the buttons that it has.
  static inline std::map<E_BUTTONS, Widgets> dic_button;
  static inline std::map<E_BUTTONS, bool> dic_lock_btn, manualSkillButtons;

  double drawnUntil = 0; // of the cool-times
  double messageTime = 0; // of the last line
  std::map<E_BUTTONS, Ref<SceneObject>> dic_btn_effect;
};

// For whoever acts through the pad. A button that it lacks is skipped; a handler goes with its owner.
void OnPadClick(Component& owner, E_BUTTONS button, std::function<void()> handler);
void OnPadPress(Component& owner, E_BUTTONS button, const std::function<void(bool isPress)>& handler);
// Whether a cool-time is recorded for it.
bool Cools(E_BUTTONS button);
// A cool-time that is only drawn. The button is free at its end.
Routine CountDownOnPad(E_BUTTONS button, float seconds);
