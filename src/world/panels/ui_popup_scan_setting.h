/*
 * Declares the popup that holds the scan's five settings, which its buttons change through
 * OnClickCheckButton and its two CheckScanSetting methods apply to a player or monster.
 */
#pragma once
#include <span>

#include "engine/scene/object.h"

template <class T>
class Kind;
class WorldMap_Monster_Controller;
class WorldMap_PC_Controller;
enum class ObjType : std::int32_t;
struct CombatTargetInfo;

// The values name the rows of the checklist and index the array `switches`, so a new setting needs
// the same position in all three.
enum class ScanSetting : std::int32_t {
  CURRENT_COMBAT_PLAYER,
  NORMAL_PLAYER,
  ENEMYGUILD_PLAYER,
  BOSS_MONSTER,
  NORMAL_MONSTER
};

// Five switches that decide what the hero's scan lists.
class UI_PopupScanSetting : public Component {
 public:
  static inline Ref<UI_PopupScanSetting> instance;

  static void Describe(Kind<UI_PopupScanSetting>& kind);
  void OnCreate() override;

  void OpenPopupScanSetting() { Object().SetActive(true); }
  void ClosePopupScanSetting() { Object().SetActive(false); }
  void OnClickCheckButton(ScanSetting setting);

  // `CheckScanSettingPlayer` and `CheckScanSettingMonster` return ObjType::none if the scan doesn't list that
  // player or monster.
  ObjType CheckScanSettingPlayer(const WorldMap_PC_Controller& otherplayer,
                                 const WorldMap_PC_Controller& localcontroller,
                                 std::span<const CombatTargetInfo> combatTargetList) const;
  ObjType CheckScanSettingMonster(const WorldMap_Monster_Controller& monster) const;

  // These start switched on. The check marks in the layout must match that, as OnCreate adds the
  // click handlers but doesn't set the marks.
  bool currentCombatPlayer = true, normalPlayer = true, enemyGuildPlayer = true, bossMonster = true,
       normalMonster = true;

 private:
  SceneObject& CheckButton(ScanSetting setting) const;
};
