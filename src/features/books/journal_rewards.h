#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;
struct TableDataJournalItem;
struct TableDataJournalItemList;

// What an entry or a group of the item journal earns: a stat for good, or goods. Include UI/Books/Reward.
class JournalReward : public Component {
 public:
  static void Describe(Kind<JournalReward>& kind);
  void Show(const TableDataJournalItem& group);
  void Show(const TableDataJournalItemList& entry);

 private:
  void Show(int type, std::int32_t id, int count);

  Ref<Sprite> icon;
  Ref<Label> text;
};

// The item as an entry asks for it.
SharedItem ItemOf(const TableDataJournalItemList& entry);
void ShowWanted(UI_ItemObjectSlot& slot, const TableDataJournalItemList& entry);
