#include "core/effects/texture_uv_ani.h"

#include "engine/base/game_time.h"

COMPONENT(TextureUVAni);

void TextureUVAni::Describe(Kind<TextureUVAni>& kind) {
  kind.Member("speed", &TextureUVAni::speed);
}

void TextureUVAni::OnStart() {
  animationTexture = Object().Get<Picture>();
  if (animationTexture && animationTexture->texture) animationTexture->texture->repeats = true;
}

void TextureUVAni::OnFrame() {
  if (animationTexture) animationTexture->area.x -= speed * Time().delta;
}
