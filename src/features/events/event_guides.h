#pragma once
#include "features/events/event_panel.h"

class Label;
class Sprite;
class Widget;
struct TableDataSystemClientCommand;

// Where an event's button leads and what it says, which its address names behind a semicolon. Mostly none.
const TableDataSystemClientCommand* ButtonCommandOf(const EventInfo& event);
// On a category of the shop, or on its store of passes.
void OpenStoreAt(int category);

// Panels that only lead elsewhere.

// A picture, with a button to the shop or to a window of the main menu if the event has one. Its address is
// the picture's name, and behind a semicolon the number of the command that says where the button leads.
class UI_EventBoard_ImageOneButton : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_ImageOneButton>& kind);
  void Show(const EventInfo& event) override;
  void OnClickGoto();

 private:
  Ref<Sprite> spt_bg;
  Ref<SceneObject> button;
  Ref<Label> btn_text;
  bool leadsToShop = false;
  int moveUIId = -1; // a category of the shop, or an entry of the main menu
};

// A page of the web, for as long as the panel is seen.
class UI_EventBoard_URL : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_URL>& kind);
  void Show(const EventInfo& event) override;
  void OnDisable() override;

 private:
  Ref<Widget> area; // that it covers
  bool isOpen = false;
};

// How to invite friends: the link to download the game, and one's own number.
class UI_EventBoard_ReferralGuide : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_ReferralGuide>& kind);
  void Show(const EventInfo& event) override;
  void OnClickCopyDownLoadLink();
  void OnClickCopyGUID();

 private:
  Ref<Label> lbl_title, lbl_desc;
  Ref<SceneObject> btn_left;
  std::string market_url;
};

// The way to the missions of advertisements.
class UI_EventBoard_ADMissionGuide : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_ADMissionGuide>& kind);
  void Show(const EventInfo& event) override;
  void OnClickGotoADMission();
  void OnClickDailyAds();

 private:
  Ref<Label> lbl_title, lbl_desc, btn_text;
};
