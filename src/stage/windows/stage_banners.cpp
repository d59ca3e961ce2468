#include "stage/windows/stage_banners.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/stage_hero.h"
#include "core/settings/edition.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/button.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/put_on.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "stage/run/start_request.h"
#include "stage/windows/entry_note.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_InGameStageClear);
COMPONENT(UI_InGameStageDraw);
COMPONENT(UI_InGameStageFail);

using enum InGameEvent;

namespace {

constexpr std::string_view retryButton = "RetryButton";

// Returns a line that names the monster which has felled the hero, or "" if the stage was lost otherwise.
std::string Killer() {
  const auto hero = OfStageHero<PlayerUnitController2>();
  const auto* monster =
      hero && hero->IsDie ? TableManager::instance->tableBaseMonster.GetData(hero->lastAttacker) : nullptr;
  return monster ? Text("IDS_Death_By", Text(monster->name_kor)) + "/n" : "";
}

// Returns true if the bag has better equipment for the hero. Returns false in the arena, whose result says
// more.
bool HasBetterGear() {
  return PlayedStage::type != E_StageEventType::PVE && GameItem::instance &&
         UI_CharManagement::HasBetterEquipment();
}

// Returns the level up to which the hero's weapon can be enchanted without the risk that it breaks, or 0 if
// it has reached that level.
std::int32_t SafeLevelToReach() {
  const auto weapon =
      UserInfo::instance().GetEquipItem_PartsType(static_cast<std::int32_t>(ItemKind::WEAPON));
  const auto* row = weapon ? EquipmentRow(weapon->ItemID) : nullptr;
  return row && weapon->enchant_level < row->safe_enchant_grade ? row->safe_enchant_grade : 0;
}

// Returns advice for the next try. A second line names what makes the hero stronger at once, and where.
std::string Advice() {
  if (PlayedStage::type == E_StageEventType::PVE) return {}; // the arena's result says more
  const CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  const std::string advice = Killer() + Text("IDS_Defeat_Advice");
  if (HasBetterGear()) return advice + "/n" + Text("IDS_Defeat_BetterGear");
  const bool hasPoints = !IsKwEdition(); // in KW, players can't spend points
  if (hasPoints && hero.StatPoint > 0) return advice + "/n" + Text("IDS_Defeat_StatPoints", hero.StatPoint);
  if (const std::int32_t level = SafeLevelToReach(); level > 0)
    return advice + "/n" + Text("IDS_Defeat_Enchant", level);
  if (hasPoints && hero.SkillPoint > 0)
    return advice + "/n" + Text("IDS_Defeat_SkillPoints", hero.SkillPoint);
  return advice;
}

} // namespace

void UI_InGameStageClear::OnCreate() {
  Listen(OpenStageClearUI, [this](EventParam& event) {
    if (const auto headline = PayloadOf<std::string>(event)) SetLabel("LabelClear", *headline);
    Open();
  });
  HideOn(CloseStageClearUI);
  SetLabel("LabelClear", Text("IDS_Battle_Win"));
}

void UI_InGameStageClear::Open() {
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::MISSION_CLEAR, false);
  Show();
  CommonMethod::CallVibrate();
}

void ExitBanner::SetUp(InGameEvent open, InGameEvent close) {
  exitButton = Object().FindNamed(BT_EXIT);
  BindButton(BT_EXIT, ClickedButtonExit);
  Listen(open, [this](EventParam& event) {
    const auto reason = PayloadOf<std::string>(event);
    Explain(reason.value_or(""));
    if (!reason || !Object().Active()) Open(reason || ValueIn<bool>(event));
  });
  HideOn(close);
  for (const InGameEvent end : {close, ClickedButtonExit}) Listen(end, [this](EventParam&) { Unstack(); });
}

void ExitBanner::Open(bool showExit) {
  SetShown(exitButton, showExit);
  if (SoundManager::instance && !music.empty()) SoundManager::instance->PlayConnection(music, false);
  Show();
  // Check this, because the banner also closes when the player tries again. Then he must not go back to the
  // lobby.
  Stack(UI_POPUP_STATE::ADEVENTURE_FAIL, {*this, [] {
                                            if (!StartIsAwaited()) PostInGameEvent(ClickedButtonExit);
                                          }});
}

void UI_InGameStageDraw::OnCreate() {
  music = SoundDefine::ConnectionName::MISSION_CLEAR;
  SetUp(OpenStageDrawUI, CloseStageDrawUI);
}

void UI_InGameStageFail::OnCreate() {
  music = SoundDefine::ConnectionName::MISSION_FAIL;
  SetUp(OpenStageFailUI, CloseStageFailUI);
  BindButton(retryButton, ClickedButtonRepeat);
  FindWidget<Button>(Object(), "Frame/WearButton")->click.Add(*this, [] { PutOnTheBest(); });
  OnChange(*this, Change::Bag, [this] {
    if (Object().Active() && isDefeat) Advise();
  });
  SetLabel("Frame/ExitButton/Label", Text("IDS_Result_Btn_Exit"));
}

void UI_InGameStageFail::Explain(std::string_view reason) {
  SetShown(Object().FindNamed(retryButton), reason.empty() && PlayedStageHasEntry());
  SetLabel("Frame/Headline", Text(reason.empty() ? "IDS_Result_Defeat" : reason));
  isDefeat = reason.empty();
  if (!isDefeat) SetLabel("Frame/Note", Text(std::string(reason) + "_Desc"));
  Advise();
}

void UI_InGameStageFail::Advise() const {
  const bool canDressBetter = isDefeat && HasBetterGear();
  if (isDefeat) SetLabel("Frame/Note", Advice());
  SetShown(Object().FindNamed("WearButton"), canDressBetter);
  // Only one button is golden: the one that helps most.
  FindWidget<Button>(Object(), "Frame/ExitButton")
      ->SetSprite(Button::State::Normal, canDressBetter ? "common/button" : "common/button_gold");
}
