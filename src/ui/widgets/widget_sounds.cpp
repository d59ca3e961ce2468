/*
 * Plays interface sounds for clicks and for objects that appear or disappear. Buttons, toggles and
 * choice lists reach PlayFor through a hook that is set while the program's globals are
 * initialized, and bare touch areas add their own handler in OnStart.
 */
#include "ui/widgets/widget_sounds.h"

#include "core/sound/sound_manager.h"
#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/toggle.h"
#include "engine/widgets/touch_area.h"

COMPONENT(UI_ButtonSound);
COMPONENT(UI_EnableObjectSound);

namespace {

// The order must match the names in both SoundType enums, as their values serve as indexes.
constexpr std::array clips{SoundDefine::FX::BTN_1, SoundDefine::FX::BTN_2, SoundDefine::FX::TAB_1,
                           SoundDefine::FX::TAB_2};

// The comma expression makes the assignment part of initializing a constant, so no function has to
// be called for it.
[[maybe_unused]] const bool buttonsSound = (Button::whenClicked = UI_ButtonSound::PlayFor, true);
[[maybe_unused]] const bool togglesSound = (Toggle::whenClicked = UI_ButtonSound::PlayFor, true);
[[maybe_unused]] const bool choicesSound = (ChoiceList::whenClicked = UI_ButtonSound::PlayFor, true);

} // namespace

void UI_ButtonSound::Describe(Kind<UI_ButtonSound>& kind) {
  kind.Member("sound_type", &UI_ButtonSound::sound_type);
}

void UI_ButtonSound::PlayFor(const Component& clicked) {
  const Ref<UI_ButtonSound> own = clicked.Object().Get<UI_ButtonSound>();
  SoundManager::Play(clips[static_cast<int>(own ? own->sound_type : SoundType::BTN_1)]);
}

void UI_ButtonSound::OnStart() {
  const Ref<TouchArea> area = Object().Get<TouchArea>();
  // Buttons and toggles already sound through the hook, and a handler here would play a second
  // sound.
  if (area && !Object().Get<Button>() && !Object().Get<Toggle>())
    area->click.Add(*this, [this] { SoundManager::Play(clips[static_cast<int>(sound_type)]); });
}

void UI_EnableObjectSound::Describe(Kind<UI_EnableObjectSound>& kind) {
  kind.Member("enable_Sound_type", &UI_EnableObjectSound::enable_Sound_type);
  kind.Member("disable_Sound_type", &UI_EnableObjectSound::disable_Sound_type);
}

void UI_EnableObjectSound::OnStart() {
  // OnEnable stays silent before this point, so the first appearance sounds once, from here.
  isStarted = true;
  Play(enable_Sound_type);
}

void UI_EnableObjectSound::OnEnable() {
  if (isStarted) Play(enable_Sound_type);
}

void UI_EnableObjectSound::OnDisable() {
  if (isStarted) Play(disable_Sound_type);
}

void UI_EnableObjectSound::Play(SoundType type) {
  static double last = -1;
  // The time of the last request is shared by all objects, so the first one in a frame wins. NONE
  // is tested first and so doesn't use up the frame's sound.
  if (type == SoundType::NONE || std::exchange(last, Time().unscaledTime) == Time().unscaledTime) return;
  // NONE comes first in this enum, so the index is one less: TAB_1 is 3 and takes clip 2.
  SoundManager::Play(clips[static_cast<int>(type) - 1]);
}
