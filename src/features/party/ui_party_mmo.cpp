#include "features/party/ui_party_mmo.h"

#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/base/unicode.h"
#include "world/field/world_map_field_manager.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_Party_mmo);

void UI_Party_mmo::Describe(Kind<UI_Party_mmo>& kind) {
  using Self = UI_Party_mmo;
  kind.Widget("Frame", &Self::frame);
  kind.Widget("Button", &Self::openButton);
  kind.Widget("Frame/Party_Info", &Self::obj_partyinfo);
  kind.Widget("Frame/scanResult_Info", &Self::obj_scanResult_Info);
  kind.Widget("Frame/PopupScanSetting", &Self::obj_popupscansetting);
  kind.Operation("OnClickBtn_Party", &Self::OnClickBtn_Party);
  kind.Operation("OnClickBtn_Quest", &Self::OnClickBtn_Quest);
  kind.Operation("OnClickBtn_Rank", &Self::OnClickBtn_Rank);
  kind.Operation("OnClickBtn_ScanResult", &Self::OnClickBtn_ScanResult);
  kind.Operation("OnClickBtn_ScanSetting", &Self::OnClickBtn_ScanSetting);
  kind.Operation("OnClickedOpen", &Self::OnClickedOpen);
}

void UI_Party_mmo::OnCreate() {
  instance = *this;
  ui_SelectPlayerForPKScan = obj_scanResult_Info->Get<UI_SelectPlayerForPKScan>();
  PositionTween& way = *frame->Get<PositionTween>();
  way.finished.Add([this, &way] { _PartyInfo(way.Factor() > 0); });
  for (const Ref<SceneObject>& part : {frame, openButton}) part->Get<PositionTween>()->SetFactor(1);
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
  obj_popupscansetting->SetActive(false);
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  IsDungeon = scene == E_SceneType::DUNGEON;
  openButton->SetActive(!IsDungeon);
  Object().SetActive(scene != E_SceneType::GUILDLOBBY);
  if (scene != E_SceneType::GUILDLOBBY) ShowTabsOf(GlobalUtil::GetApplicationLoaded_SubSceneType({}, true));
}
