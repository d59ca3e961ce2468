#pragma once
#include <string>

// A step of the start-up.
class EntryComponentBase {
 public:
  virtual ~EntryComponentBase() = default;

  // What the player has allowed the client to do.
  virtual void onRequestPermissionsResult(const std::string& /*result*/) {}
};
