#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/helpers/hook.h"
#include "engine/host/host.h"

template <class T>
class Kind;
struct CSPACKET_HEROINFO;
struct CSPACKET_LOBBY_HEROINFO;

// The connection to the SDK of the publisher's channel: sign-in, reports about the hero, and payment. It
// outlives the scenes.
class QuickSDKEventHandler : public ChannelListener {
 public:
  static inline Ref<QuickSDKEventHandler> instance;

  static void Describe(Kind<QuickSDKEventHandler>&) {}
  void OnCreate() override;

  void Init();
  void LogIn();
  void LogOut();

  void SetGameRoleInfo(std::uint64_t roleID);
  void SetGameRoleInfo(const std::string& serverID, const std::string& serverName);
  void CreateRole(const std::string& nickname);
  // Reports the hero, once after each character select.
  void EnterGame(const CSPACKET_LOBBY_HEROINFO& heroInfo);
  void EnterGame(const CSPACKET_HEROINFO& heroInfo);
  void UpdateRole(std::int32_t nextLevel);
  // Starts a payment. The player only receives the product when the game server confirms it.
  void BuyProduct(const std::string& orderID, const std::string& productID, const std::string& name,
                  int price);

  // Returns the account that the player has chosen in the channel's own window, for the next sign-in.
  const std::optional<ChannelUser>& GetSwitchAccountUserInfo() const { return switchAccountUserInfo; }
  void ResetSwitchAccountUserInfo() { switchAccountUserInfo.reset(); }

  void OnInitSuccess(int channelType) override;
  void OnInitFailed(const std::string& message) override;
  void OnLoginSuccess(const ChannelUser& user) override;
  void OnLoginFailed(const std::string& message) override;
  void OnSwitchAccountSuccess(const ChannelUser& user) override;
  void OnLogoutSuccess() override;
  void OnSucceed(const std::string& information) override;
  void OnFailed(const std::string& message) override;
  void OnPaySuccess(const ChannelPayment& payment) override;
  void OnPayFailed(const ChannelPayment& payment) override;
  void OnPayCancel(const ChannelPayment& payment) override;
  void OnExitSuccess() override;

  bool enterGame = false; // the hero has been reported to the publisher's channel
  std::string GoodsName; // product of the last payment

 private:
  void EnterGame(const std::string& nickname, std::int32_t level, const std::string& guild);
  void Report(RoleReport report);

  ChannelRole gameRoleInfo;
  std::optional<ChannelUser> switchAccountUserInfo;
};

// The results of a payment, for the shop.
inline constinit Hook<void(const ChannelPayment& payment)> HandlePaid;
inline constinit Hook<void(const ChannelPayment& payment, const std::string& result)> HandleUnpaid;
