// The display of a single mount in the window of the mounts: its row, its bonuses and its buttons.
#include "engine/base/log.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/mounts/ui_vehicle_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "world/travel/vehicle_manager.h"

namespace {

namespace CM = CommonMethod;

// Rows for the bonuses. Only their places matter, because the status table decides which bonus each row
// shows.
constexpr std::array<std::string_view, 6> statusRows{"Attack",  "Critical",    "CriticalDamage",
                                                     "Defence", "HealthPoint", "AttackSpeed"};
// The level-up panel calls its fifth row Health where the status panel has HealthPoint, so each
// panel needs its own list.
constexpr std::array<std::string_view, 6> levelUpRows{"Attack",  "Critical", "CriticalDamage",
                                                      "Defence", "Health",   "AttackSpeed"};

// A mount may have fewer bonuses than the panel has rows. The rest get a default value, so callers
// can fill each row without checking the length.
VehicleStatusValue BonusAt(std::span<const VehicleStatusValue> bonuses, std::size_t row) {
  return row < bonuses.size() ? bonuses[row] : VehicleStatusValue();
}

std::string Percent(double value) {
  return Format("{0:0.###}%", value);
}

// Rates are kept in hundredths of a percent: 1250 becomes 12.5%. A plain value of 12500 becomes
// 12,500. An unknown status or another type gives an empty text.
std::string GetStatusValue(std::int32_t status, float value) {
  const auto* row = TableManager::instance->tableDataStatusID.GetData(status);
  if (row && row->type == "value") return Format("{0:#,##0}", value);
  return row && row->type == "rate" ? Percent(value * 0.01) : "";
}

// Grades count from 0, so 0 is D and 5 is SS. A number outside the list gives an empty text
// instead of reading past the array.
std::string_view GetGrade(std::int32_t grade) {
  constexpr std::string_view letters[] = {"D", "C", "B", "A", "S", "SS"};
  return grade >= 0 && grade < std::ssize(letters) ? letters[grade] : "";
}

void UpdateSprite(Ref<SceneObject> target, std::string_view name) {
  if (target) CM::SetSprite(target->Get<Sprite>(), name);
}

void ShowMaterial(Ref<SceneObject> icon, std::int32_t material) {
  // A material without a row leaves the icon as it was.
  if (const auto* row = MaterialRow(material)) UpdateSprite(icon, row->spriteName);
}

} // namespace

// A missing object or label is only logged, and its active state stays untouched. Otherwise
// setting a text also shows the label, unless the caller passes false.
void UI_VehicleManager::UpdateLabel(Ref<SceneObject> target, std::string_view text, bool active) {
  if (!target) return LogWarning("UpdateLabel. Target Is Null");
  const auto label = target->Get<Label>();
  if (!label) return LogWarning("Not Found Target UILabel.{}", target->name);
  label->SetText(text);
  target->SetActive(active);
}

int UI_VehicleManager::Held(std::int32_t material) {
  return GameItem::instance->GetItemCount(ProductType::MaterialItem, material);
}

// Below the limit the cost depends on the mount and its level. At the limit it is the upgrade
// item, which counts only if it has a row among the materials. The empty Cost tells
// UpdateButtonState and OnClick_LevelUp that no growth is left.
UI_VehicleManager::Cost UI_VehicleManager::GetLevelUpCost(const VehicleInfo& info) {
  if (info.level < info.levelLimite)
    return {VehicleManager::GetLevelUpCostID(info.id, info.level),
            VehicleManager::GetLEvelUpCost(info.id, info.level)};
  return MaterialRow(info.upgradeItemID) ? Cost{info.upgradeItemID, info.upgradeItemCount} : Cost();
}

void UI_VehicleManager::UpdateVehicleCount() const {
  if (const auto vehicles = VehicleManager::OfScene())
    UpdateLabel(Object().Find("Tap/Vehicle/lbl_Number"), std::to_string(vehicles->GetVehicleCount()));
}

void UI_VehicleManager::UpdateVehicleItem(const SceneObject& item, const VehicleInfo& info) const {
  UpdateItemState(item, info);
  UpdateLabel(item.Find("VehicleName/lbl_VehicleName"), info.name);
  UpdateLabel(item.Find("VehicleIcon/Level/lbl_Level"), Format("{0}/{1}", info.level, info.levelLimite));
  std::vector grades{std::to_string(info.grade)};
  // The text gets the mount's own grade and, if its group is known, the highest grade it can
  // reach.
  if (const auto* highest = GetMaxGradeVehicleInfo(info.id)) grades.push_back(std::to_string(highest->grade));
  UpdateLabel(item.Find("VehicleGrade/lbl_text"), Text("IDS_Vehicle_Upgrade_Grade", grades));
  UpdateSprite(item.Find("VehicleIcon/spt_Icon"), info.spriteName);
  // The letter completes the sprite's name: grade 4 gives item_tag_grade_large_0S.
  UpdateSprite(item.Find("VehicleIcon/spt_Grade"),
               fmt::format("item_tag_grade_large_0{0}", GetGrade(info.grade)));
  item.Find("VehicleIcon/spt_RideFlag")->SetActive(info.isRide);
  // The rate is kept in hundredths too, so 3000 is shown as 30.
  UpdateLabel(item.Find("VehicleUnloadDesc/lbl_Desc"),
              Text("IDS_Vehicle_Unload_Decs", std::to_string(info.unloadStatusRate / 100)));
}

void UI_VehicleManager::UpdateItemState(const SceneObject& item, const VehicleInfo& info) const {
  // The lock and the details exclude each other: a mount not yet summoned shows its condition
  // instead of level, grade and frame. The paths here are used without a null check, so the row's
  // template must contain them.
  item.Find("Lock")->SetActive(!info.summon);
  for (const auto path : {"spt_Frame", "VehicleIcon/Level", "VehicleIcon/spt_Grade", "VehicleUnloadDesc"})
    item.Find(path)->SetActive(info.summon);
  SetRedDot(item, info);

  Label& condition = *item.Find("Lock/lbl_Text")->Get<Label>();
  // Only the player's level decides the text and the colour. The material needed is checked in
  // OnClick_Summon.
  const bool callable = UserInfo::instance().GetLevel() >= info.unlockLevel;
  condition.color = callable ? callableColor : lockedColor;
  condition.SetText(callable ? Text("IDS_Vehicle_Callable")
                             : Text("IDS_Vehicle_Condition_Lv", std::to_string(info.unlockLevel)));
}

void UI_VehicleManager::SetRedDot(const SceneObject& target, const VehicleInfo& info) {
  // Used for a row as well as for the summon and level-up buttons, so each of them needs a child
  // called RedDot.
  target.Find("RedDot")->SetActive(VehicleManager::CanImprove(info));
}

void UI_VehicleManager::UpdateVehicleStatus(const VehicleInfo& info) const {
  const SceneObject& panel = *Object().Find("Status");
  UpdateLabel(panel.Find("Level/lbl_Number"), Format("{0} / {1}", info.level, info.levelLimite));
  // The speed is already in percent, so it skips the factor of 0.01 that GetStatusValue applies to
  // rates.
  UpdateLabel(panel.Find("MoveSpeed/lbl_Number"), Percent(info.moveSpeed));
  for (std::size_t i = 0; i < statusRows.size(); ++i) {
    const SceneObject& row = *panel.Find(statusRows[i]);
    // Name and number come from the same entry, so they match whatever the row is called.
    const auto [status, value] = BonusAt(info.lst_status, i);
    UpdateLabel(row.Find("lbl_Name"), StatName(status));
    UpdateLabel(row.Find("lbl_Number"), GetStatusValue(status, value));
  }
}

void UI_VehicleManager::SetCompareStatus(bool isActive, const VehicleInfo& currInfo,
                                         const VehicleInfo& maxInfo) const {
  // Shows a difference only if it is a gain: 120 now and 150 in the preview give 30, while equal
  // or lower values hide the label. With isActive false each label is hidden.
  const auto show = [&](std::string_view row, float gain, const std::string& text) {
    UpdateLabel(Object().Find(fmt::format("Status/{0}/lbl_AddValue", row)), text, isActive && gain > 0);
  };
  const float faster = maxInfo.moveSpeed - currInfo.moveSpeed;
  show("MoveSpeed", faster, Percent(faster));
  for (std::size_t i = 0; i < statusRows.size(); ++i) {
    const VehicleStatusValue now = BonusAt(currInfo.lst_status, i);
    // Entries are compared by place, and the current mount's status sets the format, so both
    // mounts must list their bonuses in the same order.
    const float gain = BonusAt(maxInfo.lst_status, i).value - now.value;
    show(statusRows[i], gain, GetStatusValue(now.status, gain));
  }
}

void UI_VehicleManager::UpdateButtonState(const VehicleInfo& info) const {
  SceneObject &summon = summonButton->Object(), &grow = levelUpButton->Object(), &ride = rideButton->Object();
  // Before the summoning only this button shows; afterwards the ride and level-up buttons take its
  // place.
  summon.SetActive(!info.summon);
  UpdateLabel(summon.Find("Material/lbl_Number"),
              Format("{0}/{1}", Held(info.unlockItemID), info.unlockItemCount));
  ShowMaterial(summon.Find("Material/spt_Icon"), info.unlockItemID);
  SetRedDot(summon, info);

  ride.SetActive(info.summon);
  UpdateLabel(ride.Find("lbl_Text"), Text(info.isRide ? "IDS_Vehicle_Cancel" : "IDS_Vehicle_Riding"));

  const Cost cost = GetLevelUpCost(info);
  const bool grows = cost.material != 0;
  // Uses the same comparison as OnClick_LevelUp, so the text names what a touch will request. At
  // 10 of 10 it reads as an upgrade if there is a cost, and as the maximum if there is none.
  const auto* deed = info.level < info.levelLimite ? "IDS_LevelUp_Msg_LevelUp"
                     : grows                       ? "IDS_Vehicle_Upgrade"
                                                   : "IDS_Skill_Level_MAX";
  grow.SetActive(info.summon);
  AllowTouch(*levelUpButton, grows, "IDS_Skill_Level_MAX");
  UpdateLabel(grow.Find("lbl_Text"), Text(deed));
  grow.Find("Icon")->SetActive(grows);
  ShowMaterial(grow.Find("Icon/spt_Icon"), cost.material);
  UpdateLabel(grow.Find("Icon/lbl_NumberText"), Format("{0} / {1}", Held(cost.material), cost.amount));
  SetRedDot(grow, info);
}

void UI_VehicleManager::SetLevelUpValues(const SceneObject& panel, std::int32_t id, int level) {
  UpdateLabel(panel.Find("lbl_Level"), std::to_string(level));
  const auto bonuses = VehicleManager::GetAddStatus(id, level);
  // Bonuses go to the rows by place, as in UpdateVehicleStatus.
  for (std::size_t i = 0; i < levelUpRows.size(); ++i) {
    const SceneObject& row = *panel.Find(fmt::format("Group_Ability/{}", levelUpRows[i]));
    const auto [status, value] = BonusAt(bonuses, i);
    UpdateLabel(row.Find("lbl_Status_Text"), StatName(status));
    UpdateLabel(row.Find("lbl_Status_Number"), GetStatusValue(status, value));
    // The arrow marks only rows with a bonus other than 0.
    row.Find("spt_StatusUp")->SetActive(value != 0);
  }
}
