/*
 * Shifts the picture's area by speed times frame time; the texture has to repeat because x isn't
 * wrapped.
 */
#include "core/effects/texture_uv_ani.h"

#include "engine/base/game_time.h"

COMPONENT(TextureUVAni);

void TextureUVAni::Describe(Kind<TextureUVAni>& kind) {
  kind.Member("speed", &TextureUVAni::speed);
}

void TextureUVAni::OnStart() {
  picture = Object().Get<Picture>();
  if (picture && picture->texture) picture->texture->repeats = true;
}

void TextureUVAni::OnFrame() {
  if (picture) picture->area.x -= speed * Time().delta;
}
