/*
 * Ties the guild war's events and states to the EventManager. Events go under EMK_GUILDWAR, and
 * states belong to UI_GuildWarManager, so hearing and asking must name that same owner.
 */
#include "features/guild_war/guild_setting.h"

#include "features/guild_war/ui_guild_war_manager.h"

using enum eEventMainKey;

void PostGuildWar(GuildSettingEvent event, Value param) {
  EventManager::instance().PostEvent(EMK_GUILDWAR, event, std::move(param));
}

void HearGuildWar(SceneObject& hearer, std::initializer_list<GuildSettingEvent> events,
                  std::initializer_list<GuildSettingTerm> states, const EventManager::EventFunc& handler) {
  // Becomes a list of state numbers: {Allocate, !HasAuthority} gives "3,!9". Reordering the enum
  // is harmless, since the numbers are made from it.
  std::string text;
  for (const auto& [state, holds] : states)
    text += fmt::format("{}{}{}", text.empty() ? "" : ",", holds ? "" : "!", static_cast<int>(state));
  for (const GuildSettingEvent event : events) {
    EventManager::instance()
        .CreateEventObject(EMK_GUILDWAR, event, hearer)
        .SetEventFunc(EventOwner<UI_GuildWarManager>(), text, handler);
  }
}

bool GuildWarStateHolds(GuildSettingState state) {
  return EventManager::instance().GetEventState(EventOwner<UI_GuildWarManager>(), static_cast<int>(state));
}
