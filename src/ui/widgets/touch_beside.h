#pragma once

class SceneObject;

// Returns true if a finger has just touched the screen outside of both objects and everything below them.
// Something that is shown beside an icon can close then.
bool IsTouchedBeside(const SceneObject& icon, const SceneObject& shown);
