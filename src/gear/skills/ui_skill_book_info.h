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

// Returns the text of each option, in the order of SkillBook_OptionIndex. Empty for options that the book
// doesn't have.
std::array<std::string, 3> OptionTextsOf(const SecretBook& book);

// Summary of a book: its name, and a line for each option.
class UI_SkillBookInfo : public Component {
 public:
  static void Describe(Kind<UI_SkillBookInfo>& kind);
  void InitSkillBookInfo(const SecretBook* book); // null: says that there is no book

 private:
  Ref<Label> bookNameLabel;
  std::vector<Ref<Label>> listOption_title, listOption_value;
  Ref<SceneObject> optionsObject, noOptionObject;
};

// Shows a skill book with its options, and the difference to another book.
class UI_SkillBookStatusInfo : public Component {
 public:
  static void Describe(Kind<UI_SkillBookStatusInfo>& kind);

  void InitItemStatusInfo(const std::shared_ptr<SecretBook>& book); // null clears the view
  // Shows how much better or worse `compareItem` is than `equipItem`.
  void SetAddValue(bool isShow, const SecretBook* equipItem, const SecretBook* compareItem);

 private:
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<SceneObject> itemParent, notSubStat;
  Ref<Label> nameLabel;
  std::vector<Ref<Label>> listSubStat;
  std::vector<Ref<UI_CompareValue>> listSubCompareValue;
};

// Picture that shows what a skill looks like.
class UI_SkillPreview : public Component {
 public:
  static void Describe(Kind<UI_SkillPreview>& kind);
  void InitPriview(std::int32_t skillId);
  void OnClick_ClosePopup();

 private:
  Ref<Sprite> previewImage;
};
