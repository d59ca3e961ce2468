/*
 * Fades scenery while a visitor who counts is in a trigger box. The derived classes choose the
 * models in OnCreate and the visitors in Counts, while HidingZone keeps the list of those inside
 * and moves the alpha a little each frame.
 */
#include "world/dungeon/hiding_zones.h"

#include "core/helpers/log_mgr.h"
#include "engine/drawing/visual.h"
#include "engine/physics/collider.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"

COMPONENT(HideObject);
COMPONENT(HideObjectNew);

void HidingZone::BecomeTrigger() const {
  if (const auto box = Object().Get<BoxCollider>()) box->trigger = true;
}

void HidingZone::OnTriggerEnter(Collider& other) {
  if (Counts(other.Object())) inside.emplace_back(other.Object());
}

void HidingZone::OnTriggerExit(Collider& other) {
  // Visitors who don't count were not added, so Counts isn't needed here.
  std::erase(inside, Ref(other.Object()));
}

void HidingZone::OnFrame() {
  // Remove heroes who were hidden while inside, because they cause no exit event.
  std::erase_if(inside, [](Ref<SceneObject> hero) { return !hero || !hero->Shown(); });
  const float step = 2 * Time().delta;
  for (const auto& model : faded) {
    const auto color = model->material.colors.find("_Color");
    if (color == model->material.colors.end()) continue;
    float& alpha = color->second.a;
    // Alpha changes by 2 per second, so a full fade takes half a second: with a delta of 0.02,
    // that is 25 steps of 0.04. The models come back only when the last hero has left.
    alpha = std::clamp(alpha + (inside.empty() ? step : -step), 0.0f, 1.0f);
  }
}

void HideObject::OnCreate() {
  BecomeTrigger();
  const auto parent = Object().Parent();
  const auto model = parent && parent->Get<Model>() ? parent->Get<Model>() : Object().Get<Model>();
  if (!model) return;
  LogMgr::Log(LogEnum::Default, model->material.shader);
  faded = {model};
}

bool HideObject::Counts(const SceneObject& visitor) const {
  if (!HasTag(visitor, TagOf(target))) return false;
  if (!WorldMap_FieldManager::instance) return true;
  const auto hero = visitor.Get<WorldMap_PC_Controller>();
  return hero && hero->IsLocalPlayer();
}

void HideObjectNew::OnCreate() {
  BecomeTrigger();
  faded = Object().GetAllBelow<Model>();
  // Models with other shaders keep their alpha, even if they have a `_Color`.
  std::erase_if(faded, [](const auto& model) { return model->material.shader != "Rivizo/PCUnlitTexAlpha"; });
}
