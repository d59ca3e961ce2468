#pragma once
#include <span>
#include <string_view>

#include "engine/scene/component.h"

template <class T>
class Kind;
struct TableDataWorldBuff;

// The icons of a hero's buffs.
// Not built yet.
class UI_Buff : public Component {
 public:
  static void Describe(Kind<UI_Buff>&) {}

  void RegisterBuffIcon(int /*_id*/, float /*_lifeTime*/, float /*value*/,
                        std::string_view /*_buffMessage*/) {}
  void UnRegisterBuffIcon(int /*_id*/) {}
  void RegisterBuff(const TableDataWorldBuff&, float /*_lifeTime*/, std::span<const float> /*_buffValue*/) {}
  void RegisterSpecialBuff(int /*_id*/, float /*_lifeTime*/, float /*value*/) {}
  void UnRegisterSpecialBuff(int /*_id*/) {}
  void RegisterPartyBuff(int /*_partyMemberCount*/) {}
  void UnRegisterPartyBuff() {}
  void SetMapBuff(const TableDataWorldBuff&, std::span<const float> /*_values*/) {}
  void EndMapBuff(const TableDataWorldBuff&) {}
  float GetBuffTime(int /*_buffID*/) const { return 0; }
  float GetBuffRemainTime(int /*_id*/) const { return 0; }
};
