#pragma once
#include <optional>
#include <vector>

#include "engine/scene/object.h"
#include "protocol/social/party.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

template <class T>
class Kind;
class DimButton;
class Label;
class ScrollView;
class Sprite;

// A place in a party on the board.
class UI_PartyList_Slot_Big : public Component {
 public:
  static void Describe(Kind<UI_PartyList_Slot_Big>& kind);
  void InitUI(const CSPACKET_PARTY_BOARD_MEMBERINFO& member, bool host);

 private:
  Ref<Sprite> faceSprite;
  Ref<SceneObject> plusSprite, hostSprite;
  Ref<Label> levelLabel, nicknameLabel;
};

// A party on the board. A tap asks to join it.
class UI_PartyList_Frame : public Component {
 public:
  static void Describe(Kind<UI_PartyList_Frame>& kind);
  void InitUI(const CSPACKET_PARTY_BOARDINFO& record);
  void OnClicked_Join();

 private:
  Ref<Label> titleLabel, regionLabel;
  CSPACKET_PARTY_BOARDINFO partyInfo;
};

// The board of parties that others may join. If the player's own party is on it, closing only hides the
// board, so that it still receives changes of that entry.
class UI_PartyList : public Component {
 public:
  static void Describe(Kind<UI_PartyList>& kind);
  void OnCreate() override;

  void SetVisible(bool visible);
  void Received_PartyList(const Receive_Party_Board_List& list);
  void Received_PartyInsert(const CSPACKET_PARTY_BOARDINFO& record);
  // Call when the members of a listed party have changed.
  void Received_PartySubscribe(const CSPACKET_PARTY_BOARDINFO& record);
  void Received_PartyDelete(std::uint64_t boardID);
  // Sends one request at a time; the answer shows the board, unless the player has closed it meanwhile.
  void RequestList();

  void OnRequest_Refresh() { RequestList(); }
  void OnRequest_Delete();
  void OnClicked_Close() { backEntry.Close(); }

  std::optional<std::uint64_t> myBoardID; // entry that names the player

 private:
  void Close();
  void ShowEntries();

  Ref<DimButton> refresh, remove;
  Ref<SceneObject> grid;
  Ref<ScrollView> scroll;
  std::vector<CSPACKET_PARTY_BOARDINFO> entries;
  RowPool<UI_PartyList_Frame> frames;
  bool isWanted = false;
  double mayRefreshAt = 0; // when the player may request the list again, by RealTime()
  BackEntry backEntry;
};
