#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/callbacks.h"
#include "engine/math.h"
#include "engine/value.h"
#include "ui/common_event.h"
#include "ui/popup_types.h"

namespace CommonClass {
struct ItemInfo;
}
struct BaseEquipItem;
struct BaseItem;
struct CharacterStatus;
struct ChatMessage;
struct ChatUserInfoData;
struct LevelUpParam;
struct QuestInfo;
struct RES_GuildAttendDataContainer;
struct RES_GuildInfoDataContainer;
struct Receive_Event_ChangeInfo;
struct Receive_Event_Complete;
struct Receive_Event_Info;
struct Receive_Event_Serverkill_Info;
struct Receive_Event_TableInfo;
struct Receive_HeroOtherHeroInfo;
struct SecretBook;
enum class ItemKind : std::int32_t;
enum class Ref_CmdResult : std::int32_t;
enum class WealthType : std::int32_t;

// Helpers that the whole client shares. The functions of a topic stand in a source file of their own.
class CommonMethod {
 public:
  // Texts in the player's language, by key or number: "" for one that isn't known. "[n1]", "[n2]" and so on
  // stand for the values, "[n]" for the first.
  static std::string GetLocalText(std::string_view id);
  static std::string GetLocalText(std::int32_t id);
  static std::string GetLocalText(std::string_view id, std::string_view value);
  static std::string GetLocalText(std::string_view id, std::span<const std::string> values);
  static std::string GetQuestLocalText(std::string_view id);
  static std::string GetQuestLocalText(std::int32_t id);
  static std::string GetLocalTextPacketError(std::string_view id);
  static std::string GetLocalTextPacketError(std::int32_t id);
  // Fills a text that is at hand; "[n]" stays.
  static std::string GetLocalTextDirect(std::string_view localize, std::span<const std::string> values);
  // Texts in tables write "^" for a comma.
  static std::string WithCommas(std::string text);

  // Changes the scene.
  static void LoadLevel(std::string_view scene, bool showLoadingPage);
  static void GoToLogin();
  // Offers the way back to the sign-in when the web server can't be reached.
  static void WebRevonnect(Ref_CmdResult code);

  // Requests to the common windows. They reach them in the next frame, in the order in which they are made.

  // Lines that go by themselves.
  static void CreateEventOpenTooltip(std::string_view content) { Post(OpenTooltip, content); }
  static void CreateEventOpenTooltipDebug(std::string_view content) { CreateEventOpenTooltip(content); }
  static void CreateEventOpenTooltipPacketFail(Ref_CmdResult cmd_result);
  static void CreateEventOpenTooltip_Manual(std::string_view content) { Post(OpenToolTip_Manual, content); }
  static void CreateEventCloseTooltip_Manual() { Post(CloseToolTip_Manual); }
  static void CreateEventOpenTooltip_Item(std::string_view content,
                                          std::shared_ptr<CommonClass::ItemInfo> itemInfo);
  static void CreateEventOpenTooltipIconDesc(std::string_view iconPath, std::string_view message);
  static void CreateEventCloseTooltipIconDesc() { Post(ClosePopup_IconDesc); }
  static void CreateEventOpenTooltip_Purple(std::string_view content) { Post(OpenTooltip_Purple, content); }
  static void CreateEventOpenTooltip_Purple(std::string_view content, float duration);
  static void CreateEventOpenTooltip_Hilight(std::string_view content) { Post(OpenTooltip_Hilight, content); }
  static void CreateEventOpenSystemNotice(std::string_view notice) { Post(OpenSystemNotice, notice); }
  static void CreateEventCloseSystemNotice() { Post(CloseSystemNotice); }
  static void CreateEventOpenNotice(std::string_view notice) { Post(OpenNotice, notice); }
  static void CreateEventCloseNotice() { Post(CloseNotice); }
  static void CreateEventOpenCenterNotice(std::string_view notice) { Post(OpenCenterNotice, notice); }
  static void CreateEventCloseCenterNotice() { Post(CloseCenterNotice); }
  static void CreateEventOpenLeftNotice(std::string_view notice) { Post(OpenLeftNotice, notice); }
  static void CreateEventCloseLeftNotice() { Post(CloseLeftNotice); }
  static void CreateEventOpenLog(std::string_view log);
  static void CreateEventCloseLog() { Post(CloseLog); }

  // Questions and messages with buttons.
  static void CreateEventOpenTooltip_TwoBtn(std::string_view content, OnClickConfirm onConfirm,
                                            OnClickCancel onCancel = {}, std::string_view acceptLabel = {},
                                            std::string_view cancelLabel = {});
  static void CreateEventCloseTooltip_TwoBtn() { Post(CloseTooltipTwoBtn); }
  static void CreateEventOpenPopup_OneBtn(std::string_view content, OnClickConfirm onConfirm = {},
                                          OnClickCancel onCancel = {});
  static void CreateEventOpenPopup_TwoBtn(std::string_view content, OnClickConfirm onConfirm = {},
                                          OnClickCancel onCancel = {});
  static void CreateEventClosePopup_TwoBtn() { Post(ClosePopupTwoBtn); }
  static void CreateEventOpenTitlePopup_OneBtn(std::string_view content, std::string_view title,
                                               OnClickConfirm onConfirm = {}, OnClickCancel onCancel = {},
                                               std::string_view label_button = {});
  // Closes itself after so many seconds; never at 0.
  static void CreateEventOpenTitlePopup_OneBtn(std::string_view content, std::string_view title,
                                               bool visbleCancelButton, OnClickConfirm onConfirm,
                                               OnClickCancel onCancel, std::string_view label_button,
                                               std::int32_t elapsedTimeToClose);
  static void CreateEventCloseTitlePopup_OneBtn() { Post(CloseTitlePopupOneBtn); }
  static void CreateEventOpenTitlePopup_TwoBtn(std::string_view title, std::string_view content,
                                               std::string_view labelCancelButton,
                                               std::string_view labelOneButton,
                                               OnClickConfirm onClickCancelButton,
                                               OnClickCancel onClickOkButton,
                                               eTitlePopupTwoBtn_Type type = eTitlePopupTwoBtn_Type::DEFAULT);
  static void CreateEventCloseTitlePopup_TwoBtn() { Post(CloseTitlePopupTwoBtn); }
  static void CreateEventOpenTitlePopup_TwoBtnWithItem(
      std::string_view title, std::string_view content, std::string_view labelOneButton,
      std::string_view labelTwoButton, std::string_view itemName, std::string_view itemDesc,
      std::string_view itemImage, OnClickConfirm onClickOneButton, OnClickCancel onClickTwoButton,
      eTitlePopupTwoBtnWithItem_Type type = eTitlePopupTwoBtnWithItem_Type::DEFAULT);
  static void CreateEventOpenPopupTwoButtonCost(std::string_view title, std::string_view content,
                                                std::int32_t cost, std::int32_t cost_id,
                                                std::string_view cost_desc, OnClickConfirm onConfirm,
                                                OnClickCancel onCancel = {},
                                                CostType costType = CostType::WEALTH,
                                                bool isShow_have_cost = false,
                                                std::int32_t elapsedTimeToClose = 0);
  static void CreateEventClosePopupTwoButtonCost() { Post(ClosePopup_TwoButton_Cost); }
  // A cover that takes all touches, the darker the nearer alpha is to 1.
  static void CreateEventControllInputLimitation(bool isOpen, float alpha) {
    Post(isOpen ? OpenControllInputLimitation : CloseControllInputLimitation, alpha);
  }

  // Items.
  static void CreateEventOpenDirectGetItem(const std::vector<std::shared_ptr<BaseEquipItem>>& equipItems,
                                           const std::vector<std::shared_ptr<BaseItem>>& baseItems,
                                           const std::vector<std::shared_ptr<SecretBook>>& secretBooks,
                                           OnClickConfirm onConfirm = {});
  static void CreateEventOpenDirectGetItem(std::vector<std::shared_ptr<CommonClass::ItemInfo>> listItems,
                                           OnClickConfirm onConfirm = {});
  static void CreateEventOpenDirectGetItem_Roulette(
      std::vector<std::shared_ptr<CommonClass::ItemInfo>> listItems, OnClickConfirm onConfirm = {});
  static void CreateEventOpenPopupReward(std::shared_ptr<CommonClass::ItemInfo> info);
  static void CreateEventOpenPopupReward(std::shared_ptr<BaseEquipItem> info);
  static void CreateEventOpenPopupReward(std::shared_ptr<BaseItem> info);
  static void CreateEventOpenPopupReward(std::shared_ptr<SecretBook> info);
  static void CreateEventClosePopupReward();
  static void CreateEventOpenPopupCombineResult(std::shared_ptr<BaseEquipItem> beforeInfo,
                                                std::shared_ptr<BaseEquipItem> afterInfo);
  static void CreateEventClosePopupCombineResult();
  static void CreateEventOpenPopupDetailItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                             std::vector<ItemKind> listEquipSetTypes = {},
                                             OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupDetailItem() { Post(ClosePopup_DetailItem); }
  static void CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                             OnClickConfirm onConfirm = {});
  static void CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseItem> info, const Vec3& popupPos,
                                             OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupSimpleItem() { Post(ClosePopup_SimpleItem); }
  static void CreateEventOpenImmediatelyEquipItem(std::int32_t table_id, std::shared_ptr<BaseEquipItem> item);
  static void CreateEventCloseImmediatelyEquipItem() { Post(CloseImmediatelyEquipItem); }
  static void CreateEventOpenSelectUseItem(ePopupSelectItemType popup_type,
                                           std::shared_ptr<CommonClass::ItemInfo> itemInfo,
                                           WealthType wealth_type, OnClickCancel onClose = {});
  static void CreateEventCloseSelectUseItem() { Post(ClosePopupSelectUseItem); }

  // Heroes.
  // Also brings the hero's action buttons up to date. Nothing for no hero.
  static void CreateEventOpenPopupLevelUpSimple(const LevelUpParam& levelupInfo, std::int32_t LeadCharacterID,
                                                OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupLevelUpSimple() { Post(ClosePopup_LevelUp_Simple); }
  static void CreateEventOpenIncreasedCombatPower(std::int32_t combat_power, std::int32_t creased_combatpower,
                                                  bool isInven, bool isLevelup);
  static void CreateEventCloseIncreasedCombatPower() { Post(CloseCombatPowerIncrease); }
  static void CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData,
                                           const CharacterStatus& charStatus, OnClickConfirm onConfirm = {});
  static void CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData, std::int32_t char_id,
                                           std::int32_t level,
                                           std::vector<std::shared_ptr<BaseEquipItem>> equips,
                                           float char_power, OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupUserInfo();
  static void CreateEventOpenPopupUserInfoDetail(const Receive_HeroOtherHeroInfo& data,
                                                 OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupUserInfoDetail() { Post(ClosePopup_UserInfo_Detail); }
  static void CreateEventOpenPopup_SelectPlayerForPK() { Post(OpenPopup_SelectPlayerForPK); }
  static void CreateEventChangeTarget_SelectPlayerForPK(std::uint32_t target) {
    Post(ChangeTarget_SelectPlayerForPK, target);
  }
  static void CreateEventClosePopup_SelectPlayerForPK() { Post(ClosePopup_SelectPlayerForPK); }

  // Places, stages and bosses.
  static void CreateEventOpenPopupAreaName(std::int32_t WPIdx, NameType nameType = NameType::NONE);
  static void CreateEventOpenPopupAreaName(std::int32_t regionCode, const Vec3& pos, NameType nameType);
  static void CreateEventClosePopupAreaName() { Post(ClosePopup_AreaName); }
  static void CreateEventOpenPopupFieldName(std::int32_t WPIdx);
  static void CreateEventOpenPopupMoveFieldSetting(std::int32_t WPIdx, NameType nameType = NameType::NONE);
  static void CreateEventOpenPopupStageStart(std::string_view top, std::string_view bottom,
                                             VoidVoidDelegate complete = {});
  static void CreateEventClosePopupStageStart() { Post(ClosePopup_StageStart); }
  static void CreateEventOpenPopupCount(std::int32_t count) { Post(OpenPopup_Count, count); }
  static void CreateEventOpenPopupVictory(OnClickConfirm onConfirm);
  static void CreateEventClosePopupVictory();
  static void CreateEventOpenPopupDefeat(OnClickConfirm onConfirm);
  static void CreateEventClosePopupDefeat();
  static void CreateEventOpenMonsterAdvent(std::string_view monster_icon_sprite, std::string_view title,
                                           std::string_view desc, VoidVoidDelegate move_delete = {});
  static void CreateEventCloseMonsterAdvent() { Post(CloseMonsterAdvent); }
  static void CreateEventOpenRandomBoss(std::string_view notice) {
    Post(OpenTooltip_RandomBossBeforShow, notice);
  }
  static void CreateEventCloseRandomBoss() { Post(CloseTooltip_RandomBossBeforShow); }
  static void CreateEventOpenRandomBossShow(const ChatMessage& chatmessage);
  static void CreateEventCloseRandomBossShow() { Post(CloseTooltip_RandomBossShow); }

  // Conversations, quests and what has been reached.
  static void CreateEventOpenPopupConversation(std::int32_t group_id, VoidVoidDelegate finish,
                                               DialogType eDialogType, std::int32_t characterID);
  static void CreateEventClosePopupConversation() { Post(CloseConversation); }
  static void CreateEventOpenAnyButtons(ButtonType type, std::int32_t npc_id);
  static void CreateEventCloseAnyButtons(ButtonType type) { Post(CloseAnyButtons, type); }
  static void CreateEventOpenQuestReward(std::vector<std::shared_ptr<CommonClass::ItemInfo>> items,
                                         std::string_view description, std::string_view subdescription,
                                         OnClickConfirm onConfirm = {});
  static void CreateEventOpenQuestReward_Simple(std::string_view description,
                                                std::shared_ptr<QuestInfo> qInfo);
  static void CreateEventCloseQuestReward_Simple() { Post(CloseQuestReward_Simple); }
  static void CreateEventOpenAchievement(std::string_view achievement,
                                         VoidVoidDelegate achievement_delete = {});
  static void CreateEventCloseAchievement() { Post(CloseAchievement); }
  // The banner shows first; when it goes it opens the panel that CloseUnLock closes.
  static void CreateEventOpenUnLock(std::string_view desc) { Post(OpenPopupUnlockPush, desc); }
  static void CreateEventCloseUnLock() { Post(CloseUnLock); }
  static void CreateEventOpenExceptionTutorial();
  static void CreateEventCloseExceptionTutorial();

  // Guild and mail.
  static void CreateEventOpenGuildAttendance(std::shared_ptr<RES_GuildAttendDataContainer> attend) {
    Post(OpenGuildAttendance, attend);
  }
  static void CreateEventCloseGuildAttendance() { Post(CloseGuildAttendance); }
  static void CreateEventOpenGuildInfo(std::shared_ptr<RES_GuildInfoDataContainer> guild_info) {
    Post(OpenGuildInfo, guild_info);
  }
  static void CreateEventCloseGuildInfo() { Post(CloseGuildInfo); }
  static void CreateEventOpenGuildWarNotice(std::int32_t guild_state, std::string_view killer,
                                            std::string_view killed_member);
  static void CreateEventCloseGuildWarNotice() { Post(CloseGuildWarNotice); }
  static void CreateEventOpenMail() { Post(OpenMail); }
  static void CreateEventCloseMail() { Post(CloseMail); }
  static void CreateEventOpenSendMail(Value param = {}) { Post(OpenSendMail, std::move(param)); }
  static void CreateEventCloseSendMail() { Post(CloseSendMail); }

  // Events, rankings and pages of the web.
  static void CreateTableEventBoard(const Receive_Event_TableInfo& receivedPacket);
  static void CreateEventOpenEventBoard() { Post(OpenEventBoard); }
  static void CreateEventBoard_UpdateInfo(const Receive_Event_Info& receivedPacket);
  static void CreateEventBoard_ChangeInfo(const Receive_Event_ChangeInfo& receivedPacket);
  static void CreateEventBoard_CompleteInfo(const Receive_Event_Complete& receivedPacket);
  static void CreateEventBoard_ServerKill_Info(const Receive_Event_Serverkill_Info& receivedPacket);
  static void CreateEventChangeSelectDayEventBoard(std::int32_t day) { Post(ChangeSelectDayEventBoard, day); }
  static void CreateEventCloseEventBoard() { Post(CloseEventBoard); }
  static void CreateEventOpenRankBoard() { Post(OpenRankBoard, true); }
  static void CreateEventCloseRankBoard() { Post(CloseRankBoard, false); }
  static void CreateEventOpenAttendance() { Post(OpenAttendance); }
  static void CreateEventCloseAttendance() { Post(CloseAttendance); }
  static void CreateEventOpenEvent(std::string_view url, std::string_view title, std::int32_t type);
  static void CreateEventCloseEvent() { Post(ClosePopupEvent); }
  static void CreateEventOpenWebView(std::int32_t left, std::int32_t top, std::int32_t right,
                                     std::int32_t bottom, std::string_view url);
  static void CreateEventCloseWebView() { Post(ClosePopupWebView); }
  static void CreateEventOpenPopup_AdPopcorn(std::string_view param) { Post(OpenPopup_AdPopcorn, param); }
  static void CreateEventClosePopup_AdPopcorn() { Post(ClosePopup_AdPopcorn); }
  static void CreateEventOpenFirstUpdate() { Post(OpenFirstUpdate); }
  static void CreateEventCloseFirstUpdate() { Post(CloseFirstUpdate); }
  static void CreateEventImplementNextBeginingNotice();

  // Loading and settings.
  static void CreateEventOpenLoading() { Post(OpenLoading); }
  static void CreateEventCloseLoading() { Post(CloseLoading); }
  static void CreateEventUIFirstInitCheck() { Post(UIFirstInitCheck); }
  static void CreateEventOpenOption() { Post(OpenOption); }
  static void CreateEventCloseOption() { Post(CloseOption); }
  static void CreateEventAddReferrerSuccess(std::string_view userName);
  static void CreateEventAddEMailSuccess(std::string_view userEmail);

 private:
  using enum CommonEvent;
  static void Post(CommonEvent event, Value param = {});
};
