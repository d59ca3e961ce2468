#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/value_info.h"

class Label;
class Sprite;
class UI_SlotItemChangeOption;
struct BaseEquipItem;

// Lists the random options of an item, each on the line with its number.
class UI_ItemRandomOption : public Component {
 public:
  static void Describe(Kind<UI_ItemRandomOption>& kind);

  void InitItemRandomStatusInfo(const BaseEquipItem& piece);
  void SetDots(std::string_view spriteName);

 private:
  std::vector<Ref<UI_SlotItemChangeOption>> listRandomStat;
  Ref<SceneObject> notRandomStat;
};

// Lists what the gems of an item give. The last line previews a gem that the player is about to put in.
class UI_ItemGemOption : public Component {
 public:
  static void Describe(Kind<UI_ItemGemOption>& kind);

  // Lists the gems of the item, and keeps the preview of a new gem. Leaves out the gem in `takenSocket`,
  // which the new gem would replace.
  void InitGemOptionInfo(const CommonClass::ItemInfo& item, int takenSocket = 0);
  void AddSelectOption(const ValueInfo& option);
  void RemoveSelectOption();

 private:
  void ShowOptions();
  static void SetSubStat(const SceneObject& line, const ValueInfo& option);
  static void SetTextColor(const SceneObject& line, bool isSelected);

  std::vector<Ref<SceneObject>> listGemOptionStat;
  Ref<SceneObject> notGemOptionStat;
  std::vector<ValueInfo> options;
  std::optional<ValueInfo> selectOptionInfo;
};

// Lists what an item's set gives, and shows which of its parts are worn.
class UI_ItemSetOption : public Component {
 public:
  static void Describe(Kind<UI_ItemSetOption>& kind);

  void InitItemSetOption(const CommonClass::ItemInfo& item);
  // Same as `InitItemSetOption`, but for another player, who wears the parts in `worn`.
  void InitItemSetOption_OtherCharacter(std::span<const ItemKind> worn, const CommonClass::ItemInfo& item);

 private:
  void SetOptionStat(Label& line, std::int32_t pieces, std::int32_t statusId, std::int32_t value) const;
  void ShowParts(std::span<const std::int32_t> parts, std::span<const ItemKind> worn, bool isCostume);

  std::vector<Ref<Label>> listSetOption;
  std::vector<Ref<Sprite>> listSetParts;
  Ref<SceneObject> notSetOption;
};
