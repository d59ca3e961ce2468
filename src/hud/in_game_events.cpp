/*
 * Ties handlers to in-game events and fills the payload for a monster that was hit.
 */
#include "hud/in_game_events.h"

#include "combat/monsters/stage_row_type.h"
#include "combat/units/unit_data.h"

void OnInGameEvent(Component& widget, InGameEvent event, EventManager::EventFunc handler) {
  constexpr int always = 0;
  EventManager::instance()
      .CreateEventObject(eEventMainKey::EMK_INGAME, event, widget.Object())
      .SetEventFunc(EventOwner<InGameEvent>(), always, std::move(handler));
}

void EventParamSwitchMonsterInfo::SetInfo(int currentHp, int nextHp, UnitData& unitData) {
  curr_hp = currentHp;
  // A hit of 50 at 30 health gives 0, not -20.
  next_hp = std::max(nextHp, 0);
  max_hp = unitData.maxHp;
  unit_data = unitData;
  // Every type except boss counts as Soldier.
  monster_type = unitData.monster_type == StageRowType::boss ? MonsterType::Boss : MonsterType::Soldier;
}
