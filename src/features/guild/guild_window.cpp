/*
 * Ties listeners to the guild window's events and states, which the event manager keeps under
 * UI_GuildManager as owner. HearGuild registers one handler for several events.
 */
#include "features/guild/guild_window.h"

#include "engine/base/format.h"
#include "features/guild/ui_guild_manager.h"

void HearGuild(SceneObject& listener, std::initializer_list<GuildEvent> events,
               std::initializer_list<GuildGate> gates, const EventManager::EventFunc& handler) {
  // The gates become one text of state numbers: Joined and !CreateGuild give "2,!7".
  std::string states;
  for (const GuildGate& gate : gates) {
    states +=
        fmt::format("{}{}{}", states.empty() ? "" : ",", gate.holds ? "" : "!", static_cast<int>(gate.state));
  }
  for (const GuildEvent event : events) {
    EventManager::instance()
        .CreateEventObject(eEventMainKey::EMK_GUILD, event, listener)
        .SetEventFunc(EventOwner<UI_GuildManager>(), states, handler);
  }
}

bool IsGuildState(GuildState state) {
  return EventManager::instance().GetEventState(EventOwner<UI_GuildManager>(), static_cast<int>(state));
}
