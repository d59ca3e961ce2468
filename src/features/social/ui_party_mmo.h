#pragma once
#include "engine/scene/object.h"

class UI_SelectPlayerForPKScan;
struct IconInfo;

// Whom the party's panel looks for.
// Not built yet.
class UI_PopupScanSetting : public Component {
 public:
  void ClosePopupScanSetting() { Object().SetActive(false); }
};

// Not built yet.
struct PartyMemberInfo {
  std::uint32_t objectID = 0;
};

struct CrewInfo_Simple {
  std::uint32_t objectID = 0;
  std::string nickName{};
  bool localPlayer = false;
};

// The party's panel.
// Not built yet.
class UI_Party_mmo : public Component {
 public:
  static inline Ref<UI_Party_mmo> instance;

  static void Describe(Kind<UI_Party_mmo>&) {}
  void OnCreate() override { instance = *this; }

  void SearchStop() {}
  void AttackFirstPlayer() {}
  void ScanTargets(bool /*on*/) {}
  void OnClickBtn_ScanResult() {}
  void SetMemberHP(std::uint32_t /*objectID*/, int /*hp*/, int /*maxHp*/) {} // if it lists him
  void Enable_SceneChange() {}
  bool IsParty_LocalPlayer() const { return false; }
  bool IsHost() const { return false; }
  std::vector<CrewInfo_Simple> GetPlayerAll() const { return {}; } // the player first; none without a party
  void GetPartyPosition(std::vector<IconInfo>& /*list*/) const {}

  // Not built yet.
  void Set_InputMessage(const std::string& /*text*/) {}

  void SetDungeonUI_PartyHP(std::uint32_t /*objectID*/, int /*hp*/, int /*maxHp*/) {}

  std::vector<PartyMemberInfo> memberInfo;
  Ref<SceneObject> obj_popupscansetting;
  int GetSameJobCount() const { return 0; }
  int GetPartyMemberCount() const { return 0; }
  bool CheckMyParty(std::uint32_t /*objectID*/, const std::string& /*nickName*/) const { return false; }
  Ref<UI_SelectPlayerForPKScan> ui_SelectPlayerForPKScan;
};
