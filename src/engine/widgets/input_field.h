#pragma once
#include "engine/widgets/control.h"

class Label;

NAMED_ENUM(InputKind, int, Any, Number, Password)

// Takes a line of text from the keyboard, or several. A click gives it the keyboard.
class InputField : public Control {
 public:
  static void Describe(Kind<InputField>& kind);

  // All that was typed so far, with the sign that a keyboard is still putting together.
  const std::string& Text() const { return text; }
  // What is longer than the limit is cut off.
  void SetText(std::string_view newText);
  // What is typed next takes its place, unless a part of it was deleted before.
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

  int limit = 0; // in UTF-16 units; 0 for any length
  static inline std::function<void(int limit)> whenFull; // somebody types more than his field holds
  InputKind input = InputKind::Any;
  bool manyLines = false;
  std::string hint; // shown while there is no text
  Color textColor, hintColor{0.6f, 0.66f, 0.76f, 1};
  Ref<Label> label;
  Handlers<> change;
  Handlers<> submit; // Return was pressed, or the keyboard's own button

 private:
  bool HasKeyboard() const { return KeyboardOwner().Get() == this; }
  std::string Allowed(std::string_view typed) const;
  void Show();

  void Replace(std::string newText, std::size_t newlyComposed);

  std::string text;
  std::size_t composed = 0; // bytes at its end that the keyboard may still change
  bool isSuggestion = false;
};
