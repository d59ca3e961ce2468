/*
 * Fills the result of a won dungeon, plays it step by step and then asks the server to let the
 * hero out. `InitResult` must run before `Play`, because it stores the texts for leaving and fills
 * the labels, the missions and the members' slots. After a delay, `SequenceStart` hands
 * `ShowSteps` to `reveal`; each step starts its animations and returns how long to wait.
 * `sequence` is shared with `BeginLeaving`, which catches up on steps that were not shown. A
 * countdown then starts the repeated request to leave.
 */
#include "world/dungeon/ui_dungeon_result.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/host/store.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"
#include "protocol/field/field_dungeons.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/stage_popups.h"
#include "ui/rewards/named_reward_slot.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/dungeon/raid_rules.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/travel/world_map_portal_manager.h"

COMPONENT(UI_Dungeon_Result_Player);
COMPONENT(UI_Dungeon_Result);

using Missions = std::vector<UI_Dungeon_AddMission::Mission>;

namespace {

// `secondsToResult` runs from the dungeon's end, so it must be longer than the manager's 6 seconds
// before the victory popup, which `SequenceStart` closes.
constexpr double secondsToResult = 10, secondsBetweenRequests = 5;
constexpr float boxSeconds = 0.4f;

// Restarts all tweens of the object. Returns the seconds until the last one has ended.
float PlayTweens(const SceneObject& object) {
  float seconds = 0;
  for (const auto& tween : object.GetAll<Tween>()) {
    tween->SetEnabled(true);
    tween->Restart();
    // The tweens run side by side, so the latest end counts: with delay 0.2 and duration 0.5
    // beside delay 0 and duration 0.4, the result is 0.7. An object without tweens gives 0.
    seconds = std::max(seconds, tween->delay + tween->duration);
  }
  return seconds;
}

bool HasAmount(const CSPACKET_BOSSRAID_ITEM& item) {
  // For the two excluded types, `Fill` passes 0 to the slot instead of the amount.
  return item.itemType != ProductType::Equip && item.itemType != ProductType::SecretBook;
}

// Returns the name of the field to which the server will bring the hero: the one behind the dungeon's exit.
// If it has none, returns the field of the last portal that the hero has used.
std::string NameOfFieldBefore() {
  const auto portals = TableManager::instance->tableDataPortal.GetDatas();
  // Finds the first portal that departs from the region now loaded, which is the dungeon's own.
  const auto exit = std::ranges::find(portals, GlobalUtil::GetApplicationLoaded_Region(),
                                      &TableDataPortal::departure_region);
  const int gate =
      exit == portals.end() ? Store().GetInt(WorldMap_PortalManager::portalKey) : (*exit)->targetPortalIndex;
  // The index leads to a portal, the portal to its scene, and the scene to the name. If a link is
  // missing, the name is empty.
  const auto* portal = WorldMap_PortalManager::GetDeparturePortalData(gate);
  const auto* scene = portal ? TableManager::instance->tableDataSceneInfo.GetData(portal->sceneNum) : nullptr;
  return scene ? Text(scene->localizeName) : "";
}

std::string LeavingKey() {
  if (const auto* texts = WordsOfRaid()) return texts->dungeon_waitleave;
  LogMgr::LogWarning(LogEnum::Default, "Not Found raidLocalize Name");
  return "";
}

} // namespace

void UI_Dungeon_Result_Player::Describe(Kind<UI_Dungeon_Result_Player>& kind) {
  using Self = UI_Dungeon_Result_Player;
  kind.Widget("spt_Empty", &Self::emptySprite);
  kind.Widget("Member", &Self::member);
  kind.Widget("Member/spt_Player_Picture", &Self::pictureSprite);
  kind.Widget("Member/spt_Player_Picture2", &Self::picture2Sprite);
  kind.Widget("Member/lbl_Player_Name", &Self::nameLabel);
  kind.Widget("Member/spt_level_up", &Self::levelUpSprite);
  kind.Widget("Member/Normal_Reward", &Self::normalBox);
  kind.Widget("Member/Add_Reward", &Self::addBox);
  kind.Member("rewardMovePos", &Self::rewardMovePos);
  kind.Member("itemBoxStartPosition", &Self::itemBoxStartPosition);
}

void UI_Dungeon_Result_Player::UpdatePlayerSlot(const CSPACKET_BOSSRAID_REWARD& reward) {
  const auto field = WorldMap_FieldManager::instance;
  // The packet has only the member's id; name and picture come from his unit in the field. If he
  // is no longer there, the slot is shown as empty.
  const auto hero = field ? field->GetPlayerController(reward.objectID) : nullptr;
  PlayerSlotOnOff(hero != nullptr);
  if (!hero) return;
  if (const auto* row = TableManager::instance->tableBaseCharacter.GetData(hero->unitData->unitId)) {
    // Both pictures get the same sprite name here.
    for (const auto& portrait : {pictureSprite, picture2Sprite})
      CommonMethod::SetSprite(portrait, row->fath_spritename_long);
  }
  // The name is chosen by a player, so its markup is escaped before it goes into the label.
  nameLabel->SetText(fmt::format("LV {} {}", reward.level, EscapeMarkup(hero->nickName)));
  levelUpSprite->SetActive(reward.isLevelUp);
  // `ShowNormalItems` and `ShowAddItems` read these flags later. A slot that was never filled
  // keeps the initial true, so its boxes don't move.
  emptyNormalItemBox = !Fill(*normalBox, reward.normalReward);
  emptyAddItemBox = !Fill(*addBox, reward.addReward);
}

void UI_Dungeon_Result_Player::PlayerSlotOnOff(bool on) const {
  emptySprite->SetActive(!on);
  member->SetActive(on);
}

bool UI_Dungeon_Result_Player::Fill(const SceneObject& box,
                                    const std::vector<CSPACKET_BOSSRAID_ITEM>& items) {
  using Property = CommonClass::ItemInfo::IconProperty;
  // The position in the list is kept from slot to slot, so entries without an id leave no gap.
  // With the ids 0, 5, 0, 7 and three slots, the slots show 5 and 7, and the third is cleared.
  // Items beyond the last slot are not shown.
  auto item = items.begin();
  for (const auto& slot : box.GetAllBelow<NamedRewardSlot>(true)) {
    item = std::find_if(item, items.end(), [](const auto& won) { return won.itemID != 0; });
    if (item == items.end()) {
      slot->Clear();
      // Must skip the increment below, because `item` is already at the end.
      continue;
    }
    const auto id = static_cast<std::int32_t>(item->itemID);
    slot->Show(GameItem::GetItemIconPath(item->itemType, id, Property::Icon),
               GameItem::GetItemIconPath(item->itemType, id, Property::Background),
               GameItem::GetItemName(item->itemType, id),
               HasAmount(*item) ? static_cast<int>(item->itemAmount) : 0);
    ++item;
  }
  return !items.empty();
}

// Only the height changes: the box jumps to `from`, then glides to `to` while it fades in. Both
// tweens take `boxSeconds`, so one duration covers them.
float UI_Dungeon_Result_Player::Move(SceneObject& box, float from, float to) {
  const Vec3 place = box.LocalPosition();
  box.SetLocalPosition({place.x, from, place.z});
  BeginTween<PositionTween>(box, {place.x, to, place.z}, boxSeconds);
  BeginTween<AlphaTween>(box, 1, boxSeconds);
  return boxSeconds;
}

float UI_Dungeon_Result_Player::ShowNormalItems() const {
  // The box rises to the lower place, `rewardMovePos.x`. Without items it takes no time.
  return emptyNormalItemBox ? 0 : Move(*normalBox, itemBoxStartPosition, rewardMovePos.x);
}

float UI_Dungeon_Result_Player::ShowAddItems() const {
  // Move the rewards to the height of the other members' rewards.
  if (!emptyNormalItemBox) Move(*normalBox, rewardMovePos.x, rewardMovePos.y);
  if (emptyAddItemBox) return 0;
  // Only a member with both kinds of rewards gets here with a filled normal box, so only his
  // second picture is animated.
  if (!emptyNormalItemBox) PlayTweens(picture2Sprite->Object());
  // Takes the lower place, which the normal box is leaving at the same time.
  return Move(*addBox, itemBoxStartPosition, rewardMovePos.x);
}

void UI_Dungeon_Result::Step::Describe(RecordMembers<Step>& record) {
  record.Member("direction", &Step::direction);
  record.Member("pause", &Step::pause);
}

void UI_Dungeon_Result::Describe(Kind<UI_Dungeon_Result>& kind) {
  using Self = UI_Dungeon_Result;
  kind.Widget("Screen", &Self::reveal);
  kind.Widget("Screen/Result_Info/spt_Result_Rank", &Self::gradeSprite);
  kind.Widget("Screen/Result_Info/spt_DungeonName", &Self::titleGroup);
  kind.Widget("Screen/Result_Info/ClearTime", &Self::timeGroup);
  kind.Widget("Screen/Result_Info/ClearTime/lbl_Clear_Time", &Self::clearTimeLabel);
  kind.Widget("Screen/Result_Info/Condition_Success", &Self::conditionGroup);
  kind.Widget("Screen/Result_Info/Condition_Success/lbl_Condition_Success_Count",
              &Self::conditionSuccessCountLabel);
  kind.Widget("Screen/lbl_ReturnToLobbyTime", &Self::remainTimeLabel);
  // The order of the steps and their pauses are data bound by name, not fixed in the code.
  kind.Member("lst_sequence", &Self::lst_sequence);
  // `Play` and `BeginLeaving` schedule these two operations by name, so the strings must match
  // theirs.
  kind.Operation("SequenceStart", &Self::SequenceStart);
  kind.Operation("AskToLeave", &Self::AskToLeave);
}

std::vector<Ref<UI_Dungeon_Result_Player>> UI_Dungeon_Result::Players() const {
  return Object().GetAllBelow<UI_Dungeon_Result_Player>(true);
}

void UI_Dungeon_Result::InitResult(const Receive_Indun_Success& success, const Missions& missions) {
  preFieldName = NameOfFieldBefore();
  // The key is read now and kept, so the countdown at the end needn't look up the raid again.
  leaveLocalizeName = LeavingKey();
  // `clearTime` is in seconds: 605 gives "10" and "5", without a leading zero.
  clearTimeLabel->SetText(Text("IDS_Indun_ResultTimer", std::array{std::to_string(success.clearTime / 60),
                                                                   std::to_string(success.clearTime % 60)}));
  ShowMissions(missions);
  const bool isRanked = success.clearRank >= 1 && success.clearRank <= worstRank;
  // Rank 3 gives "Icon_Raid_Rank_03". A rank outside 1 to `worstRank` gives the name without a
  // digit for the rank.
  gradeSprite->SetName(isRanked ? fmt::format("Icon_Raid_Rank_0{}", success.clearRank) : "Icon_Raid_Rank_0");
  // Rewards and slots are matched by position, and slots beyond the end of the list are shown as
  // empty.
  for (std::size_t i = 0; const auto& player : Players()) {
    i < success.lst_itemInfo.size() ? player->UpdatePlayerSlot(success.lst_itemInfo[i])
                                    : player->PlayerSlotOnOff(false);
    ++i;
  }
}

void UI_Dungeon_Result::ShowMissions(const Missions& missions) const {
  for (std::size_t i = 0; i < MAX_CONDITION; ++i) {
    const auto icon = FindWidget<Sprite>(*conditionGroup, fmt::format("Condition_Icon/spt_Icon_{}", i));
    // An icon is hidden if there are fewer missions than icons, or if the mission's id has no row.
    const auto* row = i < missions.size()
                          ? TableManager::instance->tableDataWorldRaidAddCondition.GetData(missions[i].id)
                          : nullptr;
    SetShown(icon, row != nullptr);
    if (!row) continue;
    CommonMethod::SetSprite(icon, row->addCondition_icon);
    SetShown(icon->Object().Find("spt_Check_Icon"), missions[i].isComplete);
  }
  // Counts all completed missions in the list, even one whose icon is hidden for lack of a row.
  const auto done = std::ranges::count(missions, true, &UI_Dungeon_AddMission::Mission::isComplete);
  conditionSuccessCountLabel->SetText(Text("IDS_Indun_AddCondition", std::to_string(done)));
}

void UI_Dungeon_Result::Play() {
  CallLater("SequenceStart", secondsToResult);
}

void UI_Dungeon_Result::SequenceStart() {
  CommonMethod::CreateEventClosePopupVictory();
  SoundManager::Play(SoundDefine::FX::IMPACT_BOSSRAID_REWARD);
  // `BeginLeaving` is passed as the callback for the end of the reveal, so the countdown doesn't
  // start together with the steps.
  reveal->Play(ShowSteps(), [this] { BeginLeaving(); });
}

Routine UI_Dungeon_Result::ShowSteps() {
  while (sequence < lst_sequence.size()) co_await Seconds(ShowNextStep());
}

float UI_Dungeon_Result::ShowNextStep() {
  // The counter moves on before the step is shown, so no step is played twice. Callers must check
  // that `sequence` is below the size of the list.
  const Step& step = lst_sequence[sequence++];
  // The animation's length and the pause add up: 0.4 seconds for a box and a pause of 1 make 1.4.
  return Show(step.direction) + step.pause;
}

float UI_Dungeon_Result::Show(DirectionSequence direction) const {
  // Starts the animation for all slots at once and returns the longest time, so the next step
  // waits for the slowest.
  const auto longestOfAll = [this](const auto& show) {
    float seconds = 0;
    for (const auto& player : Players()) seconds = std::max(seconds, show(*player));
    return seconds;
  };
  switch (direction) {
    case DirectionSequence::RANK:
      return PlayTweens(gradeSprite->Object());
    case DirectionSequence::RANK_BACK:
      return std::max({PlayTweens(*conditionGroup), PlayTweens(*timeGroup), PlayTweens(*titleGroup)});
    case DirectionSequence::PLAYER:
      return longestOfAll([](const auto& player) { return PlayTweens(player.Object()); });
    case DirectionSequence::NORMAL_ITEM:
      return longestOfAll([](const auto& player) { return player.ShowNormalItems(); });
    case DirectionSequence::ADD_ITEM:
      return longestOfAll([](const auto& player) { return player.ShowAddItems(); });
  }
  return 0;
}

void UI_Dungeon_Result::AskToLeave() const {
  UI_DungeonManager::SendFieldAccept();
}

// Leads the hero out. First shows the steps that are still missing if the window was hidden meanwhile. The
// request is repeated until the hero is out, because it may be lost or refused.
void UI_Dungeon_Result::BeginLeaving() {
  while (sequence < lst_sequence.size()) ShowNextStep();
  // Undoes the `HideChat(true)` from the manager's `ActiveResult`.
  HideChat(false);
  remainTimeLabel->Object().SetActive(true);
  // The text must be set before the countdown runs. With 7 seconds left, it gets "7" and the name
  // of the field.
  remainTimeLabel->text = [this](const TimeLeft& left) {
    return Text(leaveLocalizeName, std::array{std::to_string(left.total), preFieldName});
  };
  // After 10 seconds, the first request goes out without delay, and then one follows every 5
  // seconds.
  remainTimeLabel->RunTo(ServerTimeIn(MAX_REMAIN_TIME),
                         [this] { CallRepeating("AskToLeave", 0, secondsBetweenRequests); });
}
