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

// Return the start of the letter before or after this byte.
std::size_t LetterBefore(std::string_view text, std::size_t place) {
  if (place > 0) --place;
  while (place > 0 && (text[place] & 0xC0) == 0x80) --place;
  return place;
}

std::size_t LetterAfter(std::string_view text, std::size_t place) {
  if (place < text.size()) ++place;
  while (place < text.size() && (text[place] & 0xC0) == 0x80) ++place;
  return place;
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
  if (cut == text) return; // the player continues to type where he is, or still replaces a suggestion
  const std::size_t end = cut.size();
  Replace(std::move(cut), end);
}

void InputField::Suggest(std::string_view newText) {
  SetText(newText);
  isSuggestion = true;
  Show();
}

void InputField::Replace(std::string newText, std::size_t newCaret, std::size_t newlyComposed) {
  caret = newCaret;
  composed = newlyComposed;
  isSuggestion = isSelected = false;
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
  caret = text.size();
  composed = 0;
  isSelected = false;
  Show();
}

void InputField::OnText(const std::string& typed, bool isComposing) {
  if ((isSuggestion || isSelected) && typed.empty()) return;
  Insert(typed, isComposing);
}

// Replaces the letters that the keyboard was composing. Only adds as much as fits.
void InputField::Insert(std::string_view typed, bool isComposing) {
  const bool replacesAll = isSuggestion || isSelected;
  const std::string before = replacesAll ? "" : text.substr(0, caret - composed);
  const std::string after = replacesAll ? "" : text.substr(caret);
  const std::string wanted = Allowed(typed);
  std::string added = wanted;
  if (limit > 0) {
    const std::size_t most = static_cast<std::size_t>(limit), used = Utf16Length(before + after);
    added = Beginning(wanted, most - std::min(most, used));
  }
  if (added.size() < wanted.size() && whenFull) whenFull(limit);
  Replace(before + added + after, before.size() + added.size(), isComposing ? added.size() : 0);
}

void InputField::Erase(std::size_t begin, std::size_t end) {
  if (isSelected) return Replace("", 0);
  Replace(text.substr(0, begin) + text.substr(end), begin);
}

void InputField::MoveCaret(std::size_t place) {
  caret = place;
  composed = 0;
  isSelected = isSuggestion = false; // the player changes the text instead of replacing it
  Show();
}

void InputField::SelectAll() {
  MoveCaret(text.size());
  isSelected = !text.empty();
  Show();
}

void InputField::OnKey(Key key) {
  if (key == Key::Escape) return GiveKeyboard({});
  const bool isControl = KeyHeld(Key::LeftControl) || KeyHeld(Key::RightControl);
  if (isControl && key == Key{'v'}) return OnText(ThisDevice().Clipboard(), false);
  if (key == Key::Return) {
    if (manyLines) return Insert("\n", false);
    GiveKeyboard({});
    const AsCurrentControl current(Object());
    return submit.Run();
  }
  if (composed > 0) return; // the keyboard itself moves in the composed letters and deletes them
  if (isControl && key == Key{'a'}) return SelectAll();
  if (key == Key::Backspace) return Erase(LetterBefore(text, caret), caret);
  if (key == Key::Delete) return Erase(caret, LetterAfter(text, caret));
  if (key == Key::Left) return MoveCaret(isSelected ? 0 : LetterBefore(text, caret));
  if (key == Key::Right) return MoveCaret(LetterAfter(text, caret));
  if (key == Key::Home) return MoveCaret(0);
  if (key == Key::End) return MoveCaret(text.size());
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
  const bool isHint = text.empty() && !isTyping;
  label->color = isHint || ((isSuggestion || isSelected) && isTyping) ? hintColor : textColor;
  label->style.colorMarks = isHint;
  label->style.mostLines = manyLines ? 0 : 1;
  label->style.fit = manyLines ? TextFit::Shrink : TextFit::Cut;
  if (isHint) return label->SetText(hint);

  std::string before = text.substr(0, caret), after = text.substr(caret);
  if (input == InputKind::Password) {
    for (std::string* part : {&before, &after}) part->assign(ToUtf32(*part).size(), '*');
  }
  const auto write = [&](std::string_view between) {
    label->SetText(EscapeMarkup(before).append(between).append(EscapeMarkup(after)));
  };
  if (!isTyping) return write("");
  write("|");
  // If the line is too long, show the part of it where the player is typing.
  while (!manyLines && !(before.empty() && after.empty()) && label->NaturalSize().x > label->Width()) {
    after.empty() ? before.erase(0, LetterAfter(before, 0)) : after.erase(LetterBefore(after, after.size()));
    write("|");
  }
  // The caret only blinks at the end, or the letters after it would move.
  if (after.empty() && std::fmod(Time().unscaledTime, 2 * blink) >= blink) write("");
}
