#include "features/party/ui_party_mmo.h"

#include "core/global_util.h"
#include "engine/base/unicode.h"
#include "features/party/ui_popup_scan_setting.h"
#include "features/quest/quest_guide_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_Party_mmo);

void UI_Party_mmo::Describe(Kind<UI_Party_mmo>& kind) {
  kind.Widget("Frame", &UI_Party_mmo::frame);
  kind.Widget("Frame/scanResult_Info", &UI_Party_mmo::obj_scanResult_Info);
  kind.Widget("Frame/PopupScanSetting", &UI_Party_mmo::obj_popupscansetting);
  kind.Operation("OnClickBtn_ScanSetting", &UI_Party_mmo::OnClickBtn_ScanSetting);
}

void UI_Party_mmo::OnCreate() {
  instance = *this;
  if (obj_scanResult_Info) ui_SelectPlayerForPKScan = obj_scanResult_Info->Get<UI_SelectPlayerForPKScan>();
}

bool UI_Party_mmo::CheckMyParty(std::uint32_t objectID, const std::string& nickName) const {
  const auto field = WorldMap_FieldManager::instance;
  if (field && field->CheckLocalPlayer(objectID)) return true;
  return std::ranges::any_of(memberInfo, [&](const PartyMemberInfo& member) {
    return member.objectID == objectID || LowerCase(member.nickName) == LowerCase(nickName);
  });
}

void UI_Party_mmo::Enable_SceneChange() {
  UI_WorldMap& hud = *UI_WorldMap::instance;
  if (hud.castleOccupation) return hud.CreateCastleOccupation();
  hud.DestroyCastleOccupation();
  obj_scanResult_Info->SetActive(false);
  obj_popupscansetting->SetActive(false);
}

void UI_Party_mmo::OnClickBtn_ScanResult() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  const bool waits = QuestGuideManager::instance && QuestGuideManager::instance->GetWaitResponseServer();
  if (!waits && scene != E_SceneType::DUNGEON && scene != E_SceneType::PRIVATELOBBY)
    obj_scanResult_Info->SetActive(true);
}

void UI_Party_mmo::OnClickBtn_ScanSetting() {
  obj_popupscansetting->Get<UI_PopupScanSetting>()->OpenPopupScanSetting();
}

void UI_Party_mmo::ScanTargets(bool updateScanResult) {
  ui_SelectPlayerForPKScan->ScanTargets(*obj_popupscansetting->Get<UI_PopupScanSetting>(), updateScanResult);
}

void UI_Party_mmo::AttackFirstPlayer() {
  ui_SelectPlayerForPKScan->AttackFirstPlayer(*obj_popupscansetting->Get<UI_PopupScanSetting>());
}
