#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// The guard who greets a new hero in the first battle. An arrow leads to him, and who stands near can talk.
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
  Ref<SceneObject> NickName, GuidePoint; // his name's place, and the arrow at the hero's feet
};
