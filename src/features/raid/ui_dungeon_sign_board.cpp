/*
 * Fills the board at a raid's gate and sends the player's decision. `InitData_SignBoard` and
 * `SetData_SignBoard` both go through `Open`, which sets `dungeonID` and `raid` before the texts
 * and the countdown read them. `isFirst` then splits the way: the player who opened the board may
 * change the difficulty and asks the server for the way in, while a member who was asked answers
 * through `UI_PartyMove_AnswerBox`. A new difficulty replaces `dungeonID` and `raid` together and
 * redraws the texts, but the countdown runs on.
 */
#include "features/raid/ui_dungeon_sign_board.h"

#include "core/global_util.h"
#include "core/helpers/common_data.h"
#include "engine/base/text_parts.h"
#include "engine/scene/kind.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/party/ui_party_move_alarm.h"
#include "features/party/ui_party_move_answer_box.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/rewards/named_reward_slot.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/dungeon/raid_rules.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/monsters/monster_of_spawn.h"
#include "world/town/world_map_pc_lobby_controller.h"

COMPONENT(UI_DungeonSignBoard);

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr Color entriesLeft{0, 200 / 255.0f, 1, 1}, noEntryLeft{1, 47 / 255.0f, 0, 1};

bool IsEvent(const TableDataWorld_BossRaid& raid) {
  return RaidDungeonType{raid.dungeon_type} == RaidDungeonType::Event;
}

// Returns a text such as "01h 05m 09s". Leaves out the hours if there are none, and then the minutes too.
std::string LimitText(const TimeLeft& left) {
  if (left.total == 0) return Text("IDS_Indun_OpenTime_End");
  const std::string seconds = fmt::format("{:02}{}", left.seconds, Text("IDS_Status_Sec"));
  const std::string minutes = fmt::format("{:02}{} {}", left.minutes, Text("IDS_Status_Min"), seconds);
  // Hours are tested first, so 1 hour and 9 seconds keep their minutes as 00. 65 seconds give 01
  // and 05, and 9 seconds only 09.
  if (left.AllHours() > 0)
    return fmt::format("{:02}{} {}", left.AllHours(), Text("IDS_Guild_Main_OfflineHour"), minutes);
  return left.minutes > 0 ? minutes : seconds;
}

const TableDataWorldMonster* BossAt(std::int32_t spawn) {
  return TableManager::instance->tableDataWorldMonster.GetData(MonsterIdOfSpawn(spawn).value_or(0));
}

std::string NameOfBoss(std::int32_t spawn) {
  const auto* row = BossAt(spawn);
  // Remove the space at the start of the name. Other windows need it, because they show a level before the
  // name.
  return row ? std::string(Trim(Text(row->localizeName))) : "";
}

bool HasPower(int needed) {
  return static_cast<int>(UserInfo::instance().GetTotalPower(true)) >= needed;
}

// Returns the portal for the raid's difficulty. Only events have a portal for each; for other raids, returns
// 0, the portal where the hero stands.
std::optional<std::int32_t> GateTo(const TableDataWorld_BossRaid& raid) {
  // 0 and an empty result differ: 0 is sent to the server, while an event without a portal gives
  // no value, and `SendPartyMove` then sends nothing.
  if (!IsEvent(raid)) return 0;
  const auto portals = TableManager::instance->tableDataPortal.GetDatas();
  const auto gate = std::ranges::find(portals, raid.degeonID, &TableDataPortal::dungeonID);
  return gate == portals.end() ? std::nullopt : std::optional((*gate)->reference_id);
}

// Requests the way into the raid. The server may also answer with the question to the party.
template <class Request>
void AskForWay(WorldMap_CM_Protocol id, std::int32_t gate) {
  Request request(id);
  request.portalIndex_Event = gate;
  AskOnce(std::move(request), NoCallbacks(),
          {LOBBY_SM_MAP_PORTALWARP, FIELD_SM_PORTAL_WARP, LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP,
           SM_PORTAL_PARTYMOVE_ASK});
}

} // namespace

void UI_DungeonSignBoard::Describe(Kind<UI_DungeonSignBoard>& kind) {
  using Self = UI_DungeonSignBoard;
  kind.Widget("Obj_Board/AnswerBox_Tran", &Self::answerBoxObject);
  kind.Widget("Obj_Board/Group_DungeonInfo/lb_dungeonTitle", &Self::titleLabel);
  kind.Widget("Obj_Board/Group_DungeonInfo/lb_dungeonName", &Self::bossNameLabel);
  kind.Widget("Obj_Board/Group_DungeonInfo/Group_BattlePower/lb_battlePower_value",
              &Self::battlePowerValueLabel);
  kind.Widget("Obj_Board/Group_DungeonInfo/Group_Species/lb_species_value", &Self::speciesValueLabel);
  kind.Widget("Obj_Board/Group_DungeonInfo/Group_Attribute/lb_attribute_value", &Self::attributeValueLabel);
  kind.Widget("Obj_Board/Group_DungeonInfo/Group_LimitTime", &Self::limitTimeObject);
  kind.Widget("Obj_Board/Group_DungeonInfo/Group_LimitTime/lb_limit_time_value", &Self::limitTimeLabel);
  kind.Widget("Obj_Board/Group_DungeonInfo/lb_open_time", &Self::openTime);
  kind.Widget("Obj_Board/Group_DungeonInfo/img_boss", &Self::bossImage);
  kind.Widget("Obj_Board/Group_DungeonInfo/bg_difficulty_frame", &Self::bgBossImage);
  kind.Widget("Obj_Board/Group_Desc/lb_desc_story", &Self::dungeonStoryLabel);
  kind.Widget("Obj_Board/Group_Desc/lb_desc_hidden", &Self::dungeonHiddenLabel);
  kind.Widget("Obj_Board/Group_Desc/EnterConditionLabel", &Self::enterConditionLabel);
  kind.Widget("Obj_Board/Group_Difficulty_Select", &Self::groupSelectObject);
  kind.Widget("Obj_Board/Group_Difficulty_Select/Choice", &Self::difficulties);
  kind.Widget("Obj_Board/Button/btn_open", &Self::acceptButton);
  kind.Widget("Obj_Board/Button/btn_Helper", &Self::helpButton);
  kind.Operation("CloseBoard", &Self::CloseBoard);
  kind.Operation("OnClicked_Accept", &Self::OnClicked_Accept);
  kind.Operation("OnClicked_Refuse", &Self::OnClicked_Refuse);
  kind.Operation("OnClicked_Helper", &Self::OnClicked_Helper);
  kind.Operation("ChooseDifficulty", &Self::ChooseDifficulty);
}

void UI_DungeonSignBoard::OnCreate() {
  CommonMethod::SetShowHelperButton(helpButton);
  // Decides for both kinds of player when the button works. Whoever opened the board must not have
  // a party move under way, and an asked member needs an answer box that still takes answers.
  // After the time is over neither can accept.
  acceptButton->AllowWhile([this] {
    if (isOver) return false;
    const auto answers = UI_PartyMove_AnswerBox::instance;
    return isFirst ? !UI_PartyMove_Alarm::IsMoving() : answers && answers->MayAnswer();
  });
}

void UI_DungeonSignBoard::OnDestroy() {
  // Undoes the `HideChat(true)` of `Open`. Because it is here and not in `CloseEvent`, the chat
  // also comes back if the board is destroyed in another way.
  HideChat(false);
}

void UI_DungeonSignBoard::InitData_SignBoard(std::int32_t dungeon, int timeLimit, int playCount, int playMax,
                                             bool isAutoRelease) {
  isFirst = true;
  // Set before `Open`, which already shows the entries. With 3 at most and 1 used, 2 are left; 5
  // used give 0, not -2.
  entries = {dungeon, std::max(playMax - playCount, 0), playMax};
  Open(dungeon, timeLimit, isAutoRelease);
  InitSelectBtnGroup();
}

void UI_DungeonSignBoard::SetData_SignBoard(std::int32_t dungeon, int timeLimit, bool isAutoRelease) {
  isFirst = false;
  // With `most` at 0, `ShowEntries` hides its line, since this call brings no counts.
  entries = {};
  Open(dungeon, timeLimit, isAutoRelease);
  groupSelectObject->SetActive(false);
}

void UI_DungeonSignBoard::Open(std::int32_t dungeon, int timeLimit, bool isAutoRelease) {
  dungeonID = dungeon;
  raid = RaidRow(dungeon);
  // A board used again after an earlier time ran out would otherwise keep its accept button off.
  isOver = false;
  HideChat(true);
  backEntry.Open(UI_POPUP_STATE::RAID_POPUP, {this, &UI_DungeonSignBoard::CloseEvent});
  SetUIData();
  ShowTimeLeft(timeLimit, isAutoRelease);
}

void UI_DungeonSignBoard::CloseEvent() {
  if (UI_PartyMove_AnswerBox::instance) UI_PartyMove_AnswerBox::instance->Visible(false);
  Object().Destroy();
}

void UI_DungeonSignBoard::SetUIData() {
  ShowEntries();
  const auto* texts = TableManager::instance->tableDataWorldRaidLocal.GetData(dungeonID);
  // Without texts, the labels and pictures below keep what they showed before; only the entries
  // are up to date.
  if (!texts) return;
  titleLabel->SetText(Text(texts->dungeon_name));
  bossNameLabel->SetText(NameOfBoss(raid->bossID));
  CommonMethod::SetSprite(bossImage, texts->dungeon_boss_sprite_path);
  CommonMethod::SetSprite(bgBossImage, texts->dungeon_difficulty_path);
  battlePowerValueLabel->SetText(CommonMethod::GetCommaText(texts->dungeon_fnt));
  // Power equal to the demand is enough. The colour is only a hint, as `OnClicked_Accept` doesn't
  // test the power.
  battlePowerValueLabel->color = HasPower(texts->dungeon_fnt) ? Color{1} : CommonData::color_lack;
  speciesValueLabel->SetText(Text(texts->dunegeon_species));
  attributeValueLabel->SetText(Text(texts->dunegeon_weekpoint));
  dungeonStoryLabel->SetText(Text(texts->dunegeon_story));
  dungeonHiddenLabel->SetText(Text(texts->dunegeon_hidden));
  openTime->SetText(fmt::format("{}: {}", Text(texts->open_time_title), Text(texts->open_time_desc)));
  ShowRewards(*texts);
}

// Pairs the slots with the raid's items by position. With the sprites "a", "0" and "b", the first
// and third slots show and the second is hidden, as are slots beyond the end of the list. `i`
// grows for hidden slots too, so that the positions still match.
void UI_DungeonSignBoard::ShowRewards(const TableDataWorld_BossRaidLocalize& texts) const {
  for (std::size_t i = 0; const auto& slot : Object().GetAllBelow<NamedRewardSlot>(true)) {
    const bool isUsed = i < texts.view_item_sprite.size() && !texts.view_item_sprite[i].empty() &&
                        texts.view_item_sprite[i] != "0";
    slot->Object().SetActive(isUsed);
    if (isUsed) {
      // The description is either the name of a piece of equipment, which then gives the picture
      // and the name, or the key of a text. The background comes from the raid's texts in both
      // cases.
      const auto* piece = CommonMethod::EquipmentNamed(texts.view_item_desc[i]);
      slot->Show(piece ? piece->spriteName : texts.view_item_sprite[i], texts.view_item_bg_sprite[i],
                 Text(piece ? piece->name_kor : texts.view_item_desc[i]));
    }
    ++i;
  }
}

void UI_DungeonSignBoard::ShowEntries() const {
  // The count belongs to the difficulty that the gate offered, so it goes when another is chosen
  // and comes back with the offered one.
  SetShown(enterConditionLabel, entries.most > 0 && entries.dungeon == dungeonID);
  enterConditionLabel->SetText(
      fmt::format("{}  {} / {}", Text("IDS_RaidEnterCondition"), entries.left, entries.most));
  enterConditionLabel->color = entries.left > 0 ? entriesLeft : noEntryLeft;
}

void UI_DungeonSignBoard::ShowTimeLeft(int timeLimit, bool isAutoRelease) {
  const auto* texts = TableManager::instance->tableDataWorldRaidLocal.GetData(dungeonID);
  const bool isLimited = IsEvent(*raid) && texts && texts->time_ui_check;
  limitTimeObject->SetActive(isLimited);
  // Comes before the early return, because the end of a countdown from an earlier call could still
  // set `isOver` for the new raid.
  limitTimeLabel->Stop();
  if (!isLimited) return;
  limitTimeLabel->text = LimitText;
  limitTimeLabel->RunTo(ServerTimeIn(timeLimit), [this, isAutoRelease] {
    // Turns off the accept button through the rule in `OnCreate`, even if the board stays open.
    isOver = true;
    if (isAutoRelease) CloseBoard();
  });
}

void UI_DungeonSignBoard::InitSelectBtnGroup() {
  listDiff.clear();
  std::vector<std::string> names;
  const auto* ranks = IsEvent(*raid) && raid->rank_btn_use > 0
                          ? TableManager::instance->GetRaidDiffiecultyList(raid->dungeon_group)
                          : nullptr;
  groupSelectObject->SetActive(ranks != nullptr);
  if (!ranks) return;
  const std::int32_t offered = dungeonID;
  for (const std::int32_t dungeon : *ranks) {
    const auto* row = RaidRow(dungeon);
    // A dungeon without a row is left out of both lists, because `ChooseDifficulty` finds an index
    // in the names and uses it in `listDiff`.
    if (!row) continue;
    listDiff.push_back(dungeon);
    names.push_back(Text(fmt::format("IDS_Indun_Event_Rank_{}", row->dungeon_rank)));
  }
  // For the list 11, 12, 13 and the offered 12 this is 1. If the offered one isn't in the list, it
  // is the list's length, and no name is chosen here.
  const auto chosen = std::ranges::find(listDiff, offered) - listDiff.begin();
  difficulties->SetEntries(names);
  if (chosen < std::ssize(names)) difficulties->Choose(names[chosen]);
  ChooseDifficulty();
}

void UI_DungeonSignBoard::ChooseDifficulty() {
  const auto& names = difficulties->Entries();
  // The choice is known only by its name, so the names have to differ. A name that isn't found
  // gives the length of the list, and the test below then ends the call.
  const auto chosen = std::ranges::find(names, difficulties->Chosen()) - names.begin();
  if (chosen >= std::ssize(listDiff) || listDiff[chosen] == dungeonID) return;
  dungeonID = listDiff[chosen];
  raid = RaidRow(dungeonID);
  SetUIData();
}

// One piece of the item is enough, and an id of 0 means that the raid needs none. The item is only
// counted here, not used up. If it is lacking, the player is told before the result goes back.
bool UI_DungeonSignBoard::HasNeededItem() const {
  const std::int32_t item = raid->need_item_id;
  if (item == 0 || GameItem::instance->GetItemAmount_UniqueID(item) > 0) return true;
  const std::string name = GameItem::GetItemName(ProductType::MaterialItem, item);
  const auto* key = IsEvent(*raid) ? "IDS_EventRaid_NotBattleDesc" : "IDS_Raid_NotBattleDesc";
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Raid_NotBattleTitle"), .text = Text(key, name)});
  return false;
}

void UI_DungeonSignBoard::OnClicked_Accept() {
  if (!acceptButton->IsAllowed()) return;
  // The button's rule for an asked member includes that the answer box exists, and this direct use
  // of the instance rests on it.
  if (!isFirst) return UI_PartyMove_AnswerBox::instance->OnClicked_Accept();
  if (HasNeededItem()) SendPartyMove();
}

void UI_DungeonSignBoard::SendPartyMove() const {
  using enum eSTATUSPLAYER_AUTOPILOT;
  const auto gate = GateTo(*raid);
  if (!gate || BlockedByFight()) return;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // Stops the automatic walk only after the tests above, so that a try that ends there leaves the
  // hero walking.
  if (auto* hero = WorldHero()) hero->Navigation_Stop(ENTER_DUNGEON);
  // Town and field have their own requests, both with the same portal. In other scenes nothing is
  // sent.
  if (IsPublicTown(scene)) AskForWay<Request_MapPortalWarp>(LOBBY_CM_MAP_PORTALWARP, *gate);
  if (scene == E_SceneType::FIELD) AskForWay<Request_PortalWarp>(FIELD_CM_POTAL_WARP, *gate);
}

void UI_DungeonSignBoard::OnClicked_Refuse() {
  // Only an asked member who can still answer sends a refusal. For the player who opened the
  // board, or once the time is over, the board just closes.
  if (!isFirst && acceptButton->IsAllowed()) UI_PartyMove_AnswerBox::instance->OnClicked_Cancel();
  CloseBoard();
}

void UI_DungeonSignBoard::OnClicked_Helper() const {
  CommonMethod::CallHelper(IsEvent(*raid) ? HelperType::EVENT_RAID_RAEDY : HelperType::RAID_RAEDY);
}
