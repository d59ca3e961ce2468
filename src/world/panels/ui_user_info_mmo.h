#pragma once
#include <span>

#include "hud/ui_hero_frame.h"

struct CSPACKET_EVENT_HOTTIME_INFO_RLT;
struct TableDataWorldBuff;

// The player's frame in towns and fields.
class UI_UserInfo_mmo : public UI_HeroFrame {
 public:
  static inline Ref<UI_UserInfo_mmo> instance;

  static void Describe(Kind<UI_UserInfo_mmo>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnDisable() override;

  void SetWorldUserInfo(std::int32_t _characterID, int _hp, int _maxHp, int _level);
  void SetHp(int hp, int hpMax, bool isattack);
  // Updates the numbers, but not the gauges. In single play, also shows the hero at full health.
  void SetMaxHP(int _maxHP);
  // Updates the gauges to the shown numbers.
  void SetMaxHP() { SetHp(shownHp, shownMaxHp, false); }
  void SetLevel(int _lv);
  int GetLevel() const { return shownLevel; }
  int GetLevel_Old() const { return old_level; }
  void SetAttackPower(float _attackPower);
  void UpdateGoods();
  void Display_PartyHost(bool _visible);

  // The mode that decides which players the hero can attack.
  void ReceivePKModeChange(int _pkMode);
  void ChangePKMode(int _pkMode);
  static std::string_view GetPKModeSpriteName(int _pkMode);
  void OnClickPkStateChange();

  // Passed on to the buff bar. These do nothing if the layout has no buff bar.
  void UnRegisterBuffIcon(int _id);
  void RegisterBuff(const TableDataWorldBuff& _buffData, float _lifeTime, std::span<const float> _buffValue);
  void UnRegisterBuff(std::int32_t _id) { UnRegisterBuffIcon(_id); }
  float GetBuffTime(std::int32_t _buffID) const;
  void RegisterSpecialBuff(int _id, float _lifeTime, float value);
  void UnRegisterSpecialBuff(int _id);
  void EndSpecialBuff(int _id) { UnRegisterSpecialBuff(_id); }
  void RegisterPartyBuff(int _partyMemberCount);
  void RegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& info);
  void SetMapBuff(const TableDataWorldBuff& _buff, std::span<const float> values);
  void EndMapBuff(const TableDataWorldBuff& _buff);

  void ShowGold(bool shown) { obj_gold->SetActive(shown); }

 private:
  void ShowHealthNumbers(int hp, int hpMax);

  Ref<Sprite> partyHost, Icon_PKMode;
  Ref<Label> lbl_attackPower, lbl_gold;
  Ref<SceneObject> obj_gold;
  int shownHp = 0, shownMaxHp = 0, shownLevel = 0;
  int old_level = 0; // level before the last change
};
