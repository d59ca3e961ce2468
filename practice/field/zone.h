#pragma once
#include "practice/world_service.h"
#include "protocol/field/field_objects.h"

namespace practice {

class Zone;

// An object in a field. Each kind of object is a class in a file of its own. The zone shows the object to the
// clients near it, and removes it from those that it leaves. To move an object, change its position.
class ZoneObject {
 public:
  virtual ~ZoneObject() = default;

  // Adds the object to the list for a client that comes near.
  virtual void ListIn(Receive_SectorNewInfo& sector) const = 0;
  // Sends the object alone, when it appears near a client.
  virtual void ShowTo(WorldService& world, WorldClient& client) const = 0;
  // Runs at each update while a client is in the zone. May add and remove objects, including this one.
  virtual void Live(Zone&, double /*seconds*/) {}

  std::uint32_t objectId = 0; // set by the zone
  vector2 position;
  vector2 direction{0, 1};
};

// The hero of a player or a bot. He follows the position in `Player`: move him with WorldService::Move.
class ZoneHero : public ZoneObject {
 public:
  explicit ZoneHero(std::shared_ptr<Player> player);

  void ListIn(Receive_SectorNewInfo& sector) const override;
  void ShowTo(WorldService& world, WorldClient& client) const override;

  // Health, which stays the same when the hero changes zones. SetHp doesn't notify clients.
  std::uint32_t Hp() const;
  std::uint32_t MaxHp() const;
  void SetHp(std::uint32_t hp);

  const std::shared_ptr<Player> player;

 private:
  CSPACKET_OBJINFO_HERO Record() const;
};

// A place that is a field, with the objects in it. It only holds references, so create one wherever you need
// it. A client sees the objects in its hero's sector and in the eight sectors around that.
class Zone {
 public:
  static constexpr float sectorWidth = 30;

  Zone(WorldService& world, Place& place) : world(world), place(place) {}

  // `Add` and `Remove` notify the clients nearby at once. `Add` gives the object an id if it has none.
  void Add(const std::shared_ptr<ZoneObject>& object);
  void Remove(std::uint32_t objectId);

  // Returns null if there is no object with that id, or if it has another class.
  template <class Object = ZoneObject>
  std::shared_ptr<Object> Find(std::uint32_t objectId) const {
    const auto found = Objects().find(objectId);
    return found == Objects().end() ? nullptr : std::dynamic_pointer_cast<Object>(found->second);
  }
  template <class Object>
  std::vector<std::shared_ptr<Object>> All() const {
    std::vector<std::shared_ptr<Object>> all;
    for (const auto& [id, object] : Objects()) {
      if (auto match = std::dynamic_pointer_cast<Object>(object)) all.push_back(std::move(match));
    }
    return all;
  }
  std::shared_ptr<ZoneHero> HeroOf(const WorldClient& client) const {
    return Find<ZoneHero>(client.player->location.objectId);
  }
  // Returns the client whose hero that is. Returns null for bots and other objects. Don't store the pointer.
  WorldClient* ClientOf(std::uint32_t objectId) const;

  // Sends the message to every client that can see the object, including the hero's own. The second function
  // leaves out the hero's own client.
  void SendToWatchers(std::uint32_t objectId, ReceivePacket& message) const;
  void SendToOtherWatchers(std::uint32_t objectId, ReceivePacket& message) const;
  // Sends the message to every client that has loaded the zone.
  void SendToAll(ReceivePacket& message) const;
  // Messages that objects of several kinds send to the clients that see them.
  void SendState(std::uint32_t objectId, E_ObjectState state) const;
  void SendDeath(std::uint32_t objectId) const;

  // Sends a client everything about the zone: its own hero, the other heroes, and the objects that it sees.
  void Load(WorldClient& client);
  // Moves a hero to a distant position in the same zone.
  void Warp(WorldClient& client, vector2 position);
  void Live(double seconds);

  WorldService& world;
  Place& place;

 private:
  std::map<std::uint32_t, std::shared_ptr<ZoneObject>>& Objects() const;
  void Look(WorldClient& client);
};

// A file in practice/field can take part in every zone with one of these. It handles requests with a
// WorldFeature, as other files do.
struct ZoneFeature {
  struct Hooks {
    void (*fill)(Zone&) = nullptr; // called once, before the first hero enters
    void (*greet)(Zone&, WorldClient&) = nullptr; // called each time a client has loaded the zone
    void (*live)(Zone&, double seconds) = nullptr; // called at each update while a client is in the zone
  };
  explicit ZoneFeature(Hooks hooks, std::source_location where = std::source_location::current());
};

} // namespace practice
