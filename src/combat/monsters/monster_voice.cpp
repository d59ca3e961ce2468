/*
 * Chooses a monster's own group of sounds in place of a general one and has a sound of it played.
 * Monsters without a MonsterVoice use the requested group as it is.
 */
#include "combat/monsters/monster_voice.h"

#include "core/sound/sound_manager.h"

namespace {

class MonsterVoice : public Component {
 public:
  static void Describe(Kind<MonsterVoice>& kind) {
    kind.Member("casting", &MonsterVoice::casting);
    kind.Member("death", &MonsterVoice::death);
    kind.Member("attack", &MonsterVoice::attack);
  }

  // Other names pass through unchanged. The result may refer to `wanted` itself, so it must not
  // outlive the argument.
  const std::string& GroupFor(const std::string& wanted) const {
    return wanted == "CASTING" ? casting : wanted == "DIE" ? death : wanted == "ATTACK" ? attack : wanted;
  }

 private:
  std::string casting, death, attack; // groups of sounds that replace the general ones
};

COMPONENT(MonsterVoice);

} // namespace

void PlayMonsterSounds(const SceneObject& monster, const std::string& group, float loudness) {
  const auto figure = monster.Get<MonsterVoice>();
  SoundManager::PlayOneOf(figure ? figure->GroupFor(group) : group, loudness);
}
