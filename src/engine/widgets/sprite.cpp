/*
 * Shows one named image of an atlas as the content of a widget. SetName and SetAtlas both pass
 * through LookUp, which asks only for the size and drops the cached atlas sprite. Draw fetches
 * that sprite when it first needs it, so a sprite that is never drawn costs only the size lookup.
 */
#include "engine/widgets/sprite.h"

#include "engine/base/missing.h"
#include "engine/drawing/canvas.h"

COMPONENT(Sprite);

void Sprite::Describe(Kind<Sprite>& kind) {
  kind.Extends<Widget>();
  kind.Name("sprite");
  kind.Member("atlas", &Sprite::atlas);
  kind.Property("name", &Sprite::Name, &Sprite::SetName);
  kind.Member("gradientTop", &Sprite::style, &SpriteStyle::top);
  kind.Member("gradientBottom", &Sprite::style, &SpriteStyle::bottom);
  kind.Member("flipX", &Sprite::style, &SpriteStyle::flipX);
  kind.Member("flipY", &Sprite::style, &SpriteStyle::flipY);
  kind.Member("keepAspect", &Sprite::style, &SpriteStyle::keepAspect);
  kind.Property("fill", &Sprite::Fill, &Sprite::SetFill);
  kind.Member("fillWay", &Sprite::style, &SpriteStyle::fillWay);
}

void Sprite::SetName(std::string_view nameOrPath) {
  // Splits at the last slash: "ui/common/check" loads the atlas "ui/common" and leaves the name
  // "check". A name without a slash keeps the present atlas.
  if (const auto slash = nameOrPath.rfind('/'); slash != std::string_view::npos) {
    atlas = LoadAssetAs<Atlas>(nameOrPath.substr(0, slash), ".atlas");
    nameOrPath.remove_prefix(slash + 1);
  }
  name = nameOrPath;
  LookUp();
  if (atlas) ReportIfMissing(); // without an atlas, the name may become valid later
}

void Sprite::LookUp() {
  naturalSize = atlas ? atlas->SizeOf(name) : std::nullopt;
  // The cached sprite belongs to the old name or atlas, and Draw would go on showing it.
  shown.reset();
}

void Sprite::ReportIfMissing() const {
  if (naturalSize || name.empty() || name == " ") return;
  ReportMissing("sprite", atlas ? fmt::format("{}/{}", atlas->path, name) : name);
}

void Sprite::SetAtlas(std::shared_ptr<Atlas> newAtlas) {
  atlas = std::move(newAtlas);
  LookUp();
}

void Sprite::Draw(Canvas& canvas, const Mat4& place, const Color& tint) const {
  ReportIfMissing();
  if (!naturalSize) return;
  if (!shown) shown = atlas->Find(name);
  canvas.Add(SpriteQuads(*shown, LocalRect(), style), shown->part.texture, place, tint * color);
}

Sprite& AddSpriteBelow(SceneObject& object, std::string_view child, std::string_view name) {
  const Ref<SceneObject> there = object.Find(child);
  SceneObject& part = there ? *there : NewObject(std::string(child), object);
  // A sprite that is already there is returned unchanged, so `name` only counts for a new one.
  if (const Ref<Sprite> found = part.Get<Sprite>()) return *found;
  Sprite& sprite = part.Add<Sprite>();
  sprite.SetName(name);
  return sprite;
}
