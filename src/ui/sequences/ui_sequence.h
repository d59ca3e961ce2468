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

// Which part of a stage's result a step shows.
NAMED_ENUM(E_Result_Sequence, std::int32_t, WINDOWTEXT, CLEARTIME, EXP, GOLD, CLEARGRADE, CHARACTER, ITEM,
           LEVELUP, CHANGE_HIGH_RANK, ADDPOINT, PVE_RESULT_INFO, PVE_CHAR_INFO, WINNIG_STREAK, FINAL_POINT,
           MY_NICKNAME, OPPENENT_NICKNAME, DESTROYED_RATE)

// One step of a result screen. UI_SequenceManager feeds it, activates it, and updates it until it is
// complete.
class UI_Sequence : public Component {
 public:
  using Statuses = std::vector<CharacterStatus>;
  using Kills = std::map<std::int32_t, std::vector<std::int32_t>>; // by class

  static void Describe(Kind<UI_Sequence>& kind);

  // The order time is the pace of the step's inner parts.
  virtual void SetSequenceTime(float /*waitTime*/, float /*orderTime*/) {}

  // A step overrides the one that its type is fed with, and says `using UI_Sequence::SetData;`.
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
  // Complete and disabled; its object stays to be seen.
  virtual void Deacitvate();
  virtual void SequenceUpdate() {}

  E_Result_Sequence sequenceType = E_Result_Sequence::WINDOWTEXT;
  bool isStageClear = false;
  bool currentSequenceComplete = false;

 protected:
  // Counts this frame, and tells whether the step has run for so long.
  bool HasWaited(float seconds);

  float completedWait = 0;
  float currentTime = 0;
};
