/*
 * Fills the bar at the top of a lobby from the player's account and the tables. OnStart draws
 * everything once through Enable; later, a change of the purse redraws the currencies. The type of
 * the loaded scene is looked up in one list of lobbies, and the entry found there decides both
 * which plays are counted and which help page opens. The counter starts as a number of plays and
 * is then replaced by tickets or a price if an entry is no longer free.
 */
#include "stage/top_menu/ui_top_menu.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/scene/kind.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "hud/hud_widgets.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/shortcuts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_TopMenu);

namespace {

struct Content {
  E_SceneType lobby;
  SingleDungeonType type;
  HelperType help;
};

// A lobby that is not listed here has no counter, and its help button does nothing unless the
// scene is the guild war.
constexpr Content contents[]{
    {E_SceneType::ADEVENTURE, SingleDungeonType::STORY, HelperType::SINGLE_DUNGEON},
    {E_SceneType::SEALSTONE, SingleDungeonType::SEALSTONE, HelperType::SEALEDMEMORY_DUNGEON},
    {E_SceneType::PERFORM, SingleDungeonType::DAYDUNGEON, HelperType::DAY_DUNGEON},
    {E_SceneType::INFERNO, SingleDungeonType::TRIALTOWER, HelperType::TOWER_DUNGEON},
    {E_SceneType::MUTU, SingleDungeonType::HEROCOMBAT, HelperType::PVE_DUNGEON}};

// Returns null outside the listed lobbies. Otherwise the pointer leads into the constant list
// above, so it stays valid.
const Content* ContentOfScene() {
  const auto found =
      std::ranges::find(contents, GlobalUtil::GetApplicationLoaded_SceneType(), &Content::lobby);
  return found != std::end(contents) ? found : nullptr;
}

} // namespace

// Each layout lists the parts that it has, because any part may be missing.
void UI_TopMenu::Describe(Kind<UI_TopMenu>& kind) {
  kind.Member("group_helper", &UI_TopMenu::group_helper);
  kind.Member("lbPageName", &UI_TopMenu::lbPageName);
  kind.Member("lbGold", &UI_TopMenu::lbGold);
  kind.Member("lbCash", &UI_TopMenu::lbCash);
  kind.Member("lbCrystal", &UI_TopMenu::lbCrystal);
  kind.Member("sprite_char_icon", &UI_TopMenu::sprite_char_icon);
  kind.Member("object_energe", &UI_TopMenu::object_energe);
  kind.Member("object_sealstone", &UI_TopMenu::object_sealstone);
  kind.Member("label_sealstone", &UI_TopMenu::label_sealstone);
  kind.Member("object_gamecount", &UI_TopMenu::object_gamecount);
  kind.Member("CountObj", &UI_TopMenu::CountObj);
  kind.Member("TicketImg", &UI_TopMenu::TicketImg);
  kind.Member("GameCountlb", &UI_TopMenu::GameCountlb);
  kind.Member("lbEnterCount", &UI_TopMenu::lbEnterCount);
  kind.Member("ChargeObj", &UI_TopMenu::ChargeObj);
  kind.Member("ChargeValuelb", &UI_TopMenu::ChargeValuelb);
  kind.Member("icon_Charge", &UI_TopMenu::icon_Charge);
  kind.Operation("ExitScene", &UI_TopMenu::ExitScene);
  kind.Operation("OnClickGotoLobby", &UI_TopMenu::OnClickGotoLobby);
  kind.Operation("OnClick_TopMenu_Gold", &UI_TopMenu::OnClick_TopMenu_Gold); // no layout calls this
  kind.Operation("OnClick_TopMenu_GreenRuby", &UI_TopMenu::OnClick_TopMenu_GreenRuby); // no layout calls this
  kind.Operation("OnClick_TopMenu_Helper", &UI_TopMenu::OnClick_TopMenu_Helper);
}

void UI_TopMenu::OnCreate() {
  if (instance) {
    LogMgr::Log(LogEnum::Default, "UI_TopMenu->Awake()->if(instacne != null)");
    // Returns before the bar registers itself or listens for changes, so a second bar leaves the
    // first one in place.
    return Object().Destroy();
  }
  LogMgr::Log(LogEnum::Default, "UI_TopMenu->Awake()->if(instacne == null)");
  instance = *this;
  SetShown(object_energe, false);
  SetShown(object_sealstone, false);
  if (group_helper) CommonMethod::SetShowHelperButton(group_helper);
  OnChange(*this, Change::Purse, [this] { UpdateGoods(); });
}

void UI_TopMenu::OnStart() {
  Enable();
  SetText(lbEnterCount, Text("IDS_SingleIndun_Enter"));
}

void UI_TopMenu::OnDestroy() {
  LogMgr::Log(LogEnum::Default, "UI_TopMenu->OnDestroy()");
  // A second bar that OnCreate has turned away must not unregister the first one.
  if (instance.Get() == this) instance = {};
}

void UI_TopMenu::Enable() {
  UpdateGoods();
  SetCharIcon();
  InitTopInfo();
}

void UI_TopMenu::UpdateGoods() {
  const UserInfo& user = UserInfo::instance();
  // Without an account there are no amounts to read, so the labels keep their text.
  if (!user.HasAccount()) return;
  SetText(lbGold, CommonMethod::GetCommaText(user.GetGold()));
  SetText(lbCash, CommonMethod::GetCommaText(user.GetCash()));
  SetText(lbCrystal, CommonMethod::GetCommaText(user.GetCrystal()));
}

void UI_TopMenu::SetCharIcon() {
  UserInfo& user = UserInfo::instance();
  if (!sprite_char_icon || !user.HasAccount()) return;
  if (const auto* row = TableManager::instance->tableResources.GetData(user.Account().LeaderCharater))
    CommonMethod::SetSprite(sprite_char_icon, row->spriteName);
}

bool UI_TopMenu::IsContentLobby() {
  return ContentOfScene() != nullptr;
}

void UI_TopMenu::InitTopInfo() {
  if (const Content* content = ContentOfScene()) return GameCountSetting(content->type);
  SetShown(object_gamecount, false);
}

// The counter needs more than a listed lobby: the loaded scene must also have a row in the table
// of single dungeons. Otherwise the whole group is hidden.
void UI_TopMenu::GameCountSetting(SingleDungeonType type) {
  const auto* scene = GlobalUtil::GetApplicationLoaded_SceneInfo();
  const bool counts = scene && TableManager::instance->tableDataSingleDungeon.GetData(scene->reference_id);
  SetShown(object_gamecount, counts);
  if (!counts) return;
  // Go back to the look of free plays first, because an earlier call may have left a ticket icon
  // or a price on the bar.
  SetShown(CountObj, true);
  SetShown(ChargeObj, false);
  if (TicketImg) TicketImg->Object().SetActive(false);
  // This number stays if the mode has no payment rules or the next entry is free.
  SetText(GameCountlb, std::to_string(UserInfo::instance().GetDungeonPlayCount(type)));
  const auto* rules = EntryPayment::RulesOf(type);
  if (!rules) return;
  const EntryPayment payment(*rules, EntryPayment::OfferCash2);
  // With type Ticket and 5 tickets, the label changes from the number of plays to 5 and the
  // ticket's icon appears. With any other type that isn't free and a price of 30, the count gives
  // way to the price group, which shows 30.
  if (payment.type == EnterTicketType::Free) return;
  if (payment.type == EnterTicketType::Ticket)
    return SetTicketInfo(CommonMethod::GetItemId_SingleTicket(type), payment.tickets);
  SetCashInfo(WealthType{payment.Currency()}, payment.Price());
}

void UI_TopMenu::SetTicketInfo(std::int32_t itemId, int value) {
  // Without a place for the icon the number isn't changed either, or tickets would look like
  // plays.
  if (!TicketImg) return;
  TicketImg->Object().SetActive(true);
  CommonMethod::SetSprite(TicketImg,
                          GameItem::GetIconSpritePath(GameItem::GetItemType_ProductType(itemId), itemId));
  SetText(GameCountlb, std::to_string(value));
}

void UI_TopMenu::SetCashInfo(WealthType type, int value) {
  const auto* currency = TableManager::instance->tableDataWealth.GetData(static_cast<std::int32_t>(type));
  if (currency && icon_Charge) CommonMethod::SetSprite(icon_Charge, currency->IconImage);
  // A currency without a table row shows 0 and keeps the previous icon.
  SetText(ChargeValuelb, std::to_string(currency ? value : 0));
  SetShown(CountObj, false);
  SetShown(ChargeObj, true);
}

void UI_TopMenu::SetPageName(std::string_view pageNameId) {
  SetText(lbPageName, Text(pageNameId));
}

// Does nothing unless the layout has both parts. The amount is read only here; UpdateGoods doesn't
// refresh it, so call this again after it changes.
void UI_TopMenu::ChangeEnergeToSealStone() {
  if (!object_energe || !object_sealstone) return;
  object_energe->SetActive(false);
  object_sealstone->SetActive(true);
  SetText(label_sealstone, std::to_string(UserInfo::instance().GetCurrentCharacterStatus().MFragment));
}

// A window or page can take over the back button by setting backMenu. The lobby is then not left
// from here.
void UI_TopMenu::ExitScene() {
  if (backMenu) return backMenu();
  OnClickGotoLobby();
}

void UI_TopMenu::OnClickGotoLobby() {
  if (ActiveScene() != SceneName::GUILD_WAR) return CommonMethod::LeaveSinglePlay();
  // The guild war can be entered from different lobbies, so the way back is the recorded one.
  const std::string lobby = UserInfo::instance().beforeLobbyName;
  // Drop messages until the guild's lobby takes over the connection.
  if (GlobalUtil::GetApplicationLoaded_SceneType(lobby) == E_SceneType::GUILDLOBBY &&
      WorldMap_PacketManager::instance)
    WorldMap_PacketManager::instance->PacketProcessLock(true);
  CommonMethod::LoadLevel(lobby, false);
}

void UI_TopMenu::OnClick_TopMenu_Gold() {
  OpenShopAt(goldCategory);
}

void UI_TopMenu::OnClick_TopMenu_GreenRuby() {
  OpenShopAt(crystalCategory);
}

void UI_TopMenu::OnClick_TopMenu_Helper() {
  // The guild war is not in the list of lobbies, so it has to be tested separately.
  if (ActiveScene() == SceneName::GUILD_WAR) return CommonMethod::CallHelper(HelperType::GUILDWAR);
  if (const Content* content = ContentOfScene()) CommonMethod::CallHelper(content->help);
}
