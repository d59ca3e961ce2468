// Buffs, chosen skills and gauges of the heroes in a field.
#include "core/helpers/log_mgr.h"
#include "hud/ui_buttons.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

using Players = WorldMap_PlayerManager;

constexpr std::size_t slotCount = 5;

// Returns null both for a missing hero and for one without a buff state, so callers need a single
// check.
Ref<WorldMap_BuffState> BuffsOf(const Players::Player& player) {
  return player ? player->buffState : nullptr;
}

// Does nothing while the buttons don't exist. Callers must therefore store the charge themselves,
// as this only displays it.
void ShowGauge(std::size_t slot, int charge, int most) {
  if (!UI_Buttons::instance) return;
  const auto button = ButtonOfSlot(static_cast<int>(slot));
  UI_Buttons::instance->AccumSkillSpecialCharge(button, static_cast<float>(charge), static_cast<float>(most),
                                                false);
}

} // namespace

void Players::ApplyBuff(const CSPACKET_BUFFINFO& buff) {
  if (const auto buffs = BuffsOf(GetPlayerController(buff.objectID))) buffs->AddBuff(buff, true);
}

void Players::ApplyBuff(const Receive_ZoneMapBuff& zone) {
  // The zone's buff reaches every hero in playersById. A remaining time of 0 means that the buff
  // is over, so the same message type both starts and ends it.
  for (const auto& [id, player] : playersById) {
    if (const auto buffs = BuffsOf(player))
      zone.remainTime != 0 ? buffs->ApplyBuff(zone) : buffs->EndBuff(zone);
  }
}

void Players::ApplyLocalPlayerBuffList(std::span<const CSPACKET_BUFFINFO> list) {
  const auto buffs = BuffsOf(GetLocalPlayerController());
  if (!buffs)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_PlayerManager : ApplyLocalPlayerBuffList] Not Found Local Player");
  for (const CSPACKET_BUFFINFO& buff : list) buffs->AddBuff(buff, false);
}

void Players::BuffStruck(const Receive_UserBuffStruck& tick) {
  if (const auto buffs = BuffsOf(GetPlayerController(tick.buffStruck.objectID)))
    buffs->BuffStrike(tick.buffStruck);
}

void Players::EndBuff(const CSPACKET_BUFFENDINFO& end) {
  if (const auto buffs = BuffsOf(GetPlayerController(end.objectID))) buffs->EndBuff(end);
}

void Players::CreateBuffZone(const Receive_SectorNewBuff& zone) {
  const Player owner = GetPlayerController(zone.buffInfo.ownerID);
  // The duration is divided by 1000 and rounded down, so 2900 becomes 2. The object is created for
  // the skill that the owner is using at this moment, not for one named in the message.
  if (owner && owner->pcState->allSkill)
    owner->pcState->allSkill->CreateZoneBuffObject(
        owner->unitData->currentUseSkillID, std::floor(static_cast<float>(zone.buffInfo.duration) / 1000));
}

void Players::ChangePlayerSkill(std::uint32_t playerID, std::span<const std::uint32_t> skills) {
  const Ref<SceneObject> figure = GetPlayerTransform(playerID);
  const auto data = figure ? figure->Get<WorldMap_UnitData>() : nullptr;
  if (!data) return;
  // Ids beyond the fifth are dropped, which also bounds the slot indexes in both loops below.
  skills = skills.first(std::min(skills.size(), slotCount));
  // exchange empties the slots and keeps the old ids for the comparisons below. If five skills are
  // replaced by three, slots 3 and 4 end up empty instead of keeping their old skills.
  const auto oldSkills = std::exchange(data->skillSlotIndex, {});
  const auto oldSpecials = std::exchange(data->special_skillID, {});
  for (std::size_t slot = 0; slot < skills.size(); ++slot) {
    data->skillSlotIndex[slot] = data->skill_ID[slot] = skills[slot];
    data->special_skillID[slot] = SpecialFormOf(skills[slot]);
  }
  // These calls need both the old and the new ids, so they come after all slots are filled.
  data->ChangeSkillPrefab(oldSkills, data->skillSlotIndex);
  data->ChangeSkillPrefab(oldSpecials, data->special_skillID);
  data->ChangeSkillSpecialCamera(oldSpecials, data->special_skillID);
  data->SkillChange(skills);
  if (!CheckLocalPlayer(playerID)) return;
  for (int slot = 0; slot < std::ssize(skills); ++slot) {
    // A slot that keeps its skill also keeps its charge. Changing from skills 7, 8 to 7, 9 clears
    // slot 1 only. The comparison is by value, even if one id is signed and the other isn't.
    if (std::cmp_not_equal(oldSkills[slot], skills[slot])) data->ClearSpecialSkillCharge(slot);
  }
}

// The turret must not be null. It is deactivated before it enters the pool of its skill, and
// operator[] creates that pool when the first turret comes back.
void Players::ReleaseTurret(std::int32_t skillID, Ref<SceneObject> turret) {
  turret->SetActive(false);
  dic_skillPool[skillID].push_back(turret);
}

void Players::CheatSkillGauge_Local() {
  constexpr int full = 1000;
  const Player hero = GetLocalPlayerController();
  if (!hero) return;
  // Stores the charge first, so it is set even if the buttons aren't there to show it. Each button
  // then gets the same 1000, measured against the maximum of its own slot.
  hero->unitData->special_skillAmount.fill(full);
  for (std::size_t slot = 0; slot < slotCount; ++slot)
    ShowGauge(slot, full, hero->unitData->special_SkillMax[slot]);
}
