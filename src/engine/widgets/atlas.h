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
// `area` is the sprite's place in the picture (left, top, width, height), `border` the part of it that keeps
// its width when the sprite is stretched (left, bottom, right, top).
// Sprites without a picture are drawn as a `shape`: panel, button, bar, plate, plain, frame, disc, ring,
// glow, fade, icon or sign, or one that is set in gold: window, gilded, inset, band. It can bear a `glyph` of
// the picture font or a short `text`; with one, it is an icon unless it says otherwise. Without a `color`,
// each name has one of its own. "slot1..8" lists eight names at once, and so does "a, b, c". A "*" stands for
// any letters: a name that is listed itself comes first, then the longest pattern. Of several glyphs, a name
// takes the one that its last number counts to, from 0 and round again.
class Atlas : public Asset {
 public:
  // Pictures are looked for beside the file.
  Atlas(std::string text, const std::filesystem::path& file);

  // None for a name that isn't listed.
  std::optional<AtlasSprite> Find(std::string_view name) const;
  // The same for its natural size, without drawing it.
  std::optional<Vec2> SizeOf(std::string_view name) const;

 private:
  struct Entry {
    AtlasSprite sprite;
    std::optional<Shape> shape; // the sprite's picture, drawn when it is first asked for
    std::vector<std::string> signs;
    bool hasColor = false;
  };
  const Entry* EntryFor(std::string_view name) const;

  std::map<std::string, Entry, std::less<>> entries;
  std::vector<std::string> patterns; // the names with a "*", the longest first
};
