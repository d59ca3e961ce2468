#pragma once
#include <string>
#include <string_view>

#include "engine/widgets/atlas_sprite.h"

// What a sprite without a picture looks like. Panels, buttons, bars and plates keep their corners when they
// are stretched; an icon is a small frame with a symbol in it, and each symbol ("check", "star"...) is a
// shape too.
struct Shape {
  std::string kind = "icon";
  std::string symbol; // of an icon
  Color color;
  Vec2 size{64, 64};
};

bool IsShape(std::string_view kind);
bool IsSymbol(std::string_view symbol);

// What suits a sprite of which only name and size are known. The same name always gives the same.
Shape GuessShape(std::string_view name, Vec2 size);

AtlasSprite DrawShape(const Shape& shape);
