#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/game_setting.h"
#include "engine/component.h"
#include "protocol/server_mode.h"

template <class T>
class Kind;

// The player's settings.
class GameOption : public Component {
 public:
  static inline Ref<GameOption> instance;

  static void Describe(Kind<GameOption>& kind);
  void OnCreate() override { instance = *this; }

  e_Server_Mode servermode = e_Server_Mode::GLOBAL;
  bool vibration = true;

  // How the world is seen. Fields of view are in degrees, their bounds depend on the scene; pitch and yaw of
  // the action camera last for the run.
  int Grpahics_option = 2; // 0 to 2
  bool isHDR = true;
  bool isActionCamera = true;
  float cameraFOV = 35, minFOV = 18, maxFOV = 80;
  float camera_angle_x = 43, camera_angle_y = 5;
  float GetCameraFOV() const { return cameraFOV; }
  void SetCameraFOV(float fov);
  void AdjustCameraMaxFov();
  // A zoom of 0 to 100 percent as a field of view, and the other way round.
  float GetChangeCameraFOV(float percent) const { return minFOV + percent / 100 * (maxFOV - minFOV); }
  float GetChangeCameraDis(float fov) const { return (fov - minFOV) / (maxFOV - minFOV) * 100; }

  float bgmVolume = 10, sfxVolume = 50; // 0 to 100
  float GetBGMVolume() const { return bgmVolume * 0.01f; }
  float GetSFXVolume() const { return sfxVolume * 0.01f; }

  // The language of all texts. Nation codes end the names of the tables that depend on it.
  static inline e_Game_language appliedLanguage = e_Game_language::KOREA;
  static std::string GetNationCode(e_Game_language language);
  static std::string GetNationCode() { return GetNationCode(appliedLanguage); }
  static std::string GetConfigedNationCode();
  static e_Game_language GetLanguage(std::string_view nationCode);
  static e_Game_language GetSystemLanguage();
  static bool IsSystemLanguageExistInSelectLanguage(e_Game_language language);
  // What applies when the player never chose one.
  static e_Game_language GetDefaultAppliedLanguage();
  static void SetAppliedLanguage();
  // Loads the texts anew and goes back to the sign-in.
  static void ChangeLanguage(e_Game_language language);
  static void ChangeLanguage(std::string_view nationCode);
  static void ResetLanguage();
  static void SetSdkLanguage(std::string_view /*nationCode*/ = {}) {}
  // The sign before prices in real money.
  static std::string GetNationCashCode();
  // A text for the time before the tables are there.
  static std::string GetDownloadLocalize(std::string_view id);
};
