#include "core/effects/texture_uv_ani.h"

#include "engine/base/game_time.h"

COMPONENT(TextureUVAni);

void TextureUVAni::Describe(Kind<TextureUVAni>& kind) {
  kind.Member("speed", &TextureUVAni::speed);
}

void TextureUVAni::OnStart() {
  AniTexture = Object().Get<Picture>();
  if (AniTexture && AniTexture->texture) AniTexture->texture->repeats = true;
}

void TextureUVAni::OnFrame() {
  if (AniTexture) AniTexture->area.x -= speed * Time().delta;
}
