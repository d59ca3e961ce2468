#pragma once
#include "engine/scene/object.h"

// A tower of a guild's defence, as the records of the web server list it.
struct TowerInfo {
  TowerInfo() = default;
  TowerInfo(std::string id, std::int32_t location) : ID(std::move(id)), Location(location) {}
  TowerInfo(std::string id, std::string towerId, std::int32_t level, std::int32_t location)
      : ID(std::move(id)), TowerID(std::move(towerId)), Level(level), Location(location) {}

  std::string ID, TowerID;
  std::int32_t Level = 0, Location = 0;
  std::vector<std::string> Mercenary; // the ids of those who hold it
};

// Shows the towers of a scene all at once.
class TowerManager : public Component {
 public:
  static void Describe(Kind<TowerManager>& kind);

  void ActiveTower();

  std::vector<Ref<SceneObject>> lst_tower;
};
