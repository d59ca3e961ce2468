#pragma once
#include <optional>

#include "engine/widgets/atlas.h"
#include "engine/widgets/widget.h"

// Shows a sprite of an atlas.
class Sprite : public Widget {
 public:
  static void Describe(Kind<Sprite>& kind);

  // "folder/atlas/name" also changes the atlas. If the atlas lacks the name, shows nothing and logs an error,
  // unless the name is " " or empty.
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
  std::optional<Vec2> naturalSize; // `nullopt` if the atlas lacks the name
  mutable std::optional<AtlasSprite> shown; // created when the sprite is first drawn, because most never are
};

// Returns the sprite on the child with that name, and creates it if necessary.
Sprite& AddSpriteBelow(SceneObject& object, std::string_view child, std::string_view name);
