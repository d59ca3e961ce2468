#pragma once
// Short messages over everything. A new one replaces the one that shows; the back key doesn't reach them.
#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class Label;
class Sprite;
class Tween;

// A text with tweens. Its template binds the end of its fade to CreateEventCloseTooltip.
class FadingTooltip : public CommonPopup {
 public:
  static void Describe(Kind<FadingTooltip>& kind);

  // At once: an event that closed it later could take a new text with it.
  void CreateEventCloseTooltip() { Close(); }

 protected:
  // Plays all its tweens from their beginning.
  void ShowText(std::string_view text);
  // What is told of the field lies in its middle, and on the title's bar while something is open.
  void ShowOfField(std::string_view text);
  void EventOpenTooltip(const EventParam& param) { ShowOfField(TextOf(param)); }

  Ref<Label> label_content;
};

// The game's usual line for refusals and results. Its manual form stays until it is closed.
class UI_Tooltip : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParam& param);
  void EventOpenManual(const EventParam& param);
  bool MakeBody();
  void Place();

  Ref<SceneObject> child;
  float manualBackAlpha = 1;
  float widest = 0; // its text
  float besideText = 0; // how far its band goes on, to the left and right
  Vec3 overWindows{0}; // where it lies on their bar, so that it covers nothing that is to be read there
};

class UI_Tooltip_TwoButton : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_TwoButton>& kind);

  void OnClickTooltipConfirm() { CloseAndRun(data.onConfirmMethod); }
  void OnClickTooltipCancel() { CloseAndRun(data.onCancelMethod); }

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamTooltipTwoBtn& param);

  Ref<Label> label_Accept, label_Cancel;
  EventParamTooltipTwoBtn data;
};

class UI_Tooltip_IconDesc : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_IconDesc>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamTooltipIconDesc& param);

  Ref<Sprite> icon_type;
};

// Who opens it may say how long it fades.
class UI_Tooltip_Purple : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_Purple>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParam& param);

  Ref<Tween> tween_alpha_frame;
  float org_duration = 0;
};

class UI_Tooltip_Hilight : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_Hilight>& kind);

 private:
  void RegisterEventObject() override;
};

// Tells that a boss is about to show up.
class UI_Tooltip_RandomBoss : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_RandomBoss>& kind);

 private:
  void RegisterEventObject() override;
};

// One stat that an item has raised. Its popup calls it; no event does.
class UI_TooltipStatUp : public Component {
 public:
  static void Describe(Kind<UI_TooltipStatUp>& kind);

  void InitTooltip_StatUp(std::string_view name, int value);
  void ResetTween();

 private:
  Ref<Label> lb_name, lb_value;
  Ref<Tween> tweenAlpha;
};
