#pragma once
#include "ui/banners/banner.h"

class AlphaTween;
class Label;
class ScaleTween;
class Sprite;
struct EventParamAchievement;
struct EventParamGuildWarNotice;
struct EventParamMonsterAdvent;
struct EventParamUnLock;

// A banner that closes itself, when it has been seen for so long; the latest opening decides when.
class TimedBanner : public Banner {
 public:
  static void Describe(Kind<TimedBanner>& kind);
  void OnFrame() override;

 protected:
  explicit TimedBanner(CommonEvent closing) : closing(closing) {}
  void ShowFor(double seconds);
  void InvokeClosePanel() { Post(closing); }

  // To be asked in every frame: only what is seen of it counts, and whoever comes back has time to read.
  void CountTime(bool isHidden);

 private:
  void CloseLater();

  CommonEvent closing;
  double secondsLeft = 0;
};

// A headline on how the guild's war stands, or on who has fallen in it.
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

// Tells of a mission or achievement that is done, and leads to its reward.
class UI_PanelAchivement : public TimedBanner {
 public:
  static void Describe(Kind<UI_PanelAchivement>& kind);
  UI_PanelAchivement() : TimedBanner(CommonEvent::CloseAchievement) {}

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamAchievement& param);
  void EventClose();
  void OnClickGo();

  VoidVoidDelegate achievement_delete;
  Ref<Label> label;
  Ref<ScaleTween> growth;
};

// Tells of a monster that has come, and offers the way there.
class UI_PanelMonsterAdvent : public TimedBanner {
 public:
  static void Describe(Kind<UI_PanelMonsterAdvent>& kind);
  UI_PanelMonsterAdvent() : TimedBanner(CommonEvent::CloseMonsterAdvent) {}

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamMonsterAdvent& param);
  void EventClose();
  void OnClickMove();

  VoidVoidDelegate move_delete;
  Ref<Sprite> icon;
  Ref<Label> title, description;
  Ref<ScaleTween> growth;
  Ref<AlphaTween> fade;
};

// Describes content that has just been unlocked, and leads to it.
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

  double tapsFrom = 0; // in real time
  Ref<Label> headline, description;
  Ref<AlphaTween> fade;
  Ref<SceneObject> slotFX; // a layout may leave it out
};
