#pragma once
#include "engine/scene/kind.h"
#include "features/party/ui_party_move_alarm.h"

// The party is about to move as long as one of these objects exists.
class PartyMove {
 public:
  PartyMove() { UI_PartyMove_Alarm::instance = alarm->Add<Alarm>(); }
  ~PartyMove() {
    if (alarm) alarm->Destroy();
  }

 private:
  struct Alarm : UI_PartyMove_Alarm {
    static void Describe(Kind<Alarm>&) {}
    void OnCreate() override {}
  };

  Ref<SceneObject> alarm = NewObject("PartyMove");
};
