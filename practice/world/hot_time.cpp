// For two hours each evening, all who hunt gain more.
#include "practice/world/hot_time.h"

#include "practice/world/news.h"
#include "protocol/content/events.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

namespace {

using namespace std::chrono;

constexpr hours begin(18), end(20);
constexpr minutes onDemand(2);
constexpr std::uint32_t extra = 2000; // in ten-thousandths

// Asked for by a test, or by hand.
struct HotTime {
  DateTime until{};
};

struct Told {
  bool isOn = false;
};

bool IsOn(const WorldService& world) {
  const DateTime now = world.Now();
  const auto sinceMidnight = now - floor<days>(now);
  return (sinceMidnight >= begin && sinceMidnight < end) || now < world.Of<HotTime>().until;
}

// All zeros take the icon away.
void Tell(WorldService& world, WorldGuest& guest, double) {
  const bool isOn = IsOn(world);
  if (!guest.place || std::exchange(guest.Of<Told>().isOn, isOn) == isOn) return;
  Receive_HotTimeInfos news(WorldMap_SM_Protocol::SM_EVENT_HOTTIME_INFOS);
  CSPACKET_EVENT_HOTTIME_INFO_RLT& event = news.infos.emplace_back();
  event.index = 1;
  const auto clock = [](hours hour) { return static_cast<std::uint32_t>(hour.count() * 100); };
  if (isOn) event = {event.index, clock(begin), clock(end), extra, extra};
  world.Send(guest, news);
}

const WorldFeature hotTime([](WorldService& world) { world.OnUpdate(Tell); });
const News start("hot-time", [](WorldService& world, WorldGuest&) {
  world.Of<HotTime>().until = world.Now() + onDemand;
});

} // namespace

float HotTimeBonus(const WorldService& world) {
  return IsOn(world) ? extra : 0;
}

} // namespace practice
