#pragma once
#include "engine/scene/object.h"

class Label;
struct EventParam;

// Shows the stage's title from the tables. Reads it once, at the start.
class UI_InGameStageInfo : public Component {
 public:
  static void Describe(Kind<UI_InGameStageInfo>& kind);
  void OnStart() override;

 private:
  Ref<Label> stageNameLabel;
  Ref<SceneObject> bgStageName;
};

// Shows the title that the game mode sends. Also sends the title to the result window.
class UI_InGameStageInfoNew : public Component {
 public:
  static void Describe(Kind<UI_InGameStageInfoNew>& kind);
  void OnCreate() override;

  void EventActivate(EventParam&) { Object().SetActive(true); }

 private:
  void EventSetInfo(EventParam& event);

  Ref<Label> title;
};

class UI_InGameTimer : public Component {
 public:
  static void Describe(Kind<UI_InGameTimer>& kind);
  void OnCreate() override;

 private:
  void EventSetTimer(EventParam& event);

  Ref<Label> clock;
};

// Shows the same time as UI_InGameTimer, in the label of its own object.
class UI_Timer : public Component {
 public:
  static void Describe(Kind<UI_Timer>&) {}
  void OnCreate() override;

 private:
  void EventSetTimer(EventParam& eventParam);

  Ref<Label> timeLabel;
};

// Shows the stars that the player would get if the run ended now.
class UI_InGameScore : public Component {
 public:
  static void Describe(Kind<UI_InGameScore>&) {}
  void OnCreate() override;

 private:
  void EventSetScore(EventParam& event);
};
