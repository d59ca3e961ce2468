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

// What a unit's name plate says.
struct Common_NickName {
  virtual ~Common_NickName() = default;

  std::uint32_t objectID = 0; // or the id of an NPC
  Ref<SceneObject> nickObj; // the plate, while one is shown
  Ref<SceneObject> nickNameTarget;
  E_NICKNAME_TYPE nickNameType = E_NICKNAME_TYPE::PLAYER;
  std::string nickName;
  std::string monsterName; // without level and colour
  std::string title;
};

struct Common_Monster_NickName : Common_NickName {
  std::string spriteName; // of its element
  std::int32_t mainClass = 0, subClass = 0;
  std::string tribe_text;
};

// Shows name plates over the monsters and NPCs near the hero, and keeps the idle ones for the next. Ids that
// aren't registered are ignored.
class WorldMap_NickNameManager {
 public:
  static constexpr float nickNameShowDistance = 5, npcNameDistance = 12; // who sells what is seen from afar

  void Initialize();
  void Update() { UpdateShowState(); }
  void Destroy();

  // The first record of an id stays.
  void RegisterNickInfo(std::shared_ptr<Common_NickName> nick);
  void RegisterMonsterNickInfo(std::uint32_t objectID, Ref<SceneObject> target, const std::string& targetName,
                               int levelGap, const TableDataWorldMonster& info);
  void RegisterNPCInfo(std::uint32_t npcID, Ref<SceneObject> target, const std::string& targetName,
                       const std::string& title);
  void UnRegisterNickInfo(std::uint32_t objectID); // a monster's, as those below
  std::shared_ptr<Common_Monster_NickName> GetNickInfo(std::uint32_t objectID) const;

  void UpdateNickHP(std::uint32_t objectID, int curHp, int maxHP);
  void UdpateRecoveryHP(std::uint32_t objectID, int hp, int maxHP) { UpdateNickHP(objectID, hp, maxHP); }

  void UpdateShowState();

 private:
  void CreateNickName(Common_NickName& record);
  void CreateMonsterNickName(Common_Monster_NickName& record);
  void CreateNPCNickName(Common_NickName& record);
  void ReleaseNickName(Common_NickName& record);

  // An NPC may have the id of a monster.
  std::map<std::pair<E_NICKNAME_TYPE, std::uint32_t>, std::shared_ptr<Common_NickName>> dic_objectNick;
  std::deque<Ref<SceneObject>> que_MonsterNick, que_NpcNick;
  Ref<SceneObject> nickParent;
};
