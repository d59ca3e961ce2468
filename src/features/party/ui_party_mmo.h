#pragma once
#include <array>
#include <vector>

#include "engine/scene/object.h"
#include "player/social/party.h"

template <class T>
class Kind;
class Button;
enum class E_FIELDSCENE_SUBTYPE : std::int32_t;

enum class TAB_TYPE : std::int32_t { PARTY, QUEST, RANK, SCAN };

enum class PARTY_REQUEST_CLASS : std::int32_t { NONE, JOB1, JOB2, JOB3, JOB4, MAX };

// Whom the player wants in one of the three places.
struct PartyInfo_Request {
  PARTY_REQUEST_CLASS job = PARTY_REQUEST_CLASS::NONE;
  std::uint32_t table_id = 0; // the class; 0 for any
};

// The box below the hero's frame.
class UI_Party_mmo : public Component {
 public:
  static inline Ref<UI_Party_mmo> instance;

  static void Describe(Kind<UI_Party_mmo>& kind);
  void OnCreate() override;
  void Enable_SceneChange();
  // Before the player checks out of a scene: what is open there can't be answered from the next one.
  static void LeaveScene();

  // The tabs (party_tabs.cpp).
  static void ShowQuests();
  static void ShowScan();
  static void FoldAway(bool toOther); // folded away, without its button
  void DisplayTabGroup(TAB_TYPE tab);
  void OnClickBtn_Party();
  void OnClickBtn_Quest();
  void OnClickBtn_Rank();
  void OnClickedOpen(); // or folds it away
  void OnClickedClose(); // brings it into view
  void OnClickBtn_ScanResult();
  void OnClickBtn_ScanSetting();

  // Who is in the party (party_members.cpp).
  void ForgetPartners(); // and what hung on them
  void ChangeButton_PartyList();

  // Looking for partners, and invitations (party_forming.cpp).
  void OnClickBtn_RequestParty();
  void OnClickBtn_RequestAddParty();
  void ReceivedUnlimitMatch(); // nobody has been found for long
  void AutoRequestParty();
  void OnChoiceClassMember(int slot);
  bool PartyRequest_Dirty() const; // some class is wanted
  void OnRequest_PartyList();
  void OnClicked_PartyMake();
  void MemberToJoinHost(std::uint32_t objectID);
  void MemberToJoinHost(const std::string& nickName, std::uint32_t partyKey);
  void OnClickAgreePartyJoin() { ReplyPartyJoin(true); }
  void OnClickCancelPartyJoin() { ReplyPartyJoin(false); }
  static void PartyJoinSuccess(const std::string& nickName, int reply);
  static std::string GetPlayerNickName(std::uint32_t objectID); // of anybody in the scene

  // What a member can do (party_actions.cpp). Questions keep whom they are about.
  void PartyMenu(int slot);
  void ResetPartyMenu();
  void OnclickPartyCallButton();
  void GoToPartyMember();
  void GoToPartyMember_Called(std::int64_t memberKey);
  void PartyMemberDeportation();
  void HostMandate();
  void OnClicked_Exile();
  void OnClickedLobby(); // out of the party, and home from the field
  void BreakawayParty_Me();

  TAB_TYPE eTapCurrent = TAB_TYPE::QUEST;
  bool IsHide = true; // it is in view, and can be folded away
  bool IsDungeon = false;
  std::array<PartyInfo_Request, Party::places> request_Job;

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

  SceneObject& Slot(int index) const;
  void FollowParty(); // after each change in it
  void SettleRequests();
  void SetParty_CommonUI(int index);
  void ShowHealth();
  void Visible_ButtonGroup();

  bool MayFillUp() const;
  void OpenInvitation(const std::string& nickName, Invitation from);
  void ReplyPartyJoin(bool agree);
  static void Reply(const Invitation& invitation, bool agree);

  const PartyMemberInfo* MenuMember() const;
  void ShowPartyMenu();
  void SendDeportation(std::int64_t key);
  void SendMandate(std::int64_t key);
  void OfferWayTo(std::int64_t key);
  void MoveToPartyMember(std::int64_t key);

  Ref<SceneObject> frame, openButton, obj_partyinfo, obj_scanResult_Info, invitationBox;
  Ref<SceneObject> dungeonParty; // takes the place of the tabs there
  Ref<Button> autoButton, leaveButton, makeButton, fillButton, lobbyButton;
  std::vector<std::int64_t> shownMembers; // by their keys
  bool hasSearched = false; // when it was last shown
  double fieldSearchFrom = 0; // a field's party may be filled up again
  std::int64_t menuMember = 0; // whose menu is open
  Invitation invitation;
};
