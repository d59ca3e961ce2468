// Pass 0 blurs and shrinks, pass 1 puts the blurred image and the sharp one together.
uniform sampler2D _MainTex, _BlurTex;
uniform vec4 pixelSize;
uniform float pass;
in vec2 place;
out vec4 pixel;

vec3 Blurred() {
  vec3 sum = texture(_MainTex, place).rgb * 2.0;
  for (int i = 0; i < 8; ++i) {
    float angle = float(i) * 0.7854;
    sum += texture(_MainTex, place + vec2(cos(angle), sin(angle)) * pixelSize.xy * 2.5).rgb;
  }
  return sum / 10.0;
}

void main() {
  if (pass < 0.5) {
    pixel = vec4(Blurred(), 1.0);
    return;
  }
  vec3 color = texture(_MainTex, place).rgb;
  vec3 soft = texture(_BlurTex, place).rgb;
#ifdef DEPTH_OF_FIELD
  // The game's cameras look down at the hero: what is high up in the picture is far away.
  color = mix(color, soft, smoothstep(0.75, 1.0, place.y) * 0.65);
#endif
#ifdef BLOOM
  color += max(soft - 0.85, 0.0) * 0.6;
#endif
#ifdef COLOR_GRADING
  color = mix(vec3(dot(color, vec3(0.2126, 0.7152, 0.0722))), color, 1.1) * vec3(1.01, 1.0, 0.98);
#endif
#ifdef VIGNETTE
  vec2 fromMiddle = place - 0.5;
  color *= 1.0 - dot(fromMiddle, fromMiddle) * 0.7;
#endif
  pixel = vec4(color, 1.0);
}
