#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "engine/drawing/bitmap.h"
#include "engine/host/window.h"

class FrameDrawer;

// The parts of the client put together, from its first scene to its end. Who has it says when frames run.
class Client {
 public:
  struct Options {
    std::string scene = "GameOption";
    glm::ivec2 size{1280, 720};
    bool playsSteps = false;
  };

  // Opens the store and the assets, which settings need before there is a client.
  static void OpenFiles();
  explicit Client(const Options& options);
  ~Client();

  // False on a machine without OpenGL ES 3, where only steps can go on.
  bool CanDraw() const { return window.CanDraw(); }
  const Window& GetWindow() const { return window; }
  void Frame(double seconds);
  // What the player would see now; empty where nothing can be drawn.
  Bitmap Look() const;

 private:
  Window window;
  std::unique_ptr<FrameDrawer> drawer;
  glm::ivec2 pictureSize{0};
  bool isTyping = false;
};
