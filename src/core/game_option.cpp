#include "core/game_option.h"

#include "engine/kind.h"

COMPONENT(GameOption);

void GameOption::Describe(Kind<GameOption>& kind) {
  kind.Member("servermode", &GameOption::servermode);
}
