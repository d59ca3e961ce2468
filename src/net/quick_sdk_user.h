#pragma once
#include <string>

// The account that has signed in with the SDK of the publisher's channel. Never log the token.
struct QuickSDKUser {
  std::string uid;
  std::string userName;
  std::string token;
  std::string errMsg; // nothing reads this
};
