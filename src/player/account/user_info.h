#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/scene/component.h"
#include "player/account/account_record.h"
#include "player/items/item_kinds.h"
#include "player/stats/character_status.h"

template <class T>
class Kind;
struct StatV;

// The signed-in player, as the server last told.
class UserInfo : public Component {
 public:
  // Made on first use; it lives through all scenes.
  static UserInfo& instance();
  static void Describe(Kind<UserInfo>&) {}

  // Made when there is none.
  RES_INIT& Account();

  void OnCreate() override;
  CharacterStatus& GetCurrentCharacterStatus() { return Character; }
  // Not built yet.
  void UpdateUserInfoEquipInfo_Equip(std::int32_t /*set*/, const SharedItems& /*items*/) {}
  void UpdateUserInfoEquipInfo_Equip(std::int32_t /*set*/, const SharedItem& /*item*/) {}
  void UpdateUserInfoEquipInfo_UnEquip(std::int32_t /*set*/, std::int64_t /*uniqueId*/) {}

  std::int32_t GetLevel() const { return Character.Level; }
  // The main stat that a piece of equipment has at a level.
  static std::shared_ptr<StatV> GetItemMainAbility_TableData(std::int32_t /*itemId*/,
                                                             std::int32_t /*level*/) {
    return {};
  }

  void SetCurrentQuestID(std::int32_t id) { current_Quest_ID = id; }
  std::int32_t GetCurrentQuestID() const { return current_Quest_ID; }

  std::string beforeLobbyName; // the scene to return to
  CharacterStatus Character; // the current hero
  std::shared_ptr<RES_INIT> data; // none until a hero has been loaded

 private:
  std::int32_t current_Quest_ID = -1;
};
