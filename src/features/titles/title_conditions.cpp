// Texts about the conditions of titles.
#include "features/titles/ui_nick_name_title.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

namespace {

// Values in the text of each kind of condition. The letter says what the value is: a class, a title, a
// monster, a rank of monsters, the progress, or the needed number. The digit is the index of the condition.
constexpr std::string_view valuesOf[] = {
    "",
    "c0 p0 n0",
    "t0 c1 p1 n1",
    "c0 p0 n0 c1 p1 n1",
    "t0 c1 p1 n1 c2 p2 n2 c3 p3 n3 c4 p4 n4",
    "c0 p0 n0",
    "c0 m0 p0 n0",
    "t0 t1 t2 t3 r4 p4 n4",
    "t0 t1 t2 r3 p3 n3",
    "t0 m1 p1 n1 m2 p2 n2 m3 p3 n3",
    "p0 n0",
    "c0 p0 n0 c1 p1 n1 c2 p2 n2",
    "c0 p0 n0 c1 p1 n1 c2 p2 n2 c3 p3 n3",
    "t0 t1 t2 t3",
    "p0 n0",
    "p0 n0 t0",
};
constexpr int asWritten = 0, ofRanking = 15, ofTime = 16;

template <class Row>
std::string Name(const Row* row, std::string Row::* name) {
  return row ? Text(row->*name) : "";
}

std::string TextOf(const NickTitleInfo& title, char kind, std::size_t place) {
  const TableManager& tables = *TableManager::instance;
  const std::int32_t id = title.Title_Type_Condition[place];
  switch (kind) {
    case 'c':
      return Name(tables.tableBaseCharacter.GetData(title.Title_Type_Job_Condition[place]),
                  &TableDataBaseCharacter::name_kor);
    case 't':
      return Name(tables.tableDataBaseTitle.GetData(id), &TableDataBaseTitle::name);
    case 'm':
      return Name(tables.tableDataWorldMonster.GetData(id), &TableDataWorldMonster::localizeName);
    case 'r':
      return Text(fmt::format("IDS_Title_MobClass_{}", id));
    case 'p':
      if (!title.isGet) return std::to_string(title.nProgressValue[place]);
      [[fallthrough]]; // a title that the hero has is complete
    default:
      return std::to_string(title.Title_Type_Count[place]);
  }
}

} // namespace

std::string UI_NickNameTitle::GetNickNeedCondition(const NickTitleInfo& data) {
  const int kind = data.type_get_desc;
  if (kind == asWritten) return data.title_get_desc;
  if (kind == ofTime) return Text("IDS_Title_Get_Desc_16", std::to_string(data.maxTime));
  if (kind < 0 || kind > ofRanking) return "";
  std::vector<std::string> values;
  for (std::string_view codes = valuesOf[kind]; codes.size() >= 2;
       codes.remove_prefix(std::min<std::size_t>(codes.size(), 3)))
    values.push_back(TextOf(data, codes[0], static_cast<std::size_t>(codes[1] - '0')));
  if (kind != ofRanking) return Text(fmt::format("IDS_Title_Get_Desc_{}", kind), values);
  const bool needsTitle = TableManager::instance->tableDataBaseTitle.GetData(data.Title_Type_Condition[0]);
  return Text(needsTitle ? "IDS_Ranking_Type_Get_Desc_15" : "IDS_Ranking_Type_Get_Desc_15_1", values);
}
