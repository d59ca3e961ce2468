#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/events/callbacks.h"
#include "core/helpers/check_date_time_range.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

template <class T>
class Kind;
class Countdown;
class Label;
class Sprite;
class UI_Shortcut_MMO_HideButton;
struct TableDataProductNotice;

// The buttons at the top of the screen in towns and fields. They open windows and other game modes.
class UI_Shortcut_MMO : public Component {
 public:
  static inline Ref<UI_Shortcut_MMO> instance;
  static inline std::array<bool, 2> openSurveys{}; // static, because single play destroys the menu
  static inline bool toldOfMail = false; // the player knows about his unread mail

  static void Describe(Kind<UI_Shortcut_MMO>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;

  // Visibility of the buttons (ui_shortcut_mmo.cpp).
  void Enable_SceneChange();
  void SetShortCutButtonLabel();
  // Hides the title if the text is empty or "0".
  static void SetButtonTitleLabel(Ref<Label> label, const std::string& text);
  void GuildToolButtonActive(bool value);
  void SetParticipation(bool isEnable); // `isEnable`: the player leads his guild
  void SetWealthUIValue();
  void SetDefaultPosition(const Vec3& changePosition);
  void SetInvenSize(int percent);
  void ShowCNRankIcon();
  void ShowPopupStoreIcon();
  void ShowPvpNotice(bool adjustVisible);
  void ShowProductNotice(bool adjustVisible);
  void ShowGuildWarNotice(bool visible);
  void ShowGuildWarOccupyNotice(bool visible);
  void ShowShopEventNotice();
  void ShowVietnamEvent(bool visible);
  void ShowAchivements(bool visible);
  void ShowAdAchivements(bool visible);
  void SetSurvey(int index, bool st);
  void RestoreItemActiveButton(bool active);

  // Red dots and notices (shortcut_notices.cpp).
  void SetRedDotCount(std::string_view objName, bool isVisible);
  void SetDirty_Extend(bool on) { SetDot("extend", extendDirtySprite, on); }
  void SetDirty_Equipment(bool on) { SetDot("armor", armorDirtySprite, on); }
  void SetUp_Equipment(bool on) { SetDot("armor_up", armorUpDirtySprite, on); }
  void SetDirty_Store(bool on) { SetDot("store", storeDirtySprite, on); }
  void SetDirty_Gagha(bool on) { SetDot("gagha", gachaDirtySprite, on); }
  void SetDirty_Skill(bool on) { SetDot("skill", skillDirtySprite, on); }
  void SetDirty_Event(bool on) { SetDot("event", dirtyEventSprite, on); }
  void SetDirty_Achivements(bool on) { SetDot("achivements", dirtyAchievementsSprite, on); }
  void SetDirty_GuildAttendance(bool on) { SetDot("guildattendance", guildAttendanceDirtySprite, on); }
  void SetDirty_GradeGuide(bool on) { SetDot("gradeguide", gradeGuideDirtySprite, on); }
  bool GetUp_Equipment() const; // returns true if the mark for better equipment is shown; nothing calls this
  void SetRedDotGradeGuide(); // shows the dot for some minutes
  void InActiveRedDotGradeGuide() { SetDirty_GradeGuide(false); }
  void SetDirty_DailyBook(bool on) { SetDot("dailybook", dirtyDailyBookSprite, on); }
  void SetDirty_Board(bool on) { SetDot("board", dirtyBoardSprite, on); }
  void SetDirty_Package(bool on) { SetDot("package", dirtyPackageSprite, on); }
  void SetDirty_Community(bool on) { SetDot("community", dirtyCommunitySprite, on); }
  void SetDirty_LevelRewardNotice(bool on) {
    SetDot("level_reward_notice", levelRewardNoticeDirtySprite, on);
  }
  void SetDirty_ProductNotice(bool on) { SetDot("product_notice", productNoticeDirtySprite, on); }
  void SetDirty_PvpNotice(bool on) { SetDot("pvp_notice", pvpNoticeDirtySprite, on); }
  void SetDirty_GuildWarNotice(bool on) { SetDot("guildwar_notice", guildWarNoticeDirtySprite, on); }
  void SetDirty_GuildWarOccupyNotice(bool on) {
    SetDot("guildwar_occupy_notice", guildWarOccupyNoticeDirtySprite, on);
  }
  void SetDirty_ADAchivements(bool on);
  void SetDirty_Post(bool on); // also shows the player a message about his mail
  Routine NoticeRecievedPostMessage();
  void ShowLevelRewardNoticeIcon(int level);
  static Routine ShowLevelRewardNoticeImage(int level);
  static void ShowLevelRewardNoticeImage(const TableDataProductNotice& row);
  void OnClickLevelRewardNotice();
  void OnClickPopupNoticeEvent();
  static void OpenPopupNoticeEvnet(const TableDataProductNotice* row); // null: shows the last notice again
  void OnClickProductNotice();
  static void ShowProduct();
  void OnLocalPlayerLevelUp(int nextLevel); // shows what the hero gets at the new level

  // Actions of the buttons (shortcut_actions.cpp). Other windows also call them.
  void OnClickExtend();
  void OnClickPost();
  void OnClickEquipment();
  void OnClickStore();
  void OnClickShopEvent();
  void OnClickSkillManagement();
  void OnClickCostumeShop();
  void OnClickGradeGuide();
  void OnClickBossGuide();
  void OnClickGachaInventory();
  void OnClickPopupStore();
  void OnClickRestoreItem();
  void OnClickCNRank();
  void OnClicked_DailyBook();
  void OnClicked_Event();
  void OnClicked_Achivements();
  void OnClicked_ADAchivements();
  void OnClicked_Package();
  void OnClicked_Board();
  void OnClicked_Communty();
  void OnClicked_Survey1() { OpenSurvey(0); }
  void OnClicked_Survey2() { OpenSurvey(1); }
  void OnClickVietnamEvent();

  // Buttons of the guild (shortcut_guild.cpp).
  void OnClickMyGuild();
  void OnClickGuildWar();
  void OnClickGuildWarNotice();
  void OnClickGuildWarOccupyNotice() { OnClickCastleAuction(); }
  void OnClickGuildWarParticipation();
  void OnClickCastleAuction();
  void OnClickGuildDonation();
  void OnClickGuildAttendance();
  void OnClickGuildRaid();

  // Buttons that lead to other game modes, and back (shortcut_travel.cpp).
  void OnClickTutorialMap();
  static void StartTutorial();
  void OnClickStory();
  void OnClickColosseum();
  void OnClickProminenceHell();
  void OnClickWayOfTraning();
  void OnClickSealedMemory();
  void OnClickPvp();
  void OnClickPvpNotice();
  void OnClickMine();
  void OnClickBossEvent(int dungeonID);
  void OnClickServerBattle(int dungeonID);
  void OnClickWorldMap(); // nothing calls this
  void OnClickSpecialMapLeave(); // asks whether the hero leaves this special map
  static void SpecialMapLeave();
  static void AskToLeave(VoidVoidDelegate leave); // asks the same, and calls `leave` if the player agrees
  void ReturnTown();

  Ref<UI_Shortcut_MMO_HideButton> menuHideButton;
  std::vector<std::string> ListShowRedDot; // the keys of the dots that are on
  int postNoticeCount = 0,
      maxPostNoticeCount = 1; // number of messages about new mail: shown so far, and at most

 private:
  static constexpr float update_time =
      10; // seconds between two updates of the buttons that depend on the time

  static void DescribeDots(Kind<UI_Shortcut_MMO>& kind);
  static void DescribeActions(Kind<UI_Shortcut_MMO>& kind);
  void ShowButtonsOfScene();
  void ClearDotsOfLastScene();
  void SetDot(std::string_view key, Ref<Sprite> dot, bool on);
  static void OpenSurvey(std::size_t index);

  Ref<SceneObject> frameTransform, extendObject, armorObject, storeObject, goHomeObject, postObject,
      gachaObject;
  Ref<SceneObject> skillObject, tutorialObject, costumeStoreObject, gradeGuideObject, bossGuideButton,
      dailyBookObject, boardObject;
  Ref<SceneObject> eventObject, achievementsObject, adAchievementsObject, communityObject, survey1Object,
      survey2Object;
  Ref<SceneObject> restoreObject, rankObject, popupStoreObject, levelRewardNoticeObject, productNoticeObject,
      pvpNoticeObject;
  Ref<SceneObject> guildWarNoticeObject, guildWarOccupyNoticeObject, shopEventObject, vnEventObject,
      leaveButton;
  Ref<SceneObject> myGuildObject, guildAttendanceObject, guildWarObject, guildWarParticipationObject,
      guildRaidObject, goldObject, sealObject;
  Ref<Label> invenSizeLabel, goldLabel, sealLabel;
  Ref<Countdown> shopEventTime;
  Ref<Sprite> armorIconSprite;
  Ref<Sprite> extendDirtySprite, armorDirtySprite, armorUpDirtySprite, storeDirtySprite;
  Ref<Sprite> postDirtySprite, gachaDirtySprite, skillDirtySprite, dirtyEventSprite, dirtyAchievementsSprite;
  Ref<Sprite> dirtyAdAchievementsSprite, guildAttendanceDirtySprite, gradeGuideDirtySprite,
      dirtyDailyBookSprite;
  Ref<Sprite> dirtyBoardSprite, dirtyPackageSprite, dirtyCommunitySprite, levelRewardNoticeDirtySprite;
  Ref<Sprite> productNoticeDirtySprite, pvpNoticeDirtySprite, guildWarNoticeDirtySprite;
  Ref<Sprite> guildWarOccupyNoticeDirtySprite;

  // Positions of the menu's frame: usually, and in the guild's lobby.
  Vec3 defaultTransform{0}, guildLobbyTransform{0};
  CheckDateTimeRange siegeChecker;
  float currentTime = 0;
};
