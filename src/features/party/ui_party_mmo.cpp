/*
 * Wires the party box to its widgets and clicks, and fits it to the loaded scene. Describe binds
 * the names, then OnCreate publishes the instances and connects the member slots. The
 * AdaptPartyPanel hook leads to Enable_SceneChange, which first drops what belonged to the last
 * scene and then picks a layout: castle, dungeon, guild lobby or the usual tabs. OnCreate has to
 * run before that, since the scene change relies on instances set there.
 */
#include "features/party/ui_party_mmo.h"

#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "features/party/ui_party_alarm_mmo.h"
#include "features/party/ui_party_dungeon.h"
#include "features/party/ui_party_move_alarm.h"
#include "player/changes.h"
#include "world/panels/ui_popup_scan_setting.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_Party_mmo);

namespace {

// Does nothing while no box exists, so callers needn't test for one.
const DefineHook scene(AdaptPartyPanel, [] {
  if (UI_Party_mmo::instance) UI_Party_mmo::instance->Enable_SceneChange();
});

} // namespace

// The paths lead to children of this object and have to match the scene's tree. Enable_SceneChange
// schedules "AutoRequestParty" by its name, so a rename here must be made there too.
void UI_Party_mmo::Describe(Kind<UI_Party_mmo>& kind) {
  using Self = UI_Party_mmo;
  kind.Widget("Frame", &Self::frame);
  kind.Widget("Button", &Self::openButton);
  kind.Widget("JoinParty/Member", &Self::invitationBox);
  kind.Widget("Frame/Party_Info", &Self::partyInfoObject);
  kind.Widget("Frame/Party_Dungeon", &Self::dungeonParty);
  kind.Widget("Frame/scanResult_Info", &Self::scanResultInfoObject);
  kind.Widget("Frame/Party_Info/Button_Group/btn_party_auto", &Self::autoButton);
  kind.Widget("Frame/Party_Info/btn_party_add", &Self::fillButton);
  kind.Widget("Frame/Party_Info/Button_Group/btn_party_lobby", &Self::lobbyButton);
  kind.Widget("Frame/Party_Info/Button_Group/Ready/btn_party_make", &Self::makeButton);
  kind.Widget("Frame/Party_Info/Button_Group/Start/btn_party_exile", &Self::leaveButton);
  kind.Operation("OnClickBtn_Party", &Self::OnClickBtn_Party);
  kind.Operation("OnClickBtn_Quest", &Self::OnClickBtn_Quest);
  kind.Operation("OnClickBtn_Rank", &Self::OnClickBtn_Rank);
  kind.Operation("OnClickBtn_ScanResult", &Self::OnClickBtn_ScanResult);
  kind.Operation("OnClickBtn_ScanSetting", &Self::OnClickBtn_ScanSetting);
  kind.Operation("OnClickedOpen", &Self::OnClickedOpen);
  kind.Operation("OnClickBtn_RequestParty", &Self::OnClickBtn_RequestParty);
  kind.Operation("OnClickBtn_RequestAddParty", &Self::OnClickBtn_RequestAddParty);
  kind.Operation("AutoRequestParty", &Self::AutoRequestParty);
  kind.Operation("RemindOfInvitation", &Self::RemindOfInvitation);
  kind.Operation("OnRequest_PartyList", &Self::OnRequest_PartyList);
  kind.Operation("OnClicked_PartyMake", &Self::OnClicked_PartyMake);
  kind.Operation("OnClicked_Exile", &Self::OnClicked_Exile);
  kind.Operation("OnClickedLobby", &Self::OnClickedLobby);
  kind.Operation("OnClickAgreePartyJoin", &Self::OnClickAgreePartyJoin);
  kind.Operation("OnClickCancelPartyJoin", &Self::OnClickCancelPartyJoin);
}

void UI_Party_mmo::OnCreate() {
  instance = *this;
  // Set this instance here, because the hero needs the lists of the scan before the player opens their tab.
  UI_SelectPlayerForPKScan::instance = scanResultInfoObject->Get<UI_SelectPlayerForPKScan>();
  UI_PopupScanSetting::instance = frame->Find("PopupScanSetting")->Get<UI_PopupScanSetting>();
  PositionTween& way = *frame->Get<PositionTween>();
  // `way` refers to the tween itself, so the captured reference stays good after this method
  // returns. A run that ends at factor 1 passes true for isClose, one that ends at 0 passes false.
  way.finished.Add([this, &way] { FinishFolding(way.Factor() > 0); });
  for (const Ref<SceneObject>& part : {frame, openButton}) part->Get<PositionTween>()->SetFactor(1);
  for (int slot = 0; slot < Party::places; ++slot) {
    const auto on = [&](std::string_view button, std::function<void()> act) {
      Slot(slot).Find(button)->Get<Button>()->click.Add(std::move(act));
    };
    // The stored handlers copy `slot`, because the loop's variable is gone when a click comes.
    on("Object", [this, slot] { PartyMenu(slot); });
    on("Add", [this, slot] { OnChoiceClassMember(slot); });
    on("Move", [this] { GoToPartyMember(); });
    on("Call", [this] { OnclickPartyCallButton(); });
    on("Depor", [this] { PartyMemberDeportation(); });
    on("Mandate", [this] { HostMandate(); });
  }
  OnChange(*this, Change::Party, [this] { FollowParty(); });
  OnChange(*this, Change::PartyHealth, [this] { ShowHealth(); });
}

void UI_Party_mmo::Enable_SceneChange() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  IsDungeon = scene == E_SceneType::DUNGEON;
  // The banner may still show a text about the last dungeon.
  if (UI_PartyAlarm_mmo::instance) UI_PartyAlarm_mmo::instance->Release();
  ForgetPartners();
  // A question to the party may still be open after a lost connection, maybe from another account.
  if (UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->ResetAlarm();
  ForgetInvitation();
  // Cancel first, so that two scene changes in quick succession leave one pending call, timed from
  // the later change.
  CancelCalls("AutoRequestParty");
  CallLater("AutoRequestParty", 3);

  UI_WorldMap& hud = *UI_WorldMap::instance;
  // The exchange below clears castleOccupation whatever the field is, so a request for a castle
  // counts for one arrival only. In the castle, the method ends there and the layout steps further
  // down don't run.
  const auto field = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
  // A player who has asked for a castle may have arrived somewhere else.
  if (std::exchange(hud.castleOccupation, false) && field == E_FIELDSCENE_SUBTYPE::CASTLE)
    return hud.CreateCastleOccupation();
  hud.DestroyCastleOccupation();
  UI_PopupScanSetting::instance->ClosePopupScanSetting();
  openButton->SetActive(!IsDungeon);
  // The guild lobby hides the whole object, which is why no tabs are chosen for it at the end.
  Object().SetActive(scene != E_SceneType::GUILDLOBBY);
  frame->Find("Tab_Button")->SetActive(!IsDungeon);
  dungeonParty->SetActive(IsDungeon);
  if (IsDungeon) return BeginDungeon();
  if (scene != E_SceneType::GUILDLOBBY) ShowTabsOf(field);
}

// In a dungeon, the box only lists the members who are there.
void UI_Party_mmo::BeginDungeon() {
  eTapCurrent = TAB_TYPE::PARTY;
  // The open button is hidden in a dungeon, so the player couldn't use it to bring back a box that
  // was folded away.
  OnClickedClose();
  partyInfoObject->SetActive(false);
  scanResultInfoObject->SetActive(false);
  dungeonParty->Get<UI_Party_Dungeon>()->InitPartyInfo();
}
