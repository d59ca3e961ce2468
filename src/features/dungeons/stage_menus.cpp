/*
 * Drives three small menus: the question whether to continue or give up, the exits of a town or
 * field, and the switch between game modes in a lobby. The first can stop the game's time while it
 * is open, and both of its buttons set it running again. The other two register a back entry when
 * they open, so the back key closes them through the same methods as a touch does.
 */
#include "features/dungeons/stage_menus.h"

#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "hud/stage/ui_black_screen.h"
#include "net/send_request.h"
#include "player/stats/team_statuses.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/kinds/scene_type.h"
#include "ui/menu/enter_content.h"
#include "ui/widgets/touch_beside.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_hero.h"
#include "world/travel/ask_for_ticket.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_Menu_mmo);
COMPONENT(UI_SceneExit);
COMPONENT(UI_SelectStageMenu);

namespace {

bool IsInField() {
  return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD;
}

bool IsInTownOrField() {
  return IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType());
}

const DefineHook scene(AdaptExits, [] { SetShown(UI_SceneExit::instance, false); });

} // namespace

void UI_Menu_mmo::Describe(Kind<UI_Menu_mmo>& kind) {
  kind.Member("btn_continue", &UI_Menu_mmo::btn_continue);
  kind.Member("btn_giveup", &UI_Menu_mmo::btn_giveup);
  kind.Operation("Activate", &UI_Menu_mmo::Activate);
  kind.Operation("OnTouch_Close", &UI_Menu_mmo::OnTouch_Close); // no layout calls this
}

void UI_Menu_mmo::OnCreate() {
  instance = *this;
  btn_continue->click.Add(*this, [this] { OnClickBtnContinue(); });
  // The check is made once, at creation: if it is true then, the give-up button gets no handler at
  // all.
  if (!GlobalUtil::GetCheckWorldmap()) btn_giveup->click.Add(*this, [this] { OnClickBtnGiveup(); });
  ScalePopup::OnCreate();
}

// Pauses the game behind the menu. ActivateNonStop only grows the menu, so time runs on and no
// black screen is requested.
void UI_Menu_mmo::Activate() {
  UI_BlackScreen::SetEnabled(true);
  Time().scale = 0;
  Grow();
}

void UI_Menu_mmo::_Deactive() {
  ScalePopup::_Deactive();
  UI_BlackScreen::SetEnabled(false);
}

void UI_Menu_mmo::OnClickBtnContinue() {
  Deactivate();
  // The scale becomes 1 whatever it was before, so a different speed set before Activate is not
  // brought back.
  Time().scale = 1;
}

void UI_Menu_mmo::OnClickBtnGiveup() {
  Time().scale = 1;
  TeamStatuses::instance().ClearTeamStatus();
}

void UI_SceneExit::Describe(Kind<UI_SceneExit>& kind) {
  kind.Operation("OnClickedExit", &UI_SceneExit::OnClickedExit);
  kind.Operation("OnClicked_Switch_Top", &UI_SceneExit::OnClicked_Switch_Top);
  kind.Operation("OnClicked_Switch_Bottom", &UI_SceneExit::OnClicked_Switch_Bottom);
  kind.Operation("OnClickGoToLobby", &UI_SceneExit::OnClickGoToLobby);
  kind.Operation("OnClickGoToWorldLobby", &UI_SceneExit::OnClickGoToWorldLobby);
  kind.Operation("OnClickGoToGuildLobby", &UI_SceneExit::OnClickGoToGuildLobby); // no layout calls this
}

void UI_SceneExit::OnCreate() {
  instance = *this;
  // The tween may be absent, so OnClickedExit tests it before use.
  alphaLobbyTween = Object().Get<AlphaTween>();
  Object().SetActive(false);
}

// Works as a toggle: a second click hides the menu, and OnDisable then takes the back entry away.
// The back key ends in the same Hide.
void UI_SceneExit::OnClickedExit() {
  if (!IsInTownOrField()) return;
  if (Object().Active()) return Hide();
  Object().SetActive(true);
  if (alphaLobbyTween) alphaLobbyTween->Restart();
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_SceneExit::Hide});
}

// In a field the upper button leads to the town; elsewhere it acts like the lower one.
void UI_SceneExit::OnClicked_Switch_Top() {
  if (IsInField()) return OnClickGoToWorldLobby();
  OnClicked_Switch_Bottom();
}

void UI_SceneExit::OnClicked_Switch_Bottom() {
  if (IsInTownOrField()) OnClickGoToLobby();
}

void UI_SceneExit::OnClickGoToWorldLobby() {
  // The menu closes even if a fight then blocks the exit. The quest walk is dropped only after
  // that check, so a refused click leaves it alone.
  Hide();
  if (BlockedByFight()) return;
  DropQuestWalk();
  SendRequest(Request_Portal_ReturnToTown(WorldMap_CM_Protocol::FIELD_CM_PORTAL_RETURNTOTOWN));
}

void UI_SceneExit::OnClickGoToLobby() {
  LogMgr::LogError(LogEnum::Default, "Not Use Web ============= OnClickGoToLobby");
}

void UI_SceneExit::OnClickGoToGuildLobby() {
  LogMgr::LogError(LogEnum::Default, "Not Use Web ============= OnClickGoToGuildLobby");
}

void UI_SelectStageMenu::Describe(Kind<UI_SelectStageMenu>& kind) {
  kind.Widget("Group_Buttons", &UI_SelectStageMenu::scaleMenu);
  kind.Operation("OnClick_StageMenu", &UI_SelectStageMenu::OnClick_StageMenu);
}

// The handler runs when the tween ends in either direction, so it asks isOpen: a menu that was
// opened again before it had finished closing stays visible.
void UI_SelectStageMenu::OnCreate() {
  // Hide the closed menu, so that it can't be touched.
  scaleMenu->finished.Set([this] { SetShown(scaleMenu, isOpen); });
  SetShown(scaleMenu, false);
}

void UI_SelectStageMenu::OnStart() {
  struct Content {
    E_SceneType lobby;
    std::string_view key;
    SingleDungeonType type;
  };
  // The order of these entries decides which button each mode gets.
  static constexpr Content contents[] = {
      {E_SceneType::ADEVENTURE, "IDS_Dungeon_Selet01", SingleDungeonType::STORY},
      {E_SceneType::PERFORM, "IDS_Dungeon_Selet02", SingleDungeonType::DAYDUNGEON},
      {E_SceneType::INFERNO, "IDS_Dungeon_Selet03", SingleDungeonType::TRIALTOWER},
      {E_SceneType::SEALSTONE, "IDS_Dungeon_Selet04", SingleDungeonType::SEALSTONE},
      {E_SceneType::MUTU, "IDS_Dungeon_Selet05", SingleDungeonType::HEROCOMBAT},
  };
  const E_SceneType here = GlobalUtil::GetApplicationLoaded_SceneType();
  // In a scene that is not listed, the buttons keep their layout text and get no handlers.
  if (std::ranges::count(contents, here, &Content::lobby) == 0) return;
  int place = 0;
  for (const Content& content : contents) {
    // The current mode is skipped before the number is raised, so the buttons stay numbered
    // without a gap. In PERFORM, for example, STORY gets button 1, TRIALTOWER 2, SEALSTONE 3 and
    // HEROCOMBAT 4.
    if (content.lobby == here) continue;
    const std::string button = fmt::format("Group_Buttons/Btn_Stage_{}", ++place);
    const auto label = FindWidget<Label>(Object(), button + "/Label");
    if (!label) continue;
    label->SetText(Text(content.key));
    // Once a change has been accepted, the short circuit keeps further clicks from requesting
    // another. A refused change leaves the flag false, so the player can try again.
    FindWidget<Button>(Object(), button)->click.Add(*this, [this, type = content.type] {
      isChangingMode = isChangingMode || ChangeContent(type);
    });
  }
}

// Closes the open menu if the player touches something else, or the back key would close it instead of the
// window that he has opened since.
void UI_SelectStageMenu::OnFrame() {
  if (isOpen && IsTouchedBeside(Object(), Object())) OnClick_StageMenu();
}

// Button, back key and a touch beside the menu all end here, and each call flips the state. The
// latter two may therefore call it only while the menu is open, which is why closing removes the
// back entry.
void UI_SelectStageMenu::OnClick_StageMenu() {
  isOpen = !isOpen;
  if (isOpen) {
    backEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_SelectStageMenu::OnClick_StageMenu});
  } else {
    backEntry.Remove();
  }
  // Shown for closing too, because the tween has to be visible while it plays backwards; its
  // finished handler hides it afterwards.
  SetShown(scaleMenu, true);
  scaleMenu->Play(isOpen);
}
