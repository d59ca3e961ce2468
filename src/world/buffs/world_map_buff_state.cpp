/*
 * Keeps track of the buffs and states on one unit and runs their handlers as packets arrive.
 * AddBuff splits a buff into states and ApplyBuff activates each one; BuffStrike passes ticks on,
 * and EndBuff releases. Running buffs and active states are recorded separately, because several
 * buffs can give the same state, which must last until no running buff gives it. Initialize has to
 * come first, since it fills the handler table and finds the unit's data. For the local player,
 * the hero's stats and the panels follow each change.
 */
#include "world/buffs/world_map_buff_state.h"

#include <sstream>

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "player/stats/number_texts.h"

#include "gear/bag/ui_char_management.h"
#include "gear/hero/ui_panel_status_info.h"
#include "hud/ui_buff.h"
#include "player/account/user_info.h"
#include "player/stats/status_buff.h"
#include "protocol/hero/buffs.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/skills/world_map_unit_data.h"

// Registers the class as a component of the engine.
COMPONENT(WorldMap_BuffState);

using enum StateAttribute;

namespace {

constexpr std::int32_t announcedBuff = 10006; // the only buff whose start is announced in a notice

// The state that ends with a buff, by the buff's id. For these buffs, the statuses in the row don't matter.
const std::map<std::int32_t, StateAttribute> fixedEnds{{1, DEMONFORM},
                                                       {2001, ALL_DAMAGE_REDUCE},
                                                       {2003, MACHO_GUARD_SKILL},
                                                       {20000, GROGGY},
                                                       {20001, ANGRY},
                                                       {20002, ANGRY},
                                                       {20003, STAMINA_BARRIER},
                                                       {20004, ANGRY}};

const TableDataWorldBuff* BuffRow(std::int32_t buffID) {
  return TableManager::instance->tableDataWorldBuff.GetData(buffID);
}

const TableDataWorldBuff* BuffRowOrWarn(std::int32_t buffID) {
  const auto* row = BuffRow(buffID);
  if (!row)
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_BuffState : ApplyBuff] Not Found Table Data. Buff ID = {0}", buffID);
  return row;
}

// Returns the statuses of the row. The first 0 ends the list.
std::span<const std::int32_t> StatusIDsOf(const TableDataWorldBuff& row) {
  // A row with the statuses 101, 205, 0, 0 gives a list of two. A row without a 0 gives all its
  // entries.
  return {row.statusID.begin(), std::ranges::find(row.statusID, 0)};
}

// Returns null for buffs whose statuses don't count, such as the demon form, which has stats of its own.
const TableDataWorldBuff* RowWithStates(std::int32_t buffID) {
  return WorldMap_BuffState::IsSpecialBuff(buffID) ? nullptr : BuffRow(buffID);
}

// Returns the stat of the hero that the status changes. Talismans and skills can change the same one.
std::int32_t ChangedStat(std::int32_t statusID) {
  const auto* row = TableManager::instance->tableDataStatusID.GetData(statusID);
  return row && row->convert_mmo_status > 0 ? row->convert_mmo_status : statusID;
}

// The taunt is left out, so in a zone it takes effect only through the statuses in its row. The
// other special buffs get their fixed state as well as those statuses.
bool IsSpecialInZones(std::int32_t buffID) {
  return WorldMap_BuffState::IsSpecialBuff(buffID) && E_SPECIAL_BUFF{buffID} != E_SPECIAL_BUFF::AGGRO;
}

Status_Buff& HeroStats() {
  return UserInfo::instance().GetCurrentCharacterBuffStatus();
}

void RefreshStatusPanel() {
  // The panel is refreshed only while its tab is open.
  const auto window = UI_CharManagement::instance;
  if (window && window->IsInventory && window->CurTap == CHAR_MANAGEMENT_TAB::STATUS_INFO &&
      window->statusPanel)
    window->statusPanel->UpdateBuff();
}

// Shows a notice for each line of the buff's text. In tables, "/n" is a line break.
void Announce(const CSPACKET_BUFFINFO& buff) {
  std::string text = CommonMethod::GetBuffMessage(buff.buffID, buff.value);
  // Each pass searches from the start again. The replacement contains no "/n", so the loop ends.
  for (std::size_t at; (at = text.find("/n")) != std::string::npos;) text.replace(at, 2, "\n");
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) CommonMethod::CreateEventOpenSystemNotice(line);
}

} // namespace

void WorldMap_BuffState::Describe(Kind<WorldMap_BuffState>& kind) {
  // The timed calls in the handlers name their target by text, so these names must match the ones
  // given to CallLater, CallRepeating and CancelCalls.
  kind.Operation("HealDot", &WorldMap_BuffState::HealDot);
  kind.Operation("Aggro", &WorldMap_BuffState::Aggro);
}

void WorldMap_BuffState::OnCreate() {
  // SetEffect does nothing while this is null, so a unit without this node shows no state effects.
  skillEffectParent = Object().Find("SkillEffectParent");
}

void WorldMap_BuffState::Initialize(bool isLocal) {
  // The states are dropped without running their release handlers. AllBuffClear is the way to end
  // them properly.
  dic_ActiveBuff.clear();
  unitData = Object().Get<WorldMap_UnitData>();
  isLocalPlayer = isLocal;
  InitBuffList();
  // Stopped first, so that a second Initialize doesn't leave two routines running, and a unit
  // initialized outside a town has none.
  lobbyRelease.Stop();
  if (isLocal && IsInTown()) lobbyRelease = StartRoutine(EndExpiredBuffs());
}

void WorldMap_BuffState::AddBuff(const CSPACKET_BUFFINFO& buff, bool showMessage) {
  for (const BuffInfo& info : DivideBuff(buff, showMessage)) ApplyBuff(info);
}

// Records the buff and returns its states in the order in which they should be applied. An empty
// result means there is nothing to apply: the row is missing, the buff is ignored, or it is a map
// buff, which has its own list.
std::vector<BuffInfo> WorldMap_BuffState::DivideBuff(const CSPACKET_BUFFINFO& buff, bool showMessage) {
  const auto* row = BuffRow(buff.buffID);
  if (!row || BuffException(buff.buffID)) return {};
  if (row->mapBuff == 1) {
    AddMapBuff(*row, buff.value);
    return {};
  }
  const auto duration = static_cast<float>(buff.durationTime);
  // A renewed buff keeps its first entry here, while its values and its end in a town are
  // overwritten with the new ones.
  dic_UsedBuffList.try_emplace(buff.buffID, duration);
  // End buffs without a state here, too: the server doesn't report their end in a town.
  if (lobbyRelease.Running()) lobbyReleases[buff.buffID] = Time().time + duration;
  // Kept so that ValueOfStat can restore this buff's value when another buff on the same stat
  // ends.
  valuesOfBuffs[buff.buffID] = buff.value;
  // The value belongs to the status at the same index. If the packet carries fewer values than the
  // row has statuses, the rest get 0.
  const auto infoOf = [&buff](StateAttribute state, std::size_t index) {
    return BuffInfo{.buffID = buff.buffID,
                    .buffType = state,
                    .pos = {buff.pos.x, 0, buff.pos.z},
                    .dir = {buff.dir.x, buff.dir.z},
                    .durationTime = buff.durationTime,
                    .value = index < buff.value.size() ? buff.value[index] : 0};
  };
  // A special buff gives exactly one state with the first value. It returns before the icon, the
  // notice and the row's statuses are looked at.
  if (IsSpecialBuff(buff.buffID)) return {infoOf(ChangeStateAttribute(buff.buffID), 0)};

  if (isLocalPlayer && UI_UserInfo_mmo::instance && !BuffIconExeception(buff.buffID))
    UI_UserInfo_mmo::instance->RegisterBuff(*row, duration, buff.value);
  if (isLocalPlayer && showMessage && buff.buffID == announcedBuff) Announce(buff);
  std::vector<BuffInfo> states;
  // Goes through the whole row and skips what isn't a state, so that the index keeps pointing at
  // the matching value and word.
  for (std::size_t index = 0; index < row->statusID.size(); ++index) {
    const StateAttribute state = GetBuffState(row->statusID[index]);
    if (state == NONE) continue;
    BuffInfo& info = states.emplace_back(infoOf(state, index));
    info.message = GetStatusIDDesc(row->statusID[index], info.value, row->messageValue[index]);
  }
  // The order within each group is kept. SLOW, HEAL, POISON_DOT, ADD_EXP becomes HEAL, ADD_EXP,
  // SLOW, POISON_DOT.
  std::ranges::stable_partition(states, ImmeditelyBuff, &BuffInfo::buffType);
  return states;
}

// Used for zones and ticks. The position and direction are the unit's own at this moment, and the
// message stays empty unless the caller sets it.
BuffInfo WorldMap_BuffState::CreateBuffInfo(std::int32_t buffID, StateAttribute state, std::uint32_t duration,
                                            float value) const {
  return {buffID,   state, GetBuffValueType(buffID), Object().Position(), Vec2(Object().Forward()),
          duration, value};
}

// Marks the state as active and returns its handlers, or null if the buff has no state.
std::shared_ptr<BuffFunction> WorldMap_BuffState::Activate(const BuffInfo& info) {
  if (info.buffType == NONE) {
    LogMgr::LogWarning(LogEnum::Default, "[WorldMap_BuffState : ApplyBuff] Not Defined Buff.");
    return nullptr;
  }
  auto& entry = dic_buffList[info.buffType];
  // A state without a row in the handler table gets handlers that only deal with its icon. The
  // entry is kept for the next time.
  if (!entry) {
    entry = std::make_shared<BuffFunction>(
        BuffFunction{std::bind_front(&WorldMap_BuffState::ApplyDefaultBuff, this),
                     std::bind_front(&WorldMap_BuffState::ReleaseDefaultBuff, this),
                     std::bind_front(&WorldMap_BuffState::UpdateDefaultBuff, this)});
  }
  // The state has a single entry, so a second buff that gives it overwrites the time and value of
  // the first.
  entry->durationTime = static_cast<float>(info.durationTime);
  entry->value = info.value;
  // Both lists point to the same object, so a countdown through dic_ActiveBuff changes the entry
  // in dic_buffList, too.
  return dic_ActiveBuff[info.buffType] = entry;
}

// Returns a shared pointer, not a reference, so the handlers stay alive even if a release handler
// erases the state from the list while it runs.
std::shared_ptr<BuffFunction> WorldMap_BuffState::FindActive(StateAttribute state) const {
  const auto found = dic_ActiveBuff.find(state);
  return found == dic_ActiveBuff.end() ? nullptr : found->second;
}

void WorldMap_BuffState::ApplyBuff(const BuffInfo& info) {
  const auto entry = Activate(info);
  if (!entry) return;
  if (isLocalPlayer) {
    // The stats change before the handler runs. Only the local hero's stats are kept here, though
    // the handler runs for every unit.
    HeroStats().RegisterBuff_MMO(info.buffType, info.value);
    RefreshStatusPanel();
  }
  entry->applyFunc(info);
}

// Applies a zone's buff. Unlike an ordinary buff, it isn't entered in dic_UsedBuffList, and its
// states are applied with a value of 0; the zone's own values go only to the map buff at the end.
void WorldMap_BuffState::ApplyBuff(const Receive_ZoneMapBuff& zone) {
  const auto* row = BuffRowOrWarn(zone.buffID);
  if (!row) return;
  const auto apply = [&](StateAttribute state) {
    BuffInfo info = CreateBuffInfo(zone.buffID, state, zone.remainTime, 0);
    info.message = row->messageLocalize;
    ApplyBuff(info);
  };
  if (IsSpecialInZones(zone.buffID)) apply(ChangeStateAttribute(zone.buffID));
  for (const std::int32_t status : StatusIDsOf(*row)) {
    if (const StateAttribute state = GetBuffState(status); state != NONE) {
      apply(state);
    } else {
      LogMgr::LogWarning(LogEnum::Default, "[WorldMap_BuffState : ApplyBuff] Not Defined Buff ID = {0}",
                         status);
    }
  }
  if (row->mapBuff == 1) AddMapBuff(*row, zone.values);
}

// Sends a made-up buff of 10 seconds down the same path as a packet. It has ten values, all 0 but
// the first.
void WorldMap_BuffState::TestBuff(std::uint16_t buffID) {
  CSPACKET_BUFFINFO buff;
  buff.buffID = buffID;
  buff.durationTime = 10;
  buff.value.resize(10);
  buff.value[0] = 20050;
  AddBuff(buff, true);
}

// Passes a server tick to the update handler of each state of the buff that is active on this
// unit. States that have already ended are skipped, so a late tick does nothing for them.
void WorldMap_BuffState::BuffStrike(const CSPACKET_BUFFSTRUCK& tick) {
  const auto* row = BuffRow(tick.buffID);
  if (!row)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_BuffState : BuffStrike] Not Found Buff ID. ID = {0}", tick.buffID);
  // This is only logged; the tick is still handled.
  if (tick.damage < 1)
    CommonMethod::Debug(fmt::format("Buff Strike Damage Is Zero. Damage ={}", tick.damage));
  for (const std::int32_t status : row->statusID) {
    const StateAttribute state = GetBuffState(status);
    const auto entry = FindActive(state);
    if (!entry) continue;
    // Only healing ticks put a hero into the battle state. For a unit without a hero controller,
    // the pointer is null and this step is skipped.
    const auto hero = state == HEAL || state == HEAL_DOT ? Object().Get<WorldMap_PC_Controller>() : nullptr;
    if (hero) hero->SetBattleState(true);
    // The damage travels as the value, with a nominal duration of 1. The time and value stored in
    // the entry are not changed by this call.
    entry->updateFunc(CreateBuffInfo(tick.buffID, state, 1, static_cast<float>(tick.damage)));
  }
}

void WorldMap_BuffState::AddMapBuff(const TableDataWorldBuff& row, std::span<const float> values) {
  if (!isLocalPlayer) return;
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetMapBuff(row, values);
  // The list keeps a pointer to the table row, not a copy, so the tables must stay loaded while
  // the buff runs. Keyed by id, a repeated buff replaces its entry.
  dic_mapBuff[row.reference_id] = &row;
}

void WorldMap_BuffState::EndMapBuff(const TableDataWorldBuff& row) {
  if (!isLocalPlayer) return;
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->EndMapBuff(row);
  dic_mapBuff.erase(row.reference_id);
}

void WorldMap_BuffState::EndBuff(const CSPACKET_BUFFENDINFO& end) {
  EndBuff(end.buffID);
}

// Ends a buff in one of three ways: map buffs leave their own list, buffs in fixedEnds end one
// fixed state, and the rest end the states in their row.
void WorldMap_BuffState::EndBuff(std::int32_t buffID) {
  const auto* row = BuffRowOrWarn(buffID);
  if (!row) return;
  if (row->mapBuff == 1) return EndMapBuff(*row);
  // This must come before EndStatesOf. Otherwise the ending buff would still count as running,
  // GivesStat would find it, and its states would never end.
  dic_UsedBuffList.erase(buffID);
  // For the demon form, 0 is passed as the id, which makes EndBuff leave the hero's registered
  // stats alone.
  if (const auto fixed = fixedEnds.find(buffID); fixed != fixedEnds.end())
    return EndBuff(fixed->second, fixed->second == DEMONFORM ? 0 : buffID);
  if (isLocalPlayer && UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->UnRegisterBuff(buffID);
  EndStatesOf(*row);
}

// Mirrors ApplyBuff for zones. As zone buffs aren't in dic_UsedBuffList, a state stays if an
// ordinary running buff gives it, but not because another zone does.
void WorldMap_BuffState::EndBuff(const Receive_ZoneMapBuff& zone) {
  const auto* row = BuffRowOrWarn(zone.buffID);
  if (!row) return;
  if (IsSpecialInZones(zone.buffID)) EndBuff(ChangeStateAttribute(zone.buffID), zone.buffID);
  EndStatesOf(*row);
  if (row->mapBuff == 1) EndMapBuff(*row);
}

// Ends the states of an ended buff, except those that another running buff gives, too. If another running
// buff changes the same stat, the hero's stats use that buff's value.
void WorldMap_BuffState::EndStatesOf(const TableDataWorldBuff& row) {
  for (const std::int32_t status : StatusIDsOf(row)) {
    const StateAttribute state = GetBuffState(status);
    // Suppose two running buffs both give status 101 and one ends: the state stays, and the step
    // below switches the stat to the other's value. If the other buff gives status 205 instead,
    // but both change the same stat, the state ends and the value is then registered again. Ending
    // must come first, or it would remove the restored value.
    if (!GivesStat(status)) EndBuff(state, row.reference_id);
    if (const auto value = ValueOfStat(status); value && isLocalPlayer) {
      HeroStats().RegisterBuff_MMO(state, *value);
      RefreshStatusPanel();
    }
  }
}

// Does nothing if the state isn't active, so ending it twice runs the release handler once.
void WorldMap_BuffState::EndBuff(StateAttribute state, std::int32_t buffID) {
  if (!CheckBuff(state)) return;
  LogMgr::Log(LogEnum::Default, "EndBuff ============================== {0}", buffID);
  // An id of 0 means that the stats are not to be touched; the release handler still runs.
  if (buffID != 0 && isLocalPlayer) {
    HeroStats().UnRegisterBuff_MMO(state);
    RefreshStatusPanel();
  }
  ReleaseBuffForce(state);
}

void WorldMap_BuffState::ReleaseBuffForce(StateAttribute state) {
  if (const auto entry = FindActive(state)) entry->releaseFunc(state);
  // Erased after the handler, which may itself rely on the state being listed. If the handler has
  // already erased it, this has no effect.
  dic_ActiveBuff.erase(state);
}

// Ends everything through the release handlers, in order: running buffs, map buffs, then states
// that are left, such as those from zones.
void WorldMap_BuffState::AllBuffClear() {
  // Loops over a copy, because EndBuff erases from the list itself.
  for (const auto running = dic_UsedBuffList; const auto& buff : running) EndBuff(buff.first);
  while (!dic_mapBuff.empty()) EndMapBuff(*dic_mapBuff.front().second);
  while (!dic_ActiveBuff.empty()) ReleaseBuffForce(dic_ActiveBuff.begin()->first);
  // Otherwise the town routine would later try to end buffs that are already gone.
  lobbyReleases.clear();
  // EndBuff returns early for a buff without a table row, so such an entry can still be in the
  // list here.
  dic_UsedBuffList.clear();
  if (!isLocalPlayer) return;
  HeroStats().ClearBuff();
  RefreshStatusPanel();
}

// Looks once a second for buffs whose time is up, so a buff can end up to about a second late: one
// due at 100.4 is caught by a check at 101. A renewed buff has a later end in lobbyReleases and is
// left running.
Routine WorldMap_BuffState::EndExpiredBuffs() {
  for (;;) {
    co_await Seconds(1);
    // Works on a copy, since entries are erased inside the loop.
    for (const auto ends = lobbyReleases; const auto& [buffID, end] : ends) {
      if (buffID == 0 || end > Time().time) continue;
      EndBuff(buffID);
      lobbyReleases.erase(buffID);
    }
  }
}

// Compares the exact status id, while ValueOfStat compares the stat behind it. Two statuses that
// change the same stat therefore count as different here.
bool WorldMap_BuffState::GivesStat(std::int32_t stat) const {
  return std::ranges::any_of(dic_UsedBuffList, [stat](const auto& running) {
    const auto* row = RowWithStates(running.first);
    return row && std::ranges::count(StatusIDsOf(*row), stat) > 0;
  });
}

// Returns the value that a running buff gives for this stat, or nothing if none does. If several
// buffs match, the first in the order of valuesOfBuffs is used.
std::optional<float> WorldMap_BuffState::ValueOfStat(std::int32_t stat) const {
  for (const auto& [buffID, values] : valuesOfBuffs) {
    // Values stay in valuesOfBuffs after their buff has ended, so the list of running buffs
    // decides which ones count.
    const auto* row = dic_UsedBuffList.contains(buffID) ? RowWithStates(buffID) : nullptr;
    if (!row) continue;
    const auto statuses = StatusIDsOf(*row);
    // Both sides are converted to the stat they change. If statuses 101 and 205 both convert to 7,
    // a search for 101 finds 205, and its position in the row is the index of the value.
    const auto index = static_cast<std::size_t>(std::ranges::find(statuses, ChangedStat(stat), ChangedStat) -
                                                statuses.begin());
    // An index equal to the size means that the status wasn't found. The second test covers a
    // packet with too few values.
    if (index < statuses.size() && index < values.size()) return values[index];
  }
  return {};
}

// True if the buff itself runs or another running one is in the same group. A group of 0 means no
// group and matches nothing.
bool WorldMap_BuffState::CheckGroupBuffID(std::int32_t buffID, std::int32_t groupID) const {
  return std::ranges::any_of(dic_UsedBuffList, [=](const auto& running) {
    const auto* row = BuffRow(running.first);
    return running.first == buffID || (row && groupID != 0 && row->groupID == groupID);
  });
}

void WorldMap_BuffState::UpdateBuffTime(StateAttribute state, float seconds) {
  // The time may drop below 0; CheckBuffEnd treats that like 0.
  if (const auto entry = FindActive(state)) entry->durationTime -= seconds;
}

// Does more than check: when the time is up, it calls the release handler. The state stays in
// dic_ActiveBuff, so callers or the handler must erase it. A state that isn't active counts as
// ended, too.
bool WorldMap_BuffState::CheckBuffEnd(StateAttribute state) {
  const auto entry = FindActive(state);
  if (entry && entry->durationTime > 0) return false;
  if (entry) entry->releaseFunc(state);
  return true;
}

// Reads the remaining time from the panel, not from this component, so the result is 0 while the
// panel doesn't exist.
float WorldMap_BuffState::GetBuffTime(std::int32_t buffID) {
  return UI_UserInfo_mmo::instance ? UI_UserInfo_mmo::instance->GetBuffTime(buffID) : 0;
}
