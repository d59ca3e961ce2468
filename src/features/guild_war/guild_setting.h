#pragma once
#include <initializer_list>

#include "core/events/event_manager.h"

// What the window of the guild war and its panels tell one another. An event reaches its hearers in the next
// frame, once the states have been worked out anew.
enum class GuildSettingEvent : std::int32_t {
  GES_BUTTON_CLICKEDK_USER, // with his nickname
  GES_BUTTON_CLICKED_CHANGE_FIELD,
  GSE_CHANGE_FIELD,
  GES_REGISTER_USER, // members and scores have changed
  GES_SET_GUILD_WAR_STATE, // the server has told it
  GES_SET_PANEL_DEF_ALLOCATE, // placed units have changed
  GES_CLICKED_ALLOCATE_PANEL_CLOSE_BUTTON,
  GES_CLICKED_MYGUILD_ALLOCATE_PANEL_OPEN_BUTTON,
  GES_CLICKED_ENEMY_ALLOCATE_PANEL_OPEN_BUTTON,
  GES_CLICKED_COMBATSITUATION_PANEL_CLOSE,
  GES_BUTTON_CLICKED_INVANSION_BUTTON,
  GES_STATUS_CHANGED,
  GES_USER_COMBAT_START_END, // a duel has begun or ended
};

enum class GuildSettingState : std::int32_t {
  Default,
  FriendlyWarField, // the own guild's field is shown, or the enemy's
  EnemyWarField,
  Allocate, // a guild's defence is open: the own one, or the enemy's
  FriendlyAllocate,
  EnemyAllocate,
  Maintenance,
  battle,
  CombatSituation, // a member's duels are shown
  HasAuthority, // to place the defence
};

// A state that must hold, or with "!" must not.
struct GuildSettingTerm {
  GuildSettingTerm(GuildSettingState state) : state(state) {}
  GuildSettingState state;
  bool holds = true;
};
inline GuildSettingTerm operator!(GuildSettingState state) {
  GuildSettingTerm term = state;
  term.holds = false;
  return term;
}

void PostGuildWar(GuildSettingEvent event, Value param = {});
// Calls the handler for these events while all the states are as asked:
//   HearGuildWar(Object(), {GES_STATUS_CHANGED}, {Allocate, !HasAuthority}, [this](EventParam&) { Close();
//   });
void HearGuildWar(SceneObject& hearer, std::initializer_list<GuildSettingEvent> events,
                  std::initializer_list<GuildSettingTerm> states, const EventManager::EventFunc& handler);
// As the last pass of events has found it.
bool GuildWarStateHolds(GuildSettingState state);
