#pragma once
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/shape.h"
#include "engine/scene/assets.h"
#include "engine/widgets/atlas_sprite.h"

// The sprites of one file, by name:
//   <atlas picture="common.png">
//     <sprite name="popup_frame" size="560 300" shape="panel" color="2B3345"/>
//     <sprite name="coin" area="0 64 32 32"/>
//     <sprite name="Icon_Weapon_*" glyph="🗡 🪓 🏹" color="D9534A"/>
//     <sprite name="next" size="26 26" shape="sign" text="▶" color="FFD36A"/>
//   </atlas>
// `area` is the sprite's position in the picture (left, top, width, height). `border` is the part that keeps
// its width when the sprite is stretched (left, bottom, right, top).
// Sprites without a picture are drawn as a `shape`: panel, button, bar, plate, plain, frame, disc, ring,
// glow, fade, icon or sign, or with a golden frame: window, gilded, inset, band. A shape can have a `glyph`
// of the picture font or a short `text` on it; then the default shape is icon. Without a `color`, the colour
// depends on the name.
// "slot1..8" stands for eight names, and "a, b, c" for three. A "*" stands for any letters. A listed name
// takes precedence over patterns, and a longer pattern over a shorter one. If there are several glyphs, the
// number at the end of the name selects one, starting with 0 and repeating after the last.
class Atlas : public Asset {
 public:
  // `file` is the atlas file; its pictures are in the same folder.
  Atlas(std::string text, const std::filesystem::path& file);

  // Returns `nullopt` if the name isn't listed.
  std::optional<AtlasSprite> Find(std::string_view name) const;
  // Returns the sprite's natural size without drawing it.
  std::optional<Vec2> SizeOf(std::string_view name) const;

 private:
  struct Entry {
    AtlasSprite sprite;
    std::optional<Shape> shape; // for sprites without a picture; drawn at the first request
    std::vector<std::string> signs;
    bool hasColor = false;
  };
  const Entry* EntryFor(std::string_view name) const;

  std::map<std::string, Entry, std::less<>> entries;
  std::vector<std::string> patterns; // names with a "*", longest first
};
