#include "engine/widgets/input_field.h"

#include "engine/base/game_time.h"
#include "engine/base/unicode.h"
#include "engine/host/device.h"
#include "engine/host/input.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"

COMPONENT(InputField);

namespace {

constexpr double blink = 0.5; // seconds

std::string Cut(std::string_view text, int limit) {
  return limit > 0 ? Beginning(text, static_cast<std::size_t>(limit)) : std::string(text);
}

void DropFirst(std::string& text) {
  do {
    text.erase(0, 1);
  } while (!text.empty() && (text[0] & 0xC0) == 0x80);
}

void DropLast(std::string& text) {
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
  if (!text.empty()) text.pop_back();
}

} // namespace

void InputField::Describe(Kind<InputField>& kind) {
  kind.Extends<Control>();
  kind.Name("input");
  kind.Member("text", &InputField::text);
  kind.Member("limit", &InputField::limit);
  kind.Member("input", &InputField::input);
  kind.Member("manyLines", &InputField::manyLines);
  kind.Member("hint", &InputField::hint);
  kind.Member("textColor", &InputField::textColor);
  kind.Member("hintColor", &InputField::hintColor);
  kind.Member("label", &InputField::label);
  kind.Member("change", &InputField::change);
  kind.Member("submit", &InputField::submit);
}

void InputField::AddParts() {
  if (!Object().Get<Widget>()) Object().Add<Sprite>().SetName("common/field");
  Object().GetOrAdd<TouchArea>();
  if (label) return;
  label = Caption(Object());
  label->style.bold = false;
  label->style.align = TextAlign::Left;
}

void InputField::SetText(std::string_view newText) {
  std::string cut = Cut(newText, limit);
  const bool isSame = cut == text; // if the text doesn't change, the keyboard can continue composing
  Replace(std::move(cut), isSame ? composed : 0);
}

void InputField::Suggest(std::string_view newText) {
  SetText(newText);
  isSuggestion = true;
  Show();
}

void InputField::Replace(std::string newText, std::size_t newlyComposed) {
  composed = newlyComposed;
  isSuggestion = false;
  if (newText == text) return;
  text = std::move(newText);
  Show();
  const AsCurrentControl current(Object());
  change.Run();
}

void InputField::SetHint(std::string_view newHint) {
  hint = newHint;
  Show();
}

std::string InputField::Allowed(std::string_view typed) const {
  std::string allowed(typed);
  if (input == InputKind::Number) std::erase_if(allowed, [](char sign) { return sign < '0' || sign > '9'; });
  std::erase_if(allowed, [this](unsigned char sign) { return sign < ' ' && (sign != '\n' || !manyLines); });
  return allowed;
}

void InputField::OnClick() {
  if (Enabled()) GiveKeyboard(*this);
}

// Called when the field gets or loses the keyboard. Text that was being composed stays as it is.
void InputField::OnKeyboard(bool) {
  composed = 0;
  Show();
}

void InputField::OnText(const std::string& typed, bool isComposing) {
  if (isSuggestion && typed.empty()) return;
  const std::size_t settled = isSuggestion ? 0 : text.size() - composed;
  const std::string wanted = text.substr(0, settled) + Allowed(typed);
  std::string all = Cut(wanted, limit);
  if (all.size() < wanted.size() && whenFull) whenFull(limit);
  const std::size_t added = std::max(all.size(), settled) - settled;
  Replace(std::move(all), isComposing ? added : 0);
}

void InputField::OnKey(Key key) {
  if (key == Key::Escape) return GiveKeyboard({});
  if (key == Key::Backspace) {
    if (composed > 0) return; // the keyboard deletes the composed letters itself
    std::string shorter = text;
    DropLast(shorter);
    return SetText(shorter);
  }
  if (key == Key{'v'} && (KeyHeld(Key::LeftControl) || KeyHeld(Key::RightControl)))
    return OnText(ThisDevice().Clipboard(), false);
  if (key != Key::Return) return;
  if (manyLines) return SetText(text + "\n");
  GiveKeyboard({});
  const AsCurrentControl current(Object());
  submit.Run();
}

void InputField::OnFrame() {
  if (HasKeyboard()) Show();
}

// Releases the keyboard, or the field would still take the keys that are meant for the game.
void InputField::OnDisable() {
  if (HasKeyboard()) GiveKeyboard({});
}

void InputField::Show() {
  if (!label) return;
  const bool isTyping = HasKeyboard();
  std::string shown = text;
  if (input == InputKind::Password) shown.assign(ToUtf32(shown).size(), '*');
  const bool isHint = shown.empty() && !isTyping;
  if (isHint) shown = hint;
  label->color = isHint || (isSuggestion && isTyping) ? hintColor : textColor;
  label->style.colorMarks = isHint;
  label->style.mostLines = manyLines ? 0 : 1;
  label->style.fit = manyLines ? TextFit::Shrink : TextFit::Cut;
  const bool caret = isTyping && std::fmod(Time().unscaledTime, 2 * blink) < blink;
  const auto write = [&](std::string_view end) {
    label->SetText((isHint ? shown : EscapeMarkup(shown)).append(end));
  };
  write(isTyping ? "|" : "");
  // If the line is too long, show its end, where the player is typing.
  while (isTyping && !manyLines && !shown.empty() && label->NaturalSize().x > label->Width()) {
    DropFirst(shown);
    write("|");
  }
  if (!caret) write("");
}
