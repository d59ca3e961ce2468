/*
 * Keeps the HUD in step with the scene: it finds the HUD's parts by path, shows the groups that
 * belong to the scene and tells the panels to adapt. Initialize handles a change of scene. It
 * first restores what a dungeon's result had hidden, then records the type of the scene, then
 * shows the groups and at last calls Enable_SceneChange, which relies on the recorded type and on
 * the visible common group. ClearUI and VisibleOff take things away again. The rest serves the
 * skill set buttons, the countdown of guild raids and hooks through which other code reaches the
 * HUD.
 */
#include "world/windows/ui_world_map.h"

#include "combat/cameras/main_camera_manager.h"
#include "combat/fight_teacher.h"
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/scene_name.h"
#include "core/settings/game_option.h"
#include "core/settings/play_optimize.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "hud/stage/hud_fade.h"
#include "hud/ui_buttons.h"
#include "hud/ui_joystick.h"
#include "net/connection_hooks.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/cool_times.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/guild_raids.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/hub_hooks.h"
#include "ui/menu/ui_main_category.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/panels/ui_boss_event_dungeon.h"
#include "world/windows/ui_gadget_action_button.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_server_battle.h"
#include "world/windows/ui_world_map_channel.h"
#include "world/windows/ui_world_map_field_drop.h"
#include "world/world_hooks.h"

COMPONENT(UI_WorldMap);

namespace {

constexpr int skillSets = 5;

// The order must match the enum Group, because FindParts stores each part under its index here.
// The third path, for example, becomes newMarks[FIELD_UI].
constexpr std::string_view groupPaths[] = {"UI/Common", "UI/Lobby", "UI/Field", "UI/UI_MainCategory",
                                           "UI/Panel_Dungeon"};
constexpr std::string_view hiddenForResults[] = {
    "UI/Common/Top_Left",     "UI/Common/Top_Right", "UI/Common/Center", "UI/Common/Buffinfo",
    "UI/Common/Bottom_Right", "UI/NickNames",        "_UMJmanager"};

// A panel without an instance is skipped, so scenes may lack some of them.
template <class Panel>
void ApplySceneRulesOf() {
  if (Panel::instance) Panel::instance->Enable_SceneChange();
}

// The panels are called one after the other in the order in which they are listed.
template <class... Panels>
void ApplySceneRules() {
  (ApplySceneRulesOf<Panels>(), ...);
}

void RequestSkillSet(int index) {
  // While any skill is cooling, nothing is sent and the player gets a notice instead.
  if (ThisHero().Of<CoolTimes>().IsAnyCooling())
    return CommonMethod::CreateEventOpenSystemNotice(Text("IDS_Notice7_ContentUnlock_SkillSlot_Cool_Time"));
  RequestSkillSetChange request(WorldMap_CM_Protocol::CM_SKILL_SET_CHANGE);
  request.skillSetIndex = static_cast<std::uint8_t>(index);
  SendRequest(request);
}

const DefineHook shownScene(WorldScene, []() -> std::optional<E_SceneType> {
  // An empty result means that there is no HUD. Otherwise the hook gives the type that RecordScene
  // stored last, which is not looked up anew.
  if (!UI_WorldMap::instance) return {};
  return UI_WorldMap::instance->GetLoaded_SceneType();
});

const DefineHook uncovering(UncoverScene, [] {
  if (UI_Joystick::instance && UI_Joystick::instance->GetActiveSelf_joystickBG())
    UI_Joystick::instance->SetVisible_BG(false);
  if (UI_WorldMap::instance && UI_WorldMap::instance->GetActiveSelf_GlobalUIBG())
    UI_WorldMap::instance->SetVisible_BG(false);
});

// The hook says whether to hide and the method whether to show, hence the negation.
const DefineHook joystick(HideJoystick, [](bool hidden) {
  if (UI_WorldMap::instance) UI_WorldMap::instance->SetVisible_Joystick(!hidden);
});

} // namespace

void UI_WorldMap::Describe(Kind<UI_WorldMap>& kind) {
  kind.Member("prevButton", &UI_WorldMap::skillSetUI, &SkillSetUI::prevButton);
  kind.Member("nextButton", &UI_WorldMap::skillSetUI, &SkillSetUI::nextButton);
  kind.Member("skillSetNumLabel", &UI_WorldMap::skillSetUI, &SkillSetUI::skillSetNumLabel);
  // Enable_SceneChange starts and stops the routine by this name, so the strings there must be the
  // same.
  kind.Operation("CountDownGuildRaid", &UI_WorldMap::CountDownGuildRaid);
}

void UI_WorldMap::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) {
    Object().SetActive(false); // hide it now, or its panels would replace those of the first HUD
    return Object().Destroy();
  }
  FindParts();
  RegisterRaidDisableUIResult();
}

// Called when the game changes to single play, which doesn't need this HUD.
void UI_WorldMap::OnDestroy() {
  Object().Destroy();
  // A second HUD that is destroyed while the first one lives must not end the optimizer's scene,
  // which still belongs to the first.
  if ((!instance || instance.Get() == this) && GameOption::instance)
    GameOption::instance->playOptimize->OnExitScene();
}

// Any of these parts may be missing in a layout.
void UI_WorldMap::FindParts() {
  const SceneObject& root = Object();
  for (std::size_t group = 0; group < newMarks.size(); ++group)
    newMarks[group] = root.Find(groupPaths[group]);
  uiPanelBgObject = root.Find("UI/Panel_BG");
  actionButton1Object = root.Find("UI/Common/Bottom_Right/UI_InGameAction");
  actionButton2Object = root.Find("UI/Common/Bottom_Right/UI_InGameShinmu");
  nicknamesObject = root.Find("UI/NickNames");
  tran_questmarks = root.Find("UI/QuestMarkes");
  tran_damages = root.Find("UI/Field/DamageUI");
  bossEventDungeonUI = FindWidget<UI_BossEventDungeon>(root, "UI/Field/BossEventDungeon");
  serverBattleUI = FindWidget<UI_ServerBattle>(root, "UI/Field/ServerBattle");
}

void UI_WorldMap::OnStart() {
  // At the title, the scene's type is still that of the place that the player has left.
  if (ActiveScene() == SceneName::LOGIN) return VisibleOff();
  if (!WorldMap_PacketManager::instance) {
    // In the private lobby the common group is shown even without a packet manager. In other
    // scenes the HUD stays hidden without one.
    if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::PRIVATELOBBY) return VisibleOff();
    ShowOnly({COMMON_UI});
  }
  SetShown(newMarks[UI_MAINCATEGORY], false);
  SetShown(newMarks[UI_SINGLEDUNGEON], false);
  Enable_SceneChange();
}

void UI_WorldMap::Initialize() {
  // Comes first, so that parts hidden for the last dungeon's result are visible again in the new
  // scene.
  ResetRaidDisableUIResult();
  if (UI_WorldMap_FieldDrop::instance) UI_WorldMap_FieldDrop::instance->ReleaseAllReward();
  // Must come before the check below and before Enable_SceneChange, since both use the type that
  // is recorded here.
  RecordScene();
  if (!WorldMap_PacketManager::instance && eCurrentSceneType != E_SceneType::PRIVATELOBBY)
    return VisibleOff();
  // VisibleOff may have hidden the root in an earlier scene. Showing a group alone wouldn't bring
  // it back.
  Object().SetActive(true);
  ShowOnly({COMMON_UI});
  if (WorldMap_PacketManager::instance) {
    ShowHudOfScene();
    if (WorldMap_FieldManager::instance && WorldMap_FieldManager::instance->IsDungeon)
      AddRaidDungeonManager();
  }
  // Must follow ShowOnly, because it returns at once while the common group is hidden.
  Enable_SceneChange();
}

void UI_WorldMap::RecordScene() {
  const Ref<PlayOptimize> optimizer = GameOption::instance ? GameOption::instance->playOptimize : nullptr;
  // The optimizer leaves the old scene before the new type is recorded. A second call in the same
  // scene leaves it and enters it again, so the calls stay paired.
  if (optimizer) optimizer->OnExitScene();
  eCurrentSceneType = GlobalUtil::GetApplicationLoaded_SceneType();
  eCurrentSceneSubType = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
  if (optimizer) optimizer->OnEnterScene(eCurrentSceneType, eCurrentSceneSubType);
}

void UI_WorldMap::ShowOnly(std::initializer_list<Group> groups) {
  // Goes through all groups, so it also hides those that aren't named. {COMMON_UI} shows group 0
  // and hides 1 to 4, and an empty list hides everything.
  for (int group = 0; group < CHILD_OBJECT_MAX; ++group)
    SetShown(newMarks[group], std::ranges::count(groups, group) > 0);
}

void UI_WorldMap::ShowHudOfScene() {
  // Needs a packet manager, which Initialize has checked. Exactly one of the lobby and field
  // groups is shown, on top of the common one.
  const bool isLobby = WorldMap_PacketManager::instance->isLobby;
  SetShown(newMarks[LOBBY_UI], isLobby);
  SetShown(newMarks[FIELD_UI], !isLobby);
  SetVisible_Joystick(true);
  SetShown(FightTeacher::instance, true);
}

void UI_WorldMap::AddRaidDungeonManager() {
  constexpr std::string_view path = "Prefabs/OutGame/OutGameEtc/RaidDungeonManager";
  // FindObject passes over hidden objects, so a container under this root can only be found
  // because Initialize has activated the root before.
  const Ref<SceneObject> parent = FindObject("UI");
  // Keeps a second Initialize in the same dungeon from adding another manager.
  if (raidDungeonManager || !parent) return;
  raidDungeonManager = LoadTemplate(path)->CopyUnder(parent);
  raidDungeonManager->SetLocalScale(Vec3(1));
}

void UI_WorldMap::Enable_SceneChange() {
  if (!newMarks[COMMON_UI] || !newMarks[COMMON_UI]->Active()) return;
  ApplySceneRules<UI_Buttons>();
  ActionButtonActive(eCurrentSceneType != E_SceneType::PRIVATELOBBY);
  AdaptFreeBattleHud();
  ShowSpecialHud();
  AdaptExits();
  // Stopped in every case, so that a repeated call in a raid doesn't leave two countdowns running,
  // and leaving the raid ends the old one.
  StopRoutine("CountDownGuildRaid");
  if (eCurrentSceneType == E_SceneType::GUILD_RAID) StartRoutine("CountDownGuildRaid");
  AdaptShortcuts();
  AdaptQuestTracker();
  AdaptPartyPanel();
  ApplySceneRules<UI_WorldMiniMap, UI_Gadget_ActionButton, UI_WorldMap_Channel, UI_MainCategory,
                  UI_MonsterInfo_MMO>();
}

void UI_WorldMap::ShowSpecialHud() {
  using enum E_FIELDSCENE_SUBTYPE;
  // Both panels are closed first, since one may still be open from the last scene. A castle and a
  // boss event share the same panel.
  if (bossEventDungeonUI) bossEventDungeonUI->Close();
  if (serverBattleUI) serverBattleUI->Close();
  const E_FIELDSCENE_SUBTYPE type = eCurrentSceneSubType;
  if (bossEventDungeonUI && (type == CASTLE || type == BOSS_EVENT)) bossEventDungeonUI->Open();
  if (serverBattleUI && type == SEVER_BATTLE) serverBattleUI->Open();
  SetShown(Object().Find("UI/Field/ExitButton"), eCurrentSceneType == E_SceneType::FIELD);
}

void UI_WorldMap::VisibleOff() {
  // Hides the groups as well as the root, so after activating the root, Initialize has to choose
  // the groups again.
  ShowOnly({});
  Object().SetActive(false);
}

void UI_WorldMap::ClearUI() {
  for (const Ref<SceneObject>& container : {nicknamesObject, tran_questmarks, tran_damages}) {
    if (!container) continue;
    for (const Ref<SceneObject>& child : container->Children()) child->Destroy();
  }
  // Also destroy the scene's own containers, which have the same names. This root is hidden by now, so
  // FindObject doesn't find its containers.
  for (const Ref<SceneObject>& left :
       {FindObject("NickNames"), FindObject("QuestMarkes"), raidDungeonManager}) {
    // This HUD's own containers are kept even if FindObject returns them. Only their children go,
    // because the HUD lives on and fills them again.
    if (left && left != nicknamesObject && left != tran_questmarks) left->Destroy();
  }
  if (UI_WorldMiniMap::instance) UI_WorldMiniMap::instance->ClearUI();
}

void UI_WorldMap::SetVisible_Joystick(bool visible) {
  if (!UI_Joystick::instance) return;
  UI_Joystick::instance->SetVisible(visible);
  // The position is reset on hiding as well as on showing.
  UI_Joystick::instance->ResetJostickPosition();
}

void UI_WorldMap::SetVisible_BG(bool visible) {
  SetShown(uiPanelBgObject, visible);
}

void UI_WorldMap::ActionButtonActive(bool active) {
  SetShown(actionButton1Object, active);
  SetShown(actionButton2Object, active);
}

void UI_WorldMap::RegisterRaidDisableUIResult() {
  // Emptied first, so that registering again doesn't list the parts twice.
  resultDisableUIs.clear();
  for (const std::string_view path : hiddenForResults) resultDisableUIs.push_back(Object().Find(path));
}

void UI_WorldMap::ActivateRaidDisableUIResult() {
  if (const auto fade = Object().Get<UI_ResultDirection_mmo>()) fade->EventStartDirection(resultDisableUIs);
}

void UI_WorldMap::ResetRaidDisableUIResult() {
  // The fade must stop before the parts are shown, or it could go on changing them afterwards.
  if (const auto fade = Object().Get<UI_ResultDirection_mmo>()) fade->Stop();
  for (const Ref<SceneObject>& part : resultDisableUIs) SetShown(part, true);
}

void UI_WorldMap::InitSkillSetUI(int index) {
  SetShown(skillSetUI.prevButton, true);
  SetShown(skillSetUI.nextButton, true);
  SetShown(skillSetUI.skillSetNumLabel, true);
  // The buttons and the label must be set in the layout, because they are used here without a
  // check.
  skillSetUI.prevButton->click.Set([this] { OnClickPrevSkillSet(); });
  skillSetUI.nextButton->click.Set([this] { OnClickNextSkillSet(); });
  RefreshSkillSetUI(index);
}

void UI_WorldMap::RefreshSkillSetUI(int index) {
  // Sets are counted from 0 inside and from 1 on the screen, so index 4 is shown as 5.
  skillSetUI.skillSetNumLabel->SetText(std::to_string(index + 1));
}

int UI_WorldMap::GetPrevSkillSetIndex() {
  // Adding the number of sets keeps the sum from becoming negative. From set 0 this gives (0 + 5 -
  // 1) % 5 = 4, the last one, where 0 - 1 would give -1.
  return (UserInfo::instance().selectedSkillSetIndex + skillSets - 1) % skillSets;
}

int UI_WorldMap::GetNextSkillSetIndex() {
  // After the last set comes the first: (4 + 1) % 5 = 0. The step starts from the selected set in
  // UserInfo, so two clicks ask for the same set as long as that index hasn't changed.
  return (UserInfo::instance().selectedSkillSetIndex + 1) % skillSets;
}

void UI_WorldMap::OnClickPrevSkillSet() {
  RequestSkillSet(GetPrevSkillSetIndex());
}

void UI_WorldMap::OnClickNextSkillSet() {
  RequestSkillSet(GetNextSkillSetIndex());
}

Routine UI_WorldMap::CountDownGuildRaid() {
  const Ref<SceneObject> board = Object().Find("UI/Common/Top_Right/PvPModeRight");
  if (!board) co_return;
  const Ref<Label> label = FindWidget<Label>(*board, "Frame/UserCount/txt_MemberCount");
  const std::string caption = Text("IDS_GuildRaid_TimeLimit");
  // Has no end of its own while the label exists. Enable_SceneChange stops it. Two rounds a second
  // keep the shown seconds from lagging by much more than half a second.
  for (; label; co_await Seconds(0.5)) {
    board->SetActive(GuildRaids::IsAnyOpen()); // after a restart, the server sends the time a moment later
    label->SetText(fmt::format("{}\n{}", caption, HoursToSeconds(GuildRaids::SecondsOpen())));
  }
}
