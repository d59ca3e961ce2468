/*
 * Draws a text, or what a lookup shared by all labels returns for it. Size() and Draw() both go
 * through Layout(), which works anew only when text, style or box has changed. NaturalSize()
 * measures without a box and bypasses that stored result.
 */
#include "engine/label.h"

#include "engine/canvas.h"

COMPONENT(Label);

namespace {

Label::Lookup& TextsOfKeys() {
  static Label::Lookup lookup;
  return lookup;
}

// Without a lookup, or if it finds nothing, the text itself is shown.
std::string TextFor(const std::string& text) {
  const auto& lookup = TextsOfKeys();
  const std::optional<std::string> found = lookup ? lookup(text) : std::nullopt;
  return found.value_or(text);
}

} // namespace

void Label::SetLookup(Lookup lookup) {
  TextsOfKeys() = std::move(lookup);
}

void Label::Describe(Kind<Label>& kind) {
  kind.Extends<Widget>();
  kind.Name("label");
  // Makes a field of `style` a property of the label itself.
  const auto part = [&kind](std::string name, auto member) {
    kind.Property(
        std::move(name), [member](const Label& label) { return label.style.*member; },
        [member](Label& label, const auto& value) { label.style.*member = value; });
  };
  part("font", &TextStyle::size);
  part("bold", &TextStyle::bold);
  part("align", &TextStyle::align);
  part("place", &TextStyle::place);
  part("fit", &TextStyle::fit);
  part("lines", &TextStyle::mostLines);
  part("letterSpacing", &TextStyle::letterSpacing);
  part("lineSpacing", &TextStyle::lineSpacing);
  part("gradientTop", &TextStyle::gradientTop);
  part("gradientBottom", &TextStyle::gradientBottom);
  part("outline", &TextStyle::outline);
  part("colorMarks", &TextStyle::colorMarks);
  kind.Member("text", &Label::text);
  kind.Operation("SetText", &Label::SetText);
}

// Alpha stays 1 because Draw() applies it, so fading a label keeps its layout.
TextStyle Label::FullStyle() const {
  TextStyle full = style;
  full.color = {color.r, color.g, color.b, 1};
  return full;
}

const TextLayout& Label::Layout() const {
  // A growing label of 200 x 50 gets the box 200 x 0, so its height never causes a new layout.
  const Vec2 box(std::max(size.x, 0.0f), style.fit == TextFit::Grow ? 0.0f : std::max(size.y, 0.0f));
  const TextStyle full = FullStyle();
  if (!laid || laid->text != text || laid->style != full || laid->box != box) {
    laid = {text, full, box, LayOutText(TextFor(text), full, box)};
  }
  return laid->layout;
}

Vec2 Label::Size() const {
  const bool grows = size.y == natural || style.fit == TextFit::Grow;
  // With both sides fixed and no growing, no layout is needed.
  if (size.x != natural && !grows) return size;
  const Vec2 needed = Layout().size;
  return {size.x == natural ? needed.x : size.x, grows ? needed.y : size.y};
}

Vec2 Label::NaturalSize() const {
  return LayOutText(TextFor(text), FullStyle()).size;
}

void Label::Draw(Canvas& canvas, const Mat4& place, const Color& tint) const {
  if (text.empty()) return;
  // Only alpha is multiplied here: the style already holds the label's red, green and blue.
  canvas.Add(Layout(), Anchor(LocalRect(), style), place, {tint.r, tint.g, tint.b, tint.a * color.a});
}
