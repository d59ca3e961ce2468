/*
 * Turns the three options of a skill book into text and shows them in a short summary and in a
 * panel that can also compare two books; a third component shows a skill's picture. The option
 * data passes through OptionsOf, which joins the book's numbers to the stat ids and text keys of
 * its table row, so positions 0 to 2 mean the same in the arrays and label lists. The stat's type
 * then decides how a number is written. InitItemStatusInfo hides the comparison, so SetAddValue
 * has to be called after it.
 */
#include "gear/skills/ui_skill_book_info.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/ui_compare_value.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/base_items.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SkillBookInfo);
COMPONENT(UI_SkillBookStatusInfo);
COMPONENT(UI_SkillPreview);

namespace {

// One option, ready for display: the number comes from the book, the rest from the table. The two
// string views own no text, so use an Option only while the row is at hand.
struct Option {
  std::int32_t value;
  std::int32_t statusId;
  std::string_view title, notation;
};

// The order must stay that of SkillBook_OptionIndex, since callers use the position alone to pick
// a label, a notation or a unit.
std::array<Option, 3> OptionsOf(const SecretBook& book, const TableDataSkillSecretBook& row) {
  return {{{book.Percent, row.status_per_id, row.local_status_per_title, row.local_status_per_notation},
           {book.LifeTime, row.status_lifeTime_id, row.local_status_lifeTime_title,
            row.local_status_lifeTime_notation},
           {book.Value, row.status_value_id, row.local_status_value_title, row.local_status_value_notation}}};
}

// Returns "rate" or "value", or null if the stat is unknown.
const std::string* TypeOf(const Option& option) {
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(option.statusId);
  return stat ? &stat->type : nullptr;
}

} // namespace

std::array<std::string, 3> OptionTextsOf(const SecretBook& book) {
  std::array<std::string, 3> texts;
  const auto* row = SkillBookRow(book.ID);
  if (!row) return texts;
  for (std::size_t i = 0; const Option& option : OptionsOf(book, *row)) {
    // An unknown stat leaves its text empty, but `i` still advances. If only the second stat is
    // unknown, the result is {first, "", third}, and the third text keeps its place.
    if (const std::string* type = TypeOf(option))
      texts[i] = fmt::format("{}  {}", Text(option.title),
                             CommonMethod::ExchangeToString(static_cast<float>(option.value), *type, 0.01, 2,
                                                            option.notation, 0));
    ++i;
  }
  return texts;
}

void UI_SkillBookInfo::Describe(Kind<UI_SkillBookInfo>& kind) {
  using Self = UI_SkillBookInfo;
  kind.Widget("LB_Name", &Self::bookNameLabel);
  kind.Widget("Group_Option", &Self::optionsObject);
  kind.Widget("None", &Self::noOptionObject);
  kind.Member("listOption_title", &Self::listOption_title);
  kind.Member("listOption_value", &Self::listOption_value);
}

// A null book and a book without a table row are treated alike: the general title appears and the
// option group gives way to the "none" object. The option labels keep their old text then, which
// is hidden with their group.
void UI_SkillBookInfo::InitSkillBookInfo(const SecretBook* book) {
  const auto* row = book ? SkillBookRow(book->ID) : nullptr;
  bookNameLabel->SetText(Text(row ? row->local_name : "IDS_SkillBook"));
  optionsObject->SetActive(row != nullptr);
  noOptionObject->SetActive(!row);
  if (!row) return;
  // Both arrays are indexed like OptionsOf. The percentage takes a fixed notation, the duration
  // takes none but gets the text for seconds appended, and only the last option uses the notation
  // from the book's row.
  const std::string_view notations[] = {"IDS_Skill_ui_notation_Rate", "", row->local_status_value_notation};
  const std::string units[] = {"", Text("IDS_Status_Sec"), ""};
  // Both label lists need at least three entries, because `i` runs from 0 to 2 whatever their
  // size.
  for (std::size_t i = 0; const Option& option : OptionsOf(*book, *row)) {
    const std::string* type = TypeOf(option);
    listOption_title[i]->SetText(type ? Text(option.title) : "");
    listOption_value[i]->SetText(type ? CommonMethod::ExchangeToString(static_cast<float>(option.value),
                                                                       *type, 0.01, 2, notations[i], 0) +
                                            units[i]
                                      : "");
    ++i;
  }
}

void UI_SkillBookStatusInfo::Describe(Kind<UI_SkillBookStatusInfo>& kind) {
  using Self = UI_SkillBookStatusInfo;
  kind.Widget("Item_Parent", &Self::itemParent);
  kind.Widget("LB_Name", &Self::nameLabel);
  kind.Widget("None", &Self::notSubStat);
  kind.Member("listSubStat", &Self::listSubStat);
  kind.Member("listSubCompareValue", &Self::listSubCompareValue);
}

void UI_SkillBookStatusInfo::InitItemStatusInfo(const std::shared_ptr<SecretBook>& book) {
  const auto* row = book ? SkillBookRow(book->ID) : nullptr;
  // The slot is made on the first call and reused later, so showing another book doesn't stack a
  // second slot under the parent.
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Small);
  SetShown(itemSlot, row != nullptr);
  if (row) itemSlot->ShowViewOnly(MakeItem(book), ItemSlotSize::Small);
  nameLabel->SetText(row ? Text(row->local_name) : "");
  const auto texts = row ? OptionTextsOf(*book) : std::array<std::string, 3>();
  // The loop follows the number of labels, so the list may hold at most three, the size of
  // `texts`. Without a row the texts are empty, which clears the labels.
  for (std::size_t i = 0; i < listSubStat.size(); ++i) listSubStat[i]->SetText(texts[i]);
  notSubStat->SetActive(!row);
  // Hides figures that a comparison with an earlier book may have left.
  SetAddValue(false, nullptr, nullptr);
}

void UI_SkillBookStatusInfo::SetAddValue(bool isShow, const SecretBook* equipItem,
                                         const SecretBook* compareItem) {
  const auto* row = isShow && equipItem && compareItem ? SkillBookRow(compareItem->ID) : nullptr;
  for (std::size_t i = 0; i < listSubCompareValue.size(); ++i) {
    SetShown(listSubCompareValue[i], row != nullptr);
    // Goes on instead of returning, so that the remaining figures are hidden too.
    if (!row) continue;
    // Both calls use the row of `compareItem`. Of `worn` only the number is read, so the stat and
    // its type are those of the compared book. With 500 there and 300 on the worn book,
    // InitCompareValue gets 500 first, then 300.
    const Option next = OptionsOf(*compareItem, *row)[i], worn = OptionsOf(*equipItem, *row)[i];
    const std::string* type = TypeOf(next);
    listSubCompareValue[i]->InitCompareValue(next.value, worn.value, type ? *type : "");
  }
}

void UI_SkillPreview::Describe(Kind<UI_SkillPreview>& kind) {
  kind.Widget("img_priview", &UI_SkillPreview::previewImage);
  kind.Operation("OnClick_ClosePopup", &UI_SkillPreview::OnClick_ClosePopup);
}

void UI_SkillPreview::InitPriview(std::int32_t skillId) {
  const auto* row = TableManager::instance->tableDataSkillInfo.GetData(skillId);
  if (row) CommonMethod::SetSprite(previewImage, row->preview_path);
}

void UI_SkillPreview::OnClick_ClosePopup() {
  Object().SetActive(false);
}
