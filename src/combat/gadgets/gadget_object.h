#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"

template <class T>
class Kind;

enum class E_GadgetType : std::int32_t { TREASUREBOX, GUARDIANWAKEUP, STAGEEVENT, HITOBJECT, CAGE };

// What a hero is told of the gadget that it stands at.
struct GadgetInfo {
  Ref<SceneObject> target;
  E_GadgetType type = E_GadgetType::TREASUREBOX;
};

// What a gadget gives.
struct Gadgetstatus {
  std::int32_t Soul_Use = 0; // 1: it drops orbs when it breaks
  std::int32_t Gold = 0;
  std::int32_t Exp = 0;
  std::int32_t Hp = 0;
  std::int32_t Mp = 0;
  std::int32_t Shinmu = 0;
  std::int32_t Skill_1 = 0, Skill_2 = 0, Skill_3 = 0, Skill_4 = 0, Skill_5 = 0;
};

// Something in a stage that notes who comes and goes. Its kinds serve the two lists each frame.
class GadgetObject : public Component {
 public:
  static void Describe(Kind<GadgetObject>& kind);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  void SetTargetName(std::string tag) { TargetName = std::move(tag); }

  std::string TargetName = "Player"; // the tag of those that it notices
  GadgetInfo gadgetInfo;
  Gadgetstatus gadgetstatus;
  bool isHit = false; // it takes blows
  bool isDie = false; // broken or opened

 protected:
  // Empties a list; none when it was empty, or when its first has gone since.
  static Ref<SceneObject> TakeFirst(std::vector<Ref<SceneObject>>& noticed);
  // Empties a list; without those that have gone since.
  static std::vector<Ref<SceneObject>> TakeAll(std::vector<Ref<SceneObject>>& noticed);

  std::vector<Ref<SceneObject>> lsTriggerEnter;
  std::vector<Ref<SceneObject>> lsTriggerExit;
};
