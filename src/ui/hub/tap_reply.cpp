#include "ui/hub/tap_reply.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/lasting_routine.h"
#include "engine/base/game_time.h"
#include "engine/scene/object.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "net/ask_once.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"

COMPONENT(TapReply);

namespace {

constexpr double patience = 1.5; // seconds

double lastReply = 0;

// Returns the key of the text that says why the button opened nothing. In other places it may open something.
std::string_view Reason() {
  if (IsPrivateLobby()) return "IDS_PrivateLobby_NotHere";
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  const bool isElsewhere = IsGuildScene(scene) || (IsField(scene) && scene != E_SceneType::FIELD);
  return isElsewhere ? "IDS_Item_NotHere" : "IDS_System_NotOpenYet";
}

Routine ExplainWhenNothingOpens(double tappedAt, std::string scene) {
  co_await RealSeconds(patience);
  co_await Until([] { return !IsAnythingAsked(); }); // on a slow connection, the window may still open
  if (lastReply >= tappedAt || ActiveScene() != scene) co_return;
  ShowTooltipText(Reason());
}

const DefineHook note(NoteTapReply, &TapReply::Note);

} // namespace

void TapReply::OnStart() {
  if (const auto button = Object().Get<Button>()) button->click.Add(*this, &TapReply::Await);
}

void TapReply::Await() {
  StartLastingRoutine(ExplainWhenNothingOpens(Time().unscaledTime, ActiveScene()));
}

void TapReply::Note() {
  lastReply = Time().unscaledTime;
}
