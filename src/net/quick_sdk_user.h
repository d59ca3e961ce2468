#pragma once
#include <string>

// Who has signed in through the channel's SDK. The token is never logged.
struct QuickSDKUser {
  std::string uid;
  std::string userName;
  std::string token;
  std::string errMsg;
};
