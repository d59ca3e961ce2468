/*
 * Turns table ids into what the player sees of an item: names, descriptions, grades, colours,
 * sprite paths and stat texts. LookOf reads the differently named table columns into one Look,
 * from which the name, grade and picture methods pick their part. Descriptions and sub names read
 * the rows directly, because their texts take different values for each kind. An unknown id gives
 * an empty text or the defaults of Look. The rest calculates related ids for grades, classes and
 * enchants, and turns rewards and PK drops into records to show.
 */
#include "core/settings/edition.h"
#include "engine/base/replaced.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "protocol/field/player_kills.h"
#include "protocol/guild/guild_war.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

namespace {

using Item = GameItem::Item;

constexpr int enchantStep = 5;
constexpr int gradeStep = 1000; // between the ids of an item's grades
constexpr int classStep = 10'000; // between the ids of an item's classes
constexpr int lastGradeOfFirstAtlas = 7;

// Columns that all item tables have, under different names.
struct Look {
  // The views don't own their text, so a Look must not outlive the table rows that it was read
  // from.
  std::string_view name;
  std::string_view icon;
  std::string_view smallBackground;
  std::string_view bigBackground;
  // Stays 1 for currencies and unknown items, so that they count as the lowest grade.
  std::int32_t grade = 1;
  // Stays 0 for tables from which no such column is read, such as those of currencies and skill
  // books.
  std::int32_t gachaDisplayGrade = 0;
};

// Calls the reader only if there is a row, so the readers below needn't check for null.
template <class Row>
std::optional<Look> LookIn(const Row* row, auto read) {
  return row ? std::optional<Look>(read(*row)) : std::nullopt;
}

std::optional<Look> LookOf(ProductType type, std::int32_t id) {
  switch (type) {
    case ProductType::Goods:
      return LookIn(WealthRow(id),
                    [](auto& row) { return Look{row.name_kor, row.IconImage, row.small_bg, row.big_bg}; });
    case ProductType::Equip:
      return LookIn(EquipmentRow(id), [](auto& row) {
        return Look{row.name_kor, row.spriteName, row.bg_small,
                    row.bg_big,   row.grade,      row.gacha_display_grade};
      });
    case ProductType::MaterialItem:
      return LookIn(MaterialRow(id), [](auto& row) {
        // Materials have their grade in the column level.
        return Look{row.name_kor,           row.spriteName, row.sprite_name_bg_small,
                    row.sprite_name_bg_big, row.level,      row.gacha_display_grade};
      });
    case ProductType::UpgradeItem:
      return LookIn(UpgradeItemRow(id), [](auto& row) {
        return Look{row.name_kor,      row.sprite_fullpath, row.sprite_bg_small,
                    row.sprite_bg_big, row.grade,           row.gacha_display_grade};
      });
    case ProductType::SecretBook:
      return LookIn(SkillBookRow(id), [](auto& row) {
        return Look{row.local_name, row.icon_name, row.bg_small, row.bg_big, row.grade};
      });
    case ProductType::ShopItem: // the item that it sells, with the shop's own name and picture
      return LookIn(TableManager::instance->tableDataShopItem.GetData(id), [](auto& row) {
        // The grade and backgrounds come from the item sold. If that has no Look, the defaults
        // remain, and the shop's name and picture are still shown.
        Look look = LookOf(ProductType{row.Goods_Type}, row.Goods_Value).value_or(Look{});
        look.name = row.Goods_Name;
        look.icon = row.Goods_Image;
        return look;
      });
    default:
      return std::nullopt;
  }
}

// Returns an item's pictures. Boxes have pictures, too, although they aren't items of the bag.
Look PicturesOf(ProductType type, std::int32_t id) {
  const auto* box =
      type == ProductType::Gacha ? TableManager::instance->tableDataGachaItem.GetData(id) : nullptr;
  // A box uses one background for both sizes, and its name is left empty because only pictures are
  // asked for here.
  if (box) return {"", box->sprite_name, box->bg_sprite_name, box->bg_sprite_name};
  return LookOf(type, id).value_or(Look{});
}

// The tables write "0" for an empty text.
std::string UnlessZero(std::string text) {
  // Only a text that is exactly "0" is dropped, so "10" stays as it is.
  return text == "0" ? "" : text;
}

bool IsQuestScroll(ItemKind kind) {
  return kind == ItemKind::Q_SCROLL || kind == ItemKind::Q_SCROLL_PARTY;
}

bool DescriptionTakesName(ItemKind kind) {
  return IsQuestScroll(kind) || kind == ItemKind::JOURNAL || kind == ItemKind::SUMMON_ITEM;
}

// Only the table of the given type is asked. Other types and unknown ids fall through to the empty
// text at the end.
std::string SubName(ProductType type, std::int32_t id) {
  if (const auto* row = type == ProductType::Equip ? EquipmentRow(id) : nullptr) return Text(row->sub_name);
  if (const auto* row = type == ProductType::SecretBook ? SkillBookRow(id) : nullptr)
    return Text(row->sub_name);
  if (const auto* row = type == ProductType::MaterialItem ? MaterialRow(id) : nullptr) {
    // The sub name of a quest scroll has a place for its level.
    return IsQuestScroll(ItemKind{row->type}) ? Text(row->sub_name, std::to_string(row->level))
                                              : Text(row->sub_name);
  }
  if (const auto* row = type == ProductType::UpgradeItem ? UpgradeItemRow(id) : nullptr) {
    // The sub name of a stone or gem has a place for its bonus, written out with its value.
    return Text(row->sub_name,
                CommonMethod::GetOptionText(row->option_type, static_cast<float>(row->option_value)));
  }
  return "";
}

std::string Description(const TableDataWealth& row) {
  return Text(row.desc_idx);
}

std::string Description(const TableDataBaseItem& row) {
  return Text(row.unEquipItem_Desc);
}

std::string Description(const TableDataMaterialItem& row) {
  const ItemKind kind{row.type};
  if (DescriptionTakesName(kind)) {
    const int floor = row.infiniteDungeon_Num;
    // The text has one place to fill. A floor of 3 puts "3" there, and a floor of 0 puts the
    // item's own name there.
    return Text(row.item_desc, floor >= 1 ? std::to_string(floor) : Text(row.name_kor));
  }
  // These two kinds tell in their description how much using them gives, so they take the number
  // from the row.
  const bool takesValue = kind == ItemKind::GUILD_POINT_ITEM || kind == ItemKind::STORAGE_EXPAND_TICKET;
  return takesValue ? Text(row.item_desc, std::to_string(row.consum_value)) : Text(row.item_desc);
}

std::string Description(const TableDataUpgradeItem& row) {
  return DescriptionTakesName(ItemKind{row.type}) ? Text(row.item_desc, Text(row.name_kor))
                                                  : Text(row.item_desc);
}

// Fills the places [n1] to [n6] with the least and greatest values that the book can have. The
// percentages and values are stored in hundredths, so 250 is shown as 2.50, while the life times
// are shown as they are.
std::string Description(const TableDataSkillSecretBook& row) {
  const auto hundredths = [](int value) { return Format("{0:F2}", static_cast<float>(value) * 0.01f); };
  const std::pair<std::string_view, std::string> marks[] = {
      {"[n1]", hundredths(row.status_per_min)},          {"[n2]", hundredths(row.status_per_max)},
      {"[n3]", std::to_string(row.status_lifeTime_min)}, {"[n4]", std::to_string(row.status_lifeTime_max)},
      {"[n5]", hundredths(row.status_value_min)},        {"[n6]", hundredths(row.status_value_max)},
  };
  std::string text = Text(row.item_desc);
  // Each pass works on the result of the one before, so all marks are replaced in the same text.
  for (const auto& [mark, value] : marks) text = Replaced(std::move(text), mark, value);
  return text;
}

// The type of the row selects the matching Description overload, which is only called when there
// is a row.
template <class Row>
std::string DescriptionIn(const Row* row) {
  return row ? UnlessZero(Description(*row)) : "";
}

// An empty name also serves as the sign that the table has no such piece, and no record is made
// then.
std::optional<CommonClass::PK_ItemInfo> PkItem(std::int32_t tableId) {
  std::string name = GameItem::GetItemName(ProductType::Equip, tableId);
  if (name.empty()) return std::nullopt;
  return CommonClass::PK_ItemInfo{std::move(name), 1};
}

} // namespace

std::string GameItem::GetItemName(ProductType type, std::int32_t tableId) {
  const auto* page = type == ProductType::MaterialItem ? MaterialRow(tableId) : nullptr;
  // A journal page with a number takes that number into its name. Pages without one, and all other
  // items, use the plain name below.
  if (page && ItemKind{page->type} == ItemKind::JOURNAL && page->infiniteDungeon_Num >= 1) {
    return Text(page->name_kor, std::to_string(page->infiniteDungeon_Num));
  }
  const auto look = LookOf(type, tableId);
  return look ? Text(look->name) : "";
}

std::string GameItem::GetItemSubName(ProductType type, std::int32_t tableId) {
  return UnlessZero(SubName(type, tableId));
}

// Works out the table from the id alone. Types that aren't listed here, such as shop items, have
// no description.
std::string GameItem::GetItemDesc(std::int32_t tableId) {
  switch (GetItemType_ProductType(tableId)) {
    case ProductType::Goods:
      return DescriptionIn(WealthRow(tableId));
    case ProductType::Equip:
      return DescriptionIn(EquipmentRow(tableId));
    case ProductType::MaterialItem:
      return DescriptionIn(MaterialRow(tableId));
    case ProductType::UpgradeItem:
      return DescriptionIn(UpgradeItemRow(tableId));
    case ProductType::SecretBook:
      return DescriptionIn(SkillBookRow(tableId));
    default:
      return "";
  }
}

// An unknown item has grade 1, not 0, because that is the default of Look.
std::int32_t GameItem::GetItemGrade(ProductType type, std::int32_t tableId) {
  return LookOf(type, tableId).value_or(Look{}).grade;
}

std::int32_t GameItem::GetItemGachaDisplayGrade(std::int32_t tableId) {
  return LookOf(GetItemType_ProductType(tableId), tableId).value_or(Look{}).gachaDisplayGrade;
}

Color GameItem::GetItemGradeColor(ProductType type, std::int32_t tableId) {
  // Grades count from 1, the rows of the colour table from 0.
  return GetItemGradeColor(GetItemGrade(type, tableId) - 1);
}

Color GameItem::GetItemGradeColor(std::int32_t gradeLessOne) {
  static constexpr float gradeColor[][3] = {{197, 222, 233}, {180, 236, 178}, {184, 232, 241},
                                            {245, 189, 248}, {248, 229, 164}, {255, 196, 148},
                                            {255, 157, 155}, {255, 157, 155}};
  // The clamp keeps the index inside the eight rows: grade 0 arrives as -1 and gets the first
  // colour, grade 9 arrives as 8 and gets the last.
  const auto& [red, green, blue] = gradeColor[std::clamp(gradeLessOne, 0, 7)];
  // The table holds floats, so the division keeps its fraction: 197 becomes about 0.77.
  return {red / 255, green / 255, blue / 255, 1};
}

std::string GameItem::GetItemGradeName(std::int32_t grade) {
  return Text(fmt::format("IDS_Item_Grade_{}", grade));
}

// Grade 1 gives "D" and grade 8 gives "SR". Grades outside the list give an empty text.
std::string GameItem::GetStringItemGrade(std::int32_t grade) {
  static constexpr const char* letters[] = {"D", "C", "B", "A", "S", "SS", "SSS", "SR"};
  return grade >= 1 && grade <= std::ssize(letters) ? letters[grade - 1] : "";
}

// The 0 is a fixed part of the sprite's name: grade 7 gives item_tag_grade_07.
std::string GameItem::GetItemGradeSmallBGSpriteName(std::int32_t grade) {
  return fmt::format("item_tag_grade_0{}", grade);
}

std::string GameItem::GetItemGradeLargeBGSpriteName(std::int32_t grade) {
  return fmt::format("item_tag_grade_large_0{}", grade);
}

// The sprites are split between two atlases: grade 7 is still in Item_BG, grade 8 is in
// Item_BG_01. The sprite's own name follows the same pattern in both.
std::string GameItem::GetItemGradeRankSpriteName(std::int32_t grade) {
  const auto* atlas = grade > lastGradeOfFirstAtlas ? "UI/prefab/Item_BG_01/" : "UI/prefab/Item_BG/";
  return atlas + GetItemGradeLargeBGSpriteName(grade);
}

std::string GameItem::GetItemGradeHeadLineSpriteName(std::int32_t grade) {
  const auto* atlas = grade > lastGradeOfFirstAtlas ? "UI/prefab/ATL_Common1/" : "UI/prefab/ATL_Common/";
  return fmt::format("{}headline_bg_0{}", atlas, grade);
}

// The sprites count from 1 although the grades start at 4, so grade 4 gives 01 and grade 7 gives
// 04. Other grades get a single space, not an empty text, so a check for empty doesn't notice
// them.
std::string GameItem::GetItemDecoSpriteName(std::int32_t grade) {
  return grade >= 4 && grade <= 7 ? fmt::format("item_deco_grade_0{}", grade - 3) : " ";
}

// Returns an empty text for an unknown item. This includes boxes, which LookOf doesn't know but
// GetIconSpritePath does.
std::string GameItem::GetItemIconPath(ProductType type, std::int32_t tableId, Item::IconProperty property,
                                      Item::IconSize size) {
  const auto look = LookOf(type, tableId);
  if (!look) return "";
  const auto bySize = [size](std::string_view small, std::string_view big) {
    // A size other than Small and Big has no picture.
    return std::string(size == Item::IconSize::Small ? small : size == Item::IconSize::Big ? big : "");
  };
  using enum Item::IconProperty;
  if (property == Icon) return std::string(look->icon);
  if (property == Background) return bySize(look->smallBackground, look->bigBackground);
  if (property == ItemName) return Text(look->name);
  // Has to come before the grade properties, because the default grade of 1 would otherwise give
  // currencies the sprites of the lowest grade. Icon, background and name are answered above,
  // since currencies do have them.
  if (type == ProductType::Goods) return ""; // currencies have no grade
  switch (property) {
    case GradeBGPath:
      return bySize(GetItemGradeSmallBGSpriteName(look->grade), GetItemGradeLargeBGSpriteName(look->grade));
    case GradeName:
      return GetItemGradeName(look->grade);
    case GradeRankPath:
      return GetItemGradeRankSpriteName(look->grade);
    case Deco:
      return GetItemDecoSpriteName(look->grade);
    default:
      return "";
  }
}

std::string GameItem::GetIconSpritePath(ProductType type, std::int32_t tableId) {
  return std::string(PicturesOf(type, tableId).icon);
}

// Any large other than 0 selects the big background.
std::string GameItem::GetIconBGSpritePath(ProductType type, std::int32_t tableId, int large) {
  const Look look = PicturesOf(type, tableId);
  return std::string(large != 0 ? look.bigBackground : look.smallBackground);
}

// Joins the two parts that the other overload returns separately.
std::string GameItem::GetItemOptionText(std::int32_t statusId, float value, OptionTextParts parts) {
  std::string valueText;
  std::string name = GetItemOptionText(statusId, value, valueText, parts);
  // Without a name, the value stands alone. An unknown stat has neither, so the result is empty.
  if (!parts.name || name.empty()) return valueText;
  // The name ends with the space that the other overload adds, so size() - 1 is the position just
  // before it: "Attack " becomes "Attack[-] ".
  if (IsKwEdition()) name.insert(name.size() - 1, "[-]"); // end the name's colour before its last space
  return name + valueText;
}

// Returns the name and writes the value to valueText. If no name is wanted, it returns the value
// as well.
std::string GameItem::GetItemOptionText(std::int32_t statusId, float value, std::string& valueText,
                                        OptionTextParts parts) {
  // Clears the caller's text first, so an unknown stat doesn't leave an old value in it.
  valueText.clear();
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(statusId);
  if (!stat) return "";
  // A negative number of this type already brings its minus, so the stat's own notation is left
  // out below.
  const bool hasOwnSign = stat->type == "value" && value < 0;
  // The scale depends on the stat: thousandths for a sec_type of 1, otherwise hundredths.
  valueText =
      CommonMethod::ExchangeToString(value, stat->type, stat->sec_type == 1 ? 0.001 : 0.01, 2,
                                     parts.sign && !hasOwnSign ? stat->ui_notation : "", stat->sec_type);
  return parts.name ? Text(stat->name_kor) + " " : valueText;
}

// Groups levels by five: 1 to 5 give 1, 6 to 10 give 2. A level below 1 gives 0.
std::int32_t GameItem::GetItemEnchantType(std::int32_t enchantLevel) {
  return enchantLevel < 1 ? 0 : (enchantLevel - 1) / enchantStep + 1;
}

// Gives the place within the group of five: level 5 gives 5, and level 6 starts again at 1. A
// level below 1 also gives 1.
float GameItem::GetItemEnchantCorrentValue(std::int32_t enchantLevel) {
  return static_cast<float>(enchantLevel < 1 ? 1 : (enchantLevel - 1) % enchantStep + 1);
}

// Returns the id under which the enchant rows of a piece are stored. Where all grades share the
// rows of the first, a piece of grade 3 is looked up at its id minus 2000. Otherwise the piece
// uses its own id, and an unknown piece gives 0.
std::int32_t GameItem::GetItemEnchantIndex(std::int32_t tableId) {
  const auto* row = EquipmentRow(tableId);
  if (!row) return 0;
  const bool gradesShareRows = !IsKwEdition() && row->enchant_guard_item_id != 0;
  return gradesShareRows ? tableId - (row->grade - 1) * gradeStep : tableId;
}

// Only subtracts, without asking the tables, so the caller has to know that a lower grade exists.
std::int32_t GameItem::GetLowTableItemGradeID(std::int32_t tableId) {
  return tableId - gradeStep;
}

std::int32_t GameItem::GetItemID_CharacterType(std::int32_t tableId, std::int32_t heroClass) {
  const auto* row = EquipmentRow(tableId);
  // Pieces of a special variety keep their id for all classes. An id without a row is converted
  // like a normal one.
  if (row && ItemVariety{row->item_variety} != ItemVariety::NORMAL) return tableId;
  using enum E_CHARACTER;
  // The place in this list plus one is the class digit in the ids, so the order must not change.
  static constexpr E_CHARACTER classes[] = {LONG_SWARD, Macho, BOW, SORCERER};
  const auto place = std::ranges::find(classes, E_CHARACTER{heroClass});
  // A class that isn't in the list gets the digit 0.
  const int digit = place == std::end(classes) ? 0 : static_cast<int>(place - classes) + 1;
  // Replaces the ten-thousands digit. For 1,023,005 and BOW, the old digit is 2 and the new one 3,
  // which gives 1,033,005.
  return tableId + (digit - tableId / classStep % 10) * classStep;
}

void GameItem::Converter_GetItemInfo(const CSPACKET_GUILD_WAR_REWARD& reward, SharedItems& shown) {
  const std::pair<WealthType, std::int64_t> gains[] = {
      {WealthType::Gold, reward.nMemberGold},
      {WealthType::guild_Contribution, reward.mMemberContribution},
      {WealthType::GuildPoint, reward.nMemberGuildPoint}};
  for (const auto& [wealth, amount] : gains) {
    const auto id = static_cast<std::int32_t>(wealth);
    // A currency's table id is the number of its wealth type, and it serves as the unique id, too.
    // Gains of 0 aren't shown.
    if (amount != 0) shown.push_back(MakeItem(ProductType::Goods, id, id, amount));
  }
}

std::optional<CommonClass::PK_ItemInfo> GameItem::GetPkDropItemInfo(const Receive_PK_DropItem_Get& won) {
  return PkItem(static_cast<std::int32_t>(won.info.equipiteminfo.itemID));
}

// The message names the lost piece only by its unique id, so the table id has to come from the
// equipment sets. Call this while the piece is still in them, since removing it from the bag takes
// it out of its set.
std::optional<CommonClass::PK_ItemInfo> GameItem::GetPkDropItemInfo(const Receive_PK_Item_Drop& lost) const {
  const SharedItem piece = GetQuickEquipItemData(static_cast<std::int64_t>(lost.info.nDropEquipItemDBIdx));
  return piece ? PkItem(piece->GetTableID()) : std::nullopt;
}
