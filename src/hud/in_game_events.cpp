#include "hud/in_game_events.h"

#include "combat/monsters/stage_row_type.h"
#include "combat/units/unit_data.h"

void OnInGameEvent(Component& widget, InGameEvent event, EventManager::EventFunc handler) {
  constexpr int always = 0;
  EventManager::instance()
      .CreateEventObject(eEventMainKey::EMK_INGAME, event, widget.Object())
      .SetEventFunc(EventOwner<InGameEvent>(), always, std::move(handler));
}

void EventParamSwitchMonsterInfo::SetInfo(int curr_hp_, int next_hp_, UnitData& unit_data_) {
  curr_hp = curr_hp_;
  next_hp = std::max(next_hp_, 0);
  max_hp = unit_data_.maxHp;
  unit_data = unit_data_;
  monster_type = unit_data_.monster_type == StageRowType::boss ? MonsterType::Boss : MonsterType::Soldier;
}
