#include "player/account/user_info.h"

#include "core/helpers/persistent.h"
#include "player/items/game_item.h"

COMPONENT(UserInfo);

UserInfo& UserInfo::instance() {
  return Persistent<UserInfo>("NetworkDataUserInfo");
}

void UserInfo::OnCreate() {
  Object().GetOrAdd<GameItem>();
}

RES_INIT& UserInfo::Account() {
  if (!data) data = std::make_shared<RES_INIT>();
  return *data;
}
