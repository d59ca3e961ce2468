#include "stage/results/ui_sequence_manager.h"

#include "core/helpers/log_mgr.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_result_info.h"

COMPONENT(UI_SequenceManager);

using CommonClass::StageResultInfo;
using enum E_Result_Sequence;

namespace {

void FeedArenaHeroes(UI_Sequence& step, const StageResultInfo& result) {
  step.SetData(result.GradeID, SingleDungeonData::instance().listMyStatusData, result.dicKillCount);
}

void Feed(UI_Sequence& step, const StageResultInfo& result, bool cleared) {
  switch (step.sequenceType) {
    case CHARACTER:
      return step.SetData(result.LevelUpChar, result.LevelUpInfos, cleared);
    case ITEM:
      return step.SetData(result.lst_reward_item, result.LevelUpInfos, cleared);
    case LEVELUP:
      return step.SetData(result.LevelUpChar, result.LevelUpInfos, cleared, result.listCharOriginStat);
    case CHANGE_HIGH_RANK:
      return step.SetData(result.lst_reward_item);
    case PVE_RESULT_INFO:
      return step.SetData(result.GradeID, result.ClearType, result.CombatType);
    case PVE_CHAR_INFO:
      return FeedArenaHeroes(step, result);
    case MY_NICKNAME:
      return step.SetData(result.attacker);
    case OPPENENT_NICKNAME:
      return step.SetData(result.defender);
    case DESTROYED_RATE:
      return step.SetData(Format("{0}%", result.destroyed_rate));
    default:
      return step.SetData(UI_SequenceManager::GetData(step.sequenceType, result, cleared), cleared);
  }
}

} // namespace

void UI_SequenceManager::Entry::Describe(RecordMembers<Entry>& record) {
  record.Member("step", &Entry::step);
  record.Member("wait", &Entry::wait);
  record.Member("order", &Entry::order);
}

void UI_SequenceManager::Describe(Kind<UI_SequenceManager>& kind) {
  kind.Member("lst_Sequence", &UI_SequenceManager::lst_Sequence);
  kind.Operation("Skip", &UI_SequenceManager::Skip);
}

void UI_SequenceManager::OnCreate() {
  for (const auto& [step, wait, order] : lst_Sequence) step->SetSequenceTime(wait, order);
}

void UI_SequenceManager::SetData(const StageResultInfo& result, bool isStageClear) {
  playCount = result.singleDungeonPlayData;
  sequenceIndex = 0;
  for (const Entry& entry : lst_Sequence) Feed(*entry.step, result, isStageClear);
}

std::int64_t UI_SequenceManager::GetData(E_Result_Sequence type, const StageResultInfo& result,
                                         bool isStageClear) {
  switch (type) {
    case WINDOWTEXT:
      return isStageClear ? 0 : 1;
    case CLEARTIME:
      return result.ClearTime;
    case EXP:
      return result.Exp;
    case GOLD:
      return static_cast<std::int32_t>(static_cast<std::uint32_t>(result.Gold) -
                                       static_cast<std::uint32_t>(result.beforeHaveGold));
    case CLEARGRADE:
      return result.ClearGrade;
    case ADDPOINT:
      return result.AddScore;
    case WINNIG_STREAK:
      return result.SuccScore;
    case FINAL_POINT:
      return result.GradeScore;
    default:
      return -1;
  }
}

void UI_SequenceManager::Activate() {
  sequenceIndex = 0;
  if (!lst_Sequence.empty()) lst_Sequence.front().step->Activate();
}

void UI_SequenceManager::Skip() {
  for (const Entry& entry : lst_Sequence) entry.step->Skip();
}

Ref<UI_Sequence> UI_SequenceManager::GetSuequence(E_Result_Sequence sequence) const {
  for (const Entry& entry : lst_Sequence) {
    if (entry.step->sequenceType == sequence) return entry.step;
  }
  return {};
}

void UI_SequenceManager::OnFrame() {
  if (sequenceIndex >= lst_Sequence.size()) return;
  UI_Sequence& current = *lst_Sequence[sequenceIndex].step;
  current.SequenceUpdate();
  if (current.currentSequenceComplete) {
    if (++sequenceIndex == lst_Sequence.size()) {
      SetEnabled(false);
      return EndSequence();
    }
    UI_Sequence& next = *lst_Sequence[sequenceIndex].step;
    next.Object().SetActive(true);
    next.Activate();
    // This step waits for the player. Fill the heroes' bars meanwhile, or he sees their old experience.
    const Ref<UI_Sequence> heroes = GetSuequence(CHARACTER);
    if (next.sequenceType == CHANGE_HIGH_RANK && heroes) heroes->Activate();
  }
  if (sequenceIndex + 1 == lst_Sequence.size() && !std::exchange(isEndSequence, true)) EndSequence();
}

void UI_SequenceManager::EndSequence() const {
  LogMgr::Log(LogEnum::Default, "EndSuequence");
  EventManager::instance().ExcuteEvent(eEventMainKey::EMK_INGAME, InGameManager::InGameEvent::OpenPlayCountUI,
                                       playCount);
}
