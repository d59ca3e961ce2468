#pragma once
#include <cstdint>
#include <string>

#include "core/helpers/hook.h"
#include "engine/scene/routine.h"
#include "entry/steps/entry_component_base.h"

// Reads the addresses of the servers again. A restarted practice server has new addresses.
inline constinit Hook<void()> RenewAddresses;

// The step that updates the bundles with the player's consent, and then creates the managers that outlive all
// scenes. Its routines run on the entry manager.
class EntryAssetBunddle : public EntryComponentBase {
 public:
  void Activate(EntryManager& manager) override;
  void DeActivate() override;
  void onConfirmDownloading() override;
  void onConfirmReDownloading() override;
  void DownloadAssetBundleCancel() override;

  // Sets the text of the progress label, from the next frame on.
  static void SetDownloadingLabel(std::string text);

 private:
  Routine KeepLabelCurrent();
  Routine CheckAndDownloadAssetBundle();
  void OfferDownload();
  Routine DownloadAssetBundle();
  Routine KeepProgressCurrent();
  void ShowProgress();
  void ShowBars(bool shown);
  Routine LoadBundlesAndGoOn();
  Routine CreateManagers();
  void CallbackDownloadException();
  void Restart();

  static inline std::string downloadingLabel;
  static inline bool dirtyFlag = false;

  RoutineHandle labelUpdate;
  std::int64_t availableDiskSize = 0; // free space when the download was offered
};
