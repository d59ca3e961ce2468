#pragma once
#include "engine/scene/object.h"

class WorldMap_PC_Controller;

// The one-way passage into a field's battle zone: its walls open for the player's hero when he comes from the
// safe side, and close behind him.
class FakeDoor : public Component {
 public:
  enum class CharPlayerType : std::int32_t { PLAYER, OTHER, NONE };

  static void Describe(Kind<FakeDoor>& kind);
  void OnStart() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  CharPlayerType PlayerCheck(const Collider& col, Ref<WorldMap_PC_Controller> target) const;
  static bool CheckSafeZoneInstantly(const WorldMap_PC_Controller& worldMapPCController);

  std::string playerTag = "Player";
  std::vector<Ref<Collider>> WallCollider;

 private:
  struct Visitor {
    CharPlayerType type = CharPlayerType::NONE;
    bool isSafe = false;
  };

  Visitor Classify(const Collider& other) const;
  void SetWalls(bool standing) const;
};

// Closes the sign board of a dungeon when the hero walks away from its entrance.
class DungeonTrigger : public Component {
 public:
  static void Describe(Kind<DungeonTrigger>& kind) { kind.Member("dungeonID", &DungeonTrigger::dungeonID); }
  void OnTriggerExit(Collider& other) override;

  std::int32_t dungeonID = 0;
};
