#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "entry/sign_in/entry_login.h"

template <class T>
class Kind;

// Runs the start-up in the title scene.
class EntryManager : public Component {
 public:
  static inline Ref<EntryManager> instance;

  static void Describe(Kind<EntryManager>&) {}
  void OnCreate() override { instance = *this; }

  static std::string GetLocalize(std::string_view /*key*/) { return {}; } // Not built yet.
  // Connects to the sign-in server.
  static void TCP_Net_Setting();
  void SendClientVersionCheck(std::int32_t major, std::int32_t minor, std::int32_t build,
                              std::int32_t revision);
  void OnCheckClientVersion(const Receive_Client_Version_Check& /*answer*/) {}
  void TcpServerReady() {
    if (const auto login = LoginStep()) login->TCP_SERVER_READY();
  }
  void onRequestPermissionsResult(const std::string& result) {
    if (entry_component) entry_component->onRequestPermissionsResult(result);
  }
  // None while another step runs.
  EntryLoginBase* LoginStep() const { return dynamic_cast<EntryLoginBase*>(entry_component.get()); }
  void WaitServerLogin(const Receive_Waitqueue_info& /*info*/) {}
  void LoginSuccess();
  void SetFirstPushSetting(std::uint8_t /*agreement*/) {}
  void SetPushSetting(std::uint8_t /*agreement*/) {}

  std::unique_ptr<EntryComponentBase> entry_component; // the current step
};
