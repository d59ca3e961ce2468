#include "ui/sequences/reveal.h"

#include "ui/hub/open_windows.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(Reveal);

void Reveal::Describe(Kind<Reveal>& kind) {
  kind.Member("skipButton", &Reveal::skipButton);
  kind.Operation("Skip", &Reveal::Skip);
}

void Reveal::OnEnable() {
  if (IsPlaying() && !playing.Running()) Finish();
}

void Reveal::Play(Routine steps, std::function<void()> result) {
  playing.Stop();
  showResult = nullptr; // drop the result of the last reveal, which is outdated
  Object().SetActive(true);
  DisableBackKeyWhile(Object());
  SetShown(skipButton, true);
  showResult = std::move(result);
  playing = StartRoutine(PlayAll(std::move(steps)));
}

Routine Reveal::PlayAll(Routine steps) {
  try {
    co_await std::move(steps);
  } catch (...) {
    Finish(); // show the result even after an error, because the player has paid for it
    throw;
  }
  Finish();
}

void Reveal::Skip() {
  playing.Stop();
  Finish();
}

void Reveal::Finish() {
  SetShown(skipButton, false);
  if (const auto show = std::exchange(showResult, nullptr)) show();
}
