#include "stage/run/spawn_markers.h"

COMPONENT(Spawn_Info);
COMPONENT(Spawn_Gadget);

void Spawn_Info::Describe(Kind<Spawn_Info>& kind) {
  kind.Member("monsterIndex", &Spawn_Info::monsterIndex);
  kind.Member("choiceStatusIndex", &Spawn_Info::choiceStatusIndex);
  kind.Member("statusIndex", &Spawn_Info::statusIndex);
  kind.Member("monster_id", &Spawn_Info::monster_id);
  kind.Member("waitTime", &Spawn_Info::waitTime);
  kind.Member("regen_count", &Spawn_Info::regen_count);
  kind.Member("_object", &Spawn_Info::_object);
}

void Spawn_Gadget::Describe(Kind<Spawn_Gadget>& kind) {
  kind.Member("monsterIndex", &Spawn_Gadget::monsterIndex);
  kind.Member("statusIndex", &Spawn_Gadget::statusIndex);
}
