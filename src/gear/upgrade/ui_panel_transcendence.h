#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "protocol/items/equipment_upgrade.h"
#include "ui/hub/back_entry.h"

struct BaseEquipItem;
class Label;
class UI_InvenScroll;
class UI_ItemObjectSlot;
class UI_PopupTranscendence;

// Returns true if the item already has the maximum of options or sockets.
bool IsFull(Transcendence_Type type, const BaseEquipItem& piece);

// Uses up another item to get one more option or socket, or its enchant level. The player first chooses one
// of these three in a popup.
class UI_PanelTranscendence : public Component {
 public:
  static void Describe(Kind<UI_PanelTranscendence>& kind);
  void OnCreate() override;

  void OpenPopup(const SharedItem& item);
  void CloseEvent();
  void ChangeMaterialItem(const SharedItems& materials);

  void OnClick_OptionTranscendence() { Choose(Transcendence_Type::OPTION); }
  void OnClick_GemTranscendence() { Choose(Transcendence_Type::GEMSOCKET); }
  void OnClick_EnchantTranscendence() { Choose(Transcendence_Type::ENCHANT); }
  void ClosePopup() { choiceEntry.Close(); }

  Transcendence_Type transcendenceType = Transcendence_Type::SELECT;

 private:
  void CloseChoice();
  void Choose(Transcendence_Type type);
  void InitObject();
  SharedItems SortListData() const;
  bool IsEligible(const CommonClass::ItemInfo& candidate) const;
  void SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;

  Ref<SceneObject> selectTranscendencePopup, transcendenceGroup, scrollNoItemLabel;
  Ref<Label> optionTitleLabel, enchantNote;
  Ref<UI_PopupTranscendence> transcendencePopup;
  Ref<UI_InvenScroll> scrollItem;
  SharedItem selectItem;
  BackEntry choiceEntry;
};
