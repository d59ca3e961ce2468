#pragma once
#include <cstdint>
#include <memory>

#include "engine/component.h"
#include "player/account_record.h"

template <class T>
class Kind;

// The signed-in player, as the server last told.
class UserInfo : public Component {
 public:
  // Made on first use; it lives through all scenes.
  static UserInfo& instance();
  static void Describe(Kind<UserInfo>&) {}

  // Made when there is none.
  RES_INIT& Account();

  void SetCurrentQuestID(std::int32_t id) { current_Quest_ID = id; }
  std::int32_t GetCurrentQuestID() const { return current_Quest_ID; }

  std::shared_ptr<RES_INIT> data; // none until a hero has been loaded

 private:
  std::int32_t current_Quest_ID = -1;
};
