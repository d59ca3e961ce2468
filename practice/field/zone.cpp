/*
 * Tracks which objects each client has been sent and sends it the differences as its hero or the
 * objects move. The state hangs on other things: Contents on the place, Sight on the client,
 * Wounds on the hero, so a Zone can be created anew for each call. The world calls the rules when
 * a hero comes, moves or leaves, and these change the objects. A client is shown nothing around it
 * until Load has run for it. After that, each update runs the features, then the objects, and then
 * Look, which compares the objects with what the client has seen.
 */
#include "practice/field/zone.h"

#include <set>

#include "practice/field/buffs.h"
#include "practice/field/gadgets.h"
#include "practice/field/hero_attacks.h"
#include "practice/file_order.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/hero/mounts.h"
#include "protocol/account/session.h"
#include "protocol/field/combat.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr double warpSeconds = 2; // during a warp, the client removes all objects around the hero

using Sector = std::pair<int, int>;

struct Contents {
  std::map<std::uint32_t, std::shared_ptr<ZoneObject>> objects;
  bool isFilled = false;
};

// A client's view of the zone: the sector around its hero, and the objects that the client was sent.
struct Sight {
  bool isLoaded = false;
  double blindFor = 0; // seconds until the client can be sent objects again
  // Empty until the first Look after a load or a warp. While it is empty, Add passes over the
  // client, and the next Look sends everything in lists.
  std::optional<Sector> sector;
  // Look leaves out the client's own hero, so SendToWatchers has to find that client separately.
  std::set<std::uint32_t> seen;
};

// Health that the hero has lost. It belongs to his object id: when the player chooses the hero again, he gets
// a new id and is at full health. Changing equipment neither kills nor revives him.
struct Wounds {
  std::uint32_t objectId = 0, lostHp = 0;
  bool areDeadly = false;
};

// The map is created at first use, because features register from static objects in other files,
// which may be initialized before this one.
auto& ZoneFeatures() {
  static InFileOrder<ZoneFeature::Hooks> features;
  return features;
}

Sector SectorOf(vector2 position) {
  // Positions come from clients, so they may have any value.
  const auto index = [](float metres) {
    // The range test comes before the cast, since casting a huge float to int is undefined. NaN
    // fails the test too and gives 0. Rounding down keeps sectors equally wide on both sides of
    // zero: 45 m is in sector 1, 10 m in sector 0, and -10 m in sector -1.
    return std::abs(metres) < 1e6f ? static_cast<int>(std::floor(metres / Zone::sectorWidth)) : 0;
  };
  return {index(position.x), index(position.z)};
}

bool IsAround(Sector middle, const ZoneObject& object) {
  const auto [x, z] = SectorOf(object.position);
  // How far a client sees depends on where its hero stands in his sector. At x = 29 he is in
  // sector 0 and sees from -30 up to 60, so 59 m one way and 31 m the other.
  return std::abs(x - middle.first) <= 1 && std::abs(z - middle.second) <= 1;
}

void SendRemoval(WorldService& world, WorldClient& client, std::uint32_t objectId) {
  Receive_SectorRemoveObject removal(FIELD_SM_SECTOR_REMOBJECT);
  removal.objectID = objectId;
  world.Send(client, removal);
}

// Sends what the record of an object lacks, after the object has come into the client's view.
void ShowDetails(const Zone& zone, WorldClient& client, std::uint32_t objectId) {
  ShowBuffs(zone, client, objectId);
  ShowUse(zone, client, objectId);
}

CSPACKET_HEROINFO LookOf(const ZoneHero& hero) {
  CSPACKET_HEROINFO look = FieldLook(*hero.player, hero.player->location);
  look.hp = hero.Hp();
  return look;
}

void Welcome(WorldService& world, WorldClient& client) {
  // This also sets isLoaded to false, so SendToAll and the updates pass over the client until Load
  // has run.
  client.Of<Sight>() = {};
  world.Send(client, Receive_AccountEnterRoom(FIELD_SM_ACCOUNT_ENTER_ROOM));
}

void ShowLook(WorldService& world, Place& place, const Player& player) {
  Receive_ZoneNewHero look(FIELD_SM_ZONE_NEWHERO);
  // A temporary ZoneHero is enough, as LookOf only reads from it. The hero needn't be among the
  // zone's objects yet.
  look.heroInfo = LookOf(ZoneHero(place.Find(player.location.objectId)));
  for (WorldClient& client : world.ClientsIn(place)) {
    if (client.player.get() != &player && client.Of<Sight>().isLoaded) world.Send(client, look);
  }
}

void ShowComing(WorldService& world, Place& place, const Player& player) {
  Zone zone(world, place);
  // The flag is set before the hooks run, and the hero is added after them, so features fill the
  // zone once and without him.
  if (!std::exchange(place.Of<Contents>().isFilled, true)) {
    for (const auto& [file, feature] : ZoneFeatures()) {
      if (feature.fill) feature.fill(zone);
    }
  }
  const auto hero = std::make_shared<ZoneHero>(place.Find(player.location.objectId));
  EndShortBuffs(hero->player->Leader());
  // Must come before Add. With a sector left from earlier, Add could send the client its own hero
  // as if he were another object.
  if (WorldClient* client = zone.ClientOf(hero->objectId)) client->Of<Sight>() = {};
  zone.Add(hero);
}

void ShowMove(WorldService& world, Place& place, const Player& player) {
  const HeroLocation& location = player.location;
  const Zone zone(world, place);
  // The hero must already be among the objects; ShowComing puts him there.
  const auto hero = zone.Find<ZoneHero>(location.objectId);
  hero->position = location.position;
  hero->direction = location.direction;
  // Only the position changes here. Clients learn of it when Look next finds that the hero has
  // come into or left their view.
  if (location.moveKind == MoveKind::Silent) return;
  // The move kind is the index, so the order here must match the enum, and Silent must have
  // returned before.
  constexpr std::array ids{FIELD_SM_MOVE_START, FIELD_SM_UPDATE_POSITION, FIELD_SM_MOVE_END,
                           FIELD_SM_ADJUST_POSITION};
  // All four messages have the same fields, so this class can send each of them.
  Receive_MoveStart move(ids[static_cast<int>(location.moveKind)]);
  move.move = {location.objectId, location.position, location.direction};
  zone.SendToOtherWatchers(location.objectId, move);
}

void ShowLeaving(WorldService& world, Place& place, const Player& player) {
  Zone zone(world, place);
  // Remove tells the clients that saw the hero. The message after it goes to all that have loaded
  // the zone, however far away they are.
  zone.Remove(player.location.objectId);
  Receive_ZoneRemoveObject leaving(FIELD_SM_ZONE_REMOBJECT);
  leaving.objectID = player.location.objectId;
  zone.SendToAll(leaving);
}

// Sends the zone to the client. Clients also request this after a reconnect, and when a new scene takes over
// the connection.
void Reload(WorldService& world, WorldClient& client, const Request_ReloadFieldInfo& request) {
  if (!world.Arrive(client) || client.place->Kind() != PlaceKind::Field)
    return world.Refuse(client, request, Refusal::NotHere);
  Zone(world, *client.place).Load(client);
}

// Restores the hero's health in towns, because clients show every hero there at full health.
void HealInTown(WorldService&, WorldClient& client) {
  // Empty wounds have object id 0, which doesn't match the hero's, so Hp returns his maximum.
  if (client.place->Kind() == PlaceKind::Town) client.player->Leader().Of<Wounds>() = {};
}

const WorldFeature zones([](WorldService& world) {
  world.OnEntry(HealInTown);
  world.SetRules(PlaceKind::Field, {Welcome, ShowLook, ShowComing, ShowMove, ShowLeaving});
  world.On(FIELD_CM_ZONE_ALLINFO_RELOAD, Reload);
  world.OnUpdate([](WorldService& service, Place& place, double seconds) {
    if (place.Kind() == PlaceKind::Field) Zone(service, place).Live(seconds);
  });
});

} // namespace

ZoneFeature::ZoneFeature(Hooks hooks, std::source_location where) {
  ZoneFeatures().emplace(FileOf(where), hooks);
}

// Position and direction are copies; ShowMove brings them up to date after each move.
ZoneHero::ZoneHero(std::shared_ptr<Player> owner) : player(std::move(owner)) {
  objectId = player->location.objectId;
  position = player->location.position;
  direction = player->location.direction;
}

CSPACKET_OBJINFO_HERO ZoneHero::Record() const {
  const Hero& hero = player->Leader();
  const CSPACKET_OBJ_ABILITY abilities = AbilitiesOf(*this);
  return {.objectID = objectId,
          .objectState = Hp() == 0 ? E_ObjectState::DEAD : E_ObjectState::NONE,
          .pos = position,
          .dir = direction,
          .hp = abilities.hp,
          .maxHp = abilities.maxHp,
          .moveSpeed = abilities.moveSpeed,
          .attackSpeed = abilities.attackSpeed,
          .title_id = hero.wornTitle,
          .jobStep = hero.jobStep};
}

void ZoneHero::ListIn(Receive_SectorNewInfo& sector) const {
  sector.lst_hero.push_back(Record());
}

void ZoneHero::ShowTo(WorldService& world, WorldClient& client) const {
  Receive_SectorNewHero coming(FIELD_SM_SECTOR_NEWOBJECT_HERO);
  coming.heroInfo = Record();
  world.Send(client, coming);
}

std::uint32_t ZoneHero::MaxHp() const {
  return MaxHealth(player->Leader());
}

std::uint32_t ZoneHero::Hp() const {
  const std::uint32_t most = MaxHp();
  const Wounds& wounds = player->Leader().Of<Wounds>();
  if (wounds.objectId != objectId) return most;
  // Storing the loss instead of the health lets the maximum change. With 700 lost of 1000, a new
  // maximum of 1200 leaves 500, and one of 600 leaves 1, because only areDeadly makes it 0.
  return wounds.areDeadly ? 0 : most - std::min(most - 1, wounds.lostHp);
}

void ZoneHero::SetHp(std::uint32_t hp) {
  const std::uint32_t most = MaxHp();
  // Health above the maximum counts as no loss, so the subtraction can't wrap around.
  player->Leader().Of<Wounds>() = {objectId, most - std::min(most, hp), hp == 0};
}

std::map<std::uint32_t, std::shared_ptr<ZoneObject>>& Zone::Objects() const {
  return place.Of<Contents>().objects;
}

void Zone::Add(const std::shared_ptr<ZoneObject>& object) {
  if (object->objectId == 0) object->objectId = world.NewObjectId();
  Objects()[object->objectId] = object;
  for (WorldClient& client : world.ClientsIn(place)) {
    Sight& sight = client.Of<Sight>();
    // The insertion comes last, so an id is only noted if the object is then shown. An id that the
    // client has already seen isn't sent again: to show an object anew, call Remove before Add, as
    // RiseLater does for bots.
    if (!sight.sector || !IsAround(*sight.sector, *object) || !sight.seen.insert(object->objectId).second)
      continue;
    object->ShowTo(world, client);
    ShowDetails(*this, client, object->objectId);
  }
}

void Zone::Remove(std::uint32_t objectId) {
  Objects().erase(objectId);
  for (WorldClient& client : world.ClientsIn(place)) {
    if (client.Of<Sight>().seen.erase(objectId)) SendRemoval(world, client, objectId);
  }
}

WorldClient* Zone::ClientOf(std::uint32_t objectId) const {
  for (WorldClient& client : world.ClientsIn(place)) {
    if (client.player->location.objectId == objectId) return &client;
  }
  return nullptr;
}

void Zone::SendToWatchers(std::uint32_t objectId, ReceivePacket& message) const {
  WorldClient* own = ClientOf(objectId);
  if (own && own->Of<Sight>().isLoaded) world.Send(*own, message);
  SendToOtherWatchers(objectId, message);
}

void Zone::SendToOtherWatchers(std::uint32_t objectId, ReceivePacket& message) const {
  for (WorldClient& client : world.ClientsIn(place)) {
    if (client.Of<Sight>().seen.contains(objectId)) world.Send(client, message);
  }
}

void Zone::SendToAll(ReceivePacket& message) const {
  for (WorldClient& client : world.ClientsIn(place)) {
    if (client.Of<Sight>().isLoaded) world.Send(client, message);
  }
}

void Zone::SendState(std::uint32_t objectId, E_ObjectState state) const {
  Receive_SectorStateChange change(FIELD_SM_SECTOR_OBJECT_STATECHANGE);
  change.objectID = objectId;
  change.stateNew = state;
  SendToWatchers(objectId, change);
}

void Zone::SendDeath(std::uint32_t objectId) const {
  Receive_ObjectDie death(FIELD_SM_DIE);
  death.objectID = objectId;
  SendToWatchers(objectId, death);
}

void Zone::Load(WorldClient& client) {
  const auto own = HeroOf(client);
  SendFieldLoad(world, client, LookOf(*own));
  Receive_ZoneInfo info(FIELD_SM_ZONE_INFO);
  for (const auto& hero : All<ZoneHero>()) info.lst_hero.push_back(LookOf(*hero));
  world.Send(client, info);
  // Forgets what was sent before, so that on a reload Look sends all objects near the hero again.
  client.Of<Sight>() = {};
  client.Of<Sight>().isLoaded = true;
  Look(client);
  // The client already counts as loaded, so what a greet hook sends with SendToAll reaches it as
  // well.
  for (const auto& [file, feature] : ZoneFeatures()) {
    if (feature.greet) feature.greet(*this, client);
  }
  world.HasEntered(client);
}

void Zone::Warp(WorldClient& client, vector2 position) {
  Player& player = *client.player;
  // The client revives a fallen hero where he arrives, so the server does, too.
  if (ZoneHero(client.player).Hp() == 0) Rise(*this, player.location.objectId);
  // No monster can hit the hero before the player sees it.
  GiveBuff(*this, player.location.objectId, {.id = invincibleBuff, .seconds = warpSeconds});
  Receive_Zone_Warp_Out vanishing(FIELD_SM_ZONE_WARP_OUT);
  vanishing.objectID = player.location.objectId;
  // Must come before the ids are erased, because the recipients are chosen by what they have seen.
  // Once erased, the hero is shown as new to clients near his destination.
  SendToOtherWatchers(vanishing.objectID, vanishing);
  for (WorldClient& other : world.ClientsIn(place)) other.Of<Sight>().seen.erase(vanishing.objectID);
  world.Move(place, player, position, player.location.direction, MoveKind::Silent);

  Receive_Zone_Warp warp(FIELD_SM_ZONE_WARP);
  warp.pos = position;
  warp.regionCode = place.region;
  world.Send(client, warp);
  Sight& sight = client.Of<Sight>();
  sight.blindFor = warpSeconds;
  // Without a sector, the client is also skipped by Add while it is blind.
  sight.sector.reset();
  sight.seen.clear();
}

// Shows the client the objects that have come into its view, and removes those that have left it. If its hero
// has entered another sector, they are sent in two lists, or else one by one.
void Zone::Look(WorldClient& client) {
  Sight& sight = client.Of<Sight>();
  const Sector sector = SectorOf(client.player->location.position);
  // An empty sector differs from any other, so the first look counts as a move. From sector (0, 0)
  // to (1, 0), objects with x sector -1 leave the view and those with 2 enter it.
  const bool hasMoved = std::exchange(sight.sector, sector) != sector;
  Receive_SectorRemoveInfo gone(FIELD_SM_SECTOR_REMINFO);
  Receive_SectorNewInfo come(FIELD_SM_SECTOR_NEWINFO);
  std::vector<std::uint32_t> shown;
  // Only visits objects that still exist. Ids of deleted ones are taken out of `seen` by Remove,
  // so don't erase objects any other way.
  for (const auto& [id, object] : Objects()) {
    if (id == client.player->location.objectId) continue;
    if (IsAround(sector, *object)) {
      if (!sight.seen.insert(id).second) continue;
      hasMoved ? object->ListIn(come) : object->ShowTo(world, client);
      shown.push_back(id);
    } else if (sight.seen.erase(id)) {
      hasMoved ? gone.lst_infos.push_back(id) : SendRemoval(world, client, id);
    }
  }
  if (!gone.lst_infos.empty()) world.Send(client, gone);
  if (hasMoved) world.Send(client, come);
  // Waits until the list has been sent, since details must follow the record of their object.
  for (const std::uint32_t id : shown) ShowDetails(*this, client, id);
}

void Zone::Live(double seconds) {
  for (const auto& [file, feature] : ZoneFeatures()) {
    if (feature.live) feature.live(*this, seconds);
  }
  // All returns a copy that shares ownership, so objects may add or remove others, or themselves,
  // during the loop. One removed earlier in the loop is skipped, and a new one first runs at the
  // next update.
  for (const auto& object : All<ZoneObject>()) {
    if (Objects().contains(object->objectId)) object->Live(*this, seconds);
  }
  for (WorldClient& client : world.ClientsIn(place)) {
    Sight& sight = client.Of<Sight>();
    // Stopping at exactly 0 makes the comparison below reliable. With updates of 0.5 s, a warp's 2
    // s end at the fourth.
    sight.blindFor = std::max(0.0, sight.blindFor - seconds);
    if (sight.isLoaded && sight.blindFor == 0) Look(client);
  }
}

} // namespace practice
