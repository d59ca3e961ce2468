#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"

template <class T>
class Kind;

enum class E_GadgetType : std::int32_t { TREASUREBOX, GUARDIANWAKEUP, STAGEEVENT, HITOBJECT, CAGE };

// Tells a hero at which gadget he stands.
struct GadgetInfo {
  Ref<SceneObject> target;
  E_GadgetType type = E_GadgetType::TREASUREBOX;
};

// Rewards of a gadget.
struct Gadgetstatus {
  std::int32_t Soul_Use = 0; // 1: the gadget drops orbs when it breaks
  std::int32_t Gold = 0;
  std::int32_t Exp = 0;
  std::int32_t Hp = 0;
  std::int32_t Mp = 0;
  std::int32_t Shinmu = 0;
  std::int32_t Skill_1 = 0, Skill_2 = 0, Skill_3 = 0, Skill_4 = 0, Skill_5 = 0;
};

// An object in a stage that notices who comes near and who leaves. Derived classes handle both lists.
class GadgetObject : public Component {
 public:
  static void Describe(Kind<GadgetObject>& kind);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  void SetTargetName(std::string tag) { TargetName = std::move(tag); }

  std::string TargetName = "Player"; // tag of the objects that the gadget notices
  GadgetInfo gadgetInfo;
  Gadgetstatus gadgetstatus;
  bool isHit = false; // the gadget can be hit
  bool isDie = false; // the gadget is broken or opened

 protected:
  // Returns the first object of the list, and clears the list. Returns null if the list was empty or the
  // object no longer exists.
  static Ref<SceneObject> TakeFirst(std::vector<Ref<SceneObject>>& noticed);
  // Returns the objects of the list that still exist, and clears the list.
  static std::vector<Ref<SceneObject>> TakeAll(std::vector<Ref<SceneObject>>& noticed);

  std::vector<Ref<SceneObject>> lsTriggerEnter;
  std::vector<Ref<SceneObject>> lsTriggerExit;
};
