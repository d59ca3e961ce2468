#pragma once
#include <array>
#include <functional>
#include <optional>

#include "engine/widgets/control.h"

// Reports clicks, and shows on its widget whether it is hovered, pressed or disabled. In a layout it comes
// with a sprite, a touch area and, when it is given a text, a label.
class Button : public Control {
 public:
  static void Describe(Kind<Button>& kind);

  NAMED_MEMBER_ENUM(State, int, Normal, Hover, Pressed, Disabled)
  State GetState() const;
  // A state without a sprite shows the normal one, or else the widget's own; colours are laid over its own.
  void SetSprite(State state, std::string_view name);
  void SetColor(State state, const Color& color);
  void SetText(std::string_view text);
  // An untouchable button looks disabled and lets touches through; the component stays as it is.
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
  static inline std::function<void(const Button&)> whenClicked; // just before a click that does something
  float pressedScale = 1; // of its object, while it is pressed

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
  std::string ownSprite; // of the widget, while that of a state stands in its place
  std::optional<Vec3> ownScale; // of its object, while that has grown
  bool touchable = true, hovered = false, pressed = false;
};
