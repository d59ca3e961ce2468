// The shortcut menu's red dots, its message about new mail, and the popups about rewards and products that it
// opens when the hero reaches a new level.
#include "combat/heroes/class_names.h"
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "engine/host/store.h"
#include "engine/widgets/sprite.h"
#include "features/limited_offers/ui_popup_store.h"
#include "features/shop/go_shop.h"
#include "features/shop/product_notice.h"
#include "features/shop/ui_popup_notice_event.h"
#include "features/shop/ui_store_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/shortcuts/ui_shortcut_mmo_hide_button.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/reset_on_sign_in.h"
#include "player/social/guild_data.h"
#include "player/store_key.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/shop_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/questions.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

namespace {

using Self = UI_Shortcut_MMO;
using Notice = TableDataProductNotice;

// The delay is shared by OfferProduct and ShowLevelRewardNoticeImage, so both popups of a level-up
// start waiting for MayAdvertise at about the same time.
constexpr float mailNoticeInterval = 7.5f, levelNoticeDelay = 9; // seconds

// Takes the test as a pointer to a method, so that one search serves the notices about rewards and
// those about products. The first fitting row in the table's order wins, and null means that none
// fits.
const Notice* FindNotice(bool (Notice::*fits)(std::int32_t) const, int level) {
  for (const Notice* row : TableManager::instance->tableDataProductNotice.GetEnumerator()) {
    if ((row->*fits)(level)) return row;
  }
  return nullptr;
}

// Key under which the device stores the last notice about a level's rewards that the hero's player has
// opened.
std::string KeyOfSeenRewards() {
  return StoreKey("seenRewardNotice", KeyOwner::Hero);
}

// Uses the level of the hero at the time of the call. Callers that have waited must call it again
// instead of keeping an old row.
const Notice* RewardNoticeOfHero() {
  return FindNotice(&Notice::IsLevelUpRewardNotice, UserInfo::instance().GetLevel());
}

// Returns the hero's class as it is written in the URLs of pictures.
std::string_view ClassWord() {
  const auto& hero = UserInfo::instance().Character;
  // Without a hero the word is empty, and the gap in the URL is just removed.
  return hero ? ClassNameOf(E_CHARACTER{hero->ID}) : "";
}

// Shows the product after a while, unless the player has already opened it with the menu's button.
Routine OfferProduct(const Notice* row) {
  co_await Seconds(levelNoticeDelay);
  co_await Until(MayAdvertise);
  // The record changes if the player follows the offer, as ShowProduct empties it, or if a later
  // level brings another product. For example, if a row for level 20 waits while the record moves
  // on to 25, only the routine for 25 still matches.
  if (ThisHero().Of<ProductNotice>().level == row->noticeLevel) Self::OpenPopupNoticeEvnet(row);
}

// Hides the mail and the surveys of the last account. The server only reports those that exist, so nothing
// else would hide them.
const ResetOnSignIn noNews([] {
  // This also stops the messages about mail. The static fields are reset separately, because they
  // outlive the menu and there may be no menu at this moment.
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetDirty_Post(false);
  UI_Shortcut_MMO::toldOfMail = false;
  UI_Shortcut_MMO::openSurveys = {};
});

} // namespace

void UI_Shortcut_MMO::DescribeDots(Kind<UI_Shortcut_MMO>& kind) {
  // Each word is the part of the widget's path that differs, so "Armor" stands for
  // "Frame/btn_Armor/spt_dirty". The spelling has to match the layout, including the lower case of
  // "event" or "dailybook".
  constexpr std::pair<std::string_view, Ref<Sprite> Self::*> dots[] = {
      {"Extend", &Self::extendDirtySprite},
      {"Armor", &Self::armorDirtySprite},
      {"Store", &Self::storeDirtySprite},
      {"Post", &Self::postDirtySprite},
      {"Gacha", &Self::gachaDirtySprite},
      {"Skill", &Self::skillDirtySprite},
      {"event", &Self::dirtyEventSprite},
      {"Achievements", &Self::dirtyAchievementsSprite},
      {"ADAchievements", &Self::dirtyAdAchievementsSprite},
      {"GuildAttendance", &Self::guildAttendanceDirtySprite},
      {"GradeGuide", &Self::gradeGuideDirtySprite},
      {"dailybook", &Self::dirtyDailyBookSprite},
      {"board", &Self::dirtyBoardSprite},
      {"package", &Self::dirtyPackageSprite},
      {"Community", &Self::dirtyCommunitySprite},
      {"LevelRewardNotice", &Self::levelRewardNoticeDirtySprite},
      {"ProductNotice", &Self::productNoticeDirtySprite},
      {"PvpNotice", &Self::pvpNoticeDirtySprite},
      {"GuildWarNotice", &Self::guildWarNoticeDirtySprite},
      {"GuildWarOccupyNotice", &Self::guildWarOccupyNoticeDirtySprite},
  };
  for (const auto& [button, dot] : dots) kind.Widget(fmt::format("Frame/btn_{}/spt_dirty", button), dot);
  kind.Widget("Frame/btn_Armor/spt_up", &Self::armorUpDirtySprite);
  // These two are registered because StartRoutine, StopRoutine, CallLater and CancelCalls find
  // them by name.
  kind.Operation("NoticeRecievedPostMessage", &Self::NoticeRecievedPostMessage);
  kind.Operation("InActiveRedDotGradeGuide", &Self::InActiveRedDotGradeGuide);
}

// Keeps the keys of the dots that are on, each once, and gives the button that hides the menu a
// dot while there are any. If "post" and "adachivement" are on and "post" goes out, one key is
// left and the button keeps its dot.
void UI_Shortcut_MMO::SetRedDotCount(std::string_view objName, bool isVisible) {
  if (!isVisible) {
    std::erase(ListShowRedDot, objName);
  } else if (std::ranges::count(ListShowRedDot, objName) == 0) {
    ListShowRedDot.emplace_back(objName);
  }
  menuHideButton->SetRedDot(!ListShowRedDot.empty());
}

// Changes the list and the sprite together, so that they can't disagree. Each dot needs a key of
// its own, or switching off one would remove the other from the list.
void UI_Shortcut_MMO::SetDot(std::string_view key, Ref<Sprite> dot, bool on) {
  SetRedDotCount(key, on);
  SetShown(dot, on);
}

void UI_Shortcut_MMO::ClearDotsOfLastScene() {
  // The dot for mail is left out. SetDirty_Post(false) would also reset toldOfMail, and the
  // message would appear again in the next scene.
  for (const auto set : {&Self::SetDirty_DailyBook, &Self::SetDirty_Board, &Self::SetDirty_Event,
                         &Self::SetDirty_Achivements, &Self::SetDirty_Package, &Self::SetDirty_Community,
                         &Self::SetDirty_Store, &Self::SetDirty_GradeGuide})
    (this->*set)(false);
  // This dot isn't simply cleared, since its state follows from the guild's data: it is on for a
  // member who hasn't attended yet.
  SetDirty_GuildAttendance(GuildData::IsGuild() && !GuildData::IsAttended());
}

void UI_Shortcut_MMO::SetDirty_ADAchivements(bool on) {
  if (IsKwEdition()) SetDot("adachivement", dirtyAdAchievementsSprite, on);
}

void UI_Shortcut_MMO::SetRedDotGradeGuide() {
  // The guide only marks bosses with hours of their own. Without any, the dot would lead to nothing.
  const auto hasHours = [](const auto* row) { return std::ranges::max(row->boss_open_time) > 0; };
  // A row counts if at least one of its times is above 0, so {0, 20} counts and {0, 0} doesn't.
  if (std::ranges::none_of(TableManager::instance->tableDataGradeGuide.GetDatas(), hasHours)) return;
  SetDirty_GradeGuide(true);
  // A timer from an earlier call would otherwise put out the new dot too soon.
  CancelCalls("InActiveRedDotGradeGuide");
  // The table has minutes and the timer takes seconds, so 5 becomes 300. Without the variable no
  // timer starts, and the dot stays until something else clears it.
  if (const auto minutes = FindSystemVariable(VariableId::bossNoticeMinutes))
    CallLater("InActiveRedDotGradeGuide", *minutes * 60.0);
}

bool UI_Shortcut_MMO::GetUp_Equipment() const {
  return armorUpDirtySprite->Object().Active();
}

void UI_Shortcut_MMO::SetDirty_Post(bool on) {
  // True if the menu of an earlier scene has already shown the message.
  const bool isOldNews = toldOfMail && !postDirtySprite->Object().Active();
  // isOldNews has to be read before this line, because SetDot changes the sprite that it looks at.
  SetDot("post", postDirtySprite, on);
  // Ends a series that is still running, so that two never send messages side by side.
  StopRoutine("NoticeRecievedPostMessage");
  // Stays true while there is mail. It only becomes true if the menu is visible, since a hidden
  // menu shows no message and the player hasn't been told yet.
  toldOfMail = on && (toldOfMail || Object().Shown());
  // For example, the first report in a visible menu starts the messages. In the next scene the dot
  // is off but toldOfMail is true, so a report only lights the dot. Another report in that scene
  // finds the dot on, counts as new mail and starts the messages again.
  if (!on || isOldNews || !Object().Shown()) return;
  postNoticeCount = 0;
  StartRoutine("NoticeRecievedPostMessage");
}

// Shows the remaining messages about new mail, because hiding the menu has stopped the routine.
void UI_Shortcut_MMO::OnEnable() {
  // A count above 0 means that the series has begun, and one below the maximum that it isn't
  // finished. If the dot has gone out, there is no mail left to tell of.
  if (postNoticeCount > 0 && postNoticeCount < maxPostNoticeCount && postDirtySprite->Object().Active())
    StartRoutine("NoticeRecievedPostMessage");
}

Routine UI_Shortcut_MMO::NoticeRecievedPostMessage() {
  // The count is a member and not a local variable, so a routine that OnEnable starts again goes
  // on where the last one stopped.
  while (postNoticeCount < maxPostNoticeCount) {
    co_await Until([] { return !IsWindowOpen(); });
    // This line also does the counting, as the argument raises postNoticeCount after its value is
    // logged. Without it the loop would never end.
    LogMgr::Log(LogEnum::Default, "!! Count : {}", postNoticeCount++);
    CommonMethod::CreateEventOpenNotice(Text("IDS_Notice_Mail_Redpoint"));
    co_await Seconds(mailNoticeInterval);
  }
}

void UI_Shortcut_MMO::ShowLevelRewardNoticeIcon(int level) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // The icon is meant for the lobby and for fields without a subtype. Anywhere else row stays
  // null, which hides the icon and its dot below.
  const bool isPlainField = scene == E_SceneType::FIELD && GlobalUtil::GetApplicationLoaded_SubSceneType(
                                                               {}, true) == E_FIELDSCENE_SUBTYPE::NONE;
  const Notice* row = scene == E_SceneType::LOBBY || isPlainField
                          ? FindNotice(&Notice::IsLevelUpRewardNotice, level)
                          : nullptr;
  if (row) CommonMethod::SetSprite(levelRewardNoticeObject->Get<Sprite>(), row->noticeIcon);
  levelRewardNoticeObject->SetActive(row != nullptr);
  // The dot stays on until OnClickLevelRewardNotice stores the ID of this row. With 3 stored and a
  // row with ID 4, the dot is on.
  SetDirty_LevelRewardNotice(row && row->reference_id != Store().GetInt(KeyOfSeenRewards()));
}

// Handles every level since the last call, because the hero may gain several levels at once.
void UI_Shortcut_MMO::OnLocalPlayerLevelUp(int nextLevel) {
  // This is a reference into the hero's record, so the exchange below updates the record itself.
  int& received = ThisHero().Of<ToldOfGoods>().level;
  // The maximum keeps the record from falling if a lower level is reported.
  const int former = std::exchange(received, std::max(received, nextLevel));
  // Runs the routines below. The menu's own routines would stop if a window hid the menu.
  const auto waiting = NoticeManager::instance;
  const Notice* product = nullptr; // product for the highest of the new levels; null if there is none
  // With a record of 10 and a new level of 13, this handles 11, 12 and 13. If no level was
  // recorded, or the new one isn't higher, it only handles nextLevel, so a hero met for the first
  // time doesn't get the offers of all former levels.
  for (int level = former > 0 && former < nextLevel ? former + 1 : nextLevel; level <= nextLevel; ++level) {
    for (const auto* row : TableManager::instance->tableDataProductNotice.GetDatas())
      if (row->IsLevelUpProductNotice(level)) product = row;
    if (waiting) waiting->StartRoutine(ShowLevelRewardNoticeImage(level));
    UI_PopupStore::OfferFrom(level);
  }
  // Replaces the whole record, so isSeen of the former product isn't carried over. OfferProduct
  // compares this level with its row after the delay.
  if (product) ThisHero().Of<ProductNotice>() = {product->noticeLevel};
  ShowProductNotice(true);
  ShowLevelRewardNoticeIcon(nextLevel);
  if (product && waiting) waiting->StartRoutine(OfferProduct(product));
}

Routine UI_Shortcut_MMO::ShowLevelRewardNoticeImage(int level) {
  co_await Seconds(levelNoticeDelay);
  const auto rows = TableManager::instance->tableDataProductNotice.GetEnumerator();
  // Only a level at which some notice starts opens the popup. The icon doesn't depend on this,
  // because ShowLevelRewardNoticeIcon makes its own search.
  if (std::ranges::count(rows, level, &Notice::noticeStartLevel) == 0) co_return;
  co_await Until(MayAdvertise);
  // Check again, because the player may have changed heroes.
  if (RewardNoticeOfHero()) OpenPopupNoticeEvnet(nullptr);
}

void UI_Shortcut_MMO::ShowLevelRewardNoticeImage(const TableDataProductNotice& row) {
  constexpr std::string_view gap = "[n]";
  std::string address = row.itemIcon;
  // Fills all gaps with the word for the hero's class: with "abc", "[n]/[n].png" becomes
  // "abc/abc.png". The search goes on from the start of the inserted word, so the word must not
  // contain the gap itself, or the loop wouldn't end.
  for (auto at = address.find(gap); at != std::string::npos; at = address.find(gap, at))
    address.replace(at, gap.size(), ClassWord());
  CommonMethod::CreateEventOpenEvent(address, Text(row.itemName), 0);
}

void UI_Shortcut_MMO::OnClickLevelRewardNotice() {
  const Notice* row = RewardNoticeOfHero();
  if (!row) return;
  // ShowLevelRewardNoticeIcon compares with this value, so the dot stays off at later levels that
  // lead to the same row.
  Store().SetInt(KeyOfSeenRewards(), row->reference_id);
  SetDirty_LevelRewardNotice(false);
  ShowLevelRewardNoticeImage(*row);
}

void UI_Shortcut_MMO::OnClickPopupNoticeEvent() {
  if (const Notice* row = RewardNoticeOfHero()) OpenPopupNoticeEvnet(row);
}

void UI_Shortcut_MMO::OpenPopupNoticeEvnet(const TableDataProductNotice* row) {
  UI_PopupNoticeEvent::Open(row);
}

void UI_Shortcut_MMO::OnClickProductNotice() {
  // Searches with the recorded level and not the hero's present one, so the button still finds the
  // product after the hero has gained more levels.
  const Notice* row = FindNotice(&Notice::IsLevelUpProductNotice, ThisHero().Of<ProductNotice>().level);
  if (!row) return;
  ThisHero().Of<ProductNotice>().isSeen = true;
  SetDirty_ProductNotice(false);
  const std::string title = Text("IDS_System_Chat_Notice_001"), content = Text(row->noticeDesc);
  const std::string shop = Text("IDS_Store_menu_02"), close = Text("IDS_System_Button_Close");
  // A row with itemOn 0 has no item to show and gets the plain popup. In both popups, agreeing
  // calls ShowProduct.
  if (row->itemOn == 0)
    return CommonMethod::CreateEventOpenTitlePopup_TwoBtn(
        {.title = title, .text = content, .yes = shop, .no = close, .onYes = ShowProduct});
  CommonMethod::CreateEventOpenTitlePopup_TwoBtnWithItem({.title = title,
                                                          .text = content,
                                                          .yes = shop,
                                                          .no = close,
                                                          .onYes = ShowProduct,
                                                          .itemName = Text(row->itemName),
                                                          .itemDesc = Text(row->itemDesc),
                                                          .itemImage = row->itemIcon});
}

void UI_Shortcut_MMO::ShowProduct() {
  // If the shop doesn't open, the record is kept and the product stays on offer.
  if (!UI_StoreManager::Open()) return;
  // Empties the record but keeps a copy, as the level is needed for the search below. The empty
  // record also makes a waiting OfferProduct give up.
  const ProductNotice followed = std::exchange(ThisHero().Of<ProductNotice>(), {});
  // Has to follow the exchange, so that the button is refreshed from the emptied record. This
  // method is static and runs from a popup, and the menu may be gone by then.
  if (instance) instance->ShowProductNotice(true);
  if (const Notice* row = FindNotice(&Notice::IsLevelUpProductNotice, followed.level))
    CommonMethod::showshopcategory = row->moveShopCategory; // opens when the shop has loaded
}
