/*
 * Keeps the look of a button in step with its state. The events only set the flags `hovered` and
 * `pressed`; GetState derives the state from them and from whether the button is enabled and
 * touchable, and Show applies the matching look to the widget. Whatever changes a flag must
 * therefore call Show afterwards, directly or through SetPressed, which also changes the scale.
 */
#include "engine/widgets/button.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"

COMPONENT(Button);

void Button::Describe(Kind<Button>& kind) {
  kind.Extends<Control>();
  kind.Name("button");
  kind.Member("click", &Button::click);
  kind.Member("ownSprite", &Button::ownSprite);
  kind.Member("pressedScale", &Button::pressedScale);
  kind.Property("touchable", &Button::Touchable, &Button::SetTouchable);
  kind.Setting("text", &Button::SetText);
  // Registers two properties for a state, such as "hoverSprite" and "hoverColor". The setters go
  // through SetSprite and SetColor, so a change is visible at once. The lambdas capture copies,
  // because they outlive this call.
  const auto look = [&kind](const std::string& name, State state) {
    const auto index = static_cast<std::size_t>(state);
    kind.Property(
        name + "Sprite", [index](const Button& button) { return button.looks[index].sprite; },
        [state](Button& button, const std::string& sprite) { button.SetSprite(state, sprite); });
    kind.Property(
        name + "Color", [index](const Button& button) { return button.looks[index].color; },
        [state](Button& button, const Color& color) { button.SetColor(state, color); });
  };
  look("normal", State::Normal);
  look("hover", State::Hover);
  look("pressed", State::Pressed);
  look("disabled", State::Disabled);
}

void Button::AddParts() {
  // An object that already has some widget keeps it; the standard sprite is only for bare objects.
  if (!Object().Get<Widget>()) Object().Add<Sprite>().SetName("common/button");
  Object().GetOrAdd<TouchArea>();
}

// The order of the checks decides which state wins: disabled before pressed, and pressed before
// hovered.
Button::State Button::GetState() const {
  if (!Enabled() || !touchable) return State::Disabled;
  if (pressed) return State::Pressed;
  return hovered ? State::Hover : State::Normal;
}

void Button::SetSprite(State state, std::string_view name) {
  looks[static_cast<std::size_t>(state)].sprite = name;
  if (state == GetState() || state == State::Normal) Show(); // other states may use the normal sprite, too
}

void Button::SetColor(State state, const Color& color) {
  looks[static_cast<std::size_t>(state)].color = color;
  if (state == GetState()) Show();
}

void Button::SetText(std::string_view text) {
  Caption(Object()).SetText(text);
}

void Button::SetTouchable(bool canBeTouched) {
  if (std::exchange(touchable, canBeTouched) == canBeTouched) return;
  // Switches off the touch area as well, so that it doesn't hold back touches. The flags are
  // cleared below without waiting for a release.
  if (const Ref<TouchArea> area = Object().Get<TouchArea>()) area->SetEnabled(touchable);
  hovered = false;
  SetPressed(false);
}

void Button::SetPressed(bool down) {
  pressed = down;
  // Restores the object's own scale first. Otherwise a second press without a release would shrink
  // it twice, with a `pressedScale` of 0.9 to 0.81.
  if (ownScale) Object().SetLocalScale(*std::exchange(ownScale, std::nullopt));
  // Asks for the state instead of `down`, so a disabled button doesn't change its scale.
  if (GetState() == State::Pressed && pressedScale != 1) {
    ownScale = Object().LocalScale();
    Object().SetLocalScale(*ownScale * pressedScale);
  }
  Show();
}

void Button::Show() {
  const Look& look = looks[static_cast<std::size_t>(GetState())];
  if (const Ref<Widget> widget = Object().Get<Widget>()) widget->shade = look.color;
  ShowSprite(look.sprite.empty() ? looks[static_cast<std::size_t>(State::Normal)].sprite : look.sprite);
}

// Shows the sprite of a state. If the name is empty, shows the widget's own sprite again.
void Button::ShowSprite(const std::string& name) {
  const Ref<Sprite> sprite = Object().Get<Sprite>();
  if (!sprite || (name.empty() && ownSprite.empty())) return;
  if (name.empty()) return sprite->SetName(std::exchange(ownSprite, ""));
  // Saves the name only while `ownSprite` is empty. When the button goes from hovered to pressed,
  // the sprite on show belongs to a state and must not be saved as the widget's own.
  if (ownSprite.empty() && sprite->GetAtlas()) ownSprite = sprite->GetAtlas()->path + "/" + sprite->Name();
  sprite->SetName(name);
}

// Clears both flags, so the button doesn't look hovered or pressed when it is enabled again, and
// gives the object its own scale back.
void Button::OnDisable() {
  hovered = false;
  SetPressed(false);
}

void Button::OnPress(const Touch&) {
  SetPressed(true);
}

void Button::OnRelease(const Touch&) {
  SetPressed(false);
}

void Button::OnClick() {
  if (!Enabled() || !touchable) return;
  if (whenClicked && !click.Empty()) whenClicked(*this);
  click.Run();
}

void Button::OnHover(bool over) {
  hovered = over;
  Show();
}
