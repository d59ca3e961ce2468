/*
 * Feeds handmade SDL events to a window and checks the engine's events that come out, then checks
 * the pacing of pictures and the reading of bitmap files. Hand() puts events into SDL's queue and
 * returns what the window makes of them. The tests that use it call TakeEvents() first, so that
 * events from opening the window don't mix with their own.
 */
#include "engine/host/window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <csignal>

#include "engine/drawing/bitmap.h"
#include "kit/errors.h"

namespace {

std::vector<WindowEvent> Hand(Window& window, std::initializer_list<SDL_Event> events) {
  // Copies each event, because the list's elements are constant and SDL_PushEvent() takes a
  // pointer to a changeable one.
  for (SDL_Event event : events) SDL_PushEvent(&event);
  return window.TakeEvents();
}

SDL_Event Finger(std::uint32_t type, SDL_FingerID finger, float x, float y) {
  SDL_Event event{};
  // SDL gives finger positions as fractions of the window, from 0 to 1, with y growing downwards.
  event.tfinger = {type, 0, 1, finger, x, y, 0, 0, 1, 0};
  return event;
}

SDL_Event Mouse(std::uint32_t type, int x, int y) {
  SDL_Event event{};
  // Unlike a finger's, a mouse position is in window coordinates.
  event.button = {type, 0, 1, 0, SDL_BUTTON_LEFT, SDL_PRESSED, 1, 0, x, y};
  return event;
}

SDL_Event Press(SDL_Scancode place, SDL_Keycode code) {
  SDL_Event event{};
  event.key = {SDL_KEYDOWN, 0, 1, SDL_PRESSED, 0, 0, 0, {place, code, 0, 0}};
  return event;
}

} // namespace

TEST(Window, NumbersTouchesByTheLowestFreeOne) {
  Window window("Test", glm::ivec2(200, 100));
  window.TakeEvents();
  // Finger 77 gets number 0 and the mouse 1. Lifting 77 frees 0, which finger 78 takes while the
  // mouse keeps 1. Finger 99 never went down, so lifting it yields nothing: six events in, five
  // out.
  const auto events = Hand(window, {
                                       Finger(SDL_FINGERDOWN, 77, 0.25f, 0.1f),
                                       Mouse(SDL_MOUSEBUTTONDOWN, 150, 20),
                                       Finger(SDL_FINGERUP, 77, 0.5f, 0.1f),
                                       Finger(SDL_FINGERDOWN, 78, 0, 1),
                                       Mouse(SDL_MOUSEBUTTONUP, 150, 20),
                                       Finger(SDL_FINGERUP, 99, 0, 0),
                                   });
  // Positions count from the lower left corner. The finger at (0.25, 0.1) in a window of 200 by
  // 100 is at x = 50 and y = 100 - 10 = 90; the mouse at y = 20 is at 80.
  const TouchEvent expected[] = {
      {0, TouchPhase::Began, {50, 90}}, {1, TouchPhase::Began, {150, 80}}, {0, TouchPhase::Ended, {100, 90}},
      {0, TouchPhase::Began, {0, 0}},   {1, TouchPhase::Ended, {150, 80}},
  };
  ASSERT_EQ(events.size(), std::size(expected));
  for (std::size_t i = 0; i < events.size(); ++i) {
    const auto* touch = std::get_if<TouchEvent>(&events[i]);
    ASSERT_TRUE(touch);
    EXPECT_EQ(touch->number, expected[i].number) << i;
    EXPECT_EQ(touch->phase, expected[i].phase) << i;
    EXPECT_LT(glm::distance(touch->position, expected[i].position), 0.01f) << i;
  }
}

TEST(Window, HandsOnKeysAndQuit) {
  Window window("Test", glm::ivec2(200, 100));
  window.TakeEvents();
  SDL_Event quit{};
  quit.type = SDL_QUIT;
  // Letters and digits go by the key's place and not by its label: the place of W gives 'w'
  // although the layout says z there. The back key of a phone counts as Escape.
  const auto events =
      Hand(window, {Press(SDL_SCANCODE_W, SDLK_z), // keys of a French keyboard
                    Press(SDL_SCANCODE_5, SDLK_LEFTPAREN), Press(SDL_SCANCODE_AC_BACK, SDLK_AC_BACK),
                    Press(SDL_SCANCODE_RETURN, SDLK_RETURN), quit});
  ASSERT_EQ(events.size(), 5u);
  const Key expected[] = {Key('w'), Key('5'), Key::Escape, Key::Return};
  for (std::size_t i = 0; i < std::size(expected); ++i)
    EXPECT_EQ(std::get<KeyEvent>(events[i]).key, expected[i]) << i;
  EXPECT_TRUE(std::holds_alternative<QuitEvent>(events[4]));
}

TEST(Window, TurnsSignalsIntoQuitOnlyForProgramsThatReadEvents) {
  GTEST_FLAG_SET(death_test_style, "threadsafe"); // a new process, in which nobody has read events
  Window window("Test", glm::ivec2(200, 100));
  // Runs in a child process, so the signal kills that one and not the test program.
  EXPECT_EXIT(std::raise(SIGTERM), testing::KilledBySignal(SIGTERM), "");
  // The first call makes the program one that reads events. Without it the next signal would end
  // the test program.
  window.TakeEvents();
  std::raise(SIGTERM);
  const auto events = window.TakeEvents();
  ASSERT_EQ(events.size(), 1u);
  EXPECT_TRUE(std::holds_alternative<QuitEvent>(events[0]));
}

TEST(Window, ShowsEachPictureEquallyLong) {
  // At 60, 75 and 144 refreshes per second, with the doubled rates of the settings: low, middle, high, no
  // limit.
  constexpr int wanted[] = {30, 60, 180, 19998};
  // The screen's rate divided by the wanted one is rounded to a whole number, at least 1. For 144:
  // 144 / 30 = 4.8 gives 5, 144 / 60 = 2.4 gives 2, and 144 / 180 = 0.8 gives 1. For 75, 75 / 30 =
  // 2.5 goes up to 3.
  constexpr std::pair<int, std::array<int, 4>> screens[] = {
      {60, {2, 1, 1, 1}}, {75, {3, 1, 1, 1}}, {144, {5, 2, 1, 1}}};
  for (const auto& [rate, refreshes] : screens) {
    for (std::size_t i = 0; i < refreshes.size(); ++i)
      EXPECT_EQ(RefreshesPerPicture(rate, wanted[i]), refreshes[i]) << rate << " " << wanted[i];
  }
}

TEST(Window, TellsOfAPauseOnce) {
  Window window("Test", glm::ivec2(200, 100));
  window.TakeEvents();
  SDL_Event away{}, back{};
  away.window = {SDL_WINDOWEVENT, 0, 1, SDL_WINDOWEVENT_MINIMIZED, 0, 0, 0, 0, 0};
  back.window = {SDL_WINDOWEVENT, 0, 1, SDL_WINDOWEVENT_RESTORED, 0, 0, 0, 0, 0};
  // The first restore has no pause to end and the second minimise finds the window already paused,
  // so four events give two.
  const auto events = Hand(window, {back, away, away, back});
  ASSERT_EQ(events.size(), 2u);
  EXPECT_TRUE(std::get<PauseEvent>(events[0]).paused);
  EXPECT_FALSE(std::get<PauseEvent>(events[1]).paused);
}

TEST(Bitmap, SurvivesAFileAndRefusesADamagedOne) {
  ExpectError("no picture");
  const std::filesystem::path file = std::filesystem::path(testing::TempDir()) / "picture.png";
  Bitmap picture(3, 2);
  // Neighbouring bytes differ, so shifted or swapped colour channels would show in the comparison.
  for (std::size_t i = 0; i < picture.pixels.size(); ++i)
    picture.pixels[i] = static_cast<std::uint8_t>(i * 9 + 3);
  ASSERT_TRUE(SaveBitmap(picture, file));
  const auto loaded = LoadBitmap(file);
  ASSERT_TRUE(loaded);
  EXPECT_EQ(loaded->width, 3);
  EXPECT_EQ(loaded->pixels, picture.pixels);

  // A PNG's signature and header chunk take 33 bytes, so at 40 the header is whole but the picture
  // data is missing.
  std::filesystem::resize_file(file, 40);
  EXPECT_FALSE(LoadBitmap(file));
  EXPECT_FALSE(LoadBitmap("/nowhere.png"));
  EXPECT_FALSE(DecodeBitmap({}));
}
