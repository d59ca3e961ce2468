#include "player/account/user_info.h"

#include "core/helpers/persistent.h"

COMPONENT(UserInfo);

UserInfo& UserInfo::instance() {
  return Persistent<UserInfo>("NetworkDataUserInfo");
}

RES_INIT& UserInfo::Account() {
  if (!data) data = std::make_shared<RES_INIT>();
  return *data;
}
