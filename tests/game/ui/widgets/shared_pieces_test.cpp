/*
 * Tests the building blocks that many windows share: buttons that can be switched off, prices,
 * count sliders, the number pad, panels bound to a condition, labels for empty lists, reward rows
 * and the top bar. They are placed from their templates and then driven by taps, keys, changes to
 * the purse or messages of the test server. Several of them look up their state again as frames
 * pass, so a test changes the state, runs a frame and then reads the screen.
 */
#include <gmock/gmock.h>

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/lists/row_pool.h"
#include "ui/rewards/named_reward_slot.h"
#include "ui/rewards/ui_reward_tooltip.h"
#include "ui/widgets/count_slider.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/number_pad.h"
#include "ui/widgets/panel_switch.h"
#include "ui/widgets/price.h"

using testing::ElementsAre;

namespace {

constexpr std::int32_t gold = 50000001, potion = 54001001, sword = 11011001;

class SharedPieces : public WithWindows<OnlineGame> {
 public:
  template <class T>
  static Ref<T> At(std::string_view path) {
    return FindObject("UI")->Find(path)->Get<T>();
  }
};

} // namespace

TEST_F(SharedPieces, AButtonIsOffWhileItsRuleFailsOrItsRequestIsOut) {
  Interface(
      R"(<include template="UI/Parts/DimButton" at="Grow"> <DimButton asks="CM_VEHICLE_LEVELUP"/> </include>)");
  const auto button = At<DimButton>("Grow");
  // Runs a frame and checks that the dimming image and the touch state both agree with the rule,
  // so a later check of the result covers all three.
  const auto isOff = [&] {
    Frame();
    EXPECT_EQ(IsShown("Grow/Btn_Image/img_dimmed"), !button->IsAllowed());
    EXPECT_EQ(At<Button>("Grow")->Touchable(), button->IsAllowed());
    return !button->IsAllowed();
  };
  EXPECT_FALSE(isOff());
  button->Allow(false);
  EXPECT_TRUE(isOff());
  button->Allow(false, "IDS_WhyNot_Number");
  Tap("Grow/Btn_Image/img_dimmed");
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_WhyNot_Number"));
  // Lifts the rule first, so that the request sent below is the one remaining reason for the
  // button to be off.
  button->Allow(true);
  Connect();
  EXPECT_TRUE(AskOnce(Request_Vehicle_LevelUp(WorldMap_CM_Protocol::CM_VEHICLE_LEVELUP), NoCallbacks()));
  EXPECT_TRUE(isOff());
  // The server never answers here. Losing the connection must release the button too, or it would
  // stay off for good.
  ClientNetwork::Instance().WorldMap_Disconnect();
  Frame();
  EXPECT_FALSE(isOff());
}

TEST_F(SharedPieces, AButtonThatRestsInAWindowSaysWhy) {
  Interface(R"(<include template="UI/Parts/Backdrop" at="Backdrop"/>
               <button at="Join" size="200 60"/> <DimButton at="Join"/>)");
  At<DimButton>("Join")->Allow(false, "IDS_WhyNot_Number");
  Frame();
  // The markup has no Cover; the DimButton adds it to a plain button to catch the tap and tell the
  // reason.
  Tap("Join/Cover");
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_WhyNot_Number"));
}

TEST_F(SharedPieces, APriceFollowsThePurse) {
  Interface(R"(<include template="UI/Parts/Price" at="Price"/>)");
  const auto price = At<Price>("Price");
  const auto color = [&] {
    Frame();
    return At<Label>("Price")->color;
  };
  UserInfo::instance().SetGold(1'000);
  price->Show({gold, 1'000});
  EXPECT_EQ(TextAt("Price"), "1,000");
  const Color payable = color();
  // The price is not shown again after this change; it has to notice the purse by itself. Exactly
  // 1'000 was enough, 999 is not.
  UserInfo::instance().SetGold(999);
  EXPECT_NE(color(), payable);
  EXPECT_FALSE(price->CanPay());
  price->Show({potion, 1});
  EXPECT_FALSE(price->CanPay());
}

TEST_F(SharedPieces, ACountStaysInItsRangeBySliderAndButtons) {
  Interface(R"(<include template="UI/Parts/CountSlider" at="Count"/>)");
  const auto count = At<CountSlider>("Count");
  std::vector<std::int64_t> heard;
  count->change.Add([&](std::int64_t chosen) { heard.push_back(chosen); });
  count->SetRange(1, 10);
  for (const auto key : {"Btn_Minus", "Btn_Plus", "Btn_Plus"}) Tap(fmt::format("Count/{}", key));
  const auto slider = At<Slider>("Count/Slider");
  // 0.75 of 10 is 7.5, which becomes 8. The slider keeps the 0.75 during the drag and moves to
  // 0.8, the place of 8, when the drag is finished.
  slider->SetValue(0.75f); // halves are rounded to the even neighbour
  EXPECT_EQ(slider->Value(), 0.75f);
  slider->dragFinished.Run();
  EXPECT_EQ(slider->Value(), 0.8f);
  count->SetCount(99);
  // The starting count of 50 is missing from the list of heard values, so setting a range with a
  // start is not announced as a choice. The huge limit would not fit into 32 bits.
  count->SetRange(0, 123'456'789'012, 50);
  count->SetCount(123'456'789'011);
  EXPECT_THAT(heard, ElementsAre(1, 2, 3, 8, 10, 123'456'789'011));
  EXPECT_EQ(TextAt("Count/LB_Count"), "123,456,789,011");

  count->SetRange(1, 250);
  // 42 and 7 make 427, which is held at 250; the 1 and the 3 change nothing more, and Backspace
  // takes the last digit and leaves 25. Number row and keypad both count.
  for (const Key key : {Key('4'), Key::Keypad2, Key('7'), Key('1'), Key('3'), Key::Backspace}) Strike(key);
  EXPECT_EQ(count->Count(), 25) << "42, three times at most 250, 25";
  count->SetRange(1, 99);
  // If the typed 25 were still remembered, this 5 would make 255 and end at the limit of 99.
  Strike(Key('5'));
  EXPECT_EQ(count->Count(), 5) << "the 25 was typed for another range";

  for (const bool hasChoice : {false, true}) {
    // A range from 0 to 0 leaves nothing to choose, so the button and the slider are off until the
    // range is wider.
    count->SetRange(0, hasChoice ? 5 : 0);
    EXPECT_EQ(At<Button>("Count/Btn_Plus")->Touchable(), hasChoice);
    EXPECT_EQ(slider->Enabled(), hasChoice);
  }
}

TEST_F(SharedPieces, TheNumberPadTypesIntoOneNumberAndNeverPastItsLimit) {
  Interface(R"(<include template="UI/Parts/NumberPad" at="Pad"/>)");
  const auto pad = At<NumberPad>("Pad");
  Frame();
  std::int64_t count = 5, price = 7;
  pad->Edit(count, 99, [&](std::int64_t typed) { count = typed; });
  // Clear empties the 5, the leading 0 adds nothing, and 421 is held at 99. Two Backspaces then
  // lead back to 0, from which 3 and 0 make 30.
  for (const auto key : {"Clear", "0", "4", "2", "1"}) Tap(fmt::format("Pad/Keys/{}", key));
  EXPECT_EQ(count, 99);
  for (const Key key : {Key::Backspace, Key::Backspace, Key('3'), Key::Keypad0}) Strike(key);
  EXPECT_EQ(count, 30);
  pad->Edit(count = 0, 5, [&](std::int64_t typed) { count = typed; });
  pad->OnClickDigit(9);
  // The 9 is cut to the limit of 5. Setting count to 99 here leaves a mark that shows later
  // whether typing still reaches it.
  EXPECT_EQ(std::exchange(count, 99), 5);
  constexpr auto most = std::numeric_limits<std::int64_t>::max();
  pad->Edit(price, most, [&](std::int64_t typed) { price = typed; });
  pad->OnClickDigit(5);
  // Typing continues the number that is already there: 7 and 5 make 75.
  EXPECT_EQ(price, 75);
  // Twenty more nines go far beyond the 19 digits of the largest 64-bit number, so the limit must
  // be applied without an overflow on the way.
  for (int i = 0; i < 20; ++i) pad->OnClickDigit(9);
  EXPECT_EQ(price, most);
  EXPECT_EQ(count, 99);
  pad->Rest();
  EXPECT_TRUE(IsShown("Pad/Block"));
}

TEST_F(SharedPieces, PanelsFollowTheirStatesAndAListSaysThatItIsEmpty) {
  Interface(R"(<PanelSwitch at="Window"/>
               <object at="Window/Panel" active="0"/>
               <object at="Window/Rows/Row"/>
               <include template="UI/Parts/EmptyLabel" at="Empty" rows="Window/Rows"> <label at="Label" text="Nothing"/> </include>)");
  bool holds = false;
  // The condition is asked again as frames pass, so changing `holds` is enough to show or hide the
  // panel.
  At<PanelSwitch>("Window")->ShowWhile(*FindObject("UI")->Find("Window/Panel"), [&] { return holds; });
  for (const bool now : {true, false, true}) {
    holds = now;
    FindObject("UI")->Find("Window/Rows/Row")->SetActive(now);
    Frame();
    EXPECT_EQ(IsShown("Window/Panel"), now);
    EXPECT_EQ(TextAt("Empty/Label"), now ? "" : "Nothing");
  }
}

TEST_F(SharedPieces, AListSaysThatItIsEmptyOnlyAfterTheAnswer) {
  Connect();
  // The request goes out before the list exists, so the empty list is first seen with an answer
  // still pending.
  EXPECT_TRUE(AskOnce(Request_Vehicle_LevelUp(WorldMap_CM_Protocol::CM_VEHICLE_LEVELUP), NoCallbacks()));
  Interface(R"(<object at="Rows"/>
               <include template="UI/Parts/EmptyLabel" at="Empty" rows="Rows"> <label at="Label" text="Nothing"/> </include>)");
  Frame(3);
  EXPECT_EQ(TextAt("Empty/Label"), "");
  server.Send(Receive_Vehicle_LevelUp(WorldMap_SM_Protocol::SM_VEHICLE_LEVELUP));
  EXPECT_TRUE(Soon([] {
    // These frames take no game time; they only let the message be handled, so the label has to
    // follow the answer without a delay.
    Frame(1, 0);
    return TextAt("Empty/Label") == "Nothing";
  }));
  // A usual answer comes before the label would flicker.
  EXPECT_TRUE(AskOnce(Request_Vehicle_LevelUp(WorldMap_CM_Protocol::CM_VEHICLE_LEVELUP), NoCallbacks()));
  Frame();
  EXPECT_EQ(TextAt("Empty/Label"), "Nothing");
  // A request that stays unanswered for longer does take the label away.
  Wait(0.3);
  EXPECT_EQ(TextAt("Empty/Label"), "");
}

TEST_F(SharedPieces, RewardsSayWhatTheyAreAndRowsAreUsedAgain) {
  Interface(R"(<grid at="Rewards" cell="100 100"/>)");
  SceneObject& grid = *FindObject("UI")->Find("Rewards");
  RowPool<UI_Quest_RewardSlot> slots;
  const RewardLine first[] = {{0, gold, 1'234'567}, {2, potion, 3}, {1, sword, 1}},
                   second[] = {{2, potion, 0}};
  ShowRewards(slots, first, grid);
  Frame();
  ExpectGoodLooks();
  const auto textOf = [&](std::size_t slot, std::string_view part) {
    const auto label = slots[slot].Object().Find(part);
    // A hidden label may still hold the text of an earlier reward, so it counts as empty.
    return label->Shown() ? label->Get<Label>()->Text() : "";
  };
  EXPECT_EQ(textOf(0, "lbl_text"), "1,234,567");
  EXPECT_EQ(textOf(1, "lbl_count"), "x3");
  EXPECT_EQ(textOf(2, "lbl_text"), "");
  slots[1].Visible_ToolTip();
  EXPECT_TRUE(IsShown("UI_Reward_Tooltip"));
  EXPECT_EQ(TextAt("UI_Reward_Tooltip/Frame/ItemExplain"), "3");
  slots[1].Unvisible_ToolTip();
  EXPECT_FALSE(IsShown("UI_Reward_Tooltip"));

  // The shorter list uses one row and keeps the other two objects in the grid for later. The row
  // used before for the gold must not keep its old amount, since an amount of 0 shows no number.
  ShowRewards(slots, second, grid, -1, true);
  EXPECT_EQ(slots.Count(), 1);
  EXPECT_EQ(grid.ChildCount(), 3);
  EXPECT_EQ(textOf(0, "lbl_text") + textOf(0, "lbl_count"), "");
}

TEST_F(SharedPieces, OneNameIsOpenAtATimeAndAnEmptySlotHasNone) {
  Interface(R"(<include template="UI/Parts/NamedReward" at="A" x="-200"/>
               <include template="UI/Parts/NamedReward" at="B"/>
               <include template="UI/Parts/NamedReward" at="Empty" x="200"/>)");
  for (const auto name : {"A", "B"}) At<NamedRewardSlot>(name)->Show("icon/goods_gold", " ", name, 3);
  At<NamedRewardSlot>("Empty")->Clear();
  Frame();
  // Joins the names of all three slots, so an answer of "B" also proves that the other two are
  // closed.
  const auto openAfter = [](const char* touched) {
    Tap(touched);
    std::string names;
    for (const std::string name : {"A", "B", "Empty"}) names += TextAt(name + "/frame_touch_name/lb_name");
    return names;
  };
  EXPECT_EQ(openAfter("A"), "A");
  EXPECT_EQ(openAfter("B"), "B");
  // Touching the empty slot neither opens a name nor closes the one that is open; a second touch
  // on B does close it.
  EXPECT_EQ(openAfter("Empty"), "B");
  EXPECT_EQ(openAfter("B"), "");
}

TEST_F(SharedPieces, TheTopBarFollowsThePurse) {
  Interface(R"(<include template="UI/Parts/TopBar" at="Panel_TopMenu"> <TopBar help="STORAGE"/> </include>)");
  // The bar is told nothing about the new amounts and must pick them up from the purse within a
  // frame, going down as well as up.
  for (const int held : {1'234'567, 5}) {
    UserInfo::instance().SetGold(held);
    Frame();
    EXPECT_EQ(TextAt("Group_Gold/LB_GoldNum"), held == 5 ? "5" : "1,234,567");
  }
  EXPECT_TRUE(IsShown("Group_Helper/Btn_Helper"));
  ExpectGoodLooks();
}
