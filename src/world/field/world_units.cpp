/*
 * Puts copies of unit prefabs into the world and hangs name plates on them. The overloads form a
 * chain: those that take a hero packet go through CreateHero, which passes a ready prefab on or
 * picks the overload that loads one by number, and both routes end in the overload that makes the
 * copy. A missing prefab comes back as an empty reference, so callers have to test the result.
 */
#include <charconv>

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/resources/resource_manager.h"
#include "engine/animation/particle_system.h"
#include "engine/drawing/camera.h"
#include "engine/scene/scene.h"
#include "player/account/user_info.h"
#include "protocol/field/field_objects.h"
#include "protocol/hero/hero_load.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/town/world_map_lobby.h"

namespace {

constexpr float unitHeight = 100; // height from which units are put onto the ground

// One template serves both hero packets, since they share the field names used here. The generic
// lambda lets the argument's type choose the overload: a prefab is copied at once, while a
// character number first has to be loaded with `path`.
template <class HeroInfo>
Ref<SceneObject> CreateHero(const Ref<SceneObject>& prefab, const HeroInfo& hero,
                            const Ref<SceneObject>& parent, const Ref<SceneObject>& startPoint,
                            std::string_view path) {
  const auto create = [&](const auto& what) {
    return GlobalUtil::CreateWorldMapUnit(hero.object_id, what, hero.pos.x, hero.pos.z, parent, startPoint,
                                          hero.nickName, path);
  };
  return prefab ? create(prefab) : create(static_cast<std::int32_t>(hero.character));
}

} // namespace

Ref<SceneObject> GlobalUtil::CreateWorldMapUnit(std::uint32_t objectID, std::int32_t unitID, float x, float z,
                                                const Ref<SceneObject>& parent,
                                                const Ref<SceneObject>& startPoint, std::string_view nickName,
                                                std::string_view path) {
  // A failed load isn't tested here, because the overload called next reports it along with the
  // path.
  const Ref<SceneObject> prefab =
      ResourceManager::instance().ResourceLoad(E_PoolType::TYPE_CHARACTER, unitID, path);
  return CreateWorldMapUnit(objectID, prefab, x, z, parent, startPoint, nickName, path);
}

Ref<SceneObject> GlobalUtil::CreateWorldMapUnit(std::uint32_t objectID, const Ref<SceneObject>& prefab,
                                                float x, float z, const Ref<SceneObject>& parent,
                                                const Ref<SceneObject>& startPoint, std::string_view nickName,
                                                std::string_view path) {
  // This test comes before startPoint is used. When there is a prefab, startPoint must not be
  // null, as its position and rotation are read without a test.
  if (!prefab) {
    LogMgr::LogWarning(LogEnum::Default, "[GlobalUtil : CreateWorldMapUnit] Not Found Prefab Path.{}", path);
    return {};
  }
  const Ref<SceneObject> unit = prefab->CopyUnder(parent);
  // Object 42 with the nickname Rex becomes "42_Rex", so namesakes stay distinct.
  unit->name = fmt::format("{}_{}", objectID, nickName);
  unit->SetPosition(GetWorldMapStartPosition({x, 0, z}, startPoint->Position(), unitHeight));
  unit->SetRotation(startPoint->Rotation());
  return unit;
}

Ref<SceneObject> GlobalUtil::CreateWorldMapUnit(const Ref<SceneObject>& prefab,
                                                const CSPACKET_LOBBY_HEROINFO& hero,
                                                const Ref<SceneObject>& parent,
                                                const Ref<SceneObject>& startPoint, std::string_view path) {
  return CreateHero(prefab, hero, parent, startPoint, path);
}

Ref<SceneObject> GlobalUtil::CreateWorldMapUnit(const Ref<SceneObject>& prefab, const CSPACKET_HEROINFO& hero,
                                                const Ref<SceneObject>& parent,
                                                const Ref<SceneObject>& startPoint, std::string_view path) {
  return CreateHero(prefab, hero, parent, startPoint, path);
}

Ref<SceneObject> GlobalUtil::CreateNickName(Ref<SceneObject> parent) {
  Ref<SceneObject> prefab;
  if (WorldMap_FieldManager::instance) prefab = WorldMap_FieldManager::instance->nickNamePrefab;
  // The lobby is asked last and overwrites the field's choice, even with an empty prefab. If both
  // managers exist, the lobby alone decides.
  if (WorldMapLobby::instance) prefab = WorldMapLobby::instance->nickNamePrefab;
  if (!prefab) return {};
  const Ref<SceneObject> plate = prefab->CopyUnder(parent ? parent : FindObject("NickNames"));
  // Scale and position are set after the copy has its parent, since both are relative to it.
  plate->SetLocalScale({1, 1, 1});
  plate->SetLocalPosition({1, 1, 1});
  return plate;
}
