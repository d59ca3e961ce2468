#include "features/tutorial/tutorial_manager.h"

#include "engine/scene/kind.h"

COMPONENT(TutorialManager);
