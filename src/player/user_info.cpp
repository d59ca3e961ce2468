/*
 * Provides the one UserInfo and creates its account record when first needed.
 */
#include "player/user_info.h"

#include "core/persistent.h"

COMPONENT(UserInfo);

UserInfo& UserInfo::instance() {
  return Persistent<UserInfo>("NetworkDataUserInfo");
}

RES_INIT& UserInfo::Account() {
  if (!data) data = std::make_shared<RES_INIT>();
  return *data;
}
