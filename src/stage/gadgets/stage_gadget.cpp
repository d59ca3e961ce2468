/*
 * Places gadgets at random when the stage is created. One spot is drawn from each group of
 * children, and its marker leads to a stage row, which leads to the gadget's row and prefab. The
 * tables must be loaded by then.
 */
#include "stage/gadgets/stage_gadget.h"

#include "combat/gadgets/gadget_object.h"
#include "combat/monsters/stage_row_type.h"
#include "core/helpers/log_mgr.h"
#include "core/resources/resource_manager.h"
#include "stage/run/spawn_markers.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

COMPONENT(StageGadget);

namespace {

void FillRewards(Gadgetstatus& rewards, std::int32_t statusIndex) {
  const auto* row = TableManager::instance->tableDataGadgetStatus.GetData(statusIndex);
  // Without a row the rewards keep the values they had.
  if (!row) return;
  rewards.Gold = row->gold;
  rewards.Exp = row->exp;
  rewards.Hp = row->hp;
  rewards.Mp = row->mp;
  rewards.Shinmu = row->shinmu;
  rewards.Skill_1 = row->skill_1;
  rewards.Skill_2 = row->skill_2;
  rewards.Skill_3 = row->skill_3;
}

} // namespace

void StageGadget::OnCreate() {
  _parent = NewObject("Gadgets");
  for (const auto& group : Object().Children()) {
    const int spots = static_cast<int>(group->ChildCount());
    // False ends the whole pass, so later groups stay empty. Groups without spots are passed over.
    if (spots > 0 && !PlaceAt(group->Child(static_cast<std::size_t>(Random(0, spots))))) return;
  }
}

bool StageGadget::PlaceAt(const SceneObject& spot) const {
  const TableManager& tables = *TableManager::instance;
  const auto marker = spot.Get<Spawn_Gadget>();
  const auto* row = marker ? tables.tableDataStageMonsters.GetData(marker->monsterIndex) : nullptr;
  // A spot without marker or row counts as done, and the next group gets its turn.
  if (!row) return true;
  // The roll is 1 to 100. With probability 30, rolls up to 30 place the gadget and 31 or more
  // don't.
  if (row->probability < static_cast<float>(Random(1, 101))) return false;
  if (row->monster_type != StageRowType::gadget) {
    LogMgr::Log(LogEnum::Default, "Spawn Gadget type Setting Err");
    return false;
  }
  const auto* kind = tables.tableDataBaseGadget.GetData(row->monster_id);
  const auto original = kind ? ResourceManager::instance().ResourceLoad(E_PoolType::TYPE_GADGET,
                                                                        row->monster_id, kind->prefabname)
                             : nullptr;
  // Covers a missing gadget row too, so `kind` can be used without a check below.
  if (!original) {
    LogError("[SpawnManager : Awake] Not Found Prefab {0}",
             kind ? kind->prefabname : std::to_string(row->monster_id));
    return false;
  }

  const auto placed = original->Copy(spot.Position(), spot.Rotation());
  // Multiplies the prefab's own scale: 1.5 with size 2 gives 3.
  placed->SetLocalScale(placed->LocalScale() * row->size);
  placed->SetParent(_parent);
  if (const auto gadget = placed->Get<GadgetObject>()) {
    gadget->gadgetstatus.Soul_Use = kind->soul_use;
    FillRewards(gadget->gadgetstatus, row->status_index);
  }
  // Comes last, when scale, parent and rewards are set.
  placed->SetActive(true);
  return true;
}
