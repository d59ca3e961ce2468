/*
 * Turns plain function calls into UI events. A caller hands over texts, items and callbacks; the
 * function asks the event manager for the payload of an event code and fills its fields, from
 * which a listener can build the popup. Most functions go through one helper, which sets the main
 * key and the general content, while the tutorial and beginning notice functions register bare
 * numbers under main keys of their own. Callbacks and item pointers are moved into the payload,
 * and texts are assigned to it. Some popups also ask for an input limitation when they open and
 * lift it when they close.
 */
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_params.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_kinds.h"
#include "engine/base/log.h"
#include "features/chat/chat_records.h"
#include "net/web/cmd_result.h"
#include "player/items/item_identity.h"
#include "player/items/item_info.h"
#include "player/stats/character_status.h"
#include "protocol/content/events.h"
#include "protocol/hero/hero.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/tell_player.h"

using CommonClass::ItemInfo;
using enum CommonEvent;

namespace {

// Payloads are reused: whoever asks for one sets all its fields.
template <class Param = EventParam>
Param& Open(CommonEvent event, Value content = {}) {
  // The event is registered first and filled in afterwards through the returned reference, so the
  // payload is complete only when the calling function returns. The content is assigned even if it
  // is empty, which removes what an earlier use left there.
  auto& param = EventManager::instance().CreateEventRegister<Param>(eEventMainKey::EMK_COMMON_UI, event);
  param.param = std::move(content);
  return param;
}

// Takes the event code as an argument, so that one payload type can serve several name popups.
// Index and type are both set, since a reused payload would otherwise keep the last ones.
void OpenAreaName(CommonEvent event, std::int32_t WPIdx, NameType nameType) {
  auto& param = Open<EventParamPopupAreaName>(event);
  param.WP_IDX = WPIdx;
  param.type = nameType;
}

// Shared by the plain and the roulette variant, which differ only in their event code. List and
// callback are taken by value, so a caller can move them in without a copy.
void OpenGainedItems(CommonEvent event, std::vector<std::shared_ptr<ItemInfo>> items,
                     OnClickConfirm onConfirm) {
  auto& param = Open<EventParamDirectGetItem>(event);
  param.listGetItemsInfo = std::move(items);
  param.onConfirmMethod = std::move(onConfirm);
}

} // namespace

// The two cases pass an identifier to TellPlayer. For other results, the name is looked up by
// GetLocalTextPacketError and the finished text goes to the tooltip, so a result needs its own
// case only if it needs special wording.
void CommonMethod::CreateEventOpenTooltipPacketFail(Ref_CmdResult cmd_result) {
  switch (cmd_result) {
    case Ref_CmdResult::WRONG_POST_ID:
      return TellPlayer("SysMsg_not_reward_item");
    case Ref_CmdResult::NOT_ENOUGH_CHARACTER_LEVEL:
      return TellPlayer("SysMsg_Character_Level_short");
    default:
      return CreateEventOpenTooltip(GetLocalTextPacketError(NameOf(cmd_result)));
  }
}

void CommonMethod::CreateEventOpenTooltip_Item(std::string_view content, std::shared_ptr<ItemInfo> itemInfo) {
  // The text is copied into a string of its own, because a view would dangle once the caller's
  // buffer is gone.
  Open(OpenTooltipItem, EventParamTooltipItem{std::string(content), std::move(itemInfo)});
}

void CommonMethod::CreateEventOpenTooltipIconDesc(std::string_view iconPath, std::string_view message) {
  auto& param = Open<EventParamTooltipIconDesc>(OpenTooltip_IconDesc);
  param.icon_path = iconPath;
  param.message = message;
}

void CommonMethod::CreateEventOpenTooltip_Purple(std::string_view content, float duration) {
  auto& param = Open<EventParamTooltipPurple>(OpenTooltip_Purple);
  param.content = content;
  param.duration = duration;
}

void CommonMethod::CreateEventOpenLog(std::string_view log) {
  // The line goes to the log manager first, so logging it doesn't depend on a listener in the UI.
  LogMgr::Log(LogEnum::Default, log);
  Open(OpenLog, log);
}

// The text is the event's general content, while labels and callbacks have their own fields. An
// empty callback is passed on as well, and so overwrites one that an earlier tooltip left in the
// payload.
void CommonMethod::CreateEventOpenTooltip_TwoBtn(std::string_view content, OnClickConfirm onConfirm,
                                                 OnClickCancel onCancel, std::string_view acceptLabel,
                                                 std::string_view cancelLabel) {
  auto& param = Open<EventParamTooltipTwoBtn>(OpenTooltipTwoBtn, content);
  param.onConfirmMethod = std::move(onConfirm);
  param.onCancelMethod = std::move(onCancel);
  param.acceptLabel = acceptLabel;
  param.cancelLabel = cancelLabel;
}

void CommonMethod::CreateEventOpenPopup_OneBtn(std::string_view content, OnClickConfirm onConfirm,
                                               OnClickCancel onCancel) {
  auto& param = Open<EventParamPopupOneBtn>(OpenPopupOneBtn, content);
  param.onConfirmMethod = std::move(onConfirm);
  param.onCancelMethod = std::move(onCancel);
}

void CommonMethod::CreateEventOpenPopup_TwoBtn(std::string_view content, OnClickConfirm onConfirm,
                                               OnClickCancel onCancel) {
  auto& param = Open<EventParamPopupTwoBtn>(OpenPopupTwoBtn, content);
  param.onConfirmMethod = std::move(onConfirm);
  param.onCancelMethod = std::move(onCancel);
}

void CommonMethod::CreateEventOpenTitlePopup_OneBtn(std::string_view content, std::string_view title,
                                                    OnClickConfirm onConfirm, OnClickCancel onCancel,
                                                    std::string_view label_button) {
  // Short form: the cancel button is visible and the time to close is 0, which Popup::CloseAfter
  // takes as never. The bool in third place picks the long overload.
  CreateEventOpenTitlePopup_OneBtn(content, title, true, std::move(onConfirm), std::move(onCancel),
                                   label_button, 0);
}

// The content comes before the title here, but after it in the variant with two buttons. Both are
// string views, so a mix-up compiles and swaps the two texts.
void CommonMethod::CreateEventOpenTitlePopup_OneBtn(std::string_view content, std::string_view title,
                                                    bool visbleCancelButton, OnClickConfirm onConfirm,
                                                    OnClickCancel onCancel, std::string_view label_button,
                                                    std::int32_t elapsedTimeToClose) {
  auto& param = Open<EventParamTitlePopupOneBtn>(OpenTitlePopupOneBtn, content);
  param.title = title;
  param.visibleCancelButton = visbleCancelButton;
  param.label_button = label_button;
  param.onConfirmMethod = std::move(onConfirm);
  param.onCancelMethod = std::move(onCancel);
  param.elapsedTimeToClose = elapsedTimeToClose;
}

void CommonMethod::CreateEventOpenTitlePopup_TwoBtn(std::string_view title, std::string_view content,
                                                    std::string_view labelCancelButton,
                                                    std::string_view labelOneButton,
                                                    OnClickConfirm onClickCancelButton,
                                                    OnClickCancel onClickOkButton,
                                                    eTitlePopupTwoBtn_Type type) {
  // Has to run before the callback is moved into the payload, as the test needs the callback that
  // was passed in.
  if (onClickOkButton) LogInformation("USE_GUEST CN : CreateEventOpenTitlePopup_TwoBtn");
  auto& param = Open<EventParamTitlePopupTwoBtn>(OpenTitlePopupTwoBtn, content);
  param.title = title;
  // Button one gets the cancel label and callback, button two the ok callback and the text from
  // labelOneButton. Go by the button number when changing a call, not by the callback types: the
  // cancel button's is an OnClickConfirm.
  param.label_one_button = labelCancelButton;
  param.label_two_button = labelOneButton;
  param.onClickOneButton = std::move(onClickCancelButton);
  param.onClickTwoButton = std::move(onClickOkButton);
  param._PopupType = type;
}

void CommonMethod::CreateEventOpenTitlePopup_TwoBtnWithItem(
    std::string_view title, std::string_view content, std::string_view labelOneButton,
    std::string_view labelTwoButton, std::string_view itemName, std::string_view itemDesc,
    std::string_view itemImage, OnClickConfirm onClickOneButton, OnClickCancel onClickTwoButton,
    eTitlePopupTwoBtnWithItem_Type type) {
  // Unlike the variant without an item, this one keeps the numbers: label and callback one go to
  // button one. The item travels as three texts, so no item object is needed.
  auto& param = Open<EventParamTitlePopupTwoBtnWithItem>(OpenTitlePopupTwoBtnWithItem, content);
  param.title = title;
  param.labelOneButton = labelOneButton;
  param.labelTwoButton = labelTwoButton;
  param.itemName = itemName;
  param.itemDesc = itemDesc;
  param.itemImage = itemImage;
  param.onClickOneButton = std::move(onClickOneButton);
  param.onClickTwoButton = std::move(onClickTwoButton);
  param.popupType = type;
}

void CommonMethod::CreateEventOpenPopupTwoButtonCost(std::string_view title, std::string_view content,
                                                     std::int32_t cost, std::int32_t cost_id,
                                                     std::string_view cost_desc, OnClickConfirm onConfirm,
                                                     OnClickCancel onCancel, CostType costType,
                                                     bool isShow_have_cost, std::int32_t elapsedTimeToClose) {
  // Open gets no content here, so the general content is empty and the text goes into the
  // payload's own content field. The cost is passed on unchanged, and nothing here checks that the
  // player can pay it.
  auto& param = Open<EventParamPopupTwoBtnCost>(OpenPopup_TwoButton_Cost);
  param.title = title;
  param.content = content;
  param.cost = cost;
  param.cost_desc = cost_desc;
  param.cost_id = cost_id;
  param.cost_type = costType;
  param.isShow_haveCost = isShow_have_cost;
  param.onConfirmMethod = std::move(onConfirm);
  param.onCancelMethod = std::move(onCancel);
  param.elapsedTimeToClose = elapsedTimeToClose;
}

void CommonMethod::CreateEventOpenDirectGetItem(std::vector<std::shared_ptr<ItemInfo>> listItems,
                                                OnClickConfirm onConfirm) {
  OpenGainedItems(OpenDirect_GetItem, std::move(listItems), std::move(onConfirm));
}

void CommonMethod::CreateEventOpenDirectGetItem_Roulette(std::vector<std::shared_ptr<ItemInfo>> listItems,
                                                         OnClickConfirm onConfirm) {
  OpenGainedItems(OpenDirect_GetItem_Roulette, std::move(listItems), std::move(onConfirm));
}

void CommonMethod::CreateEventOpenPopupReward(std::shared_ptr<ItemInfo> info) {
  // The limitation is requested before the popup. CreateEventClosePopupReward sends the matching
  // request to lift it, so a popup opened here should be closed through that function.
  CreateEventControllInputLimitation(true, 0.1f);
  Open(OpenPopup_Reward, std::move(info));
}

void CommonMethod::CreateEventClosePopupReward() {
  CreateEventControllInputLimitation(false, 0.1f);
  Open(ClosePopup_Reward);
}

void CommonMethod::CreateEventOpenPopupCombineResult(std::shared_ptr<BaseEquipItem> beforeInfo,
                                                     std::shared_ptr<BaseEquipItem> afterInfo) {
  // Opening asks with 0.5 and closing with 0.1, while the reward popup uses 0.1 both times.
  CreateEventControllInputLimitation(true, 0.5f);
  auto& param = Open<EventParamCombineResult>(OpenPopup_CombineResult);
  param.before = std::move(beforeInfo);
  param.after = std::move(afterInfo);
}

void CommonMethod::CreateEventClosePopupCombineResult() {
  CreateEventControllInputLimitation(false, 0.1f);
  Open(ClosePopup_CombineResult);
}

void CommonMethod::CreateEventOpenPopupDetailItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                                  std::vector<ItemKind> listEquipSetTypes,
                                                  OnClickConfirm onConfirm) {
  auto& param = Open<EventParamPopupDetailItem>(OpenPopup_DetailItem);
  param.onConfirmMethod = std::move(onConfirm);
  param.itemInfo = std::move(info);
  param.popup_position = popupPos;
  // Set even if the list is empty, so that kinds from an earlier popup don't stay in the payload.
  param.listEquipSetItemTypes = std::move(listEquipSetTypes);
}

void CommonMethod::CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                                  OnClickConfirm onConfirm) {
  // Shares its payload type and event with the overload for BaseItem. A call fills one of the two
  // item fields and sets the other to null; otherwise the item of an earlier popup would remain in
  // the reused payload.
  auto& param = Open<EventParamPopupSimpleItem>(OpenPopup_SimpleItem);
  param.onConfirmMethod = std::move(onConfirm);
  param.equipItemInfo = std::move(info);
  param.baseItemInfo = nullptr;
  param.popup_position = popupPos;
}

// The overload is chosen by the pointer's static type: a shared pointer to BaseItem lands here
// whatever object it points to. A bare nullptr fits both overloads equally and doesn't compile.
void CommonMethod::CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseItem> info, const Vec3& popupPos,
                                                  OnClickConfirm onConfirm) {
  auto& param = Open<EventParamPopupSimpleItem>(OpenPopup_SimpleItem);
  param.onConfirmMethod = std::move(onConfirm);
  param.equipItemInfo = nullptr;
  param.baseItemInfo = std::move(info);
  param.popup_position = popupPos;
}

void CommonMethod::CreateEventOpenImmediatelyEquipItem(std::int32_t table_id,
                                                       std::shared_ptr<BaseEquipItem> item) {
  auto& param = Open<EventParamImmediatelyEquipItem>(OpenImmediatelyEquipItem);
  param.table_id = table_id;
  param.equip_Item = std::move(item);
}

void CommonMethod::CreateEventOpenSelectUseItem(ePopupSelectItemType popup_type,
                                                std::shared_ptr<ItemInfo> itemInfo, WealthType wealth_type,
                                                OnClickCancel onClose) {
  auto& param = Open<EventParamSelectUseItem>(OpenPopupSelectUseItem);
  param.onCloseMethod = std::move(onClose);
  param.popup_type = popup_type;
  param.itemInfo = std::move(itemInfo);
  param.wealthType = wealth_type;
}

void CommonMethod::CreateEventOpenPopupLevelUpSimple(const LevelUpParam& levelupInfo,
                                                     std::int32_t LeadCharacterID, OnClickConfirm onConfirm) {
  // Ids such as 0 or -1 end the call here: no popup is requested and onConfirm is dropped without
  // being called, so a caller must not rely on it to carry on.
  if (LeadCharacterID < 1) return;
  const auto scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // The action buttons are updated only in a public town or an open field, while the popup is
  // requested in whatever scene is loaded.
  if (IsPublicTownOrOpenField(scene)) {
    UpdateActionButtons(LeadCharacterID);
  }
  auto& param = Open<EventParamPopupLevelUpSimple>(OpenPopup_LevelUp_Simple);
  param.onConfirmMethod = std::move(onConfirm);
  param.levelupInfo = levelupInfo;
}

void CommonMethod::CreateEventOpenIncreasedCombatPower(std::int32_t combat_power,
                                                       std::int32_t creased_combatpower, bool isInven,
                                                       bool isLevelup) {
  // The two integers stand side by side, and so do the two flags, so a swapped pair compiles.
  // Nothing is derived here; the caller works out both numbers.
  auto& param = Open<EventParamCombatPowerIncrease>(OpenCombatPowerIncrease);
  param.combat_power = combat_power;
  param.creased_combatpower = creased_combatpower;
  param.isInven = isInven;
  param.isLevelup = isLevelup;
}

void CommonMethod::CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData,
                                                const CharacterStatus& charStatus, OnClickConfirm onConfirm) {
  // The power becomes a float, which holds all whole numbers exactly only up to 16,777,216:
  // 16,777,217 would arrive as 16,777,216.
  CreateEventOpenPopupUserInfo(chatData, charStatus.ID, charStatus.Level, charStatus.Equip,
                               static_cast<float>(charStatus.TotalPower), std::move(onConfirm));
}

// The nickname and guild data come from the chat record, the level, equipment and power from the
// other arguments. Nothing here checks that both are about the same player.
void CommonMethod::CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData, std::int32_t char_id,
                                                std::int32_t level,
                                                std::vector<std::shared_ptr<BaseEquipItem>> equips,
                                                float char_power, OnClickConfirm onConfirm) {
  CreateEventControllInputLimitation(true, 0.5f);
  auto& param = Open<EventParamPopupUserInfo>(OpenPopup_UserInfo);
  param.onConfirmMethod = std::move(onConfirm);
  param.nick_name = chatData.user_nick;
  param.char_id = char_id;
  param.char_level = level;
  param.equip_items = std::move(equips);
  param.char_power = char_power;
  param.isGuildMember = chatData.isGuild_member;
  param.guild_name = chatData.guild_name;
  param.grade_in_guild = chatData.grade_in_guild;
  param.guild_mark = chatData.guild_mark;
}

void CommonMethod::CreateEventClosePopupUserInfo() {
  CreateEventControllInputLimitation(false, 0.1f);
  Open(ClosePopup_UserInfo);
}

void CommonMethod::CreateEventOpenPopupUserInfoDetail(const Receive_HeroOtherHeroInfo& data,
                                                      OnClickConfirm onConfirm) {
  auto& param = Open<EventParamPopupUserInfoDetail>(OpenPopup_UserInfo_Detail);
  param.onConfirmMethod = std::move(onConfirm);
  // The payload keeps a shared copy, so the received message may go away while the popup still
  // needs it. The copy is const, so one reader can't change it for another.
  param.result_data_tcp = std::make_shared<const Receive_HeroOtherHeroInfo>(data);
}

void CommonMethod::CreateEventOpenPopupAreaName(std::int32_t regionCode, const Vec3& pos, NameType nameType) {
  // This payload holds a region code and a position, where the one for field names holds an index,
  // so the two types aren't interchangeable although both carry a NameType.
  auto& param = Open<EventParamPopupAreaName2>(OpenPopup_AreaName);
  param.regionCode = regionCode;
  param.pos = pos;
  param.type = nameType;
}

void CommonMethod::CreateEventOpenPopupFieldName(std::int32_t WPIdx) {
  OpenAreaName(OpenPopup_FieldName, WPIdx, NameType::NONE);
}

void CommonMethod::CreateEventOpenPopupStageStart(std::string_view top, std::string_view bottom,
                                                  VoidVoidDelegate complete) {
  auto& param = Open<EventParamPopupStageStart>(OpenPopup_StageStart);
  param.Top = top;
  param.Bottom = bottom;
  // The delegate is stored and not called here, so the caller can't expect it to have run when
  // this function returns.
  param.onCompleteAction = std::move(complete);
}

void CommonMethod::CreateEventOpenPopupVictory(OnClickConfirm onConfirm) {
  // The popup is requested first and the limitation second, the reverse of the reward and user
  // info popups. The defeat popup keeps the same order and the same 0.4.
  Open<EventParamPopupVictory>(OpenPopup_Victory).onConfirmMethod = std::move(onConfirm);
  CreateEventControllInputLimitation(true, 0.4f);
}

void CommonMethod::CreateEventClosePopupVictory() {
  Open(ClosePopup_Victory);
  CreateEventControllInputLimitation(false, 0.1f);
}

void CommonMethod::CreateEventOpenPopupDefeat(OnClickConfirm onConfirm) {
  Open<EventParamPopupDefeat>(OpenPopup_Defeat).onConfirmMethod = std::move(onConfirm);
  CreateEventControllInputLimitation(true, 0.4f);
}

void CommonMethod::CreateEventClosePopupDefeat() {
  Open(ClosePopup_Defeat);
  CreateEventControllInputLimitation(false, 0.1f);
}

void CommonMethod::CreateEventOpenMonsterAdvent(std::string_view monster_icon_sprite, std::string_view title,
                                                std::string_view desc, VoidVoidDelegate move_delete) {
  auto& param = Open<EventParamMonsterAdvent>(OpenMonsterAdvent);
  param.monster_icon_sprite = monster_icon_sprite;
  param.title = title;
  param.desc = desc;
  param.move_delete = std::move(move_delete);
}

void CommonMethod::CreateEventOpenRandomBossShow(const ChatMessage& chatmessage) {
  // Three values are picked from the chat message. The id changes its name on the way:
  // m_randomBossRegionId ends up in m_bossId.
  auto& param = Open<EventParamRandomBoss>(OpenTooltip_RandomBossShow);
  param.thumbnail_path = chatmessage.m_monsterthumbnail_path;
  param.message = chatmessage.m_message;
  param.m_bossId = chatmessage.m_randomBossRegionId;
}

void CommonMethod::CreateEventOpenPopupConversation(std::int32_t group_id, VoidVoidDelegate finish,
                                                    DialogType eDialogType, std::int32_t characterID) {
  // The payload carries a group id and no dialogue text, so finding the lines is left to the
  // listener.
  auto& param = Open<EventParamConversation>(OpenConversation);
  param.group_id = group_id;
  param.eDialogType = eDialogType;
  param.characterID = characterID;
  param.conversation_finish = std::move(finish);
}

void CommonMethod::CreateEventOpenAnyButtons(ButtonType type, std::int32_t npc_id) {
  auto& param = Open<EventParamUICommonAnyButtons>(OpenAnyButtons);
  param.type = type;
  param.npc_id = npc_id;
}

void CommonMethod::CreateEventOpenQuestReward(std::vector<std::shared_ptr<ItemInfo>> items,
                                              std::string_view description, std::string_view subdescription,
                                              OnClickConfirm onConfirm) {
  // Each field is assigned even if the list or callback is empty, since the values of the last
  // quest would otherwise still be in the payload.
  auto& param = Open<EventParamQuestReward>(OpenQuestReward);
  param.onConfirmMethod = std::move(onConfirm);
  param.listGetItemInfo = std::move(items);
  param.questDescription = description;
  param.subDescription = subdescription;
}

void CommonMethod::CreateEventOpenQuestReward_Simple(std::string_view description,
                                                     std::shared_ptr<QuestInfo> qInfo) {
  // Hands over the quest itself instead of a list of rewards, and takes no callback, so the caller
  // isn't told through this payload when the popup goes away.
  auto& param = Open<EventParamQuestReward_Simple>(OpenQuestReward_Simple);
  param.questDescription = description;
  param.questInfo = std::move(qInfo);
}

void CommonMethod::CreateEventOpenAchievement(std::string_view achievement,
                                              VoidVoidDelegate achievement_delete) {
  auto& param = Open<EventParamAchievement>(OpenAchievement);
  param.achievement = achievement;
  param.achievement_delete = std::move(achievement_delete);
}

void CommonMethod::CreateEventOpenExceptionTutorial() {
  // The tutorial has its own main key, and no payload is filled. The number alone carries the
  // meaning, 0 to open and 1 to close, so both functions and the listener have to agree on it.
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_QUEST_TUTORIAL, 0);
}

void CommonMethod::CreateEventCloseExceptionTutorial() {
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_QUEST_TUTORIAL, 1);
}

void CommonMethod::CreateEventOpenGuildWarNotice(std::int32_t guild_state, std::string_view killer,
                                                 std::string_view killed_member) {
  auto& param = Open<EventParamGuildWarNotice>(OpenGuildWarNotice);
  param.notice = guild_state;
  param.killer = killer;
  param.killed_member = killed_member;
}

void CommonMethod::CreateEventOpenEvent(std::string_view url, std::string_view title, std::int32_t type) {
  TapReply::Note();
  auto& param = Open<EventParamPopupEvent>(OpenPopupEvent);
  param.title = title;
  param.url = url;
  param.type = type;
}

void CommonMethod::CreateEventOpenWebView(std::int32_t left, std::int32_t top, std::int32_t right,
                                          std::int32_t bottom, std::string_view url) {
  // The four numbers are passed on unchanged, with no check of their range. All are integers, so
  // only the order left, top, right, bottom keeps them apart.
  auto& param = Open<EventParamPopupWebView>(OpenPopupWebView);
  param.left = left;
  param.top = top;
  param.right = right;
  param.bottom = bottom;
  param.url = url;
}

void CommonMethod::CreateEventImplementNextBeginingNotice() {
  // The same number as for opening the tutorial, but the main key keeps the two events apart.
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_BEGINING_NOTICE, 0);
}

void CommonMethod::CreateEventAddReferrerSuccess(std::string_view userName) {
  Open<EventParamReferrer>(AddReferrerSuccess).userName = userName;
}

void CommonMethod::CreateEventAddEMailSuccess(std::string_view userEmail) {
  Open<EventParamEmail>(AddEMailSuccess).emailName = userEmail;
}
