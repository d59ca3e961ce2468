#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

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
  void SetParticipation(bool _isEnable); // `_isEnable`: the player leads his guild
  void SetWealthUIValue();
  void SetDefaultPosition(const Vec3& changePosition);
  void SetInvenSize(int _percent);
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
  void SetSurvey(int _index, bool st);
  void RestoreItemActiveButton(bool active);

  // Red dots and notices (shortcut_notices.cpp).
  void SetRedDotCount(std::string_view objName, bool isVisible);
  void SetDirty_Extend(bool on) { SetDot("extend", spt_extend_dirty, on); }
  void SetDirty_Equipment(bool on) { SetDot("armor", spt_armor_dirty, on); }
  void SetUp_Equipment(bool on) { SetDot("armor_up", spt_armor_up_dirty, on); }
  void SetDirty_Store(bool on) { SetDot("store", spt_store_dirty, on); }
  void SetDirty_Gagha(bool on) { SetDot("gagha", spt_gacha_dirty, on); }
  void SetDirty_Skill(bool on) { SetDot("skill", spt_skill_dirty, on); }
  void SetDirty_Event(bool on) { SetDot("event", spt_dirty_event, on); }
  void SetDirty_Achivements(bool on) { SetDot("achivements", spt_dirty_achievements, on); }
  void SetDirty_GuildAttendance(bool on) { SetDot("guildattendance", spt_guild_attendance_dirty, on); }
  void SetDirty_GradeGuide(bool on) { SetDot("gradeguide", spt_grade_guide_dirty, on); }
  bool GetUp_Equipment() const; // returns true if the mark for better equipment is shown
  void SetRedDotGradeGuide(); // shows the dot for some minutes
  void InActiveRedDotGradeGuide() { SetDirty_GradeGuide(false); }
  void SetDirty_DailyBook(bool on) { SetDot("dailybook", spt_dirty_dailybook, on); }
  void SetDirty_Board(bool on) { SetDot("board", spt_dirty_board, on); }
  void SetDirty_Package(bool on) { SetDot("package", spt_dirty_package, on); }
  void SetDirty_Community(bool on) { SetDot("community", spt_dirty_community, on); }
  void SetDirty_LevelRewardNotice(bool on) {
    SetDot("level_reward_notice", spt_level_reward_notice_dirty, on);
  }
  void SetDirty_ProductNotice(bool on) { SetDot("product_notice", spt_product_notice_dirty, on); }
  void SetDirty_PvpNotice(bool on) { SetDot("pvp_notice", spt_pvp_notice_dirty, on); }
  void SetDirty_GuildWarNotice(bool on) { SetDot("guildwar_notice", spt_guildwar_notice_dirty, on); }
  void SetDirty_GuildWarOccupyNotice(bool on) {
    SetDot("guildwar_occupy_notice", spt_guildwar_occupy_notice_dirty, on);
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
  void OnClickWorldMap();
  void OnClickSpecialMapLeave();
  static void SpecialMapLeave();
  // Asks whether the hero leaves this special map. Calls `agreed` before he does.
  static void AskToLeave(const std::function<void()>& agreed);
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

  Ref<SceneObject> frame_transform, tran_extend, tran_armor, tran_store, tran_gohome, tran_post, tran_gacha;
  Ref<SceneObject> tran_skill, tran_tutorial, tran_costume_store, tran_grade_guide, bossGuideButton,
      tran_daily_book, tran_board;
  Ref<SceneObject> tran_event, tran_achievements, tran_ad_achievements, tran_community, tran_Survey_1,
      tran_Survey_2;
  Ref<SceneObject> tran_restore, tran_cnrank, tran_popupstore, tran_level_reward_notice, tran_product_notice,
      tran_pvp_notice;
  Ref<SceneObject> tran_guildwar_notice, tran_guildwar_occupy_notice, tran_shopEvent, tran_VnEvent,
      leaveButton;
  Ref<SceneObject> tran_myGuild, tran_guildWar, tran_guildWarParticipation, tran_guildRaid, tran_Gold,
      tran_Seal;
  Ref<Label> lbl_inven_size, lbl_Gold, lbl_Seal;
  Ref<Countdown> shopEventTime;
  Ref<Sprite> spt_armor_icon;
  Ref<Sprite> spt_extend_dirty, spt_armor_dirty, spt_armor_up_dirty, spt_store_dirty;
  Ref<Sprite> spt_post_dirty, spt_gacha_dirty, spt_skill_dirty, spt_dirty_event, spt_dirty_achievements;
  Ref<Sprite> spt_dirty_ad_achievements, spt_guild_attendance_dirty, spt_grade_guide_dirty,
      spt_dirty_dailybook;
  Ref<Sprite> spt_dirty_board, spt_dirty_package, spt_dirty_community, spt_level_reward_notice_dirty;
  Ref<Sprite> spt_product_notice_dirty, spt_pvp_notice_dirty, spt_guildwar_notice_dirty;
  Ref<Sprite> spt_guildwar_occupy_notice_dirty;

  // Positions of the menu's frame: usually, and in the guild's lobby.
  Vec3 default_transform{0}, guildlobby_transform{0};
  CheckDateTimeRange guildWarChecker, guildWarOccupyChecker;
  float cur_time = 0;
};
