#pragma once
#include <functional>
#include <string_view>

class SceneObject;

// Settings, tables, bus, common root and hub, for a showroom that is the first scene.
void StartCommonWindows();

// Puts a copy of the button on the shelf.
void AddExhibit(SceneObject& button, SceneObject& shelf, std::string_view name, std::function<void()> open);
