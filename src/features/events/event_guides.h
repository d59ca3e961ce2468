#pragma once
#include "features/events/event_panel.h"

class Label;
class Sprite;
class Widget;
struct TableDataSystemClientCommand;

// Returns the row that says where an event's button leads and what it says. The event's `str_url` contains
// the row's number behind a semicolon. Most events have no button, so this returns null.
const TableDataSystemClientCommand* ButtonCommandOf(const EventInfo& event);
// Opens the shop at a category, or its store of passes.
void OpenStoreAt(int category);

// Panels that only lead to other windows.

// Shows a picture, with a button to the shop or to a window of the main menu if the event has one. The
// event's `str_url` contains the picture's name and, behind a semicolon, the id of the client command that
// says where the button leads.
class UI_EventBoard_ImageOneButton : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_ImageOneButton>& kind);
  void Show(const EventInfo& event) override;
  void OnClickGoto();

 private:
  Ref<Sprite> bgSprite;
  Ref<SceneObject> button;
  Ref<Label> buttonLabel, description;
  bool leadsToShop = false;
  int moveUIId = -1; // a category of the shop, or an entry of the main menu
};

// Shows a web page while the panel is visible.
class UI_EventBoard_URL : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_URL>& kind);
  void Show(const EventInfo& event) override;
  void OnDisable() override;

 private:
  Ref<Widget> area; // area that the page covers
  bool isOpen = false;
};

// Explains how to invite friends, with the link to download the game, and the player's own number.
class UI_EventBoard_ReferralGuide : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_ReferralGuide>& kind);
  void Show(const EventInfo& event) override;
  void OnClickCopyDownLoadLink();
  void OnClickCopyGUID();

 private:
  Ref<Label> titleLabel, descLabel;
  Ref<SceneObject> leftButton, rightButton;
  std::string marketUrl;
};

// Leads to the missions with advertisements.
class UI_EventBoard_ADMissionGuide : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_ADMissionGuide>& kind);
  void Show(const EventInfo& event) override;
  void OnClickGotoADMission();
  void OnClickDailyAds();

 private:
  Ref<Label> titleLabel, descLabel, buttonLabel;
};
