/*
 * Wraps the OpenGL objects that drawing needs: shader programs, buffers, and copies of textures.
 * Each object gets an owner that deletes it, so names never have to be freed by hand. A texture is
 * uploaded when it is first bound; later binds compare its list of changes with the number already
 * copied, and send only the rows that differ. Uploads and edge settings act on the texture that is
 * bound at that moment, so binding always precedes them.
 */
#include "engine/drawing/gpu.h"

#include <glm/gtc/type_ptr.hpp>
#include <vector>

#include "engine/base/log.h"

namespace {

GLuint Compile(GLenum kind, const std::string& source) {
  // The version has to be the very first line of a shader, so sources must not bring their own.
  const std::string text = "#version 300 es\nprecision highp float;\n" + source;
  const char* start = text.c_str();
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  GLint compiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  // A failure is only logged, with at most 1023 characters of the reason; the caller still gets
  // the shader's name.
  if (!compiled) {
    char reason[1024] = "";
    glGetShaderInfoLog(shader, sizeof(reason), nullptr, reason);
    LogError("A shader does not compile: {}", reason);
  }
  return shader;
}

GLuint Link(const std::string& vertexSource, const std::string& fragmentSource) {
  const GLuint program = glCreateProgram();
  for (const GLuint shader :
       {Compile(GL_VERTEX_SHADER, vertexSource), Compile(GL_FRAGMENT_SHADER, fragmentSource)}) {
    glAttachShader(program, shader);
    // An attached shader is only marked here. OpenGL removes it together with the program.
    glDeleteShader(shader);
  }
  glLinkProgram(program);
  return program;
}

// Returns the pixels with their colours multiplied by their alpha, so that edges blend cleanly when the
// picture is scaled.
std::vector<std::uint8_t> Premultiplied(const Bitmap& picture, Texture::Rows rows) {
  // The end row is exclusive, and each pixel has 4 bytes. Copying keeps the picture itself
  // unmultiplied, so its rows can be converted again after later changes.
  std::vector<std::uint8_t> pixels(
      picture.At(0, rows.first),
      picture.At(0, rows.first) + std::size_t(rows.end - rows.first) * picture.width * 4);
  for (std::size_t i = 0; i < pixels.size(); i += 4) {
    const int alpha = pixels[i + 3];
    for (int channel = 0; channel < 3; ++channel) {
      // Adding 127 rounds to the nearest value: 101 at alpha 128 gives 13055 / 255 = 51, where
      // plain division would give 50. At alpha 255 colours stay exact.
      pixels[i + channel] = static_cast<std::uint8_t>((pixels[i + channel] * alpha + 127) / 255);
    }
  }
  return pixels;
}

void SetEdges(const Texture& texture) {
  const GLint wrap = texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

void Upload(const Texture& texture) {
  const Bitmap& picture = texture.picture;
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, picture.width, picture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
               Premultiplied(picture, {0, picture.height}).data());
  SetEdges(texture);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  // The default filter of OpenGL expects mipmaps, and a texture without them would count as
  // incomplete. It therefore has to be set in both cases.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                  texture.shrinks ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
  if (texture.shrinks) glGenerateMipmap(GL_TEXTURE_2D);
}

// Sends one block of rows that spans all changes from number `known` on, which must exist. Changes
// of rows 2 to 5 and 10 to 12 become one upload of 2 to 12, including the untouched rows between
// them.
void UploadChanges(const Texture& texture, std::size_t known) {
  Texture::Rows rows = texture.changes[known];
  for (std::size_t i = known; i < texture.changes.size(); ++i) {
    rows = {std::min(rows.first, texture.changes[i].first), std::max(rows.end, texture.changes[i].end)};
  }
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows.first, texture.picture.width, rows.end - rows.first, GL_RGBA,
                  GL_UNSIGNED_BYTE, Premultiplied(texture.picture, rows).data());
  // The smaller levels are made from the full picture, so they would still show the old one.
  if (texture.shrinks) glGenerateMipmap(GL_TEXTURE_2D);
}

TexturePtr MakeWhite() {
  Bitmap picture(1, 1);
  // All four bytes are 255, so multiplying by this texture leaves a colour as it is.
  picture.pixels.assign(4, 255);
  return std::make_shared<Texture>(std::move(picture));
}

} // namespace

GpuName MakeBuffer() {
  GLuint name = 0;
  glGenBuffers(1, &name);
  // Without captures, the lambda converts to the plain function pointer that the owner stores.
  return {name, [](GLuint old) { glDeleteBuffers(1, &old); }};
}

GpuName MakeVertexArray() {
  GLuint name = 0;
  glGenVertexArrays(1, &name);
  return {name, [](GLuint old) { glDeleteVertexArrays(1, &old); }};
}

GpuName MakeFrame() {
  GLuint name = 0;
  glGenFramebuffers(1, &name);
  return {name, [](GLuint old) { glDeleteFramebuffers(1, &old); }};
}

GpuName MakeRenderBuffer() {
  GLuint name = 0;
  glGenRenderbuffers(1, &name);
  return {name, [](GLuint old) { glDeleteRenderbuffers(1, &old); }};
}

// `first` counts indices, while OpenGL wants bytes: 6 becomes 24. With 36 indices and 10
// instances, the result is 1 call and 120 triangles.
GpuWork DrawTriangles(GLsizei indices, std::size_t first, GLsizei instances) {
  const auto* start = reinterpret_cast<const void*>(first * sizeof(GLuint));
  glDrawElementsInstanced(GL_TRIANGLES, indices, GL_UNSIGNED_INT, start, instances);
  return {1, std::int64_t{indices / 3} * instances};
}

GpuProgram::GpuProgram(const std::string& vertexSource, const std::string& fragmentSource)
    : program(Link(vertexSource, fragmentSource), [](GLuint old) { glDeleteProgram(old); }) {}

// Asks OpenGL once for each name and keeps the answer. An unknown uniform gives -1, which is kept
// too; OpenGL silently ignores values set there.
GLint GpuProgram::Find(const char* uniform) {
  const auto [found, isNew] = uniforms.try_emplace(uniform, -1);
  if (isNew) found->second = glGetUniformLocation(program, uniform);
  return found->second;
}

// All variants of this method write to the program in use, so call Use first.
void GpuProgram::Set(const char* uniform, float value) {
  glUniform1f(Find(uniform), value);
}
void GpuProgram::Set(const char* uniform, const Vec2& value) {
  glUniform2fv(Find(uniform), 1, glm::value_ptr(value));
}
void GpuProgram::Set(const char* uniform, const Vec3& value) {
  glUniform3fv(Find(uniform), 1, glm::value_ptr(value));
}
void GpuProgram::Set(const char* uniform, const Vec4& value) {
  glUniform4fv(Find(uniform), 1, glm::value_ptr(value));
}
void GpuProgram::Set(const char* uniform, const Mat4& value) {
  glUniformMatrix4fv(Find(uniform), 1, GL_FALSE, glm::value_ptr(value));
}
void GpuProgram::Set(const char* uniform, int value) {
  glUniform1i(Find(uniform), value);
}

void GpuTextures::Bind(const TexturePtr& texture, int unit) {
  if (!texture) {
    if (!white) white = MakeWhite();
    return Bind(white, unit);
  }
  glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
  // Entries are compared by owner, not by address, so a new texture can't match the entry of a
  // deleted one.
  const auto known = entries.find(texture);
  if (known == entries.end()) {
    GLuint name = 0;
    glGenTextures(1, &name);
    const auto remove = [](GLuint old) { glDeleteTextures(1, &old); };
    // The upload below copies the whole picture, so all changes up to now count as known.
    entries.emplace(texture, Entry{GpuName(name, remove), texture->changes.size(), texture->repeats});
    glBindTexture(GL_TEXTURE_2D, name);
    return Upload(*texture);
  }
  Entry& copy = known->second;
  glBindTexture(GL_TEXTURE_2D, copy.name);
  if (copy.changes < texture->changes.size()) UploadChanges(*texture, copy.changes);
  copy.changes = texture->changes.size();
  // Edges are set again only if the mode differs from that of the copy.
  if (std::exchange(copy.repeats, texture->repeats) != texture->repeats) SetEdges(*texture);
}

void GpuTextures::Sweep() {
  // Erasing an entry also deletes its OpenGL texture. The white one stays, because this class
  // holds it.
  std::erase_if(entries, [](const auto& entry) { return entry.first.expired(); });
}
