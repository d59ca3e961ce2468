#pragma once
#include <string>

#include "engine/base/ref.h"

class EntryManager;

// A step of the start-up.
class EntryComponentBase {
 public:
  virtual ~EntryComponentBase() = default;

  // It has become the current step. It may hand over to the next one at once.
  virtual void Activate(EntryManager& manager);
  virtual void DeActivate() {}
  virtual void Update() {}

  // What the phone, the title's buttons and the server tell the current step.
  virtual void onRequestPermissionsResult(const std::string& /*result*/) {}
  virtual void onChangeDeviceID() {}
  virtual void onConfirmDownloading() {}
  virtual void onConfirmReDownloading() {}
  virtual void DownloadAssetBundleCancel() {}
  virtual void OnServerList();

 protected:
  Ref<EntryManager> entry_manager;
};
