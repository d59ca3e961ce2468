// Appearance of heroes for other clients: name, equipment and mount.
#include "practice/world/hero/looks.h"

#include "practice/chat_service.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/hero/mounts.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/map_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Checks the name before Trade takes the price, so a refused name costs nothing. The player's name
// changes only after Trade has returned true.
void Rename(WorldService& world, WorldClient& client, Place& place,
            const Request_Hero_Nickname_Change& request) {
  Player& player = *client.player;
  if (const auto fault = world.realm.CheckNickname(player, request.wstrNewNickName))
    return world.Refuse(client, request, *fault);
  if (!Trade(world, client, request, {.price = {ItemAmount(variables.Row(VariableId::heroNameItem).value)}}))
    return;
  player.nickname = request.wstrNewNickName;
  Receive_Hero_NickName_Change own(SM_HERO_NICKNAME_CHANGE);
  own.wstrNewNickName = player.nickname;
  world.Send(client, own);
  Receive_Hero_NickName_Changed seen(SM_HERO_NICKNAME_CHANGED);
  seen.nObjectID = player.location.objectId;
  seen.wstrNewNickName = player.nickname;
  world.SendToOthers(place, player, seen);
  world.chat.FollowName(player);
}

void GetOn(WorldService& world, WorldClient& client, Place& place, const Request_Vehicle_GetOn& request) {
  Player& player = *client.player;
  // A mount id of 0 means that the hero has no chosen mount.
  if (player.Leader().mount == 0) return world.Refuse(client, request, Refusal::NotOwned);
  if (!place.Scene().vehicleFunction) return world.Refuse(client, request, Refusal::NotHere);
  player.Leader().isRiding = true;
  Receive_Vehicle_GetOn ride(SM_VEHICLE_GETON);
  ride.objectID = player.location.objectId;
  ride.vehicleID = player.Leader().mount;
  world.SendToAll(place, ride);
  // This must follow the change of isRiding, because a ridden mount gives another share of its
  // stats than an idle one.
  SendStrength(world, client);
  CountFor(world, player, eQuestIdTutorial::SUMMON_VEHICLE_HORSE);
}

void GetOff(WorldService& world, WorldClient& client, Place& place, const Request_Vehicle_GetOff&) {
  Dismount(world, client, place);
}

// What other players have last seen of a hero's growth.
struct Growth {
  std::uint64_t exp = 0;
  int level = 0, jobStep = 0;
};
struct SeenGrowth : std::map<std::uint32_t, Growth> {}; // by object id

Growth GrowthOf(const Hero& hero) {
  return {hero.totalExp, hero.Level(), hero.jobStep};
}

// Shows the other players each new level and class step. Heroes gain them in many ways, so this compares.
void ShowGrowth(WorldService& world, Place& place, double) {
  // Built anew from the players present at each update, so those who have left the place drop out.
  SeenGrowth now;
  const SeenGrowth& seen = place.Of<SeenGrowth>();
  for (const auto& player : place.present) {
    const std::uint32_t id = player->location.objectId;
    const Hero& hero = player->Leader();
    const auto found = seen.find(id);
    // A player seen for the first time is compared with himself, so his arrival shows no growth.
    const Growth before = found == seen.end() ? GrowthOf(hero) : found->second;
    // Starts from the old level, which stays right while the experience is the same. `before` is a
    // copy, so writing to `after` doesn't disturb the comparison below.
    Growth& after = now[id] = before;
    after.jobStep = hero.jobStep;
    if (before.exp != hero.totalExp) after = GrowthOf(hero); // calculating the level takes time
    // Experience without a new level ends here, but `after` already holds the new total. The next
    // update therefore doesn't calculate the level again.
    if (after.level == before.level && after.jobStep == before.jobStep) continue;
    world.ShowLook(place, *player);
    // A class step alone changes the look and needs no level-up message. From level 5 to 6, the
    // others get both.
    if (after.level <= before.level) continue;
    Receive_Hero_Levelup levelUp(place.Either(LOBBY_SM_HERO_LEVELUP, FIELD_SM_HERO_LEVELUP));
    levelUp.objectID = id;
    world.SendToOthers(place, *player, levelUp);
  }
  // `seen` refers to the map that this replaces, so it must wait until the loop is done.
  place.Of<SeenGrowth>() = std::move(now);
}

const WorldFeature looks([](WorldService& world) {
  world.OnUpdate(ShowGrowth);
  world.On(CM_HERO_NICKNAME_CHANGE, Rename);
  world.On(CM_VEHICLE_GETON, GetOn);
  world.On(CM_VEHICLE_GETOFF, GetOff);
  world.OnDeletion([](WorldService& service, const std::shared_ptr<Player>& deleted) {
    service.chat.FollowName(*deleted);
  });
});

} // namespace

// Clears isRiding before SendStrength, which calculates with it. Doesn't test whether the hero
// rides: Ride does that before it calls this, while GetOff passes each request on.
void Dismount(WorldService& world, WorldClient& client, Place& place) {
  client.player->Leader().isRiding = false;
  Receive_Vehicle_GetOff walk(SM_VEHICLE_GETOFF);
  walk.objectID = client.player->location.objectId;
  world.SendToAll(place, walk);
  SendStrength(world, client);
}

void ShowShape(WorldService& world, WorldClient& client) {
  // A client can be in no place, for example during a stage. Then there is nobody to notify.
  if (!client.place) return;
  const auto look = TownLook(*client.player, client.player->location);
  // In towns and in fields, the message has the same fields.
  Receive_Lobby_ChangeShape shape(client.place->Either(LOBBY_SM_HERO_CHANGESHAPE, FIELD_SM_HERO_CHANGESHAPE));
  shape.objectID = look.object_id;
  shape.equip_items = look.equip;
  shape.nWeaponEnchantLevel = look.EnchantEffectLevel;
  shape.nArmorEnchantLevel = look.ArmorEnchantEffectLevel;
  shape.nCostume = look.costume;
  shape.nCostumeShow = look.nCostumeShow;
  world.SendToAll(*client.place, shape);
}

} // namespace practice
