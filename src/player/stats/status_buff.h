#pragma once
#include "player/stats/status_player.h"

enum class StateAttribute : std::int32_t;

// Buffs that affect a hero now. When one starts or ends, its stat is calculated again.
class Status_Buff : public Status_Player {
 public:
  struct Status {
    std::int32_t key = 0; // id of a skill in stages, of a stat in fields
    StateAttribute type{}; // NONE in fields
    float value = 0;
  };

  using Status_Player::Activate;
  void Activate(const std::vector<CSPACKET_STATUS_INFO>& stats) override;
  void ClearStatusData() override;
  void ClearBuff();

  // In stages, each skill has one buff. Buffs of one kind add up.
  void RegisterBuff(std::int32_t key, StateAttribute type, float value);
  void UnRegisterBuff(std::int32_t key);
  void AddPoint(StateAttribute type);
  void SubtractPoint(StateAttribute type);

  // In fields, each stat has one buff.
  void RegisterBuff_MMO(StateAttribute type, float value);
  void InitRegisterBuff_MMO(std::int32_t key, float value);
  void UnRegisterBuff_MMO(StateAttribute type);
  void AddPoint_MMO(std::int32_t key);
  void SubtractPoint_MMO(std::int32_t key);

  OrderedMap<std::int32_t, Status> dic_status;
  std::int32_t register_count = 0;
  std::int32_t unregister_count = 0; // minus the number of buffs that have ended; only for the log

 private:
  void CountStart();
  void CountEnd();
  void StoreFieldBuff(std::int32_t stat, float value);
};
