#pragma once
#include <string>
#include <string_view>

#include "engine/widgets/atlas_sprite.h"

// Appearance of a sprite that has no picture. Panels, buttons, bars, plates and frames keep their
// corners when they are stretched. Icons, discs, rings and glows can have a sign on them. The kind
// "sign" is only the sign.
struct Shape {
  std::string kind = "icon";
  std::string sign; // one letter of the picture font, or a few letters of the text font
  Color color;
  Vec2 size{64, 64};
  bool isSignText = false; // uses the text font, even if the picture font has the letter, too
};

bool IsShape(std::string_view kind);
// Returns false if the fonts are available and none of them has the shape's sign.
bool CanDrawSign(const Shape& shape);

// Returns a suitable shape for a sprite of which only the name and size are known. The same name always
// returns the same shape.
Shape GuessShape(std::string_view name, Vec2 size);
// Returns a number that is always the same for the name: the number at the name's end, or a
// hash if there is none.
std::uint32_t NumberOfName(std::string_view name);

AtlasSprite DrawShape(const Shape& shape);
