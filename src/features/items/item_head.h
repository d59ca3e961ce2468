#pragma once
#include <string_view>

#include "engine/base/ref.h"

namespace CommonClass {
struct ItemInfo;
}
class Label;
class Sprite;

// The head of a popup: the item's name in the colour of its grade, on a band that has it too.
void ShowItemHead(const CommonClass::ItemInfo& item, Ref<Sprite> band, Ref<Label> name);
void ShowItemHead(int grade, std::string_view itemName, Ref<Sprite> band, Ref<Label> name);
