/*
 * Measures the loaded assets and the work of the last frame, and shows both as text over the game.
 * OnFrame reads the keys; apart from the one that switches the mode, they work only while the mode
 * is on. ShowReport starts or cancels a repeated call of UpdateReport, which puts the text
 * together in sbInfo. Texts just hands out that stored text with its place, so asking for it
 * doesn't measure the assets again.
 */
#include "app/developer/profile_info.h"

#include <algorithm>

#include "core/helpers/log_mgr.h"
#include "engine/animation/state_machine.h"
#include "engine/base/format.h"
#include "engine/base/log.h"
#include "engine/base/replace_file.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/frame_drawer.h"
#include "engine/drawing/texture.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/host/input.h"
#include "engine/host/sound.h"
#include "engine/scene/scene.h"
#include "ui/hub/scene_change.h"

COMPONENT(ProfileInfo);

namespace {

constexpr double megabyte = 1 << 20;
constexpr std::string_view line = "-------------------------------------------\n";

using AssetList = std::vector<std::shared_ptr<Asset>>;

// Returns the loaded assets of that kind, smallest first. Leaves out assets for developers.
template <class Kind>
AssetList LoadedOf() {
  AssetList assets = LoadedAssets();
  std::erase_if(assets, [](const auto& asset) {
    const std::string_view path = asset->path;
    // A path without a slash works too: rfind returns npos, npos + 1 is 0, and the whole path
    // counts as the file name.
    return !dynamic_cast<const Kind*>(asset.get()) || path.substr(path.rfind('/') + 1).starts_with("d_");
  });
  std::ranges::stable_sort(assets, {}, &Asset::MemorySize);
  return assets;
}

double MemoryOf(const AssetList& assets, std::string_view folder = {}) {
  double bytes = 0;
  for (const auto& asset : assets) {
    // An empty folder is found at position 0 of any path, so the default adds up the whole list.
    if (asset->path.find(folder) != std::string::npos) bytes += static_cast<double>(asset->MemorySize());
  }
  return bytes;
}

std::string Megabytes(double bytes) {
  // 1,258,291,200 bytes / 1,048,576 give 1,200 MB. The line break is part of the result, so
  // callers append the next row directly.
  return ToText(bytes / megabyte, "#,##0") + " MB\n";
}

std::string InWords(const GpuWork& work) {
  return fmt::format("{} calls, {} triangles", work.calls,
                     ToText(static_cast<double>(work.triangles), "#,##0"));
}

void WriteList(const std::string& kind, const AssetList& assets) {
  std::string text;
  for (const auto& asset : assets) text += fmt::format("{} : {}\r\n", asset->path, asset->MemorySize());
  // The name holds the kind and the scene, so a later list of the same kind in the same scene
  // replaces this one. If writing fails, the list still goes to the log.
  const auto file = DataFolder() /
                    fmt::format("Profiling_Memory_List_{}_{}.txt", kind, CommonMethod::GetCurrentSceneName());
  if (const auto error = ReplaceFile(file, text)) LogError("{}: {}", file.string(), error.message());
  LogMgr::Log(LogEnum::Default, "Texture Inspect: \n{}", text);
}

} // namespace

ProfileInfo& ProfileInfo::instance() {
  const auto found = FindInScene<ProfileInfo>();
  return found ? *found : NewObject("ProfileInfo").Add<ProfileInfo>();
}

void ProfileInfo::Describe(Kind<ProfileInfo>& kind) {
  kind.Operation("UpdateReport", &ProfileInfo::UpdateReport);
}

void ProfileInfo::OnFrame() {
  if (!hasDeveloperTools) return;
  if (KeyHeld(Key::LeftShift) && KeyPressed(Key::F12)) {
    isProfileInfo = !isProfileInfo;
    LogInformation("PROFILE MODE: ==== {}", isProfileInfo ? "True" : "False");
    // Leaving the mode also stops the repeated report. Entering it doesn't show the report yet;
    // that takes Keypad0.
    if (!isProfileInfo) ShowReport(false);
  }
  if (!isProfileInfo) return;
  if (KeyPressed(Key::Keypad7)) {
    WriteList("Texture", LoadedOf<Texture>());
    WriteList("AnimationClip", LoadedOf<StateMachine>());
    WriteList("AudioClip", LoadedOf<SoundClip>());
  } else if (KeyPressed(Key::Keypad0)) {
    ShowReport(!isDisplay);
    LogInformation("PROFILE Display: ==== {}", isDisplay ? "True" : "False");
  } else if (KeyPressed(Key::Keypad9)) {
    UnloadUnusedAssets();
  }
}

void ProfileInfo::ShowReport(bool shown) {
  isDisplay = shown;
  // Cancelled in both cases, so showing the report twice can't leave two repeated calls running.
  CancelCalls("UpdateReport");
  if (shown) CallRepeating("UpdateReport", 0, 1);
}

// Meshes and materials count as 0, because they aren't separate assets.
void ProfileInfo::UpdateReport() {
  const AssetList textures = LoadedOf<Texture>();
  const double pictures = MemoryOf(textures), clips = MemoryOf(LoadedOf<StateMachine>()),
               sounds = MemoryOf(LoadedOf<SoundClip>());
  sbInfo = fmt::format("[Memory Texture]\n{}", line);
  sbInfo += "   Teature Memory      - " + Megabytes(pictures);
  sbInfo += "   Mesh Memory       - " + Megabytes(0);
  sbInfo += "   Material Memory   - 0 KB\n";
  sbInfo += "   AnimClip Memory   - " + Megabytes(clips);
  sbInfo += "   AudioClip Memory  - " + Megabytes(sounds);
  sbInfo += fmt::format("{}Total Memory         - {}\n", line, Megabytes(pictures + clips + sounds));
  sbInfo += fmt::format("[Folder Texture]\n{}", line);
  // Starts with all textures and loses the share of each folder below: of 100 MB with 40 in Level/
  // and 25 in UI/, 35 MB are left for the last row.
  double others = pictures;
  constexpr std::pair<std::string_view, std::string_view> folders[] = {
      {"Level", "   Level Memory     - "},
      {"Character", "   Character Memory - "},
      {"Effect", "   Effect Memory    - "},
      {"UI", "   UI Memory        - "},
      {"Font", "   Font Memory      - "}};
  for (const auto& [folder, title] : folders) {
    // The slash makes this match a folder and not the start of a file name: "Level/" is in
    // Level/a.png, but not in LevelMap.png.
    const double bytes = MemoryOf(textures, fmt::format("{}/", folder));
    sbInfo += fmt::format("{}{}", title, Megabytes(bytes));
    others -= bytes;
  }
  sbInfo += "   Etc Memory      - " + Megabytes(others);
  const auto& [world, interface] = FrameDrawer::LastWork();
  sbInfo += fmt::format("[Frame]\n{}", line);
  sbInfo += fmt::format("   World                 - {}\n   Interface            - {}\n", InWords(world),
                        InWords(interface));
}

std::vector<OverlayText> ProfileInfo::Texts() const {
  if (!isProfileInfo || !isDisplay) return {};
  // Sizes are for a screen of this height.
  constexpr float height = 720;
  const Vec2 screen(ScreenSize());
  // The width that belongs to a height of 720 at the present shape: 1920 x 1080 gives 1280, so the
  // text starts at 896 and 72.
  const float width = std::trunc(height * screen.x / screen.y);
  return {{{width * 0.7f, height * 0.1f, 200, 500}, sbInfo, 16, TextAlign::Left, {1, 0.92f, 0.016f, 1}}};
}
