#pragma once
#include <functional>
#include <optional>

#include "engine/drawing/text_layout.h"
#include "engine/widgets/widget.h"

// Shows a text. Without a given width or height, the label is as large as its text. A text that is too large
// for a given box is written smaller, unless the style says otherwise.
class Label : public Widget {
 public:
  static void Describe(Kind<Label>& kind);
  Label() { style.fit = TextFit::Shrink; }

  // Finds the text for a key such as "IDS_Yes", which layouts may contain. The game sets this function.
  using Lookup = std::function<std::optional<std::string>(std::string_view key)>;
  static void SetLookup(Lookup lookup);

  const std::string& Text() const { return text; }
  // Returns the text that the label shows. If the label has a key, this is the key's text.
  std::string ShownText() const;
  void SetText(std::string_view newText) { text = newText; }

  Vec2 Size() const override;
  Vec2 NaturalSize() const override;
  // Returns the positions of the letters. Always up to date.
  const TextLayout& Layout() const;
  void Draw(Canvas& canvas, const Mat4& place, const Color& tint) const override;

  TextStyle style; // its colour is replaced by the widget's colour

 private:
  struct Laid {
    std::string text;
    TextStyle style;
    Vec2 box;
    TextLayout layout;
  };

  TextStyle FullStyle() const;

  std::string text;
  mutable std::optional<Laid> laid;
};

// Returns the object's first label. If there is none, creates one that fills the object's widget.
Label& Caption(SceneObject& object);
