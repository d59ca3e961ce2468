/*
 * Shows the monster hit last in one of two frames. A hit event hides both, picks one by monster
 * type and passes it the health values; the inherited gauges then drop, and Linger hides the frame
 * after three more seconds. Frames are hidden through alpha 0, not deactivated, so that their
 * routines can run on.
 */
#include "hud/stage/ui_in_game_monster_info.h"

#include "combat/units/unit_data.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

COMPONENT(UI_InGameMonsterInfo);
COMPONENT(UI_InGameSwtichMonsterInfo);

namespace {

constexpr double GaugeDelay = 0.5, lingerSeconds = 3;

} // namespace

void UI_InGameMonsterInfo::Describe(Kind<UI_InGameMonsterInfo>& kind) {
  using Self = UI_InGameMonsterInfo;
  kind.Widget("LabelName", &Self::nameLabel);
  kind.Widget("LabelHP", &Self::hpLabel);
  kind.Widget("SpriteHpGauge1", &Self::hpGage1Sprite);
  kind.Widget("SpriteHpGauge2", &Self::hpGage2Sprite);
  kind.Widget("HpEffect", &Self::hpEffect);
}

void UI_InGameMonsterInfo::SetHp(int currentHp, int nextHp, int hpMax, std::string_view name, bool) {
  if (!Object().Shown()) return;
  // Needed on every hit, since EventMonsterHit has just hidden both frames.
  SetSeen(true);
  nameLabel->SetText(name);
  // The text jumps to the new health at once, while the gauges still fall towards it.
  hpLabel->SetText(HealthText(nextHp, hpMax));
  Drop(Share(currentHp, hpMax), Share(nextHp, hpMax), GaugeDelay);
}

void UI_InGameMonsterInfo::SetSeen(bool seen) {
  Object().Get<Panel>()->SetAlpha(seen ? 1 : 0);
}

Routine UI_InGameMonsterInfo::Linger() {
  // Runs as the last step of the gauge routine. A new hit stops that routine in Drop, so the wait
  // starts over and an old one can't hide the new hit.
  co_await Seconds(lingerSeconds);
  SetSeen(false);
}

void UI_InGameSwtichMonsterInfo::Describe(Kind<UI_InGameSwtichMonsterInfo>& kind) {
  kind.Widget("UI_InGameMonsterInfoSoldier", &UI_InGameSwtichMonsterInfo::soldier);
  kind.Widget("UI_InGameMonsterInfoGeneral", &UI_InGameSwtichMonsterInfo::general);
}

void UI_InGameSwtichMonsterInfo::OnCreate() {
  OnInGameEvent(*this, InGameEvent::GameInitialize, &UI_InGameSwtichMonsterInfo::EventGameInitialize);
  OnInGameEvent(*this, InGameEvent::MonsterHit, &UI_InGameSwtichMonsterInfo::EventMonsterHit);
}

void UI_InGameSwtichMonsterInfo::HideBoth() {
  soldier->SetSeen(false);
  general->SetSeen(false);
}

void UI_InGameSwtichMonsterInfo::EventMonsterHit(EventParam& event) {
  const auto* hit = dynamic_cast<EventParamSwitchMonsterInfo*>(&event);
  if (!hit) return;
  HideBoth();
  // Without unit data or a table row, the hit is still shown, with an empty name.
  const auto* row =
      hit->unit_data ? TableManager::instance->tableBaseMonster.GetData(hit->unit_data->unitId) : nullptr;
  const bool isBoss = hit->monster_type == EventParamSwitchMonsterInfo::MonsterType::Boss;
  (isBoss ? general : soldier)
      ->SetHp(hit->curr_hp, hit->next_hp, hit->max_hp, row ? Text(row->name_kor) : "", true);
}
