#pragma once
#include <string_view>

#include "engine/scene/object.h"

class Label;
class Sprite;

namespace CommonMethod {

// Find widgets and other objects below `root` by path. A missing one is logged.
Ref<SceneObject> GetUITransform(const SceneObject& root, std::string_view path);
Ref<SceneObject> GetUIObject(const SceneObject& root, std::string_view path);
Ref<Sprite> GetUISprite(const SceneObject& root, std::string_view path);
Ref<Label> GetUILabel(const SceneObject& root, std::string_view path);
void UpdateUILabel(const SceneObject& parent, std::string_view path, std::string_view text);
void UpdateUISprite(const SceneObject& parent, std::string_view path, std::string_view name);

} // namespace CommonMethod
