/*
 * Draws a canvas with OpenGL: it uploads all vertices at once, then draws batch by batch in the
 * order of the canvas. The index buffer is kept between frames and only grows. Clip areas are cut
 * by the scissor test; those with soft edges also use a second version of the fragment shader. The
 * vertex array ties the attributes and the index buffer together, so it must be bound before
 * either is used.
 */
#include "engine/drawing/canvas_painter.h"

#include <cstddef>

namespace {

constexpr const char* vertexSource = R"(
layout(location = 0) in vec4 position;
layout(location = 1) in vec2 part;
layout(location = 2) in vec4 color;
out vec2 texturePart;
out vec4 tint;
void main() {
  gl_Position = position;
  texturePart = part;
  tint = color;
}
)";

// With SOFT, `inside` is the distance in pixels to the nearer edge on each axis. With a softness
// of 10, a pixel 5 from the edge keeps half. Alpha shrinks along with the colours, since they are
// already multiplied by it.
constexpr const char* fragmentSource = R"(
uniform sampler2D picture;
uniform vec4 clipCorners;
uniform vec2 softness; // in pixels
in vec2 texturePart;
in vec4 tint;
out vec4 pixel;
void main() {
  pixel = texture(picture, texturePart) * tint;
#ifdef SOFT
  vec2 inside = min(gl_FragCoord.xy - clipCorners.xy, clipCorners.zw - gl_FragCoord.xy);
  vec2 seen = clamp(inside / max(softness.xy, 0.01), 0.0, 1.0);
  pixel *= seen.x * seen.y;
#endif
}
)";

void DescribeVertices() {
  constexpr GLsizei size = sizeof(Canvas::Vertex);
  // While an array buffer is bound, OpenGL takes this pointer as an offset into the buffer.
  const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
  glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, size, at(offsetof(Canvas::Vertex, position)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, size, at(offsetof(Canvas::Vertex, texture)));
  // GL_TRUE maps the bytes 0 to 255 to 0 to 1 for the shader.
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, size, at(offsetof(Canvas::Vertex, color)));
  for (const GLuint attribute : {0, 1, 2}) glEnableVertexAttribArray(attribute);
}

bool IsSoft(const Canvas::Batch& batch) {
  return batch.clip && batch.clip->softness != Vec2(0);
}

void Clip(GpuProgram& program, const std::optional<Canvas::Clip>& clip, glm::ivec2 pixels) {
  if (!clip) return glDisable(GL_SCISSOR_TEST);
  program.Set("softness", clip->softness * Vec2(pixels));
  const Rect& area = clip->area;
  // Rounds the edges rather than the size, so that areas that touch share the same pixel border.
  const glm::ivec2 low(glm::round(Vec2(area.x, area.y) * Vec2(pixels)));
  const glm::ivec2 high(glm::round(Vec2(area.Right(), area.Top()) * Vec2(pixels)));
  program.Set("clipCorners", Vec4(low, high));
  glEnable(GL_SCISSOR_TEST);
  // Clip areas that don't overlap have a negative size, which OpenGL rejects. With 0, nothing is
  // drawn.
  glScissor(low.x, low.y, std::max(high.x - low.x, 0), std::max(high.y - low.y, 0));
}

} // namespace

CanvasPainter::CanvasPainter()
    : sharp(vertexSource, fragmentSource),
      soft(vertexSource, std::string("#define SOFT\n") + fragmentSource),
      vertexArray(MakeVertexArray()),
      vertices(MakeBuffer()),
      indices(MakeBuffer()) {
  // The vertex array remembers the index buffer and the attributes, so Draw needn't set them
  // again.
  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
  DescribeVertices();
}

// Creates the indices for two triangles per quad.
void CanvasPainter::FillIndices(std::size_t quads) {
  if (quads <= indexedQuads) return;
  // At least doubling the room keeps a slowly growing canvas from uploading new indices in each
  // frame.
  indexedQuads = std::max(quads, indexedQuads * 2);
  std::vector<GLuint> corners;
  corners.reserve(indexedQuads * 6);
  for (GLuint first = 0; first < indexedQuads * 4; first += 4) {
    // The second quad gets 4, 5, 6 and 4, 6, 7. This relies on the canvas adding the corners in
    // order around the quad.
    for (const GLuint corner : {0, 1, 2, 0, 2, 3}) corners.push_back(first + corner);
  }
  // Writes to the index buffer of the bound vertex array, so Draw must bind that first.
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, corners.size() * sizeof(GLuint), corners.data(), GL_STATIC_DRAW);
}

GpuWork CanvasPainter::Draw(const Canvas& canvas, GpuTextures& textures, glm::ivec2 pixels) {
  if (canvas.Vertices().empty()) return {};
  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  glBufferData(GL_ARRAY_BUFFER, canvas.Vertices().size_bytes(), canvas.Vertices().data(), GL_STREAM_DRAW);
  FillIndices(canvas.Vertices().size() / 4);

  glViewport(0, 0, pixels.x, pixels.y);
  // Shapes may be hidden by solids, but leave no depth themselves, so they can't hide each other.
  glDepthMask(GL_FALSE);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  // The colours already contain their alpha, so the source counts in full. Alpha 0 therefore adds
  // light.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  GpuWork work;
  std::size_t first = 0;
  for (const Canvas::Batch& batch : canvas.Batches()) {
    GpuProgram& program = IsSoft(batch) ? soft : sharp;
    program.Use();
    Clip(program, batch.clip, pixels);
    (batch.hasDepth ? glEnable : glDisable)(GL_DEPTH_TEST);
    textures.Bind(batch.texture);
    // The batches' quads lie one after another in the vertices, so the running sum `first` finds
    // each batch's six indices per quad.
    work += DrawTriangles(static_cast<GLsizei>(batch.quads * 6), first * 6);
    first += batch.quads;
  }
  // Left on, the scissor test would also limit later drawing and clearing.
  glDisable(GL_SCISSOR_TEST);
  return work;
}
