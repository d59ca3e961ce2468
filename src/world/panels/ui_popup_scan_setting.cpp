/*
 * Keeps the player's choices for the scan and sorts players and monsters by them. Clicking a
 * switch flips its setting and its check mark. The two CheckScanSetting methods read the settings
 * directly, so a change counts from their next call on.
 */
#include "world/panels/ui_popup_scan_setting.h"

#include "engine/widgets/button.h"
#include "player/social/guild_data.h"
#include "ui/hub/hub_hooks.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/skills/world_map_unit_data.h"

COMPONENT(UI_PopupScanSetting);

namespace {

using Settings = UI_PopupScanSetting;

// The setting that each switch changes, in the order of ScanSetting.
constexpr bool Settings::* switches[] = {&Settings::currentCombatPlayer, &Settings::normalPlayer,
                                         &Settings::enemyGuildPlayer, &Settings::bossMonster,
                                         &Settings::normalMonster};

// The result tells the caller whether an open popup was closed here.
const DefineHook closeSetting(CloseScanSetting, [] {
  const auto scanSetting = UI_PopupScanSetting::instance;
  if (!scanSetting || !scanSetting->Object().Active()) return false;
  scanSetting->ClosePopupScanSetting();
  return true;
});

} // namespace

void UI_PopupScanSetting::Describe(Kind<UI_PopupScanSetting>& kind) {
  kind.Operation("ClosePopupScanSetting", &UI_PopupScanSetting::ClosePopupScanSetting);
}

void UI_PopupScanSetting::OnCreate() {
  // Rows 0 to 4 of the checklist belong to the five settings, and each handler keeps its own copy
  // of `row`.
  for (int row = 0; row < std::ssize(switches); ++row)
    CheckButton(ScanSetting{row}).Get<Button>()->click.Add([this, row] {
      OnClickCheckButton(ScanSetting{row});
    });
}

SceneObject& UI_PopupScanSetting::CheckButton(ScanSetting setting) const {
  return *Object().Find(fmt::format("Checklist/{}/Btn_Check", static_cast<int>(setting)));
}

void UI_PopupScanSetting::OnClickCheckButton(ScanSetting setting) {
  bool& isOn = this->*switches[static_cast<int>(setting)];
  isOn = !isOn;
  CheckButton(setting).Find("img_CostumeChecker")->SetActive(isOn);
}

// The hero himself, known by his nickname, isn't listed. The tests for an enemy come first, so a
// fighter is an enemyPlayer while currentCombatPlayer is on. With it off, he can still be one
// through his guild, and otherwise he is treated like a normal player.
ObjType UI_PopupScanSetting::CheckScanSettingPlayer(
    const WorldMap_PC_Controller& otherplayer, const WorldMap_PC_Controller& localcontroller,
    std::span<const CombatTargetInfo> combatTargetList) const {
  if (otherplayer.nickName == localcontroller.nickName) return ObjType::none;
  const bool fights =
      std::ranges::count(combatTargetList, otherplayer.objectID, &CombatTargetInfo::objectid) > 0;
  if ((currentCombatPlayer && fights) || (enemyGuildPlayer && GuildData::IsHostileGuild(otherplayer.guildID)))
    return ObjType::enemyPlayer;
  return normalPlayer ? ObjType::normalPlayer : ObjType::none;
}

// A boss doesn't fall back to normalMonster when bossMonster is off, because the second test asks
// for the type MONSTER.
ObjType UI_PopupScanSetting::CheckScanSettingMonster(const WorldMap_Monster_Controller& monster) const {
  if (bossMonster && monster.unitData->unitType == UnitDataType::BOSS) return ObjType::bossMonster;
  return normalMonster && monster.unitData->unitType == UnitDataType::MONSTER ? ObjType::normalMonster
                                                                              : ObjType::none;
}
