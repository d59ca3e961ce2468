#pragma once
#include <optional>

#include "engine/widgets/atlas.h"
#include "engine/widgets/widget.h"

// A picture of an atlas.
class Sprite : public Widget {
 public:
  static void Describe(Kind<Sprite>& kind);

  // "folder/atlas/name" brings its atlas along. A name that the atlas doesn't list shows nothing, and is an
  // error unless it is " " or empty.
  void SetName(std::string_view nameOrPath);
  const std::string& Name() const { return name; }
  void SetAtlas(std::shared_ptr<Atlas> newAtlas);
  const std::shared_ptr<Atlas>& GetAtlas() const { return atlas; }
  void ReportIfMissing() const;

  float Fill() const { return style.fill; }
  void SetFill(float part) { style.fill = glm::clamp(part, 0.0f, 1.0f); }

  Vec2 NaturalSize() const override { return naturalSize.value_or(Vec2(0)); }
  void Draw(Canvas& canvas, const Mat4& place, const Color& tint) const override;

  SpriteStyle style;

 private:
  void LookUp();

  std::shared_ptr<Atlas> atlas;
  std::string name;
  std::optional<Vec2> naturalSize; // none for a name that the atlas lacks
  mutable std::optional<AtlasSprite> shown; // painted when it is first drawn: most sprites never are
};

// The sprite on the child of that name; a new one if there is none.
Sprite& AddSpriteBelow(SceneObject& object, std::string_view child, std::string_view name);
