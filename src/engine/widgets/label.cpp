/*
 * Lays out and draws a widget's text, which may be a key that a lookup function shared by all
 * labels turns into the real text. Size and Draw go through Layout, which keeps its last result
 * and lays the text out again when the shown text, style or box differs. NaturalSize bypasses that
 * stored result and measures without a box.
 */
#include "engine/widgets/label.h"

#include "engine/drawing/canvas.h"

COMPONENT(Label);

namespace {

// Created at first use, so SetLookup also works while other static objects are still being
// initialized.
Label::Lookup& TextsOfKeys() {
  static Label::Lookup lookup;
  return lookup;
}

// Returns the text for a key in a layout, or `nullopt` if the text isn't a key.
std::optional<std::string> TextOfKey(const std::string& text) {
  const auto& lookup = TextsOfKeys();
  return lookup ? lookup(text) : std::nullopt;
}

} // namespace

void Label::SetLookup(Lookup lookup) {
  TextsOfKeys() = std::move(lookup);
}

void Label::Describe(Kind<Label>& kind) {
  kind.Extends<Widget>();
  kind.Name("label");
  kind.Member("font", &Label::style, &TextStyle::size);
  kind.Member("bold", &Label::style, &TextStyle::bold);
  kind.Member("align", &Label::style, &TextStyle::align);
  kind.Member("place", &Label::style, &TextStyle::place);
  kind.Member("fit", &Label::style, &TextStyle::fit);
  kind.Member("lines", &Label::style, &TextStyle::mostLines);
  kind.Member("letterSpacing", &Label::style, &TextStyle::letterSpacing);
  kind.Member("lineSpacing", &Label::style, &TextStyle::lineSpacing);
  kind.Member("gradientTop", &Label::style, &TextStyle::gradientTop);
  kind.Member("gradientBottom", &Label::style, &TextStyle::gradientBottom);
  kind.Member("gradient", &Label::style, &TextStyle::gradient);
  kind.Member("outline", &Label::style, &TextStyle::outline);
  kind.Member("colorMarks", &Label::style, &TextStyle::colorMarks);
  kind.Member("text", &Label::text);
  kind.Operation("SetText", &Label::SetText);
}

std::string Label::ShownText() const {
  return TextOfKey(text).value_or(text);
}

// Alpha stays 1 here and Draw applies the widget's alpha, so fading a label doesn't force a new
// layout.
TextStyle Label::FullStyle() const {
  TextStyle full = style;
  full.color = {color.r, color.g, color.b, 1};
  return full;
}

// The returned reference points into `laid`, so its content changes when a later call finds a
// difference.
const TextLayout& Label::Layout() const {
  Vec2 box = glm::max(Box(), 0.0f);
  if (style.fit == TextFit::Grow) box.y = 0;
  const TextStyle full = FullStyle();
  // Look up the key's text at each call, because texts may be loaded later or in another language.
  const std::optional<std::string> found = TextOfKey(text);
  const std::string& shown = found ? *found : text;
  if (!laid || laid->text != shown || laid->style != full || laid->box != box) {
    laid = {shown, full, box, LayOutText(shown, full, box)};
  }
  return laid->layout;
}

// A box that is fixed in both directions returns without a layout. With a width of 200 and a
// natural height, the result is 200 and the height of the laid out text.
Vec2 Label::Size() const {
  const Vec2 box = Box();
  const bool grows = box.y == natural || style.fit == TextFit::Grow;
  if (box.x != natural && !grows) return box;
  const Vec2 needed = Layout().size;
  return {box.x == natural ? needed.x : box.x, grows ? needed.y : box.y};
}

Vec2 Label::NaturalSize() const {
  return LayOutText(ShownText(), FullStyle()).size;
}

void Label::Draw(Canvas& canvas, const Mat4& place, const Color& tint) const {
  if (text.empty()) return;
  canvas.Add(Layout(), Anchor(LocalRect(), style), place, {tint.r, tint.g, tint.b, tint.a * color.a});
}

Label& Caption(SceneObject& object) {
  // A label that already exists keeps its own margin and style.
  if (const Ref<Label> label = object.GetBelow<Label>(true)) return *label;
  Label& label = NewObject("Label", object).Add<Label>();
  label.SetMargin({10, 4});
  label.style.size = 20;
  label.style.bold = true;
  return label;
}
