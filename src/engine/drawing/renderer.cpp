/*
 * Draws a picture into a frame of its own, which can have several samples per pixel, and copies it
 * to the window at the end. Begin makes `samples` the target, Flatten reduces it into `finished`
 * and moves the target there, and Finish copies from the current target. While a renderer exists,
 * its passes are the ones that image effects use.
 */
#include "engine/drawing/renderer.h"

#include <algorithm>

#include "engine/drawing/quality.h"

namespace {

GLint SamplesPerPixel() {
  GLint most = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  const GLint wanted = std::min(quality.SamplesPerPixel(), most);
  return wanted > 1 ? wanted : 0; // 0 means a normal frame; with 1, the driver would use several samples
}

// Adds a buffer for colour or depth to the bound frame.
void Attach(GLenum part, GLuint buffer, GLenum format, GLint samples, glm::ivec2 size) {
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, size.x, size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, part, GL_RENDERBUFFER, buffer);
}

void Copy(GLuint from, glm::ivec2 size, GLuint to, glm::ivec2 newSize, int bottom = 0) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
  glBlitFramebuffer(0, 0, size.x, size.y, 0, bottom, newSize.x, bottom + newSize.y, GL_COLOR_BUFFER_BIT,
                    size == newSize ? GL_NEAREST : GL_LINEAR);
}

} // namespace

Renderer::Renderer()
    : samples(MakeFrame()),
      samplesColor(MakeRenderBuffer()),
      samplesDepth(MakeRenderBuffer()),
      finished(MakeFrame()),
      finishedColor(MakeRenderBuffer()) {
  ImagePasses::SetCurrent(passes);
}

Renderer::~Renderer() {
  ImagePasses::SetCurrent(nullptr);
}

void Renderer::Resize(glm::ivec2 size) {
  pixels = size;
  passes->Forget();
  samplesPerPixel = quality.SamplesPerPixel();
  glBindFramebuffer(GL_FRAMEBUFFER, finished);
  Attach(GL_COLOR_ATTACHMENT0, finishedColor, GL_RGBA8, 0, size);
  glBindFramebuffer(GL_FRAMEBUFFER, samples);
  Attach(GL_COLOR_ATTACHMENT0, samplesColor, GL_RGBA8, SamplesPerPixel(), size);
  Attach(GL_DEPTH_ATTACHMENT, samplesDepth, GL_DEPTH_COMPONENT24, SamplesPerPixel(), size);
}

void Renderer::Begin(glm::ivec2 size) {
  textures.Sweep();
  // Compares the wanted number of samples, not the one that the driver allows. Otherwise a driver
  // with a lower limit would cause new buffers in every frame.
  if (size != pixels || samplesPerPixel != quality.SamplesPerPixel()) Resize(size);
  target = samples;
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glDepthMask(GL_TRUE);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void Renderer::Flatten() {
  if (samplesPerPixel == 1 || target == finished) return;
  // OpenGL copies a frame with several samples only to an area of equal size, so the samples are
  // merged here and Finish stretches the result.
  Copy(samples, pixels, finished, pixels);
  target = finished;
  glBindFramebuffer(GL_FRAMEBUFFER, target);
}

void Renderer::Draw(ImageEffect& effect) {
  const RenderImage picture = passes->TakePictureOf(target, pixels);
  effect.Render(*passes, picture, {0, pixels.x, pixels.y});
  passes->Return(picture);
  // The passes of the effect may leave another frame bound, but later drawing has to go to the
  // target.
  glBindFramebuffer(GL_FRAMEBUFFER, target);
}

void Renderer::Finish(glm::ivec2 window) {
  // The scissor test would also cut off the clearing and the copy below.
  glDisable(GL_SCISSOR_TEST);
  Flatten();
  // Keeps the proportions if the window is too high: 1600 x 900 pixels in a window of 1600 x 1200
  // get a height of 900, with black bars of 150 above and below. In a window that is too wide, the
  // picture is stretched sideways.
  const int height = std::min(window.y, window.x * pixels.y / std::max(pixels.x, 1));
  if (height < window.y) {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  Copy(target, pixels, 0, {window.x, height}, (window.y - height) / 2);
}

// Call it after Flatten or Finish, because glReadPixels can't read a frame with several samples.
Bitmap Renderer::Frame() const {
  Bitmap upsideDown(pixels.x, pixels.y), frame = upsideDown;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, target);
  glReadPixels(0, 0, pixels.x, pixels.y, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.pixels.data());
  const std::size_t row = std::size_t(pixels.x) * 4;
  for (int y = 0; y < pixels.y; ++y) {
    // OpenGL delivers the bottom row first.
    std::copy_n(upsideDown.At(0, pixels.y - 1 - y), row, frame.At(0, y));
  }
  // Make all pixels opaque, because the window itself is.
  for (std::size_t i = 3; i < frame.pixels.size(); i += 4) frame.pixels[i] = 255;
  return frame;
}
