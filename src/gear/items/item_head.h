#pragma once
#include <string_view>

#include "engine/base/ref.h"

namespace CommonClass {
struct ItemInfo;
}
class Label;
class Sprite;

// Shows the header of a popup: the item's name, and a band behind it, both in the colour of its grade.
void ShowItemHead(const CommonClass::ItemInfo& item, Ref<Sprite> band, Ref<Label> name);
void ShowItemHead(int grade, std::string_view itemName, Ref<Sprite> band, Ref<Label> name);
