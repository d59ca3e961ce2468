#pragma once

class SceneObject;

// Prevents clicks by fingers that already touch something below that object. Call it when the content changes
// under the player's finger.
void ForgetClicks(const SceneObject& below);
