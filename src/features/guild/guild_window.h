#pragma once
#include <initializer_list>
#include <memory>

#include "core/events/event_manager.h"
#include "features/guild/guild_events.h"

// What the guild window is showing. Its panels are shown, and their handlers run, while such states hold.
enum class GuildState : std::int32_t {
  Guild, // always
  MyGuild,
  Joined,
  ManageMent,
  ShowGuildMemberList,
  ShowAppliedJoinList,
  NoJoined,
  CreateGuild,
  SelectGuildIcon,
  GuildSearch,
  SearchOption,
  EnjoySearch,
  GuildDetailInfo,
  ShowMemberInfo,
  GuildJoined,
};

// A state that has to hold, or, as !Joined, one that must not.
struct GuildGate {
  GuildGate(GuildState state, bool holds = true) : state(state), holds(holds) {}
  GuildState state;
  bool holds;
};
inline GuildGate operator!(GuildState state) {
  return {state, false};
}

// What the parts of the window tell one another with RaiseGuild. The handler runs while all gates are open.
void HearGuild(SceneObject& listener, std::initializer_list<GuildEvent> events,
               std::initializer_list<GuildGate> gates, const EventManager::EventFunc& handler);
bool IsGuildState(GuildState state);

// The server's message that an event brings; none when it brings something else.
template <class Message>
std::shared_ptr<Message> GuildAnswer(const EventParam& event) {
  using Shared = std::shared_ptr<Message>;
  return event.param.FitFor<Shared>() == Value::Fit::None ? nullptr : event.param.As<Shared>();
}
