/*
 * Moves, scales and fades an object along a list of timed keys. Play sets the time to 0 and poses
 * at once, so the first frame already shows the start; each later frame adds its game time and
 * poses again until the length is reached.
 */
#include "engine/animation/clip_player.h"

#include "engine/base/game_time.h"
#include "engine/widgets/widget.h"

COMPONENT(ClipPlayer);

void ClipKey::Describe(RecordMembers<ClipKey>& members) {
  members.Member("at", &ClipKey::at);
  members.Member("position", &ClipKey::position);
  members.Member("scale", &ClipKey::scale);
  members.Member("alpha", &ClipKey::alpha);
}

void ClipPlayer::Describe(Kind<ClipPlayer>& kind) {
  kind.Name("clip");
  kind.Member("length", &ClipPlayer::length);
  kind.Member("loop", &ClipPlayer::loop);
  kind.Member("playWhenShown", &ClipPlayer::playWhenShown);
  kind.Member("key", &ClipPlayer::keys);
  kind.Operation("Play", &ClipPlayer::Play);
  kind.Operation("Stop", &ClipPlayer::Stop);
}

void ClipPlayer::Play() {
  playing = true;
  time = 0;
  Pose();
}

void ClipPlayer::OnShown(bool shown) {
  playing = false;
  if (shown && playWhenShown) Play();
}

void ClipPlayer::OnAnimate() {
  if (!playing) return;
  time += Time().delta;
  if (time >= length) {
    // A length of 0 can't loop, because fmod by 0 gives no number. With length 2, a time of 2.1
    // wraps to 0.1, so the loop doesn't lose the surplus.
    playing = loop && length > 0;
    time = playing ? std::fmod(time, length) : length;
  }
  Pose();
}

void ClipPlayer::Pose() const {
  if (keys.empty()) return;
  const auto after =
      std::find_if(keys.begin(), keys.end(), [this](const ClipKey& key) { return key.at > time; });
  const ClipKey& to = after == keys.end() ? keys.back() : *after;
  const ClipKey& from = after == keys.begin() ? to : *std::prev(after);
  // Before the first key and after the last, both keys are the same one, so the part is 1 and
  // nothing is divided by 0.
  const float part = to.at > from.at ? (time - from.at) / (to.at - from.at) : 1;
  Object().SetLocalPosition(Blend(from.position, to.position, part));
  Object().SetLocalScale(Blend(from.scale, to.scale, part));
  const Ref<InterfacePart> seen = Object().GetBelow<InterfacePart>(true);
  if (seen) seen->SetAlpha(Blend(from.alpha, to.alpha, part));
}
