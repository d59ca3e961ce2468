#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <string>

#include "engine/base/ref.h"

class SceneObject;
struct TableDataWorldMonster;

enum class E_NICKNAME_TYPE : std::int32_t { PLAYER, MONSTER, NPC };

// The texts of a unit's name plate.
struct Common_NickName {
  virtual ~Common_NickName() = default;

  std::uint32_t objectID = 0; // or the id of an NPC
  Ref<SceneObject> nickObj; // the plate, if one is shown
  Ref<SceneObject> nickNameTarget;
  E_NICKNAME_TYPE nickNameType = E_NICKNAME_TYPE::PLAYER;
  std::string nickName;
  std::string monsterName; // without level and colour
  std::string title;
};

struct Common_Monster_NickName : Common_NickName {
  std::string spriteName; // icon of the monster's element
  std::int32_t mainClass = 0, subClass = 0;
  std::string tribe_text;
};

// Shows name plates over the monsters and NPCs near the hero, and reuses hidden plates. Ignores ids that
// aren't registered.
class WorldMap_NickNameManager {
 public:
  static constexpr float nickNameShowDistance = 5;

  void Initialize();
  void Update() { UpdateShowState(); }
  void Destroy();

  // If an id is registered twice, the first record stays.
  void RegisterNickInfo(std::shared_ptr<Common_NickName> nick);
  void RegisterMonsterNickInfo(std::uint32_t objectID, Ref<SceneObject> target, const std::string& targetName,
                               int levelGap, const TableDataWorldMonster& info);
  void RegisterNPCInfo(std::uint32_t npcID, Ref<SceneObject> target, const std::string& targetName,
                       const std::string& title);
  void UnRegisterNickInfo(std::uint32_t objectID); // this and the following functions are for monsters
  std::shared_ptr<Common_Monster_NickName> GetNickInfo(std::uint32_t objectID) const;

  void UpdateNickHP(std::uint32_t objectID, int curHp, int maxHP);
  void UdpateRecoveryHP(std::uint32_t objectID, int hp, int maxHP) { UpdateNickHP(objectID, hp, maxHP); }

  void UpdateShowState();

 private:
  void CreateNickName(Common_NickName& record);
  void CreateMonsterNickName(Common_Monster_NickName& record);
  void CreateNPCNickName(Common_NickName& record);
  void ReleaseNickName(Common_NickName& record);

  // The type is part of the key because an NPC and a monster may have the same id.
  std::map<std::pair<E_NICKNAME_TYPE, std::uint32_t>, std::shared_ptr<Common_NickName>> objectNicks;
  std::deque<Ref<SceneObject>> monsterNickQueue, npcNickQueue;
  Ref<SceneObject> nickParent;
};
