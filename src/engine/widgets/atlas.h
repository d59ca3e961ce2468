#pragma once
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/drawing/shape.h"
#include "engine/scene/assets.h"
#include "engine/widgets/atlas_sprite.h"

// The sprites of one file, by name:
//   <atlas picture="common.png">
//     <sprite name="popup_frame" size="560 300" shape="panel" color="2B3345"/>
//     <sprite name="coin" area="0 64 32 32"/>
//   </atlas>
// `area` is the sprite's place in the picture (left, top, width, height), `border` the part of it that keeps
// its width when the sprite is stretched (left, bottom, right, top). Sprites without a picture are drawn as a
// shape. "slot1..8" lists eight names at once.
class Atlas : public Asset {
 public:
  // Pictures are looked for beside the file.
  Atlas(std::string text, const std::filesystem::path& file);

  // None for a name that isn't listed.
  std::optional<AtlasSprite> Find(std::string_view name) const;

 private:
  struct Entry {
    AtlasSprite sprite;
    std::optional<Shape> shape; // the sprite's picture, drawn when it is first asked for
  };
  std::map<std::string, Entry, std::less<>> entries;
};
