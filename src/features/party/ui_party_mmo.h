#pragma once
#include <array>
#include <vector>

#include "engine/scene/object.h"
#include "features/party/party_records.h"

template <class T>
class Kind;
class Button;
class UI_SelectPlayerForPKScan;
enum class E_FIELDSCENE_SUBTYPE : std::int32_t;
enum class ePARTYLEAVE_TYPE : std::uint8_t;
struct CSPACKET_PARTYMEMBERINFO;
struct IconInfo;
struct Receive_Party_Member_CheckIN;
struct Receive_Party_Member_CheckOUT;
struct Receive_Party_Member_HP_Changed;
struct Receive_Party_MemberEnter;
struct Receive_PartyInfo;
struct Receive_PartyMemberInfo;

enum class TAB_TYPE : std::int32_t { PARTY, QUEST, RANK, SCAN };

// The box below the hero's frame. It also keeps who is in the player's party, which each scene begins
// without: the server tells it anew.
class UI_Party_mmo : public Component {
 public:
  static constexpr int PersonnelMAX = 3, PartyMAX = 4;

  static inline Ref<UI_Party_mmo> instance;

  static void Describe(Kind<UI_Party_mmo>& kind);
  void OnCreate() override;
  void Enable_SceneChange();
  // Before the player checks out of a scene: what is open there can't be answered from the next one.
  static void LeaveScene();

  // The tabs (party_tabs.cpp).
  void DisplayTabGroup(TAB_TYPE tab);
  void OnClickBtn_Party();
  void OnClickBtn_Quest();
  void OnClickBtn_Rank();
  void OnChangeQuestTab();
  void OnClickedOpen(); // or folds it away
  void OnClickedClose(); // brings it into view
  void VisieblUI(bool visible); // of what stands in its place
  void OnClickBtn_ScanResult();
  void OnClickBtn_ScanSetting();
  void ScanTargets(bool updateScanResult);
  void AttackFirstPlayer();

  // Who is in the party (party_members.cpp). A key or an id that names nobody gives 0, -1, none or "".
  bool IsParty_LocalPlayer() const { return IsParty; }
  bool IsHost() const;
  bool IsLocalPlayer(std::int64_t key) const;
  bool IsFullMember() const;
  int GetPartyMemberCount() const; // beside the player
  int GetPartyCount() const { return static_cast<int>(memberInfo.size()); } // of the list, empty records too
  int Find_MemberIndex(std::int64_t key) const;
  PartyMemberInfo* Find_MemberInfo(std::int64_t key);
  const PartyMemberInfo* GetPartyMemberInfo(std::uint32_t objectID) const;
  std::int64_t Find_PartyMemberKey(std::uint32_t objectID) const; // the player's own too
  static std::string GetPlayerNickName(std::uint32_t objectID); // of anybody in the scene
  // The player himself counts too.
  bool CheckMyParty(std::uint32_t objectID, std::string_view nickName) const;
  int GetSameJobCount() const; // of the class that most share, one less
  std::vector<CrewInfo_Simple> GetPlayerAll() const; // the player first; who isn't here has no id
  void GetPartyPosition(std::vector<IconInfo>& iconList) const;

  void Add_PartyMember(PartyMemberInfo member);
  void Reset_PartyMember(ePARTYLEAVE_TYPE leaveType, bool isMine);

  // What the server says of it (party_news.cpp).
  void ReceivedPartyInfo(const Receive_PartyInfo& message);
  void ReceivedMemberEnter(const Receive_Party_MemberEnter& message);
  void ReceivedMemberLeave(std::int64_t key, ePARTYLEAVE_TYPE reason);
  void ChangePartyHost(std::int64_t newMasterKey); // 0: it stays
  void ReceivedMemberCheckIN(const Receive_Party_Member_CheckIN& message);
  void ReceivedMemberCheckOUT(const Receive_Party_Member_CheckOUT& message);
  void UpdatePartyMemberInfo(const Receive_PartyMemberInfo& message);
  void Received_MemeberHP(const Receive_Party_Member_HP_Changed& message);
  void SuccessMandate(std::int64_t hostKey);
  void SetMemberHP(std::uint32_t objectID, int hp, int maxHp); // if it lists him
  void SetDungeonUI_PartyHP(std::uint32_t objectID, int hp, int maxHp);
  void InitDungeonContribution(std::int64_t memberKey) const;

  // Looking for partners, and invitations (party_forming.cpp).
  void OnClickBtn_RequestParty();
  void AutoRequestParty();
  void SearchStop();
  void OnChoiceClassMember(int slot);
  bool PartyRequest_Dirty() const; // some class is wanted
  void OnRequest_PartyList();
  void OnClicked_PartyMake();
  void Set_InputMessage(const std::string& text) { str_message = text; }
  void OnEvent_InputSubmit();
  void MemberToJoinHost(std::uint32_t objectID);
  void MemberToJoinHost(const std::string& nickName, std::uint32_t partyKey);
  void OnClickAgreePartyJoin() { ReplyPartyJoin(true); }
  void OnClickCancelPartyJoin() { ReplyPartyJoin(false); }
  static void PartyJoinSuccess(const std::string& nickName, int reply);

  // What a member can do (party_actions.cpp). Questions keep whom they are about.
  void PartyMenu(int slot);
  void ResetPartyMenu();
  void OnclickPartyCallButton();
  void GoToPartyMember();
  void GoToPartyMember_Called(std::int64_t memberKey);
  void PartyMemberDeportation();
  void HostMandate();
  void OnClicked_Exile();
  void BreakawayParty_Me();

  // The buttons and places follow from these.
  void ShowParty();
  void ChangeButton_PartyList();

  TAB_TYPE eTapCurrent = TAB_TYPE::QUEST;
  bool IsHide = true; // it is in view, and can be folded away
  bool IsDungeon = false;
  PARTY_STATE state = PARTY_STATE::NONE;
  PARTY_TYPE partyType = PARTY_TYPE::AUTO;
  PartyInfo partyInfo;
  PartyMemberInfo localPlayerInfo;
  std::vector<PartyMemberInfo> memberInfo; // the first three are the places
  std::array<PartyInfo_Request, PersonnelMAX> request_Job;
  Ref<SceneObject> obj_popupscansetting;
  Ref<UI_SelectPlayerForPKScan> ui_SelectPlayerForPKScan;

 private:
  struct Invitation {
    std::uint32_t partyInviteKey = 0; // or the inviter's object id
    bool inServer = true;
    bool operator==(const Invitation&) const = default;
  };

  SceneObject& TabButton(TAB_TYPE tab) const;
  void ShowTabsOf(E_FIELDSCENE_SUBTYPE field);
  void BeginDungeon();
  void Slide(bool forward);
  void _PartyInfo(bool isClose);

  PARTY_PERSONNEL Personnel() const;
  SceneObject& Slot(int index) const;
  void SetParty_CommonUI(int index);
  void ShowHealth(int index);
  void Visible_ButtonGroup();
  void UpdatePartyBuff() const;
  void SettleParty(); // after who is in it, or leads it, has changed
  void UpdateManualPartyInfo();
  void SetHost(std::int64_t key);

  void Change_PartyMode();
  void StartSearching();
  void StopSearching();
  void OpenInvitation(const std::string& nickName, Invitation from);
  void ReplyPartyJoin(bool agree);
  static void Reply(const Invitation& invitation, bool agree);

  PartyMemberInfo* MenuMember();
  void SendDeportation(std::int64_t key);
  void SendMandate(std::int64_t key);
  void OfferWayTo(std::int64_t key);
  void MoveToPartyMember(std::int64_t key);

  Ref<SceneObject> frame, openButton, obj_partyinfo, obj_scanResult_Info, invitationBox;
  Ref<SceneObject> dungeonParty; // takes the place of the tabs there
  Ref<Button> autoButton, leaveButton, makeButton;
  bool IsParty = false;
  bool bAlreadyPartry = false; // a member has checked in: no more word of who leads
  std::string str_message; // the title for the board
  std::int64_t menuMember = 0; // whose menu is open
  Invitation invitation;
};
