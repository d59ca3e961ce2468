/*
 * Runs image effects as passes from one image to another, and keeps the images and compiled
 * programs for reuse. An effect starts with a copy of the current frame, takes further images for
 * its steps, and returns each one when done. Images are known by number: 1 is the first in the
 * list, and 0 stands for the frame that was copied last.
 */
#include "engine/drawing/gpu_passes.h"

#include <algorithm>

#include "engine/scene/assets.h"

namespace {

// One triangle that covers the whole screen, made without vertex data. Vertices 0, 1 and 2 land at
// (-1, -1), (3, -1) and (-1, 3), so `place` runs from 0 to 1 over the visible part.
constexpr const char* fullScreen = R"(
out vec2 place;
void main() {
  place = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
}
)";

std::string ShaderPath(std::string_view name) {
  return fmt::format("Shaders/{}", name);
}

GpuName MakeImage(const RenderImage& what) {
  GLuint name = 0;
  glGenTextures(1, &name);
  glBindTexture(GL_TEXTURE_2D, name);
  glTexStorage2D(GL_TEXTURE_2D, 1, what.highRange ? GL_RGBA16F : GL_RGBA8, what.width, what.height);
  // Without this, a shader that reads past an edge would get colours from the opposite side.
  for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
  return {name, [](GLuint old) { glDeleteTextures(1, &old); }};
}

} // namespace

GpuPasses::GpuPasses() : noVertices(MakeVertexArray()) {
  const auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
  // The shortened name matches the extensions for both float and half float images. Either allows
  // drawing into the high range format used here.
  hasHighRange =
      extensions && std::string_view(extensions).find("GL_EXT_color_buffer_") != std::string_view::npos;
}

bool GpuPasses::HasShader(std::string_view name) const {
  return FindAssetFile(ShaderPath(name), ".glsl").has_value();
}

RenderImage GpuPasses::Take(int width, int height, bool highRange) {
  // Size and range are adjusted before the search, so that they match stored images. Without high
  // range support, a request for 0 by 90 becomes an ordinary image of 1 by 90.
  RenderImage what{0, std::max(width, 1), std::max(height, 1), highRange && hasHighRange};
  for (Image& image : images) {
    const bool fits = image.what.width == what.width && image.what.height == what.height &&
                      image.what.highRange == what.highRange;
    if (image.taken || !fits) continue;
    // A reused image still has its old content.
    image.taken = true;
    return image.what;
  }
  // The number has to be set before the description is stored, because later users get that copy.
  what.number = static_cast<int>(images.size()) + 1;
  images.push_back({MakeImage(what), MakeFrame(), what});
  glBindFramebuffer(GL_FRAMEBUFFER, images.back().frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, images.back().texture, 0);
  return what;
}

void GpuPasses::Return(const RenderImage& image) {
  // Number 0 wraps around to a huge index, so `at` throws for it, as it does for images that have
  // been forgotten.
  images.at(static_cast<std::size_t>(image.number) - 1).taken = false;
}

RenderImage GpuPasses::TakePictureOf(GLuint frame, glm::ivec2 size) {
  screen = frame;
  const RenderImage picture = Take(size.x, size.y, false);
  // Bind only after taking the image, because making a new one changes the bound frame.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, images[static_cast<std::size_t>(picture.number) - 1].frame);
  glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  return picture;
}

GpuProgram& GpuPasses::Program(const Material& material) {
  // Each set of keywords gives a program of its own, compiled once. The definitions go before the
  // source, so that its conditions can see them.
  std::string defines, key = material.shader;
  for (const std::string& keyword : material.keywords) {
    defines += fmt::format("#define {}\n", keyword);
    key += " " + keyword;
  }
  const auto known = programs.find(key);
  if (known != programs.end()) return known->second;
  const auto shader = LoadAssetAs<TextAsset>(ShaderPath(material.shader), ".glsl");
  return programs.emplace(key, GpuProgram(fullScreen, defines + (shader ? shader->text : ""))).first->second;
}

void GpuPasses::Bind(const RenderImage& image, GLuint unit) const {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D,
                image.number == 0 ? 0 : images[static_cast<std::size_t>(image.number) - 1].texture);
}

void GpuPasses::Draw(const ImagePass& pass) {
  const int to = pass.to.number;
  glBindFramebuffer(GL_FRAMEBUFFER, to == 0 ? screen : images[static_cast<std::size_t>(to) - 1].frame);
  glViewport(0, 0, pass.to.width, pass.to.height);
  // These tests stay off after the pass.
  for (const GLenum test : {GL_DEPTH_TEST, GL_SCISSOR_TEST, GL_BLEND}) glDisable(test);
  GpuProgram& program = Program(pass.material);
  program.Use();
  // Other samplers keep unit 0, where the source image is bound.
  program.Set("_BlurTex", 1);
  program.Set("pass", static_cast<float>(pass.number));
  // Holds the size of one pixel as a fraction of each image: 800 by 400 gives 0.00125 and 0.0025.
  // A pass without a blurred image has size 0 there, hence the minimum of 1.
  program.Set("pixelSize",
              Vec4(1.0f / Vec2(pass.from.width, pass.from.height),
                   1.0f / Vec2(std::max(pass.blurred.width, 1), std::max(pass.blurred.height, 1))));
  // The material's values come last, so they win over those above if names are equal.
  for (const auto& [name, value] : pass.material.numbers) program.Set(name.c_str(), value);
  for (const auto& [name, value] : pass.material.vectors) program.Set(name.c_str(), value);
  // The source is bound second, which leaves unit 0 active.
  Bind(pass.blurred, 1);
  Bind(pass.from, 0);
  glBindVertexArray(noVertices);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}
