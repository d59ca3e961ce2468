#include "app/client.h"

#include "app/desk_question.h"
#include "core/helpers/scene_name.h"
#include "core/settings/game_setting.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/frame_drawer.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/host/host.h"
#include "engine/host/input.h"
#include "engine/host/sound.h"
#include "engine/host/store.h"
#include "engine/physics/layer_table.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/widgets/control.h"
#include "ui/popups/alerts.h"

void Client::OpenFiles() {
  Store() = KeyValueStore(DataFolder() / "store.json");
  SetAssetFolders({ShippedFolder() / "assets"});
  LoadLayerTable();
}

namespace {

// The Swordsman's portrait, the first one in the picture of all icons.
void ShowIcon(Window& window) {
  constexpr int size = 128;
  const auto all = LoadBitmap(ShippedFolder() / "assets/icon.png");
  if (!all || all->width < size || all->height < size) return;
  Bitmap icon(size, size);
  for (int y = 0; y < size; ++y) std::copy_n(all->At(0, y), size * 4, icon.At(0, y));
  window.SetIcon(icon);
}

} // namespace

Client::Client(const Options& options)
    : window("Varnhold", options.size), drawer(window.CanDraw() ? std::make_unique<FrameDrawer>() : nullptr) {
  // Don't draw each frame off screen: nobody looks, and without a graphics card it would take most of the
  // frame's time.
  if (drawer && !window.IsOffScreen()) {
    ShowIcon(window);
    SetDrawStep([this] {
      if (isPictureHidden) return;
      drawer->Draw(window.Size());
      window.Present();
    });
  }
  if (!window.IsOffScreen() || options.playsSteps) SetAskPerson(&DeskQuestion::Ask);
  // Without downloaded patches, the client reads the bundles' contents from its own installation.
  if (!GameSetting::GetInstance().useAssetBundle || options.scene != SceneName::GAME_OPTION)
    AddAssetFolder(ShippedFolder() / "bundles");
  LoadScene(options.scene);
}

Client::~Client() {
  Lifecycle::CallEverywhere("OnQuit", [](Component& component) { component.OnQuit(); });
  Lifecycle::EndAll();
  Store().Save();
  SetDrawStep({});
}

void Client::Frame(double seconds) {
  for (WindowEvent& event : window.TakeEvents()) PostInput(std::move(event));
  // Only set the screen's size when the window's size changes, because a test step may have set another one.
  if (std::exchange(pictureSize, window.PictureSize()) != pictureSize) SetScreenSize(pictureSize);
  isPictureHidden = window.IsHidden();
  RunFrame(seconds);
  RestoreSound();
  Store().SaveInTime();
  if (const bool hasFailed = Store().HasFailed();
      hasFailed != std::exchange(hasWarnedOfDisk, hasFailed) && hasFailed)
    ShowTooltipText("IDS_System_SettingsUnsaved");
  const bool wantsText = KeyboardOwner() != nullptr;
  if (wantsText != std::exchange(isTyping, wantsText)) window.AcceptText(wantsText);
}

Bitmap Client::Look() const {
  return drawer ? drawer->Look() : Bitmap();
}
