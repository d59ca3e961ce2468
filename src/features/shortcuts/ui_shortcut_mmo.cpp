#include "features/shortcuts/ui_shortcut_mmo.h"

#include "core/global_util.h"
#include "core/helpers/ui_server_time.h"
#include "core/helpers/widgets_by_path.h"
#include "core/settings/edition.h"
#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/free_battle/free_battle_hours.h"
#include "features/free_battle/ui_pvp.h"
#include "features/limited_offers/ui_popup_store_listitem.h"
#include "features/shop/product_notice.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "features/shop/store_data.h"
#include "features/shortcuts/ui_shortcut_mmo_hide_button.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/event_pages.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_Shortcut_MMO);

using enum E_SceneType;

namespace {

using Self = UI_Shortcut_MMO;

constexpr std::int32_t mailNoticesCommand = 9, regionalEventCommand = 50, achievementsCommand = 74;
constexpr int warCheckSeconds = 30;
constexpr Vec3 kwPostShift{195, 0, 0}, kwLeaveShift{-50, 130, 0};
constexpr Vec3 titlePlace{-28, 20, 0};
constexpr Vec2 titleSize{60, 16};

struct Title {
  std::string_view path, key;
};

constexpr Title plainTitles[] = {
    {"btn_GoHome/lbl_title", "IDS_System_Button_GoHome"},
    {"btn_board/lbl_text", "IDS_System_Chat_Notice_000"},
    {"btn_Community/lbl_text", "IDS_HUD_Community"},
    {"btn_package/lbl_text", "IDS_Shop_Category_Name_1"},
    {"btn_MyGuild/lbl_title", "IDS_System_Menu_GuildInfo"},
    {"btn_GuildWar/lbl_title", "IDS_System_Menu_War"},
    {"btn_GuildWar_Participation/lbl_title", "IDS_Guild_Menu_Member"},
    {"btn_GuildRaid/lbl_title", "IDS_Guild_Raid_Title"},
};

// Titles that are hidden if the edition's text is empty.
constexpr Title optionalTitles[] = {
    {"btn_Extend/lbl_title", "IDS_QuickMenu_Icon_Desc01"},
    {"btn_GradeGuide/lbl_title", "IDS_QuickMenu_Icon_Desc02"},
    {"btn_CostumeStore/lbl_title", "IDS_QuickMenu_Icon_Desc03"},
    {"btn_Store/lbl_title", "IDS_QuickMenu_Icon_Desc04"},
    {"btn_Post/lbl_title", "IDS_QuickMenu_Icon_Desc05"},
    {"btn_Skill/lbl_title", "IDS_QuickMenu_Icon_Desc06"},
    {"btn_Armor/lbl_title", "IDS_QuickMenu_Icon_Desc07"},
    {"btn_CNRank/txt_CNRank", "IDS_QuickMenu_Icon_Desc09"},
    {"btn_dailybook/lbl_text", "IDS_QuickMenu_Icon_Desc10"},
    {"btn_Achievements/lbl_text", "IDS_QuickMenu_Icon_Desc11"},
    {"btn_Gacha/lbl_title", "IDS_QuickMenu_Icon_Desc12"},
    {"btn_event/lbl_text", "IDS_QuickMenu_Icon_Desc_13"},
    {"btn_PopupStore/lbl_title", "IDS_LimitShop_Event_Inchina"},
};

bool SceneIs(std::initializer_list<E_SceneType> types) {
  return std::ranges::count(types, GlobalUtil::GetApplicationLoaded_SceneType()) > 0;
}

E_FIELDSCENE_SUBTYPE SubType() {
  return GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
}

bool IsGuildScene() {
  return SceneIs({GUILDLOBBY, GUILD, GUILD_RAID});
}

bool MayCallToWar() {
  return GuildData::IsGuild() && SceneIs({FIELD, LOBBY}) && SubType() == E_FIELDSCENE_SUBTYPE::NONE;
}

void Show(std::initializer_list<Ref<SceneObject>> buttons, bool shown) {
  for (const auto& button : buttons) SetShown(button, shown);
}

Color FillColor(int percent) {
  if (percent < 25 || percent > 100) return {};
  if (percent < 50) return {0, 1, 0, 1};
  return percent < 75 ? Color{1, 1, 0, 1} : Color{1, 0, 0, 1};
}

const DefineHook scene(AdaptShortcuts, [] {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->Enable_SceneChange();
});

const DefineHook lostItems(ShowLostItemsButton, [](bool shown) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->RestoreItemActiveButton(shown);
});

} // namespace

void UI_Shortcut_MMO::Describe(Kind<UI_Shortcut_MMO>& kind) {
  constexpr std::pair<const char*, Ref<SceneObject> Self::*> objects[] = {
      {"Frame", &Self::frame_transform},
      {"Frame/btn_Extend", &Self::tran_extend},
      {"Frame/btn_Armor", &Self::tran_armor},
      {"Frame/btn_Store", &Self::tran_store},
      {"Frame/btn_GoHome", &Self::tran_gohome},
      {"Frame/btn_Post", &Self::tran_post},
      {"Frame/btn_Gacha", &Self::tran_gacha},
      {"Frame/btn_Skill", &Self::tran_skill},
      {"Frame/btn_Tutorial", &Self::tran_tutorial},
      {"Frame/btn_CostumeStore", &Self::tran_costume_store},
      {"Frame/btn_GradeGuide", &Self::tran_grade_guide},
      {"Frame/btn_BossGuide", &Self::bossGuideButton},
      {"Frame/btn_dailybook", &Self::tran_daily_book},
      {"Frame/btn_board", &Self::tran_board},
      {"Frame/btn_event", &Self::tran_event},
      {"Frame/btn_Achievements", &Self::tran_achievements},
      {"Frame/btn_ADAchievements", &Self::tran_ad_achievements},
      {"Frame/btn_Community", &Self::tran_community},
      {"Frame/btn_Survey1", &Self::tran_Survey_1},
      {"Frame/btn_Survey2", &Self::tran_Survey_2},
      {"Frame/btn_RestoreItem", &Self::tran_restore},
      {"Frame/btn_CNRank", &Self::tran_cnrank},
      {"Frame/btn_PopupStore", &Self::tran_popupstore},
      {"Frame/btn_LevelRewardNotice", &Self::tran_level_reward_notice},
      {"Frame/btn_ProductNotice", &Self::tran_product_notice},
      {"Frame/btn_PvpNotice", &Self::tran_pvp_notice},
      {"Frame/btn_GuildWarNotice", &Self::tran_guildwar_notice},
      {"Frame/btn_GuildWarOccupyNotice", &Self::tran_guildwar_occupy_notice},
      {"Frame/btn_ShopEvent", &Self::tran_shopEvent},
      {"Frame/btn_VnEvent", &Self::tran_VnEvent},
      {"Frame/btn_SpecialMapLeave", &Self::leaveButton},
      {"Frame/btn_MyGuild", &Self::tran_myGuild},
      {"Frame/btn_GuildWar", &Self::tran_guildWar},
      {"Frame/btn_GuildWar_Participation", &Self::tran_guildWarParticipation},
      {"Frame/btn_GuildRaid", &Self::tran_guildRaid},
      {"Center/Gold", &Self::tran_Gold},
      {"Center/Seal", &Self::tran_Seal},
  };
  for (const auto& [path, object] : objects) kind.Widget(path, object);
  kind.Widget("Frame/btn_Armor/spt_icon", &Self::spt_armor_icon);
  kind.Widget("Frame/btn_Armor/lbl_inven_size", &Self::lbl_inven_size);
  kind.Widget("Frame/btn_ShopEvent/lbl_text", &Self::shopEventTime);
  kind.Widget("Center/Gold/txt_Gold", &Self::lbl_Gold);
  kind.Widget("Center/Seal/txt_Seal", &Self::lbl_Seal);
  kind.Widget("MenuHideButton", &Self::menuHideButton);
  DescribeDots(kind);
  DescribeActions(kind);
}

void UI_Shortcut_MMO::OnCreate() {
  instance = *this;
  tran_restore->SetActive(false);
  Show({tran_cnrank, tran_popupstore}, true);
  if (IsKwEdition()) {
    tran_post->SetLocalPosition(tran_post->LocalPosition() + kwPostShift);
    leaveButton->SetLocalPosition(leaveButton->LocalPosition() + kwLeaveShift);
  }
  SetDefaultPosition(frame_transform->LocalPosition());
  maxPostNoticeCount = CommandNumber(mailNoticesCommand).value_or(maxPostNoticeCount);
  guildWarChecker.Set(CheckDateTimeRange::GetGuildWarDateTime, warCheckSeconds);
  guildWarOccupyChecker.Set(CheckDateTimeRange::GetGuildWarOccupyDateTime, warCheckSeconds);
  OnChange(*this, Change::Purse, [this] { SetWealthUIValue(); });
  OnChange(*this, Change::Bag, [this] { SetInvenSize(GameItem::instance->GetInvenSizePercent()); });
  OnChange(*this, Change::Guild, [this] {
    SetParticipation(GuildData::IsGuildLeader());
    SetDirty_GuildAttendance(GuildData::IsGuild() && !GuildData::IsAttended());
  });
  OnChange(*this, Change::Shop, [this] {
    ShowPopupStoreIcon();
    ShowShopEventNotice();
  });
  // Compare with the last known level: the server's message about a new level doesn't contain it, and there
  // is no such message in a stage.
  OnChange(*this, Change::Level, [this] {
    const int level = UserInfo::instance().GetLevel();
    int& received = ThisHero().Of<ToldOfGoods>().level;
    if (received == 0) received = level;
    if (received < level) OnLocalPlayerLevelUp(level);
    if (!tran_pvp_notice->Active())
      ShowPvpNotice(true); // the new level may unlock a free battle that has already begun
  });
}

// Leaves the red dots unchanged: the layout hides them, and some may have been shown before this first frame.
void UI_Shortcut_MMO::OnStart() {
  for (const auto& [path, key] : plainTitles) CommonMethod::UpdateUILabel(*frame_transform, path, Text(key));
  SetShortCutButtonLabel();
  ShowCNRankIcon();
  ShowPopupStoreIcon();
}

void UI_Shortcut_MMO::OnFrame() {
  cur_time += Time().delta;
  if (cur_time >= update_time) {
    ShowCNRankIcon();
    ShowPopupStoreIcon();
    if (!StoreData::IsInit() && UI_PopupStoreListitem::IconActive()) ReadShop();
    cur_time = 0;
  }
  ShowGuildWarNotice(guildWarChecker.CheckTimeRangePeriodically());
  ShowGuildWarOccupyNotice(guildWarOccupyChecker.CheckTimeRangePeriodically());
}

void UI_Shortcut_MMO::SetShortCutButtonLabel() {
  for (const auto& [path, key] : optionalTitles)
    SetButtonTitleLabel(FindWidget<Label>(*frame_transform, path), Text(key));
}

void UI_Shortcut_MMO::SetButtonTitleLabel(Ref<Label> label, const std::string& text) {
  const bool hasTitle = !text.empty() && text != "0";
  SetShown(label, hasTitle);
  if (!label || !hasTitle) return;
  label->style.fit = TextFit::Shrink;
  label->SetSize(titleSize);
  label->Object().SetLocalPosition(titlePlace);
  label->SetText(text);
}

void UI_Shortcut_MMO::Enable_SceneChange() {
  Object().SetActive(!SceneIs({DUNGEON}));
  CommonMethod::UpdateUILabel(*leaveButton, "txt_PvpExit", Text("IDS_Result_Btn_Exit"));
  ShowButtonsOfScene();
  const bool isSpecialMap = SubType() != E_FIELDSCENE_SUBTYPE::NONE;
  leaveButton->SetActive(isSpecialMap || SceneIs({GUILDLOBBY, GUILD_RAID}));
  ClearDotsOfLastScene();
  for (int survey = 0; survey < std::ssize(openSurveys); ++survey) SetSurvey(survey, openSurveys[survey]);
  ShowPvpNotice(true);
  ShowProductNotice(true);
  ShowGuildWarNotice(false);
  ShowGuildWarOccupyNotice(false);
  if (isSpecialMap) tran_daily_book->SetActive(false); // ShowGuildWarOccupyNotice() may have shown it
  ShowShopEventNotice();
  ShowVietnamEvent(true);
  menuHideButton->SetMenuState();
}

void UI_Shortcut_MMO::ShowButtonsOfScene() {
  const bool isPrivate = SceneIs({PRIVATELOBBY}), isGuildLobby = SceneIs({GUILDLOBBY}),
             isDungeon = SceneIs({DUNGEON});
  const bool isOrdinary = !SceneIs({PRIVATELOBBY, GUILDLOBBY, DUNGEON, GUILD_RAID});
  const bool isKw = IsKwEdition();
  Show({tran_extend, tran_armor, tran_store, tran_post}, !isPrivate && !isDungeon);
  tran_gohome->SetActive(false);
  tran_gacha->SetActive(!isPrivate && !isDungeon && !isKw);
  tran_skill->SetActive(!isDungeon);
  tran_tutorial->SetActive(isPrivate);
  GuildToolButtonActive(isGuildLobby);
  if (!isGuildLobby) tran_guildWarParticipation->SetActive(false);
  if (isKw && UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->ShowGold(isPrivate || isOrdinary);
  if (isPrivate) return;

  Show({tran_costume_store, tran_board, tran_community}, false);
  tran_event->SetActive(!isDungeon);
  ShowAchivements(isOrdinary);
  Show({tran_grade_guide, bossGuideButton}, isOrdinary && !isKw);
  if (!isOrdinary || !tran_guildwar_occupy_notice->Active())
    tran_daily_book->SetActive(isOrdinary || isGuildLobby);
  if (!isDungeon) frame_transform->SetLocalPosition(isGuildLobby ? guildlobby_transform : default_transform);
}

void UI_Shortcut_MMO::GuildToolButtonActive(bool value) {
  Show({tran_myGuild, tran_guildWar, tran_guildRaid, tran_Gold, tran_Seal}, value);
}

void UI_Shortcut_MMO::SetParticipation(bool _isEnable) {
  tran_guildWarParticipation->SetActive(_isEnable && SceneIs({GUILDLOBBY}));
}

void UI_Shortcut_MMO::SetWealthUIValue() {
  lbl_Gold->SetText(CommonMethod::GetCommaText(UserInfo::instance().GetGuildGold()));
  lbl_Seal->SetText(CommonMethod::GetCommaText(UserInfo::instance().GetGuildSeal()));
}

void UI_Shortcut_MMO::SetDefaultPosition(const Vec3& changePosition) {
  default_transform = guildlobby_transform = changePosition;
}

void UI_Shortcut_MMO::SetInvenSize(int _percent) {
  lbl_inven_size->SetText(fmt::format("{}%", _percent));
  lbl_inven_size->color = FillColor(_percent);
  spt_armor_icon->color = FillColor(_percent >= 100 ? 100 : 0);
}

void UI_Shortcut_MMO::ShowCNRankIcon() {
  const auto* first = TableManager::instance->tableDataChinaRankEvent.GetDataByIndex(0);
  const DateTime now = UI_ServerTime::ServerNow();
  tran_cnrank->SetActive(first && first->icon_start_time < now && now < first->icon_end_time);
}

// Waits for the shop's data, because the player may have bought all offers already.
void UI_Shortcut_MMO::ShowPopupStoreIcon() {
  tran_popupstore->SetActive(StoreData::IsInit() && UI_PopupStoreListitem::IconActive());
}

void UI_Shortcut_MMO::ShowPvpNotice(bool adjustVisible) {
  const bool shown = adjustVisible && UI_Pvp::IsUnlocked() &&
                     ThisAccount().Of<FreeBattleHours>().isEventTime && SceneIs({FIELD, LOBBY}) &&
                     SubType() != E_FIELDSCENE_SUBTYPE::PVP;
  tran_pvp_notice->SetActive(shown);
  SetDirty_PvpNotice(shown);
  if (shown) CommonMethod::SetSprite(tran_pvp_notice->Get<Sprite>(), "UI/Prefab/Lobby_icon_01/lobby_icon_20");
}

void UI_Shortcut_MMO::ShowProductNotice(bool adjustVisible) {
  const bool shown = adjustVisible && ThisHero().Of<ProductNotice>().level > 0 && SceneIs({FIELD, LOBBY}) &&
                     SubType() == E_FIELDSCENE_SUBTYPE::NONE;
  tran_product_notice->SetActive(shown);
  SetDirty_ProductNotice(shown);
}

void UI_Shortcut_MMO::ShowGuildWarNotice(bool visible) {
  const bool shown = visible && MayCallToWar();
  if (tran_guildwar_notice->Active() == shown) return;
  tran_guildwar_notice->SetActive(shown);
  SetDirty_GuildWarNotice(shown);
}

void UI_Shortcut_MMO::ShowGuildWarOccupyNotice(bool visible) {
  const bool shown = visible && MayCallToWar();
  if (tran_guildwar_occupy_notice->Active() == shown) return;
  tran_guildwar_occupy_notice->SetActive(shown);
  SetDirty_GuildWarOccupyNotice(shown);
  tran_daily_book->SetActive(!shown); // both buttons have the same position
}

void UI_Shortcut_MMO::ShowShopEventNotice() {
  const auto* event = RunningShopEvent();
  Show({tran_shopEvent, shopEventTime->Object()}, event && !SceneIs({PRIVATELOBBY, DUNGEON, GUILD_RAID}));
  if (!event) return;
  CommonMethod::SetSprite(FindWidget<Sprite>(*tran_shopEvent, "spt_icon"), event->buffIcon);
  shopEventTime->text = [](const TimeLeft& left) {
    return fmt::format("{} {:02}:{:02}:{:02}", Text("IDS_Time_Day", left.days), left.hours, left.minutes,
                       left.seconds);
  };
  CountDownShopEvent(*shopEventTime);
}

void UI_Shortcut_MMO::ShowVietnamEvent(bool visible) {
  tran_VnEvent->SetActive(visible && SceneIs({LOBBY, BASE, FIELD}) &&
                          CommandNumber(regionalEventCommand) == 1);
}

void UI_Shortcut_MMO::OnClickVietnamEvent() {
  const auto* command = ClientCommand(regionalEventCommand);
  if (!command) return;
  CommonMethod::CreateEventOpenEvent(Text(command->listParams[1]), Text("IDS_System_Chat_Notice_001"), 0);
}

void UI_Shortcut_MMO::ShowAchivements(bool visible) {
  const bool shown = visible && CommandNumber(achievementsCommand).value_or(1) == 1;
  tran_achievements->SetActive(shown);
  ShowAdAchivements(shown);
}

void UI_Shortcut_MMO::ShowAdAchivements(bool visible) {
  if (IsKwEdition()) tran_ad_achievements->SetActive(visible);
}

void UI_Shortcut_MMO::SetSurvey(int _index, bool st) {
  if (_index < 0 || _index >= std::ssize(openSurveys)) return;
  openSurveys[_index] = st;
  SetShown(_index == 0 ? tran_Survey_1 : tran_Survey_2, st && !IsGuildScene());
}

void UI_Shortcut_MMO::RestoreItemActiveButton(bool active) {
  tran_restore->SetActive(active);
}
