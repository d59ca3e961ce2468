/*
 * Holds the player's settings, restores them from the store at the start and applies them, and
 * offers the message box and the screen log. `OnCreate` registers the one lasting instance.
 * `OnStart` works only in the client's first scene: it calls `Restore`, applies the fields and
 * then starts `LoadPatchConfig`. Setters pass a new value to `Keep` with its key, and then update
 * what depends on it.
 */
#include "core/settings/game_option.h"

#include <algorithm>

#include "core/events/device_info_event.h"
#include "core/events/event_manager.h"
#include "core/global_util.h"
#include "core/helpers/fps_display.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/helpers/screen_log.h"
#include "core/helpers/widgets_by_path.h"
#include "core/settings/play_optimize.h"
#include "core/settings/present_region.h"
#include "core/sound/sound_manager.h"
#include "engine/base/replaced.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/quality.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/host/store.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"

COMPONENT(GameOption);

using enum E_OptionKeyName;

namespace {

// Reads a stored setting. Without a stored value, the field stays as it is.
void Read(E_OptionKeyName key, int& field) {
  field = GameOption::GetPlayerPrefToInt(key, field);
}
void Read(E_OptionKeyName key, float& field) {
  field = GameOption::GetPlayerPrefToFloat(key, field);
}
void Read(E_OptionKeyName key, bool& field) {
  field = GameOption::GetPlayerPrefToBool(key, field);
}

// The store is a file that anybody can edit, so a value outside the limits counts as missing.
template <class T>
T Within(E_OptionKeyName key, T stored, T low, T high, T otherwise) {
  // A NaN fails this comparison too, and so counts as missing.
  if (stored >= low && stored <= high) return stored;
  LogWarning("{} can't be {}", NameOf(key), stored);
  return otherwise;
}

template <class T>
void Read(E_OptionKeyName key, T& field, T low, T high) {
  // Reads into a copy, so that a bad value never reaches the field. If 7 is stored for a range of
  // 0 to 2, the field keeps its previous value.
  T stored = field;
  Read(key, stored);
  field = Within(key, stored, low, high, field);
}

} // namespace

void GameOption::Describe(Kind<GameOption>& kind) {
  kind.Member("isShowUltimateSkill", &GameOption::isShowUltimateSkill);
  kind.Member("isShowFPS", &GameOption::isShowFPS);
  kind.Member("isShowScreenLog", &GameOption::isShowScreenLog);
  kind.Operation("BatteryState", &GameOption::BatteryState); // no layout calls this
  kind.Operation("BatteryStateIso", &GameOption::BatteryStateIso); // no layout calls this
  // No layout calls this.
  kind.Operation("onRequestPermissionsResult", &GameOption::onRequestPermissionsResult);
  kind.Operation("PermissionCheckInfo", &GameOption::PermissionCheckInfo); // no layout calls this
  kind.Operation("PaymentResult", &GameOption::PaymentResult); // no layout calls this
  kind.Operation("IPhoneXCheck", &GameOption::IPhoneXCheck); // no layout calls this
  kind.Operation("GotoNextScene", &GameOption::GotoNextScene); // no layout calls this
}

void GameOption::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) return;
  ThisDevice().KeepAwake();
  servermode = GameSetting::GetInstance().servermode;
  maxEyesight = 20;
  playOptimize = Object().Add<PlayOptimize>();
  savedConnectServerID = GameSetting::GetInstance().GetConnectServerID();
}

void GameOption::OnStart() {
  // The client starts in the scene of that name. In any other scene, only the settings are needed.
  if (instance.Get() != this || ActiveScene() != SceneName::GAME_OPTION) return;
  if (const std::string& file = GameSetting::GetInstance().unreadFile; !file.empty()) {
    // Must come before the texts below are looked up. The return leaves the settings unapplied and
    // the patch routine unstarted, and the OK button quits the client.
    SetAppliedLanguage();
    return ShowMessageBox(GetDownloadLocalize("IDS_System_Chat_Notice_001"),
                          Replaced(GetDownloadLocalize("IDS_System_SettingsUnread"), "[n]", file), true);
  }
  // Must come first, since the calls below take the restored fields.
  Restore();
  ChangeGrpahics(graphicsOption, false);
  SetPresentRegion(0);
  SetFrameRateType(frameRateType);
  SetSleepMode(isSleepMode);
  StartRoutine(LoadPatchConfig());
  // Developer tools turn on both displays, whatever is stored.
  SetShowFPS(isShowFPS || hasDeveloperTools);
  SetScreenLog(isShowScreenLog || hasDeveloperTools);
}

void GameOption::Restore() {
  // Without a graphics card, a large window is drawn no finer than the usual one until the player chooses it.
  const bool hasCard = quality.hasGraphicsCard;
  resolution = GetPlayerPrefToVector2(RESOLUTION, hasCard ? resolution_high : resolution_middle);
  // A stored height of 100 is below the limit, for example, and is replaced by that of
  // `resolution_high`.
  resolution.y = Within(RESOLUTION, resolution.y, 120.0f, 8640.0f, resolution_high.y);
  resolution_num = GetPlayerPrefToInt(RESOLUTION_NUM, hasCard ? 2 : 1);
  maxPlayer_step = GetPlayerPrefToInt(PLAYERCOUNT, 2);
  // Derives `maxEyesight` from the step that was just read. The default step 2 gives 1000.
  SetEyesight();
  if (!hasCard) graphicsOption = 0; // the lowest level, until the player chooses another
  Read(OPTION_GRPAHICS, graphicsOption, 0, 2);
  Read(SHADOW_OPTION, Shadow_option);
  Read(BGM, bgmVolume);
  Read(EFFECTSOUND, sfxVolume);
  Read(AUTO_TALISMAN, autoTalisman);
  Read(HP_USE, autoPotionUse);
  Read(AUTOBATTLE_RANGE, autobattle_range);
  // These limits only exclude unusable angles. The narrower `minFOV` and `maxFOV` apply when
  // `SetCameraFOV` is called.
  Read(CAMERADIS, cameraFOV, 1.0f, 179.0f);
  Read(AUTOBATTLE_TYPE, autoBattleType);
  RestoreEffectDrawType();
  Read(BATTLE_TYPE, BattleType);
  Read(INVITATION, invitation);
  Read(VIBRATION, vibration);
  Read(VISIBLE_WING, visibleWing);
  Read(QUEST_MONSTER_FIND, questMonsterFind);
  Read(SHOW_ULTIMATE_SKILL, isShowUltimateSkill);
  Read(BATTLE_CATCH, isBattleCatch);
  Read(AUTO_QUEST_SCROLL, isAutoQuestScroll);
  Read(AUTO_QUEST_PROCESS, isAutoQuestProcess);
  Read(AUTO_BUFF_ITEM, isAutoBuffItem);
  Read(AUTO_REVENGE, isAutoRevenge);
  Read(AUTO_PARTY, isAutoParty);
  Read(ALLOW_CHARACTER_VIEW, isAllowCharacterView);
  Read(ALLOW_CHARACTER_NAME, isAllowCharacterName);
  Read(FIND_TARGET_TYPE, findTargetType);
  Read(SLEEP_MODE, isSleepMode);
  Read(FRAME_RATE_TYPE, frameRateType);
  // Must follow the reads above, because the values below override stored ones. The store itself
  // keeps the player's values.
  if (servermode != e_Server_Mode::KW) return;
  BattleType = 1; // the settings window of this edition hides these rows
  autoBattleType = 0;
  isBattleCatch = false;
}

void GameOption::SaveIntKey(const Key& key, int value) {
  Store().SetInt(key.text, value);
}
void GameOption::SaveFloatKey(const Key& key, float value) {
  Store().SetFloat(key.text, value);
}
void GameOption::SaveBoolKey(const Key& key, bool value) {
  // Stored as 1 or 0. `GetPlayerPrefToBool` takes any number but 0 as true.
  Store().SetInt(key.text, value);
}
int GameOption::GetPlayerPrefToInt(const Key& key, int otherwise) {
  return Store().GetInt(key.text, otherwise);
}
float GameOption::GetPlayerPrefToFloat(const Key& key, float otherwise) {
  return Store().GetFloat(key.text, otherwise);
}
bool GameOption::GetPlayerPrefToBool(const Key& key, bool otherwise) {
  return Store().GetInt(key.text, otherwise) != 0;
}

// A vector takes two entries, the key's text with "_X" and with "_Y". Zero in both counts as not
// stored.
Vec2 GameOption::GetPlayerPrefToVector2(const Key& key, Vec2 otherwise) {
  const Vec2 stored(Store().GetFloat(key.text + "_X"), Store().GetFloat(key.text + "_Y"));
  return stored == Vec2(0) ? otherwise : stored;
}

void GameOption::SetPlayerPrefToVector2(Vec2 vector, const Key& key) {
  Store().SetFloat(key.text + "_X", vector.x);
  Store().SetFloat(key.text + "_Y", vector.y);
}

void GameOption::SetEyesight() {
  // Step 0 gives 10, step 2 gives 1000, and any other step gives 20.
  maxEyesight = maxPlayer_step == 0 ? 10 : maxPlayer_step == 2 ? 1000 : 20;
}

void GameOption::SetMaxPlayer(int step) {
  Keep(PLAYERCOUNT, maxPlayer_step, step);
  SetEyesight();
}

void GameOption::SetEffectDrawType(EffectDrawType type) {
  Keep(EFFECT_OPTION, effectDrawType, type);
}

void GameOption::RestoreEffectDrawType() {
  constexpr EffectDrawType most = EffectDrawType::ALL;
  effectDrawType = static_cast<EffectDrawType>(GetPlayerPrefToInt(EFFECT_OPTION, static_cast<int>(most)));
  // A stored number above `ALL` is replaced by `ALL` in the same way as a new choice.
  if (effectDrawType > most) SetEffectDrawType(most);
}

void GameOption::SetVisibleWing(int whose) {
  Keep(VISIBLE_WING, visibleWing, whose);
  CommonMethod::UpdatePlayersWing();
}

void GameOption::SetCameraFOV(float fov) {
  // The limit depends on the scene: after `AdjustCameraMaxFov` has set 55, a wish for 70 is kept
  // as 55.
  Keep(CAMERADIS, cameraFOV, std::clamp(fov, minFOV, maxFOV));
}

void GameOption::AdjustCameraMaxFov() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // Changes only the limit. `cameraFOV` stays as it is until the next `SetCameraFOV`.
  maxFOV = scene == E_SceneType::FIELD || scene == E_SceneType::LOBBY ? 80 : 55;
}

void GameOption::SetVolume(int bgm, int sfx) {
  // A negative volume means no change: `SetVolume(-1, 40)` sets only the effects.
  Keep(BGM, bgmVolume, bgm < 0 ? bgmVolume : static_cast<float>(bgm));
  Keep(EFFECTSOUND, sfxVolume, sfx < 0 ? sfxVolume : static_cast<float>(sfx));
  if (SoundManager::instance) SoundManager::instance->UpdateVolume(GetBGMVolume(), GetSFXVolume());
}

void GameOption::SetShowFPS(bool visible) {
  if (const auto display = Object().Get<FPSDisplay>()) display->SetEnabled(visible);
}

void GameOption::SetScreenLog(bool visible) {
  // The field must change along with the component, because `ShownLog` checks both. `SetShowFPS`,
  // in contrast, leaves `isShowFPS` alone.
  isShowScreenLog = visible;
  if (const auto log = Object().Get<ScreenLog>()) log->SetEnabled(visible);
}

void GameOption::AddScreenLog(const std::string& line) {
  if (const auto log = ShownLog()) log->AddLog(line);
}
void GameOption::AddScreenLog(const std::string& key, const std::string& line) {
  if (const auto log = ShownLog()) log->AddLog(key, line);
}
void GameOption::RemoveScreenLog(const std::string& key) {
  if (const auto log = ShownLog()) log->RemoveLog(key);
}
void GameOption::ClearScreenLog() {
  if (const auto log = ShownLog()) log->ClearLog();
}

// Returns null if the log is switched off, absent or not live. The four methods above then do
// nothing, so callers needn't check first.
Ref<ScreenLog> GameOption::ShownLog() const {
  const auto log = isShowScreenLog ? Object().Get<ScreenLog>() : nullptr;
  return log && log->Live() ? log : nullptr;
}

void GameOption::SetVisibleMessageBox(bool visible) {
  if (const auto panel = Object().Find("PanelConfirm")) panel->SetActive(visible);
}

void GameOption::ShowMessageBox(std::string_view title, std::string_view content,
                                bool quitApplicationOnOkButton) {
  const auto frame = Object().Find("PanelConfirm/Frame/SpriteFrame");
  // Without the widgets, the text goes to the error log, so the message isn't lost.
  if (!frame) return LogMgr::LogError(LogEnum::Default, "{}: {}", title, content);
  SetVisibleMessageBox(true);
  CommonMethod::UpdateUILabel(*frame, "LabelTitle", title);
  CommonMethod::UpdateUILabel(*frame, "LabelContent", content);
  CommonMethod::UpdateUILabel(*frame, "ButtonOK/Label", GetDownloadLocalize("IDS_System_NetworkButton"));
  // Set anew at each call, so that the button follows the latest message. The flag is captured by
  // value, because the click comes after this method has returned.
  frame->Find("ButtonOK")->Get<Button>()->click.Set([this, quitApplicationOnOkButton] {
    SetVisibleMessageBox(false);
    if (quitApplicationOnOkButton) applicationQuits = true;
  });
}

void GameOption::BatteryState(const std::string& text) {
  // Passes the charge on as text under `batteryPercent`, while `BatteryStateIso` passes a number
  // under `batteryShare`. Receivers must tell the two apart.
  EventManager::instance().PostEvent(eEventMainKey::EMK_DEVICE_INFO, DeviceInfoEvent::batteryPercent, text);
}
void GameOption::BatteryStateIso(float level) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_DEVICE_INFO, DeviceInfoEvent::batteryShare, level);
}

void GameOption::PaymentResult(const std::string& text) {
  LogMgr::Log(LogEnum::Default, "Payment Result : [{}]", text);
}

void GameOption::IPhoneXCheck() {
  const Vec2 screen(ScreenSize());
  // True for screens more than twice as wide as high: 1125 / 2436 is about 0.46, while 1080 / 1920
  // is 0.56.
  IsIPhoneX = screen.y / screen.x < 0.5f;
  LogMgr::Log(LogEnum::Default, "IPhoneX : {}", IsIPhoneX ? "True" : "False");
}

void GameOption::GotoNextScene() {
  StartRoutine(ApplyOption());
}
