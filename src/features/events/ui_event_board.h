#pragma once
#include "features/events/event_data.h"
#include "ui/popups/common_popup.h"

class EventPanel;
class UI_EventBoard_Depth0;
class UI_InvenTap;

// The events that run just now: two tabs of them on the left, and the chosen one on the right.
class UI_EventBoard : public CommonPopup {
 public:
  static inline Ref<UI_EventBoard> instance;

  static void Describe(Kind<UI_EventBoard>& kind);
  void OnCreate() override;

  void Refresh(); // what it shows has changed
  void Select(std::uint32_t eventID);
  void SetEventTab(int tab);
  void OnClickClose() { CloseOwn(byCloseEvent); }

 private:
  void RegisterEventObject() override;
  void EventBoardOpen(EventParam& opener);
  void CloseEvent();
  void ShowPicture(const std::string& name);
  void ShowPanel(const EventInfo& event);

  Ref<UI_InvenTap> tabs;
  Ref<SceneObject> grid, board, empty;
  Ref<Sprite> picture; // behind the panel
  RowPool<UI_EventBoard_Depth0> listItemDepth;
  Ref<EventPanel> panel;
  std::uint32_t shownEvent = 0; // to which the panel belongs
  eEventTab eventTab = eEventTab::TAB_BENEFIT;
  std::uint32_t selected = 0;
  bool isEventBoard = false; // it shows
  bool firstUpdate = false; // the server's events have moved the notices of the start on
};

// An event in the board's list.
class UI_EventBoard_Depth0 : public Component {
 public:
  static void Describe(Kind<UI_EventBoard_Depth0>& kind);
  void initUI(const EventInfo& event, bool isSelected);
  void OnClick();

 private:
  std::uint32_t eventID = 0;
  Ref<Label> lbl_text;
  Ref<SceneObject> spt_on, spt_dirty;
};
