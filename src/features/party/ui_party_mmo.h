#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
class UI_SelectPlayerForPKScan;
enum class E_FIELDSCENE_SUBTYPE : std::int32_t;
struct IconInfo;

// Not built yet.
struct PartyMemberInfo {
  std::uint32_t objectID = 0;
  std::int32_t charType = 0, level = 0;
  std::string nickName{};
  bool host = false, offline = false;
};

struct CrewInfo_Simple {
  std::uint32_t objectID = 0;
  std::string nickName{};
  bool localPlayer = false;
};

enum class TAB_TYPE : std::int32_t { PARTY, QUEST, RANK, SCAN };

// The party's panel.
class UI_Party_mmo : public Component {
 public:
  static inline Ref<UI_Party_mmo> instance;

  static void Describe(Kind<UI_Party_mmo>& kind);
  void OnCreate() override;
  void Enable_SceneChange();

  // The tabs (party_tabs.cpp).
  void DisplayTabGroup(TAB_TYPE tab);
  void OnClickBtn_Party();
  void OnClickBtn_Quest();
  void OnClickBtn_Rank();
  void OnChangeQuestTab();
  void OnClickedOpen(); // or folds it away
  void OnClickedClose(); // brings it into view
  void VisieblUI(bool visible); // of what stands in its place

  // The hero's scan.
  void OnClickBtn_ScanResult();
  void OnClickBtn_ScanSetting();
  void ScanTargets(bool updateScanResult);
  void AttackFirstPlayer();

  // The player himself counts too.
  bool CheckMyParty(std::uint32_t objectID, const std::string& nickName) const;

  // The party itself: Not built yet.
  void SearchStop() {}
  void SetMemberHP(std::uint32_t /*objectID*/, int /*hp*/, int /*maxHp*/) {} // if it lists him
  bool IsParty_LocalPlayer() const { return false; }
  bool IsHost() const { return false; }
  std::vector<CrewInfo_Simple> GetPlayerAll() const { return {}; } // the player first; none without a party
  void GetPartyPosition(std::vector<IconInfo>& /*list*/) const {}

  // Not built yet.
  void Set_InputMessage(const std::string& /*text*/) {}

  void SetDungeonUI_PartyHP(std::uint32_t /*objectID*/, int /*hp*/, int /*maxHp*/) {}

  TAB_TYPE eTapCurrent = TAB_TYPE::QUEST;
  bool IsHide = true; // it is in view, and can be folded away
  bool IsDungeon = false;
  std::vector<PartyMemberInfo> memberInfo;
  Ref<SceneObject> obj_popupscansetting;
  int GetSameJobCount() const { return 0; }
  int GetPartyMemberCount() const { return 0; }
  Ref<UI_SelectPlayerForPKScan> ui_SelectPlayerForPKScan;

 private:
  SceneObject& TabButton(TAB_TYPE tab) const;
  void ShowTabsOf(E_FIELDSCENE_SUBTYPE field);
  void Slide(bool forward);
  void _PartyInfo(bool isClose);

  Ref<SceneObject> frame, openButton, obj_partyinfo, obj_scanResult_Info;
};
