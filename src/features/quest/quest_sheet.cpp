/*
 * Turns a quest's state and its table rows into the texts, colours and markers that a quest window
 * shows. `QuestSheet::Show` draws on the helpers here: `GoalOf` and `TargetOf` build the task
 * line, `DoneCount` gives the progress and `ReceiverOf` names the NPC. Each call to `Show`
 * rewrites all the widgets bound in `Describe`, so nothing of the quest shown before remains. The
 * sheet keeps no quest of its own, so call `Show` again when the quest changes.
 */
#include "features/quest/quest_sheet.h"

#include "engine/base/color.h"
#include "engine/base/replaced.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quest/quest_nodes.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

COMPONENT(QuestSheet);

namespace {

constexpr Color colorScroll = FromRgb(243, 110, 255);
constexpr std::size_t anyOther = 4; // kind of all other quests, whose titles are white

Color ColorOf(const QuestInfo& quest) {
  // Test this first: the scroll colour takes precedence over the colour of the title type.
  if (RepeatTypeOf(quest) == QuestRepeatType::SCROLL_SINGLE) return colorScroll;
  return QuestTitleColor(quest.QuestMMO ? static_cast<std::size_t>(TitleTypeOf(quest)) : anyOther);
}

// Returns the name of the monster that the quest hunts, or of what it gathers.
std::string TargetOf(const TableDataQuestMMO& quest) {
  const TableManager& tables = *TableManager::instance;
  const auto nameOf = [&quest](const auto& table, auto name) {
    // The same id is looked up in a different table for each quest type. An id without a row gives
    // an empty name.
    const auto* row = table.GetData(quest.exception_condition);
    return row ? Text(row->*name) : "";
  };
  switch (QuestTitleType{quest.questType}) {
    case QuestTitleType::BATTLE:
      return nameOf(tables.tableDataWorldMonster, &TableDataWorldMonster::localizeName);
    case QuestTitleType::GATHERING:
      return nameOf(tables.tableDataWorldGimmick, &TableDataWorld_Gimmick::gimmick_name);
    default:
      return "";
  }
}

std::string GoalOf(const QuestInfo& quest) {
  std::string goal =
      CommonMethod::GetQuestLocalText(OfRow(quest, [](const auto& row) { return row.localize_title; }));
  const std::string target = quest.QuestMMO ? TargetOf(*quest.QuestMMO) : "";
  // Without a target the title stays as it is. Otherwise the name takes the place of "[n1]", so
  // "Hunt [n1]" with the target "Wolf" becomes "Hunt Wolf".
  return target.empty() ? goal : Replaced(std::move(goal), "[n1]", target);
}

} // namespace

std::string ReceiverOf(const QuestInfo& quest) {
  // A quest without a `QuestMMO` row must have a `QuestScroll` row, as it is read unchecked.
  const std::int32_t id = quest.QuestMMO ? quest.QuestMMO->npc_end_id : quest.QuestScroll->npcid_condition;
  const auto* npc = TableManager::instance->tableDataNPCPlayer.GetData(id);
  // An id that has no row in the NPC table also leads to the text for handing in on the spot.
  return Text(npc ? npc->localize_nickname : "IDS_QuestInfo_Title_DirectComplete");
}

Color QuestTitleColor(std::size_t kind) {
  constexpr Color colors[] = {FromRgb(255, 123, 109), FromRgb(173, 198, 255), FromRgb(255, 227, 129),
                              FromRgb(175, 255, 169), FromRgb(255, 255, 255)};
  // A kind past the end gets the last colour, white: 2 picks the third entry, while 4 and 9 both
  // pick the fifth.
  return colors[std::min(kind, std::size(colors) - 1)];
}

bool IsGraded(const QuestInfo& quest) {
  using enum QuestTitleType;
  const QuestTitleType kind = TitleTypeOf(quest);
  return kind == BATTLE || kind == MONSTER || kind == GRADE_CLEAR;
}

void ShowGrade(Sprite& badge, eQuestRank rank) {
  constexpr std::string_view lastLetters = "2345";
  const auto index = static_cast<std::size_t>(rank);
  // Rank 0 passes "2" and rank 3 passes "5". For any other value, negative ones included because
  // the cast makes them huge, the badge keeps its sprite.
  if (index < lastLetters.size())
    badge.SetName(CommonMethod::ChangeSpriteName_Last(badge.Name(), lastLetters.substr(index, 1)));
}

int DoneCount(const QuestInfo& quest) {
  const int needed = CountConditionOf(quest);
  // The server doesn't list the count of a quest once its talk was held or its reward received. Show the full
  // count.
  if (quest.IsMeet || quest.Reward) return std::max(needed, quest.CurCount);
  // At level 30, a quest that needs level 25 shows 25. Other counts aren't capped, so 12 of 10
  // stays 12.
  return TitleTypeOf(quest) == QuestTitleType::LEVELUP ? std::min(UserInfo::instance().GetLevel(), needed)
                                                       : quest.CurCount;
}

void QuestSheet::Describe(Kind<QuestSheet>& kind) {
  kind.Widget("LabelTitle", &QuestSheet::questTitleLabel);
  kind.Widget("Summary/lbl_title", &QuestSheet::titleLabel);
  kind.Widget("Summary/lbl_discription", &QuestSheet::descriptionLabel);
  kind.Widget("Summary/Progress", &QuestSheet::statusProgressObject);
  kind.Widget("Summary/Complete", &QuestSheet::statusCompleteObject);
  kind.Widget("Contents/Npc/lbl_name", &QuestSheet::npcLabel);
  kind.Widget("Contents/Location/lbl_name", &QuestSheet::placeLabel);
}

void QuestSheet::Show(const QuestInfo& quest) {
  const auto text = [&quest](const auto& key) { return CommonMethod::GetQuestLocalText(OfRow(quest, key)); };
  const int needed = CountConditionOf(quest);
  const std::string count = fmt::format("{}/{}", DoneCount(quest), needed);
  questTitleLabel->SetText(TitleOf(quest));
  titleLabel->SetText(fmt::format("{} {}", GoalOf(quest), count));
  titleLabel->color = ColorOf(quest);
  const std::string description = text([](const auto& row) { return row.localize_description; });
  // A quest that needs no count gets its description alone, without "0/0" after it.
  descriptionLabel->SetText(needed > 0 ? fmt::format("{}   {}", description, count) : description);
  npcLabel->SetText(ReceiverOf(quest));
  placeLabel->SetText(text([](const auto& row) { return row.localize_description_detail; }));
  // `Complete` counts only while the quest is proceeding. A quest that is neither proceeding nor
  // done shows neither marker, and the two never show together.
  const bool isDone = quest.IsMeet || quest.Reward || (quest.Proceeding && quest.Complete);
  statusCompleteObject->SetActive(isDone);
  statusProgressObject->SetActive(quest.Proceeding && !isDone);
}
