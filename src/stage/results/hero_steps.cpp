/*
 * Animates what the heroes gained in a stage. UI_ResultUnit puts up to two heroes into panels, the
 * leader first; a panel fills its bar from the experience before the stage to the new one and
 * reports its end through ActiveSlotFinished. The step is over when both slots have ended or its
 * time has run out. UI_ResultLevelUp announces the leader's new level, if he has risen. SetData
 * must run before Activate, and a panel's Skip jumps to the final values.
 */
#include "stage/results/hero_steps.h"

#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/value_info.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ResultUnitInfo);
COMPONENT(UI_ResultUnit);
COMPONENT(UI_ResultLevelUp);

namespace {

// A full level takes 1 second. The last part runs at a quarter of that speed, so half a bar takes
// 2 seconds.
constexpr float wholeLevelSpeed = 1, lastLevelSpeed = 0.25f; // how many times the bar fills in a second
constexpr float levelEffectTime = 1;

const CharacterStatus* BeforeTheStage(std::int32_t heroClass) {
  return SingleDungeonData::instance().GetCharacterStatus(heroClass);
}

// A missing entry is kept apart from a value: UI_ResultLevelUp tests for presence, while
// UI_ResultUnit counts a missing hero as 0 levels.
std::optional<int> LevelsGained(const std::vector<VInfo>& levelUpData, std::int32_t heroClass) {
  const auto entry = std::ranges::find(levelUpData, heroClass, &VInfo::ID);
  return entry == levelUpData.end() ? std::nullopt : std::optional(entry->Value);
}

std::int32_t Leader() {
  return UserInfo::instance().Account().LeaderCharater;
}

} // namespace

void UI_ResultUnitInfo::Describe(Kind<UI_ResultUnitInfo>& kind) {
  using Self = UI_ResultUnitInfo;
  kind.Extends<UI_Sequence>();
  kind.Member("obj_levelEffect", &Self::obj_levelEffect);
  kind.Member("spt_unitImage", &Self::spt_unitImage);
  kind.Member("lbl_unitName", &Self::lbl_unitName);
  kind.Member("lbl_unitLevel", &Self::lbl_unitLevel);
  kind.Member("lbl_expPer", &Self::lbl_expPer);
  kind.Member("sld_unitExp", &Self::sld_unitExp);
  kind.Member("ActiveGroup", &Self::ActiveGroup);
  kind.Member("DeactiveText", &Self::DeactiveText);
  kind.Member("obj_unit_position_text", &Self::obj_unit_position_text);
  kind.Member("obj_use_unit_position", &Self::obj_use_unit_position);
  kind.Member("obj_not_use_unit_position", &Self::obj_not_use_unit_position);
  kind.Member("obj_unit_info", &Self::obj_unit_info);
}

void UI_ResultUnitInfo::OnCreate() {
  SetShown(obj_levelEffect, false);
  Toggle(false);
}

// Also empties the bar, so callers have to set its value afterwards.
void UI_ResultUnitInfo::Toggle(bool visible) const {
  SetShown(spt_unitImage, visible);
  for (const Ref<Label>& label : {lbl_unitName, lbl_unitLevel, lbl_expPer}) SetShown(label, visible);
  SetShown(ActiveGroup, visible);
  SetShown(DeactiveText, !visible);
  sld_unitExp->SetValue(0);
}

void UI_ResultUnitInfo::SetUnitPosition(bool isUse) const {
  SetShown(obj_unit_position_text, isUse);
  const Ref<SceneObject> anchor = isUse ? obj_use_unit_position : obj_not_use_unit_position;
  if (!anchor || !obj_unit_info) return;
  obj_unit_info->SetParent(anchor, KeepPose::Local);
  obj_unit_info->SetLocalPosition(Vec3(0));
}

void UI_ResultUnitInfo::SetExp(std::int64_t value, std::int64_t max) const {
  LogMgr::Log(LogEnum::Default, "_value ========== {}", value);
  if (max > 0) value = std::min(value, max); // a hero of the highest level has more than his level needs
  if (lbl_expPer)
    lbl_expPer->SetText(CommonMethod::GetCommaText(value) + "/" + CommonMethod::GetCommaText(max));
}

void UI_ResultUnitInfo::ShowLevel(int level) {
  unitLevel = level;
  lbl_unitLevel->SetText(fmt::format("{}.", level));
}

// Marks the panel as complete so that Activate won't start it. ActiveSlotFinished isn't run;
// UI_ResultUnit ends the slot itself.
void UI_ResultUnitInfo::SetNoHero() {
  Toggle(false);
  currentSequenceComplete = true;
  Object().SetActive(false);
}

void UI_ResultUnitInfo::SetData(std::int64_t id, int levelUps, const CharacterStatus& status,
                                bool /*isClear*/) {
  const auto heroClass = static_cast<std::int32_t>(id);
  const auto* hero = TableManager::instance->tableBaseCharacter.GetData(heroClass);
  const auto* look = TableManager::instance->tableResources.GetData(heroClass);
  // newStatus isn't set then, and without it Activate starts no animation.
  if (!hero || !look) return;
  Toggle(true);
  SetUnitPosition(PlayedStage::IsStory());
  unitId = status.ID;
  levelUpCount = levelUps;
  newStatus = status;
  // status holds the state after the stage: level 12 with 2 level-ups starts the display at 10.
  ShowLevel(status.Level - levelUps);
  lbl_unitName->SetText(Text(hero->name_kor));
  if (spt_unitImage) CommonMethod::SetSprite(spt_unitImage, look->spriteName);
  const CharacterStatus* before = BeforeTheStage(unitId);
  if (!before) return;
  sld_unitExp->SetValue(Share(before->Exp, before->NextLevelExp));
  SetExp(before->Exp, before->NextLevelExp);
}

void UI_ResultUnitInfo::Activate() {
  // A second call must not start another routine on the same bar.
  if (currentSequenceComplete || !newStatus || filling.Running()) return;
  Toggle(true);
  const CharacterStatus* before = BeforeTheStage(unitId);
  filling = StartRoutine(AnimationExp(before ? before->Exp : 0));
}

Routine UI_ResultUnitInfo::AnimationExp(std::int64_t oldExp) {
  const std::int64_t needed = newStatus->NextLevelExp;
  if (needed < 1) { // the highest level
    sld_unitExp->SetValue(1);
    ShowLevel(newStatus->Level);
    SetExp(newStatus->Exp, needed);
  } else {
    if (levelUpCount > 0) co_await RiseThroughLevels();
    SetExp(newStatus->Exp, needed);
    // After a level-up the bar starts empty. Otherwise it goes on from the old share: from 300 to
    // 600 of 1000 it moves from 0.3 to 0.6 in 1.2 seconds.
    co_await Fill(levelUpCount > 0 ? 0 : Share(oldExp, needed), Share(newStatus->Exp, needed),
                  lastLevelSpeed);
  }
  co_await Seconds(completedWait);
  currentSequenceComplete = true;
  ActiveSlotFinished.Run();
}

Routine UI_ResultUnitInfo::RiseThroughLevels() {
  // From level 10 with 2 level-ups, the bar fills twice, and the label shows 11, then 12.
  for (int count = 1; count <= levelUpCount; ++count) {
    co_await Fill(0, 1, wholeLevelSpeed);
    ShowLevel(unitLevel + 1);
    if (count < levelUpCount) SetExp(newStatus->Exp, newStatus->NextLevelExp);
  }
  SetShown(obj_levelEffect, true);
  co_await Seconds(levelEffectTime);
}

Routine UI_ResultUnitInfo::Fill(float from, float to, float perSecond) const {
  for (float share = from; share < to; share += perSecond * Time().delta) {
    sld_unitExp->SetValue(share);
    co_await NextFrame();
  }
  // The steps usually miss the target a little, so the end value is set here. If from isn't below
  // to, the bar jumps there at once.
  sld_unitExp->SetValue(to);
}

void UI_ResultUnitInfo::Skip() {
  UI_Sequence::Skip();
  if (!newStatus) return;
  Toggle(true);
  // Otherwise a running Fill would overwrite the final values in a later frame. The stopped
  // routine can't report its end any more, so this method does.
  StopAllRoutines();
  sld_unitExp->SetValue(Share(newStatus->Exp, newStatus->NextLevelExp));
  ShowLevel(newStatus->Level);
  SetExp(newStatus->Exp, newStatus->NextLevelExp);
  ActiveSlotFinished.Run();
}

void UI_ResultUnit::Describe(Kind<UI_ResultUnit>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("listUnitInfo", &UI_ResultUnit::listUnitInfo);
}

void UI_ResultUnit::SetSequenceTime(float waitTime, float orderTime) {
  completedWait = waitTime;
  visibleTime = orderTime;
}

void UI_ResultUnit::SetData(const std::vector<VInfo>& levelUpData, const Statuses& status, bool isClear) {
  // Fills one panel with one hero. If either is missing, no animation will report, so end is
  // called at once.
  const auto feed = [&](std::size_t slot, std::size_t index, void (UI_ResultUnit::*end)()) {
    if (slot >= listUnitInfo.size()) return (this->*end)();
    UI_ResultUnitInfo& panel = *listUnitInfo[slot];
    if (index >= status.size() || status[index].ID == 0) {
      panel.SetNoHero();
      return (this->*end)();
    }
    const CharacterStatus& hero = status[index];
    panel.SetData(hero.ID, LevelsGained(levelUpData, hero.ID).value_or(0), hero, isClear);
    panel.ActiveSlotFinished.Add(*this, [this, end] { (this->*end)(); });
  };
  // The leader takes the first slot: if he is second in status, main is 1 and the other hero gets
  // index 0. With one hero, main is 0, index 1 is out of range and the second panel stays empty.
  const std::size_t main = status.size() < 2 || status.front().ID == Leader() ? 0 : 1;
  feed(0, main, &UI_ResultUnit::EndMainSlot);
  feed(1, 1 - main, &UI_ResultUnit::EndSubSlot);
}

void UI_ResultUnit::Activate() {
  if (currentSequenceComplete) return;
  for (const Ref<UI_ResultUnitInfo>& panel : listUnitInfo) panel->Activate();
}

void UI_ResultUnit::SequenceUpdate() {
  // The time limit covers a slot that doesn't report, such as one whose hero has no table row.
  if ((isEndMainSlot && isEndSubSlot) || HasWaited(visibleTime + completedWait)) Deacitvate();
}

void UI_ResultUnit::Skip() {
  UI_Sequence::Skip();
  for (const Ref<UI_ResultUnitInfo>& panel : listUnitInfo) panel->Skip();
}

void UI_ResultLevelUp::SetData(const std::vector<VInfo>& levelUpData, const Statuses& status,
                               bool /*isClear*/, const Statuses& /*origin_status*/) {
  // Clears a level left from an earlier call, as the return below doesn't set one.
  levelToAnnounce.reset();
  if (levelUpData.empty() || !LevelsGained(levelUpData, Leader())) return;
  const auto leader = std::ranges::find(status, Leader(), &CharacterStatus::ID);
  if (leader != status.end()) levelToAnnounce = leader->Level;
}

void UI_ResultLevelUp::SequenceUpdate() {
  if (isPlaying || currentSequenceComplete || !HasWaited(visibleTime)) return;
  if (!levelToAnnounce) return Deacitvate();
  currentTime = 0;
  // The exchange empties the level, so that a later Skip can't announce it again.
  StartAction(*std::exchange(levelToAnnounce, {}));
}

void UI_ResultLevelUp::Skip() {
  UI_Sequence::Skip();
  // Skipping doesn't suppress the message: a level that still waits is announced now.
  if (levelToAnnounce) StartAction(*std::exchange(levelToAnnounce, {}));
}

void UI_ResultLevelUp::StartAction(int level) {
  isPlaying = true;
  // This object may be gone when the alarm calls back, so the callback holds a Ref and tests it
  // first.
  const auto ready = [self = Ref<UI_ResultLevelUp>(*this)] {
    if (self) self->ActionReady();
  };
  AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::CENTER_LEVELUP, eDialogType::ONLY_TIME, "", {},
                                              ready, level);
}
