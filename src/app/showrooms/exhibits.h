#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

class SceneObject;

// What several showrooms hand out.
constexpr std::int32_t shownGold = 50000001, shownSword = 11011001;

// Settings, tables, bus, common root and hub, for a showroom that is the first scene.
void StartCommonWindows();

// Puts a copy of the button on the shelf.
void AddExhibit(SceneObject& button, SceneObject& shelf, std::string_view name, std::function<void()> open);
