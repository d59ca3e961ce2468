#pragma once
#include <array>
#include <deque>
#include <string>

#include "ui/banners/banner.h"

class AlphaTween;
class Label;
class Panel;
class PositionTween;

// Put this on a panel of the HUD that lies where notices appear. While it is shown, they come as tooltips.
class CoversNotices : public Component {
 public:
  static void Describe(Kind<CoversNotices>&) {}
  void OnEnable() override { last = *this; }
  static bool IsShown() { return last && last->Object().Shown(); }

 private:
  static inline Ref<CoversNotices> last;
};

// Shows up to five short lines at once, each for five seconds, with the newest in the first slot.
class UI_Panel_SystemNotice : public CommonPopup {
 public:
  static void Describe(Kind<UI_Panel_SystemNotice>&) {}
  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  struct Notice {
    float remained_time = 0;
    Ref<Label> label;
    Ref<AlphaTween> alpha;
    Ref<PositionTween> position;
  };

  void RegisterEventObject() override;
  void EventOpen(const EventParam& param);
  void Remove(std::deque<Notice>::iterator shown);

  std::array<Vec3, 5> pos{}; // positions of the slots
  std::deque<Notice> notices; // lines that are shown, the newest first
  std::deque<Notice> noticeQueue; // unused lines
};

// Scrolls texts across its strip, one after the other. If a window hides a text before its end was seen, the
// text starts again.
// Waiting texts are kept when the ticker closes.
class Ticker : public Banner {
 public:
  static void Describe(Kind<Ticker>& kind);
  void OnFrame() override;
  void DropAll();

 protected:
  void Register(CommonEvent openKey, CommonEvent closeKey);
  virtual void RunDry() { Post(closing); }

 private:
  void EventOpen(const EventParam& param);
  void UpdateNotice();
  void TweenEnd() { UpdateNotice(); }

  CommonEvent closing{};
  std::deque<std::string> noticeQueue;
  Ref<PositionTween> scroll;
  Ref<Panel> strip;
  Ref<Label> label;
};

// The ticker for notices, on the part of the HUD that nothing else uses.
class UI_PanelNotice : public Ticker {
 public:
  static void Describe(Kind<UI_PanelNotice>& kind);

 private:
  void RegisterEventObject() override { Register(CommonEvent::OpenNotice, CommonEvent::CloseNotice); }
};

class UI_PanelCenterNotice : public Ticker {
 public:
  static void Describe(Kind<UI_PanelCenterNotice>& kind);

 private:
  void RegisterEventObject() override {
    Register(CommonEvent::OpenCenterNotice, CommonEvent::CloseCenterNotice);
  }
  void RunDry() override { Close(); }
};

class UI_PanelLeftNotice : public Ticker {
 public:
  static void Describe(Kind<UI_PanelLeftNotice>& kind);

 private:
  void RegisterEventObject() override { Register(CommonEvent::OpenLeftNotice, CommonEvent::CloseLeftNotice); }
};

// Covers the screen while the client is busy. One event closes it, however often it was opened.
class UI_PanelLoading : public CommonPopup {
 public:
  static void Describe(Kind<UI_PanelLoading>&) {}

 private:
  void RegisterEventObject() override;
};

// Turning ring that shows that the server hasn't answered the player's last request yet. He can go on
// meanwhile.
class WaitingSign : public Component {
 public:
  static void Describe(Kind<WaitingSign>& kind);
  void OnFrame() override;

 private:
  Ref<SceneObject> ring;
};
