#pragma once
#include "engine/scene/kind.h"
#include "features/party/ui_party_move_alarm.h"

// While one of these lives, the party is about to move.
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
