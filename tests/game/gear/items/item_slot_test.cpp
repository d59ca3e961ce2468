/*
 * Checks what an item slot displays for different items, sizes, languages and editions. The
 * fixture builds one big slot and two stacks, and the tests feed items to SetSlotData and read the
 * result by object name. Options such as the edition or the language are global, so a test sets
 * them before it fills the slot again. The last test compares a reused slot with a new one to show
 * that nothing is left over.
 */
#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/ui_item_object_slot.h"
#include "kit/window_game.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"

namespace {

class ItemSlotTest : public WindowGame {
 public:
  // Takes the first normal weapon of the grade in table order that really yields equipment. It
  // returns null if there is none, and the tests use the result without checking it.
  static SharedItem Sword(int grade) {
    for (const auto* row : TableManager::instance->tableBaseItemInfo.GetDatas()) {
      if (ItemKind{row->item_type} != ItemKind::WEAPON || row->grade != grade ||
          ItemVariety{row->item_variety} != ItemVariety::NORMAL)
        continue;
      // Rows that only serve to dress showcase figures create no item.
      if (SharedItem sword = MakeItem(row->id); sword->equip_item) return sword;
    }
    return nullptr;
  }
  // The count has seven digits, so that both thousands separators show up in the text.
  static SharedItem Many(ProductType type, std::int32_t id) {
    return MakeItem(type, std::int64_t{id}, id, 1'234'567);
  }
  // Returns everything that a player can see of a slot.
  static std::vector<std::string> Seen(const UI_ItemObjectSlot& slot) {
    // Sprite names come first and label texts after them, so comparing two results also compares
    // their order and number.
    std::vector<std::string> seen;
    for (const auto& sprite : slot.Object().GetAllBelow<Sprite>()) seen.push_back(sprite->Name());
    for (const auto& label : slot.Object().GetAllBelow<Label>()) seen.push_back(label->Text());
    return seen;
  }

  // Members are built in the order they are declared, so ui must stay above slot, which is made
  // under it. The material below reads a table, which the base class must have loaded by then.
  Ref<SceneObject> ui = Interface("");
  Ref<UI_ItemObjectSlot> slot = UI_ItemObjectSlot::MakeUnder(*ui, ItemSlotSize::Big);
  const SharedItem gold = Many(ProductType::Goods, 50000001);
  const SharedItem material =
      Many(ProductType::MaterialItem, TableManager::instance->tableMaterialItem.GetDataByIndex(0)->id);
};

} // namespace

TEST_F(ItemSlotTest, CountsHaveAUnitButForGoods) {
  slot->SetSlotData(material, ItemSlotSize::Big);
  EXPECT_EQ(TextAt("LB_Count"), "1,234,567" + Text("IDS_Inventory_Msg_Unit"));
  slot->SetSlotData(gold, ItemSlotSize::Big);
  EXPECT_EQ(TextAt("LB_Count"), "1,234,567");
  EXPECT_TRUE(IsShown("label_name"));
  // The small slot drops both the unit and the name, even for an item that has them in the big
  // one.
  slot->SetSlotData(material, ItemSlotSize::Small);
  EXPECT_EQ(TextAt("LB_Count"), "1,234,567");
  EXPECT_FALSE(IsShown("label_name"));

  GameOption::appliedLanguage = e_Game_language::ENGLISH;
  // Setting the language alone isn't enough, because the texts come from the localized table. It
  // is loaded after the change, and the slot is then filled again.
  TableManager::instance->LoadLocalizedTable();
  slot->SetSlotData(material, ItemSlotSize::Big);
  EXPECT_EQ(TextAt("LB_Count"), "1,234,567 pcs");
  // A count of 1 takes the singular form of the unit.
  slot->SetItemCount(true, 1, ItemSlotSize::Big);
  EXPECT_EQ(TextAt("LB_Count"), "1 pc");
}

TEST_F(ItemSlotTest, GradesFourToSevenAreDecorated) {
  for (int grade = 1; grade <= 9; ++grade) {
    slot->SetSlotData(Sword(grade), ItemSlotSize::Big);
    const bool decorated = grade >= 4 && grade <= 7;
    EXPECT_EQ(IsShown("GradeDeco"), decorated);
    // Grades 4 to 7 use decorations 01 to 04, so grade 5 must show item_deco_grade_02 four times.
    // Below grade 4 the number is zero or negative, as in item_deco_grade_0-2 for grade 1, and the
    // expected count is 0.
    EXPECT_EQ(std::ranges::count(Seen(*slot), fmt::format("item_deco_grade_0{}", grade - 3)),
              decorated ? 4 : 0);
    EXPECT_EQ(IsShown("LB_Level"), grade < 9);
  }
}

TEST_F(ItemSlotTest, TheKwEditionShowsNoLevelAndRanksOnlyGems) {
  NewObject("GameOption").Add<GameOption>().servermode = e_Server_Mode::KW;
  // The fixture built this slot before the edition was set, so it is removed and each size is
  // built anew under the KW mode.
  slot->Object().Destroy();
  for (const ItemSlotSize size : {ItemSlotSize::Small, ItemSlotSize::Big}) {
    slot = UI_ItemObjectSlot::MakeUnder(*ui, size);
    const Ref<SceneObject> rank = slot->Object().Find("Grade/Icon_Grade");
    slot->SetSlotData(Sword(5), size);
    EXPECT_FALSE(IsShown("LB_Level"));
    // The rank is hidden by a scale of zero, so the test reads the scale instead of asking whether
    // the object is shown.
    EXPECT_EQ(rank->LocalScale(), Vec3(0));
    slot->SetSlotData(Many(ProductType::UpgradeItem, 42001002), size);
    EXPECT_EQ(rank->LocalScale(), Vec3(1));
  }
}

TEST_F(ItemSlotTest, OnlyTheEditionWithTokensMarksThem) {
  GameOption& options = NewObject("GameOption").Add<GameOption>();
  // The material stays registered with a token in both rounds, so the option alone decides whether
  // the mark appears.
  GameItem::instance->InitNftLockedItems({{static_cast<std::uint64_t>(material->GetUniqueID()), "token"}});
  for (const bool hasTokens : {false, true}) {
    options.isShowP2EUI = hasTokens;
    slot->SetSlotData(material, ItemSlotSize::Big);
    EXPECT_EQ(IsShown("NFT/Sprite"), hasTokens);
  }
}

TEST_F(ItemSlotTest, AReusedSlotShowsNothingOfItsLastItem) {
  const SharedItem rich = Sword(6);
  rich->SetLock(true);
  rich->SetQualityGrade(2);
  rich->equip_item->enchant_level = 7;
  // The last entry is an empty item, so the slot must also cope with null and clear itself.
  for (const SharedItem& next : {gold, material, Sword(1), SharedItem()}) {
    slot->SetSlotData(rich, ItemSlotSize::Big);
    EXPECT_EQ(TextAt("label_enchant_value"), "+7");
    // These three marks are set on the slot and not through the item, so SetSlotData has to remove
    // them for the next item by itself.
    slot->SetTag_Side(true, "worn");
    slot->SetNftIcon(true);
    slot->SetNewMark(true);
    slot->SetSlotData(next, ItemSlotSize::Big);
    const auto fresh = UI_ItemObjectSlot::MakeUnder(*ui, ItemSlotSize::Big);
    fresh->SetSlotData(next, ItemSlotSize::Big);
    EXPECT_EQ(Seen(*slot), Seen(*fresh));
    // Without this, the lookups by name in the next round could find the fresh slot instead of the
    // reused one.
    fresh->Object().Destroy();
  }
}
