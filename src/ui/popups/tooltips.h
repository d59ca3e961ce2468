#pragma once
// Short messages over everything else. A new one replaces the one that is shown. The back key doesn't close
// them.
#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class Label;
class Sprite;
class Tween;

// A text that fades out. Its template calls CreateEventCloseTooltip at the end.
class FadingTooltip : public CommonPopup {
 public:
  static void Describe(Kind<FadingTooltip>& kind);

  // Closes at once. An event would arrive later, and could close the next text.
  void CreateEventCloseTooltip() { Close(); }

 protected:
  // Shows the text and plays all tweens from the beginning.
  void ShowText(std::string_view text);
  // Shows a message about the field at this tooltip's place. While a window is open, shows it as a usual
  // tooltip.
  void ShowOfField(std::string_view text);
  void EventOpenTooltip(const EventParam& param) { ShowOfField(TextOf(param)); }

  Ref<Label> contentLabel;
};

// The tooltip for most refusals and results. If it is opened with OpenToolTip_Manual, it stays until an event
// closes it.
class UI_Tooltip : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip>& kind);
  void OnFrame() override;

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParam& param);
  void EventOpenManual(const EventParam& param);
  bool MakeBody();
  void Place();

  Ref<SceneObject> child;
  bool isOverWindow = false;
  float manualBackAlpha = 1;
  float widest = 0; // greatest width of the text
  float besideText = 0; // how far the background extends on each side of the text
  Vec3 overWindows{0}; // position while a window is open: on the window's top bar, where it covers no text
};

class UI_Tooltip_TwoButton : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_TwoButton>& kind);

  void OnClickTooltipConfirm() { CloseAndRun(data.onConfirmMethod); }
  void OnClickTooltipCancel() { CloseAndRun(data.onCancelMethod); }

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamTooltipTwoBtn& param);
  void EventClose(const EventParam& named);

  Ref<Label> acceptLabel, cancelLabel;
  EventParamTooltipTwoBtn data;
};

class UI_Tooltip_IconDesc : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_IconDesc>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamTooltipIconDesc& param);

  Ref<Sprite> icon;
};

// The caller may choose how long the tooltip fades.
class UI_Tooltip_Purple : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_Purple>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParam& param);

  Ref<Tween> frameFade;
  float originalDuration = 0;
};

class UI_Tooltip_Hilight : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_Hilight>& kind);

 private:
  void RegisterEventObject() override;
};

// Announces that a boss is about to appear.
class UI_Tooltip_RandomBoss : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_RandomBoss>& kind);

 private:
  void RegisterEventObject() override;
};

// Shows one stat that an item has raised. The popup around it fills it; no event does.
class UI_TooltipStatUp : public Component {
 public:
  static void Describe(Kind<UI_TooltipStatUp>& kind);

  void InitTooltip_StatUp(std::string_view name, std::string_view value);
  void ResetTween();

 private:
  Ref<Label> lb_name, lb_value;
  Ref<Tween> tweenAlpha;
};
