#pragma once
#include "engine/widgets/picture.h"

// Moves a picture sideways through its frame.
class TextureUVAni : public Component {
 public:
  static void Describe(Kind<TextureUVAni>& kind);
  void OnStart() override;
  void OnFrame() override;

  float speed = 0.5f; // widths of the texture per second

 private:
  Ref<Picture> picture;
};
