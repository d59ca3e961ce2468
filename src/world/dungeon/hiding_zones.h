#pragma once
#include "combat/units/target_tag.h"
#include "engine/scene/object.h"

class Model;

// A trigger that fades scenery out while a hero is inside, so that he can be seen.
class HidingZone : public Component {
 public:
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
  void OnFrame() override;

 protected:
  virtual bool Counts(const SceneObject& visitor) const = 0;
  void BecomeTrigger() const;

  std::vector<Ref<Model>> faded; // each has one material

 private:
  std::vector<Ref<SceneObject>> inside;
};

// Fades the model of its parent, or else its own. In a field, only the player's own hero triggers this.
class HideObject : public HidingZone {
 public:
  static void Describe(Kind<HideObject>& kind) { kind.Member("target", &HideObject::target); }
  void OnCreate() override;

  E_TagDefine target = E_TagDefine::PLAYER;

 private:
  bool Counts(const SceneObject& visitor) const override;
};

// Fades the models on and below its object whose shader supports this.
class HideObjectNew : public HidingZone {
 public:
  static void Describe(Kind<HideObjectNew>&) {}
  void OnCreate() override;

 private:
  bool Counts(const SceneObject& visitor) const override { return HasTag(visitor, "player"); }
};
