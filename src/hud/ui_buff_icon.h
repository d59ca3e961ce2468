#pragma once
#include <span>
#include <string>

#include "engine/scene/component.h"

template <class T>
class Kind;
class Label;
class Sprite;
class UI_Buff;
enum class StateAttribute : std::int32_t;
struct CSPACKET_EVENT_HOTTIME_INFO_RLT;
struct TableDataWorldBuff;

// One icon of the buff bar. Regular and reward icons count down, and blink in their last three seconds. Each
// function that sets up the icon also shows it.
class UI_BuffIcon : public Component {
 public:
  enum class Sort { Regular, Reward, Party, HotTime, Map };

  static void Describe(Kind<UI_BuffIcon>& kind);
  void OnFrame() override;

  void InitIcon(int id, float lifeTime, float value, std::string_view buffMessage);
  void SetBuff(const TableDataWorldBuff& row, float lifeTime, std::span<const float> values);
  void InitRewardBuff(int id, float lifeTime, float value);
  void InitPartyBuff(int count, StateAttribute kind);
  void InitHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& info);
  void InitMapBuff(const TableDataWorldBuff& row, std::span<const float> values);
  void SettingBuffManager(Ref<UI_Buff> com);
  void ClearIcon();

  bool IsOn() const { return Object().Active(); }
  float GetRemainTime() const;
  static std::string GetTimeText(float time);
  static std::string ShortTime(float time);

  // Show or hide the icon's description.
  void BuffInfoOn() { ShowInfo(true); }
  void BuffInfoOff() { ShowInfo(false); }
  void BuffIconActive();

  Sort sort = Sort::Regular;
  int statusId = 0; // id of the status or buff, or index of the event

 protected:
  float originalLifetime = 0;

 private:
  void Begin(Sort newSort, int id, std::string_view picture);
  void CountDownFrom(float lifeTime);
  void SetBuffName(float time);
  void ShowInfo(bool shown);
  void Blink(float remainTime);
  void Expire();

  Ref<Sprite> iconImage;
  Ref<Label> timeLabel, buffInfoText;
  Ref<UI_Buff> buffManager;
  bool countsDown = false; // the icon counts down
  bool isActive = false; // the description is shown
  float buffValue = 0;
  double startTime = 0;
  // Seconds since the last blink, and between two blinks; 0 before the first one.
  float waitTime = 0, destWaitTime = 0;
};

// Icon of a reward. A gauge shows how much of the time has passed.
class UI_BuffSpeicalIcon : public UI_BuffIcon {
 public:
  static void Describe(Kind<UI_BuffSpeicalIcon>& kind);
  void OnFrame() override;

 private:
  Ref<Sprite> remainTimeSprite;
};
