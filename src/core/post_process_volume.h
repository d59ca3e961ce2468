#pragma once
#include "engine/object.h"

// Which effects lie over the whole picture of a scene.
class PostProcessVolume : public Component {
 public:
  static void Describe(Kind<PostProcessVolume>& kind);

  bool depthOfField = false;
  bool colorGrading = false;
  bool bloom = false;
  bool vignette = false;
};
