#pragma once
#include "engine/widgets/picture.h"

// Lets a picture run sideways through its frame.
class TextureUVAni : public Component {
 public:
  static void Describe(Kind<TextureUVAni>& kind);
  void OnStart() override;
  void OnFrame() override;

  float speed = 0.5f; // widths of the texture in a second

 private:
  Ref<Picture> AniTexture;
};
