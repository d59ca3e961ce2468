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

  Vec2 NaturalSize() const override { return shown ? shown->size : Vec2(0); }
  void Draw(Canvas& canvas, const Mat4& place, const Color& tint) const override;

  SpriteStyle style;

 private:
  std::shared_ptr<Atlas> atlas;
  std::string name;
  std::optional<AtlasSprite> shown;
};

// The sprite on the child of that name; a new one if there is none.
Sprite& AddSpriteBelow(SceneObject& object, std::string_view child, std::string_view name);
