/*
 * Checks that what the game stores for reuse comes back as the same object, and that two callers
 * never hold one object at the same time. The fixture writes tiny templates and two scenes, so a
 * returned name tells which template was used, while pointer comparisons tell a reused object from
 * a new one. ResourceManager is a singleton that the tests share, whereas PoolManager is there
 * only while a scene that contains one is loaded, so Enter must come before it is used.
 */
#include "core/pools/actor_parts_pool.h"
#include "core/pools/memory_pool.h"
#include "core/pools/pool_manager.h"
#include "core/pools/pool_object_manager.h"
#include "core/resources/resource_manager.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"

using enum E_PoolObjectType;
using enum E_PoolType;

namespace {

class Pools : public HeadlessGame {
 public:
  // UI_DAMAGE is listed twice in the Fight scene. The later entry counts, so Fetch makes copies of
  // the Bear.
  Pools() {
    files.Write("Things/Wolf.template", R"(<template name="Wolf"/>)");
    files.Write("Things/Bear.template", R"(<template name="Bear"/>)");
    files.Write("Scenes/Lobby.scene", "<scene/>");
    files.Write("Scenes/Fight.scene", R"(<scene><PoolManager at="Pool">
      <objectPool type="UI_DAMAGE" obj="@Things/Wolf"/><objectPool type="UI_DAMAGE" obj="@Things/Bear"/>
    </PoolManager></scene>)");
  }

  static void Enter(std::string_view scene) {
    LoadScene(scene);
    Frame();
  }

  AssetFiles files;
  ResourceManager& resources = ResourceManager::instance();
};

struct Arrow : Quillmark::Poolable {};

} // namespace

TEST_F(Pools, KeepATemplateByItsKindAndKey) {
  EXPECT_EQ(resources.ResourceLoad(TYPE_MONSTER, 1, "Things/Wolf")->name, "Wolf");
  // Key 1 already holds the Wolf among monsters, so the new path is ignored. Characters have their
  // own keys, and there the same number is still free.
  EXPECT_EQ(resources.ResourceLoad(TYPE_MONSTER, 1, "Things/Bear")->name, "Wolf");
  EXPECT_EQ(resources.ResourceLoad(TYPE_CHARACTER, 1, "Things/Bear")->name, "Bear");
  EXPECT_FALSE(resources.ResourceLoad(TYPE_OBJECT, 1, "Things/Wolf"));

  // This empties the monsters' templates but not the characters': key 1 of TYPE_CHARACTER still
  // yields the Bear, though the Wolf is asked for.
  resources.AllDeletePool();
  EXPECT_EQ(resources.ResourceLoad(TYPE_MONSTER, 1, "Things/Bear")->name, "Bear");
  EXPECT_EQ(resources.ResourceLoad(TYPE_CHARACTER, 1, "Things/Wolf")->name, "Bear");
}

TEST_F(Pools, DropIdleTemplatesInTheLobbyOnly) {
  resources.ResourceLoad(TYPE_MONSTER, 1, "Things/Wolf");
  Frame(12, 1);
  EXPECT_EQ(resources.dic_MonsterPool.size(), 1u);

  Enter("Lobby");
  // Key 2 is asked for again every three frames and stays, while key 1 goes unused for all fifteen
  // and is dropped.
  for (int i = 0; i < 5; ++i) {
    resources.ResourceLoad(TYPE_MONSTER, 2, "Things/Bear");
    Frame(3, 1);
  }
  EXPECT_FALSE(resources.dic_MonsterPool.contains(1));
  EXPECT_TRUE(resources.dic_MonsterPool.contains(2));
}

TEST_F(Pools, BuildASkillWithItsEffects) {
  files.Write("Prefabs/Skill/ParentSkillObject.template", "<template/>");
  const auto skill = resources.ResourceLoad_CharacterSkillPool(TYPE_SKILL, 7, {"0", "Things/Wolf"});
  EXPECT_EQ(skill->_fxChilds.size(), 1u);
}

TEST_F(Pools, HandAReleasedObjectToOneCallerOnly) {
  Enter("Fight");
  PoolManager& pool = *PoolManager::instance;
  EXPECT_FALSE(pool.Fetch(UI_HPBAR));
  const auto first = pool.Fetch(UI_DAMAGE), lost = pool.Fetch(UI_DAMAGE);
  EXPECT_EQ(first->name, "Bear(Clone)");

  // The first object is released twice and the lost one is destroyed while it waits. Fetch has to
  // skip the dead entry and hand out the first object once, not twice.
  for (const auto& object : {lost, first, first}) pool.Release(UI_DAMAGE, object);
  lost->Destroy();
  EXPECT_FALSE(first->Active());
  EXPECT_EQ(pool.Fetch(UI_DAMAGE, {1, 2, 3}), first);
  EXPECT_TRUE(first->Active());
  EXPECT_EQ(first->Position(), Vec3(1, 2, 3));
  EXPECT_NE(pool.Fetch(UI_DAMAGE), first);

  Enter("Lobby");
  EXPECT_FALSE(PoolManager::instance);
}

TEST_F(Pools, LendBodyPartsNewestFirst) {
  auto& parts = NewObject("parts").Add<Quillmark::ActorPartsPool>();
  const auto first = parts.Spawn("Things/Wolf"), second = parts.Spawn("Things/Wolf");
  // The second part is given back twice but lent only once: after it comes the first.
  for (const auto& part : {first, second, second}) part->Used();
  Enter("Lobby");
  EXPECT_EQ(parts.Spawn("Things/Wolf"), second);
  EXPECT_EQ(parts.Spawn("Things/Wolf"), first);
}

TEST_F(Pools, ReusePlainObjects) {
  Quillmark::PooledObjectTypeFactory<int, Quillmark::Poolable> factory;
  factory.Register<Arrow>(1);
  EXPECT_FALSE(factory.Create(2));
  const auto arrow = factory.Create(1);
  arrow->Used();
  EXPECT_EQ(factory.Create(1), arrow);

  // The arrow came from the factory, so MemoryPool has no list to put it in and reports an error.
  ExpectError("List that put the releasing object don't exist");
  MemoryPool::ReleaseObject(arrow);
  const auto record = MemoryPool::CreateObject<Arrow>();
  MemoryPool::ReleaseObject(record);
  EXPECT_EQ(MemoryPool::CreateObject<Arrow>(), record);
  EXPECT_NE(MemoryPool::CreateObject<Arrow>(), record);
}

TEST_F(Pools, FindAQueuedObjectByItsTemplate) {
  auto& manager = NewObject("objects").Add<PoolObjectManager>();
  SceneObject& wolf = *resources.LoadPrefabWithAssets("Things/Wolf");
  const auto first = manager.CreateObject(wolf, 1);
  // The object is queued while inactive. Creating from the same template wakes it and gives it the
  // new id.
  first->SetActive(false);
  manager.DestroyObject(*first);
  EXPECT_EQ(manager.CreateObject(wolf, 2), first);
  EXPECT_TRUE(first->Active());
  EXPECT_EQ(first->Get<PoolObject>()->property.id, 2u);
  EXPECT_NE(manager.CreateObject(wolf, 3), first);
}
