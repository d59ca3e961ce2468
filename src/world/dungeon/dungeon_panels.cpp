/*
 * Small displays for a dungeon fight: a countdown, a shield gauge, ranked contributions, seal
 * stones and a camera that can follow party members. The panels share no state, and callers push
 * values into them; only the watch mode has work of its own each frame. Contribution lines and
 * seal stones have to be registered, with InitContributionInfo and AddSealStone, before updates
 * for them have an effect.
 */
#include "world/dungeon/dungeon_panels.h"

#include "combat/cameras/hero_camera.h"
#include "engine/scene/kind.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "tables/local_text.h"
#include "tables/rows/raid_tables.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/ui_utility.h"
#include "world/dungeon/raid_rules.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_Dungeon_Timer);
COMPONENT(UI_Dungeon_RechargeShield);
COMPONENT(UI_Dungeon_Contribution);
COMPONENT(UI_Dungeon_ViewSealStone);
COMPONENT(UI_Dungeon_WatchMode);

namespace {

constexpr std::uint32_t pointsShownAsOne = 100;

Ref<WorldMap_PC_Controller> HeroOf(std::uint32_t objectId) {
  const auto field = WorldMap_FieldManager::instance;
  if (!field) return {};
  return objectId == 0 ? field->GetLocalPlayerController() : field->GetPlayerController(objectId);
}

// Returns the object ids of the heroes who can be watched: 0 for the player's own, and the members of his
// party who are here.
std::vector<std::uint32_t> Watched() {
  // The list is never empty, so Step can divide by its size. Members with object id 0 are skipped,
  // because 0 stands for the player's own hero.
  std::vector<std::uint32_t> ids{0};
  const Party& party = ThisHero().Of<Party>();
  for (const PartyMemberInfo& member : party.Members()) {
    if (party.IsHere(member) && member.objectID != 0 && HeroOf(member.objectID))
      ids.push_back(member.objectID);
  }
  return ids;
}

} // namespace

void UI_Dungeon_Timer::Describe(Kind<UI_Dungeon_Timer>& kind) {
  kind.Widget("Group_ShieldGimmickTimer", &UI_Dungeon_Timer::popupObject);
  kind.Widget("Group_ShieldGimmickTimer/LabelTime", &UI_Dungeon_Timer::timeLabel);
}

void UI_Dungeon_Timer::OpenUI(std::uint32_t playTime) const {
  popupObject->SetActive(true);
  timeLabel->text = DungeonTimeText;
  timeLabel->RunTo(ServerTimeIn(playTime));
}

void UI_Dungeon_RechargeShield::Describe(Kind<UI_Dungeon_RechargeShield>& kind) {
  kind.Widget("Group_Shield", &UI_Dungeon_RechargeShield::shieldUIObject);
  kind.Widget("Group_Shield/ui_gauge", &UI_Dungeon_RechargeShield::shieldBar);
  kind.Widget("Group_Shield/lb_shield_value", &UI_Dungeon_RechargeShield::shieldLabel);
}

void UI_Dungeon_RechargeShield::SetShieldHP(int curHp, int maxHp) const {
  shieldBar->SetValue(Share(curHp, maxHp));
  // If `maxHp` is 0, this reads 0/1 whatever `curHp` is.
  shieldLabel->SetText(fmt::format("{}/{}", maxHp > 0 ? curHp : 0, std::max(maxHp, 1)));
}

void UI_Dungeon_Contribution::OnCreate() {
  for (std::size_t index = 0; index < lines.size(); ++index) {
    lines[index].label =
        FindWidget<Label>(Object(), fmt::format("Group_Contribution/lb_Contribution_{}", index));
    SetShown(lines[index].label, false);
  }
}

void UI_Dungeon_Contribution::InitContributionInfo(int index, std::int64_t memberKey) {
  if (index < 0 || index >= std::ssize(lines)) return;
  Line& line = lines[index];
  // Keeps the label found in OnCreate and resets the rest. The rank reads 0 until the points of
  // some line change, since only then are ranks worked out.
  line = {line.label, memberKey, 0, true};
  line.label->Object().SetActive(true);
  line.label->SetText(Text("IDS_Guild_Main_RankUnit", "0") + "  0");
}

void UI_Dungeon_Contribution::SetContributionInfo(std::int64_t memberKey, std::uint32_t value) {
  // Key 0 picks the first line without a search, whatever key that line holds. Points are whole:
  // 250 and 299 both give 2, so a change from one to the other leaves the labels alone.
  const auto line = memberKey == 0 ? lines.begin() : std::ranges::find(lines, memberKey, &Line::memberKey);
  if (line == lines.end() || !line->isUsed || line->points == value / pointsShownAsOne) return;
  line->points = value / pointsShownAsOne;
  UpdateContributionInfo();
}

// Updates the ranks. The lines keep their places. If two have the same points, the upper one is ahead.
void UI_Dungeon_Contribution::UpdateContributionInfo() const {
  for (const Line& line : lines) {
    if (!line.isUsed) continue;
    const auto isAhead = [&line](const Line& other) {
      return other.isUsed && (other.points > line.points || (other.points == line.points && &other < &line));
    };
    // Ranks are unique, because equal points are settled by position in the array. Points of 5, 8
    // and 5 give ranks 2, 1 and 3.
    const auto rank = 1 + std::ranges::count_if(lines, isAhead);
    line.label->SetText(
        fmt::format("{}  {}", Text("IDS_Guild_Main_RankUnit", std::to_string(rank)), line.points));
  }
}

void UI_Dungeon_ViewSealStone::Describe(Kind<UI_Dungeon_ViewSealStone>& kind) {
  kind.Widget("Group_ViewSealStone", &UI_Dungeon_ViewSealStone::viewSealStoneObject);
}

SceneObject& UI_Dungeon_ViewSealStone::Socket(std::size_t index) const {
  return *viewSealStoneObject->Find(fmt::format("Socket{}", index));
}

void UI_Dungeon_ViewSealStone::OpenUI(const TableDataWorld_BossRaid& dungeon) const {
  const auto switches = SwitchesOf(dungeon);
  viewSealStoneObject->SetActive(HasSealStones(dungeon));
  // A stone's index in SwitchesOf is also the number of its socket, here and in AddSealStone, so
  // the panel needs a Socket node for each index. Entries of 0 or less hide their socket.
  for (std::size_t index = 0; index < switches.size(); ++index) Socket(index).SetActive(switches[index] > 0);
  viewSealStoneObject->Get<ChildLayout>()->Reposition();
}

void UI_Dungeon_ViewSealStone::AddSealStone(std::uint32_t objectId, const TableDataWorld_BossRaid& dungeon,
                                            std::int32_t gimmickId) {
  const auto switches = SwitchesOf(dungeon);
  const auto found = std::ranges::find(switches, gimmickId);
  // A gimmick that the dungeon doesn't list is ignored, and a second call for the same object id
  // keeps the first place.
  if (found != switches.end()) sealStoneInfos.try_emplace(objectId, found - switches.begin());
}

void UI_Dungeon_ViewSealStone::SetActivateSealStone(std::uint32_t objectId, bool isActivate) const {
  const auto known = sealStoneInfos.find(objectId);
  if (known != sealStoneInfos.end()) Socket(known->second).Find("Lit")->SetActive(isActivate);
}

void UI_Dungeon_WatchMode::Describe(Kind<UI_Dungeon_WatchMode>& kind) {
  kind.Widget("Group_Watch", &UI_Dungeon_WatchMode::watchObject);
  kind.Widget("Group_Watch/lb_name", &UI_Dungeon_WatchMode::nameLabel);
  kind.Operation("OnClick_Left", &UI_Dungeon_WatchMode::OnClick_Left);
  kind.Operation("OnClick_Right", &UI_Dungeon_WatchMode::OnClick_Right);
}

// Returns to the player's own hero if the watched one has gone.
void UI_Dungeon_WatchMode::OnFrame() {
  if (watch_id != 0 && !HeroOf(watch_id)) SetTarget(0);
}

void UI_Dungeon_WatchMode::ActiveWatchMode(bool active) {
  watchObject->SetActive(active);
  if (UI_WorldMap::instance) UI_WorldMap::instance->ActionButtonActive(!active);
  // Both entering and leaving select the player's own hero, which also brings the camera back.
  SetTarget(0);
}

void UI_Dungeon_WatchMode::Step(int way) {
  const auto ids = Watched();
  // If the watched hero is no longer in the list, `now` equals `count`, and the remainder turns it
  // into 0. Adding `count` keeps a step to the left from going negative: with 3 heroes, left of
  // index 0 is (0 - 1 + 3) % 3 = 2.
  const auto now = std::ranges::find(ids, watch_id) - ids.begin();
  const auto count = std::ssize(ids);
  SetTarget(ids[(now % count + way + count) % count]);
}

void UI_Dungeon_WatchMode::SetTarget(std::uint32_t objectId) {
  const auto hero = HeroOf(objectId);
  // If no hero is found, the id falls back to 0, and the camera and the name stay as they were.
  watch_id = hero ? objectId : 0;
  if (!hero) return;
  if (const auto camera = HeroCamera::Current()) camera->SetCameraChangeAvatar(hero->Object());
  nameLabel->SetText(EscapeMarkup(hero->nickName));
}
