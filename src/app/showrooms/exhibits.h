#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

class SceneObject;

// Items that several showrooms use as samples.
constexpr std::int32_t shownGold = 50000001, shownSword = 11011001;

// Loads settings, tables, the event bus and the objects that common windows need. For showrooms, since they
// are the first scene.
void StartCommonWindows();

// Adds a copy of the button to `shelf`. It calls `open` when clicked.
void AddExhibit(SceneObject& button, SceneObject& shelf, std::string_view name, std::function<void()> open);
