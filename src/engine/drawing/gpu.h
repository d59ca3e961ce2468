#pragma once
#include <GLES3/gl3.h>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/math.h"
#include "engine/drawing/texture.h"

// Owns an object on the graphics card, and deletes it. All classes in this file need a
// current OpenGL context.

class GpuName {
 public:
  using Delete = void (*)(GLuint name);
  GpuName(GLuint name, Delete remove) : name(name), remove(remove) {}
  GpuName(GpuName&& other) noexcept : name(std::exchange(other.name, 0)), remove(other.remove) {}
  GpuName& operator=(GpuName&& other) noexcept {
    std::swap(name, other.name);
    std::swap(remove, other.remove);
    return *this;
  }
  ~GpuName() {
    if (name) remove(name);
  }
  operator GLuint() const { return name; }

 private:
  GLuint name;
  Delete remove;
};

GpuName MakeBuffer();
GpuName MakeVertexArray();
GpuName MakeFrame();
GpuName MakeRenderBuffer();

// Number of draw calls and triangles that the graphics card has received.
struct GpuWork {
  int calls = 0;
  std::int64_t triangles = 0;

  GpuWork& operator+=(const GpuWork& more) {
    calls += more.calls;
    triangles += more.triangles;
    return *this;
  }
};

// Draws triangles of the bound vertex array, using its indices.
GpuWork DrawTriangles(GLsizei indices, std::size_t first, GLsizei instances = 1);

class GpuProgram {
 public:
  GpuProgram(const std::string& vertexSource, const std::string& fragmentSource);
  void Use() const { glUseProgram(program); }
  void Set(const char* uniform, float value);
  void Set(const char* uniform, const Vec2& value);
  void Set(const char* uniform, const Vec3& value);
  void Set(const char* uniform, const Vec4& value);
  void Set(const char* uniform, const Color& value) {
    Set(uniform, Vec4(value.r, value.g, value.b, value.a));
  }
  void Set(const char* uniform, const Mat4& value);
  // For a texture, `value` is the number of its texture unit, which is 0 by default.
  void Set(const char* uniform, int value);

 private:
  GLint Find(const char* uniform);

  GpuName program;
  std::unordered_map<std::string, GLint> uniforms;
};

// The textures on the graphics card. They are deleted when no other code uses them any more.
class GpuTextures {
 public:
  // If `texture` is null, binds a white one.
  void Bind(const TexturePtr& texture, int unit = 0);
  // Deletes textures that no other code uses any more.
  void Sweep();

 private:
  struct Entry {
    GpuName name;
    std::size_t changes; // number of the texture's changes that have been copied
    bool repeats; // edge mode of the copy on the graphics card
  };
  std::map<std::weak_ptr<const Texture>, Entry, std::owner_less<>> entries;
  TexturePtr white;
};
