#pragma once
#include <algorithm>
#include <array>
#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/events/callbacks.h"
#include "core/events/popup_types.h"
#include "engine/base/format.h"
#include "engine/base/math.h"
#include "engine/base/value.h"

namespace CommonClass {
struct ItemInfo;
}
class Label;
class SceneObject;
class Sprite;
class UI_ItemObjectSlot;
struct BaseEquipItem;
struct BaseItem;
struct CSPACKET_RUNEINFO;
struct CSPACKET_SKILLINFO;
struct CSkillV;
struct CharacterStatus;
struct ChatMessage;
struct ChatUserInfoData;
struct LevelUpParam;
struct QuestInfo;
struct RES_GuildAttendDataContainer;
struct RES_GuildInfoDataContainer;
struct Receive_HeroOtherHeroInfo;
struct TableDataBaseItem;
struct VInfo;
struct VehicleInfo;
enum class E_FIELDSCENE_SUBTYPE : std::int32_t;
enum class E_StageEventType : std::int32_t;
enum class EffectType : std::int32_t;
enum class HelperType : std::int32_t;
enum class ItemKind : std::int32_t;
enum class Ref_CmdResult : std::int32_t;
enum class SingleDungeonType : std::int32_t;
enum class WealthType : std::int32_t;

enum class AttendType : std::int32_t { NONE, NEW_USER, NORMAL_USER, COMBACK_USER, EVENT };
enum class ItemSlotSize : std::int32_t { Small, Big };

// Helpers that the whole client shares. The functions of a topic stand in a source file of their own.
class CommonMethod {
 public:
  // Texts of quests and packet errors in the player's language, by key or number; all others: `Text`.
  static std::string GetQuestLocalText(std::string_view id);
  static std::string GetLocalTextPacketError(std::string_view id);
  static std::string GetLocalTextPacketError(std::int32_t id);
  // Fills a text that is at hand; "[n]" stays.
  static std::string GetLocalTextDirect(std::string_view localize, std::span<const std::string> values);
  // Texts in tables write "^" for a comma.
  static std::string WithCommas(std::string text);

  // Numbers, stats and names as windows show them. 1234.5 reads "1,234.5".
  static std::string GetCommaText(const FormatValue& number);
  // A stat of the type "value" or "rate", which is counted in parts of the scale. The key's text goes around
  // it. Given as a double, a rate is not cut to a whole number and ends in "%".
  static std::string ExchangeToString(float value, std::string_view type, double scale, int decimals,
                                      std::string_view key, int sec_type);
  static std::string ExchangeToString(double value, std::string_view type, double scale, int decimals,
                                      std::string_view key, int sec_type);
  // "" for a stat or a buff that the tables don't know.
  static std::string GetOptionText(std::int32_t statusId, float value);
  static std::string GetBuffMessage(std::int32_t buffId, std::span<const float> values);
  static std::string GetJobName(std::int32_t heroClass);
  static std::string GetMonsterGrade(int grade);
  // "FF007F", for the colour marks of labels.
  static std::string ColorToHex(const Color& color);
  static Color GetChatTextColor(int chattingType);
  // Sprites of a family differ in their last one or two characters.
  static std::string ChangeSpriteName_Last(std::string_view name, std::string_view suffix);

  // Dates and times. Week days run from 0, Sunday, to 6; hhmm is 930 for half past nine.
  static double ConvertDateTimeToTimeStamp(DateTime date);
  static DateTime ConvertTimeStampToDateTime(std::uint64_t seconds);
  static double GetUtcTimeStamp(); // whole seconds
  // The time by which the game's days change everywhere, when the device's clock shows this.
  static DateTime GetCalculateDefinedCountryTime(DateTime date);
  static DateTime GameNow() { return GetCalculateDefinedCountryTime(LocalNow()); }
  static bool CheckTimeRange(DateTime start, DateTime end, DateTime date);
  static int NextDay(int day);
  static DateTime GetNextWeekday(DateTime start, int weekDay);
  static DateTime GetThisWeekMonday(DateTime date);
  // What is left until the end, or until the next day that is marked with 1.
  static std::chrono::milliseconds GetCountinuousOpenTime(DateTime now, DateTime end,
                                                          const std::array<std::uint8_t, 7>& resetDays);
  // By the game's clock.
  static DateTime GetDateTime(int hhmm); // today
  static DateTime GetDateTime(int weekDay, int hhmm); // today or later

  // Whether as many things are in both, and all of b in a.
  template <class List>
  static bool EqualsList(const List& a, const List& b) {
    return a.size() == b.size() &&
           std::ranges::all_of(b, [&a](const auto& x) { return std::ranges::count(a, x) > 0; });
  }
  // Whether something is in both.
  template <class List>
  static bool EqualElement(const List& a, const List& b) {
    return std::ranges::find_first_of(a, b) != std::ranges::end(a);
  }

  // For those who work on the client.
  static void Debug(std::string_view text); // a warning, whatever the log's level
  // Log a record that lists its JSON fields: a line for each field, or all in one. See
  // core/helpers/debug_dumps.h.
  template <class Record>
  static void LogClass(Record& record);
  template <class Record>
  static void ClassLog(Record& record);

  // Changes the scene: closes all windows, popups and alarms, and keeps the windows of towns and fields only
  // for scenes that are shared with others.
  static void LoadLevel(std::string_view scene, bool showLoadingPage);
  static inline std::string sceneName; // asked for last
  static const std::string& GetCurrentSceneName();
  static bool IsCastleSubSceneType(E_FIELDSCENE_SUBTYPE type);
  static void GotoLobby();
  static void GoPreScene();
  static void GoToLogin();
  // The hero no longer walks by himself.
  static void ResetNavController();

  // The connection to the world.
  static void Disconnect_WorldMap();
  // Offers the way back to the sign-in when the web server can't be reached.
  static void WebRevonnect(Ref_CmdResult code);
  static void SendServerSelect(int worldIndex, const std::string& worldName);
  static void ItemListReLoadToServer();

  // The player's hero in the field or the town. Elsewhere there is none: 0, "", false.
  static Vec3 GetLocalPlayerPosition();
  static bool GetLocalPlayerBattleState();
  static void UpdatePlayersWing();
  static VehicleInfo GetVehicleInfo(std::int32_t id);
  // Shows the skills that the player chose, or these ones.
  static void UpdateActionButtons(std::int32_t heroId);
  static void UpdateActionButtons(const std::array<std::uint32_t, 5>& skillIds);
  static void LocalPlayer_LevelUp(int nextLevel, std::int32_t completedQuestId);

  // Items, skills, stages and mails.
  static std::int32_t GetItemID(std::int32_t tableId); // the same item for the leader's class
  static float GetItemMainValue(const TableDataBaseItem* item, int level);
  static bool CheckAbilityUP(BaseEquipItem& item); // better than what is worn in its place
  // What is seen of a hero: for each part the costume where it is shown, else the equipment.
  static std::array<std::uint32_t, 4> GetCurrentCharEquipInfo(const std::array<std::uint32_t, 4>& equipment,
                                                              const std::array<std::uint32_t, 4>& costumes,
                                                              std::span<const std::uint8_t> costumeShown);
  static CSkillV Converter_SkillInfo(const CSPACKET_SKILLINFO& skill);
  static VInfo Converter_RuneInfo(const CSPACKET_RUNEINFO& rune);
  static int GetSkillGradeFromSkillID(std::int32_t skillId);
  static std::int32_t GetStageCombatLevel(std::int32_t stageEventId);
  static SingleDungeonType GetSingleDungeonType(E_StageEventType stage);
  static std::int32_t GetItemId_SingleTicket(SingleDungeonType type);
  static bool GetSingleDungeonOpenState(SingleDungeonType type);
  static void MonsterPause(bool pause);
  static bool GetMonsterPause();

  // Pulled monsters each take a place near the hero, on the side that they come from; none is left when all
  // are occupied. A skill that pulls empties the list first.
  static inline std::vector<int> _temp_occupation_position;

  // Sprites and icons. "folder/atlas/name" brings its atlas along, a plain name is one of the same atlas.
  static void SetSprite(Ref<Sprite> sprite, std::string_view path);
  static std::string_view GetPathAtlasName(std::string_view path);
  static std::string_view GetPathSpriteName(std::string_view path);
  static std::string_view GetButtonSpriteName(bool active);
  // On the children "SpriteReward" and "LabelReward": 1 stands for stat points, 2 for skill points.
  static void SetStatusSkillRewardIcon(const SceneObject& object, int rewardType);
  // The glow of enchanted weapons and armour.
  static EffectType GetEnchantType(std::int32_t heroClass);
  static int GetEnchantGrade(int enchantLevel);
  static float GetEnchantMainTexturePower(int enchantLevel);
  static Color GetEnchantMainColor(int enchantLevel);
  static Color GetEnchantSubColor(int enchantLevel);
  static Color GetArmorEnchantMainColor(int enchantLevel);
  static Color GetArmorEnchantSubColor(int enchantLevel);

  // Widgets and other objects below one, by path. What is missing is logged.
  static Ref<SceneObject> GetUITransform(const SceneObject& root, std::string_view path);
  static Ref<SceneObject> GetUIObject(const SceneObject& root, std::string_view path);
  static Ref<Sprite> GetUISprite(const SceneObject& root, std::string_view path);
  static Ref<Label> GetUILabel(const SceneObject& root, std::string_view path);
  static void UpdateUILabel(const SceneObject& parent, std::string_view path, std::string_view text);
  static void UpdateUISprite(const SceneObject& parent, std::string_view path, std::string_view name);
  static void PlayUITween(const SceneObject& target, bool reverse);
  static void ResetTransfrom(SceneObject& object);
  static SceneObject& CreateGameObject(std::string name, Ref<SceneObject> parent);
  static Ref<UI_ItemObjectSlot> MakeItemObjectSlot(ItemSlotSize size);
  // Plays the effect of that name on the object, anew if it is there already.
  static Ref<SceneObject> AttachEffect(Ref<SceneObject> target, std::string_view name);
  static void CallVibrate(); // if the player likes it

  // Ways into other windows.
  static void GoShop(bool missionStore = false, int category = -1);
  static void GoMissionStore();
  static void GoPopupShop(int index);
  static void CallHelper(HelperType topic);
  static void SetShowHelperButton(Ref<SceneObject> button);
  static void ShowEpilogue(int number);
  static void PartyJoin(const std::string& nickname); // invites a player

  // What windows leave for one another.
  static inline AttendType attendType = AttendType::NORMAL_USER;
  static inline int normalAttend = 0;
  static inline int contAttend = 0;
  static inline int showshopcategory = -1; // where the shop opens; -1 leaves it to the shop
  // Two buttons that the server shows, and the web pages that they open.
  static inline std::array<bool, 2> Survey_bool{true, true};
  static inline std::array<std::string, 2> Survey_str{"https://example.com/survey"};

  // Requests to the common windows. They reach them in the next frame, in the order in which they are made.

  // Lines that go by themselves.
  static void CreateEventOpenTooltip(std::string_view content);
  static void CreateEventOpenTooltipPacketFail(Ref_CmdResult cmd_result);
  static void CreateEventOpenTooltip_Manual(std::string_view content);
  static void CreateEventCloseTooltip_Manual();
  static void CreateEventOpenTooltip_Item(std::string_view content,
                                          std::shared_ptr<CommonClass::ItemInfo> itemInfo);
  static void CreateEventOpenTooltipIconDesc(std::string_view iconPath, std::string_view message);
  static void CreateEventOpenTooltip_Purple(std::string_view content);
  static void CreateEventOpenTooltip_Purple(std::string_view content, float duration);
  static void CreateEventOpenTooltip_Hilight(std::string_view content);
  static void CreateEventOpenSystemNotice(std::string_view notice);
  static void CreateEventOpenNotice(std::string_view notice);
  static void CreateEventCloseNotice();
  static void CreateEventOpenCenterNotice(std::string_view notice);
  static void CreateEventOpenLeftNotice(std::string_view notice);
  static void CreateEventOpenLog(std::string_view log);

  // Questions and messages with buttons.
  static void CreateEventOpenTooltip_TwoBtn(std::string_view content, OnClickConfirm onConfirm,
                                            OnClickCancel onCancel = {}, std::string_view acceptLabel = {},
                                            std::string_view cancelLabel = {});
  static void CreateEventCloseTooltip_TwoBtn();
  static void CreateEventOpenPopup_OneBtn(std::string_view content, OnClickConfirm onConfirm = {},
                                          OnClickCancel onCancel = {});
  static void CreateEventOpenPopup_TwoBtn(std::string_view content, OnClickConfirm onConfirm = {},
                                          OnClickCancel onCancel = {});
  static void CreateEventOpenTitlePopup_OneBtn(std::string_view content, std::string_view title,
                                               OnClickConfirm onConfirm = {}, OnClickCancel onCancel = {},
                                               std::string_view label_button = {});
  // Closes itself after so many seconds; never at 0.
  static void CreateEventOpenTitlePopup_OneBtn(std::string_view content, std::string_view title,
                                               bool visbleCancelButton, OnClickConfirm onConfirm,
                                               OnClickCancel onCancel, std::string_view label_button,
                                               std::int32_t elapsedTimeToClose);
  static void CreateEventCloseTitlePopup_OneBtn();
  static void CreateEventOpenTitlePopup_TwoBtn(std::string_view title, std::string_view content,
                                               std::string_view labelCancelButton,
                                               std::string_view labelOneButton,
                                               OnClickConfirm onClickCancelButton,
                                               OnClickCancel onClickOkButton,
                                               eTitlePopupTwoBtn_Type type = eTitlePopupTwoBtn_Type::DEFAULT);
  static void CreateEventCloseTitlePopup_TwoBtn();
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
  static void CreateEventClosePopupTwoButtonCost();
  // A cover that takes all touches, the darker the nearer alpha is to 1.
  static void CreateEventControllInputLimitation(bool isOpen, float alpha);

  // Items.
  static void CreateEventOpenDirectGetItem(std::vector<std::shared_ptr<CommonClass::ItemInfo>> listItems,
                                           OnClickConfirm onConfirm = {});
  static void CreateEventOpenDirectGetItem_Roulette(
      std::vector<std::shared_ptr<CommonClass::ItemInfo>> listItems, OnClickConfirm onConfirm = {});
  static void CreateEventOpenPopupReward(std::shared_ptr<CommonClass::ItemInfo> info);
  static void CreateEventClosePopupReward();
  static void CreateEventOpenPopupCombineResult(std::shared_ptr<BaseEquipItem> beforeInfo,
                                                std::shared_ptr<BaseEquipItem> afterInfo);
  static void CreateEventClosePopupCombineResult();
  static void CreateEventOpenPopupDetailItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                             std::vector<ItemKind> listEquipSetTypes = {},
                                             OnClickConfirm onConfirm = {});
  static void CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                             OnClickConfirm onConfirm = {});
  static void CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseItem> info, const Vec3& popupPos,
                                             OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupSimpleItem();
  static void CreateEventOpenImmediatelyEquipItem(std::int32_t table_id, std::shared_ptr<BaseEquipItem> item);
  static void CreateEventOpenSelectUseItem(ePopupSelectItemType popup_type,
                                           std::shared_ptr<CommonClass::ItemInfo> itemInfo,
                                           WealthType wealth_type, OnClickCancel onClose = {});

  // Heroes.
  // Also brings the hero's action buttons up to date. Nothing for no hero.
  static void CreateEventOpenPopupLevelUpSimple(const LevelUpParam& levelupInfo, std::int32_t LeadCharacterID,
                                                OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupLevelUpSimple();
  static void CreateEventOpenIncreasedCombatPower(std::int32_t combat_power, std::int32_t creased_combatpower,
                                                  bool isInven, bool isLevelup);
  static void CreateEventCloseIncreasedCombatPower();
  static void CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData,
                                           const CharacterStatus& charStatus, OnClickConfirm onConfirm = {});
  static void CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData, std::int32_t char_id,
                                           std::int32_t level,
                                           std::vector<std::shared_ptr<BaseEquipItem>> equips,
                                           float char_power, OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupUserInfo();
  static void CreateEventOpenPopupUserInfoDetail(const Receive_HeroOtherHeroInfo& data,
                                                 OnClickConfirm onConfirm = {});
  static void CreateEventClosePopupUserInfoDetail();
  static void CreateEventOpenPopup_SelectPlayerForPK();
  static void CreateEventClosePopup_SelectPlayerForPK();

  // Stages and bosses.
  static void CreateEventOpenPopupAreaName(std::int32_t regionCode, const Vec3& pos, NameType nameType);
  static void CreateEventClosePopupAreaName();
  static void CreateEventOpenPopupFieldName(std::int32_t WPIdx);
  static void CreateEventOpenPopupStageStart(std::string_view top, std::string_view bottom,
                                             VoidVoidDelegate complete = {});
  static void CreateEventClosePopupStageStart();
  static void CreateEventOpenPopupCount(std::int32_t count);
  static void CreateEventOpenPopupVictory(OnClickConfirm onConfirm);
  static void CreateEventClosePopupVictory();
  static void CreateEventOpenPopupDefeat(OnClickConfirm onConfirm);
  static void CreateEventClosePopupDefeat();
  static void CreateEventOpenMonsterAdvent(std::string_view monster_icon_sprite, std::string_view title,
                                           std::string_view desc, VoidVoidDelegate move_delete = {});
  static void CreateEventOpenRandomBoss(std::string_view notice);
  static void CreateEventOpenRandomBossShow(const ChatMessage& chatmessage);

  // Conversations, quests and what has been reached.
  static void CreateEventOpenPopupConversation(std::int32_t group_id, VoidVoidDelegate finish,
                                               DialogType eDialogType, std::int32_t characterID);
  static void CreateEventClosePopupConversation();
  static void CreateEventOpenAnyButtons(ButtonType type, std::int32_t npc_id);
  static void CreateEventCloseAnyButtons(ButtonType type);
  static void CreateEventOpenQuestReward(std::vector<std::shared_ptr<CommonClass::ItemInfo>> items,
                                         std::string_view description, std::string_view subdescription,
                                         OnClickConfirm onConfirm = {});
  static void CreateEventOpenQuestReward_Simple(std::string_view description,
                                                std::shared_ptr<QuestInfo> qInfo);
  static void CreateEventCloseQuestReward_Simple();
  static void CreateEventOpenAchievement(std::string_view achievement,
                                         VoidVoidDelegate achievement_delete = {});
  static void CreateEventCloseAchievement();
  // The banner shows first; when it goes it opens the panel that CloseUnLock closes.
  static void CreateEventOpenUnLock(std::string_view desc);
  static void CreateEventCloseUnLock();
  static void CreateEventOpenExceptionTutorial();
  static void CreateEventCloseExceptionTutorial();

  // Guild and mail.
  static void CreateEventOpenGuildAttendance(std::shared_ptr<RES_GuildAttendDataContainer> attend);
  static void CreateEventOpenGuildInfo(std::shared_ptr<RES_GuildInfoDataContainer> guild_info);
  static void CreateEventOpenGuildWarNotice(std::int32_t guild_state, std::string_view killer,
                                            std::string_view killed_member);
  static void CreateEventOpenMail();
  static void CreateEventOpenSendMail(Value param = {});

  // Events, rankings and pages of the web.
  static void CreateEventOpenEventBoard(std::int32_t eventID = 0); // 0: the first that is listed
  static void CreateEventOpenRankBoard();
  static void CreateEventOpenAttendance();
  static void CreateEventOpenEvent(std::string_view url, std::string_view title, std::int32_t type);
  static void CreateEventOpenWebView(std::int32_t left, std::int32_t top, std::int32_t right,
                                     std::int32_t bottom, std::string_view url);
  static void CreateEventCloseWebView();
  static void CreateEventOpenPopup_AdPopcorn(std::string_view param);
  static void CreateEventOpenFirstUpdate();
  static void CreateEventCloseFirstUpdate();
  static void CreateEventImplementNextBeginingNotice();

  // Loading and settings.
  static void CreateEventOpenLoading();
  static void CreateEventCloseLoading();
  static void CreateEventAddReferrerSuccess(std::string_view userName);
  static void CreateEventAddEMailSuccess(std::string_view userEmail);
};
