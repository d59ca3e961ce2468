/*
 * Plays the server's part in a large fight. EnterMeadow loads the scene and must come first, as a
 * Melee works on its WorldMap_FieldManager. The constructor puts the hero, the players and the
 * monsters into the field; after that PlayFrame sends the blows and walks that have come due, and
 * runs one frame. Messages go through Handle, which encodes them and reads them back as if they
 * had come over the wire, except for the hero's own blow. Ids are derived from firstPlayer and
 * firstMonster, so no list of units is needed.
 */
#include "melee.h"

#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "entry/steps/create_dont_destroy.h"
#include "managers.h"
#include "net/packet_encoder.h"
#include "net/world_map_packet_manager.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

constexpr double frame = 1.0 / 60;
// Player ids start at 10000 and monster ids at 30000, so the two ranges stay apart below 20,000
// players.
constexpr std::uint32_t firstPlayer = 10000, firstMonster = 30000, health = 100'000'000;
constexpr std::uint16_t firstBlow = 1001, bite = 10201;
constexpr std::uint32_t loot = 52001003;

vector2 Somewhere() {
  return {Random(88.0f, 112.0f), Random(88.0f, 112.0f)};
}

CSPACKET_HEROINFO Look(std::uint32_t index) {
  CSPACKET_HEROINFO hero;
  hero.object_id = firstPlayer + index;
  hero.nickName = fmt::format("Hunter{}", index);
  hero.character = 10101001;
  hero.level = 10;
  hero.hp = hero.maxHp = health;
  hero.moveSpeed = 5;
  hero.attackSpeed = 1;
  // A grid with 15 places a row, one unit apart: index 0 stands at (93, 93), index 16 at (94, 94).
  hero.pos = {100 + static_cast<float>(index % 15) - 7, 100 + static_cast<float>(index / 15) - 7};
  return hero;
}

} // namespace

WorldMap_FieldManager& EnterMeadow() {
  SetAssetFolders({"assets", "bundles"});
  MakeManagers();
  Store().SetInt("RegionCode", 2001);
  ConnectToNobody();
  CreateDontDestroy::Load_MMOUI();
  LoadScene("Level_Mmo01_A");
  while (!WorldMap_FieldManager::instance) RunFrame(frame);
  RunFrame(frame); // the scene's own camera must remove the dark overlay before the hero comes
  return *WorldMap_FieldManager::instance;
}

// The playerCount must be at least 1, since the remainders by monsters need a divisor above zero.
// The number of monsters is rounded down: 20 players get 30, and 5 get 7.
Melee::Melee(WorldMap_FieldManager& owner, std::uint32_t playerCount)
    : field(owner), players(playerCount), monsters(playerCount * 3 / 2) {
  // The hero takes the index after the last player, so his id is firstPlayer + players;
  // InvolveHero relies on this.
  CSPACKET_HEROINFO own = Look(players);
  own.pos = {100, 100};
  field.playerMgr->CreatePlayer(own, true);
  field.GetLocalPlayerController()->Object().SetPosition({100, 0, 100});
  Receive_SectorNewInfo sector(FIELD_SM_SECTOR_NEWINFO);
  for (std::uint32_t i = 0; i < players; ++i) {
    const CSPACKET_HEROINFO hero = Look(i);
    // The sector entries carry no name or character, so these are handed over before the message
    // is.
    field.playerMgr->AddUserData(hero);
    sector.lst_hero.push_back({.objectID = hero.object_id,
                               .pos = hero.pos,
                               .dir = {0, 1},
                               .hp = health,
                               .maxHp = health,
                               .moveSpeed = 5,
                               .attackSpeed = 1});
  }
  for (std::uint32_t i = 0; i < monsters; ++i)
    sector.lst_monster.push_back({.objectID = firstMonster + i,
                                  .pos = Somewhere(),
                                  .dir = {},
                                  .zenID = 1 + i % 16,
                                  .hp = health,
                                  .maxHp = health,
                                  .destnation = {},
                                  .moveSpeed = 3,
                                  .attackSpeed = 1});
  Handle(sector);
}

void Melee::PlayFrame() {
  if (frames++ % 60 == 0) InvolveHero();
  // Fractions of a blow are carried over to later frames. With 20 players 10 / 60 of a blow falls
  // due per frame, so about one in six frames; with 200 it is 1.67, so one or two a frame.
  for (strikesDue += players / 2.0 * frame; strikesDue >= 1; --strikesDue) Strike(strikes++);
  for (movesDue += monsters / 5.0 * frame; movesDue >= 1; --movesDue) {
    Receive_MonsterMove step(FIELD_SM_MONMOVE);
    step.move = {firstMonster + moves++ % monsters, 1, {}, Somewhere()};
    Handle(step);
  }
  RunFrame(frame);
}

bool Melee::IsComplete() const {
  const auto isShown = [](const Ref<SceneObject>& unit) { return unit && unit->Shown(); };
  // All monsters are counted, but of the players only the first and the last are looked at.
  return std::ranges::count_if(field.monsterMgr->GetActivateMonster(), isShown) == monsters &&
         isShown(field.GetPlayer(firstPlayer)) && isShown(field.GetPlayer(firstPlayer + players - 1));
}

bool Melee::IsHudLive() {
  return UI_MonsterInfo_MMO::instance->Object().Find("Body")->Shown() &&
         UI_WorldMap::instance->GetTranNickName()->Shown();
}

void Melee::Handle(ReceivePacket& message) {
  field.PacketProcess(Packet_Encoder::GetPackets(Encode(message).value()));
}

void Melee::Strike(std::uint32_t number) {
  const CSPACKET_HEROINFO hero = Look(number % players);
  Receive_NormalAttack swing(FIELD_SM_NORMALATTACK);
  swing.attack = {hero.object_id, hero.pos, hero.pos, {0, 1}, firstBlow};
  Handle(swing);
  Receive_NormalStruck strike(FIELD_SM_NORMALSTRUCK);
  strike.attackerID = hero.object_id;
  strike.skillID = firstBlow;
  // The hp reported is the same half at every blow, so the monsters never fall. The remainders
  // spread the blows: with 20 players and 30 monsters, blow 25 is player 5 against monster 25.
  strike.lst_Hit.push_back(
      {.objectID = firstMonster + number % monsters, .newPos = {}, .damage = 10, .hp = health / 2});
  Handle(strike);
}

// The hero hits, is hit and gets rewards, so that his frame, the target's frame and the loot display are
// updated.
void Melee::InvolveHero() {
  // PlayFrame has already counted this frame, so frames is 1, 61, 121 and so on. With 30 monsters
  // the remainder is 1 each time; with 300 it goes through 1, 61, 121, 181 and 241.
  const std::uint32_t heroId = firstPlayer + players, monsterId = firstMonster + frames % monsters;
  Receive_NormalStruck blow(FIELD_SM_NORMALSTRUCK);
  blow.attackerID = heroId;
  blow.lst_Hit.push_back({.objectID = monsterId, .newPos = {}, .damage = 10, .hp = health / 2});
  field.monsterMgr->MonstersNormalAttackHit(blow, firstBlow, 1, 1, true);

  Receive_SkillStrike answer(FIELD_SM_SKILLSTRUCK);
  answer.attackerID = monsterId;
  answer.skillID = bite;
  // The hp falls with the frames, so that each hit reports a new value.
  answer.lst_info.push_back({.objectID = heroId, .newPos = {}, .damage = 10, .hp = health - frames});
  Handle(answer);

  Receive_Monster_Reward_Info reward(SM_MONSTER_REWARD_INFO);
  reward.level = 10;
  reward.addExp = reward.addGold = 30;
  reward.lst_count_item.emplace_back().item_id = loot;
  Handle(reward);
}
