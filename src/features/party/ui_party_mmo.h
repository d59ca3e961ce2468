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

// The class that the player wants for one of the three places.
struct PartyInfo_Request {
  PARTY_REQUEST_CLASS job = PARTY_REQUEST_CLASS::NONE;
  std::uint32_t table_id = 0; // the class; 0 for any
};

// The box below the hero's frame, with tabs for the party, quests, ranks and the scan.
class UI_Party_mmo : public Component {
 public:
  static inline Ref<UI_Party_mmo> instance;

  static void Describe(Kind<UI_Party_mmo>& kind);
  void OnCreate() override;
  void Enable_SceneChange();
  // Call this before the player leaves a scene. It closes questions that can't be answered from the next
  // scene.
  static void LeaveScene();

  // The tabs (party_tabs.cpp).
  static void ShowQuests();
  static void FoldAway(bool toOther); // hides the box and its button for another panel, or shows both again
  void DisplayTabGroup(TAB_TYPE tab);
  void OnClickBtn_Party();
  void OnClickBtn_Quest();
  void OnClickBtn_Rank();
  void OnClickedOpen(); // shows the box, or hides it if it is in view
  void OnClickedClose(); // shows the box
  void OnClickBtn_ScanResult();
  void OnClickBtn_ScanSetting();

  // The party's members (party_members.cpp).
  // Call this when the party ends and when the scene changes. Clears the classes that the player wants and
  // the count of destroyed seal stones, and closes the board of parties.
  void ForgetPartners();
  void ChangeButton_PartyList();

  // Looking for partners, and invitations (party_forming.cpp).
  void OnClickBtn_RequestParty();
  void OnClickBtn_RequestAddParty();
  void AutoRequestParty();
  void OnChoiceClassMember(int slot);
  bool PartyRequest_Dirty() const; // returns true if the player wants certain classes
  void OnRequest_PartyList();
  void OnClicked_PartyMake();
  void MemberToJoinHost(std::uint32_t objectID);
  void MemberToJoinHost(const std::string& nickName, std::uint32_t partyKey);
  void OnClickAgreePartyJoin() { ReplyPartyJoin(true); }
  void OnClickCancelPartyJoin() { ReplyPartyJoin(false); }
  void ForgetInvitation(); // closes the question without an answer
  static void PartyJoinSuccess(const std::string& nickName, int reply);
  static std::string GetPlayerNickName(std::uint32_t objectID); // works for every player in the scene

  // Actions of a member (party_actions.cpp). A question remembers the member whom it is about.
  void PartyMenu(int slot);
  void ResetPartyMenu();
  void OnclickPartyCallButton();
  void GoToPartyMember();
  void GoToPartyMember_Called(std::int64_t memberKey);
  void PartyMemberDeportation();
  void HostMandate();
  void OnClicked_Exile();
  void OnClickedLobby(); // leaves the party, and returns from the field to the town
  void BreakawayParty_Me();

  TAB_TYPE eTapCurrent = TAB_TYPE::QUEST;
  bool IsHide = true; // true while the box is in view, so that the button hides it
  bool IsDungeon = false;
  std::array<PartyInfo_Request, Party::places> request_Job;

 private:
  struct Invitation {
    // Key of the invitation, or the inviter's object id if `inServer` is true.
    std::uint32_t partyInviteKey = 0;
    bool inServer = true;
    bool operator==(const Invitation&) const = default;
  };

  SceneObject& TabButton(TAB_TYPE tab) const;
  void ShowTabsOf(E_FIELDSCENE_SUBTYPE field);
  void BeginDungeon();
  void Slide(bool forward);
  void FinishFolding(bool isClose);

  SceneObject& Slot(int index) const;
  void FollowParty(); // call this after each change in the party
  void SettleRequests();
  void SetPartyCommonUI(int index);
  void ShowHealth();
  void VisibleButtonGroup();

  bool MayFillUp() const;
  void OpenInvitation(const std::string& nickName, Invitation from);
  void RemindOfInvitation();
  void ReplyPartyJoin(bool agree);
  static void Reply(const Invitation& invitation, bool agree);

  const PartyMemberInfo* MenuMember() const;
  void ShowPartyMenu();
  void SendDeportation(std::int64_t key);
  void SendMandate(std::int64_t key);
  void OfferWayTo(std::int64_t key, bool isCalled);
  void MoveToPartyMember(std::int64_t key);

  Ref<SceneObject> frame, openButton, partyInfoObject, scanResultInfoObject, invitationBox;
  Ref<SceneObject> dungeonParty; // replaces the tabs in a dungeon
  Ref<Button> autoButton, leaveButton, makeButton, fillButton, lobbyButton;
  std::vector<std::int64_t> shownMembers; // keys of the members on display
  bool hasSearched = false; // whether a search was running at the last update
  std::int64_t menuMember = 0; // key of the member whose menu is open; 0 if none is
  Invitation invitation;
  double invitationEnds = 0; // in RealTime()
};
