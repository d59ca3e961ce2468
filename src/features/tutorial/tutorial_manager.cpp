#include "features/tutorial/tutorial_manager.h"

#include "core/common_method.h"
#include "engine/scene/kind.h"

COMPONENT(TutorialManager);

// Not built yet: its stage. The player has left the town for it, and is led back.
void TutorialManager::InGameTutorialStart() {
  CommonMethod::GotoLobby();
}
