#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "engine/drawing/bitmap.h"
#include "engine/host/window.h"

class FrameDrawer;

// The whole client: window, drawing and first scene. The owner calls Frame for each frame.
class Client {
 public:
  struct Options {
    std::string scene = "GameOption";
    std::optional<glm::ivec2> size{}; // if empty, the window fits the screen
    bool playsSteps = false;
  };

  // Opens the store and the assets. Call it before reading settings, which need both.
  static void OpenFiles();
  explicit Client(const Options& options);
  ~Client();

  // Returns false on a machine without OpenGL ES 3. Such a machine can only play lists of test steps.
  bool CanDraw() const { return window.CanDraw(); }
  const Window& GetWindow() const { return window; }
  void Frame(double seconds);
  double FrameSeconds() const { return window.FrameSeconds(); }
  // Returns a picture of what the player would see now. Empty if the machine can't draw.
  Bitmap Look() const;

 private:
  Window window;
  std::unique_ptr<FrameDrawer> drawer;
  glm::ivec2 pictureSize{0};
  bool isTyping = false;
  bool hasWarnedOfDisk = false;
};
