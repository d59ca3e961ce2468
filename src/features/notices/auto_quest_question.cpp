/*
 * Asks the hero whether quests should run automatically and keeps the answer in the store under a
 * key of his own. AskAboutAutoQuests first loads the stored choice and returns true only if it has
 * opened the question. AnswerAutoQuests saves the answer, lets the errands go on after a yes, and
 * calls for the next notice.
 */
#include "features/notices/auto_quest_question.h"

#include "core/settings/game_option.h"
#include "engine/host/store.h"
#include "features/notices/begining_notice_manager.h"
#include "player/records_of.h"
#include "player/store_key.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/questions.h"
#include "world/hero/errands.h"

namespace {

// Row of the question's settings: whether to ask, and for how many seconds the question stays open.
const TableDataSystemClientCommand* AutoQuestCommand() {
  return ClientCommand(16);
}

std::string KeyOfChoice() {
  return StoreKey(NameOf(E_OptionKeyName::AUTO_QUEST_PROCESS), KeyOwner::Hero);
}

} // namespace

bool AskAboutAutoQuests() {
  // Without a stored choice the default of 1 turns the option on.
  if (GameOption::instance) GameOption::instance->isAutoQuestProcess = Store().GetInt(KeyOfChoice(), 1) != 0;
  const auto* command = AutoQuestCommand();
  // A stored key means the choice is made, even if it was no, so the question isn't repeated.
  if (!command || command->listParams[0] != 1 || Store().Has(KeyOfChoice())) return false;
  // If the scene ends before the hero's answer, he is asked again in the next one.
  const auto answer = [asked = KeyOfChoice()](bool on) {
    // The key was taken when the question opened. If another hero is playing by now, the keys
    // differ and the answer is dropped instead of being stored for the wrong one.
    if (asked == KeyOfChoice()) AnswerAutoQuests(on);
  };
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_Login_Title_Guide"),
                                                  .text = Text("IDS_Function_Desc_01"),
                                                  .yes = Text("IDS_Party_Button_Label_Yes"),
                                                  .no = Text("IDS_Party_Button_Label_No"),
                                                  .onYes = std::bind_front(answer, true),
                                                  .onNo = std::bind_front(answer, false),
                                                  .seconds = command->listParams[1],
                                                  .name = "automatic quests"});
  return true;
}

void ChooseAutoQuests(bool on) {
  if (GameOption::instance) GameOption::instance->SetAutoQuestProcess(on);
  Store().SetInt(KeyOfChoice(), on);
}

void AnswerAutoQuests(bool on) {
  ChooseAutoQuests(on);
  if (on) ThisHero().Of<Errands>().GoOn();
  if (BeginingNoticeManager::instance) CommonMethod::CreateEventImplementNextBeginingNotice();
}
