/*
 * Runs the window that a player sees when his hero has died: two countdowns, the price of a paid
 * revival and the requests to the server. Activate sets everything up, and OnFrame then advances
 * the countdowns, both measured from `curTime`. A click on the revival button normally leads
 * through SetDieWindowState and Revival to a question, and the answer either sends the request or
 * brings back the choices. The revival count rises as soon as a paid request is out, and
 * TakeRefusal lowers it again. In a dungeon the countdowns don't run, and declining closes the
 * window and starts watch mode.
 */
#include "world/windows/ui_world_die.h"

#include "combat/team/character_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/widgets_by_path.h"
#include "core/settings/edition.h"
#include "core/settings/present_region.h"
#include "engine/base/text_parts.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/account/lost_exp.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/field/combat.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/banners/banner.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

COMPONENT(UI_WorldDie);

namespace {

using enum WorldMap_UI_DIE_STATE;

// From the tenth paid revival on, NextPrice stays at this row.
constexpr int lastPriceRow = 10;

bool IsInDungeon() {
  return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::DUNGEON;
}

// Returns false if nobody can revive on the spot, not even later.
bool AllowsRevivalHere() {
  if (IsKwEdition()) return false;
  const auto* region = TableManager::instance->tableDataWorldRegion.GetData(PresentRegion());
  // A region without a row in the table allows revival. A row forbids it with any value other than
  // 1.
  return !region || region->rebirth_allow == 1;
}

std::optional<float> Variable(std::int32_t id) {
  return FindSystemVariable(id);
}

// Returns "" if the monster or player that has hit the hero last is no longer there.
std::string NameOfAttacker() {
  const auto hero = FieldHero();
  const auto attacker = hero ? hero->lastAttacker : nullptr;
  if (!attacker) return "";
  // The name ends up inside a label's text, so it is escaped to keep its characters from being
  // read as markup.
  if (const auto player = attacker->Get<WorldMap_PC_Controller>()) return EscapeMarkup(player->nickName);
  const auto monster = attacker->Get<UnitController>();
  const auto plates = GlobalUtil::GetNickNameManager();
  const auto plate = monster && plates ? plates->GetNickInfo(monster->FieldMonsterID()) : nullptr;
  // The copy is needed because the name must outlive the plate. A name of nothing but blanks
  // becomes "", and ShowAttacker then uses the general text.
  return plate ? std::string(Trim(plate->monsterName)) : "";
}

// Sets the position instead of adding to it, so calling it twice with the same value moves nothing
// further, and 0 puts the panel back at its origin.
void LiftNotices(float by) {
  const auto notices =
      UI_Common::instance ? UI_Common::instance->Object().Find("UI_Panel_SystemNotice") : nullptr;
  if (notices) notices->SetLocalPosition({0, by, 0});
}

} // namespace

void UI_WorldDie::Describe(Kind<UI_WorldDie>& kind) {
  kind.Widget("spt_Background", &UI_WorldDie::selectionObject);
  kind.Widget("spt_Background/btn_Revival", &UI_WorldDie::revivalButton);
  kind.Widget("spt_Background/btn_Revival/Price", &UI_WorldDie::price);
  kind.Widget("Revival", &UI_WorldDie::revivalObject);
  kind.Widget("Revival/lbl_money", &UI_WorldDie::moneyLabel);
  kind.Widget("Exit", &UI_WorldDie::exitObject);
  kind.Widget("Timer", &UI_WorldDie::countdowns);
  kind.Widget("Timer/lbl_timer", &UI_WorldDie::timerLabel);
  kind.Widget("Timer/lbl_autorevive", &UI_WorldDie::autoReviveLabel);
  kind.Operation("OnClickButtonRevival", &UI_WorldDie::OnClickButtonRevival);
  kind.Operation("OnClickButtonExit", &UI_WorldDie::OnClickButtonExit);
}

void UI_WorldDie::OnCreate() {
  instance = *this;
  Object().SetActive(false);
  SetLocalTexts();
}

// Moves the system notices up, because they would cover the buttons.
void UI_WorldDie::OnEnable() {
  constexpr float aboveWindow = 230;
  LiftNotices(aboveWindow);
}

void UI_WorldDie::OnDisable() {
  LiftNotices(0);
}

void UI_WorldDie::SetLocalTexts() {
  LabelSetting("spt_Background/btn_Revival/spt_ButtonBackground/Text", "IDS_System_Title_ImmediatelyRevival");
  LabelSetting("spt_Background/btn_Exit/spt_ButtonBackground/Text", "IDS_System_Title_Revival");
  // ShowAttacker writes to this same label. Activate therefore skips it in the KW edition, and
  // this text stays.
  if (IsKwEdition()) LabelSetting("spt_Background/lbl_diedesc", "IDS_NewRevival_MSG");
  timerLabel->SetText(Text("IDS_DelayRevival_TimeMsg01", "0"));
}

void UI_WorldDie::ShowAttacker() {
  const std::string name = NameOfAttacker();
  CommonMethod::UpdateUILabel(Object(), "spt_Background/lbl_diedesc",
                              name.empty() ? Text("IDS_System_Msg_ChaDeath") : Text("IDS_Death_By", name));
}

void UI_WorldDie::LabelSetting(std::string_view path, std::string_view key) const {
  CommonMethod::UpdateUILabel(Object(), path, Text(key));
}

void UI_WorldDie::OnStart() {
  // The defaults of 100 and 300 seconds hold if the table has no such variable.
  instantlyRevive = Variable(VariableId::revivalSeconds).value_or(instantlyRevive);
  autoExitTime = Variable(VariableId::leavingSeconds).value_or(autoExitTime);
}

void UI_WorldDie::OnFrame() {
  if (IsInDungeon()) return;
  const double dead = Time().time - curTime;
  // The cast cuts towards zero, so the button opens a full second after the limit. With 100
  // seconds, 100.5 since death gives -0.5, which becomes 0 and still counts as waiting. At 101 the
  // result is -1 and the button is enabled.
  const int remaining = static_cast<int>(instantlyRevive - dead);
  if (remaining < 0) SetRevivalButton();
  SetShown(timerLabel, remaining >= 0 && AllowsRevivalHere());
  SetShown(autoReviveLabel, true);
  timerLabel->SetText(Text("IDS_DelayRevival_TimeMsg04", std::to_string(std::max(remaining, 0))));
  const int untilLeaving = std::max(static_cast<int>(autoExitTime - dead), 0);
  autoReviveLabel->SetText(Text("IDS_DelayRevival_TimeMsg02", std::to_string(untilLeaving)));
  // AskFor returns false if nothing was sent, so the flag stays false and the next frame tries
  // again. Once a request is out, the flag keeps further frames from repeating it.
  if (dead > autoExitTime && !hasAskedToLeave) hasAskedToLeave = AskFor(byLeaving);
}

void UI_WorldDie::Activate(std::uint32_t /*hero*/, WorldMap_UI_DIE_STATE state, bool isGoodsEnough) {
  if (const auto menu = UI_MainCategory::instance; menu && menu->IsUIMainCategory) menu->CloseEvent();
  CloseUIAll();
  Object().SetActive(true);
  SetDieWindowState(state);
  LabelSetting("spt_Background/Head/lbl_HeadText", "IDS_System_Title_Revival");
  if (!IsKwEdition()) ShowAttacker();
  // Must come after SetDieWindowState, which enables the button for DEFAULT wherever revival is
  // allowed. OnFrame enables it again when the wait is over.
  SetinstantReviveButton(false);
  ShowPrice();
  hasAskedToLeave = false;
  // After a refusal the old start is kept. If a payment is refused 110 seconds after death, a wait
  // of 100 seconds is already over, so the next frame enables the button, and 190 of 300 seconds
  // remain until leaving.
  if (isGoodsEnough) curTime = Time().time;
  // The labels still show the last countdowns. The next frame writes the new ones and shows them.
  SetShown(timerLabel, false);
  SetShown(autoReviveLabel, false);
  if (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::PVP && !IsInDungeon())
    UserInfo::instance().revival = true;
}

void UI_WorldDie::Deactivate() {
  LogMgr::Log(LogEnum::Default, "Close Die Window");
  // A refusal that arrives after closing finds this false, so TakeRefusal neither lowers the count
  // nor opens the window again.
  isPaying = false;
  Object().SetActive(false);
  // The hero may have been revived otherwise while the player read the question.
  CommonMethod::CreateEventClosePopupTwoButtonCost(revivalQuestion);
}

void UI_WorldDie::TakeRefusal() {
  const auto hero = FieldHero();
  // The exchange comes first, so the mark is cleared even without a hero, and one payment can't be
  // taken back twice.
  if (!std::exchange(isPaying, false) || !hero) return;
  // Must happen before Activate, because ShowPrice works out the next price from this count.
  hero->AddCashRevivalCount(-1);
  Activate(hero->objectID, IsInDungeon() ? REVIVAL : DEFAULT, false);
}

void UI_WorldDie::SetDieWindowState(WorldMap_UI_DIE_STATE state) {
  selectionObject->SetActive(state == DEFAULT);
  countdowns->SetActive(state == DEFAULT);
  revivalObject->SetActive(false);
  exitObject->SetActive(state == EXIT);
  if (state == DEFAULT) SetRevivalButton();
  // Comes last because Revival may change the state again. In the KW edition it cancels at once,
  // which in a field calls this method anew with DEFAULT.
  if (state == REVIVAL) Revival();
}

void UI_WorldDie::SetRevivalButton() {
  SetinstantReviveButton(AllowsRevivalHere());
}

void UI_WorldDie::SetinstantReviveButton(bool enabled) {
  // The reason for a disabled button depends on the place: either the player has to wait, or
  // revival on the spot isn't possible here at all.
  AllowTouch(*revivalButton, enabled,
             AllowsRevivalHere() ? "IDS_WhyNot_ReviveSoon" : "IDS_WhyNot_ReviveHere");
}

void UI_WorldDie::ShowPrice() {
  const auto* row = NextPrice();
  price->Object().SetActive(row && AllowsRevivalHere());
  // The button shows the same sum that Revival asks for. With 30 in the row and 12 for the lost
  // experience, both say 42.
  if (row) price->SetText(std::to_string(row->value + GetLostExpGreenRubyCost()));
}

const TableDataRevival* UI_WorldDie::NextPrice() {
  const auto hero = FieldHero();
  // The rows are numbered by paid revival. A count of 0 reads row 1, a count of 9 reads row 10,
  // and so does a count of 12.
  return hero ? TableManager::instance->tableDataRevival.GetData(
                    std::min(hero->cashRevivalCount + 1, lastPriceRow))
              : nullptr;
}

void UI_WorldDie::OnClickButtonRevival() {
  SetDieWindowState(REVIVAL);
  UpdateUIInfo();
}

void UI_WorldDie::UpdateUIInfo() {
  const auto hero = FieldHero();
  if (!hero) return;
  // Reads the row of the revivals counted so far, while NextPrice reads the one after it. Without
  // such a row, the window goes back to the choices.
  const auto* last = TableManager::instance->tableDataRevival.GetData(hero->cashRevivalCount);
  last ? moneyLabel->SetText(std::to_string(last->value)) : SetDieWindowState(DEFAULT);
}

void UI_WorldDie::Revival() {
  const auto hero = FieldHero();
  if (!hero) return;
  // This edition has no paid revival, so the request to revive is treated like a no.
  if (IsKwEdition()) return OnClickResurrectionCancel();
  const auto* next = NextPrice();
  if (!next) return;
  std::string text =
      Text(IsInDungeon() ? "IDS_System_Msg_ChaDeathNoticeIndun" : "IDS_System_Msg_ChaDeathNotice");
  if (GetLostExpGreenRubyCost() > 0) text += "/n" + Text("IDS_System_Msg_ChaDeathExp");
  // In a dungeon a no closes the window and starts watch mode, so there the back key asks for a
  // tap instead of answering no.
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = Text("IDS_System_Msg_ChaDeath"),
       .text = text,
       .yes = Text("IDS_System_Msg_Revival"),
       .onYes =
           [] {
             if (instance) instance->OnClickResurrectionOK();
           },
       .onNo =
           [] {
             if (instance) instance->OnClickResurrectionCancel();
           },
       .cost = next->value + GetLostExpGreenRubyCost(),
       .costId = next->wealthID,
       .backKey = IsInDungeon() ? BackKey::AsksForTap : BackKey::SaysNo,
       .name = std::string(revivalQuestion)});
}

bool UI_WorldDie::AskFor(Resurrection kind) {
  Request_HeroResurrection request(WorldMap_CM_Protocol::FIELD_CM_HERO_RESURRECTION);
  request.resurrectionType = kind;
  // If no answer comes, let the player choose again. Otherwise his hero would lie there without a button.
  const auto chooseAgain = [this](AskFailure failure) {
    if (!failure.isLost) return; // a refusal has its own handler
    hasAskedToLeave = false;
    // Goes through `instance` and not `this`, because the window may be gone by the time the
    // connection is back.
    WhenReconnected([] {
      if (instance) instance->TakeRefusal();
    });
  };
  using enum WorldMap_SM_Protocol;
  if (!AskOnce(request, {*this, Nothing, chooseAgain}, {FIELD_SM_HERO_RESURRECTION, FIELD_SM_ZONE_WARP}))
    return false;
  // Set only when the request is really out. A request that wasn't sent leaves the mark of the
  // unanswered one as it is.
  isPaying = kind == inPlace;
  return true;
}

void UI_WorldDie::OnClickButtonExit() {
  // Doesn't set `hasAskedToLeave`. If the countdown ends while this request is unanswered,
  // OnFrame's own attempts return false until it is settled.
  AskFor(byLeaving);
}

void UI_WorldDie::OnClickResurrectionOK() {
  const auto hero = FieldHero();
  if (!hero) return;
  // Nothing was sent, so the count stays as it is. In a dungeon REVIVAL opens the question again,
  // and in a field the choices return.
  if (!AskFor(inPlace)) return SetDieWindowState(IsInDungeon() ? REVIVAL : DEFAULT);
  // Counted before the server has answered. TakeRefusal relies on this when it subtracts 1.
  hero->AddCashRevivalCount(1);
}

void UI_WorldDie::OnClickResurrectionCancel() {
  if (!IsInDungeon()) return SetDieWindowState(DEFAULT);
  if (UI_DungeonManager::instance) UI_DungeonManager::instance->ActiveWatchMode(true);
  Deactivate();
}

std::int32_t UI_WorldDie::GetLostExpGreenRubyCost() {
  return static_cast<std::int32_t>(ThisHero().Of<LostExp>().Prices().crystals);
}
