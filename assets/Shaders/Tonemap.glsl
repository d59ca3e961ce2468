// Adds the light that shines over and gives the picture the tones of a film: a toe, a line and a shoulder add up to its
// curve.
uniform sampler2D _MainTex, _BlurTex;
uniform vec4 ColorMatrixR_ColorCurveCd1, ColorMatrixG_ColorCurveCd3Cm3, ColorMatrixB_ColorCurveCm2;
uniform vec4 ColorCurve_Cm0Cd0_Cd2_Ch0Cm1_Ch3, ColorCurve_Ch1_Ch2;
uniform vec4 ColorShadow_Luma, ColorShadow_Tint1, ColorShadow_Tint2;
in vec2 place;
out vec4 pixel;

vec3 Tones(vec3 light) {
  vec4 ends = ColorCurve_Cm0Cd0_Cd2_Ch0Cm1_Ch3;
  vec3 above = max(light, ends.z);
  vec3 tones = (above * ColorCurve_Ch1_Ch2.x + ColorCurve_Ch1_Ch2.y) / (above + ends.w);
#ifdef USE_CONTRAST
  vec3 below = ends.x - min(light, ends.x);
  tones += below * ColorMatrixR_ColorCurveCd1.w / (below + ends.y);
  tones += clamp(light, ends.x, ends.z) * ColorMatrixB_ColorCurveCm2.w + ColorMatrixG_ColorCurveCd3Cm3.w;
#else
  tones += min(light, ends.z);
#endif
  return tones;
}

void main() {
  vec3 light = pow(texture(_MainTex, place).rgb, vec3(2.2)) + texture(_BlurTex, place).rgb;
#ifdef USE_COLOR_MATRIX
  light = vec3(dot(light, ColorMatrixR_ColorCurveCd1.rgb), dot(light, ColorMatrixG_ColorCurveCd3Cm3.rgb),
               dot(light, ColorMatrixB_ColorCurveCm2.rgb));
#endif
#ifdef USE_SHADOW_TINT
  light *= ColorShadow_Tint1.rgb + ColorShadow_Tint2.rgb / (dot(light, ColorShadow_Luma.rgb) + 1.0);
#elif !defined(USE_COLOR_MATRIX)
  light *= ColorMatrixB_ColorCurveCm2.rgb;
#endif
  pixel = vec4(pow(clamp(Tones(light), 0.0, 1.0), vec3(1.0 / 2.2)), 1.0);
}
