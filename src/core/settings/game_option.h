#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include <nlohmann/json_fwd.hpp>

#include "core/helpers/hook.h"
#include "core/settings/game_setting.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "protocol/wire/server_mode.h"

template <class T>
class Kind;
class PlayOptimize;
class ScreenLog;

// Names under which the settings are stored.
NAMED_ENUM(E_OptionKeyName, std::int32_t, NONE, RESOLUTION, PLAYERCOUNT, BGM, EFFECTSOUND, AUTO_POTION,
           AUTO_TALISMAN, OPTION_GRPAHICS, RESOLUTION_NUM, FRAME_RATE_TYPE, SHADOW_OPTION, INVITATION,
           VIBRATION, HP_USE, AUTOBATTLE_RANGE, CAMERADIS, AUTOBATTLE_TYPE, EFFECT_OPTION, BATTLE_TYPE,
           VISIBLE_WING, QUEST_MONSTER_FIND, BATTLE_CATCH, HDR, AUTO_QUEST_SCROLL, AUTO_QUEST_PROCESS,
           AUTO_BUFF_ITEM, AUTO_REVENGE, PUSH, NIGHT_PUSH, AUTO_PARTY, ALLOW_CHARACTER_VIEW,
           ALLOW_CHARACTER_NAME, FIND_TARGET_TYPE, SHOW_ULTIMATE_SKILL, LANGUAGE, SLEEP_MODE)

// Players whose skill effects are drawn.
NAMED_ENUM(EffectDrawType, std::int32_t, LOCAL, PARTY, GUILD, ALL)

// The player's settings. This object is the client's first one, and exists until the end. It starts the
// client, and contains the components that control the frame rate.
class GameOption : public Component {
 public:
  // A key of the store: the name of a setting, or any text.
  struct Key {
    Key(E_OptionKeyName option) : text(NameOf(option)) {}
    Key(std::string_view text) : text(text) {}
    Key(const char* text) : text(text) {}
    std::string text;
  };

  static inline Ref<GameOption> instance;

  static void Describe(Kind<GameOption>& kind);
  void OnCreate() override;
  void OnStart() override;

  static void SaveIntKey(const Key& key, int value);
  static void SaveFloatKey(const Key& key, float value);
  static void SaveBoolKey(const Key& key, bool value);
  static int GetPlayerPrefToInt(const Key& key, int otherwise);
  static float GetPlayerPrefToFloat(const Key& key, float otherwise);
  static bool GetPlayerPrefToBool(const Key& key, bool otherwise);
  static Vec2 GetPlayerPrefToVector2(const Key& key, Vec2 otherwise); // (0, 0) counts as missing
  static void SetPlayerPrefToVector2(Vec2 vector, const Key& key);

  // Settings of the build.
  e_Server_Mode servermode = e_Server_Mode::GLOBAL;
  bool isShowFPS = false, isShowScreenLog = false;

  // Resolution: 0 low, 1 middle, 2 high. A new one is applied at the next start.
  static constexpr Vec2 resolution_low{800, 450}, resolution_middle{1280, 720}, resolution_high{1920, 1080};
  int resolution_num = 1;
  Vec2 resolution = resolution_middle;
  Vec2 origin_resolution{0}; // resolution of the device
  Vec2 resolution_Convert{0}; // resolution that was applied last
  void SetResolution(int step);
  void SetScreenResolution();
  bool IsIPhoneX = false; // the screen is more than twice as wide as high

  // Graphics from 0 to 2, with shadows or without.
  int graphicsOption = 2, Shadow_option = 1;
  bool isHDR = true;
  void ChangeGrpahics(int level, bool save);
  void SetShadow(int on);
  void SetHDR(bool on);

  // 0 low, 1 middle, 2 high; 3 adapts to the device.
  int frameRateType = 1;
  void SetFrameRateType(int type);
  void SetFrameModulator(bool enable, int targetFrameRate);
  bool isSleepMode = false; // shows a black screen while nobody touches the device
  void SetSleepMode(bool on);
  Ref<PlayOptimize> playOptimize;

  // How many other players are shown: 0 few, 1 some, 2 all.
  int maxPlayer_step = 1;
  int maxEyesight = 0;
  void SetMaxPlayer(int step);
  EffectDrawType effectDrawType = EffectDrawType::ALL; // in crowded places, less than the player has chosen
  void SetEffectDrawType(EffectDrawType type);
  EffectDrawType GetEffectDrawType() const { return effectDrawType; }
  void RestoreEffectDrawType(); // back to what the player has chosen
  int visibleWing = 2; // 0 none, 1 the player's own, 2 all
  void SetVisibleWing(int whose);
  bool isShowUltimateSkill = false;
  void SetShowUltimateSkill(bool on);

  // Camera settings. Fields of view are in degrees, and their limits depend on the scene. Pitch and yaw of
  // the action camera aren't saved.
  bool isActionCamera = true;
  float cameraFOV = 35, minFOV = 18, maxFOV = 80;
  float camera_angle_x = 43, camera_angle_y = 5;
  float GetCameraFOV() const { return cameraFOV; }
  void SetCameraFOV(float fov);
  void AdjustCameraMaxFov();
  // Converts a zoom of 0 to 100 percent to a field of view, and back.
  float GetChangeCameraFOV(float percent) const { return minFOV + percent / 100 * (maxFOV - minFOV); }
  float GetChangeCameraDis(float fov) const { return (fov - minFOV) / (maxFOV - minFOV) * 100; }

  float bgmVolume = 10, sfxVolume = 50; // 0 to 100
  float GetBGMVolume() const { return bgmVolume * 0.01f; }
  float GetSFXVolume() const { return sfxVolume * 0.01f; }
  void SetVolume(int bgm, int sfx); // a value below 0 leaves that volume unchanged

  // Settings for the actions that the hero does automatically.
  bool autoTalisman = true;
  int autoPotionUse = 60; // the hero drinks a potion if his health is at most this, in percent
  int autobattle_range = 10; // metres
  int autoBattleType = 0, BattleType = 0;
  int findTargetType = 0; // 0 the nearest, 1 the farthest, 2 the weakest, 3 the strongest
  bool questMonsterFind = false, isBattleCatch = false, isAutoRevenge = false, isAutoParty = false;
  bool isAutoQuestScroll = true, isAutoQuestProcess = true, isAutoBuffItem = true;
  bool isPKTargetMode = false; // not saved
  void SetAutoTalisman(bool on) { Keep(E_OptionKeyName::AUTO_TALISMAN, autoTalisman, on); }
  void AutoTalismanSetting(bool on); // also notifies the hero
  void SetUse_HP(int percent) { Keep(E_OptionKeyName::HP_USE, autoPotionUse, percent); }
  void SetAutoBattleRange(int range);
  void SetAutoBattleType(int type);
  void SetBattleType(int type) { Keep(E_OptionKeyName::BATTLE_TYPE, BattleType, type); }
  void SetFindTargetType(int type) { Keep(E_OptionKeyName::FIND_TARGET_TYPE, findTargetType, type); }
  void SetQuestMonsterFind(bool on);
  void SetBattleCatch(bool on) { Keep(E_OptionKeyName::BATTLE_CATCH, isBattleCatch, on); }
  void SetAutoRevenge(bool on) { Keep(E_OptionKeyName::AUTO_REVENGE, isAutoRevenge, on); }
  void SetAutoParty(bool on) { Keep(E_OptionKeyName::AUTO_PARTY, isAutoParty, on); }
  void SetAutoQuestScroll(bool on) { Keep(E_OptionKeyName::AUTO_QUEST_SCROLL, isAutoQuestScroll, on); }
  void SetAutoQuestProcess(bool on) { Keep(E_OptionKeyName::AUTO_QUEST_PROCESS, isAutoQuestProcess, on); }
  void SetAutoBuffItem(bool on) { Keep(E_OptionKeyName::AUTO_BUFF_ITEM, isAutoBuffItem, on); }
  void SetPKTargetMode(bool on) { isPKTargetMode = on; }

  // Settings for vibration, for other players and for push messages.
  bool vibration = true, invitation = true, isAllowCharacterView = true, isAllowCharacterName = true;
  void Setvibration(bool on) { Keep(E_OptionKeyName::VIBRATION, vibration, on); }
  void SetInvitation(bool on) { Keep(E_OptionKeyName::INVITATION, invitation, on); }
  void SetAllowCharacterView(bool on) {
    Keep(E_OptionKeyName::ALLOW_CHARACTER_VIEW, isAllowCharacterView, on);
  }
  void SetAllowCharacterName(bool on) {
    Keep(E_OptionKeyName::ALLOW_CHARACTER_NAME, isAllowCharacterName, on);
  }
  static void SetPush(bool on) { SaveBoolKey(E_OptionKeyName::PUSH, on); }
  static void SetNightPush(bool on) { SaveBoolKey(E_OptionKeyName::NIGHT_PUSH, on); } // nothing calls this
  static bool GetPush() { return GetPlayerPrefToBool(E_OptionKeyName::PUSH, true); }
  static bool GetNightPush() { return GetPlayerPrefToBool(E_OptionKeyName::NIGHT_PUSH, true); }

  // Settings of the patch server for this build. They aren't saved.
  bool isShowCoupon = true, isShowP2EUI = false, inReview = true, inKwStage = false;
  GameSetting::CONNECT_SERVER_ID savedConnectServerID{};
  void SetPatchConfig(const nlohmann::json& config);

  // The language of all texts. The names of tables with texts end with a nation code.
  static inline e_Game_language appliedLanguage = e_Game_language::KOREA;
  static std::string GetNationCode(e_Game_language language);
  static std::string GetNationCode() { return GetNationCode(appliedLanguage); }
  static std::string GetConfigedNationCode();
  static e_Game_language GetLanguage(std::string_view nationCode);
  static e_Game_language GetSystemLanguage();
  static bool IsSystemLanguageExistInSelectLanguage(e_Game_language language);
  // Returns the language that is used until the player chooses one.
  static e_Game_language GetDefaultAppliedLanguage();
  static void SetAppliedLanguage();
  // Loads the texts again and returns to the sign-in.
  static void ChangeLanguage(e_Game_language language);
  static void ChangeLanguage(std::string_view nationCode);
  static void ResetLanguage();
  static void SetSdkLanguage(std::string_view /*nationCode*/ = {}) {} // does nothing: there is no SDK to tell
  // Returns the currency sign for prices in real money.
  static std::string GetNationCashCode();
  // Returns a text that is needed before the tables are loaded.
  static std::string GetDownloadLocalize(std::string_view id);

  // Overlays for developers. While the log is hidden, new lines are dropped.
  void SetShowFPS(bool visible);
  void SetScreenLog(bool visible);
  void AddScreenLog(const std::string& line);
  void AddScreenLog(const std::string& key, const std::string& line);
  void RemoveScreenLog(const std::string& key);
  void ClearScreenLog();

  // Shows a message before there are windows.
  void SetVisibleMessageBox(bool visible);
  void ShowMessageBox(std::string_view title, std::string_view content, bool quitApplicationOnOkButton);

  // The phone's native code calls these by name.
  void BatteryState(const std::string& text);
  void BatteryStateIso(float level);
  void onRequestPermissionsResult(const std::string& result);
  void PermissionCheckInfo();
  void PaymentResult(const std::string& text);
  void IPhoneXCheck();
  void GotoNextScene();

 private:
  template <class T>
  static void Keep(E_OptionKeyName key, T& field, std::type_identity_t<T> value) {
    field = value;
    if constexpr (std::is_same_v<T, bool>) {
      SaveBoolKey(key, value);
    } else if constexpr (std::is_same_v<T, float>) {
      SaveFloatKey(key, value);
    } else {
      SaveIntKey(key, static_cast<int>(value));
    }
  }

  void Restore();
  void SetEyesight();
  Ref<ScreenLog> ShownLog() const;
  Routine ChangeQualityLevel(int level);
  Routine LoadPatchConfig();
  Routine ApplyOption();
};

namespace CommonMethod {

inline constinit Hook<void()> UpdatePlayersWing;

} // namespace CommonMethod

inline constinit Hook<void()> ApplyPostProcessing; // applies the graphics settings
// The step of the start-up that asks the device for permissions.
inline constinit Hook<void(const std::string& result)> HandlePermissions;
inline constinit Hook<void()> ShowPermissions;
