// For two hours each evening, all hunters gain more experience and gold.
#include "practice/world/events/hot_time.h"

#include "practice/world/debug_commands.h"
#include "protocol/content/events.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

namespace {

constexpr std::chrono::hours begin(18), end(20);
constexpr std::chrono::minutes onDemand(2);
constexpr std::uint32_t extra = 2000; // ten-thousandths

struct Hours {
  DateTime from{}, until{};
};

struct OnDemand : Hours {}; // started by a debug command

// The state that the server has sent to the client last. It outlives the connection, because the client keeps
// showing its icon.
struct LastSent {
  bool isOn = false;
};

std::optional<Hours> Running(const WorldService& world) {
  const DateTime now = world.Now(), midnight = std::chrono::floor<std::chrono::days>(now);
  for (const Hours& hours : {Hours(midnight + begin, midnight + end), Hours(world.Of<OnDemand>())}) {
    if (now >= hours.from && now < hours.until) return hours;
  }
  return {};
}

// Notifies the client when the hot time starts or ends. If all fields are 0, the client removes its icon.
void SendHotTime(WorldService& world, WorldClient& client, double) {
  const auto running = Running(world);
  const bool isOn = running.has_value();
  if (!client.place) return;
  bool &here = client.Of<LastSent>().isOn, &before = client.player->Of<LastSent>().isOn;
  if (isOn ? here : !before) return;
  here = before = isOn;
  Receive_HotTimeInfos update(WorldMap_SM_Protocol::SM_EVENT_HOTTIME_INFOS);
  CSPACKET_EVENT_HOTTIME_INFO_RLT& event = update.infos.emplace_back();
  event.index = 1;
  const auto clock = [](DateTime date) {
    const std::chrono::hh_mm_ss time(
        std::chrono::floor<std::chrono::minutes>(date - std::chrono::floor<std::chrono::days>(date)));
    return static_cast<std::uint32_t>(time.hours().count() * 100 + time.minutes().count());
  };
  if (running) event = {event.index, clock(running->from), clock(running->until), extra, extra};
  world.Send(client, update);
}

const WorldFeature hotTime([](WorldService& world) { world.OnUpdate(SendHotTime); });
const DebugCommand start("hot-time", [](WorldService& world, WorldClient&) {
  world.Of<OnDemand>() = {{world.Now(), world.Now() + onDemand}};
});

} // namespace

float HotTimeBonus(const WorldService& world) {
  return Running(world) ? extra : 0;
}

} // namespace practice
