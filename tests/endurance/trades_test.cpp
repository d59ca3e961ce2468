// A player buys, pays, sells, stores, mails, crafts, trades, claims, donates, draws and opens boxes, while
// answers are late, damaged or missing. Nothing may be lost or doubled, and no failure may go unreported.
// TRADE_SEED is the first seed, TRADE_SEEDS the number of seeds, and TRADE_MINUTES the game time for each.
// Odd seeds play in KW.
#include <random>
#include <regex>

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/settings/game_option.h"
#include "core/settings/game_setting.h"
#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "features/events/event_data.h"
#include "features/missions/claims.h"
#include "features/shop/purchases.h"
#include "gear/bag/item_sale.h"
#include "gear/items/use_item.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "player/items/game_item.h"
#include "player/items/stored_items.h"
#include "player/social/guild_data.h"
#include "practice/guilds/guilds.h"
#include "practice/market/market.h"
#include "practice/world/debug_commands.h"
#include "practice/world/mail.h"
#include "protocol/content/quests.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/items/account_storage.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "protocol/shop/auction.h"
#include "protocol/social/mail.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_tab.h"
#include "ui/popups/social_popups.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum practice::Fault::Kind;

constexpr double frame = 0.1;
constexpr std::uint8_t ofEvent = 9;

// Each round mails the player new goods, performs a few random deeds through Do, and waits in
// Settles until no request is open and the client shows what the server has. The practice server
// runs in the same process, so the tests read its bag, purse and market directly and use them as
// the truth against which the client is measured. All choices come from the one generator
// "chance", so an additional draw anywhere changes everything that follows for a given seed.
class Trades : public TownGame, public testing::WithParamInterface<int> {
 protected:
  // The request must be the one that the method sends. Do uses it to name the fault and to count
  // what was asked, and Settles waits for it, so a wrong pair would spoil both checks.
  struct Deed {
    WorldMap_CM_Protocol request;
    void (Trades::*act)();
  };
  static const std::vector<Deed> deeds;

  Trades() {
    // Has to be set here, before SetUp starts the game.
    server.world.botCount = 2; // the bots receive mail
    if (GetParam() % 2 == 1) PlayInKw();
  }

  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    SeedRandom(static_cast<std::uint32_t>(GetParam()));
    // The call to Player() also fills the field "player", which FoundGuild needs on the next line.
    Player().Leader().bag.size = 10'000;
    practice::FoundGuild(server.world, "Traders", player);
    bool isRead = false;
    // Both have to be there before the first deed: BuyFor picks from the wares of the shop, and
    // Difference dereferences the guild.
    ReadShop([&isRead] { isRead = true; });
    ASSERT_TRUE(InTime([&isRead] { return isRead && GuildData::IsGuild(); }));
  }

  practice::Player& Player() {
    // Looked up once and then kept, so the server's data stays within reach while the client is
    // disconnected.
    if (!player) player = Client().player;
    return *player;
  }
  practice::Bag& ServersBag() { return Player().Leader().bag; }
  // The choices must not be empty, because the remainder of a division by zero is undefined. The
  // result refers into them, so a caller that passes a temporary has to copy the element in the
  // same statement.
  const auto& OneOf(const auto& choices) {
    return *std::next(std::begin(choices), chance() % std::size(choices));
  }

  void BuyOrDraw() { BuyFor(false); }
  void Pay() { BuyFor(true); }
  void SellPiece() {
    // The id comes from the server's bag but the item from the client's. Nothing is asked if the
    // client doesn't hold it, as with the id 0 that stands for a worn piece.
    if (const SharedItem piece = Held(Piece())) AskToSell(*piece, 1);
  }
  void SellFromStack() {
    if (const SharedItem stack = Held(OneOf(ServersBag().stacks).first)) AskToSell(*stack, 1);
  }
  void TakeApart() {
    Request_Inven_Equip_Disassemble request(CM_INVEN_EQUIP_DISASSEMBLE);
    request.listEquips = {Piece()};
    AskOnce(request, NoCallbacks());
  }
  void StorePiece() {
    Request_Awarehouse_Equip_Keep request(CM_AWAREHOUSE_EQUIP_KEEP);
    // Only the latest id is remembered, and it is replaced even if Piece returns 0. Pieces stored
    // earlier stay in the storage.
    request.nItemDBIdx = stored = Piece();
    AskOnce(request, NoCallbacks());
  }
  void TakeOutPiece() {
    if (!StoredItems::instance->GetStorageItem(static_cast<std::int64_t>(stored))) return;
    Request_Awarehouse_Equip_Take request(CM_AWAREHOUSE_EQUIP_TAKE);
    request.nItemDBIdx = stored;
    AskOnce(request, NoCallbacks());
  }
  void StoreGold() {
    Request_Awarehouse_Gold_Keep request(CM_AWAREHOUSE_GOLD_KEEP);
    request.nKeepGld = 700;
    AskOnce(request, NoCallbacks());
  }
  void TakeOutGold() {
    Request_Awarehouse_Gold_Take request(CM_AWAREHOUSE_GOLD_TAKE);
    // Less than StoreGold puts in: one deposit and one withdrawal leave 200 of the 700, so a
    // second withdrawal asks for more than remains of that deposit.
    request.nTakeGold = 500;
    AskOnce(request, NoCallbacks());
  }
  void SendCrystals() {
    Request_Post_Send_Msg request(CM_POST_SEND_MSG);
    request.send_msg = {OneOf(server.realm.bots)->nickname, "For you", 10};
    AskOnce(request, NoCallbacks());
  }
  void ClaimMail() {
    Request_Post_Receive request(CM_POST_RECEIVE);
    request.post_box_type = static_cast<std::uint8_t>(practice::PostBox::Rewards);
    AskOnce(request, NoCallbacks());
  }
  void Enchant() {
    constexpr std::uint32_t scroll = 53001001;
    // The new scrolls only reach the bag when a later deed claims the mail, so this request still
    // names a scroll that the bag lacks.
    if (ServersBag().Count(scroll) == 0)
      practice::MailItems(server.world, Player(), ofEvent, {practice::ItemAmount(scroll, 50)});
    Request_Inven_Equip_Enchant request(CM_INVEN_EQUIP_ENCHANT);
    request.info = {Piece(), {scroll}};
    AskOnce(request, NoCallbacks());
  }
  void Feed() {
    Request_Inven_Equip_LevelUp request(CM_INVEN_EQUIP_LEVELUP);
    request.itemDBIndex = Piece();
    // The two draws are independent, so a piece may be offered as material for itself, and either
    // id may be 0. Such requests are sent all the same.
    request.resourceItems = {Piece()};
    AskOnce(request, NoCallbacks());
  }
  void Transcend() {
    Request_Inven_Item_Transcend request(CM_INVEN_ITEM_TRANSCEND);
    request.nType = static_cast<std::uint8_t>(1 + chance() % 2);
    request.nItemDBIndex = Piece();
    request.nMaterialItemDBIndex = Piece();
    AskOnce(request, NoCallbacks());
  }
  void PutInGem() {
    Request_Inven_Equip_Jewel_Mount request(CM_INVEN_EQUIP_JEWEL_MOUNT);
    // Takes any stack, whether it is a gem or not. Sockets are counted from 1, as IsSame shows.
    request.info = {Piece(), 1, OneOf(ServersBag().stacks).first};
    AskOnce(request, NoCallbacks());
  }
  void TakeOutGem() {
    Request_Inven_Equip_Jewel_UnMount request(CM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN);
    request.info = {Piece(), 1};
    AskOnce(request, NoCallbacks());
  }
  void ChangeOptions() {
    AskOnce(Request_Inven_Equip_Option_Change(CM_INVEN_EQUIP_OPTION_CHANGE, Piece(), {0, 1}), NoCallbacks());
  }
  void CombineStacks() {
    Request_Inven_Count_UpgradeItem_AutoCombine request(CM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE);
    request.info.item_id = OneOf(ServersBag().stacks).first;
    AskOnce(request, NoCallbacks());
  }
  void OpenItemBox() {
    Request_ItemBox_Open request(CM_ITEMBOX_OPEN);
    request.itemID = OneOf(ServersBag().stacks).first;
    AskOnce(request, NoCallbacks());
  }
  void Use() { UseItem(static_cast<std::int32_t>(OneOf(ServersBag().stacks).first)); }
  void BuyAtMarket() {
    // Without a suitable offer nothing is sent, and Do then doesn't count the deed as asked.
    const practice::Offer* offer = Offer([this](const practice::Offer& other) {
      return other.IsOnSale() && other.password == 0 && other.seller != player;
    });
    if (!offer) return;
    Request_AuctionBuy request(CM_AUCTION_BUY);
    request.sinfo = {offer->id, 0};
    AskOnce(request, NoCallbacks());
  }
  void OfferAtMarket() {
    const SharedItem piece = Held(Piece());
    if (!piece) return;
    Request_AuctionRegister request(CM_AUCTION_REGISTER);
    request.sinfo.nItemDBIndex = static_cast<std::uint64_t>(piece->GetUniqueID());
    request.sinfo.nItemQty = 1;
    // The price is at least 1, even for an item whose least price is 0.
    request.sinfo.nUserSellPrice =
        static_cast<std::uint32_t>(std::max<std::int64_t>(practice::LeastPrice(piece->GetTableID()), 1));
    AskOnce(request, NoCallbacks());
  }
  void TakeProceeds() {
    const practice::Offer* offer = Offer([this](const practice::Offer& other) {
      // Only the player's own offers that have found a buyer and haven't been paid out yet.
      return other.seller == player && other.buyer && !other.isSettled;
    });
    if (!offer) return;
    Request_AuctionSettleup request(CM_AUCTION_SETTLEUP);
    request.sinfo.nAuctionIdx = offer->id;
    AskOnce(request, NoCallbacks());
  }
  void ClaimMissions() {
    using enum QUEST_TAB;
    Request_Daily_Quest_All_Complete request(CM_DAILY_QUEST_ALL_COMPLETE);
    request.m_nDailyQuestType = static_cast<std::uint8_t>(OneOf(std::array{DAILY, WEEKLY, MONTHLY}));
    Claim(request);
  }
  void ClaimAchievements() { Claim(Request_Achievement_All_Complete(CM_ACHIEVEMENT_ALL_COMPLETE)); }
  void ClaimGoalOfEvent() {
    const EventInfo* event = OneOf(EventData::instance().Listed(eEventTab::TAB_EVENT));
    const auto goals = EventData::instance().MissionsOf(*event);
    // An event without goals is skipped, since OneOf can't choose from nothing.
    if (!goals.empty()) ClaimEvent(event->eventID, 0, OneOf(goals).missionID);
  }
  // Fills the boxes again, as killed monsters do.
  void OpenBoxes() {
    // While a request is open the boxes stay as they are. Otherwise it could meet other boxes on
    // the server than those it was sent for.
    if (IsAsked(CM_INVEN_GACHA_BOX_OPEN)) return;
    Player().Leader().boxes = {101, 102};
    AskOnce(Request_OpenGacha(false), NoCallbacks());
  }
  void Donate() {
    Request_Guild_Donation request(CM_GUILD_DONTATION);
    request.nDonationType = static_cast<std::uint32_t>(WealthType::Gold);
    request.nDonationQty = 1000;
    AskOnce(request, NoCallbacks());
  }

  // Sends mails that contain one of a special currency each. Its amount shows how many mails have been
  // claimed.
  void Post() {
    using practice::ItemAmount;
    practice::MailItems(server.world, Player(), ofEvent,
                        {ItemAmount(WealthType::MinePoint, 1), ItemAmount(WealthType::Gold, 100),
                         ItemAmount(54001001, 5), ItemAmount(11015001)});
    // Has to rise by one for each mail with a MinePoint, because the test finally expects exactly
    // this many more of them.
    ++posted;
    for (const std::string_view done : {"missions-done", "slimes-hunted", "events-done"})
      practice::RunDebugCommand(server.world, done);
  }

  // Performs the action, and lets the server answer it wrongly from time to time.
  void Do(const Deed& deed) {
    diary += fmt::format("\n  {:.0f} s: {}", RealTime(), NameOf(deed.request));
    if (chance() % 2) {
      std::string message = NameOf(deed.request);
      // "late" is listed twice and so comes up in two of seven cases, the others in one each.
      const auto kind = OneOf(std::array{late, late, cut, dropped, silent, missing, denied});
      // Turns the name of the request into that of its answer: CM_SHOP_BUY becomes SM_SHOP_BUY,
      // and LOBBY_CM_ITEM_USE becomes LOBBY_SM_ITEM_USE. A denial keeps the name of the request.
      // The name must contain "CM_", or replace throws.
      if (kind != denied) message.replace(message.find("CM_"), 1, "S");
      diary += fmt::format(", {}", NameOf(kind));
      server.world.Misbehave({kind, message, static_cast<double>(chance() % 60)});
    }
    // Has to be read before the deed. The count below rises by 1 only if the request was not open
    // before and is open afterwards. It stays the same if an earlier one is still waiting or if
    // the deed found nothing to do.
    const bool isFree = !IsAsked(deed.request);
    (this->*deed.act)();
    asked[deed.request] += isFree && IsAsked(deed.request);
    // Waits 0 to 29 frames, at most 2.9 seconds, which is often too short for a late answer. The
    // next deed then starts while this one is still open.
    for (auto frames = chance() % 30; frames > 0; --frames) {
      Frame(1, frame);
      NoteLosses();
    }
  }

  // Waits as a patient player does, and reconnects when the client asks him to.
  bool Settles() {
    const auto isOver = [this] {
      if (const TapTarget again("UI_PopupExit/Frame/Left"); again.problem.empty())
        Tap("UI_PopupExit/Frame/Left");
      NoteLosses();
      // The shop's list is no deed and is therefore checked separately. Someone must be playing on
      // the server, as equal data alone could also be seen while the client is disconnected. The
      // comparison comes after these cheaper checks and is skipped as long as one of them fails.
      return std::ranges::none_of(deeds, IsAsked, &Deed::request) && !IsAsked(CM_SHOP_ALLINFOS) &&
             !std::ranges::empty(server.world.Playing()) && Difference().empty() && untold.empty();
    };
    return Within(200, isOver, frame);
  }

  // Ignores storing, which the player can see himself, and payments, which the store settles.
  void NoteLosses() {
    // Matches "Simulated fault: SM_SHOP_BUY is cut" but not "Simulated fault:
    // SM_AWAREHOUSE_GOLD_KEEP is cut". Late answers and denials don't match, because nothing is
    // lost with them.
    static const std::regex loss(
        "Simulated fault: SM_(?!AWAREHOUSE|SHOP_INAPP).* is (cut|dropped|silent|missing)");
    // Continues where the last call stopped, so each line of the log is judged once. This relies
    // on the log only growing.
    for (; noted < log.size(); ++noted) {
      if (std::regex_search(log[noted], loss)) untold += "\n  " + log[noted];
    }
    // One message accounts for all losses noted so far. It may vanish again, which is why this is
    // called after every frame of a pause and at every check in Settles.
    if (TextAt("UI_Tooltip") == Text("IDS_Request_Unanswered") || Reads(Text("IDS_Shop_Unanswered")))
      untold.clear();
  }
  static bool Reads(const std::string& text) {
    return std::ranges::any_of(FindAllInScene<Label>(), [&text](const Ref<Label>& label) {
      return label->Object().Shown() && label->Text() == text;
    });
  }

  void SellLargeStacks() {
    // Goes through a copy, because each sale changes the server's stacks while Settles runs. Held
    // finds the item because the client has just been compared with the server.
    for (const auto& [id, stack] : std::map(ServersBag().stacks)) {
      if (stack.item_qty < practice::Bag::largestStack / 2) continue;
      AskToSell(*Held(id), stack.item_qty);
      // A failure here leaves only this function, not the test that called it.
      ASSERT_TRUE(Settles()) << Difference();
    }
  }
  static std::string Letters() {
    CommonMethod::CreateEventOpenMail();
    // The list needs some frames to appear before its count can be read. The text comes from the
    // client's own window, such as "0/200" for an empty mailbox.
    Frame(10, frame);
    const std::string count = TextAt("PanelMailBox/Frame/MessageCountValue");
    PostCommonEvent(CommonEvent::CloseMail);
    Frame(2, frame);
    return count;
  }

  // Returns the differences between what the client shows and what the server has.
  std::string Difference() {
    using enum WealthType;
    const practice::Hero& hero = Player().Leader();
    for (const auto kind : {Gold, Crystal, Cash, Mileage, PKGold, GuildPoint, guild_Contribution}) {
      const std::int64_t shown = UserInfo::instance().GetGoods(kind);
      // Compares by value even if one side is signed and the other is not, so a negative amount
      // never equals a huge unsigned one.
      if (std::cmp_not_equal(shown, hero.purse.Amount(kind)))
        return fmt::format("{}: {}, not {}", NameOf(kind), shown, hero.purse.Amount(kind));
    }
    // The player must be in a guild. The reference outlives the pointer returned by lock(), so it
    // depends on the guild having another owner.
    const practice::Guild& guild = *Player().guild.lock();
    if (std::cmp_not_equal(UserInfo::instance().GetGuildGold(), guild.gold))
      return fmt::format("guild's gold: {}, not {}", UserInfo::instance().GetGuildGold(), guild.gold);
    for (const auto& [id, piece] : hero.bag.pieces) {
      const SharedItem shown = Held(id);
      if (!shown || !IsSame(*shown->equip_item, piece))
        return fmt::format("piece {} of {}: {}", id, piece.itemID, shown ? "not as it is" : "missing");
    }
    for (const auto& [id, book] : hero.bag.books) {
      if (!Held(id)) return fmt::format("book {} is missing", id);
    }
    for (const auto& [id, stack] : hero.bag.stacks) {
      const int shown = GameItem::instance->GetItemAmount_UniqueID(id);
      if (shown != stack.item_qty) return fmt::format("item {}: {}, not {}", id, shown, stack.item_qty);
    }
    // So far everything the server has was found in the client. Equal counts now show that the
    // client has nothing beyond that: with 3 entries on the server and one sold item still shown,
    // this reports "4 entries, not 3".
    const int entries = GameItem::instance->GetInventoryAllItemCount();
    return std::cmp_equal(entries, hero.bag.Entries())
               ? ""
               : fmt::format("{} entries, not {}", entries, hero.bag.Entries());
  }

  std::mt19937 chance{static_cast<std::uint32_t>(GetParam())};
  std::shared_ptr<practice::Player> player;
  // How often a deed has opened each request; the server may not receive it more often than that.
  std::map<WorldMap_CM_Protocol, int> asked;
  std::string diary; // everything since the last successful check
  int posted = 0;
  std::size_t noted = 0; // number of lines that have been read from the log
  std::string untold; // lost answers of which the player hasn't been notified yet
  std::uint64_t stored = 0; // the item that was stored last

 private:
  static bool IsSame(const BaseEquipItem& shown, const CSPACKET_EQUIPITEMINFO& piece) {
    // The client lists only the gems that are there, each with its socket in Extra, while the
    // server's list has a place for each socket. A gem in socket 2 thus gives {0, id, 0, 0}. An
    // Extra outside 1 to 4 makes at() throw.
    std::array<std::int32_t, 4> gems{};
    for (const VInfoInt& gem : shown.Jewels) gems.at(static_cast<std::size_t>(gem.Extra - 1)) = gem.ID;
    // Options are counted from 0, unlike sockets. Only their ids are compared, not their values.
    std::array<std::int32_t, 7> options{};
    for (const RStatV& option : shown.RandomAbility)
      options.at(static_cast<std::size_t>(option.Extra)) = option.ID;
    constexpr auto isEqual = [](auto left, auto right) { return std::cmp_equal(left, right); };
    return isEqual(shown.ItemID, piece.itemID) && isEqual(shown.ItemLevel, piece.level) &&
           isEqual(shown.enchant_level, piece.enchant_level) &&
           isEqual(shown.QualityGrade, piece.quality_grade) &&
           std::ranges::equal(gems, piece.list_jewel, isEqual) &&
           std::ranges::equal(options, piece.list_random_option, isEqual, {},
                              &CSPACKET_RANDOMOPTION::statusID);
  }
  void BuyFor(bool realMoney) {
    std::vector<StoreData::Goods> wares;
    for (const auto& [category, goods] : StoreData::dic_store_item)
      std::ranges::copy_if(goods, std::back_inserter(wares), [realMoney](const StoreData::Goods& ware) {
        return (ware->GetCostType() == StoreData::CostType::Cash) == realMoney;
      });
    const StoreData::Goods goods = OneOf(wares);
    // A ware that names a product but no amount is bought with an amount of 3; for the others 0 is
    // passed.
    Buy(goods, goods->product_id != 0 && goods->product_amount == 0 ? 3 : 0);
  }
  static SharedItem Held(std::uint64_t id) {
    return GameItem::instance->GetInventoryItem(static_cast<std::int64_t>(id));
  }
  // Returns the id of an equipment item, often of one of the first, because these have sockets and different
  // options. Returns 0 if the hero wears it.
  std::uint64_t Piece() {
    const auto& pieces = ServersBag().pieces;
    // Three of four draws choose among the first 60 pieces, the fourth among all. With 200 pieces
    // the index is thus mostly below 60 and sometimes up to 199; with 40 pieces both cases are the
    // same.
    const std::size_t choices = chance() % 4 ? std::min<std::size_t>(pieces.size(), 60) : pieces.size();
    if (choices == 0) return 0;
    const auto& [id, piece] = *std::next(pieces.begin(), static_cast<std::ptrdiff_t>(chance() % choices));
    // Doesn't draw again for a worn piece, so callers have to expect 0.
    return piece.equipSet == 0 ? id : 0;
  }
  const practice::Offer* Offer(const auto& isMeant) {
    const auto& offers = practice::MarketOf(server.world, Player()).offers;
    // Finds the first match, so the same offer is chosen as long as it fits. The projection
    // returns a copy for the test only; the returned pointer leads into the market itself and
    // should be used at once.
    const auto found = std::ranges::find_if(offers, isMeant, [](const auto& entry) { return entry.second; });
    return found == offers.end() ? nullptr : &found->second;
  }
};

// Settles waits for every request listed here, and the test compares how often each was received.
const std::vector<Trades::Deed> Trades::deeds{
    {CM_SHOP_BUY, &Trades::BuyOrDraw},
    {CM_INVEN_EQUIP_SELLITEM, &Trades::SellPiece},
    {CM_INVEN_COUNT_SELLITEM, &Trades::SellFromStack},
    {CM_INVEN_EQUIP_DISASSEMBLE, &Trades::TakeApart},
    {CM_AWAREHOUSE_EQUIP_KEEP, &Trades::StorePiece},
    {CM_AWAREHOUSE_EQUIP_TAKE, &Trades::TakeOutPiece},
    {CM_AWAREHOUSE_GOLD_KEEP, &Trades::StoreGold},
    {CM_AWAREHOUSE_GOLD_TAKE, &Trades::TakeOutGold},
    {CM_POST_SEND_MSG, &Trades::SendCrystals},
    {CM_POST_RECEIVE, &Trades::ClaimMail},
    {CM_INVEN_EQUIP_ENCHANT, &Trades::Enchant},
    {CM_INVEN_EQUIP_LEVELUP, &Trades::Feed},
    {CM_INVEN_ITEM_TRANSCEND, &Trades::Transcend},
    {CM_INVEN_EQUIP_JEWEL_MOUNT, &Trades::PutInGem},
    {CM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN, &Trades::TakeOutGem},
    {CM_INVEN_EQUIP_OPTION_CHANGE, &Trades::ChangeOptions},
    {CM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE, &Trades::CombineStacks},
    {CM_ITEMBOX_OPEN, &Trades::OpenItemBox},
    {LOBBY_CM_ITEM_USE, &Trades::Use},
    {CM_AUCTION_BUY, &Trades::BuyAtMarket},
    {CM_AUCTION_REGISTER, &Trades::OfferAtMarket},
    {CM_AUCTION_SETTLEUP, &Trades::TakeProceeds},
    {CM_GUILD_DONTATION, &Trades::Donate},
    {CM_SHOP_INAPP_RESERVE, &Trades::Pay},
    {CM_DAILY_QUEST_ALL_COMPLETE, &Trades::ClaimMissions},
    {CM_ACHIEVEMENT_ALL_COMPLETE, &Trades::ClaimAchievements},
    {CM_EVENT_COMPLETE, &Trades::ClaimGoalOfEvent},
    {CM_INVEN_GACHA_BOX_OPEN, &Trades::OpenBoxes},
};

TEST_P(Trades, LoseAndDoubleNothing) {
  // Difference leaves this currency out, so only the comparison at the end of the test covers it.
  const std::uint64_t points = Player().Leader().purse.Amount(WealthType::MinePoint);
  const double end = RealTime() + Setting("TRADE_MINUTES", 1) * 60;
  while (RealTime() < end) {
    diary.clear();
    Post();
    // Starts at 0 to 3 and so performs four deeds down to one.
    for (auto i = chance() % 4; i < 4; ++i) Do(OneOf(deeds));
    ASSERT_TRUE(Settles()) << Difference() << ", after" << diary << "\nnot told:" << untold;
  }
  // Has to come before the mailbox is emptied, because the claims and sales below bypass Do and
  // aren't counted in "asked". Fewer receipts than requests are accepted, but more would mean that
  // one was sent twice.
  for (const Deed& deed : deeds)
    EXPECT_LE(server.world.TimesReceived(deed.request), asked[deed.request]) << NameOf(deed.request);

  // Items for which there was no room are still in the mailbox.
  for (int claims = 0; claims < 20 && Letters() != "0/200"; ++claims) {
    // Full stacks can keep mailed items out of the bag, so they are sold before each attempt.
    SellLargeStacks();
    ClaimMail();
    ASSERT_TRUE(Settles()) << Difference();
  }
  // The loop also ends after 20 attempts, so an empty mailbox still has to be confirmed.
  EXPECT_EQ(Letters(), "0/200");
  // After three rounds exactly 3 must have been added: 2 would mean that a mail was lost, 4 that
  // one was paid out twice.
  EXPECT_EQ(Player().Leader().purse.Amount(WealthType::MinePoint), points + posted);
}

const int firstSeed = Setting("TRADE_SEED", 0);
// The end of the range is excluded: by default the seeds are 0 and 1, one for each variant of the
// game.
INSTANTIATE_TEST_SUITE_P(Seeds, Trades, testing::Range(firstSeed, firstSeed + Setting("TRADE_SEEDS", 2)));

} // namespace
