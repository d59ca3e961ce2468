#pragma once
#include <string>

#include "engine/scene/component.h"

// The link to the SDK of the publisher's channel.
class QuickSDKEventHandler : public Component {
 public:
  static inline Ref<QuickSDKEventHandler> instance;

  void SetGameRoleInfo(const std::string& /*serverID*/, const std::string& /*serverName*/) {}
};
