#pragma once
#include "engine/base/error_watch.h"
#include "engine/drawing/frame_drawer.h"
#include "engine/host/window.h"
#include "engine/physics/layer_table.h"
#include "engine/scene/assets.h"
#include "engine/widgets/widget.h"

// Draws square pictures off screen, whose width and height are `side` pixels. Returns the program's exit
// code.
inline int DrawOffScreen(int side, void (*draw)(FrameDrawer&)) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  const ErrorWatch watch;
  SetAssetFolders({"assets", "bundles"});
  LoadLayerTable();
  const Window window("Studio", glm::ivec2(side));
  SetScreenSize(glm::ivec2(side));
  FrameDrawer drawer;
  draw(drawer);
  return watch.Complaints().empty() ? 0 : 1;
}

// The halfHeight of a camera that shows this much above and below its middle. On a narrow screen, such as a
// square one, cameras show more than their halfHeight.
inline float SquareView(float halfHeight) {
  return halfHeight * interfaceHeight / InterfaceSize().y;
}
