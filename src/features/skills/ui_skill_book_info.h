#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/kind.h"
#include "tables/rows/kinds/item_kinds.h"

class Label;
class Sprite;
class UI_CompareValue;
class UI_ItemObjectSlot;
struct SecretBook;

enum class SkillBook_OptionIndex : std::int32_t { PERCENT, LIFE_TIME, VALUE };

// What the three options of a book come to, in the order above; empty for those that it hasn't.
std::array<std::string, 3> OptionTextsOf(const SecretBook& book);

// A book in short: its name, and a line for each option.
class UI_SkillBookInfo : public Component {
 public:
  static void Describe(Kind<UI_SkillBookInfo>& kind);
  void InitSkillBookInfo(const SecretBook* book); // none: says so

 private:
  Ref<Label> skillBook_name;
  std::vector<Ref<Label>> listOption_title, listOption_value;
  Ref<SceneObject> obj_group_option, obj_none_option;
};

// A skill book with its options, and how another one differs from it.
class UI_SkillBookStatusInfo : public Component {
 public:
  static void Describe(Kind<UI_SkillBookStatusInfo>& kind);

  void InitItemStatusInfo(const std::shared_ptr<SecretBook>& book); // none: an empty place
  // How much better or worse the second one is.
  void SetAddValue(bool isShow, const SecretBook* equipItem, const SecretBook* compareItem);

 private:
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<SceneObject> itemParent, notSubStat;
  Ref<Label> lb_name;
  std::vector<Ref<Label>> listSubStat;
  std::vector<Ref<UI_CompareValue>> listSubCompareValue;
};

// The picture of a skill at work.
class UI_SkillPreview : public Component {
 public:
  static void Describe(Kind<UI_SkillPreview>& kind);
  void InitPriview(std::int32_t skillId);
  void OnClick_ClosePopup();

 private:
  Ref<Sprite> img_priview;
};
