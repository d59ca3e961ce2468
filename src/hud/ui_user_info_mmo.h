#pragma once
#include <span>
#include <string_view>

#include "engine/scene/component.h"

struct TableDataWorldBuff;
struct Receive_HeroDetailInfo;

// The player's frame in towns and fields.
// Not built yet.
class UI_UserInfo_mmo : public Component {
 public:
  static inline Ref<UI_UserInfo_mmo> instance;

  void SetHp(int /*hp*/, int /*hpMax*/, bool /*isAttack*/) {}
  void RegisterBuff(const TableDataWorldBuff&, float /*lifeTime*/, std::span<const float> /*values*/) {}
  void UnRegisterBuff(std::int32_t /*buffID*/) {}
  void RegisterBuffIcon(int /*state*/, float /*lifeTime*/, float /*value*/, std::string_view /*text*/) {}
  void UnRegisterBuffIcon(int /*state*/) {}
  void SetMapBuff(const TableDataWorldBuff&, std::span<const float> /*values*/) {}
  void EndMapBuff(const TableDataWorldBuff&) {}
  float GetBuffTime(std::int32_t /*buffID*/) const { return 0; }

  int GetLevel_Old() const { return 0; }
  void SetLevel(int /*level*/) {}
  void SetAttackPower(float /*power*/) {}
  void SetWorldUserInfo(int /*heroClass*/, int /*hp*/, int /*maxHp*/, int /*level*/) {}
  void ReceivedPacket(const Receive_HeroDetailInfo&) {}
  void UpdateGoods() {}
};
