#pragma once
#include "engine/scene/component.h"

// The buttons that lead to windows.
// Not built yet.
class UI_Shortcut_MMO : public Component {
 public:
  static inline Ref<UI_Shortcut_MMO> instance;

  void Enable_SceneChange() {}
  void OnClickPvpNotice() {}
  void SetParticipation(bool /*leadsGuild*/) {}
  bool GetUp_Equipment() const { return false; } // it marks a better piece already
  void SetInvenSize(int /*percent*/) {}
  void SetDirty_Gagha(bool /*visible*/) {}

  // Not built yet.
  void OnClickWorldMap() {}
  void OnClickSingleLobby() {}
  void ResetNavController() {}
  void OnClickProminenceHell_Direct(int /*index*/) {}
  void ShowPopupStoreIcon() {}
  void ShowShopEventNotice(bool /*visible*/) {}
  void ShopEventIconSetting(const std::string& /*icon*/) {}
  void ShopEventTimeSetting(int /*seconds*/) {}
  void RestoreItemActiveButton(bool /*visible*/) {}
  void OnClickTutorialMap() {}
  void OnClickSpecialMapLeave() {}
  void Disconnect_WorldMap() {}
  bool OnClick_Exception() { return false; }
  void SetWealthUIValue() {}
  void ShowCNRankIcon() {}
  void ShowLevelRewardNoticeIcon(int /*level*/) {}
  void SetDirty_GuildAttendance(bool /*visible*/) {}
};
