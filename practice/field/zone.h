#pragma once
#include "practice/world_service.h"
#include "protocol/field/field_objects.h"

namespace practice {

class Zone;

// What stands in a field. A kind of object is a class in a file of its own; the zone shows it to the clients
// near it, and takes it away from those that it leaves. To move, it only changes its position.
class ZoneObject {
 public:
  virtual ~ZoneObject() = default;

  // As one of many, for a client that comes near.
  virtual void ListIn(Receive_SectorNewInfo& sector) const = 0;
  // By itself, when it appears near a client.
  virtual void ShowTo(WorldService& world, WorldGuest& guest) const = 0;
  // At each update while a client is in the zone. It may add and remove objects, itself too.
  virtual void Live(Zone&, double /*seconds*/) {}

  std::uint32_t objectId = 0; // given by the zone
  vector2 position;
  vector2 direction{0, 1};
};

// The hero of a client or a bot. It follows its player's placing: move it with WorldService::Move.
class ZoneHero : public ZoneObject {
 public:
  explicit ZoneHero(std::shared_ptr<Player> player);

  void ListIn(Receive_SectorNewInfo& sector) const override;
  void ShowTo(WorldService& world, WorldGuest& guest) const override;

  // Wounds go along from zone to zone. Setting them tells nobody.
  std::uint32_t Hp() const;
  std::uint32_t MaxHp() const;
  void SetHp(std::uint32_t hp);

  const std::shared_ptr<Player> player;

 private:
  CSPACKET_OBJINFO_HERO Record() const;
};

// A place that is a field, with all that stands in it; cheap to make wherever it is needed. A client sees
// what is in the sector of its hero and in the eight around that.
class Zone {
 public:
  static constexpr float sectorWidth = 30;

  Zone(WorldService& world, Place& place) : world(world), place(place) {}

  // Both tell the clients near it at once. An object without an id gets a new one.
  void Add(const std::shared_ptr<ZoneObject>& object);
  void Remove(std::uint32_t objectId);

  // None for an unknown id, and for an object of another class.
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
  std::shared_ptr<ZoneHero> HeroOf(const WorldGuest& guest) const {
    return Find<ZoneHero>(guest.player->placing.objectId);
  }
  // Good for this call only; null for a bot and for what is no hero.
  WorldGuest* GuestOf(std::uint32_t objectId) const;

  // To the clients that see the object; a hero's own client is among them, but not among the others.
  void TellWatchers(std::uint32_t objectId, ReceivePacket& message) const;
  void TellOtherWatchers(std::uint32_t objectId, ReceivePacket& message) const;
  // To all clients that have loaded the zone.
  void TellAll(ReceivePacket& message) const;
  // What objects of several kinds tell their watchers.
  void TellState(std::uint32_t objectId, E_ObjectState state) const;
  void TellDeath(std::uint32_t objectId) const;

  // Tells a client all anew: its hero, the zone's heroes, and what it sees.
  void Load(WorldGuest& guest);
  // Puts a hero elsewhere in the same zone.
  void Warp(WorldGuest& guest, vector2 position);
  void Live(double seconds);

  WorldService& world;
  Place& place;

 private:
  std::map<std::uint32_t, std::shared_ptr<ZoneObject>>& Objects() const;
  void Look(WorldGuest& guest);
};

// A file in practice/field takes part in every zone by having one of these; its requests go into a
// WorldFeature as usual.
struct ZoneFeature {
  struct Hooks {
    void (*fill)(Zone&) = nullptr; // once, before the first hero comes
    void (*greet)(Zone&, WorldGuest&) = nullptr; // after each load of a client
    void (*live)(Zone&, double seconds) = nullptr; // at each update while a client is there
  };
  explicit ZoneFeature(Hooks hooks, std::source_location where = std::source_location::current());
};

} // namespace practice
