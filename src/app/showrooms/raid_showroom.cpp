#include "app/showrooms/training_team.h"
#include "combat/cutscenes/cut_scene_manager.h"
#include "engine/animation/animator.h"
#include "engine/scene/kind.h"
#include "net/network_manager.h"
#include "player/account/user_info.h"

// Plays the opening of a raid: a cutscene that shows the hero and then the boss.
class RaidShowroom : public Component {
 public:
  static void Describe(Kind<RaidShowroom>& kind) {
    kind.Member("captions", &RaidShowroom::captions);
    kind.Operation("Leave", &RaidShowroom::Leave);
  }

  void OnStart() override {
    UserInfo::instance().beforeLobbyName = "Showroom";
    TrainingTeam{.heroes = {E_CHARACTER::LONG_SWARD}, .level = 10}.Create();
    NetworkManager::instance().UseNetwork = false;
    StartRoutine(Open());
  }
  void OnDestroy() override { NetworkManager::instance().UseNetwork = true; }

  void Leave() { captions->Play("Leave"); }

  Ref<Animator> captions;

 private:
  static Routine Open() {
    co_await NextFrame(); // wait, because heroes hide themselves in OnStart
    CutSceneManager::instance->PlayCutScene(E_EVENT_CUT_SCENE_TYPE::RAID_OPENING);
  }
};

COMPONENT(RaidShowroom);
