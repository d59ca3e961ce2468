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

// The action pad of towns, fields and stages. Only draws the buttons; the scene's hero attaches the actions.
// Calls for a button that the layout lacks do nothing.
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

  // Defined in ui_buttons.cpp.

  // Returns the area in which the button can be touched.
  static Ref<TouchArea> GetEventListener(E_BUTTONS button);
  static Ref<SceneObject> GetBtnObject(E_BUTTONS button);
  static Ref<SceneObject> GetTargetUIParent(E_BUTTONS button) { return GetBtnObject(button); }

  void ActiveButton(E_BUTTONS button, bool isActive);
  void SetActiveGameObject(E_BUTTONS button, std::string_view path, bool isActive);
  // Enables or disables the button. If `isDimmed`, a disabled button is covered as in a full cool-time.
  void EnabledButton(E_BUTTONS button, bool isEnabled, bool isDimmed);
  // The gauge of a locked button doesn't fill.
  void SetLockBtn(E_BUTTONS button, bool isLock) { dic_lock_btn[button] = isLock; }
  void SetButtonScale(E_BUTTONS enumButton, const Vec3& changeScale, bool isEnableButtonScale);
  void SetRedDotToButton(E_BUTTONS button, bool isVisible);
  void ShowBtnEffect(E_BUTTONS type, bool isShow);
  void SetAutoIcon(bool isAutoAI, bool isAutoSkill);
  void SetAutoIcon(bool isAuto) { ShowBtnEffect(E_BUTTONS::AUTO, isAuto); }

  // Buttons for riding and resting, in scenes that allow them.
  void SetVehicleIcon();
  void SetVehicleLock();
  void SetRestIcon();
  void SetRestButton(bool bActive) { SetActiveGameObject(E_BUTTONS::REST, "IconSelected", bActive); }

  // Shows a line of text over the pad for two seconds.
  void SetButtonMessage(std::string_view message);
  void DisableButtonMessage();
  Ref<Label> GetButtonMessage() const;
  // `text` is a key of the text table.
  void SetTooltipBalloon(E_BUTTONS enumButton, std::string_view text);

  // Reset the pad for a new scene or hero: the pad of town and field outlives both.
  void Enable_SceneChange();
  void ResetToUnitChange();

  // Defined in ui_buttons_cool_times.cpp.

  // Returns true if the button has a cool-time that is still running.
  bool CheckCoolTime(E_BUTTONS button) const;
  // Draws the cool-time with `coolTime` seconds left. Only skills and quick slots can be touched meanwhile.
  void SetCoolTime(E_BUTTONS button, float coolTime, float maxCool);
  void ClearCoolTime(E_BUTTONS button);
  void ClearQuickSlotCoolTime(E_BUTTONS button);
  void ClearAllSkillCoolTime();
  // Sets whether the button can be touched.
  void EnableUICoolTimeBtn(E_BUTTONS button, bool isEnabled);

  // Defined in ui_buttons_slots.cpp.

  // Shows the charge while the player holds the attack button.
  void StartChargeTime();
  void AccumChargeTime(float currentTime, float chargeTime);
  void EndChargeTime();

  // Adds to a skill's gauge, or sets it if `directionPass`. Returns true if the gauge is full.
  bool AccumSkillSpecialCharge(E_BUTTONS button, float charge, float accumulationMax, bool directionPass);
  void EndSkillSpecialCharge(E_BUTTONS button);
  void EnableSpecialSkillLight(E_BUTTONS button, bool isEnabled);

  // Automatic play never casts manual skills. OnManualSkill, OffManualSkill and ToggleManualSkill also store
  // the player's choice; OnManualSkill lets automatic play cast the skill.
  bool IsManualSkillButton(E_BUTTONS button) const;
  void SetManualSkill(E_BUTTONS button, bool isManualSkill);
  void ToggleManualSkill(E_BUTTONS button) { ChooseManual(button, !IsManualSkillButton(button)); }
  void OnManualSkill(E_BUTTONS button) { ChooseManual(button, false); }
  void OffManualSkill(E_BUTTONS button) { ChooseManual(button, true); }
  // Applies the player's stored choice.
  void UpdateManualSkill(E_BUTTONS button);
  void SetAutoSkillSprite(E_BUTTONS button, bool isAutoSkill);
  void SetAutoSkillSprite(E_BUTTONS button) {
    SetAutoSkillSprite(button, autoCastsAll || !IsManualSkillButton(button));
  }
  bool autoCastsAll = false; // automatic play casts all skills, whatever the player has chosen

  void SetQuickSlotItem(E_BUTTONS button, std::int32_t itemID, int itemCount);
  void ClearQuickSlot(E_BUTTONS button);
  void ShowQuickSlots(); // shows the items that the player has put into the slots
  static void TargetObjectActive(SceneObject& target, std::string_view targetName, bool isActive);
  static void SetQuickSlotSprite(SceneObject& target, std::string_view targetName, std::string_view path,
                                 float alpha);
  static void SetQuickSlotLabel(SceneObject& target, std::string_view targetName, std::string_view text);

  std::vector<ButtonInfo> lst_button;

 private:
  struct Widgets {
    Ref<SceneObject> object;
    Ref<Button> button;
    Ref<Sprite> spt_coolTime, coolTimeGround, spt_chargeTime;
    Ref<Label> coolTimeLabel;
    float pressedScale = 1; // scale that the layout gives the button while it is pressed
  };

  static constexpr std::array quickSlots{E_BUTTONS::ITEM_QUICK_SLOT1, E_BUTTONS::ITEM_QUICK_SLOT2,
                                         E_BUTTONS::ITEM_QUICK_SLOT3, E_BUTTONS::ITEM_QUICK_SLOT4};
  static bool IsQuickSlot(E_BUTTONS button) { return button >= quickSlots[0] && button <= quickSlots[3]; }

  // Returns null widgets if no pad has the button.
  static const Widgets& WidgetsOf(E_BUTTONS button);
  void Register(const ButtonInfo& info);
  void DetachHandlers();
  static Ref<SceneObject> MakeEffect(E_BUTTONS button);
  void OnClickAdReward();
  void OnClickEventBitCoin();

  void DrawCoolTime(E_BUTTONS button, bool drawn);
  void FinishCoolTime(E_BUTTONS button);

  void ChooseManual(E_BUTTONS button, bool isManual);

  // Static, since a scene may have several pads. A newer pad replaces the entries of its buttons.
  static inline std::map<E_BUTTONS, Widgets> dic_button;
  static inline std::map<E_BUTTONS, bool> dic_lock_btn, manualSkillButtons;

  double drawnUntil = 0; // time up to which the cool-times are drawn
  std::map<E_BUTTONS, Ref<SceneObject>> buttonEffects;
};

// Attach an action to a button of the pad. Do nothing if the pad lacks the button. The handler is removed
// when its owner is destroyed.
void OnPadClick(Component& owner, E_BUTTONS button, std::function<void()> handler);
void OnPadPress(Component& owner, E_BUTTONS button, const std::function<void(bool isPress)>& handler);
// Returns true if the button has a cool-time that is still running.
bool Cools(E_BUTTONS button);
// Draws a cool-time that isn't recorded for the hero. The button can be used again at its end.
Routine CountDownOnPad(E_BUTTONS button, float seconds);
