#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;
struct TableDataJournalItem;
struct TableDataJournalItemList;

// Shows the reward of an entry or a group of the item journal: a lasting stat or an item. Belongs to the
// template UI/Books/Reward.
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

// Returns a sample of the item that the entry takes.
SharedItem ItemOf(const TableDataJournalItemList& entry);
// Returns why the bag has nothing for the entry, for the player who touches its button.
std::string WhyNotRegisterable(const TableDataJournalItemList& entry);
void ShowWanted(UI_ItemObjectSlot& slot, const TableDataJournalItemList& entry);
