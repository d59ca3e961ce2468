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

  void SetWorldUserInfo(std::int32_t characterID, int hp, int maxHp, int level);
  void SetHp(int hp, int hpMax, bool /*isattack*/);
  // Updates the numbers, but not the gauges. In single play, also shows the hero at full health.
  void SetMaxHP(int maxHP);
  // Updates the gauges to the shown numbers.
  void SetMaxHP() { SetHp(shownHp, shownMaxHp, false); } // nothing calls this
  void SetLevel(int level);
  int GetLevel() const { return shownLevel; }
  int GetLevel_Old() const { return oldLevel; }
  void SetAttackPower(float attackPower);
  void UpdateGoods();
  void Display_PartyHost(bool visible);

  // The mode that decides which players the hero can attack.
  void ReceivePKModeChange(int pkMode);
  void ChangePKMode(int pkMode);
  static std::string_view GetPKModeSpriteName(int pkMode);
  void OnClickPkStateChange();

  // Passed on to the buff bar. These do nothing if the layout has no buff bar.
  void UnRegisterBuffIcon(int id);
  void RegisterBuff(const TableDataWorldBuff& buffData, float lifeTime, std::span<const float> buffValue);
  void UnRegisterBuff(std::int32_t id) { UnRegisterBuffIcon(id); }
  float GetBuffTime(std::int32_t buffID) const;
  void RegisterSpecialBuff(int id, float lifeTime, float value);
  void UnRegisterSpecialBuff(int id);
  void EndSpecialBuff(int id) { UnRegisterSpecialBuff(id); } // nothing calls this
  void RegisterPartyBuff(int partyMemberCount);
  void RegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& info);
  void SetMapBuff(const TableDataWorldBuff& buff, std::span<const float> values);
  void EndMapBuff(const TableDataWorldBuff& buff);

  void ShowGold(bool shown) { goldObject->SetActive(shown); }

 private:
  void ShowHealthNumbers(int hp, int hpMax);

  Ref<Sprite> partyHost, pkModeIcon;
  Ref<Label> attackPowerLabel, goldLabel;
  Ref<SceneObject> goldObject;
  int shownHp = 0, shownMaxHp = 0, shownLevel = 0;
  int oldLevel = 0; // level before the last change
};
