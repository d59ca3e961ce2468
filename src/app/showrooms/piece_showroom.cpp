// Shows the common parts of windows, which work here as in the game.
#include "app/showrooms/exhibits.h"
#include "app/showrooms/training_team.h"
#include "engine/scene/scene.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "player/account/account_record.h"
#include "player/account/user_info.h"
#include "player/stats/character_status.h"
#include "player/stats/number_texts.h"
#include "ui/rewards/named_reward_slot.h"
#include "ui/rewards/reward_widgets.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/count_slider.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/number_pad.h"
#include "ui/widgets/panel_switch.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

namespace {

// The same crystal id serves as a reward and as the currency of the dear price.
constexpr std::int32_t crystal = 50000002, potion = 54001001;
// The price is for one potion. With the 50,000 gold from OnCreate, 41 potions cost 49,200 and can
// be paid, while 42 cost 50,400 and cannot.
constexpr std::int64_t potionPrice = 1'200, mostTyped = 999'999'999;

constexpr RewardLine rewards[] = {
    {0, shownGold, 25'000}, {2, potion, 3}, {1, shownSword, 1}, {0, crystal, 50}};

// One sprite of each family, in the order of the atlas.
constexpr std::string_view sprites[] = {"bg_tab_01_on",
                                        "bg_tab_01_off",
                                        "frame_23",
                                        "btn_set_01",
                                        "btn_set_02",
                                        "btn_regular_01",
                                        "Frame_Bg_04",
                                        "Btn_Frame_02",
                                        "Btn_Frame_off",
                                        "Btn_Back_01",
                                        "Btn_Exit_01",
                                        "Btn_Costume_01",
                                        "Btn_Inven_01",
                                        "btn_list_01",
                                        "btn_list_02",
                                        "btn_lock_item_01",
                                        "btn_lock_item_02",
                                        "Btn_Arrow_02",
                                        "Btn_Arrow_03",
                                        "Btn_Arrow_01_D",
                                        "Btn_Arrow_03_D",
                                        "frame_32",
                                        "frame_32_ON",
                                        "text_bg_13",
                                        "text_bg_15",
                                        "text_bg_12",
                                        "text_bg_14",
                                        "text_bg_16",
                                        "item_bg",
                                        "item_bg_02",
                                        "item_bg_03",
                                        "episode_complete_bg_2",
                                        "episode_complete_bg_4",
                                        "line_04",
                                        "line_05",
                                        "line_07",
                                        "line_08",
                                        "goods_rebon_01",
                                        "goods_rebon_02",
                                        "goods_rebon_03",
                                        "Icon_Atk_Rank1",
                                        "Icon_Atk_Rank2",
                                        "Icon_Atk_Rank3",
                                        "Icon_Atk_RankEtc",
                                        "Icon_PVPRank1",
                                        "Icon_PVPRank5",
                                        "Icon_PVPRank8",
                                        "Icon_PVPRank10",
                                        "Icon_Raid_Rank_0",
                                        "Icon_Raid_Rank_01",
                                        "Icon_Raid_Rank_02",
                                        "Icon_Raid_Rank_03",
                                        "Icon_Raid_Rank_04",
                                        "Icon_Raid_Rank_05",
                                        "Icon_Raid_Rank_06",
                                        "info_character_01",
                                        "info_character_02",
                                        "info_character_03",
                                        "info_character_04",
                                        "icon_stat_01",
                                        "icon_stat_02",
                                        "icon_stat_03",
                                        "icon_stat_04",
                                        "icon_stat_05",
                                        "icon_stat_06",
                                        "icon_stat_07",
                                        "icon_stat_08",
                                        "icon_stat_09",
                                        "indicator_money_icon_2",
                                        "indicator_money_icon_3",
                                        "indicator_money_icon_4",
                                        "Icon_Dot_01",
                                        "Icon_Dot_02",
                                        "Icon_Craft_Fail",
                                        "Icon_Craft_Success",
                                        "Icon_Craft_Great",
                                        "Icon_ExpDungeon_Hard",
                                        "Icon_OrdealEasy",
                                        "Icon_Attend",
                                        "Icon_Unlock",
                                        "item_wealth_25",
                                        "item_wealth_26",
                                        "item_wealth_15_A",
                                        "Raid_difficulty_thumbnail_02_Mini"};

} // namespace

// Three pages share one object, and the page number decides which of them is visible. The buttons
// read their prices and the player's balance through conditions, so the click handlers change only
// the data and never touch the buttons.
class PieceShowroom : public Component {
 public:
  // Ties the fields to scene objects by path and gives the handlers the names by which the scene
  // calls them. Renaming an object or a handler in the scene needs the same change here.
  static void Describe(Kind<PieceShowroom>& kind);
  void OnCreate() override;
  void OnStart() override;

  // Goes 0, 1, 2 and back to 0. The 3 must match the number of pages listed in OnCreate, or a page
  // is never reached or an empty one appears.
  void TurnPage() { page = (page + 1) % 3; }
  void OnClickHeroes();
  void OnClickBuy();
  void OnClickReveal();
  void OnClickResult();

 private:
  Routine ShowSteps();
  void FillAtlas() const;

  Ref<CountSlider> count;
  Ref<NumberPad> pad;
  Ref<Price> price, dear;
  Ref<DimButton> buy, buyDear;
  Ref<Countdown> countdown;
  Ref<Reveal> reveal;
  Ref<Label> typed, revealText;
  Ref<SceneObject> rewardGrid, atlasPage, smallPage, piecesPage;
  RowPool<UI_Quest_RewardSlot> rewardSlots;
  // Index into the page list in OnCreate: 0 is piecesPage, 1 is smallPage, 2 is atlasPage.
  int page = 0;
};

COMPONENT(PieceShowroom);

void PieceShowroom::Describe(Kind<PieceShowroom>& kind) {
  using Self = PieceShowroom;
  kind.Widget("Pieces", &Self::piecesPage);
  kind.Widget("Small", &Self::smallPage);
  kind.Widget("Atlas", &Self::atlasPage);
  kind.Widget("Pieces/Shop/Count", &Self::count);
  kind.Widget("Pieces/Shop/Buy", &Self::buy);
  kind.Widget("Pieces/Shop/Buy/Price", &Self::price);
  kind.Widget("Pieces/Shop/BuyDear", &Self::buyDear);
  kind.Widget("Pieces/Shop/BuyDear/Price", &Self::dear);
  kind.Widget("Pieces/Shop/Left", &Self::countdown);
  kind.Widget("Pieces/Pad", &Self::pad);
  kind.Widget("Pieces/Typed/Label", &Self::typed);
  kind.Widget("Pieces/Rewards/Grid", &Self::rewardGrid);
  kind.Widget("Reveal", &Self::reveal);
  kind.Widget("Reveal/Text", &Self::revealText);
  kind.Operation("OnClickHeroes", &Self::OnClickHeroes);
  kind.Operation("TurnPage", &Self::TurnPage);
  kind.Operation("OnClickBuy", &Self::OnClickBuy);
  kind.Operation("OnClickReveal", &Self::OnClickReveal);
  kind.Operation("OnClickResult", &Self::OnClickResult);
}

// Sets the balances and the page conditions before OnStart fills the widgets, so the first price
// check already sees the gold and crystals.
void PieceShowroom::OnCreate() {
  UserInfo::instance().SetGold(50'000);
  UserInfo::instance().SetCrystal(120);
  const auto panels = Object().Get<PanelSwitch>();
  // The counter is copied into each condition while it is increased, so the pages keep 0, 1 and 2.
  // A capture by reference would dangle after the loop. The conditions read the page member
  // through this, so TurnPage only has to change the number.
  for (int number = 0; const auto& shown : {piecesPage, smallPage, atlasPage})
    panels->ShowWhile(*shown, [this, number = number++] { return page == number; });
}

// Fills every page at once, including the two that are hidden while page is 0. Turning a page
// therefore shows finished content and builds nothing.
void PieceShowroom::OnStart() {
  // Added before SetRange, so that a change reported by SetRange itself would already reach the
  // price. The total follows the slider: 3 potions ask for 3,600 gold.
  count->change.Add(*this, [this](std::int64_t chosen) { price->Show({shownGold, potionPrice * chosen}); });
  count->SetRange(1, 99);
  // The player starts with 120 crystals, so this price is out of reach and shows the button in its
  // refused state.
  dear->Show({crystal, 3'000});
  // Both conditions ask the price widget each time they are called instead of keeping a result.
  // This way the buy button follows the slider and also the gold that OnClickBuy takes away.
  buyDear->AllowWhile([this] { return dear->CanPay(); });
  buy->AllowWhile([this] { return price->CanPay(); });
  // 26 hours and 7 seconds are 93,607 seconds, which is one day, 2 hours, 0 minutes and 7 seconds.
  // The time is counted from the server's clock at the moment the page starts.
  countdown->RunTo(ServerTimeIn(26 * 3600 + 7));
  // Starts at 0 and accepts at most nine digits. The pad reports the number, and the callback
  // alone writes it into the label.
  pad->Edit(0, mostTyped,
            [this](std::int64_t number) { typed->SetText(CommonMethod::GetCommaText(number)); });
  ShowRewards(rewardSlots, rewards, *rewardGrid);
  // Each slot of this kind on the page gets the same content, so slots can be added in the scene
  // without a change here.
  for (const auto& slot : piecesPage->GetAllBelow<NamedRewardSlot>())
    slot->Show("icon/goods_gold", "UI/prefab/Item_BG/item_bg_grade_03", "A heap of gold", 500);
  smallPage->GetBelow<UI_WealthItemSlot>(true)->InitWealthItemSlot(shownGold, 1'500);
  FillAtlas();
}

// Adds one sprite for each name to the grid. It appends and clears nothing, so a second call would
// double the sprites.
void PieceShowroom::FillAtlas() const {
  const auto grid = atlasPage->Find("Grid");
  for (const std::string_view name : sprites) {
    Sprite& sprite = AddSpriteBelow(*grid, name, fmt::format("window/{}", name));
    // Must come before the width is tested, because the test is about the picture's own size.
    sprite.TakeNaturalSize();
    // Cuts the width to 96 and leaves the height alone, so a wide sprite is squeezed and not
    // scaled: 200 by 60 becomes 96 by 60. Narrower sprites keep their size.
    if (sprite.Width() > 96) sprite.SetSize({96, sprite.Height()});
  }
  // Done once after the loop, when all sprites exist and have their final sizes.
  grid->Get<GridLayout>()->Reposition();
}

// Opens the screen about heroes. It lists the skills of the player's hero, so this creates one first.
void PieceShowroom::OnClickHeroes() {
  constexpr auto warrior = E_CHARACTER::LONG_SWARD;
  // The team is used only to work out a record at level 20. The account's leader and the unit data
  // both take the same hero class, so they agree when the next scene reads them. Both must be set
  // before LoadScene.
  const TrainingTeam trainee{.heroes = {warrior}, .level = 20};
  UserInfo::instance().Account().LeaderCharater = static_cast<std::int32_t>(warrior);
  UserInfo::instance().UpdateUnitData(std::make_shared<CharacterStatus>(trainee.Record(warrior)));
  LoadScene("HeroInfo");
}

// Takes the total for the chosen count, not the price of one: for 3 potions, 50,000 gold falls to
// 46,400. Nothing is checked here, because the condition set on the button in OnStart decides
// whether a click is allowed.
void PieceShowroom::OnClickBuy() {
  UserInfo::instance().AddGold(-price->Asked().amount);
}

void PieceShowroom::OnClickReveal() {
  // The second argument runs when the steps are over, so this text replaces the last number of the
  // count.
  reveal->Play(ShowSteps(), [this] { revealText->SetText("It worked."); });
}

void PieceShowroom::OnClickResult() {
  // A click during the count is ignored, so the window cannot vanish before its result is shown.
  if (!reveal->IsPlaying()) reveal->Object().SetActive(false);
}

// Counts down with one second for each text, so the result appears after about three seconds. The
// texts are literals, so the pointers stay valid while the routine is suspended.
Routine PieceShowroom::ShowSteps() {
  for (const auto text : {"3", "2", "1"}) {
    revealText->SetText(text);
    co_await Seconds(1);
  }
}
