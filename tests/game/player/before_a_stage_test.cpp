// Messages about the hero are also handled where he isn't in the scene himself: here on the story's map.
#include "combat/heroes/pc_buttons.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/skills/ui_skill_setting.h"
#include "kit/single_game.h"
#include "kit/window_game.h"
#include "player/account/cool_times.h"
#include "player/account/quick_slots.h"
#include "player/account/skill_record.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "practice/world/hero/hero_load.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"

namespace {

// The quick slot and the bag take these table IDs as they are: a stack is addressed by the number
// of its kind.
constexpr std::uint32_t regeneration = 54001002, scroll = 53001001;

class BeforeAStage : public SingleGame {
 public:
  // Lets three frames pass so that the window stands before a test taps or reads its widgets.
  void OpenBag() {
    UI_CharManagement::Open(ItemCategory::CONSUM);
    Frame(3);
  }
};

} // namespace

TEST_F(BeforeAStage, StacksFollowTheServer) {
  // Takes one scroll away on the server's side. The client's amount is then compared with the
  // server's own count, so the test doesn't depend on how many the hero starts with.
  practice::ChangeItems(server.world, Client(), scroll, -1);
  Frame(3);
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(scroll), Leader().bag.Count(scroll));
}

TEST_F(BeforeAStage, AQuickSlotTakesWhatIsChosenAndUseAllLeavesItAlone) {
  OpenBag();
  UI_CharManagement::SendQuckSlotChange(0, regeneration);
  Frame(3);
  // This looks at the client's record; the check after "use all" looks at the server's, so both
  // sides must hold the item.
  EXPECT_TRUE(ThisHero().Of<QuickSlots>().Holds(regeneration));
  Tap("Btn_AutoUse");
  Wait(5);
  EXPECT_EQ(Leader().bag.quickSlots[0], regeneration);
  EXPECT_EQ(Leader().bag.quickSlots.size(), 4u); // including the empty ones
  EXPECT_FALSE(IsShown("UI_Tooltip")); // nothing was refused
}

TEST_F(BeforeAStage, TheHeroIsOfHisClassStep) {
  OpenBag();
  const auto* step = TableManager::instance->tableDataJobStep.GetData(Leader().heroClass, 3);
  EXPECT_EQ(TextAt("Head/LB_Name"), Text(step->stepName));
  // Other locks may remain, such as one for a level. Only the lock for the class step would
  // contradict the step shown above.
  for (const auto& skill : UserInfo::instance().GetCurrentCharacterStatus().Skills)
    EXPECT_NE(LockOf(*skill), SkillLock::JobStep) << skill->ID;
}

TEST_F(BeforeAStage, TheStagesWindowShowsHimAsHeIsNow) {
  Wait(0.6);
  ASSERT_NO_FATAL_FAILURE(TapWhenShown("StageIcon1"));
  const std::string power = "Character_01/spt_BattlePowerIcon/lbl_BattlePower";
  EXPECT_EQ(TextAt(power),
            CommonMethod::GetCommaText(UserInfo::instance().GetCurrentCharacterStatus().TotalPower));
  OpenBag();
  EXPECT_FALSE(IsShown("Swap/ButtonMenu")); // no main menu, no way to its other windows
  const auto window = UI_CharManagement::instance;
  window->OpenEquipPopup(
      GameItem::instance->GetQuickEquipItemData(window->select_quick_equip, ItemKind::WEAPON),
      eITEM_POPUP_TYPE::EQUIP);
  const int before = UserInfo::instance().GetCurrentCharacterStatus().TotalPower;
  UI_CharManagement::instance->equipPopup->TakeOffItem();
  // The power falls only some time after the piece is taken off, so the test waits for it before
  // it goes back to the window below, which must show the new number.
  ASSERT_TRUE(
      InTime([before] { return UserInfo::instance().GetCurrentCharacterStatus().TotalPower < before; }));
  Back();
  Frame(3);
  EXPECT_EQ(TextAt(power),
            CommonMethod::GetCommaText(UserInfo::instance().GetCurrentCharacterStatus().TotalPower));
}

TEST_F(BeforeAStage, AFormerFightsCoolTimeHoldsNoSkillBack) {
  ThisHero().Of<CoolTimes>().Start(E_BUTTONS::SKILL1, 2);
  // Waits past the cool time of 2, which must then not keep the skill from being placed.
  Wait(3);
  UI_SkillManagement::instance->OpenSkillManagement(SKILLTAB::Active);
  UI_SkillManagement::instance->OnTouch_SkillSetting();
  Frame(3);
  const auto first = UserInfo::instance().GetCurrentCharacterSkill()[0];
  Tap("SkillPadSlot/Slot2/Button");
  Frame(3);
  // Slot2 on the pad is index 1 of the current skills. The tap puts the skill of the first button
  // there as well.
  EXPECT_EQ(UserInfo::instance().GetCurrentCharacterSkill()[1], first);
  UI_SkillManagement::instance->panel_skillSettingDesc->OnClickSkillSet(1);
  Frame(3);
  EXPECT_EQ(UserInfo::instance().selectedSkillSetIndex, 1);
}

TEST_F(BeforeAStage, WhoWantsToPlacePointsIsOfferedTheWayToTown) {
  OpenBag();
  Tap("Btn_Status");
  Wait(0.5);
  Tap("MainStatus/Btn_ReinforceStatus");
  Frame(3);
  EXPECT_EQ(TextAt("UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent"), Text("IDS_Status_OnlyOutside"));
  Confirm();
  // Hero() is null on the story's map, so a hero in the scene shows that the town was reached.
  EXPECT_TRUE(InTime([] { return Hero() != nullptr; }));
}
