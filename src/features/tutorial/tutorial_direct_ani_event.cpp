/*
 * Gives an animation clip functions to call by name, for music, captions and the return to the
 * lobby. Captions are looked up by GroupID and line number and reach the label through ShowTitle,
 * which also hides them.
 */
#include "features/tutorial/tutorial_direct_ani_event.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/quest_popups.h"

COMPONENT(TutorialDirect_AniEvent);

void TutorialDirect_AniEvent::Describe(Kind<TutorialDirect_AniEvent>& kind) {
  kind.Member("title", &TutorialDirect_AniEvent::title);
  kind.Member("GroupID", &TutorialDirect_AniEvent::GroupID);
  kind.Operation("AniEventPlaySound", &TutorialDirect_AniEvent::AniEventPlaySound);
  kind.Operation("AniEventPlayTitle", &TutorialDirect_AniEvent::AniEventPlayTitle);
  kind.Operation("AniEventStopTitle", &TutorialDirect_AniEvent::AniEventStopTitle);
  kind.Operation("AniEventEndScene", &TutorialDirect_AniEvent::AniEventEndScene);
}

void TutorialDirect_AniEvent::AniEventPlaySound(const std::string&) {
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOGIN, true);
}

void TutorialDirect_AniEvent::AniEventPlayTitle(int num) {
  if (!title) return;
  const auto tables = TableManager::instance;
  // Without tables or lines for this group there is nothing to caption, so the conversation popup
  // is closed instead.
  if (!tables || tables->tableConversation.GetCount(GroupID) == 0)
    return CommonMethod::CreateEventClosePopupConversation();
  // An unknown number leaves the current caption standing.
  if (const auto* line = tables->tableConversation.GetData(GroupID, num))
    ShowTitle(CommonMethod::WithCommas(line->text), true);
}

void TutorialDirect_AniEvent::ShowTitle(std::string_view text, bool show) const {
  if (!title) return;
  // Sets the text before activating the object, so the previous caption doesn't reappear.
  title->GetBelow<Label>(true)->SetText(text);
  title->SetActive(show);
}

Routine TutorialDirect_AniEvent::AniEventEndScene() {
  // Holds the scene for half a second before leaving it.
  co_await Seconds(0.5);
  CommonMethod::GotoLobby();
}
