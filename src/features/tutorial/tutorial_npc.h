#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// The guard who greets a new hero in the first battle. An arrow points to him, and a hero who stands near can
// talk to him.
class TutorialNPC : public Component {
 public:
  static inline Ref<TutorialNPC> instance;

  static void Describe(Kind<TutorialNPC>& kind);
  void OnCreate() override { instance = *this; }
  void OnStart() override;
  void OnLateFrame() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  void ShowWay(bool shown);

  Ref<SceneObject> IconPos; // where the button to talk floats

 private:
  Ref<SceneObject> nickName, guidePoint; // position of the guard's name, and the arrow at the hero's feet
};
