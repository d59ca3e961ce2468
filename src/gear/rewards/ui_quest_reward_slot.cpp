/*
 * Fills the slots that show rewards and the tooltip that belongs to them. The id of a reward line
 * is first turned into the variant for the player's class, and then icon, background and name are
 * all looked up with that id. Fill stores what it shows, and the tooltip is built later from these
 * stored values and the label. The larger slot adds a count, dimming and a glow, while the tiny
 * one uses the base alone. A type of -1 marks a slot that hasn't been filled.
 */
#include "gear/rewards/ui_quest_reward_slot.h"

#include "core/global_util.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "player/account/mission_progress.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"
#include "ui/rewards/ui_reward_tooltip.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Quest_RewardSlot);
COMPONENT(UI_Quest_RewardSlot_Tiny);

namespace {

constexpr double glowSeconds = 2.5;
constexpr float receivedAlpha = 80 / 255.0f, largeIconScale = 0.75f;

bool HasLargeIcon(ProductType type) {
  return type == ProductType::Equip || type == ProductType::UpgradeItem;
}

// Returns the id of the equipment's variant for the player's class. Returns other rewards' ids unchanged.
std::int32_t OwnVariant(const RewardLine& reward) {
  if (ProductType{reward.type} != ProductType::Equip) return reward.id;
  // A result of -1 means that the id can't be converted, and the original id is used.
  const std::int32_t own = GlobalUtil::Convert_BaseInfoItem(std::to_string(reward.id));
  return own > 0 ? own : reward.id;
}

// Returns the digit that stands for the class in ids of equipment (the fourth one), or 0 if the class has no
// equipment of its own.
char ClassDigit(E_CHARACTER hero) {
  switch (hero) {
    case E_CHARACTER::LONG_SWARD:
      return '1';
    case E_CHARACTER::Macho:
      return '2';
    case E_CHARACTER::BOW:
      return '3';
    case E_CHARACTER::SORCERER:
      return '4';
    default:
      // This is the null character, not the digit '0', so it counts as false.
      return 0;
  }
}

} // namespace

void RewardSlotBase::Describe(Kind<RewardSlotBase>& kind) {
  kind.Widget("spt_icon", &RewardSlotBase::iconSprite);
  kind.Widget("spt_bg", &RewardSlotBase::iconBgSprite);
  kind.Widget("lbl_text", &RewardSlotBase::textLabel);
  kind.Operation("Visible_ToolTip", &RewardSlotBase::Visible_ToolTip);
  kind.Operation("Unvisible_ToolTip", &RewardSlotBase::Unvisible_ToolTip);
}

void RewardSlotBase::OnCreate() {
  // If Fill ran before OnCreate, the type is no longer -1 and its choice about the label stays.
  if (rewardItemType < 0) SetShown(textLabel, false);
}

void RewardSlotBase::Fill(int itemId, int itemType, int itemCount, std::string_view spritePath, int questId) {
  const ProductType type{itemType};
  const bool isGoods = type == ProductType::Goods;
  refQuestID = questId;
  rewardItemType = itemType;
  rewardItemCount = itemCount;
  iconSpritePath = spritePath;
  iconBgPath = GameItem::GetIconBGSpritePath(type, itemId, 0);
  CommonMethod::SetSprite(iconSprite, iconSpritePath);
  CommonMethod::SetSprite(iconBgSprite, iconBgPath);
  const std::string name = type == ProductType::Gacha ? "" : GameItem::GetItemName(type, itemId);
  // For goods the label holds the amount, so the name is kept here for the tooltip.
  goodsName = isGoods ? name : "";
  textLabel->SetText(isGoods ? CommonMethod::GetCommaText(itemCount) : name);
  SetShown(textLabel, isGoods); // for other rewards the text is a name, which only the tooltip shows
}

void RewardSlotBase::ShowName() const {
  SetShown(textLabel, true);
}

void RewardSlotBase::Visible_ToolTip() const {
  const auto tooltip = UI_Reward_Tooltip::instance;
  // An empty slot gets no tooltip, and neither does a mission's reward that has already been
  // received.
  if (!tooltip || rewardItemType < 0 || IsReward_Mission()) return;
  const bool isGoods = ProductType{rewardItemType} == ProductType::Goods;
  const std::string count = rewardItemCount > 0 ? std::to_string(rewardItemCount) : "";
  const auto area = Object().Get<TouchArea>();
  // Goods take their name from goodsName and their amount from the label. Other rewards take the
  // name from the label, even if it is hidden, and the count from rewardItemCount.
  tooltip->Set_ItemTooltip(Object(), iconSpritePath, iconBgPath, isGoods ? goodsName : textLabel->Text(),
                           isGoods ? textLabel->Text() : count, area ? area->LocalRect().height : 0);
  tooltip->Visible(true);
}

void RewardSlotBase::Unvisible_ToolTip() const {
  if (UI_Reward_Tooltip::instance) UI_Reward_Tooltip::instance->Visible(false);
}

bool RewardSlotBase::IsReward_Mission() const {
  return refQuestID >= 0 && MissionProgress::instance().IsReward(refQuestID);
}

void UI_Quest_RewardSlot::Describe(Kind<UI_Quest_RewardSlot>& kind) {
  kind.Extends<RewardSlotBase>();
  kind.Widget("lbl_count", &UI_Quest_RewardSlot::countLabel);
  kind.Widget("FX_RankUp/FX_UI_RewardItemRankUp", &UI_Quest_RewardSlot::slotFXObject);
}

void UI_Quest_RewardSlot::OnCreate() {
  RewardSlotBase::OnCreate();
  slotFXObject->SetActive(false);
}

void UI_Quest_RewardSlot::initUI(int itemID, int itemType, int itemCount, std::string_view spritePath,
                                 int questID, bool reward) {
  Fill(itemID, itemType, itemCount, spritePath, questID);
  const ProductType type{itemType};
  // Goods show their amount in the text label instead. One piece of equipment gets no count, but
  // three get x3.
  const bool isCounted = type == ProductType::MaterialItem || type == ProductType::UpgradeItem ||
                         type == ProductType::ShopItem || (type == ProductType::Equip && itemCount > 1);
  SetShown(countLabel, isCounted && itemCount > 0);
  countLabel->SetText(fmt::format("x{}", itemCount));
  iconSprite->Object().SetLocalScale(Vec3(HasLargeIcon(type) ? largeIconScale : 1));
  ChangeAlpha(reward);
}

void UI_Quest_RewardSlot::Show(const RewardLine& reward, int questId, bool isReceived) {
  // The icon must be looked up with the converted id, or it could show another class's variant.
  const std::int32_t id = OwnVariant(reward);
  initUI(id, reward.type, reward.count, GameItem::GetIconSpritePath(ProductType{reward.type}, id), questId,
         isReceived);
}

void ShowRewards(RowPool<UI_Quest_RewardSlot>& slots, std::span<const RewardLine> rewards,
                 SceneObject& parent, int questId, bool isReceived) {
  slots.Fill(
      rewards, "Prefabs/OutGame/Quest/Reward_slot_FX", parent,
      [=](UI_Quest_RewardSlot& slot, const RewardLine& reward) { slot.Show(reward, questId, isReceived); });
}

void UI_Quest_RewardSlot::ChangeAlpha(bool isReceived) const {
  // A received reward is drawn with an alpha of 80 / 255, about 0.31. The background isn't dimmed.
  const float alpha = isReceived ? receivedAlpha : 1;
  textLabel->SetAlpha(alpha);
  countLabel->SetAlpha(alpha);
  iconSprite->SetAlpha(alpha);
}

void UI_Quest_RewardSlot::SetVisible_FX(bool visible) {
  // An older glow that still runs would hide the new one too early. A stopped routine doesn't
  // reach its own last step, so the effect is switched off here.
  StopRoutine("Direction_Process");
  slotFXObject->SetActive(false);
  if (visible) ::StartRoutine(*this, Glow(), "Direction_Process");
}

Routine UI_Quest_RewardSlot::Glow() {
  slotFXObject->SetActive(true);
  co_await Seconds(glowSeconds);
  slotFXObject->SetActive(false);
}

void UI_Quest_RewardSlot_Tiny::Describe(Kind<UI_Quest_RewardSlot_Tiny>& kind) {
  kind.Extends<RewardSlotBase>();
}

void UI_Quest_RewardSlot_Tiny::Show(const RewardLine& reward, int questId) {
  const std::int32_t id = OwnVariant(reward);
  Fill(id, reward.type, reward.count, GameItem::GetIconSpritePath(ProductType{reward.type}, id), questId);
}

std::int32_t GlobalUtil::Convert_BaseInfoItem(std::string_view itemID) {
  if (itemID.size() != 8) return -1;
  std::string code(itemID);
  const auto* item = TableManager::instance->tableBaseItemInfo.GetData(itemID);
  const char digit = ClassDigit(static_cast<E_CHARACTER>(UserInfo::instance().Account().LeaderCharater));
  // With the bow, 12345678 becomes 12335678. An item whose row has an item_variety other than 1
  // keeps its id, and so does any item if the class has no digit.
  if ((!item || item->item_variety == 1) && digit) code[3] = digit;
  std::int32_t id = -1;
  // Eight digits fit into 32 bits. Text that doesn't start with a number leaves id at -1.
  std::from_chars(code.data(), code.data() + code.size(), id);
  return id;
}
