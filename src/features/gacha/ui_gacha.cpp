/*
 * Reveals the items of a draw, either from a stone that breaks in three touches or at once as a
 * grid of cards. Open creates the window if needed, and GachaDataSetting clears what an earlier
 * draw left and starts ShowStone through `reveal`. ShowCards follows, after the full animation or
 * after a skip, and so it sets the final state whatever came before. OpenAll then turns the cards
 * over and ends in ShowEnd. For a stone, index 0 must hold the best item, because the hints, the
 * rising card and the caption all use it.
 */
#include "features/gacha/ui_gacha.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/base/game_time.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/visual.h"
#include "engine/widgets/label.h"
#include "features/gacha/gacha_card.h"
#include "gear/items/put_on.h"
#include "player/items/game_item.h"
#include "stage/events/stage_teacher.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Gacha);

namespace {

constexpr std::string_view window = "Prefabs/OutGame/Store/StoreGacha/Gacha";
constexpr std::string_view cardTemplate = "Prefabs/OutGame/Store/StoreGacha/Card3D";

// A card is dealt every 0.12 seconds but flies for 0.4, so several are in the air at the same
// time.
constexpr float zoomSeconds = 1.4f, breakSeconds = 1, riseSeconds = 1.4f, dealSeconds = 0.12f,
                flightSeconds = 0.4f;
// The length of this array is also the number of touches. The parts of the stone, the break
// effects, the colours and the hints are indexed by the same step, so each of them needs an entry
// for every sound.
constexpr std::array breakSounds{SoundDefine::FX::STONE_BREAK_1, SoundDefine::FX::STONE_BREAK_2,
                                 SoundDefine::FX::SEAL_STONE_DIE};

struct Place {
  Vec3 position;
  float size;
};

// Returns a card's position and size. A single card lies in the middle. In a small draw, the best card is
// large and lies beside the others. A large draw fills a grid.
Place PlaceOf(std::size_t card, std::size_t count) {
  // Each card lies nearer to the camera than the one before by this distance. In one plane, the light of one
  // card would cut off that of another.
  constexpr float nearer = 0.0015f;
  if (count == 1) return {{0, 0.1f, 0}, 1.9f};
  const bool areMany = count > UI_Gacha::mostFromStone;
  if (!areMany && card == 0) return {{-2.6f, 0.12f, 0}, 1.75f};
  // `number` is the place within the grid. In a small draw the best card lies outside it, so card
  // 1 takes place 0.
  const std::size_t columns = areMany ? 10 : 5, number = areMany ? card : card - 1;
  // Rounds up to whole rows. A draw of 11 has ten cards in the grid: (11 - 2) / 5 + 1 = 2 rows. A
  // draw of 30 gives (30 - 1) / 10 + 1 = 3.
  const std::size_t rows = (count - (areMany ? 1 : 2)) / columns + 1;
  const Vec2 step = areMany ? Vec2(0.62f, 0.56f) : Vec2(0.97f, 1.32f);
  const Vec2 middle = areMany ? Vec2(0, 0.05f) : Vec2(1.1f, 0.12f);
  // Counts columns and rows from the middle of the grid, with the first row on top. In a draw of
  // 11, card 1 has the cell (-2, 0.5) and so lies at x = 1.1 - 2 * 0.97 = -0.84 and y = 0.12 + 0.5
  // * 1.32 = 0.78.
  const Vec2 cell(static_cast<float>(number % columns) - static_cast<float>(columns - 1) / 2,
                  static_cast<float>(rows - 1) / 2 - static_cast<float>(number / columns));
  return {Vec3(middle + cell * step, -nearer * static_cast<float>(card)), areMany ? 0.44f : 1};
}

} // namespace

void UI_Gacha::Describe(Kind<UI_Gacha>& kind) {
  using Self = UI_Gacha;
  kind.Member("reveal", &Self::reveal);
  kind.Widget("Stage/Camera", &Self::gachaCam);
  kind.Widget("Stage/StoneTablet", &Self::stone);
  kind.Widget("Stage/StoneTablet/White", &Self::whiteStone);
  kind.Widget("Stage/StoneTablet/Gold", &Self::goldStone);
  kind.Widget("Stage/StoneTablet/Core", &Self::core);
  kind.Widget("Stage/StoneTablet/Card", &Self::cardInStone);
  kind.Widget("Stage/StoneTablet/eff_Rare", &Self::rareEffect);
  kind.Widget("Stage/StoneTablet/eff_Grade", &Self::gradeEffect);
  kind.Widget("Stage/eff_Rotation", &Self::rotationEffect);
  kind.Widget("Stage/CardMain", &Self::cardRoot);
  kind.Widget("2D_Cards", &Self::faces);
  kind.Widget("Panel_Gacha/GachaTitleLabel", &Self::title);
  kind.Widget("Panel_Gacha/btn_GachaOpenStart", &Self::touchButton);
  kind.Widget("Panel_Gacha/txt_GachaInfo", &Self::info);
  kind.Widget("Panel_Gacha/txt_Best", &Self::best);
  kind.Widget("Panel_Gacha/End", &Self::buttons);
  kind.Widget("Panel_Gacha/End/itemChange", &Self::suggestion);
  kind.Widget("Panel_Gacha/End/itemChange/Binds", &Self::bindsNote);
  kind.Widget("Panel_Gacha/End/itemChange/txt_ItemChange", &Self::ofSeveral);
  kind.Widget("Panel_Gacha/End/btn_GachaRetry/Price", &Self::price);
  kind.Member("whiteParts", &Self::whiteParts);
  kind.Member("goldParts", &Self::goldParts);
  kind.Member("breakEffects", &Self::breakEffects);
  kind.Member("stoneView", &Self::stoneView);
  kind.Member("nearView", &Self::nearView);
  kind.Member("cardView", &Self::cardView);
  kind.Operation("OnclickGachaOpenStart", &Self::OnclickGachaOpenStart);
  kind.Operation("EquipItemChangeBtnClick", &Self::EquipItemChangeBtnClick);
  kind.Operation("ReTry", &Self::ReTry);
  kind.Operation("CloseGacha", &Self::CloseGacha);
}

void UI_Gacha::Open(Draw draw) {
  // The code below reads the first item and the first card without a check, so an empty draw must
  // stop here.
  if (draw.items.empty()) return;
  if (!instance) CreateWindow(window);
  // Tested again because `instance` is set by the new window's OnCreate, and stays null if no
  // window came up.
  if (instance) instance->GachaDataSetting(std::move(draw));
}

void UI_Gacha::OnEnable() {
  if (isOpen) ShowEnd(); // the window was hidden while the cards turned over
}

void UI_Gacha::OnDestroy() {
  SetShown(draw.behind, true);
  light.reset();
  PostCommonEvent(CommonEvent::OnConversation);
}

void UI_Gacha::GachaDataSetting(Draw drawn) {
  // Routines of the draw before would otherwise go on working with cards and items that are
  // replaced below.
  StopAllRoutines();
  draw = std::move(drawn);
  const bool isFromStone = draw.items.size() <= mostFromStone;
  // The order must be settled before the stages are derived from the first item and the cards are
  // filled.
  isFromStone ? PutBestFirst(draw.items) : SortListData(draw.items);
  stages = StagesFor(DisplayGrade(*draw.items.front()));
  worthWearing = WorthWearing(draw.items);

  backEntry.Open(UI_POPUP_STATE::STORE_GACHA, {this, &UI_Gacha::Close});
  HideChat(true);
  SetShown(draw.behind, false);
  // A second draw in the same window keeps the light that the first one has set up.
  if (!light) light.emplace(FromRgb(17, 14, 12));
  isOpen = isTouched = false;
  title->SetText(draw.title);
  SetShown(info, false);
  SetShown(best, false);
  for (const auto& part : {touchButton, buttons, rareEffect, gradeEffect, rotationEffect})
    SetShown(part, false);
  for (const auto& effect : breakEffects) effect->SetActive(false);
  // BreakStone hides these parts one by one, so a window that is used again needs them back.
  for (const auto& part : draw.isGold ? goldParts : whiteParts) part->SetActive(true);
  stone->SetActive(isFromStone);
  SetShown(cardInStone, true);
  whiteStone->SetActive(!draw.isGold);
  goldStone->SetActive(draw.isGold);
  core->SetColor(GradeColor(1));
  core->material.colors["_Emit"] = FromRgb(0, 0, 0); // remove the light of the draw before
  // Each card is prepared but stays hidden. LiftBestCard, CardMoveStart or ShowCards switches it
  // on when its turn comes.
  cards.Fill(draw.items, cardTemplate, *cardRoot, [this](GachaCard& card, const SharedItem& item) {
    card.Show(item, *faces, gachaCam, draw.items.size() > mostFromStone);
    card.Object().SetActive(false);
  });
  reveal->Play(ShowStone(), [this] { ShowCards(); });
}

Routine UI_Gacha::ShowStone() {
  // A large draw has no stone, so the routine ends here and the cards appear straight away.
  if (!stone->Active()) co_return;
  co_await StoneAniStart();
  for (int step = 0; step < static_cast<int>(breakSounds.size()); ++step) {
    // Cleared before each wait, so one touch can't break two parts.
    isTouched = false;
    co_await Until([this] { return isTouched; });
    co_await BreakStone(step);
  }
  co_await LiftBestCard();
  co_await CardMoveStart();
}

void UI_Gacha::MoveCamera(const Vec3& place, float seconds) {
  BeginTween<PositionTween>(gachaCam->Object(), place, seconds).curve = TweenCurve::SlowEnds;
}

Routine UI_Gacha::StoneAniStart() {
  // Puts the camera at its start without delay, so the zoom begins there and not where an earlier
  // draw left it.
  MoveCamera(stoneView, 0);
  MoveCamera(nearView, zoomSeconds);
  SoundManager::Play(SoundDefine::FX::STONE_SLOW_TURN);
  co_await Seconds(zoomSeconds);
  // The button appears after the zoom, so no touch on it can cut the zoom short.
  SetShown(touchButton, true);
}

// Breaks one part of the stone. The player may touch the stone again at once.
Routine UI_Gacha::BreakStone(int step) {
  const Color light = GradeColor(stages.colors[step]);
  SoundManager::Play(breakSounds[step]);
  SetShown((draw.isGold ? goldParts : whiteParts)[step], false);
  SetShown(breakEffects[step], true);
  core->SetColor(light);
  core->material.colors["_Emit"] = light;
  // Hints count from 1 and the colours of grades from 0, so hint 3 takes colour 2. A hint of 0
  // means there is nothing to say, and the label is hidden below.
  info->SetText(GradeInfoString(stages.hints[step]));
  // The colour of the light is too dark for text.
  info->color = GameItem::GetItemGradeColor(stages.hints[step] - 1);
  SetShown(info, stages.hints[step] > 0);
  if (stages.rareFrom == step) SetShown(rareEffect, true);
  // Steps 0 and 1 end here, and ShowStone waits for the next touch at once. Only the last break
  // goes on to remove the button and to pause for a second before the card rises.
  if (step + 1 < static_cast<int>(breakSounds.size())) co_return;

  SetShown(touchButton, false);
  co_await Seconds(breakSeconds / 2);
  if (draw.isGold) {
    SoundManager::Play(SoundDefine::FX::MMO_REWARD_BOX_EXCARD);
    SetShown(gradeEffect, true);
  }
  co_await Seconds(breakSeconds / 2);
}

// Lets the best card rise from the stone. It spins and turns white until it is free, and the camera follows
// it.
Routine UI_Gacha::LiftBestCard() {
  constexpr float turns = 3, size = 1.9f;
  SoundManager::Play(SoundDefine::FX::STONE_SLOW_TURN);
  // Hidden in the same step in which the real card appears, or two cards would be visible.
  SetShown(cardInStone, false);
  GachaCard& card = cards[0];
  card.PutAt(stone->LocalPosition() + up * 1.35f, 1);
  card.Object().SetActive(true);
  SetShown(rotationEffect, true);
  card.FlyTo(Vec3(0), size, riseSeconds, TweenCurve::SlowEnds);
  MoveCamera(cardView, riseSeconds);
  const double began = Time().time;
  // Measures the time by the clock instead of counting frames, so the spin lasts as long as the
  // flight and the camera's move.
  for (double passed = 0; passed < riseSeconds; passed = Time().time - began) {
    const auto left = static_cast<float>(1 - passed / riseSeconds);
    // `left` falls from 1 to 0, and its square makes the spin slow down. The angle starts at 1080
    // degrees, is 270 at half time and ends at 0.
    card.Object().SetLocalEuler({0, 360 * turns * left * left, 0});
    card.Whiten(1 - left);
    rotationEffect->SetPosition(card.Object().Position());
    co_await NextFrame();
  }
  // The last pass of the loop comes slightly before the end, so the angle and the colour are set
  // to their exact final values here.
  card.Object().SetLocalEuler(Vec3(0));
  card.Whiten(0);
  SetShown(rotationEffect, false);
  SoundManager::Play(SoundDefine::FX::MMO_REWARD_BOX_POPUP_OPEN);
}

Routine UI_Gacha::CardMoveStart() {
  const Place main = PlaceOf(0, cards.Count());
  // The best card is already visible in the middle, so it only glides to its place while the
  // others are dealt.
  cards[0].FlyTo(main.position, main.size, flightSeconds, TweenCurve::SlowEnd);
  for (std::size_t i = 1; i < cards.Count(); ++i) {
    co_await Seconds(dealSeconds);
    const Place place = PlaceOf(i, cards.Count());
    SoundManager::Play(SoundDefine::FX::GACHA_CARD_SLIDE);
    cards[i].PutAt({0, -3, -1}, place.size);
    cards[i].Object().SetActive(true);
    cards[i].FlyTo(place.position, place.size, flightSeconds, TweenCurve::SlowEnd);
  }
  // Waits for the last card to land, because ShowCards would put it in its place with a jump.
  co_await Seconds(flightSeconds);
}

// Shows the cards. Also ends the animation at any moment if the player skips it.
void UI_Gacha::ShowCards() {
  // Set before the cards turn, so that OnEnable can show the end if the window is hidden in the
  // meantime.
  isOpen = true;
  SetShown(info, false);
  for (const auto& part : {stone, touchButton, rotationEffect}) SetShown(part, false);
  MoveCamera(cardView, 0);
  for (std::size_t i = 0; i < cards.Count(); ++i) {
    const Place place = PlaceOf(i, cards.Count());
    // A skip can come while the best card is spinning and white, so the angle and the colour are
    // reset for each card. PutAt also stops the flights that are under way.
    cards[i].Object().SetLocalEuler(Vec3(0));
    cards[i].Whiten(0);
    cards[i].PutAt(place.position, place.size);
    cards[i].Object().SetActive(true);
  }
  StartRoutine(OpenAll());
}

Routine UI_Gacha::OpenAll() {
  using FX = SoundDefine::FX;
  SoundManager::Play(FX::GACHA_CARD_TURN);
  for (std::size_t i = 0; i < cards.Count(); ++i) cards[i].Open();
  // The second sound comes halfway through the turn, after 0.25 seconds.
  co_await Seconds(GachaCard::turnSeconds / 2);
  SoundManager::Play(draw.isGold ? FX::EXSTONE_EXCARD : FX::NORMALSTONE_NORCARD);
  co_await Seconds(GachaCard::turnSeconds / 2);
  ShowEnd();
}

void UI_Gacha::ShowEnd() {
  // Can run a second time through OnEnable. It sets states and positions outright instead of
  // changing them step by step, so the result is the same.
  const int grade = DisplayGrade(*draw.items.front());
  const bool isNamed = grade > 0 && draw.items.size() <= mostFromStone;
  if (isNamed) best->SetText(GameItem::GetItemGradeName(grade));
  best->color = GameItem::GetItemGradeColor(grade - 1);
  // The caption belongs to the interface and the card to the world, so the point below the card is
  // projected through the camera. The card must have reached its final place and size by then.
  best->Object().SetLocalPosition(OnScreen(*gachaCam, cards[0].Object().ToWorld({0, -0.72f, 0})));
  SetShown(best, isNamed);
  SetShown(suggestion, !worthWearing.empty());
  SetShown(bindsNote, AnyBindsWhenWorn(worthWearing));
  SetShown(ofSeveral, draw.items.size() > 1);
  price->Show(draw.price);
  // "OK" and "Draw again" move to the window's middle if there is no suggestion beside them.
  constexpr float middleOfPair = 170;
  const Vec3 place = buttons->LocalPosition();
  buttons->SetLocalPosition({worthWearing.empty() ? -middleOfPair : 0, place.y, place.z});
  SetShown(buttons, true);
}

void UI_Gacha::EquipItemChangeBtnClick() {
  Wear(worthWearing);
  CloseGacha();
}

void UI_Gacha::ReTry() {
  // The window stays open, since Open would put the next draw into this same instance.
  if (price->CanPay()) return draw.again();
  ShowTooltipText(draw.price.id == static_cast<std::int32_t>(WealthType::Gold) ? "SysMsg_Short_of_Gold"
                                                                               : "IDS_System_Msg_BuyGem");
}

bool UI_Gacha::ShowPrice(const Cost& now) {
  // The old price is taken out as the new one is stored, so that both can be compared. 300 to 270
  // returns true and 300 to 330 false. Another currency also returns false, because its amounts
  // can't be compared.
  const Cost shown = std::exchange(draw.price, now);
  price->Show(now);
  return now.id == shown.id && now.amount <= shown.amount;
}

void UI_Gacha::Close() {
  if (StageTeacher::instance) StageTeacher::instance->GachaCloseTuto();
  Object().Destroy();
}
