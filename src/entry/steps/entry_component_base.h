#pragma once
#include <string>

#include "engine/base/ref.h"

class EntryManager;

// A step of the start-up.
class EntryComponentBase {
 public:
  virtual ~EntryComponentBase() = default;

  // Called when this becomes the current step. It may start the next step at once.
  virtual void Activate(EntryManager& manager);
  virtual void DeActivate() {}
  virtual void Update() {}

  // Messages for the current step from the phone, the title's buttons and the server.
  virtual void onRequestPermissionsResult(const std::string& /*result*/) {}
  virtual void onChangeDeviceID() {}
  virtual void onConfirmDownloading() {}
  virtual void onConfirmReDownloading() {}
  virtual void DownloadAssetBundleCancel() {}
  virtual void OnServerList();

 protected:
  Ref<EntryManager> entryManager;
};
