#pragma once
#include <array>
#include <map>
#include <string_view>
#include <vector>

#include "combat/heroes/pc_buttons.h"
#include "engine/scene/component.h"

class Button;
struct CharacterStatus;
class Label;
class Sprite;
enum class E_CHARACTER : std::int32_t;
template <class T>
class Kind;
template <class R>
class RecordMembers;

// Sets the pictures on the buttons of the pad.
class UI_ButtonIcons : public Component {
 public:
  struct ButtonIconInfo {
    static void Describe(RecordMembers<ButtonIconInfo>& members);

    E_BUTTONS e_buttonType{};
    Ref<Button> button;
    Ref<Sprite> buttonBackIcon;
    Ref<Label> label; // the level that unlocks the button
  };

  static inline Ref<UI_ButtonIcons> instance;

  static void Describe(Kind<UI_ButtonIcons>& kind);
  void OnCreate() override;

  // Uses only the file name of the path: the sprite is in the button's atlas. Level 0 hides the level.
  static void SetButtonIcon(E_BUTTONS button, std::string_view iconPath, int level);
  static void SetButtonIcon(E_BUTTONS button, std::int32_t skillId);

  // Sets all buttons for a hero. Skill 0 leaves a slot empty.
  static void SetButtonIcon(std::int32_t characterID, const std::array<std::int32_t, skillSlots>& skills);
  static void SetButtonIcon(const CharacterStatus& status);
  // Sets all buttons for the player's current hero; ignores the class.
  static void SetButtonIcon(E_CHARACTER /*character*/);

  static void SetSkillIcon(E_BUTTONS button, std::int32_t skillId);
  static void SetSkillIcon_MMO(E_BUTTONS button, std::int32_t skillId);

  static void SetAutoIcon(bool isAutoAI, bool /*isAutoSkill*/);
  static void SetTargetModeIcon(bool isTargetMode);
  static void SetPKModeIcon(int /*pkMode*/) {} // does nothing: no button shows this mode

  std::vector<ButtonIconInfo> lst_buttonIcon;

 private:
  // Static, since a scene may have several pads. A newer pad replaces the entries of its buttons.
  static inline std::map<E_BUTTONS, ButtonIconInfo> dic_buttonIcon;
};
