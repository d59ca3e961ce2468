#pragma once
#include <functional>
#include <string>

#include "engine/scene/component.h"

template <class T>
class Kind;

enum class UI_LOBBY_TYPE : std::int32_t { PRIVATE, GUILD, MMO };

// The root of the windows that every scene shares.
class UI_Common : public Component {
 public:
  static inline Ref<UI_Common> instance;

  static void Describe(Kind<UI_Common>&) {}
  void OnCreate() override { instance = *this; }

  // Closes all common popups in the next frame.
  void AllClosePopUp();

  // Stands in for a widget that a window lacks.
  template <class T>
  Ref<T> GetExceptionNGUI() const {
    return {};
  }

  bool IsOpenedCaptcha() const { return false; }
  void OpenCaptcha(std::function<void()> /*onSuccess*/, const std::string& /*key*/) {}

  UI_LOBBY_TYPE curLobbyType = UI_LOBBY_TYPE::PRIVATE;
};
