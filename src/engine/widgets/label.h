#pragma once
#include <functional>
#include <optional>

#include "engine/drawing/text_layout.h"
#include "engine/widgets/widget.h"

// A text. Without a width it is as wide as its text, without a height as high; what doesn't fit into a box
// that was given is written smaller, unless its style says otherwise.
class Label : public Widget {
 public:
  static void Describe(Kind<Label>& kind);
  Label() { style.fit = TextFit::Shrink; }

  // Layouts may give a key such as "IDS_Yes"; the game sets who knows the texts of such keys.
  using Lookup = std::function<std::optional<std::string>(std::string_view key)>;
  static void SetLookup(Lookup lookup);

  const std::string& Text() const { return text; }
  // With the text in the place of a key.
  std::string ShownText() const;
  void SetText(std::string_view newText) { text = newText; }

  Vec2 Size() const override;
  Vec2 NaturalSize() const override;
  // Where its letters stand, up to date whenever it is asked for.
  const TextLayout& Layout() const;
  void Draw(Canvas& canvas, const Mat4& place, const Color& tint) const override;

  TextStyle style; // its colour is the widget's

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

// The first label in an object, or a new one that fills the object's widget.
Label& Caption(SceneObject& object);
