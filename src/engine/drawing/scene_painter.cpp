#include "engine/drawing/scene_painter.h"

#include <cstddef>

namespace {

struct Vertex {
  Vec3 position, normal;
  float cap; // 1 and -1 for the upper and lower cap of a capsule
};

struct Mesh {
  std::vector<Vertex> vertices;
  std::vector<GLuint> indices;

  // Joins rows of points that were just added, each `columns` + 1 long, to a skin.
  void Skin(std::size_t first, int rows, int columns) {
    for (int row = 0; row < rows; ++row) {
      for (int column = 0; column < columns; ++column) {
        const auto corner = static_cast<GLuint>(first + std::size_t(row) * (columns + 1) + column);
        const GLuint above = corner + columns + 1;
        for (const GLuint index : {corner, above, above + 1, corner, above + 1, corner + 1})
          indices.push_back(index);
      }
    }
  }
};

constexpr int around = 32, fromPoleToPole = 14;

Vec3 OnCircle(int column) {
  const float angle = glm::two_pi<float>() * column / around;
  return {std::cos(angle), 0, std::sin(angle)};
}

void AddSphere(Mesh& mesh, bool isCapsule) {
  const std::size_t first = mesh.vertices.size();
  for (int row = 0; row <= fromPoleToPole + 1; ++row) {
    // The equator is there twice: a capsule is drawn out between the two.
    const bool isUpper = row > fromPoleToPole / 2;
    const float angle =
        glm::pi<float>() * (static_cast<float>(isUpper ? row - 1 : row) / fromPoleToPole - 0.5f);
    for (int column = 0; column <= around; ++column) {
      const Vec3 normal = OnCircle(column) * std::cos(angle) + up * std::sin(angle);
      mesh.vertices.push_back({normal * 0.5f, normal, isCapsule ? (isUpper ? 1.0f : -1.0f) : 0});
    }
  }
  mesh.Skin(first, fromPoleToPole + 1, around);
}

void AddFace(Mesh& mesh, Vec3 normal, Vec3 across) {
  const std::size_t first = mesh.vertices.size();
  const Vec3 along = glm::cross(normal, across);
  for (const float y : {-0.5f, 0.5f}) {
    for (const float x : {-0.5f, 0.5f})
      mesh.vertices.push_back({normal * 0.5f + across * x + along * y, normal, 0});
  }
  mesh.Skin(first, 1, 1);
}

void AddBox(Mesh& mesh) {
  for (const Vec3& axis : {right, up, forward}) {
    for (const float side : {-1.0f, 1.0f}) AddFace(mesh, axis * side, Vec3(axis.y, axis.z, axis.x));
  }
}

void AddLid(Mesh& mesh, float y) {
  const std::size_t first = mesh.vertices.size();
  for (const float radius : {0.0f, 0.5f}) {
    for (int column = 0; column <= around; ++column) {
      mesh.vertices.push_back({OnCircle(column) * radius + up * y, up * (y * 2), 0});
    }
  }
  mesh.Skin(first, 1, around);
}

// A cylinder, or with nothing at the top a cone.
void AddRound(Mesh& mesh, float topRadius) {
  const std::size_t wall = mesh.vertices.size();
  for (const auto& [y, radius] : {std::pair(-0.5f, 0.5f), std::pair(0.5f, topRadius)}) {
    for (int column = 0; column <= around; ++column) {
      const Vec3 out = OnCircle(column);
      mesh.vertices.push_back({out * radius + up * y, glm::normalize(out + up * (0.5f - topRadius)), 0});
    }
  }
  mesh.Skin(wall, 1, around);
  AddLid(mesh, -0.5f);
  if (topRadius > 0) AddLid(mesh, 0.5f);
}

// A box whose top is pinched to a ridge.
void AddRoof(Mesh& mesh) {
  const std::size_t first = mesh.vertices.size();
  AddBox(mesh);
  for (Vertex& vertex : std::span(mesh.vertices).subspan(first)) {
    if (vertex.position.y > 0) vertex.position.x = 0;
    if (vertex.normal.x != 0) vertex.normal = glm::normalize(vertex.normal + up * 0.5f);
  }
}

void AddGround(Mesh& mesh) {
  AddFace(mesh, up, right);
  for (std::size_t i = mesh.vertices.size() - 4; i < mesh.vertices.size(); ++i)
    mesh.vertices[i].position.y = 0;
}

constexpr const char* solidVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in float cap;
uniform mat4 camera, place;
out vec3 worldPosition, worldNormal, localPosition, partOfShape;
void main() {
  vec3 size = vec3(length(place[0].xyz), length(place[1].xyz), length(place[2].xyz));
  vec3 local = position;
  vec3 flattened = normal / (size * size);
  if (cap != 0.0) {
    // The caps stay round, however high the capsule is.
    float round = min(size.x / size.y, 2.0);
    local.y = position.y * round + cap * (1.0 - 0.5 * round);
    flattened = normal / size;
  }
  vec4 world = place * vec4(local, 1.0);
  worldPosition = world.xyz;
  worldNormal = mat3(place) * flattened;
  localPosition = local * size;
  partOfShape = position + 0.5;
  gl_Position = camera * world;
}
)";

constexpr const char* solidFragment = R"(
uniform vec4 color, glow, light, ambient, ground, fog, textureArea;
uniform vec3 lightDirection, eye;
uniform float gray, dissolved, fogStart, fogEnd, isGround, hasGrid;
uniform mat4 lampPlaces, lampColors; // a column each; a place is a position with a range, or a direction
uniform sampler2D picture, veil0, veil1;
uniform vec4 veilArea0, veilArea1;
in vec3 worldPosition, worldNormal, localPosition, partOfShape;
out vec4 pixel;

float Noise(vec3 cell) { return fract(sin(dot(floor(cell), vec3(12.99, 78.23, 37.72))) * 43758.5); }

// Soft patches of about that many metres, 0 to 1: they show that the ground passes by.
float Patches(float metres) {
  vec2 place = worldPosition.xz / metres;
  vec2 part = smoothstep(0.0, 1.0, fract(place));
  vec3 cell = vec3(mod(floor(place), 64.0), 0.0);
  vec3 next = vec3(mod(cell.xy + 1.0, 64.0), 0.0);
  return mix(mix(Noise(cell), Noise(vec3(next.x, cell.yz)), part.x),
             mix(Noise(vec3(cell.x, next.yz)), Noise(next), part.x), part.y);
}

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
  float burn = 1.0;
  if (dissolved > 0.0) {
    burn = Noise(localPosition * 14.0) - dissolved;
    if (burn <= 0.0) discard;
  }
  vec3 normal = normalize(worldNormal);
  vec3 toEye = eye - worldPosition;
  float distance = length(toEye);
  vec4 base = color * texture(picture, worldPosition.xz * textureArea.xy + textureArea.zw);
  vec2 place = isGround > 0.0 ? partOfShape.xz : partOfShape.xy;
  base.a *= texture(veil0, place * veilArea0.xy + veilArea0.zw).a;
  base.a *= texture(veil1, place * veilArea1.xy + veilArea1.zw).a;
  float rim = 0.0;
  if (hasGrid > 0.0) {
    base.rgb *= 1.0 - 0.14 * Grid(1.0, 0.015) - 0.2 * Grid(10.0, 0.04);
  } else if (isGround > 0.0) {
    base.rgb *= 0.88 + 0.14 * Patches(3.7) + 0.08 * Patches(0.8);
  } else {
    rim = 1.0 - max(dot(normal, toEye) / distance, 0.0);
  }
  base.rgb = mix(base.rgb, vec3(dot(base.rgb, vec3(0.3, 0.59, 0.11))), gray);

  // Light wraps around the shape, so that its dark side stays readable.
  float lit = dot(normal, -lightDirection) * 0.5 + 0.5;
  vec3 shade = mix(ground.rgb, ambient.rgb, normal.y * 0.5 + 0.5) + light.rgb * lit * lit * 0.85;
  for (int i = 0; i < 4; ++i) {
    vec4 lamp = lampPlaces[i];
    vec3 toLamp = lamp.w > 0.0 ? lamp.xyz - worldPosition : -lamp.xyz;
    float reach = lamp.w > 0.0 ? max(1.0 - length(toLamp) / lamp.w, 0.0) : 1.0;
    float facing = dot(normal, toLamp) / max(length(toLamp), 0.001) * 0.5 + 0.5;
    shade += lampColors[i].rgb * facing * facing * reach * reach;
  }
  vec3 seen = base.rgb * shade + rim * rim * rim * 0.18 * ambient.rgb + glow.rgb;
  if (burn < 0.08) seen += vec3(1.0, 0.45, 0.1) * (1.0 - burn / 0.08);

  float hidden = clamp((distance - fogStart) / (fogEnd - fogStart), 0.0, 1.0) * fog.a;
  pixel = vec4(mix(seen, fog.rgb, hidden) * base.a, base.a);
}
)";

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

constexpr const char* skyFragment = R"(
uniform vec4 zenith, horizon;
in vec3 ray;
out vec4 pixel;
void main() {
  float height = max(normalize(ray).y, 0.0);
  pixel = vec4(mix(horizon.rgb, zenith.rgb, 1.0 - pow(1.0 - height, 2.5)), 1.0);
}
)";

bool CanBeSeenThrough(const SolidLook& look) {
  return look.color.a < 1 || look.veils[0].texture || look.veils[1].texture;
}

void SetLamps(GpuProgram& program, const std::vector<SceneLamp>& lamps) {
  Mat4 places(0), colors(0);
  for (int i = 0; i < static_cast<int>(std::min(lamps.size(), SceneLamp::most)); ++i) {
    const auto& [position, direction, range, color] = lamps[i];
    places[i] = Vec4(range > 0 ? position : direction, range);
    colors[i] = Vec4(color.r, color.g, color.b, 0);
  }
  program.Set("lampPlaces", places);
  program.Set("lampColors", colors);
}

} // namespace

ScenePainter::ScenePainter()
    : solid(solidVertex, solidFragment),
      sky(skyVertex, skyFragment),
      vertexArray(MakeVertexArray()),
      vertices(MakeBuffer()),
      indices(MakeBuffer()),
      noVertices(MakeVertexArray()) {
  Mesh mesh;
  const auto add = [&](Solid kind, auto build) {
    const std::size_t first = mesh.indices.size();
    build(mesh);
    parts[static_cast<std::size_t>(kind)] = {static_cast<GLsizei>(mesh.indices.size() - first), first};
  };
  add(Solid::Box, AddBox);
  add(Solid::Sphere, [](Mesh& target) { AddSphere(target, false); });
  add(Solid::Capsule, [](Mesh& target) { AddSphere(target, true); });
  add(Solid::Cylinder, [](Mesh& target) { AddRound(target, 0.5f); });
  add(Solid::Cone, [](Mesh& target) { AddRound(target, 0); });
  add(Solid::Roof, AddRoof);
  add(Solid::Ground, AddGround);

  solid.Use();
  solid.SetUnit("veil0", 1);
  solid.SetUnit("veil1", 2);

  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  glBufferData(GL_ARRAY_BUFFER, mesh.vertices.size() * sizeof(Vertex), mesh.vertices.data(), GL_STATIC_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, mesh.indices.size() * sizeof(GLuint), mesh.indices.data(),
               GL_STATIC_DRAW);
  const auto describe = [](GLuint attribute, GLint numbers, std::size_t offset) {
    glVertexAttribPointer(attribute, numbers, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
    glEnableVertexAttribArray(attribute);
  };
  describe(0, 3, offsetof(Vertex, position));
  describe(1, 3, offsetof(Vertex, normal));
  describe(2, 1, offsetof(Vertex, cap));
}

void ScenePainter::Clear(const SceneView& view) {
  const Color& color = view.background;
  glDepthMask(GL_TRUE);
  if (view.clear == ClearMode::Nothing) return;
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
  glClear(view.clear == ClearMode::Depth ? GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT);
  if (view.clear != ClearMode::Sky) return;
  glDisable(GL_DEPTH_TEST);
  sky.Use();
  sky.Set("toWorld", glm::inverse(view.projection * view.view));
  sky.Set("zenith", view.background);
  sky.Set("horizon", view.fog.color);
  glBindVertexArray(noVertices);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

GpuWork ScenePainter::Draw(const SceneView& view, GpuTextures& textures, glm::ivec2 pixels) {
  const glm::ivec2 corner(Vec2(view.viewport.x, view.viewport.y) * Vec2(pixels));
  const glm::ivec2 size(Vec2(view.viewport.width, view.viewport.height) * Vec2(pixels));
  glViewport(corner.x, corner.y, size.x, size.y);
  glScissor(corner.x, corner.y, size.x, size.y);
  glEnable(GL_SCISSOR_TEST);
  glDisable(GL_BLEND);
  Clear(view);

  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(vertexArray);
  solid.Use();
  solid.Set("camera", view.projection * view.view);
  solid.Set("eye", Vec3(glm::inverse(view.view)[3]));
  solid.Set("light", view.light.color);
  solid.Set("lightDirection", glm::normalize(view.light.direction));
  SetLamps(solid, view.lamps);
  solid.Set("ambient", view.light.ambient);
  solid.Set("ground", view.light.ground.value_or(Blend(Color{0, 0, 0, 1}, view.light.ambient, 0.5f)));
  solid.Set("fog", view.fog.color);
  solid.Set("fogStart", view.fog.start);
  solid.Set("fogEnd", view.fog.end);
  GpuWork work;
  // What can be seen through covers what is solid.
  for (const bool clear : {false, true}) {
    for (const SolidShape& shape : view.solids) {
      if (shape.look.color.a > 0 && CanBeSeenThrough(shape.look) == clear) work += DrawSolid(shape, textures);
    }
  }
  glDisable(GL_SCISSOR_TEST);
  return work;
}

GpuWork ScenePainter::DrawSolid(const SolidShape& shape, GpuTextures& textures) {
  const SolidLook& look = shape.look;
  solid.Set("place", shape.place);
  solid.Set("color", look.color);
  solid.Set("glow", look.glow);
  solid.Set("gray", look.gray);
  solid.Set("dissolved", look.dissolved);
  solid.Set("isGround", shape.solid == Solid::Ground ? 1 : 0);
  solid.Set("hasGrid", look.grid ? 1 : 0);
  solid.Set("textureArea", Vec4(look.picture.tiling, look.picture.offset));
  for (int veil = 0; veil < 2; ++veil) {
    const MaterialTexture& texture = look.veils[veil];
    solid.Set(veil == 0 ? "veilArea0" : "veilArea1", Vec4(texture.tiling, texture.offset));
    glActiveTexture(GL_TEXTURE1 + veil);
    textures.Bind(texture.texture);
  }
  glActiveTexture(GL_TEXTURE0);
  textures.Bind(look.picture.texture);
  const Part& part = parts[static_cast<std::size_t>(shape.solid)];
  return DrawTriangles(part.count, part.first);
}
