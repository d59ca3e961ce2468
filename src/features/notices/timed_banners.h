#pragma once
#include "ui/banners/banner.h"

class AlphaTween;
class Button;
class Label;
class ScaleTween;
class Sprite;
struct EventParamAchievement;
struct EventParamGuildWarNotice;
struct EventParamMonsterAdvent;
struct EventParamUnLock;

// A banner that closes automatically after it has been visible for some time. The time starts again if the
// banner is opened again.
class TimedBanner : public Banner {
 public:
  static void Describe(Kind<TimedBanner>& kind);
  void OnFrame() override;

 protected:
  explicit TimedBanner(CommonEvent closing) : closing(closing) {}
  void ShowFor(double seconds);
  void InvokeClosePanel() { Post(closing); }

  // Call this in every frame. Only counts the time while the banner is visible. If it reappears, it stays
  // long enough to be read.
  void CountTime(bool isHidden);

 private:
  void CloseLater();

  CommonEvent closing;
  double secondsLeft = 0;
};

// Headline about the start or end of a guild war, or about a player who was killed in it.
class UI_PanelGuildWarNotice : public TimedBanner {
 public:
  enum class GuildWarNotice : std::int32_t {
    Participation = 2,
    Matching = 4,
    BattleStart = 6,
    BattleEnd = 8,
    MemberKilled = 10,
    MemberKill = 11,
  };

  static void Describe(Kind<UI_PanelGuildWarNotice>& kind);
  UI_PanelGuildWarNotice() : TimedBanner(CommonEvent::CloseGuildWarNotice) {}

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamGuildWarNotice& param);

  Ref<Sprite> frame;
  Ref<Label> label;
};

// Reports a completed mission or achievement. A button leads to the reward.
class UI_PanelAchivement : public TimedBanner {
 public:
  static void Describe(Kind<UI_PanelAchivement>& kind);
  UI_PanelAchivement() : TimedBanner(CommonEvent::CloseAchievement) {}

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamAchievement& param);
  void EventClose();
  void OnClickGo();

  VoidVoidDelegate achievementDelete;
  Ref<Label> label;
  Ref<ScaleTween> growth;
};

// Reports that a monster has appeared. A button takes the hero there.
class UI_PanelMonsterAdvent : public TimedBanner {
 public:
  static void Describe(Kind<UI_PanelMonsterAdvent>& kind);
  UI_PanelMonsterAdvent() : TimedBanner(CommonEvent::CloseMonsterAdvent) {}

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamMonsterAdvent& param);
  void EventClose();
  void OnClickMove();

  VoidVoidDelegate moveDelete;
  Ref<Sprite> icon;
  Ref<Label> title, description;
  Ref<ScaleTween> growth;
  Ref<AlphaTween> fade;
};

// Describes a feature that has just been unlocked. A tap opens it.
class UI_PanelUnLock : public TimedBanner {
 public:
  static void Describe(Kind<UI_PanelUnLock>& kind);
  UI_PanelUnLock() : TimedBanner(CommonEvent::CloseUnLock) {}
  void OnFrame() override;

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamUnLock& param);
  void EventClose();
  void UnlockEventClick();

  double tapsFrom = 0; // RealTime() from which the button accepts taps
  Ref<Button> goButton;
  Ref<Label> headline, description;
  Ref<AlphaTween> fade;
  Ref<SceneObject> slotFX; // null if the layout has none
};
