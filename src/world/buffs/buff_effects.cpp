/*
 * Shows and hides the effects attached to a unit and tints its body. SetEffect treats the node
 * name as the identity of an effect: it switches an existing child on or off and fetches a new one
 * only if there is none to show. Code that hides an effect must therefore pass the names it was
 * shown with. The talisman effect is held in a field instead and is shown just for the local
 * player.
 */
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/visual.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "world/buffs/world_map_buff_state.h"

void WorldMap_BuffState::SetEffect(EffectType type, std::string_view node, std::string_view positionNode,
                                   bool show, int scaleRate) {
  if (!skillEffectParent || IsInTown()) return;
  const auto place = positionNode.empty() ? skillEffectParent : skillEffectParent->Find(positionNode);
  auto effect = skillEffectParent->Find(node);
  if (!effect && place) effect = place->Find(node);
  // Reusing the child keeps repeated applies from stacking copies.
  if (effect) return effect->SetActive(show);
  // A request to hide something that was never shown ends here, before anything is fetched.
  if (!show || !place || !EffectManager::instance) return;

  effect = EffectManager::instance->Fetch(type, place->Position(), place->Rotation(), false);
  if (!effect) return;
  effect->SetParent(place);
  effect->SetLocalScale(effect->LocalScale() * static_cast<float>(scaleRate));
  // Without this name, later calls couldn't find the effect to hide it.
  effect->name = node;
}

Routine WorldMap_BuffState::_Release(EffectType type, Ref<SceneObject> effect) {
  co_await Seconds(GlobalUtil::GetParticleSystemDuration(effect));
  // The effect may have been destroyed during the wait, so it is tested again.
  if (EffectManager::instance && effect) EffectManager::instance->Release(type, effect);
}

void WorldMap_BuffState::SkinnedMeshColorChange(const Color& color) {
  if (const auto body = Object().GetBelow<Model>()) body->material.colors["_Emit"] = color;
}

void WorldMap_BuffState::SetTarlismanEffect(bool show) {
  if (!isLocalPlayer || !EffectManager::instance ||
      IsPublicTown(GlobalUtil::GetApplicationLoaded_SceneType()))
    return;
  SoundManager::Play(SoundDefine::FX::IMPACT_USE_CHARM);
  // Fetched once and then kept, so later calls just move it and switch it.
  if (!talismanEffect) talismanEffect = EffectManager::instance->Fetch(EffectType::TARLISMAN, false);
  const auto place = Object().Find("EffectPos");
  if (!place || !talismanEffect) return; // the hero's figure disappears before he leaves a place
  talismanEffect->SetParent(place);
  talismanEffect->SetLocalPosition(Vec3(0));
  talismanEffect->SetLocalRotation(noRotation);
  talismanEffect->SetActive(show);
}
