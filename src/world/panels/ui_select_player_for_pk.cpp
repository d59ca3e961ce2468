/*
 * Fills a set of buttons with players around the hero and makes the chosen one his target. Events
 * open and close the popup or change the target, and physics steps refresh the list in between.
 * The mark on a button and the hero's target both come from attackTargetObjectID, so that must be
 * set before RefreshTargets or SetAttackTarget runs.
 */
#include "world/panels/ui_select_player_for_pk.h"

#include "core/events/notices.h"
#include "core/settings/edition.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "ui/popups/hero_popups.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

COMPONENT(UI_SelectPlayerForPK);

namespace {

constexpr std::uint32_t stepsBetweenRefreshes = 10;

} // namespace

void UI_SelectPlayerForPK::Describe(Kind<UI_SelectPlayerForPK>& kind) {
  kind.Widget("UserSelectButtons", &UI_SelectPlayerForPK::buttonParent);
  kind.Member("kwHeight", &UI_SelectPlayerForPK::kwHeight);
  kind.Operation("OnCloseButton", &UI_SelectPlayerForPK::OnCloseButton);
}

void UI_SelectPlayerForPK::OnCreate() {
  // The index is captured by value and must match the button's place in playerKillButtonInfos, or
  // a tap would choose another button's player.
  for (std::size_t index = 0; const auto& button : buttonParent->Children()) {
    button->Get<Button>()->click.Add([this, index] { OnPlayerButtonClick(index); });
    playerKillButtonInfos.push_back(
        {button, FindWidget<Label>(*button, "lbl_text"), button->Find("spt_select")});
    ++index;
  }
  if (IsKwEdition())
    Object().SetLocalPosition({Object().LocalPosition().x, kwHeight, Object().LocalPosition().z});
  CommonPopup::OnCreate();
}

void UI_SelectPlayerForPK::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_SelectPlayerForPK, &UI_SelectPlayerForPK::EventOpenPopup);
  Listen(CommonEvent::ChangeTarget_SelectPlayerForPK, &UI_SelectPlayerForPK::EventChangeTarget);
  Listen(CommonEvent::ClosePopup_SelectPlayerForPK, &UI_SelectPlayerForPK::EventClosePopup);
}

void UI_SelectPlayerForPK::EventOpenPopup() {
  Show();
  RefreshTargets();
  SetAttackTarget();
}

void UI_SelectPlayerForPK::EventChangeTarget(const EventParam& target) {
  attackTargetObjectID = target.param.As<std::uint32_t>();
  RefreshTargets();
}

void UI_SelectPlayerForPK::OnCloseButton() {
  if (const auto hero = FieldHero()) hero->HidePKTargetMode();
  // Forget the id before the closing event goes out, so that the next opening doesn't take up the
  // old target again.
  attackTargetObjectID = 0;
  CommonMethod::CreateEventClosePopup_SelectPlayerForPK();
}

void UI_SelectPlayerForPK::OnPhysicsStep() {
  // The counter is raised before the test, so the first refresh comes on step 10 and the next on
  // step 20.
  if (++fixedUpdateCount % stepsBetweenRefreshes == 0) RefreshTargets();
}

// Returns true while a finger is on one of the players.
bool UI_SelectPlayerForPK::IsTouched() const {
  return std::ranges::any_of(playerKillButtonInfos, [](const PlayerKillButtonInfo& slot) {
    return slot.button->Get<Button>()->GetState() == Button::State::Pressed;
  });
}

// Does nothing while the player taps a name, because the order changes as the players move: the tap would
// choose somebody else.
void UI_SelectPlayerForPK::RefreshTargets() {
  const auto hero = FieldHero();
  if (!hero || IsTouched()) return;
  const auto players = hero->FilterDeadTargets(attackTargetObjectID);
  for (std::size_t index = 0; index < playerKillButtonInfos.size(); ++index) {
    auto& [button, label, mark, player] = playerKillButtonInfos[index];
    // With 3 players, buttons 0 to 2 are filled. The others get a null player, which hides them
    // and makes OnPlayerButtonClick ignore them.
    player = index < players.size() ? players[index]->Get<WorldMap_PC_Controller>() : nullptr;
    button->SetActive(player != nullptr);
    if (!player) continue;
    label->SetText(EscapeMarkup(player->nickName));
    mark->SetActive(player->objectID == attackTargetObjectID);
  }
}

bool UI_SelectPlayerForPK::SetAttackTarget() {
  const auto hero = FieldHero();
  if (!hero) return false;
  const auto target = WorldMap_FieldManager::instance->GetPlayer(attackTargetObjectID);
  return target && !WorldMap_FieldManager::instance->CannotBeAttacked(target) &&
         hero->SetRevengeTarget(target, hero->pkMode);
}

void UI_SelectPlayerForPK::OnPlayerButtonClick(std::size_t index) {
  const PlayerKillButtonInfo& slot = playerKillButtonInfos[index];
  if (!slot.controller) return;
  // SetAttackTarget reads the member, so the new id must be stored first. If the target is
  // refused, the old id comes back and the next refresh still marks the earlier player.
  const std::uint32_t before = std::exchange(attackTargetObjectID, slot.controller->objectID);
  const bool isSet = SetAttackTarget();
  if (!isSet) attackTargetObjectID = before;
  // RefreshTargets has already escaped the name in the label, so it isn't escaped again here.
  ShowSystemNoticeInChatWindow(
      Text(isSet ? "IDS_PK_Target_User_Setting" : "IDS_PK_Target_User_notSetting", slot.label->Text()));
}
