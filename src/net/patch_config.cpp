/*
 * Downloads the patch configuration at startup, hands its values to the settings and systems that
 * use them, and then opens the login scene. LoadPatchConfig waits for the download, SetPatchConfig
 * distributes the values, and ApplyOption follows in either case, so a failed download doesn't
 * keep the player from the login.
 */
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/resources/asset_bundle_manager.h"
#include "core/settings/config_reader.h"
#include "core/settings/frame_modulator.h"
#include "core/settings/game_option.h"
#include "core/settings/play_optimize.h"
#include "engine/base/json.h"
#include "engine/host/web.h"
#include "engine/scene/object.h"
#include "engine/scene/scene.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"

namespace {

constexpr double mostSecondsForConfig = 10;

} // namespace

Routine GameOption::LoadPatchConfig() {
  const std::string server = GameSetting::GetInstance().GetConnectAssetbundleURL();
  if (!server.empty()) {
    const auto call = SendWeb({.url = server + "/PatchConfig.Json", .timeout = mostSecondsForConfig});
    co_await Until([&call] { return call->Finished(); });
    const WebAnswer& answer = call->Answer();
    const auto config = ParseJson(answer.Ok() ? answer.body : "");
    // Anything but a JSON object is ignored, and the present settings stay.
    if (config.is_object()) SetPatchConfig(config);
  }
  LogInformation("Patch configuration: in review {}, server {}", inReview, NameOf(savedConnectServerID));
  StartRoutine(ApplyOption());
}

void GameOption::SetPatchConfig(const nlohmann::json& config) {
  GameSetting& setting = GameSetting::GetInstance();
  setting.SetPatchConfigData(config);
  // Read after SetPatchConfigData, so that it matches the settings that now apply.
  savedConnectServerID = setting.connectServerID;
  // An existing manager took its address at creation and must read it again. One created later
  // does so by itself.
  if (const auto network = FindInScene<NetworkManager>()) network->SetConnectUrl();
  const ConfigReader read(config);
  read("showCoupon", isShowCoupon);
  if (AssetBundleManager::instance) AssetBundleManager::instance->LoadSelectLanguageTable(config);
  if (const auto modulator = Object().Get<FrameModulator>()) modulator->ConfigEvaluationTest(read);
  // The keep-alive check reads this static value each time it tests for silence, so a running
  // check follows the change.
  read("maxKeepAliveTime", WorldMap_PacketManager::maxKeepAliveTime, 5.0f, 600.0f); // seconds
  std::vector<LogEnum> logs;
  read("logs", logs);
  for (const LogEnum group : logs) LogMgr::SetGroup(group);
  playOptimize->SetPatchConfig(read);
  read("showP2EUI", isShowP2EUI);
  read("inReview", inReview);
  read("inKwStage", inKwStage);
}

Routine GameOption::ApplyOption() {
  // Lets three frames pass before the resolution and the scene change.
  for (int frame = 0; frame < 3; ++frame) co_await NextFrame();
  SetScreenResolution();
  LoadScene(SceneName::LOGIN);
}
