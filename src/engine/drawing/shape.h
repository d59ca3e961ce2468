#pragma once
#include <string>
#include <string_view>

#include "engine/widgets/atlas_sprite.h"

// What a sprite without a picture looks like. Panels, buttons, bars, plates and frames keep their corners
// when they are stretched. Icons, discs, rings and glows can bear a sign; the kind "sign" is the sign alone.
struct Shape {
  std::string kind = "icon";
  std::string sign; // one letter of the picture font, or a few of the text font
  Color color;
  Vec2 size{64, 64};
  bool isSignText = false; // although the picture font has it too
};

bool IsShape(std::string_view kind);
// False when the fonts are there and none of them has the shape's sign.
bool CanDrawSign(const Shape& shape);

// What suits a sprite of which only name and size are known. The same name always gives the same.
Shape GuessShape(std::string_view name, Vec2 size);
// A number that is always the same for a name: the one that it ends with, if any.
std::uint32_t NumberOfName(std::string_view name);

AtlasSprite DrawShape(const Shape& shape);
