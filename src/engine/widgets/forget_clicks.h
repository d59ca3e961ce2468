#pragma once

class SceneObject;

// Whoever has put a finger down below that object means what was there then: it will be no click.
void ForgetClicks(const SceneObject& below);
