#pragma once

class SceneObject;

// Base for components that need events before they are shown for the first time, such as a window
// that an event opens:
//   class UI_Mail : public Component, public EventListener
// Their OnCreate runs as soon as they are in the scene, even if their template hides them.
struct EventListener {};

// Returns true if the object was hidden until this frame. Its components are only created and started now, so
// they have missed all earlier events.
bool IsFirstShown(const SceneObject& object);
