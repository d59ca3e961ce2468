/*
 * Brings the asset bundles up to date, creates the managers and hands the title over to the
 * sign-in. Activate goes straight to CreateManagers if bundles are switched off, and otherwise
 * starts the check, which either loads the local bundles or asks the player first. The answers
 * come back through the onConfirm methods, and both ways meet again in LoadBundlesAndGoOn. The
 * routines run on the entry manager, so a new attempt has to stop them there. Progress texts pass
 * through a static string and a flag that one routine polls.
 */
#include "entry/patching/entry_asset_bunddle.h"

#include "core/events/loading.h"
#include "core/helpers/log_mgr.h"
#include "core/resources/asset_bundle_manager.h"
#include "core/settings/game_setting.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/host/store.h"
#include "entry/sign_in/entry_login.h"
#include "entry/steps/create_dont_destroy.h"
#include "entry/steps/entry_manager.h"
#include "entry/steps/opening_steps.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_progress_bar.h"

namespace {

constexpr double roomToBegin = 1.5; // free space that a download needs, as a multiple of its size
constexpr std::int64_t mebibyte = 1 << 20;

struct ManagerGroup {
  std::string_view text;
  void (*create)();
};

// The groups are created in this order, each after its own text has been announced.
constexpr ManagerGroup managerGroups[] = {
    {"IDS_System_Loading_Tables", CreateDontDestroy::CreateDontDestroyObjects_Table},
    {"IDS_System_Loading_UI", CreateDontDestroy::CreateDontDestroyObjects_UI},
    {"IDS_System_Loading_Sound", CreateDontDestroy::CreateDontDestroyObjects_Sound},
    {"IDS_System_Loading_Quest", CreateDontDestroy::CreateDontDestroyObjects_Quest},
};

AssetBundleManager& Bundles() {
  return *AssetBundleManager::instance;
}

void Announce(std::string_view key) {
  EntryAssetBunddle::SetDownloadingLabel(EntryManager::GetLocalize(key));
}

// Opens a question. Closes the loading indicator first, which would cover its buttons.
void Ask(std::string_view panel) {
  CommonMethod::CreateEventCloseLoading();
  EntryManager::instance->Show(panel, true);
}

} // namespace

void EntryAssetBunddle::Activate(EntryManager& manager) {
  EntryComponentBase::Activate(manager);
  manager.Show("PanelAssetbundle", true);
  manager.Show("PanelVersionAndCopyright", false);
  ShowBars(false);
  // Restart activates this same object again. DeActivate has stopped the old routine by then, so a
  // new one starts here.
  if (!labelUpdate.Running()) labelUpdate = manager.StartRoutine(KeepLabelCurrent());
  const bool patches = GameSetting::GetInstance().useAssetBundle;
  LogMgr::Log(LogEnum::Default, "EntryAssetBunddle useAssetBundle {}", patches);
  if (!patches) {
    manager.Show("SpriteBlackBG", false);
    manager.StartRoutine(CreateManagers());
    return;
  }
  CommonMethod::CreateEventOpenLoading();
  manager.Show("TextureBG", true);
  Bundles().callbackDownloadException = [this, title = entryManager] {
    // Past steps are destroyed together with the title's manager, so don't use this step without the manager.
    if (title) CallbackDownloadException();
  };
  manager.StartRoutine(CheckAndDownloadAssetBundle());
}

void EntryAssetBunddle::DeActivate() {
  for (const char* widget : {"PanelVersionAndCopyright", "PanelAssetbundle", "TextureBG"})
    entryManager->Show(widget, false);
  // This stops the label's routine only. Restart ends the others through the manager.
  labelUpdate.Stop();
  CommonMethod::CreateEventCloseLoading();
}

// Only stores the text. KeepLabelCurrent polls the flag once a frame, so of several texts set
// within one frame just the last is shown.
void EntryAssetBunddle::SetDownloadingLabel(std::string text) {
  downloadingLabel = std::move(text);
  dirtyFlag = true;
}

Routine EntryAssetBunddle::KeepLabelCurrent() {
  while (true) {
    if (std::exchange(dirtyFlag, false)) entryManager->SetText("LabelDownloading", downloadingLabel);
    co_await NextFrame();
  }
}

Routine EntryAssetBunddle::CheckAndDownloadAssetBundle() {
  co_await Seconds(1);
  Announce("IDS_System_Loading_Downloading");
  // Gives KeepLabelCurrent a frame to show the text before the request begins.
  co_await NextFrame();
  co_await Bundles().DownloadPatchInfoFiles(GameSetting::GetInstance().GetConnectAssetbundleURL());
  if (!Bundles().HasPatchInfo())
    co_return CommonMethod::CreateEventCloseLoading(); // the player sees a message and leaves the game
  Announce("IDS_System_Loading_Complete");
  co_await NextFrame();
  // If the bundles are already here, the player isn't asked and loading starts at once. Otherwise
  // this routine ends, and onConfirmDownloading starts the next one.
  if (!Bundles().IsLocalDownload()) co_return OfferDownload();
  entryManager->Show("TextureBG", true);
  entryManager->Show("SpriteBlackBG", false);
  co_await NextFrame();
  co_await LoadBundlesAndGoOn();
}

void EntryAssetBunddle::OfferDownload() {
  // The space is measured once and kept, so onConfirmDownloading decides with the same number as
  // the texts of this panel.
  availableDiskSize = static_cast<std::int64_t>(ThisDevice().FreeDiskSpace());
  EntryManager& title = *entryManager;
  Ask("ConfirmDownloading");
  title.Show("labelNoDataCommunicationCost", false);
  title.SetText("labelNoDataCommunicationCost", EntryManager::GetLocalize("IDS_System_InstallGame_Desc"));

  const double needed = static_cast<double>(Bundles().downloadSize) * roomToBegin;
  const bool fits = static_cast<double>(availableDiskSize) > needed;
  // A download of 200 MiB needs more than 300 MiB of free space. With 400 free the panel names the
  // size, 200; with 250 free it names the space needed, 300. Exactly 300 doesn't fit. The division
  // below drops any fraction of a mebibyte.
  const std::int64_t bytes = fits ? Bundles().downloadSize : std::llround(needed);
  const std::string mebibytes[] = {std::to_string(bytes / mebibyte)};
  const auto fill = [&](std::string_view label, std::string_view part) {
    // For the part "Title" this gives IDS_System_Download_Title if the download fits, and
    // IDS_System_DownloadError_Title if it doesn't. The number is offered to all four texts.
    const auto key = fmt::format("IDS_System_{}_{}", fits ? "Download" : "DownloadError", part);
    title.SetText(fmt::format("ConfirmDownloading/{}", label),
                  CommonMethod::GetLocalTextDirect(EntryManager::GetLocalize(key), mebibytes));
  };
  fill("LabelTitle", "Title");
  fill("SpriteDescFrame/LabelDesc", "Desc");
  fill("SpriteDescFrame/LabelWarning", "Detail");
  fill("DownloadButton/Label", "Button");
  // The sentence warns of the price of mobile data, or says what to do if the download doesn't fit.
  title.Show("ConfirmDownloading/SpriteDescFrame/LabelWarning",
             !fits || ThisDevice().Reachable() == Network::Mobile);
}

void EntryAssetBunddle::onConfirmDownloading() {
  const bool fits =
      static_cast<double>(Bundles().downloadSize) * roomToBegin < static_cast<double>(availableDiskSize);
  // The panel stays the same when space is short, so its confirmation then quits the game instead
  // of starting a download. The comparison must agree with the one in OfferDownload, or the texts
  // would promise something else.
  if (!fits) return DownloadAssetBundleCancel();
  entryManager->OpenPrologue();
  entryManager->Show("ConfirmDownloading", false);
  entryManager->StartRoutine(DownloadAssetBundle());
}

void EntryAssetBunddle::DownloadAssetBundleCancel() {
  applicationQuits = true;
}

Routine EntryAssetBunddle::DownloadAssetBundle() {
  entryManager->Show("PanelAssetbundle", true);
  Announce("IDS_System_Loading_Resources");
  co_await NextFrame();
  // Runs beside the download and never ends by itself, so it has to be stopped through this handle
  // when the download is over.
  const RoutineHandle progress = entryManager->StartRoutine(KeepProgressCurrent());
  ShowBars(true);
  co_await Bundles().DownloadRemoteAssetBundles();
  ShowBars(false);
  progress.Stop();
  entryManager->Show("labelNoDataCommunicationCost", false);
  entryManager->Show("TextureBG", true);
  co_await NextFrame();
  co_await LoadBundlesAndGoOn();
}

void EntryAssetBunddle::ShowBars(bool shown) {
  entryManager->Show("Progressbar", shown);
  entryManager->Show("Progressbar2", shown);
}

Routine EntryAssetBunddle::KeepProgressCurrent() {
  ShowProgress(); // without this, the bars would be empty for the first second
  while (true) {
    co_await Seconds(1);
    if (Bundles().remoteWWW) ShowProgress();
  }
}

void EntryAssetBunddle::ShowProgress() {
  AssetBundleManager& bundles = Bundles();
  const std::int64_t ofCurrent = bundles.GetCurrentDownloadingAssetBundleBytes();
  if (const auto* current = bundles.GetCurrentDownloadingVersionInfo())
    bundles.downloadedFileSizeDictionary[current->file_name] = ofCurrent;
  std::int64_t ofAll = 0;
  for (const auto& [address, bytes] : bundles.downloadedFileSizeDictionary) ofAll += bytes;
  NGUIContainer& widgets = entryManager->ui_container;
  widgets.GetNGUI<UI_ProgressBar>("Progressbar")
      ->SetValueDownloadProgress1(ofAll, bundles.downloadSize, false);
  widgets.GetNGUI<UI_ProgressBar>("Progressbar2")
      ->SetValueDownloadProgress2(ofCurrent, bundles.GetCurrentDownloadingFileDownloadedSize(),
                                  bundles.downloadingIndex, bundles.GetRemoteAssetBundleCount());
}

// The last part of both ways, with and without a download. If stopDownloadException is set, the
// routine ends at the question, and only onConfirmReDownloading leads on from there.
Routine EntryAssetBunddle::LoadBundlesAndGoOn() {
  co_await Bundles().LoadLocalAssetBundles();
  // The game can't run without a bundle. The next attempt offers to download it.
  if (Bundles().stopDownloadException) co_return CallbackDownloadException();
  co_await CreateManagers();
}

Routine EntryAssetBunddle::CreateManagers() {
  EntryManager& title = *entryManager;
  title.ClosePrologue();
  title.Show("LabelDownloading", true);
  title.SetText("LabelDownloading", "");
  co_await NextFrame();
  for (const ManagerGroup& group : managerGroups) {
    Announce(group.text);
    title.SetText("LabelDownloading", downloadingLabel); // set it directly, because the next frame takes long
    // The frame between the text and the creation lets the player see what is loading before the
    // call blocks.
    co_await NextFrame();
    group.create();
  }
  title.Show("LabelDownloading", false);
  LogMgr::Log(LogEnum::Default, "{} : {}", EntryTerms::agreedKey, Store().GetInt(EntryTerms::agreedKey));
  // Comes last because it replaces this step as the title's current one, and the sign-in should
  // find all the groups created.
  title.ChangeComponent(std::make_unique<EntryLoginAOS>());
}

void EntryAssetBunddle::CallbackDownloadException() {
  LogMgr::Log(LogEnum::Default, "CallbackDownloadException");
  Ask("ConfirmReDownloading");
}

void EntryAssetBunddle::onConfirmReDownloading() {
  for (const auto question : {"ConfirmReDownloading", "PanelConfirm"}) entryManager->Show(question, false);
  // LoadBundlesAndGoOn tests this flag, so it is cleared before the new attempt.
  Bundles().stopDownloadException = false;
  // Must come before Restart, whose check asks for the address of the bundles again.
  RenewAddresses();
  Restart();
}

void EntryAssetBunddle::Restart() {
  DeActivate();
  // Ends whatever the last attempt still has running on the manager. Otherwise an old routine
  // could go on beside the new check and create the managers a second time.
  entryManager->StopAllRoutines();
  entryManager->ClosePrologue();
  entryManager->Show("LabelDownloading", false);
  entryManager->Show("SpriteBlackBG", true);
  Activate(*entryManager);
}
