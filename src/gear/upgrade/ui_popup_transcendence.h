#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class DimButton;
class Label;
class Price;
class UI_GemInfo;
class UI_ItemRandomOption;
class UI_ItemStatusInfo;
class UI_TranscendenceItemInfo;
enum class Transcendence_Type : std::int32_t;

// Shows the item that is to transcend, the materials, the price and the chance of success.
class UI_PopupTranscendence : public Component {
 public:
  static void Describe(Kind<UI_PopupTranscendence>& kind);
  void OnCreate() override;

  void InitPopup(Transcendence_Type type, const SharedItem& item);
  void ChangeMaterialItemSlot(const SharedItems& materials);
  void OnClick_Transcendence();

 private:
  void SetInitLabel();
  void SetRate();
  std::string WhyNot() const; // returns an empty text if the item can transcend
  SharedItem Sacrifice() const;
  bool Has(ItemKind scroll) const;

  Ref<Label> titleNameLabel, rateInfoTitleLabel, rateSubInfoLabel, costInfoLabel, rateLabel;
  Ref<Price> costLabel;
  Ref<UI_ItemStatusInfo> mainItemInfo;
  Ref<UI_ItemRandomOption> optionGroup;
  Ref<UI_GemInfo> gemSocketGroup;
  Ref<UI_TranscendenceItemInfo> materialItemSlot;
  Ref<SceneObject> protectionPlace, scrollsTitle;
  std::vector<Ref<Label>> lb_AddItemTitle; // for the other item and the two scrolls
  Ref<DimButton> transcendenceButton;

  Transcendence_Type currentType{};
  SharedItem mainItem;
  SharedItems listMaterialItem;
};
