#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/routine.h"
#include "entry/steps/entry_component_base.h"

// The step that brings the bundles up to date, with the player's consent, and then makes the managers that
// live through all scenes. Its routines run on the entry manager.
class EntryAssetBunddle : public EntryComponentBase {
 public:
  void Activate(EntryManager& manager) override;
  void DeActivate() override;
  void onConfirmDownloading() override;
  void onConfirmReDownloading() override;
  void DownloadAssetBundleCancel() override;

  // What the progress label says from the next frame on.
  static void SetDownloadingLabel(std::string text);

 private:
  Routine LabelUpdate();
  Routine CheckAndDownloadAssetBundle();
  void OfferDownload();
  Routine DownloadAssetBundle();
  Routine CheckProgress();
  void ShowProgress();
  void ShowBars(bool shown);
  Routine LoadBundlesAndGoOn();
  Routine CreateDontDestory();
  void CallbackDownloadException();
  void Restart();

  static inline std::string downloadingLabel;
  static inline bool dirtyFlag = false;

  RoutineHandle labelUpdate;
  std::int64_t availableDiskSize = 0; // when the download was offered
};
