#pragma once
#include "engine/scene/object.h"

class Label;
struct EventParam;

// The stage's title, as it finds it at its start.
class UI_InGameStageInfo : public Component {
 public:
  static void Describe(Kind<UI_InGameStageInfo>& kind);
  void OnStart() override;

 private:
  Ref<Label> lb_StageName;
  Ref<SceneObject> bg_StageName;
};

// The stage's title, as its mode gives it. It passes it on to the result window.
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

// The same in the label on its object, wherever that is.
class UI_Timer : public Component {
 public:
  static void Describe(Kind<UI_Timer>&) {}
  void OnCreate() override;

 private:
  void EventSetTimer(EventParam& event_param_);

  Ref<Label> label_time;
};

// The stars that the run is worth just now.
class UI_InGameScore : public Component {
 public:
  static void Describe(Kind<UI_InGameScore>&) {}
  void OnCreate() override;

 private:
  void EventSetScore(EventParam& event);
};
