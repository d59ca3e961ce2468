#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

struct CharacterStatus;
struct ResultItemData;
struct VInfo;

// Part of a stage's result that a step shows.
NAMED_ENUM(E_Result_Sequence, std::int32_t, WINDOWTEXT, CLEARTIME, EXP, GOLD, CLEARGRADE, CHARACTER, ITEM,
           LEVELUP, CHANGE_HIGH_RANK, ADDPOINT, PVE_RESULT_INFO, PVE_CHAR_INFO, WINNIG_STREAK, FINAL_POINT,
           MY_NICKNAME, OPPENENT_NICKNAME, DESTROYED_RATE)

// One step of a result screen. UI_SequenceManager gives the step its data, activates it, and updates it until
// it is complete.
class UI_Sequence : public Component {
 public:
  using Statuses = std::vector<CharacterStatus>;
  using Kills = std::map<std::int32_t, std::vector<std::int32_t>>; // by class

  static void Describe(Kind<UI_Sequence>& kind);

  // `orderTime`: seconds for each part of the step.
  virtual void SetSequenceTime(float /*waitTime*/, float /*orderTime*/) {}

  // A step overrides the function for its kind of data, and adds `using UI_Sequence::SetData;`.
  virtual void SetData(std::int64_t /*data*/, bool isClear) { isStageClear = isClear; }
  virtual void SetData(const std::string& /*data*/, bool isClear) { isStageClear = isClear; }
  virtual void SetData(std::int64_t /*id*/, int /*levelUpCount*/, const CharacterStatus&, bool /*isClear*/) {}
  virtual void SetData(const std::vector<VInfo>& /*levelUpData*/, const Statuses&, bool /*isClear*/) {}
  virtual void SetData(const std::vector<VInfo>& /*levelUpData*/, const Statuses&, bool /*isClear*/,
                       const Statuses& /*origin_status*/) {}
  virtual void SetData(const std::vector<ResultItemData>&) {}
  virtual void SetData(std::int64_t /*id*/, const Statuses&, const Kills&) {}
  virtual void SetData(const SharedItems& /*equipItemData*/) {}
  virtual void SetData(std::int64_t /*id*/, int /*isClear*/, int /*combatType*/) {}
  virtual void SetData(const std::string& /*value_*/) {}
  virtual void SetData(const SharedItems&, const Statuses&, bool /*is_clear_*/) {}

  virtual void Activate() {}
  virtual void Skip() { currentSequenceComplete = true; }
  // Completes and disables the step. Its object stays visible.
  virtual void Deacitvate();
  virtual void SequenceUpdate() {}

  E_Result_Sequence sequenceType = E_Result_Sequence::WINDOWTEXT;
  bool isStageClear = false;
  bool currentSequenceComplete = false;

 protected:
  // Adds this frame's time. Returns true if the step has run for that many seconds.
  bool HasWaited(float seconds);

  float completedWait = 0;
  float currentTime = 0;
};
