#pragma once

class SceneObject;

// What has to be told things before it is ever shown, such as a window that an event opens:
//   class UI_Mail : public Component, public EventListener
// Its OnCreate runs as soon as it is in the scene, also where its template hides it.
struct EventListener {};

// The object was hidden until this frame, so that its components are only now created and started. Whoever
// begins to listen now has missed what was said so far.
bool IsFirstShown(const SceneObject& object);
