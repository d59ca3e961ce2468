#pragma once
#include "engine/widgets/control.h"

class Label;

NAMED_ENUM(InputKind, int, Any, Number, Password)

// A field for one or several lines of text. A click gives it the keyboard.
class InputField : public Control {
 public:
  static void Describe(Kind<InputField>& kind);

  // Returns the text, including letters that the keyboard is still composing.
  const std::string& Text() const { return text; }
  // Cuts the text off at the limit.
  void SetText(std::string_view newText);
  // Shows a suggested text. Typing replaces it, unless the player has deleted a part of it first.
  void Suggest(std::string_view newText);

  void SetHint(std::string_view newHint);

  void AddParts() override;
  void OnCreate() override { Show(); }
  void OnFrame() override;
  void OnDisable() override;
  void OnClick() override;
  void OnText(const std::string& typed, bool isComposing) override;
  void OnKey(Key key) override;
  void OnKeyboard(bool mine) override;

  int limit = 0; // in UTF-16 units; 0: no limit
  static inline std::function<void(int limit)> whenFull; // called when the player types more than fits
  InputKind input = InputKind::Any;
  bool manyLines = false;
  std::string hint; // shown while the text is empty
  Color textColor, hintColor{0.6f, 0.66f, 0.76f, 1};
  Ref<Label> label;
  Handlers<> change;
  Handlers<> submit; // the player has pressed Return, or the button on the keyboard

 private:
  bool HasKeyboard() const { return KeyboardOwner().Get() == this; }
  std::string Allowed(std::string_view typed) const;
  void Show();

  void Replace(std::string newText, std::size_t newCaret, std::size_t newlyComposed = 0);
  void Insert(std::string_view typed, bool isComposing);
  void Erase(std::size_t begin, std::size_t end);
  void MoveCaret(std::size_t place);
  void SelectAll();

  std::string text;
  std::size_t caret = 0; // byte of the text before which the player types
  std::size_t composed = 0; // bytes before the caret that the keyboard may still change
  bool isSuggestion = false;
  bool isSelected = false; // the next letter or deletion replaces the whole text
};
