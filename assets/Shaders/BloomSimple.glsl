// The same as Bloom, for devices that can do little: images are only scaled.
uniform sampler2D _MainTex, _BlurTex;
uniform vec4 BloomTintA, BloomTintB;
uniform float pass, _BloomThreshold;
in vec2 place;
out vec4 pixel;

void main() {
  vec3 light = texture(_MainTex, place).rgb;
  float brightness = dot(light, vec3(0.2126, 0.7152, 0.0722));
  if (pass < 0.5) light *= max(brightness - _BloomThreshold, 0.0) / max(brightness, 0.001);
  if (pass > 1.5) light = light * BloomTintA.rgb + texture(_BlurTex, place).rgb * BloomTintB.rgb;
  pixel = vec4(light, 1.0);
}
