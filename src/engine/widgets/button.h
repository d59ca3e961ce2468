#pragma once
#include <array>
#include <functional>
#include <optional>

#include "engine/widgets/control.h"

// Reports clicks, and shows on its widget whether it is hovered, pressed or disabled. In a layout, it also
// adds a sprite and a touch area and, if it has a text, a label.
class Button : public Control {
 public:
  static void Describe(Kind<Button>& kind);

  NAMED_MEMBER_ENUM(State, int, Normal, Hover, Pressed, Disabled)
  State GetState() const;
  // Set the sprite and the colour for a state. A state without a sprite uses the one for Normal, or else the
  // widget's own. Colours are multiplied with the widget's own colour.
  void SetSprite(State state, std::string_view name);
  void SetColor(State state, const Color& color);
  void SetText(std::string_view text);
  // If false, the button looks disabled and lets touches pass through. The component stays enabled.
  bool Touchable() const { return touchable; }
  void SetTouchable(bool canBeTouched);

  void AddParts() override;
  void OnCreate() override { Show(); }
  void OnEnable() override { Show(); }
  void OnDisable() override;
  void OnPress(const Touch&) override;
  void OnRelease(const Touch&) override;
  void OnClick() override;
  void OnHover(bool over) override;

  Handlers<> click;
  // Called just before a click that has an effect.
  static inline std::function<void(const Button&)> whenClicked;
  float pressedScale = 1; // scale of the object while the button is pressed

 private:
  struct Look {
    std::string sprite;
    Color color;
  };

  void SetPressed(bool down);
  void Show();
  void ShowSprite(const std::string& name);

  std::array<Look, 4> looks{Look{}, Look{"", {0.9f, 0.95f, 1, 1}}, Look{"", {0.7f, 0.72f, 0.78f, 1}},
                            Look{"", {0.5f, 0.5f, 0.5f, 1}}};
  std::string ownSprite; // the widget's own sprite while it shows the sprite of a state
  std::optional<Vec3> ownScale; // the object's own scale while the button has changed it
  bool touchable = true, hovered = false, pressed = false;
};
