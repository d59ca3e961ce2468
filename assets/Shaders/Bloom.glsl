// Lets bright things shine: pass 0 takes them out of the picture, 1 makes an image smaller, 2 and 3 lay the smaller
// one over a larger one.
uniform sampler2D _MainTex, _BlurTex;
uniform vec4 pixelSize, _BloomUpScales, BloomTintA, BloomTintB;
uniform float pass, _BloomThreshold, _BloomDownScale;
in vec2 place;
out vec4 pixel;

// The middle and a ring around it.
vec3 Blurred(sampler2D image, vec2 step) {
  vec3 sum = texture(image, place).rgb * 2.0;
  for (int i = 0; i < 8; ++i) {
    float angle = float(i) * 0.7854;
    sum += texture(image, place + vec2(cos(angle), sin(angle)) * step).rgb;
  }
  return sum / 10.0;
}

void main() {
  vec3 light;
  if (pass < 0.5) {
    light = texture(_MainTex, place).rgb;
    float brightness = dot(light, vec3(0.2126, 0.7152, 0.0722));
    light *= max(brightness - _BloomThreshold, 0.0) / max(brightness, 0.001);
  } else if (pass < 1.5) {
    light = Blurred(_MainTex, pixelSize.xy * _BloomDownScale);
  } else {
    light = Blurred(_MainTex, pixelSize.xy * _BloomUpScales.xy) * BloomTintA.rgb +
            Blurred(_BlurTex, pixelSize.zw * _BloomUpScales.xy) * BloomTintB.rgb;
  }
  pixel = vec4(light, 1.0);
}
