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
