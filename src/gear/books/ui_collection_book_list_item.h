#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/kind.h"
#include "ui/lists/row_pool.h"

class DimButton;
class Label;
class ProgressBar;
class Sprite;
struct TableDataJournalStat;

NAMED_ENUM(CollectionBookItemType, int, NONE, AREA, SUB_AREA, MONSTER)

// A page of the monster book: its table row, and the number of souls in it.
struct CollectionBookInfo {
  const TableDataJournalStat* TbInfo = nullptr;
  std::int64_t Value = 0;
  // True if there are enough souls for a new level or, on the last page, an exchange.
  bool LevelUpCheck() const;
};

// Returns the stat's value, such as "10" or "1.5%".
std::string BookValueText(const TableDataJournalStat& page);
std::string BookStatName(const TableDataJournalStat& page);
std::string BookLevelText(const TableDataJournalStat& page); // "Lv.2", or "MAX"
std::string BookMonsterName(const TableDataJournalStat& page);

// A row of the book: an area, a part of one, or a monster.
class UI_CollectionBookListItem : public Component {
 public:
  static void Describe(Kind<UI_CollectionBookListItem>& kind);

  void ShowArea(int place, std::string_view name, bool isSelected, bool hasDot);
  void ShowMonster(int place) { index = place; }

  void ButtonClick();
  void MoveButtonClick();
  void LevelupButtonClick();
  void InfoButtonClick();

  CollectionBookItemType TYPE{};
  RowPool<UI_CollectionBookListItem> subRows; // parts of an area

 private:
  int index = 0;
  Ref<Label> name;
  Ref<SceneObject> selected, dot;
};

class UI_CollectionBookMonsterItem : public Component {
 public:
  static void Describe(Kind<UI_CollectionBookMonsterItem>& kind);
  void Show(int place, const CollectionBookInfo& page);

 private:
  Ref<Label> name, count, held, levelNow, statNow, levelNext, statNext, lastLevel, lastStat, gift, giftName,
      action;
  Ref<Sprite> icon, grade, giftIcon;
  Ref<ProgressBar> gauge;
  Ref<SceneObject> info, maxInfo;
  Ref<DimButton> levelUp;
};
