#pragma once
#include "features/events/event_data.h"
#include "ui/popups/common_popup.h"
#include "ui/widgets/countdown.h"

class EventPanel;
class ScrollView;
class UI_EventBoard_Depth0;
class UI_InvenTap;

// The event board. It lists the running events in two tabs on the left, and shows the chosen one on the
// right.
class UI_EventBoard : public CommonPopup {
 public:
  static inline Ref<UI_EventBoard> instance;

  static void Describe(Kind<UI_EventBoard>& kind);
  void OnCreate() override;
  void OnFrame() override;

  void Refresh(); // call this when the events have changed
  void Select(std::uint32_t eventID);
  void SetEventTab(int tab);
  void OnClickClose() { CloseOwn(byCloseEvent); }

 private:
  void RegisterEventObject() override;
  void EventBoardOpen(EventParam& opener);
  void CloseEvent();
  void ShowPicture(const std::string& name);
  void ShowPanel(const EventInfo& event);
  void ShowChosen();

  Ref<UI_InvenTap> tabs;
  Ref<ScrollView> list;
  Ref<SceneObject> grid, board, empty;
  Ref<Sprite> picture; // behind the panel
  RowPool<UI_EventBoard_Depth0> listItemDepth;
  Ref<EventPanel> panel;
  std::uint32_t shownEvent = 0; // event that the panel shows
  eEventTab eventTab = eEventTab::TAB_EVENT;
  std::uint32_t selected = 0;
  Deadlines changes; // ends of the listed events, and midnight, which may begin others
  bool isEventBoard = false; // true while the board is open
  // The notices at the start of the game wait for the server's events. True once these notices have
  // continued.
  bool firstUpdate = false;
};

// An event in the board's list.
class UI_EventBoard_Depth0 : public Component {
 public:
  static void Describe(Kind<UI_EventBoard_Depth0>& kind);
  void initUI(const EventInfo& event, bool isSelected);
  void OnClick();

 private:
  std::uint32_t eventID = 0;
  Ref<Label> textLabel;
  Ref<SceneObject> onSprite, dirtySprite;
};
