#include "features/tutorial/prologue_manager.h"

#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "entry/steps/entry_manager.h"
#include "tables/rows/table_parser.h"
#include "tables/rows/text_tables.h"

COMPONENT(PrologueManager);

void PrologueManager::Describe(Kind<PrologueManager>& kind) {
  kind.Extends<StoryPlayer>();
  kind.Widget("PrologueCamera", &PrologueManager::prologueCamera);
}

void PrologueManager::OnEnable() {
  secondsBeforeSkip = 1;
  isBuiltIn = true;
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::PROLOGUE, true, isBuiltIn);
  Begin(prologueCamera);
}

std::string PrologueManager::LineOf(std::int32_t group, std::int32_t number) const {
  // Read the lines from a table that is installed with the client, because the others may not have been
  // downloaded yet.
  static std::map<std::string, TableParserTwokey<TableDataConversation>> narrations;
  const std::string path = "NotBundle/Data/Table/GameData/Narration_" + GameOption::GetNationCode();
  const auto* row = narrations.try_emplace(path, path).first->second.GetData(group, number);
  return row ? row->text : std::string();
}

// Hides the prologue. The title screen behind it stays until the bundles are downloaded.
void PrologueManager::End() {
  if (EntryManager::instance) EntryManager::instance->ClosePrologue();
}
