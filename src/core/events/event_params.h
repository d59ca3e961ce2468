#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/events/callbacks.h"
#include "core/events/event_manager.h"
#include "core/events/popup_types.h"
#include "engine/base/cause.h"
#include "engine/base/math.h"

namespace CommonClass {
struct ItemInfo;
}
struct BaseEquipItem;
struct BaseItem;
struct QuestInfo;
struct Receive_HeroOtherHeroInfo;
struct StatV;
enum class ItemKind : std::int32_t;
enum class WealthType : std::int32_t;

// Payloads of events. The text of most popups is in `param`, which they inherit.

// Payloads for messages with buttons.

struct EventParamQuestion : EventParam {
  std::string name; // by which the caller closes the question or asks it again
  VoidVoidDelegate otherwise; // runs if the question ends without a yes
  VoidVoidDelegate outcome; // runs in place of the other callbacks, however the question ends
  BackKey backKey = BackKey::SaysNo;
  bool isNote = false; // has no callback, so it makes no difference how it ends
  Cause cause; // tap or key that led to the question
};

struct EventParamPopupOneBtn : EventParamQuestion {
  OnClickConfirm onConfirmMethod;
  OnClickCancel onCancelMethod;
};

struct EventParamPopupTwoBtn : EventParamQuestion {
  OnClickConfirm onConfirmMethod;
  OnClickCancel onCancelMethod;
};

struct EventParamTitlePopupOneBtn : EventParamQuestion {
  std::string title;
  bool visibleCancelButton = false;
  std::string label_button;
  OnClickConfirm onConfirmMethod;
  OnClickCancel onCancelMethod;
  std::int32_t elapsedTimeToClose = 0; // seconds; 0: never closes automatically
};

struct EventParamTitlePopupTwoBtn : EventParamQuestion {
  std::string title;
  std::string label_one_button;
  std::string label_two_button;
  OnClickConfirm onClickOneButton;
  OnClickCancel onClickTwoButton;
  eTitlePopupTwoBtn_Type _PopupType{};
  std::int32_t elapsedTimeToClose = 0; // seconds; 0: never closes automatically
};

struct EventParamTitlePopupTwoBtnWithItem : EventParamQuestion {
  std::string title;
  std::string labelOneButton;
  std::string labelTwoButton;
  std::string itemName;
  std::string itemDesc;
  std::string itemImage;
  OnClickConfirm onClickOneButton;
  OnClickCancel onClickTwoButton;
  eTitlePopupTwoBtnWithItem_Type popupType{};
};

struct EventParamPopupTwoBtnCost : EventParamQuestion {
  std::string title;
  std::string content;
  std::int32_t cost = 0;
  std::string cost_desc;
  std::int32_t cost_id = 0;
  CostType cost_type{};
  bool isShow_haveCost = false;
  OnClickConfirm onConfirmMethod;
  OnClickCancel onCancelMethod;
  std::int32_t elapsedTimeToClose = 0; // seconds; 0: never closes automatically
};

// Payloads for tooltips and banners.

struct EventParamTooltipTwoBtn : EventParam {
  std::string name; // by which the caller closes the question
  OnClickConfirm onConfirmMethod;
  OnClickCancel onCancelMethod;
  std::string acceptLabel;
  std::string cancelLabel;
};

struct EventParamTooltipIconDesc : EventParam {
  std::string icon_path;
  std::string message;
};

struct EventParamTooltipPurple : EventParam {
  std::string content;
  float duration = 0;
};

struct EventParamPopupAreaName : EventParam {
  std::int32_t WP_IDX = 0; // the way point; nothing reads this
  NameType type{};
};

struct EventParamPopupAreaName2 : EventParam {
  std::int32_t regionCode = 0;
  Vec3 pos{0};
  NameType type{};
};

struct EventParamPopupStageStart : EventParam {
  std::string Top;
  std::string Bottom;
  VoidVoidDelegate onCompleteAction;
};

struct EventParamPopupDefeat : EventParam {
  OnClickConfirm onConfirmMethod;
};

struct EventParamPopupVictory : EventParam {
  OnClickConfirm onConfirmMethod;
};

struct EventParamAchievement : EventParam {
  std::string achievement;
  VoidVoidDelegate achievement_delete;
};

struct EventParamMonsterAdvent : EventParam {
  std::string monster_icon_sprite;
  std::string title;
  std::string desc;
  VoidVoidDelegate move_delete;
};

struct EventParamRandomBoss : EventParam {
  std::string thumbnail_path;
  std::string message;
  std::int32_t m_bossId = 0;
};

struct EventParamGuildWarNotice : EventParam {
  std::int32_t notice = 0;
  std::string killer;
  std::string killed_member;
};

struct EventParamUnLock : EventParam {
  std::string unlock;
};

// Payloads for conversations, and for services of NPCs.

struct EventParamConversation : EventParam {
  std::int32_t group_id = 0;
  DialogType eDialogType{};
  std::int32_t characterID = 0;
  VoidVoidDelegate conversation_finish;
};

struct EventParamUICommonAnyButtons : EventParam {
  ButtonType type{};
  std::int32_t npc_id = 0;
};

// Payloads about items.

struct EventParamCombineResult : EventParam {
  std::shared_ptr<BaseEquipItem> before;
  std::shared_ptr<BaseEquipItem> after;
};

struct EventParamDirectGetItem : EventParam {
  OnClickConfirm onConfirmMethod;
  std::vector<std::shared_ptr<CommonClass::ItemInfo>> listGetItemsInfo;
};

struct EventParamPopupDetailItem : EventParam {
  OnClickConfirm onConfirmMethod;
  std::shared_ptr<BaseEquipItem> itemInfo;
  Vec3 popup_position{0};
  std::vector<ItemKind> listEquipSetItemTypes;
};

struct EventParamPopupSimpleItem : EventParam {
  OnClickConfirm onConfirmMethod;
  std::shared_ptr<BaseEquipItem> equipItemInfo;
  std::shared_ptr<BaseItem> baseItemInfo;
  Vec3 popup_position{0};
};

struct EventParamImmediatelyEquipItem : EventParam {
  std::int32_t table_id = 0;
  std::shared_ptr<BaseEquipItem> equip_Item;
};

struct EventParamSelectUseItem : EventParam {
  OnClickCancel onCloseMethod;
  ePopupSelectItemType popup_type{};
  std::shared_ptr<CommonClass::ItemInfo> itemInfo;
  WealthType wealthType{};
};

struct EventParamQuestReward : EventParam {
  OnClickConfirm onConfirmMethod;
  std::vector<std::shared_ptr<CommonClass::ItemInfo>> listGetItemInfo;
  std::string questDescription;
  std::string subDescription;
};

struct EventParamQuestReward_Simple : EventParam {
  std::string questDescription;
  std::shared_ptr<QuestInfo> questInfo;
};

// Payloads about heroes.

// Gains of a hero from one or several new levels.
struct LevelUpParam {
  std::int32_t char_id = 0; // nothing reads this
  std::int32_t after_lv = 0;
  std::int32_t up_ability_str = 0;
  std::int32_t up_ability_dex = 0;
  std::int32_t up_ability_int = 0;
  std::int32_t up_ability_vit = 0;
  std::int32_t point_status = 0;
  std::int32_t point_skill = 0;
  float totalpower_old = 0;
  float totalpower_current = 0;
};

struct EventParamPopupLevelUpSimple : EventParam {
  OnClickConfirm onConfirmMethod;
  LevelUpParam levelupInfo;
};

struct EventParamPopupLevelUp : EventParam {
  OnClickConfirm onConfirmMethod;
  std::int32_t charId = 0;
  std::int32_t beforeLv = 0;
  std::int32_t afterLv = 0;
  std::vector<StatV> beforeStat;
  std::vector<StatV> afterStat;
};

struct EventParamCombatPowerIncrease : EventParam {
  std::int32_t combat_power = 0;
  std::int32_t creased_combatpower = 0;
  bool isInven = false;
  bool isLevelup = false;
};

struct EventParamPopupUserInfo : EventParam {
  OnClickConfirm onConfirmMethod;
  std::string nick_name;
  std::int32_t char_id = 0;
  std::int32_t char_level = 0;
  std::vector<std::shared_ptr<BaseEquipItem>> equip_items;
  float char_power = 0;
  bool isGuildMember = false; // nothing reads this
  std::string guild_name;
  std::int32_t grade_in_guild = 0;
  std::string guild_mark;
};

struct EventParamPopupUserInfoDetail : EventParam {
  OnClickConfirm onConfirmMethod;
  std::shared_ptr<const Receive_HeroOtherHeroInfo> result_data_tcp;
};

// Payloads for settings, events and web pages.

struct EventParamEmail : EventParam {
  std::string emailName; // nothing reads this
};

struct EventParamReferrer : EventParam {
  std::string userName;
};

struct EventParamPopupEvent : EventParam {
  std::string title;
  std::string url;
  std::int32_t type = 0;
};

struct EventParamPopupWebView : EventParam {
  std::int32_t left = 0;
  std::int32_t top = 0;
  std::int32_t right = 0;
  std::int32_t bottom = 0;
  std::string url;
};

// Records that are sent as the value of a plain payload.

struct EventParamTooltipItem {
  std::string textString;
  std::shared_ptr<CommonClass::ItemInfo> itemInfo;
};

struct EventParamInGamePlayCount {
  std::int32_t dungeonType = 0;
  std::int32_t playCount = 0;
  std::int32_t ticketID = 0;
  std::int32_t ticketCount = 0;
};
