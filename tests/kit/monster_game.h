#pragma once
#include "core/settings/game_option.h"
#include "kit/field_game.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "protocol/wire/protocol_ids.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"

// The middle of the meadow, without monsters until a test creates one.
class MonsterGame : public FieldGame {
 public:
  using Monster = Ref<WorldMap_Monster_Controller>;

  // Rows of the spawn table.
  static constexpr std::int32_t slime = 1, boar = 5, wolf = 9, bandit = 13, archer = 17, toad = 25,
                                drake = 33, king = 40;
  static constexpr std::int32_t guardian = 133, burstingSlime = 135;
  static constexpr std::uint32_t puppetId = 900, dummyHealth = 1'000'000;

  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(FieldGame::SetUp());
    GameOption::instance->maxEyesight = 20;
  }

  static WorldMap_MonsterManager& Monsters() { return *Owner().monsterMgr; }
  static std::uint32_t HeroId() { return Hero()->objectID; }

  // Creates a monster with 300 HP that only the client knows. It does what the test tells it to do.
  Monster Puppet(std::int32_t spawn, vector2 place = {103, 100}, std::uint32_t id = puppetId) {
    CSPACKET_OBJINFO_MONSTER record;
    record.objectID = id;
    record.zenID = spawn;
    record.pos = place;
    record.hp = record.maxHp = 300;
    record.moveSpeed = 3;
    record.attackSpeed = 1;
    Monsters().ActivateMonsters_Pool(record);
    Frame(2);
    return Monsters().GetMonsterController(id);
  }

  // Creates a monster that the server controls.
  std::shared_ptr<practice::ZoneMonster> CallUp(std::int32_t spawn, vector2 place = {103, 100}) {
    const auto monster = practice::ZoneMonster::Make(spawn);
    monster->position = monster->home = place;
    Zone().Add(monster);
    Frame(3);
    return monster;
  }

  // Creates a monster that stands still and survives every hit.
  std::shared_ptr<practice::ZoneMonster> AddDummy(vector2 place) {
    const auto dummy = practice::ZoneMonster::Make(slime);
    dummy->position = dummy->home = place;
    dummy->hp = dummy->maxHp = dummyHealth;
    dummy->Hold(1000);
    Zone().Add(dummy);
    return dummy;
  }

  bool Reaches(const Monster& monster, E_MonsterState state) {
    return InTime([&] { return monster->state->curState == state; });
  }

  // Adds another player in the meadow. The test sends his messages over the connection.
  WireClient& Companion(const std::string& nickname, E_CHARACTER heroClass, vector2 place) {
    using enum WorldMap_CM_Protocol;
    const auto other = Neighbour(nickname);
    Client(nickname).player->leader = static_cast<std::uint32_t>(heroClass);
    WireClient& field = companions.emplace_back(server.world.Warp(Client(nickname), meadow, place).GetPort());
    other->world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
    Request_AccountCheckIn checkIn = other->CheckInRequest();
    checkIn.protocol = FIELD_CM_ACCOUNT_CHECKIN;
    field.Send(checkIn);
    field.Send(RequestPacket(FIELD_CM_ZONE_ALLINFO_RELOAD));
    Wait(1);
    return field;
  }

 private:
  std::deque<WireClient> companions;
};
