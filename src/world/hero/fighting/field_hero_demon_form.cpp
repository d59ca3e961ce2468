// The demon form. It lasts as long as its buff from the server.
#include "gear/bag/ui_char_management.h"
#include "gear/hero/ui_panel_status_info.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "protocol/field/combat.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/any_field_hero.h"
#include "world/monsters/world_map_monster_controller.h"

namespace {

// Both callers ask for the local player first, because this changes his own stats. The stats
// change in any case, while the panel is told only if the window is open on the tab that shows
// them.
void CountDemonStats(bool on) {
  UserInfo::instance().GetCurrentCharacterStatusData().demonformStatus.EnableAddStatus(on);
  const auto window = UI_CharManagement::instance;
  if (window && window->IsInventory && window->CurTap == CHAR_MANAGEMENT_TAB::STATUS_INFO &&
      window->statusPanel)
    window->statusPanel->EnableDemonform(on);
}

} // namespace

// The flag is set before the state changes, so the state that begins already finds the hero in
// demon form. ReleaseDemonForm keeps the same order.
void AnyFieldHero::ApplyDemonForm() {
  isDemonForm = true;
  pcState->ChangeState(E_PC_State::DEMONFORM_START);
  if (isLocalPlayer) CountDemonStats(true);
  pcState->ChangeDemonForm();
}

void AnyFieldHero::ReleaseDemonForm() {
  isDemonForm = false;
  // The gauge is emptied for other players' heroes too, unlike the stats.
  unitData->demonformGauge_amount = 0;
  pcState->ChangeState(E_PC_State::DEMONFORM_END);
  if (isLocalPlayer) CountDemonStats(false);
  pcState->ReleaseDemonForm();
}

// Takes the stored roar out, so its hits are shown once and a further call does nothing. Monsters
// that have left the field are skipped.
void AnyFieldHero::ApplyDemonForm_Roar() {
  const auto roar = std::exchange(demonformRoar, {});
  if (!roar) return;
  for (const CSPACKET_SKILLSTRUCK& hit : roar->lst_info) {
    if (const auto monster = WorldMap_FieldManager::instance->GetMonsterController(hit.objectID)) {
      monster->KnockDownHit(Object(), objectID, hit.newPos, hit.damageType, hit.damage, hit.hp, 1,
                            hit.actionType, hit.lstElementDamage);
    }
  }
}
