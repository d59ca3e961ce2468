/*
 * Draws the solids of a view with OpenGL, many instances per call. Draw clears the viewport, sorts
 * the solids into batches, uploads all instances at once, and then draws the opaque batches, the
 * sky and the clear batches in this order. For each batch, DrawBatch picks a shader, which
 * ProgramOf builds from defines and keeps for reuse. The view's uniforms are set again when the
 * program changes; `used` remembers the program for this, so it has to be reset whenever the view
 * changes or another program is put in use.
 */
#include "engine/drawing/scene_painter.h"

#include <cstddef>

#include "engine/drawing/quality.h"

namespace {

// Calculates the visible colour of a surface from daylight, rim light, glow and fog. Both
// shaders below use it.
constexpr const char* surface = R"(
uniform vec4 ambient, fog;
uniform vec3 eye;
uniform float fogStart, fogGrowth; // metres, and how much more it hides with each

vec3 Gray(vec3 color, float gray) { return mix(color, vec3(dot(color, vec3(0.3, 0.59, 0.11))), gray); }

vec3 Seen(vec3 lit, vec3 place, vec3 normal, vec4 glow) {
  vec3 toEye = eye - place;
  float distance = length(toEye);
#ifndef GROUND
  float rim = 1.0 - max(dot(normal, toEye) / distance, 0.0);
  lit += rim * rim * rim * 0.18 * ambient.rgb;
#endif
  float hidden = clamp((distance - fogStart) * fogGrowth, 0.0, 1.0) * fog.a;
  return mix(lit * glow.a + glow.rgb, fog.rgb, hidden);
}
)";

// The normal is divided by the squared size because `place` multiplies it by the size once more;
// together this divides it by the size, as a stretched surface needs. A capsule with size 1 x 3
// has `round` = 1/3, which cancels the stretching of its caps; at the limit of 2, the caps' shift
// is 0 and they meet. A fully white glow of 1 keeps 0.4 of the lit colour and adds 0.6, while a
// red one keeps all of it and adds red. With TEXTURES, gray waits for the fragment shader, so that
// it also affects the picture.
constexpr const char* solidVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in float cap;
layout(location = 3) in mat4x3 place;
layout(location = 7) in vec4 ownColor;
layout(location = 8) in vec4 ownGlow; // and gray
layout(location = 9) in float ownDissolved;
uniform mat4 camera;
uniform vec4 light, ground;
uniform vec3 lightDirection;
out vec3 worldPosition, worldNormal, localPosition, partOfShape, daylight;
out vec4 painted;
flat out vec4 color, glow;
flat out float gray, dissolved;
void main() {
  vec3 size = vec3(length(place[0]), length(place[1]), length(place[2]));
  vec3 local = position;
  vec3 flattened = normal / (size * size);
  if (cap != 0.0) {
    // The caps stay round, however high the capsule is.
    float round = min(size.x / size.y, 2.0);
    local.y = position.y * round + cap * (1.0 - 0.5 * round);
    flattened = normal / size;
  }
  worldPosition = place * vec4(local, 1.0);
  worldNormal = normalize(mat3(place) * flattened);
  localPosition = local * size;
  partOfShape = position + 0.5;
  gray = ownGlow.a;
#ifdef TEXTURES
  color = ownColor;
#else
  color = vec4(Gray(ownColor.rgb, gray), ownColor.a);
#endif
  dissolved = ownDissolved;
  // Coloured light is added; white light bleaches, or nothing would be seen of the shape.
  float white = min(ownGlow.r, min(ownGlow.g, ownGlow.b));
  glow = vec4(mix(ownGlow.rgb, vec3(0.6), white), 1.0 - 0.6 * white);
  // Light wraps around the shape, so that its dark side stays readable.
  float lit = dot(worldNormal, -lightDirection) * 0.5 + 0.5;
  daylight = mix(ground.rgb, ambient.rgb, worldNormal.y * 0.5 + 0.5) + light.rgb * lit * lit * 0.85;
#ifdef PLAIN
  painted = vec4(Seen(color.rgb * daylight, worldPosition, worldNormal, glow) * color.a, color.a);
#endif
  gl_Position = camera * vec4(worldPosition, 1.0);
}
)";

// Light, glow and fog are already in `painted`, which the vertex shader calculates at the corners
// if PLAIN is defined.
constexpr const char* plainFragment = R"(
in vec4 painted;
out vec4 pixel;
void main() { pixel = painted; }
)";

constexpr const char* solidFragment = R"(
uniform vec4 textureArea;
uniform int lampCount;
uniform mat4 lampPlaces, lampColors; // a column each; a place is a position with a range, or a direction
uniform sampler2D picture, veil0, veil1, patches;
uniform vec4 veilArea0, veilArea1;
in vec3 worldPosition, worldNormal, localPosition, partOfShape, daylight;
flat in vec4 color, glow;
flat in float gray, dissolved;
out vec4 pixel;

float Noise(vec3 cell) { return fract(sin(dot(floor(cell), vec3(12.99, 78.23, 37.72))) * 43758.5); }

// How much a line every `step` metres covers of this pixel.
float Grid(float step, float width) {
  vec2 place = worldPosition.xz / step;
  vec2 pixelSize = max(fwidth(place), 1e-5);
  vec2 distance = abs(fract(place - 0.5) - 0.5);
  vec2 cover = clamp((vec2(width / step) - distance) / pixelSize + 0.5, 0.0, 1.0);
  // Far away lines melt into an even tone.
  cover = mix(cover, vec2(2.0 * width / step), clamp(pixelSize * 2.0, 0.0, 1.0));
  return max(cover.x, cover.y);
}

void main() {
#ifdef DISSOLVES
  float burn = Noise(localPosition * 14.0) - dissolved;
  if (burn <= 0.0) discard;
#endif
  vec4 base = color;
#ifdef TEXTURES
  base *= texture(picture, worldPosition.xz * textureArea.xy + textureArea.zw);
#ifdef GROUND
  vec2 place = partOfShape.xz;
#else
  vec2 place = partOfShape.xy;
#endif
  base.a *= texture(veil0, place * veilArea0.xy + veilArea0.zw).a;
  base.a *= texture(veil1, place * veilArea1.xy + veilArea1.zw).a;
  base.rgb = Gray(base.rgb, gray);
#endif
#if defined(GRID)
  base.rgb *= 1.0 - 0.14 * Grid(1.0, 0.015) - 0.2 * Grid(10.0, 0.04);
#elif defined(GROUND)
  base.rgb *= 0.88 + 0.22 * texture(patches, worldPosition.xz / 51.2).r;
#endif

  vec3 normal = normalize(worldNormal), shade = daylight;
#ifdef LAMPS
  for (int i = 0; i < lampCount; ++i) {
    vec4 lamp = lampPlaces[i];
    vec3 toLamp = lamp.w > 0.0 ? lamp.xyz - worldPosition : -lamp.xyz;
    float reach = lamp.w > 0.0 ? max(1.0 - length(toLamp) / lamp.w, 0.0) : 1.0;
    float facing = dot(normal, toLamp) / max(length(toLamp), 0.001) * 0.5 + 0.5;
    shade += lampColors[i].rgb * facing * facing * reach * reach;
  }
#endif
  vec3 lit = base.rgb * shade;
#ifdef DISSOLVES
  if (burn < 0.08) lit += vec3(1.0, 0.45, 0.1) * (1.0 - burn / 0.08);
#endif
  pixel = vec4(Seen(lit, worldPosition, normal, glow) * base.a, base.a);
}
)";

// The vertex numbers 0, 1 and 2 give the corners (-1, -1), (3, -1) and (-1, 3): one triangle that
// covers the whole viewport without a vertex buffer. Its depth is that of the far plane, so solids
// stay in front. Taking the ray from the near to the far plane also works without perspective.
constexpr const char* skyVertex = R"(
uniform mat4 toWorld;
out vec3 ray;
void main() {
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4.0 - 1.0;
  vec4 far = toWorld * vec4(corner, 1.0, 1.0);
  vec4 near = toWorld * vec4(corner, -1.0, 1.0);
  ray = far.xyz / far.w - near.xyz / near.w;
  gl_Position = vec4(corner, 1.0, 1.0);
}
)";

// At the horizon and below it, the height is 0 and the colour is that of the fog, which Clear has
// already painted. At a height of 0.5, the zenith's share is 1 - 0.5^2.5, about 0.82.
constexpr const char* skyFragment = R"(
uniform vec4 zenith, horizon;
in vec3 ray;
out vec4 pixel;
void main() {
  float height = max(normalize(ray).y, 0.0);
  pixel = vec4(mix(horizon.rgb, zenith.rgb, 1.0 - pow(1.0 - height, 2.5)), 1.0);
}
)";

// Returns true if the horizon or a part of the sky is visible.
bool SeesHorizon(const Mat4& toWorld) {
  const auto isHigh = [&toWorld](Vec2 corner) {
    const Vec4 far = toWorld * Vec4(corner, 1, 1), near = toWorld * Vec4(corner, -1, 1);
    return far.y / far.w > near.y / near.w;
  };
  // If no corner looks upwards, the whole viewport lies below the horizon, where Clear's colour is
  // already right, and DrawSky can be skipped.
  return std::ranges::any_of(Rect{-1, -1, 2, 2}.Corners(), isHigh);
}

// Unit 0 belongs to the main picture. The numbers have to differ, because one shader can read all
// four textures.
constexpr int veilUnits[] = {1, 2}, patchesUnit = 3;

// Creates a picture with soft patches of random brightness, 3.7 and 0.8 metres wide. They make movement over
// the ground visible. The picture covers 51.2 metres, and is the same in each run.
TexturePtr MakePatches() {
  // The shader divides by 51.2 metres, so a pixel is 0.2 metres wide and a small patch has 4
  // pixels. Change the two together.
  constexpr int pixels = 256;
  const auto brightness = [](glm::ivec2 patch) {
    return glm::fract(std::sin(12.99f * patch.x + 78.23f * patch.y) * 43758.5f);
  };
  // Returns the brightness at a place if the picture has `count` patches from edge to edge. Neighbouring
  // patches blend into each other.
  const auto patches = [brightness](int count, Vec2 place) {
    place *= static_cast<float>(count);
    // The last patch blends into patch 0, so that no seam shows where the picture repeats.
    const glm::ivec2 patch(place), next = (patch + 1) % count;
    const Vec2 part = glm::smoothstep(0.0f, 1.0f, glm::fract(place));
    const auto row = [&](int y) {
      return glm::mix(brightness({patch.x, y}), brightness({next.x, y}), part.x);
    };
    return glm::mix(row(patch.y), row(next.y), part.y);
  };
  Bitmap picture(pixels, pixels);
  for (int y = 0; y < pixels; ++y) {
    for (int x = 0; x < pixels; ++x) {
      const Vec2 place = (Vec2(x, y) + 0.5f) / static_cast<float>(pixels);
      // 51.2 metres hold 64 small patches of 0.8 metres or 14 large ones of about 3.7; the large
      // ones make up 64% of the result.
      const float both = glm::mix(patches(64, place), patches(14, place), 0.64f);
      std::fill_n(picture.At(x, y), 3, static_cast<std::uint8_t>(both * 255));
      picture.At(x, y)[3] = 255;
    }
  }
  Texture texture(std::move(picture));
  texture.repeats = true;
  texture.shrinks = false;
  return std::make_shared<Texture>(std::move(texture));
}

void SetLamps(GpuProgram& program, const std::vector<SceneLamp>& lamps) {
  // Each lamp fills one column of a matrix, so the limit must not exceed 4. Lamps beyond it are
  // left out, in the order of the list.
  const std::size_t count = std::min(lamps.size(), SceneLamp::most);
  Mat4 places(0), colors(0);
  for (std::size_t i = 0; i < count; ++i) {
    const auto& [position, direction, range, color] = lamps[i];
    // The range in w also tells the shader what the other three numbers mean: a position if it is
    // above 0, otherwise a direction.
    places[static_cast<int>(i)] = Vec4(range > 0 ? position : direction, range);
    colors[static_cast<int>(i)] = Vec4(color.r, color.g, color.b, 0);
  }
  program.Set("lampCount", static_cast<int>(count));
  program.Set("lampPlaces", places);
  program.Set("lampColors", colors);
}

void SetView(GpuProgram& program, const SceneView& view) {
  program.Set("camera", view.projection * view.view);
  // The last column of the inverted view matrix is the position of the camera.
  program.Set("eye", Vec3(glm::inverse(view.view)[3]));
  program.Set("light", view.light.color);
  program.Set("lightDirection", glm::normalize(view.light.direction));
  SetLamps(program, view.lamps);
  program.Set("ambient", view.light.ambient);
  program.Set("ground", view.light.ground.value_or(Blend(Color{0, 0, 0, 1}, view.light.ambient, 0.5f)));
  program.Set("fog", view.fog.color);
  program.Set("fogStart", view.fog.start);
  // With fog from 20 to 70 metres this is 0.02, so at 45 metres the fog has reached half its
  // strength. Start and end have to differ.
  program.Set("fogGrowth", 1 / (view.fog.end - view.fog.start));
  program.Set("veil0", veilUnits[0]);
  program.Set("veil1", veilUnits[1]);
  program.Set("patches", patchesUnit);
}

// Describes one attribute of a vertex or an instance: how many numbers it has, and where they are.
void Describe(GLuint attribute, GLint numbers, std::size_t size, std::size_t offset) {
  // OpenGL remembers the buffer that is bound to GL_ARRAY_BUFFER at this moment, so bind the right
  // one before the call.
  glVertexAttribPointer(attribute, numbers, GL_FLOAT, GL_FALSE, static_cast<GLsizei>(size),
                        reinterpret_cast<const void*>(offset));
  glEnableVertexAttribArray(attribute);
}

// Attributes 3 to 9 belong to the instance, as in the layout of solidVertex. The matrix `place`
// takes four of them, 3 to 6, one per column.
constexpr GLuint firstOfInstance = 3, endOfInstance = 10;

// Points the attributes at instance `first` of the shared buffer, because the draw call gets a
// number of instances but no start. The instance buffer has to be bound.
void DescribeInstances(std::size_t first) {
  using Instance = SolidInstance;
  const auto describe = [first](GLuint attribute, GLint numbers, std::size_t offset) {
    Describe(attribute, numbers, sizeof(Instance), first * sizeof(Instance) + offset);
  };
  for (GLuint column = 0; column < 4; ++column)
    describe(firstOfInstance + column, 3, offsetof(Instance, place) + column * sizeof(Vec3));
  describe(firstOfInstance + 4, 4, offsetof(Instance, color));
  describe(firstOfInstance + 5, 4, offsetof(Instance, glow));
  describe(firstOfInstance + 6, 1, offsetof(Instance, dissolved));
}

// Leaves the buffer bound, which the calls of Describe after it rely on.
void Upload(GLenum target, GLuint buffer, auto data, GLenum use) {
  glBindBuffer(target, buffer);
  glBufferData(target, static_cast<GLsizeiptr>(data.size_bytes()), data.data(), use);
}

} // namespace

ScenePainter::ScenePainter()
    : patches(MakePatches()),
      sky(skyVertex, skyFragment),
      vertexArray(MakeVertexArray()),
      vertices(MakeBuffer()),
      indices(MakeBuffer()),
      instances(MakeBuffer()),
      noVertices(MakeVertexArray()) {
  using Vertex = SolidMeshes::Vertex;
  // Has to come first: the vertex array records the index buffer and the attributes that are set
  // while it is bound.
  glBindVertexArray(vertexArray);
  Upload(GL_ARRAY_BUFFER, vertices, std::span(meshes.Vertices()), GL_STATIC_DRAW);
  Upload(GL_ELEMENT_ARRAY_BUFFER, indices, std::span(meshes.Indices()), GL_STATIC_DRAW);
  Describe(0, 3, sizeof(Vertex), offsetof(Vertex, position));
  Describe(1, 3, sizeof(Vertex), offsetof(Vertex, normal));
  Describe(2, 1, sizeof(Vertex), offsetof(Vertex, cap));
  // Makes these attributes advance once per instance instead of once per corner.
  for (GLuint attribute = firstOfInstance; attribute < endOfInstance; ++attribute)
    glVertexAttribDivisor(attribute, 1);
}

void ScenePainter::Clear(const SceneView& view) {
  // glClear leaves the depth as it is while writing depth is off. This comes before the return
  // because solids need to write depth in views that clear nothing, too.
  glDepthMask(GL_TRUE);
  if (view.clear == ClearMode::Nothing) return;
  // The sky has a single colour below the horizon.
  const Color& color = view.clear == ClearMode::Sky ? view.fog.color : view.background;
  // Multiplied by alpha, like the colours that the shaders write.
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
  glClear(view.clear == ClearMode::Depth ? GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT);
}

// Draws the sky behind all solids.
void ScenePainter::DrawSky(const SceneView& view) {
  const Mat4 toWorld = glm::inverse(view.projection * view.view);
  if (!SeesHorizon(toWorld)) return;
  glDisable(GL_CULL_FACE);
  glDisable(GL_BLEND);
  sky.Use();
  sky.Set("toWorld", toWorld);
  sky.Set("zenith", view.background);
  sky.Set("horizon", view.fog.color);
  // OpenGL's core profile requires a bound vertex array even if the shader reads no attributes.
  glBindVertexArray(noVertices);
  glDrawArrays(GL_TRIANGLES, 0, 3);
  glBindVertexArray(vertexArray);
  // The sky's program has replaced the one in use, so the next batch has to call Use again.
  used = nullptr;
}

GpuWork ScenePainter::Draw(const SceneView& view, GpuTextures& textures, glm::ivec2 pixels) {
  const glm::ivec2 corner(Vec2(view.viewport.x, view.viewport.y) * Vec2(pixels));
  const glm::ivec2 size(Vec2(view.viewport.width, view.viewport.height) * Vec2(pixels));
  glViewport(corner.x, corner.y, size.x, size.y);
  glScissor(corner.x, corner.y, size.x, size.y);
  // glClear ignores the viewport but obeys the scissor test. Without it, a view that fills a part
  // of the picture would erase the rest in Clear.
  glEnable(GL_SCISSOR_TEST);
  Clear(view);

  batches.Arrange(view.solids, ViewVolume(view.projection * view.view, static_cast<float>(size.y)));
  glBindVertexArray(vertexArray);
  // One upload serves all batches; `first` and `count` of a batch select its instances. The buffer
  // stays bound for DescribeInstances.
  Upload(GL_ARRAY_BUFFER, instances, batches.Instances(), GL_STREAM_DRAW);
  glEnable(GL_DEPTH_TEST);
  // The sky lies exactly at the cleared depth of 1, so GL_LESS would reject it.
  glDepthFunc(GL_LEQUAL);
  // The shaders have already multiplied the colour by alpha, so it is added in full here. This
  // lets a glow keep its strength relative to its surface.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glCullFace(GL_BACK);
  glFrontFace(GL_CW);
  // The programs still hold the camera and light of the previous view.
  used = nullptr;
  GpuWork work;
  for (const SolidBatch& batch : batches.Opaque()) {
    work += DrawBatch(batch, view, textures);
    // Without a graphics card, one thread of the driver calculates all corners. Its others can paint
    // meanwhile.
    constexpr std::size_t many = 600;
    if (!quality.hasGraphicsCard && batch.count > many) glFlush();
  }
  // After the opaque solids, the sky is painted just where they left a gap. It has to come before
  // the clear ones, which blend with what is behind them.
  if (view.clear == ClearMode::Sky) DrawSky(view);
  for (const SolidBatch& batch : batches.Clear()) work += DrawBatch(batch, view, textures);
  glDisable(GL_CULL_FACE);
  glDisable(GL_SCISSOR_TEST);
  return work;
}

// Returns the shader for this kind of surface. Each kind has its own shader, so that none calculates
// more than it needs.
GpuProgram& ScenePainter::ProgramOf(const SolidBatch::Kind& kind, bool hasLamps) {
  // A vast surface has no define of its own, but it must not be plain: fog calculated at its
  // distant corners would be wrong in between. If nothing else applies, its key is the empty list
  // of defines.
  const bool isPlain =
      !hasLamps && !kind.isVast && !kind.isGround && !kind.hasGrid && !kind.dissolves && !kind.textures;
  std::string defines;
  if (isPlain) defines += "#define PLAIN\n";
  if (hasLamps) defines += "#define LAMPS\n";
  if (kind.hasGrid) defines += "#define GRID\n";
  if (kind.isGround) defines += "#define GROUND\n";
  if (kind.dissolves) defines += "#define DISSOLVES\n";
  if (kind.textures) defines += "#define TEXTURES\n";
  const auto known = programs.find(defines);
  if (known != programs.end()) return known->second;
  const std::string vertex = defines + surface + solidVertex;
  const std::string fragment = isPlain ? plainFragment : defines + surface + solidFragment;
  // A std::map doesn't move its entries when it grows, so the pointer in `used` stays valid.
  return programs.emplace(defines, GpuProgram(vertex, fragment)).first->second;
}

GpuWork ScenePainter::DrawBatch(const SolidBatch& batch, const SceneView& view, GpuTextures& textures) {
  const SolidBatch::Kind& kind = batch.kind;
  GpuProgram& program = ProgramOf(kind, !view.lamps.empty());
  // Stores the new program and compares the previous one in a single step. Uniforms belong to a
  // program, so each switch sets the view again, even if this program was in use earlier.
  if (std::exchange(used, &program) != &program) {
    program.Use();
    SetView(program, view);
  }
  if (kind.textures) {
    const auto bind = [&](const MaterialTexture& texture, const char* area, int unit) {
      // The shader multiplies the place by xy, the tiling, and adds zw, the offset.
      program.Set(area, Vec4(texture.tiling, texture.offset));
      textures.Bind(texture.texture, unit);
    };
    bind(batch.look->picture, "textureArea", 0);
    bind(batch.look->veils[0], "veilArea0", veilUnits[0]);
    bind(batch.look->veils[1], "veilArea1", veilUnits[1]);
  }
  if (kind.isGround) textures.Bind(patches, patchesUnit);
  (kind.isClear || kind.textures ? glEnable : glDisable)(GL_BLEND);
  (kind.showsInside ? glDisable : glEnable)(GL_CULL_FACE);
  // Has to precede the draw call, or it would draw the instances of the batch before.
  DescribeInstances(batch.first);
  const SolidMeshes::Part& part = meshes.PartOf(kind.solid, kind.fineness);
  return DrawTriangles(part.count, part.first, static_cast<GLsizei>(batch.count));
}
