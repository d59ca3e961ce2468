#include "engine/host/window.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <csignal>
#include <optional>

#include "engine/base/log.h"
#include "engine/drawing/bitmap.h"
#include "engine/drawing/quality.h"
#include "engine/host/application.h"
#include "engine/host/sdl_part.h"

static_assert(Key::Keypad1 == Key(SDLK_KP_1) && Key::KeypadPeriod == Key(SDLK_KP_PERIOD) &&
              Key::F12 == Key(SDLK_F12) && Key::PageUp == Key(SDLK_PAGEUP) && Key::Up == Key(SDLK_UP) &&
              Key::End == Key(SDLK_END) && Key::LeftAlt == Key(SDLK_LALT) && Key::RightAlt == Key(SDLK_RALT));

namespace {

struct CloseWindow {
  void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};
struct CloseContext {
  void operator()(void* context) const { SDL_GL_DeleteContext(context); }
};
using WindowHandle = std::unique_ptr<SDL_Window, CloseWindow>;
using ContextHandle = std::unique_ptr<void, CloseContext>;

void AskForOpenGl() {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
}

bool DrawsOffScreen() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return !driver || std::string_view(driver) == "offscreen";
}

std::string_view OpenGlText(GLenum name) {
  const auto* text = reinterpret_cast<const char*>(glGetString(name));
  return text ? text : "";
}

bool DrawsInSoftware() {
  const std::string_view driver = OpenGlText(GL_RENDERER);
  return driver.starts_with("llvmpipe") || driver.starts_with("softpipe") ||
         driver.find("SwiftShader") != std::string_view::npos;
}

// Opens the display. If there is none, draws off screen.
bool OpenDisplay() {
  // Skip the search if no display is set, because the display libraries would print errors.
  if (!SDL_getenv("DISPLAY") && !SDL_getenv("WAYLAND_DISPLAY"))
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (!StartSdlPart(SDL_INIT_VIDEO)) {
    LogWarning("No display, nothing is drawn: {}", SDL_GetError());
    return false;
  }
  if (DrawsOffScreen() && !SDL_getenv("SDL_VIDEODRIVER")) {
    LogWarning("There is no display: the client continues without a window.");
  }
  return true;
}

// Returns the part of the screen that no task bar covers, without the room for the window's frame. Before
// there is a window, its frame isn't known and counts as 0.
std::optional<SDL_Rect> UsableScreen(SDL_Window* window) {
  SDL_Rect usable;
  if (DrawsOffScreen() || SDL_GetDisplayUsableBounds(0, &usable) != 0) return std::nullopt;
  int top = 0, left = 0, bottom = 0, right = 0;
  if (window) SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  return SDL_Rect{usable.x + left, usable.y + top, usable.w - left - right, usable.h - top - bottom};
}

// Returns 720 lines at 16:9, or fewer if they don't fit the screen. If `followsScreen` is true, a large
// screen gets more: two thirds of its height.
glm::ivec2 SizeForScreen(bool followsScreen, SDL_Window* window = nullptr) {
  constexpr glm::ivec2 usual{1280, 720};
  const auto usable = UsableScreen(window);
  if (!usable) return usual;
  const int wanted = followsScreen ? std::max(usable->h * 2 / 3, usual.y) : usual.y;
  const int lines = std::min({wanted, usable->h, usable->w * 9 / 16});
  return {lines * 16 / 9, lines};
}

// Waits until the window has its frame, which the window manager draws a moment after the window has opened.
// Returns after 0.1 s at the latest, because some window managers never draw one.
void AwaitFrame(SDL_Window* window) {
  int top = 0;
  for (int i = 0; i < 20 && SDL_GetWindowBordersSize(window, &top, nullptr, nullptr, nullptr) == 0; ++i) {
    if (top > 0) return;
    SDL_Delay(5);
    SDL_PumpEvents();
  }
}

WindowHandle OpenWindow(const std::string& title, int width, int height) {
  constexpr int anywhere = SDL_WINDOWPOS_CENTERED;
  return WindowHandle(SDL_CreateWindow(title.c_str(), anywhere, anywhere, width, height,
                                       SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
}

Key KeyOf(const SDL_Keysym& pressed) {
  const SDL_Scancode place = pressed.scancode;
  if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return Key('a' + (place - SDL_SCANCODE_A));
  if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) return Key('1' + (place - SDL_SCANCODE_1));
  if (place == SDL_SCANCODE_0) return Key('0');
  return pressed.sym == SDLK_AC_BACK ? Key::Escape : Key(pressed.sym);
}

bool IsFullScreenKey(const SDL_Keysym& pressed) {
  return pressed.sym == SDLK_F11 || (pressed.sym == SDLK_RETURN && (pressed.mod & KMOD_ALT) != 0);
}

} // namespace

struct Window::Parts {
  WindowHandle window;
  ContextHandle context;
  glm::ivec2 sizeWithoutWindow;
  // Owner of each touch number: a finger or the mouse.
  std::vector<std::optional<SDL_FingerID>> fingers;
  std::vector<WindowEvent> events;

  int swapInterval = 1; // refreshes of the screen for each picture
  bool paused = false;
  bool keepsAwake = false; // the screen stayed awake before the pause

  glm::ivec2 Size() const;
  int RefreshRate() const;
  int WantedInterval() const;
  void ToggleFullScreen();
  void FitScreen(bool followsScreen);
  glm::ivec2 FilledSize() const;
  glm::ivec2 PictureSize() const;
  Vec2 ToPicture(Vec2 fromTopLeft) const;
  void Touch(SDL_FingerID finger, TouchPhase phase, Vec2 position);
  void Finger(const SDL_TouchFingerEvent& event, TouchPhase phase);
  Vec2 MousePosition(int x, int y) const;
  void Pause(bool pause);
  void Hand(const SDL_Event& event);
  void HandWindowEvent(const SDL_WindowEvent& event);
};

namespace {

constexpr SDL_FingerID mouse = -1;

volatile std::sig_atomic_t isAskedToClose = 0;

// Lets Ctrl+C and `kill` close the window, so that the game ends in order.
bool CloseOnSignals() {
  for (const int signal : {SIGINT, SIGTERM}) {
    struct sigaction action{};
    if (sigaction(signal, nullptr, &action) != 0 || action.sa_handler != SIG_DFL) continue;
    action.sa_handler = [](int) { isAskedToClose = 1; };
    sigaction(signal, &action, nullptr);
  }
  return true;
}

} // namespace

int RefreshesPerPicture(int refreshRate, int picturesPerSecond) {
  return std::max(static_cast<int>(std::lround(refreshRate / std::max<double>(picturesPerSecond, 1))), 1);
}

Window::Window(const std::string& title, std::optional<glm::ivec2> size) : parts(std::make_unique<Parts>()) {
  // The desktop shows this name in its task bar and sound mixer. SDL reads the second one when it starts.
  SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
  SDL_setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), 0);
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  const bool hasDisplay = OpenDisplay();
  parts->sizeWithoutWindow = size ? *size : SizeForScreen(false);
  if (!hasDisplay) return;
  SDL_StopTextInput();
  AskForOpenGl();
  SDL_GL_LoadLibrary(nullptr);
  parts->window = OpenWindow(title, parts->sizeWithoutWindow.x, parts->sizeWithoutWindow.y);
  if (parts->window) parts->context.reset(SDL_GL_CreateContext(parts->window.get()));
  if (parts->context) {
    SDL_GL_SetSwapInterval(1);
    quality.hasGraphicsCard = DrawsOffScreen() || !DrawsInSoftware();
    // Only a graphics card fills a larger window as fast as the usual one.
    if (!size) parts->FitScreen(quality.hasGraphicsCard);
    return;
  }
  LogWarning("No OpenGL ES 3, nothing is drawn: {}", SDL_GetError());
  parts->window.reset();
}

// Don't unload SDL and the OpenGL driver: drivers lose memory each time they are loaded.
Window::~Window() = default;

void Window::SetIcon(const Bitmap& icon) {
  if (!parts->window) return;
  constexpr int bytesPerPixel = 4;
  Bitmap copy = icon; // SDL only reads it, but asks for a pointer that can write
  const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
      SDL_CreateRGBSurfaceWithFormatFrom(copy.pixels.data(), copy.width, copy.height, 8 * bytesPerPixel,
                                         copy.width * bytesPerPixel, SDL_PIXELFORMAT_RGBA32),
      &SDL_FreeSurface);
  if (surface) SDL_SetWindowIcon(parts->window.get(), surface.get());
}

bool Window::CanDraw() const {
  return parts->context != nullptr;
}

std::string Window::GraphicsDriver() const {
  return CanDraw() ? fmt::format("{}, {}", OpenGlText(GL_RENDERER), OpenGlText(GL_VERSION)) : "";
}

bool Window::IsOffScreen() const {
  return !parts->window || DrawsOffScreen();
}

bool Window::IsHidden() const {
  return parts->window &&
         (SDL_GetWindowFlags(parts->window.get()) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED)) != 0;
}

glm::ivec2 Window::Size() const {
  return parts->Size();
}

glm::ivec2 Window::PictureSize() const {
  return parts->PictureSize();
}

void Window::Present() {
  if (!CanDraw()) return;
  const int interval = parts->WantedInterval();
  if (std::exchange(parts->swapInterval, interval) != interval) SDL_GL_SetSwapInterval(interval);
  SDL_GL_SwapWindow(parts->window.get());
}

double Window::FrameSeconds() const {
  constexpr int mostWhileHidden = 30;
  if (IsHidden()) return 1.0 / std::clamp(targetFrameRate, 1, mostWhileHidden);
  if (!quality.hasGraphicsCard || IsOffScreen()) return 1.0 / std::max(targetFrameRate, 1);
  return static_cast<double>(parts->WantedInterval()) / parts->RefreshRate();
}

void Window::AcceptText(bool accept) {
  accept ? SDL_StartTextInput() : SDL_StopTextInput();
}

std::vector<WindowEvent> Window::TakeEvents() {
  [[maybe_unused]] static const bool closesOnSignals = CloseOnSignals();
  if (isAskedToClose != 0) {
    isAskedToClose = 0;
    parts->events.push_back(QuitEvent{});
  }
  SDL_Event event;
  while (SDL_PollEvent(&event)) parts->Hand(event);
  return std::exchange(parts->events, {});
}

glm::ivec2 Window::Parts::Size() const {
  glm::ivec2 size = sizeWithoutWindow;
  if (window) SDL_GL_GetDrawableSize(window.get(), &size.x, &size.y);
  return size;
}

int Window::Parts::RefreshRate() const {
  SDL_DisplayMode mode;
  const bool isKnown =
      window && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window.get()), &mode) == 0;
  return isKnown && mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

// The settings' frame rates are those of phones. A graphics card draws twice as many without effort. Only the
// lowest one stays as it is, because a player chooses it to spare his battery.
int Window::Parts::WantedInterval() const {
  constexpr int lowest = 15;
  const int wanted = targetFrameRate <= lowest ? targetFrameRate : 2 * targetFrameRate;
  return quality.hasGraphicsCard ? RefreshesPerPicture(RefreshRate(), wanted) : 0;
}

void Window::Parts::ToggleFullScreen() {
  const bool isFull = (SDL_GetWindowFlags(window.get()) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
  SDL_SetWindowFullscreen(window.get(), isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

// Puts the window with its frame into the middle of the part of the screen that no task bar covers.
void Window::Parts::FitScreen(bool followsScreen) {
  AwaitFrame(window.get());
  const auto usable = UsableScreen(window.get());
  if (!usable) return;
  const glm::ivec2 size = SizeForScreen(followsScreen, window.get());
  SDL_SetWindowSize(window.get(), size.x, size.y);
  SDL_SetWindowPosition(window.get(), usable->x + (usable->w - size.x) / 2,
                        usable->y + (usable->h - size.y) / 2);
}

// Returns the part of the window that the picture fills. The interface needs at least 16:9, so a narrower
// window has bars above and below.
glm::ivec2 Window::Parts::FilledSize() const {
  const glm::ivec2 size = Size();
  if (DrawsOffScreen()) return size;
  return {size.x, std::min(size.y, (size.x * 9 + 15) / 16)};
}

glm::ivec2 Window::Parts::PictureSize() const {
  const glm::ivec2 size = FilledSize();
  if (quality.lines <= 0 || size.y <= quality.lines) return size;
  return {size.x * quality.lines / size.y, quality.lines};
}

// Converts fractions of the window's size, from the top left, to pixels of the picture.
Vec2 Window::Parts::ToPicture(Vec2 fromTopLeft) const {
  const float stretch = static_cast<float>(Size().y) / static_cast<float>(std::max(FilledSize().y, 1));
  return Vec2(fromTopLeft.x, 0.5f + (0.5f - fromTopLeft.y) * stretch) * Vec2(PictureSize());
}

void Window::Parts::Touch(SDL_FingerID finger, TouchPhase phase, Vec2 position) {
  auto held = std::find(fingers.begin(), fingers.end(), finger);
  if (phase == TouchPhase::Began) {
    if (held == fingers.end()) held = std::find(fingers.begin(), fingers.end(), std::nullopt);
    if (held == fingers.end()) held = fingers.insert(held, finger);
    *held = finger;
  }
  if (held == fingers.end()) return;
  events.push_back(TouchEvent{static_cast<int>(held - fingers.begin()), phase, position});
  if (phase == TouchPhase::Ended || phase == TouchPhase::Canceled) held->reset();
}

void Window::Parts::Finger(const SDL_TouchFingerEvent& event, TouchPhase phase) {
  Touch(event.fingerId, phase, ToPicture({event.x, event.y}));
}

// Converts the mouse's position, which is in points from the top left. One point may be several pixels.
Vec2 Window::Parts::MousePosition(int x, int y) const {
  glm::ivec2 points{1, 1};
  SDL_GetWindowSize(window.get(), &points.x, &points.y);
  return ToPicture(Vec2(x, y) / Vec2(glm::max(points, 1)));
}

// Reports a pause or its end once. Phones report each pause in two ways, and windows are also "restored" when
// they leave full screen.
void Window::Parts::Pause(bool pause) {
  if (std::exchange(paused, pause) == pause) return;
  events.push_back(PauseEvent{pause});
  // Let the screen go dark while the game is away.
  if (pause) {
    keepsAwake = SDL_IsScreenSaverEnabled() == SDL_FALSE;
    SDL_EnableScreenSaver();
  } else if (keepsAwake) {
    SDL_DisableScreenSaver();
  }
}

void Window::Parts::Hand(const SDL_Event& event) {
  switch (event.type) {
    case SDL_FINGERDOWN:
      return Finger(event.tfinger, TouchPhase::Began);
    case SDL_FINGERMOTION:
      return Finger(event.tfinger, TouchPhase::Moved);
    case SDL_FINGERUP:
      return Finger(event.tfinger, TouchPhase::Ended);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return Touch(mouse, event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended,
                   MousePosition(event.button.x, event.button.y));
    case SDL_MOUSEMOTION: {
      const Vec2 position = MousePosition(event.motion.x, event.motion.y);
      events.push_back(HoverEvent{position});
      return Touch(mouse, TouchPhase::Moved, position);
    }
    case SDL_MOUSEWHEEL:
      events.push_back(WheelEvent{event.wheel.preciseY});
      return;
    case SDL_KEYDOWN:
      if (IsFullScreenKey(event.key.keysym)) {
        if (event.key.repeat == 0) ToggleFullScreen();
        return;
      }
      [[fallthrough]];
    case SDL_KEYUP:
      events.push_back(KeyEvent{KeyOf(event.key.keysym), event.type == SDL_KEYDOWN, event.key.repeat != 0});
      return;
    case SDL_TEXTINPUT:
      events.push_back(TextEvent{event.text.text, false});
      return;
    case SDL_TEXTEDITING:
      events.push_back(TextEvent{event.edit.text, true});
      return;
    case SDL_WINDOWEVENT:
      return HandWindowEvent(event.window);
    case SDL_APP_WILLENTERBACKGROUND:
      return Pause(true);
    case SDL_APP_DIDENTERFOREGROUND:
      return Pause(false);
    case SDL_QUIT:
      events.push_back(QuitEvent{});
      return;
  }
}

void Window::Parts::HandWindowEvent(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      events.push_back(FocusEvent{true});
      return;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      events.push_back(FocusEvent{false});
      return;
    case SDL_WINDOWEVENT_MINIMIZED:
      return Pause(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED: // also when a maximised window comes back
      return Pause(false);
  }
}
