/*
 * Checks the smaller views that make up the item windows: comparisons, stats, random options, set
 * bonuses, gems and materials. The tests build a view from its template or from a short markup
 * string, feed it prepared items and read back which objects are shown. Several results are packed
 * into strings, one character per object, so that a single comparison covers the whole picture.
 * Views are often filled more than once in a test, because each call must also clear what the last
 * one left.
 */
#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_compare_value.h"
#include "gear/items/ui_gem_board.h"
#include "gear/items/ui_gem_info.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/items/ui_slot_item_change_option.h"
#include "gear/items/ui_transcendence_item_info.h"
#include "gear/items/ui_upgrade_views.h"
#include "gear/items/ui_view_power.h"
#include "kit/changeable_row.h"
#include "kit/window_game.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"
#include "ui/widgets/ui_utility.h"

namespace {

class ItemViewsTest : public WindowGame {
 public:
  template <class T>
  Ref<T> Shown(std::string_view part) {
    // The component must sit on the root object of the template, as Get doesn't search below it.
    return LoadTemplate("UI/Items/" + std::string(part))->CopyUnder(ui)->Get<T>();
  }
  static std::shared_ptr<BaseEquipItem> Sword(std::int32_t id, int level, int enchant) {
    ItemInfo item(id);
    item.SetLevel(level);
    item.UpdateEnchantEquipItemAbillity(enchant);
    // The returned pointer shares ownership, so the equipment outlives the local ItemInfo.
    return item.equip_item;
  }
  // Returns how many of the objects "<path>1" and so on are shown. They may also be counted from 0.
  static int CountShown(const SceneObject& top, const std::string& path) {
    int count = 0;
    // Runs over all ten digits and passes over missing objects, so neither the first number nor a
    // gap affects the count.
    for (int i = 0; i < 10; ++i) {
      const auto part = top.Find(path + std::to_string(i));
      count += part && part->Shown();
    }
    return count;
  }

  using ItemInfo = CommonClass::ItemInfo;
  static constexpr std::int32_t legendary = 11015001, celestial = 11018001, ruby = 42001001;
  Ref<SceneObject> ui = Interface("");
};

} // namespace

TEST_F(ItemViewsTest, ADifferenceSaysOnlyHowLargeItIs) {
  const auto marker = Shown<UI_CompareValue>("CompareValue");
  struct Case {
    double now, before;
    std::string_view text, arrow;
  };
  // The sign shows only in the arrow: 120 against 100 gives 20 with one arrow, while 100 against
  // 1,520 gives 1,420 with the other. A difference of 0.5 is displayed as 0 and gets no arrow, and
  // equal values leave even the text empty.
  for (const Case& one : {Case{120, 100, "20", "Btn_Arrow_02"},
                          {100, 1'520, "1,420", "Btn_Arrow_03"},
                          {0.5, 0, "0", ""},
                          {7, 7, "", ""}}) {
    marker->InitCompareValue(one.now, one.before, "value");
    EXPECT_EQ(TextAt("LB_Value"), one.text);
    EXPECT_EQ(IsShown("Sprite_Arrow"), !one.arrow.empty());
    if (!one.arrow.empty()) {
      EXPECT_EQ(FindWidget<Sprite>(marker->Object(), "Sprite_Arrow")->Name(), one.arrow);
    }
  }
}

TEST_F(ItemViewsTest, AChangeOfPowerFadesAndCanBeShownAgain) {
  const auto badge = Shown<UI_ViewPower>("ViewPower");
  const auto frame = FindWidget<Sprite>(badge->Object(), "SpriteFrame");
  EXPECT_FALSE(IsShown("SpriteFrame"));
  // The second round proves that the fade can start over from full opacity after it has ended at
  // 0.
  for (int i = 0; i < 2; ++i) {
    badge->OpenPopup(12'000, 13'500);
    Wait(1);
    EXPECT_EQ(TextAt("SpriteFrame/AddValue_Main/LB_Value"), "1,500");
    EXPECT_EQ(frame->Alpha(), 1);
    Wait(2);
    EXPECT_EQ(frame->Alpha(), 0);
  }
  badge->OpenPopup(12'000, 13'500);
  // Switches the badge off and on again in the middle of its display. It must come back hidden and
  // not frozen at the point where it stopped.
  for (const bool isOpen : {false, true}) badge->Object().SetActive(isOpen);
  EXPECT_FALSE(IsShown("SpriteFrame"));
}

TEST_F(ItemViewsTest, StatsThatAreStillLockedNeitherShowNorCompare) {
  const auto view = Shown<UI_ItemStatusInfo>("StatusInfo");
  UI_CharManagement& window = *UI_CharManagement::instance;
  // The three options open at enchant levels 0, 3 and 6. A sword at level 3 therefore shows two of
  // them, and one at level 6 shows all three.
  for (const std::int32_t id : {celestial, legendary})
    ChangeableRow(EquipmentRow(id)).apply_option_enchantlevel = {0, 3, 6};
  window.SelectedItem = MakeItem(Sword(celestial, 1, 3));
  // The worn sword is at enchant level 5 and so has two open options as well, which gives two
  // comparisons.
  window.SelectEquipItem = MakeItem(Sword(legendary, 10, 5));
  view->InitItemStatusInfo(window.SelectedItem);
  view->SetAddValue(true);
  EXPECT_EQ(CountShown(view->Object(), "ItemOption_"), 2);
  EXPECT_EQ(CountShown(view->Object(), "AddValue_Option_"), 2);
  EXPECT_TRUE(IsShown("AddValue_Main/LB_Value"));
  view->InitItemStatusInfo(MakeItem(Sword(celestial, 1, 6)));
  EXPECT_EQ(CountShown(view->Object(), "ItemOption_"), 3);
  view->SetAddValue(false);
  EXPECT_FALSE(IsShown("AddValue_Main"));
}

TEST_F(ItemViewsTest, TheGaugeMovesToWhatTheMaterialsWouldGive) {
  const auto view = Shown<UI_ItemStatusInfo>("StatusInfo");
  const auto bar = FindWidget<ProgressBar>(view->Object(), "Gaugebar/Gauge0");
  const SharedItem item = MakeItem(Sword(11011001, 1, 0));
  view->InitItemStatusInfo(item);
  EXPECT_EQ(TextAt("LabelValue"), "LV1        0 %");

  // The vector holds the same item a hundred times and not a hundred items. Together they are more
  // than enough to reach the highest level.
  const SharedItems one{MakeItem(Sword(11011001, 5, 0))}, many(100, MakeItem(Sword(11011001, 9, 0)));
  view->SetPopupMaterialItem(item, one);
  // The gauge moves over several frames, so its value is read only after it has had time to
  // arrive.
  Frame(60);
  const float reached = bar->Value();
  EXPECT_GT(reached, 0);
  view->SetPopupMaterialItem(item, many);
  EXPECT_TRUE(view->IsMaxLv);
  EXPECT_EQ(TextAt("LabelValue"), "MAX");
  EXPECT_TRUE(IsShown("AddValue_Main/LB_Value"));
  Frame(60);
  EXPECT_EQ(bar->Value(), 1);
  // Going back from the full gauge must give the same value as before, so the result depends on
  // the chosen materials and not on where the gauge stood.
  view->SetPopupMaterialItem(item, one);
  Frame(60);
  EXPECT_FLOAT_EQ(bar->Value(), reached);
  view->SetPopupMaterialItem(item, {});
  Frame(60);
  EXPECT_EQ(bar->Value(), 0);
  EXPECT_FALSE(IsShown("AddValue_Main"));
}

TEST_F(ItemViewsTest, OptionsStandInTheirPlacesAndOneFreeLineHints) {
  const auto view = Shown<UI_ItemRandomOption>("RandomOptions");
  // Fills the view with a new piece and returns one character per line: the place of an option, or
  // a question mark for the line that hints at a free place. The third number of each option is
  // its place.
  const auto lines = [&](std::vector<RStatV> options) {
    BaseEquipItem piece(std::int64_t{1}, celestial);
    piece.RandomAbility = std::move(options);
    view->InitItemRandomStatusInfo(piece);
    std::string seen;
    for (const auto& line : view->Object().GetAllBelow<UI_SlotItemChangeOption>())
      seen += line->optionId > 0 ? std::to_string(line->slotIndex) : "?";
    return seen;
  };
  EXPECT_EQ(lines({}), "");
  EXPECT_TRUE(IsShown("LB_NoneRandomOption"));
  // Places 0 and 1 are taken, so the hint stands in the next one.
  EXPECT_EQ(lines({{101, 5, 0}, {102, 5, 1}}), "01?");
  EXPECT_EQ(lines({{102, 5, 2}, {101, 5, 0}}), "0?2"); // no option has place 1
  // The options at -1 and 90 are dropped. That leaves place 0 free for the hint, followed by the
  // option at place 3.
  EXPECT_EQ(lines({{101, 5, -1}, {102, 5, 90}, {103, 5, 3}}), "?3"); // these places don't exist
  // With all seven places taken there is no hint.
  EXPECT_EQ(
      lines({{101, 1, 0}, {101, 1, 1}, {101, 1, 2}, {101, 1, 3}, {101, 1, 4}, {101, 1, 5}, {101, 1, 6}}),
      "0123456");
}

TEST_F(ItemViewsTest, TheColourOfAnOptionTellsHowGoodItIs) {
  // All values belong to option 101, and the colour changes as they rise. A negative value gets
  // the same colour as a low one.
  const std::pair<float, std::string_view> cases[] = {{-3, "[FFFFFF]"}, {1, "[FFFFFF]"},  {4.8f, "[1DDB16]"},
                                                      {10, "[2478FF]"}, {15, "[FFE400]"}, {20, "[FF4848]"}};
  for (const auto& [value, color] : cases)
    EXPECT_EQ(UI_SlotItemChangeOption::GetRandomOptionColor(101, value), color);
  // An unknown option yields an empty string, so no colour tag is put in front of the text.
  EXPECT_EQ(UI_SlotItemChangeOption::GetRandomOptionColor(999'999, 1), "");
}

TEST_F(ItemViewsTest, ASetLightsWhatItsWornPartsGive) {
  const auto view = Shown<UI_ItemSetOption>("SetOptions");
  ItemInfo item(celestial);
  item.set_item_id = 1;
  const std::array worn{ItemKind::HEAD, ItemKind::WEAPON};
  view->InitItemSetOption_OtherCharacter(worn, item);
  const auto line = [&](int i) {
    return FindWidget<Label>(view->Object(),
                             fmt::format("SetItemNumGroup/SetItemOption_{}/LB_SetItemOption", i));
  };
  // Two worn parts earn the first bonus but not the second, so the lines must differ in colour.
  EXPECT_NE(line(1)->color, line(2)->color); // bonuses for two items of the set, and for three
  std::string icons;
  for (const auto& icon : view->Object().Find("PartIcons")->GetAllBelow<Sprite>())
    icons += icon->Name().ends_with("_on") ? '1' : '0';
  EXPECT_EQ(std::ranges::count(icons, '1'), 2);
  // Without a set, the same view must also remove the part icons it made for the last item.
  item.set_item_id = 0;
  view->InitItemSetOption_OtherCharacter({}, item);
  EXPECT_TRUE(IsShown("LB_NoneSetItemOption"));
  EXPECT_TRUE(view->Object().Find("PartIcons")->GetAllBelow<Sprite>().empty());
}

TEST_F(ItemViewsTest, SocketsAreEmptyFilledOrClosed) {
  const auto view = Shown<UI_GemInfo>("GemInfo");
  const SharedItem item = MakeItem(Sword(celestial, 1, 0));
  for (const int sockets : {0, 2, 4}) {
    item->SetQualityGrade(sockets);
    view->InitGemInfo(item);
    // Two sockets give three slots, because the next one is shown closed. With four there is no
    // further slot, and with none nothing is shown.
    EXPECT_EQ(CountShown(view->Object(), "Group_Gems/Slot_GemInfo_"), sockets == 2 ? 3 : sockets);
    EXPECT_EQ(IsShown("LB_NoneGamSockets"), sockets == 0);
  }
  item->SetQualityGrade(2);
  // Sockets are numbered from 1 here but the objects from 0, so a gem in socket 2 appears in
  // Slot_GemInfo_1.
  item->EquipItem_SetGem(ruby, 2);
  item->EquipItem_SetGem(ruby, 9); // this socket doesn't exist
  view->InitGemInfo(item);
  EXPECT_FALSE(IsShown("Slot_GemInfo_0/icon_gem"));
  EXPECT_TRUE(IsShown("Slot_GemInfo_1/icon_gem"));
  view->SetAddGemSocketUI();
  EXPECT_TRUE(IsShown("Slot_GemInfo_2/Group_AddGemSocket"));
  // The 0 matches the index of the empty slot. A count of the free sockets would be 1.
  EXPECT_EQ(view->GetRemainEquipSlot(), 0);
}

TEST_F(ItemViewsTest, OnlyHorseTagsOfTheKwEditionHaveNoOptionsAndSockets) {
  NewObject("GameOption").Add<GameOption>().servermode = e_Server_Mode::KW;
  const auto options = Shown<UI_ItemRandomOption>("RandomOptions");
  const auto gems = Shown<UI_GemInfo>("GemInfo");
  // The horse tag comes first, so the views must switch themselves on again for the sword after
  // having been off.
  for (const std::int32_t id : {19011001, celestial}) {
    const SharedItem item = MakeItem(id);
    options->InitItemRandomStatusInfo(*item->equip_item);
    gems->InitGemInfo(item);
    EXPECT_EQ(options->Object().Active(), id == celestial);
    EXPECT_EQ(gems->Object().Active(), id == celestial);
  }
}

TEST_F(ItemViewsTest, MaterialsToTranscendHavePlacesOfTheirOwn) {
  // A range such as 0..2 in the markup stands for one object per number, so this creates three
  // places.
  const auto view = Interface(R"(<UI_TranscendenceItemInfo/><object at="CurrentItem/Item_Parent"/>
    <object at="MaterialInfo_AddItem/Group_AddItem_0..2/Item_Parent"/>)")
                        ->Get<UI_TranscendenceItemInfo>();
  view->InitSlotData(MakeItem(celestial));
  const auto shown = [&] {
    std::string places;
    for (int i = 0; i < 3; ++i)
      places +=
          IsShown(fmt::format("Group_AddItem_{}/Item_Parent/ItemObjectSlot_Small/Icon_Item", i)) ? '1' : '0';
    return places;
  };
  EXPECT_EQ(shown(), "000");
  // The place doesn't follow from the position in the list: these three items light only the
  // middle one. In the next call the sword takes the first place, 53002002 takes the third, and
  // the middle one must be cleared.
  view->SetSlotData({MakeItem(53002001), MakeItem(53002003), MakeItem(54001001)});
  EXPECT_EQ(shown(), "010");
  view->SetSlotData({MakeItem(legendary), MakeItem(53002002)});
  EXPECT_EQ(shown(), "101");
}

TEST_F(ItemViewsTest, AGemAboutToBeMountedStandsBelowTheOthers) {
  const auto list =
      Interface(R"(<object at="None"/><label at="Line0..2/LB_Option"/><object at="Line0..2/icon_Border"/>
    <UI_ItemGemOption listGemOptionStat="Line0..2" notGemOptionStat="None"/>)")
          ->GetBelow<UI_ItemGemOption>();
  const SharedItem item = MakeItem(Sword(celestial, 1, 0));
  const auto seen = [] {
    std::string shown;
    // Each line is followed by its border, which is shown only if another line comes below it.
    for (const std::string_view part :
         {"None", "Line0", "Line0/icon_Border", "Line1", "Line1/icon_Border", "Line2"})
      shown += IsShown(part) ? '1' : '0';
    return shown;
  };
  list->InitGemOptionInfo(*item);
  EXPECT_EQ(seen(), "100000");
  list->AddSelectOption({"101", 7});
  EXPECT_EQ(seen(), "010000");
  item->SetQualityGrade(2);
  item->EquipItem_SetGem(ruby, 1);
  item->EquipItem_SetGem(ruby, 2);
  // The option chosen earlier survives this call and moves from the first line to the third, below
  // the two mounted gems.
  list->InitGemOptionInfo(*item);
  EXPECT_EQ(seen(), "011111");
  EXPECT_TRUE(TextAt("Line2/LB_Option").ends_with(" +7")) << TextAt("Line2/LB_Option");
  // A new choice replaces the old one in the same line, and 25 is shown as 25 / 100 = 0.25%.
  list->AddSelectOption({"2005", 25}); // in hundredths of a percent, like all rates
  EXPECT_TRUE(TextAt("Line2/LB_Option").ends_with(" +0.25%")) << TextAt("Line2/LB_Option");
  list->RemoveSelectOption();
  // Without the chosen option the second line is the last again, so its border goes too.
  EXPECT_EQ(seen(), "011100");
}

TEST_F(ItemViewsTest, AGemCoversAsManyCellsAsItIsLarge) {
  const auto board = Interface(R"(<label at="Info"/><object at="Gem0..9"/><sprite at="Gem0..9/icon_Gem"/>
    <sprite at="Open0..4"/><sprite at="Closed0..4"/>
    <sprite at="Cell0..4/Slot"/><sprite at="Cell0..4/L"/><sprite at="Cell0..4/R"/>
    <sprite at="Cell0..4/EL"/><sprite at="Cell0..4/ER"/>
    <UI_GemBoardSlot at="Cell0" Img_slot="Cell0/Slot" fillSide_Left="Cell0/L" fillSide_Right="Cell0/R"/>
    <UI_GemBoardSlot at="Cell1" Img_slot="Cell1/Slot" fillSide_Left="Cell1/L" fillSide_Right="Cell1/R"/>
    <UI_GemBoardSlot at="Cell2" Img_slot="Cell2/Slot" fillSide_Left="Cell2/L" fillSide_Right="Cell2/R"/>
    <UI_GemBoardSlot at="Cell3..4"/>
    <UI_GemBoard arrGemSlots="Cell0..4" arrEmptySlots="Open0..4" arrBlockSlots="Closed0..4" arrMainGem="Gem0..9"
      useSocketInfo="Info"/>)");
  BaseEquipItem piece;
  // Four of the five cells are open, so the last one must show as closed.
  piece.QualityGrade = 4;
  piece.Jewels = {{ruby, 2, 1}, {ruby, 1, 2}, {ruby, 9, 3}}; // the board has no room for the last gem
  board->GetBelow<UI_GemBoard>()->InitGemData(piece);
  std::string seen;
  for (const std::string_view part : {"Cell0/L", "Cell0/R", "Cell1/L", "Cell1/R", "Cell2/L", "Cell2/R",
                                      "Gem1", "Gem4", "Gem3", "Open3", "Open4", "Closed4"})
    seen += IsShown(part) ? '1' : '0';
  // Cell 0 has only a left side and cell 1 only a right one, so a single gem spans both, while
  // cell 2 has both sides for a gem of one cell. The pictures fit the sum of the first and last
  // cell covered: 0 + 1 gives Gem1, and 2 + 2 gives Gem4. Cell 3 stays open and empty.
  EXPECT_EQ(seen, "100111110101");
}

TEST_F(ItemViewsTest, AMaterialIsSpentOnlyAsFarAsThereIsSome) {
  const auto row = Interface(R"(<sprite at="Icon"/><label at="Name"/><label at="Count"/><label at="Held"/>
    <object at="B0..3"/><UI_MaterilaItem itemID="52001001" buttons="B0..3" spt_MaterialIcon="Icon"
      lbl_ItemName="Name" lbl_ItemCount="Count" lbl_haveItemCount="Held"/>)")
                       ->Get<UI_MaterilaItem>();
  row->Activate(2, false);
  row->OnClickMinusCount();
  // Five clicks are more than the amount of 2 passed to Activate, and the count must stop there.
  for (int i = 0; i < 5; ++i) row->OnClickAddCount();
  EXPECT_EQ(TextAt("Count"), "2");
  EXPECT_TRUE(IsShown("B0"));
  // Deactivating sets the chosen count back to 0 and shows B2 in place of B0.
  row->Deactivate();
  EXPECT_EQ(TextAt("Count"), "0");
  EXPECT_TRUE(IsShown("B2") && !IsShown("B0"));
}
