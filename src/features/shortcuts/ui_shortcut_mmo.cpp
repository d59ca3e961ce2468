/*
 * Decides which buttons, titles and notices of the menu are visible for the loaded scene, the
 * edition, the guild and the server's time. Describe ties the layout's widgets to fields, OnCreate
 * saves the frame's position and subscribes to changes of the player's data, and OnStart fills the
 * titles. After a scene change Enable_SceneChange works out the visibility again, and OnFrame then
 * follows whatever depends on the time. What the player has already seen is kept in records of the
 * account or the hero, from which the notices choose their red dots. Hooks let other code reach
 * the menu through `instance`, and they do nothing while there is none.
 */
#include "features/shortcuts/ui_shortcut_mmo.h"

#include "core/global_util.h"
#include "core/helpers/ui_server_time.h"
#include "core/helpers/widgets_by_path.h"
#include "core/settings/edition.h"
#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/castles/siege_times.h"
#include "features/free_battle/free_battle_hours.h"
#include "features/free_battle/ui_pvp.h"
#include "features/limited_offers/ui_popup_store_listitem.h"
#include "features/shop/product_notice.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "features/shop/store_data.h"
#include "features/shortcuts/seen_war_notices.h"
#include "features/shortcuts/ui_shortcut_mmo_hide_button.h"
#include "net/world_map_packet_manager.h"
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

// Keys for CommandNumber and ClientCommand. Without a number from the command, the mail limit
// keeps its default, the achievements count as on, and the regional event counts as off.
constexpr std::int32_t mailNoticesCommand = 9, regionalEventCommand = 50, achievementsCommand = 74;
constexpr int secondsBetweenSiegeChecks = 2;
// Added to the layout's positions, so they may be applied only once per object: a post button at x
// = 100 would go to 295, and a second time to 490.
constexpr Vec3 kwPostShift{195, 0, 0}, kwLeaveShift{-50, 130, 0};
constexpr Vec3 titlePlace{-28, 20, 0};
constexpr Vec2 titleSize{60, 16};

// `path` starts at the menu's frame, and `key` is looked up with Text.
struct Title {
  std::string_view path, key;
};

// OnStart sets these without a check for empty text, and they keep the size and place that the
// layout gives them.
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

// Any value but NONE makes Enable_SceneChange treat the map as special, with a button to leave it.
E_FIELDSCENE_SUBTYPE SubType() {
  return GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
}

bool IsGuildScene() {
  return SceneIs({GUILDLOBBY, GUILD, GUILD_RAID});
}

// Guards both war notices and the request for siege times, so a player without a guild neither
// sees the notices nor causes the request.
bool MayCallToWar() {
  return GuildData::IsGuild() && SceneIs({FIELD, LOBBY}) && SubType() == E_FIELDSCENE_SUBTYPE::NONE;
}

void Show(std::initializer_list<Ref<SceneObject>> buttons, bool shown) {
  for (const auto& button : buttons) SetShown(button, shown);
}

// Each band includes its lower bound: 49 is green, 50 yellow, 75 red. Values below 25 or above 100
// give the default Color, which SetInvenSize uses on purpose by passing 0.
Color FillColor(int percent) {
  if (percent < 25 || percent > 100) return {};
  if (percent < 50) return {0, 1, 0, 1};
  return percent < 75 ? Color{1, 1, 0, 1} : Color{1, 0, 0, 1};
}

// The hooks outlive any single menu, so they look up `instance` at each call instead of holding on
// to one.
const DefineHook scene(AdaptShortcuts, [] {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->Enable_SceneChange();
});

const DefineHook lostItems(ShowLostItemsButton, [](bool shown) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->RestoreItemActiveButton(shown);
});

// Passing true only permits a notice. Each method still checks its own conditions, so this call
// can also hide buttons.
const DefineHook offers(RefreshOfferButtons, [] {
  const auto menu = UI_Shortcut_MMO::instance;
  if (!menu) return;
  menu->ShowPopupStoreIcon();
  menu->ShowProductNotice(true);
  menu->ShowPvpNotice(true);
});

const DefineHook shopDot(MarkShopButton, [](bool on) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetDirty_Store(on);
});

const DefineHook boxesDot(MarkBoxesButton, [](bool on) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetDirty_Gagha(on);
});

} // namespace

void UI_Shortcut_MMO::Describe(Kind<UI_Shortcut_MMO>& kind) {
  // The pointers to members let one loop register all fields of type Ref<SceneObject>. Labels,
  // sprites and the countdown have other types and are therefore registered one by one below.
  constexpr std::pair<const char*, Ref<SceneObject> Self::*> objects[] = {
      {"Frame", &Self::frameTransform},
      {"Frame/btn_Extend", &Self::extendObject},
      {"Frame/btn_Armor", &Self::armorObject},
      {"Frame/btn_Store", &Self::storeObject},
      {"Frame/btn_GoHome", &Self::goHomeObject},
      {"Frame/btn_Post", &Self::postObject},
      {"Frame/btn_Gacha", &Self::gachaObject},
      {"Frame/btn_Skill", &Self::skillObject},
      {"Frame/btn_Tutorial", &Self::tutorialObject},
      {"Frame/btn_CostumeStore", &Self::costumeStoreObject},
      {"Frame/btn_GradeGuide", &Self::gradeGuideObject},
      {"Frame/btn_BossGuide", &Self::bossGuideButton},
      {"Frame/btn_dailybook", &Self::dailyBookObject},
      {"Frame/btn_board", &Self::boardObject},
      {"Frame/btn_event", &Self::eventObject},
      {"Frame/btn_Achievements", &Self::achievementsObject},
      {"Frame/btn_ADAchievements", &Self::adAchievementsObject},
      {"Frame/btn_Community", &Self::communityObject},
      {"Frame/btn_Survey1", &Self::survey1Object},
      {"Frame/btn_Survey2", &Self::survey2Object},
      {"Frame/btn_RestoreItem", &Self::restoreObject},
      {"Frame/btn_CNRank", &Self::rankObject},
      {"Frame/btn_PopupStore", &Self::popupStoreObject},
      {"Frame/btn_LevelRewardNotice", &Self::levelRewardNoticeObject},
      {"Frame/btn_ProductNotice", &Self::productNoticeObject},
      {"Frame/btn_PvpNotice", &Self::pvpNoticeObject},
      {"Frame/btn_GuildWarNotice", &Self::guildWarNoticeObject},
      {"Frame/btn_GuildWarOccupyNotice", &Self::guildWarOccupyNoticeObject},
      {"Frame/btn_ShopEvent", &Self::shopEventObject},
      {"Frame/btn_VnEvent", &Self::vnEventObject},
      {"Frame/btn_SpecialMapLeave", &Self::leaveButton},
      {"Frame/btn_MyGuild", &Self::myGuildObject},
      {"Frame/btn_GuildAttendance", &Self::guildAttendanceObject},
      {"Frame/btn_GuildWar", &Self::guildWarObject},
      {"Frame/btn_GuildWar_Participation", &Self::guildWarParticipationObject},
      {"Frame/btn_GuildRaid", &Self::guildRaidObject},
      {"Center/Gold", &Self::goldObject},
      {"Center/Seal", &Self::sealObject},
  };
  for (const auto& [path, object] : objects) kind.Widget(path, object);
  kind.Widget("Frame/btn_Armor/spt_icon", &Self::armorIconSprite);
  kind.Widget("Frame/btn_Armor/lbl_inven_size", &Self::invenSizeLabel);
  kind.Widget("Frame/btn_ShopEvent/lbl_text", &Self::shopEventTime);
  kind.Widget("Center/Gold/txt_Gold", &Self::goldLabel);
  kind.Widget("Center/Seal/txt_Seal", &Self::sealLabel);
  kind.Widget("MenuHideButton", &Self::menuHideButton);
  DescribeDots(kind);
  DescribeActions(kind);
}

void UI_Shortcut_MMO::OnCreate() {
  instance = *this;
  restoreObject->SetActive(false);
  // Provisional: OnStart decides both again from the event's times and the shop's data.
  Show({rankObject, popupStoreObject}, true);
  if (IsKwEdition()) {
    postObject->SetLocalPosition(postObject->LocalPosition() + kwPostShift);
    leaveButton->SetLocalPosition(leaveButton->LocalPosition() + kwLeaveShift);
  }
  // Must happen before ShowButtonsOfScene writes the saved position back to the frame, which would
  // otherwise move to the fields' initial zeros.
  SetDefaultPosition(frameTransform->LocalPosition());
  maxPostNoticeCount = CommandNumber(mailNoticesCommand).value_or(maxPostNoticeCount);
  // Passes SiegeTimes itself, not its result, so the checker isn't tied to the times known at this
  // moment.
  siegeChecker.Set(SiegeTimes, secondsBetweenSiegeChecks);
  OnChange(*this, Change::Purse, [this] { SetWealthUIValue(); });
  OnChange(*this, Change::Bag, [this] { SetInvenSize(GameItem::instance->GetInvenSizePercent()); });
  // Participation is for the guild's leader, while the attendance dot is for any member who hasn't
  // attended yet. Without a guild the dot goes off.
  OnChange(*this, Change::Guild, [this] {
    SetParticipation(GuildData::IsGuildLeader());
    SetDirty_GuildAttendance(GuildData::IsGuild() && !GuildData::IsAttended());
  });
  // The icon of the limited offers needs the shop's data, so a change there can show it without
  // waiting for the next slow update in OnFrame.
  OnChange(*this, Change::Shop, [this] {
    ShowPopupStoreIcon();
    ShowShopEventNotice();
  });
  // Compare with the last known level: the server's message about a new level doesn't contain it, and there
  // is no such message in a stage.
  OnChange(*this, Change::Level, [this] {
    // `received` refers to the hero's record, where 0 means that no level is known yet. A first
    // level of 30 is stored silently, because 30 < 30 is false. A later 31 is greater than the
    // stored 30 and is announced.
    const int level = UserInfo::instance().GetLevel();
    int& received = ThisHero().Of<ToldOfGoods>().level;
    if (received == 0) received = level;
    if (received < level) OnLocalPlayerLevelUp(level);
    ShowPvpNotice(true); // the new level may unlock a free battle that has already begun
  });
}

// Leaves the red dots unchanged: the layout hides them, and some may have been shown before this first frame.
void UI_Shortcut_MMO::OnStart() {
  for (const auto& [path, key] : plainTitles) CommonMethod::UpdateUILabel(*frameTransform, path, Text(key));
  SetShortCutButtonLabel();
  ShowCNRankIcon();
  ShowPopupStoreIcon();
}

void UI_Shortcut_MMO::OnFrame() {
  currentTime += Time().delta;
  // The time starts at 0, so the first slow update comes after update_time seconds, and OnStart
  // covers the wait. Resetting to 0 drops the surplus: 10.3 becomes 0, not 0.3.
  if (currentTime >= update_time) {
    ShowCNRankIcon();
    ShowPopupStoreIcon();
    // The private lobby has no connection. A server that the hero leaves no longer answers.
    const auto connection = WorldMap_PacketManager::instance;
    const bool isOnline = connection && !connection->sendCheckout;
    // Tried again at each slow update until the data has arrived, but only while there are offers
    // that could use it.
    if (isOnline && !StoreData::IsInit() && UI_PopupStoreListitem::IconActive()) ReadShop();
    if (isOnline && MayCallToWar()) UpdateSiegeTimes();
    currentTime = 0;
  }
  const bool isAtWar = GuildData::GetGuildWarState() == GuildWarState::BATTLE,
             isSiegeOn = siegeChecker.CheckTimeRangePeriodically();
  // Binds by reference, so that Follow and See change the account's record and not a copy.
  auto& [ofWar, ofSiege] = ThisAccount().Of<SeenWarNotices>();
  ofWar.Follow(isAtWar, UI_ServerTime::ServerNow(), std::chrono::days(1));
  // Sieges end at a full half an hour, which the client only knows to the second.
  ofSiege.Follow(isSiegeOn, SiegeTimes().end + std::chrono::minutes(5), std::chrono::minutes(10));
  // A visit to the guild's lobby counts as having seen the war, so the notice has no red dot when
  // the hero returns to the field. This must come before the calls below, which read IsSeen when a
  // notice appears.
  if (SceneIs({GUILDLOBBY})) ofWar.See();
  ShowGuildWarNotice(isAtWar);
  ShowGuildWarOccupyNotice(isSiegeOn);
}

void UI_Shortcut_MMO::SetShortCutButtonLabel() {
  for (const auto& [path, key] : optionalTitles)
    SetButtonTitleLabel(FindWidget<Label>(*frameTransform, path), Text(key));
}

void UI_Shortcut_MMO::SetButtonTitleLabel(Ref<Label> label, const std::string& text) {
  const bool hasTitle = !text.empty() && text != "0";
  SetShown(label, hasTitle);
  if (!label || !hasTitle) return;
  // The box has a fixed size, so a long translation shrinks to fit instead of running into the
  // neighbouring buttons.
  label->style.fit = TextFit::Shrink;
  label->SetSize(titleSize);
  label->Object().SetLocalPosition(titlePlace);
  label->SetText(text);
}

void UI_Shortcut_MMO::Enable_SceneChange() {
  Object().SetActive(!SceneIs({DUNGEON}));
  CommonMethod::UpdateUILabel(*leaveButton, "txt_PvpExit", Text("IDS_Result_Btn_Exit"));
  // Sets the basis for the scene. The steps below override parts of it, so it has to come first.
  ShowButtonsOfScene();
  const bool isSpecialMap = SubType() != E_FIELDSCENE_SUBTYPE::NONE;
  leaveButton->SetActive(isSpecialMap || SceneIs({GUILDLOBBY, GUILD_RAID}));
  // Comes before the notices, because they switch on their own dots again.
  ClearDotsOfLastScene();
  // Stores the same values again. The point is to work out the visibility anew, since guild scenes
  // hide the surveys.
  for (int survey = 0; survey < std::ssize(openSurveys); ++survey) SetSurvey(survey, openSurveys[survey]);
  ShowPvpNotice(true);
  ShowProductNotice(true);
  // Both war notices are hidden first, because their methods return early if nothing changes. The
  // next OnFrame then shows them afresh and sets their dots again, which would otherwise stay
  // cleared.
  ShowGuildWarNotice(false);
  ShowGuildWarOccupyNotice(false);
  // Must follow the call above: hiding the siege notice can bring the daily book back in a field
  // or lobby.
  if (isSpecialMap) dailyBookObject->SetActive(false);
  ShowShopEventNotice();
  ShowVietnamEvent(true);
  menuHideButton->SetMenuState();
}

void UI_Shortcut_MMO::ShowButtonsOfScene() {
  const bool isPrivate = SceneIs({PRIVATELOBBY}), isGuildLobby = SceneIs({GUILDLOBBY}),
             isDungeon = SceneIs({DUNGEON});
  // Everything outside these four scenes is ordinary, so a new scene type gets the full set of
  // buttons unless it is added here.
  const bool isOrdinary = !SceneIs({PRIVATELOBBY, GUILDLOBBY, DUNGEON, GUILD_RAID});
  const bool isKw = IsKwEdition();
  Show({extendObject, armorObject, storeObject, postObject}, !isPrivate && !isDungeon);
  goHomeObject->SetActive(false);
  gachaObject->SetActive(!isPrivate && !isDungeon && !isKw);
  skillObject->SetActive(!isDungeon);
  tutorialObject->SetActive(isPrivate);
  GuildToolButtonActive(isGuildLobby);
  guildAttendanceObject->SetActive(isGuildLobby);
  // Only hides the button. Showing it is left to SetParticipation, which is told whether the
  // player leads the guild.
  if (!isGuildLobby) guildWarParticipationObject->SetActive(false);
  // Has to stay above the return, because the private lobby shows the gold too.
  if (isKw && UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->ShowGold(isPrivate || isOrdinary);
  // In the private lobby the buttons below and the frame's position stay as they were.
  if (isPrivate) return;

  Show({costumeStoreObject, boardObject, communityObject}, false);
  eventObject->SetActive(!isDungeon);
  ShowAchivements(isOrdinary);
  Show({gradeGuideObject, bossGuideButton}, isOrdinary && !isKw);
  dailyBookObject->SetActive(isOrdinary || isGuildLobby);
  if (!isDungeon) frameTransform->SetLocalPosition(isGuildLobby ? guildLobbyTransform : defaultTransform);
}

void UI_Shortcut_MMO::GuildToolButtonActive(bool value) {
  Show({myGuildObject, guildWarObject, guildRaidObject, goldObject, sealObject}, value);
}

void UI_Shortcut_MMO::SetParticipation(bool isEnable) {
  guildWarParticipationObject->SetActive(isEnable && SceneIs({GUILDLOBBY}));
}

// This is the guild's wealth, not the player's own. It is updated even while the labels are
// hidden, so GuildToolButtonActive can show them without filling them.
void UI_Shortcut_MMO::SetWealthUIValue() {
  goldLabel->SetText(CommonMethod::GetCommaText(UserInfo::instance().GetGuildGold()));
  sealLabel->SetText(CommonMethod::GetCommaText(UserInfo::instance().GetGuildSeal()));
}

void UI_Shortcut_MMO::SetDefaultPosition(const Vec3& changePosition) {
  // Both positions are equal after this call, so the frame stays in the same place in the guild's
  // lobby.
  defaultTransform = guildLobbyTransform = changePosition;
}

void UI_Shortcut_MMO::SetInvenSize(int percent) {
  invenSizeLabel->SetText(fmt::format("{}%", percent));
  invenSizeLabel->color = FillColor(percent);
  // The icon changes only when the bag is full: at 99 the label is red and the icon has the
  // default Color, at 100 both are red.
  armorIconSprite->color = FillColor(percent >= 100 ? 100 : 0);
}

void UI_Shortcut_MMO::ShowCNRankIcon() {
  // Only the first row counts, and without one the button is hidden. Both bounds are exclusive and
  // are compared with the server's time, not the device's.
  const auto* first = TableManager::instance->tableDataChinaRankEvent.GetDataByIndex(0);
  const DateTime now = UI_ServerTime::ServerNow();
  rankObject->SetActive(first && first->icon_start_time < now && now < first->icon_end_time);
}

// Waits for the shop's data, because the player may have bought all offers already.
void UI_Shortcut_MMO::ShowPopupStoreIcon() {
  popupStoreObject->SetActive(StoreData::IsInit() && UI_PopupStoreListitem::IconActive());
}

void UI_Shortcut_MMO::ShowPvpNotice(bool adjustVisible) {
  // Only the PVP map itself hides this button, whereas the product notice is hidden on every
  // special map.
  const bool shown = adjustVisible && ThisAccount().Of<FreeBattleHours>().isEventTime &&
                     SceneIs({FIELD, LOBBY}) && SubType() != E_FIELDSCENE_SUBTYPE::PVP;
  pvpNoticeObject->SetActive(shown);
  // A hero who hasn't unlocked the battle sees the button without a dot.
  SetDirty_PvpNotice(shown && UI_Pvp::IsUnlocked() && !ThisAccount().Of<FreeBattleHours>().window.IsSeen());
  if (shown) CommonMethod::SetSprite(pvpNoticeObject->Get<Sprite>(), "UI/Prefab/Lobby_icon_01/lobby_icon_20");
}

void UI_Shortcut_MMO::ShowProductNotice(bool adjustVisible) {
  // Level 0 means that there is no product to announce. The record belongs to the hero, so another
  // hero of the account has his own notice.
  const bool shown = adjustVisible && ThisHero().Of<ProductNotice>().level > 0 && SceneIs({FIELD, LOBBY}) &&
                     SubType() == E_FIELDSCENE_SUBTYPE::NONE;
  productNoticeObject->SetActive(shown);
  SetDirty_ProductNotice(shown && !ThisHero().Of<ProductNotice>().isSeen);
}

void UI_Shortcut_MMO::ShowGuildWarNotice(bool visible) {
  const bool shown = visible && MayCallToWar();
  // OnFrame calls this every frame, so an unchanged state ends here. The dot is thus chosen once,
  // when the notice appears or disappears.
  if (guildWarNoticeObject->Active() == shown) return;
  guildWarNoticeObject->SetActive(shown);
  SetDirty_GuildWarNotice(shown && !ThisAccount().Of<SeenWarNotices>().ofWar.IsSeen());
}

void UI_Shortcut_MMO::ShowGuildWarOccupyNotice(bool visible) {
  const bool shown = visible && MayCallToWar();
  if (guildWarOccupyNoticeObject->Active() == shown) return;
  guildWarOccupyNoticeObject->SetActive(shown);
  // The siege notice and the daily book replace each other. In other scenes ShowButtonsOfScene
  // decides about the book, so it isn't touched here.
  if (SceneIs({FIELD, LOBBY})) dailyBookObject->SetActive(!shown);
  SetDirty_GuildWarOccupyNotice(shown && !ThisAccount().Of<SeenWarNotices>().ofSiege.IsSeen());
}

void UI_Shortcut_MMO::ShowShopEventNotice() {
  const auto* event = RunningShopEvent();
  // Without a running event this hides the button and its timer, and the return below keeps the
  // null pointer from being read.
  Show({shopEventObject, shopEventTime->Object()}, event && !SceneIs({PRIVATELOBBY, DUNGEON, GUILD_RAID}));
  if (!event) return;
  CommonMethod::SetSprite(FindWidget<Sprite>(*shopEventObject, "spt_icon"), event->buffIcon);
  // Set before the countdown starts, so that its texts have this form: 2 days, 3 hours, 4 minutes
  // and 5 seconds give the text for 2 days followed by 03:04:05.
  shopEventTime->text = [](const TimeLeft& left) {
    return fmt::format("{} {:02}:{:02}:{:02}", Text("IDS_Time_Day", left.days), left.hours, left.minutes,
                       left.seconds);
  };
  CountDownShopEvent(*shopEventTime);
}

void UI_Shortcut_MMO::ShowVietnamEvent(bool visible) {
  // A missing number never equals 1, so the event stays hidden until the command switches it on.
  vnEventObject->SetActive(visible && SceneIs({LOBBY, BASE, FIELD}) &&
                           CommandNumber(regionalEventCommand) == 1);
}

void UI_Shortcut_MMO::OnClickVietnamEvent() {
  const auto* command = ClientCommand(regionalEventCommand);
  // The command is looked up again at the click, and without it nothing opens.
  if (!command) return;
  CommonMethod::CreateEventOpenEvent(Text(command->listParams[1]), Text("IDS_System_Chat_Notice_001"), 0);
}

void UI_Shortcut_MMO::ShowAchivements(bool visible) {
  // Unlike the regional event, achievements are shown unless the command gives a number other than
  // 1.
  const bool shown = visible && CommandNumber(achievementsCommand).value_or(1) == 1;
  achievementsObject->SetActive(shown);
  ShowAdAchivements(shown);
}

void UI_Shortcut_MMO::ShowAdAchivements(bool visible) {
  // Other editions leave this button in whatever state it already has.
  if (IsKwEdition()) adAchievementsObject->SetActive(visible);
}

void UI_Shortcut_MMO::SetSurvey(int index, bool st) {
  if (index < 0 || index >= std::ssize(openSurveys)) return;
  // Stored even if a guild scene keeps the button hidden, so that Enable_SceneChange can show it
  // in a later scene.
  openSurveys[index] = st;
  SetShown(index == 0 ? survey1Object : survey2Object, st && !IsGuildScene());
}

void UI_Shortcut_MMO::RestoreItemActiveButton(bool active) {
  restoreObject->SetActive(active);
}
