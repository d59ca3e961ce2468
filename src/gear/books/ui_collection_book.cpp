/*
 * Draws the monster book and drives its requests. DataSetting lists the areas and their parts;
 * currSelectArea and currSubSelectArea mark the choice, and Group turns them into the id sent to
 * the server. MonsterDataLoad asks for that part's pages, MonsterDataLoadSuccess stores them in
 * collectionBooks, and ShowMonsters draws the rows and the gift from there. Using souls, levelling
 * up and the run that registers everything share the callbacks of GoesOn, while
 * ChangeCollectionBooklistItemInfo applies a changed page. Callbacks that may come after the
 * window has closed go through the static `instance` and test it first.
 */
#include "gear/books/ui_collection_book.h"

#include "core/settings/edition.h"
#include "core/sound/sound_manager.h"
#include "engine/base/color.h"
#include "engine/base/text_parts.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/use_item.h"
#include "net/when_reconnected.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/kw_rewards.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"
#include "ui/lists/unfolding.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CollectionBook);

using enum WorldMap_CM_Protocol;

namespace {

constexpr int pagesAMonster = 100; // difference between the ids of two monsters' first pages

const PageOf<UI_CollectionBook> monsterBookPage(Page::MonsterBook,
                                                {.path = "Prefabs/OutGame/OutGameEtc/UI_CollectionBook",
                                                 .disablesChat = true},
                                                UI_CollectionBook::Open);

const TableDataJournalStat* RowOfPage(std::uint32_t id) {
  return TableManager::instance->tableDataJournalStat.GetData(static_cast<std::int32_t>(id));
}

bool HasDot(const TableDataBaseMap* subArea) {
  return UI_CollectionBook::HoldsPage(subArea->reference_id);
}

// A page counts towards the gift from level 2 on; level 1 is the start.
bool HasRisen(const CollectionBookInfo& page) {
  return page.TbInfo->journal_lv > 1;
}

// The table writes "0" for no weakness, which must not be looked up as a text key.
std::string Weakness(const std::string& key) {
  return key == "0" ? "" : Text(key);
}

} // namespace

void UI_CollectionBook::Describe(Kind<UI_CollectionBook>& kind) {
  using Self = UI_CollectionBook;
  kind.Widget("Areas/ScrollView/Table", &Self::areaTable);
  kind.Widget("Areas/TicketCount", &Self::ticketCountLabel);
  kind.Widget("Areas/AllRegist", &Self::registerAllButton);
  kind.Widget("Monsters/ScrollView", &Self::monsterScrollView);
  kind.Widget("Monsters/ScrollView/Grid", &Self::monsterGrid);
  kind.Widget("Gift", &Self::mainGiftObject);
  kind.Widget("Gift/Icon", &Self::mainGiftInfoSprite);
  kind.Widget("Gift/Value", &Self::mainGiftInfoValueLabel);
  kind.Widget("Gift/Info", &Self::mainGiftInfoLabel);
  kind.Widget("Gift/Progress", &Self::mainGiftProgressBar);
  kind.Widget("Gift/Progress/Value", &Self::mainGiftProgressValueLabel);
  kind.Widget("Gift/Take", &Self::mainGiftButton);
  kind.Widget("Popup", &Self::popupObject);
  kind.Widget("Popup/Frame/LabelTitle", &Self::popupMainTitle);
  kind.Widget("Popup/Frame/LevelBefore", &Self::levelBefore);
  kind.Widget("Popup/Frame/StatBefor", &Self::statBefore);
  kind.Widget("Popup/Frame/LevelAfter", &Self::levelAfter);
  kind.Widget("Popup/Frame/StatAfter", &Self::statAfter);
  kind.Widget("MonsterInfo", &Self::monsterInfoPopup);
  kind.Widget("MonsterInfo/Frame/Bg_Head", &Self::monsterGrade);
  kind.Widget("MonsterInfo/Frame/Item", &Self::monsterIconPosition);
  kind.Widget("MonsterInfo/Frame/Name", &Self::monsterName);
  kind.Widget("MonsterInfo/Frame/Description", &Self::monsterInfoValue);
  kind.Widget("MonsterInfo/Frame/Level", &Self::monsterLevelLabel);
  kind.Widget("MonsterInfo/Frame/Class", &Self::monsterBaseInfoValue);
  kind.Widget("MonsterInfo/Frame/Weakness", &Self::monsterInfoValue2);
  kind.Operation("BackButtonClick", &Self::BackButtonClick);
  kind.Operation("ClosePopup", &Self::ClosePopup);
  kind.Operation("CloseMonsterInfoPopup", &Self::CloseMonsterInfoPopup);
  kind.Operation("MonsterDataLoad", &Self::MonsterDataLoad);
  kind.Operation("AllRegistClick", &Self::AllRegistClick);
  kind.Operation("MainGiftButtonClick", &Self::MainGiftButtonClick);
}

// Looks through the journal items of the bag. An item's linkIdx leads to its page, and the page's
// basemap_id tells the part it belongs to; items without a page row are skipped. Before GameItem
// exists the list is empty and the answer is false.
bool UI_CollectionBook::HoldsPage(std::int32_t area) {
  const auto pages =
      GameItem::instance ? GameItem::instance->GetFindItems_Kind(ItemKind::JOURNAL, false) : SharedItems();
  return std::ranges::any_of(pages, [area](const SharedItem& page) {
    const auto* row = TableManager::instance->tableDataJournalStat.GetData(page->linkIdx);
    return row && (area == anyArea || row->basemap_id == area);
  });
}

void UI_CollectionBook::Open() {
  if (!RefusedOffline("IDS_PrivateLobby_NoBooks")) monsterBookPage.Make();
}

void UI_CollectionBook::OnCreate() {
  instance = *this;
  ShowHeld(*ticketCountLabel, teleportTicket);
  OnChange(*this, Change::Bag, [this] { ShowMonsters(); }); // the rows show how many souls the player has
  registerAllButton->AllowWhile([this] { return !isRegisteringAll && HoldsPage(); }, "IDS_WhyNot_Register");
  mainGiftButton->AllowUnless([this]() -> std::string {
    // The function returns the reason for refusal, or an empty text to allow the touch. all_of is
    // also true for an empty list, but SubAreaGiftSetting hides the whole gift in that case.
    if (isGiftClaimed) return Text("IDS_WhyNot_Received");
    return std::ranges::all_of(collectionBooks, HasRisen) ? "" : Text("IDS_WhyNot_NotDone");
  });
  backEntry.Open(UI_STATE::MONSTER_COLECTION, {this, &UI_CollectionBook::CloseEvent});
  // The order matters: DataSetting fills the areas and sets the selection, which ShowAreas draws
  // and MonsterDataLoad turns into a request.
  DataSetting();
  ShowAreas();
  MonsterDataLoad();
}

void UI_CollectionBook::CloseEvent() {
  Object().Destroy();
}

// Selects the part with `wantedPage`, or the first one.
void UI_CollectionBook::DataSetting() {
  const TableManager& tables = *TableManager::instance;
  // wantedPage is used up here, so the next opening starts with the first part unless a page is
  // set again. With 0 or an unknown page, both indexes stay 0.
  const auto* link = tables.tableDataJournalStat.GetData(std::exchange(wantedPage, 0));
  currSelectArea = currSubSelectArea = 0;
  for (const auto* region : tables.tableDataRegionMap.GetDatas()) {
    if (region->collectoin_view != 1 || (region->regionType != 1 && region->regionType != 2)) continue;
    CollectionAreaInfo area{region, {}};
    for (const auto* map : tables.tableDataBaseMap.GetDatas()) {
      if (map->region_group_id != region->reference_id || map->map_type == 0) continue;
      if (link && link->basemap_id == map->reference_id) {
        // The sizes before the insertion are the indexes that the area and the part are about to
        // get. If the page belongs to the fourth listed part of the second listed area, the sizes
        // are 1 and 3, and these become the selection.
        currSelectArea = static_cast<int>(collectionAreas.size());
        currSubSelectArea = static_cast<int>(area.SubList.size());
      }
      area.SubList.push_back(map);
    }
    collectionAreas.push_back(std::move(area));
  }
}

// Lists all areas, and the parts of the chosen one.
void UI_CollectionBook::ShowAreas() {
  int place = 0;
  // `place` and `part` count along as Fill goes through its list, so each row learns its own
  // index, in the same numbering as currSelectArea and currSubSelectArea.
  const auto show = [&](UI_CollectionBookListItem& row, const CollectionAreaInfo& area) {
    const bool isOpen = place == currSelectArea;
    row.ShowArea(place++, std::string(Trim(Text(area.region->name, ""))), isOpen,
                 std::ranges::any_of(area.SubList, HasDot));
    int part = 0;
    const auto showPart = [&](UI_CollectionBookListItem& sub, const TableDataBaseMap* map) {
      const bool isChosen = part == currSubSelectArea;
      sub.ShowArea(part++, Text(map->name), isChosen, HasDot(map));
    };
    // A closed area gets an empty list, which leaves it without part rows; only the chosen area
    // shows its parts.
    row.subRows.Fill(isOpen ? area.SubList : std::vector<const TableDataBaseMap*>(),
                     "Prefabs/OutGame/OutGameEtc/UI_CollectionBookAreaSubListItem",
                     *row.Object().Find("SubList"), showPart);
  };
  areaRows.Fill(collectionAreas, "Prefabs/OutGame/OutGameEtc/UI_CollectionBookAreaListItem", *areaTable,
                show);
}

// Animates the list: the parts slide out from behind their area, and the other areas make room.
void UI_CollectionBook::Unfold() {
  // The old positions must be saved before ShowAreas lays out the rows again. Each row then slides
  // from its saved place to the new one. The set of areas is the same before and after, so the
  // indexes match.
  std::vector<Vec3> before;
  for (std::size_t i = 0; i < areaRows.Count(); ++i) before.push_back(areaRows[i].Object().LocalPosition());
  ShowAreas();
  for (std::size_t i = 0; i < areaRows.Count(); ++i) SlideFrom(areaRows[i].Object(), before[i]);
  const auto& parts = areaRows[static_cast<std::size_t>(currSelectArea)].subRows;
  for (std::size_t i = 0; i < parts.Count(); ++i) SlideFrom(parts[i].Object(), Vec3(0));
}

void UI_CollectionBook::AreaListItemClick(int area) {
  if (area == currSelectArea) return;
  currSelectArea = area;
  // The old index counted the parts of another area and may be too large for this one.
  currSubSelectArea = 0;
  Unfold();
  MonsterDataLoad();
}

void UI_CollectionBook::SubAreaListItemClick(int subArea) {
  // An empty list may mean that the answer was lost.
  if (subArea == currSubSelectArea && !collectionBooks.empty()) return;
  currSubSelectArea = subArea;
  ShowAreas();
  MonsterDataLoad();
}

std::int32_t UI_CollectionBook::Group() const {
  // Returns 0 if there are no areas or the area has no such part. MonsterDataLoad takes 0 as
  // nothing to request.
  if (currSelectArea < 0 || currSelectArea >= std::ssize(collectionAreas)) return 0;
  const auto& parts = collectionAreas[static_cast<std::size_t>(currSelectArea)].SubList;
  return currSubSelectArea < std::ssize(parts)
             ? parts[static_cast<std::size_t>(currSubSelectArea)]->reference_id
             : 0;
}

// Requests the pages of the chosen part. Only one request is sent at a time: if the player has chosen another
// part when it ends, the window requests that one. This also works for a window that was opened again.
void UI_CollectionBook::MonsterDataLoad() {
  // The old pages go at once, so that they are not shown under the newly chosen part while the
  // answer is awaited. It also hides the gift, which needs pages.
  collectionBooks.clear();
  ShowMonsters();
  const std::int32_t group = Group();
  if (group == 0) return;
  Request_MonsterBookInfo request(CM_MONSTERBOOK_INFO);
  request.m_nGroupId = static_cast<std::uint32_t>(group);
  // Compares the requested part with the one chosen by the time the request ends. If the player
  // goes from A to B and on to C while A is pending, the end of A leads to a request for C, and B
  // is skipped. If the choice is still A, the chain stops.
  const auto goOn = [group] {
    if (instance && group != instance->Group()) instance->MonsterDataLoad();
  };
  // A refused request is not repeated for the same part, since that could go on forever. A lost
  // one is requested again even if the choice is unchanged.
  const auto goOnUnlessRefused = [goOn](AskFailure failure) {
    if (!failure.isLost) return goOn();
    if (instance) instance->MonsterDataLoad();
  };
  // AskOnce can also fail because a request of this kind is still pending. Then the callbacks of
  // that request take care of the new choice, and a retry by timer is needed only if nothing is on
  // its way.
  const bool isOut =
      AskOnce(request, {std::nullopt, goOn, goOnUnlessRefused}) || IsAsked(CM_MONSTERBOOK_INFO);
  if (!isOut) CallLater("MonsterDataLoad", 1); // there is no connection yet
}

void UI_CollectionBook::MonsterDataLoadSuccess(const Receive_MonsterBookInfo& received) {
  // An answer for a part that the player has left is dropped; its pages would appear under the
  // wrong heading. The callback goOn then requests the right part. Without a recorded request the
  // answer is accepted.
  const auto* asked = Asked<Request_MonsterBookInfo>();
  if (asked && std::cmp_not_equal(asked->m_nGroupId, Group())) return;
  collectionBooks.clear();
  // The server sends page ids with their number of souls. An id that the table lacks is logged and
  // left out, so every stored page has a valid TbInfo, which the other methods use without a test.
  for (const auto& [id, souls] : received.m_list) {
    if (const auto* row = RowOfPage(id))
      collectionBooks.push_back({row, souls});
    else
      LogMgr::Log(LogEnum::Default, "idx : {}", id);
  }
  // Set before ShowMonsters, so that the state of the gift belongs to the pages that are drawn.
  isGiftClaimed = received.m_bGetGroupReward;
  ShowMonsters();
  monsterScrollView->Reset();
}

void UI_CollectionBook::ShowMonsters() {
  int place = 0;
  // The place given to a row is the page's index in collectionBooks, which is how LevelUpClick,
  // MoveClick and OpenMonsterInfo take a monster. The rows are filled again whenever the list
  // changes, so that the two stay in step.
  monsterRows.Fill(collectionBooks, "Prefabs/OutGame/OutGameEtc/UI_CollectionBookMonsterListItem",
                   *monsterGrid, [&place](UI_CollectionBookMonsterItem& row, const CollectionBookInfo& page) {
                     row.Show(place++, page);
                   });
  SubAreaGiftSetting();
}

void UI_CollectionBook::SubAreaGiftSetting() {
  const auto* reward = TableManager::instance->tableDataZoneReward.GetData(Group());
  const bool isShown = reward && reward->Reward_Item_ID != 0 && !collectionBooks.empty();
  mainGiftObject->SetActive(isShown);
  if (!isShown) return;
  const auto risen = std::ranges::count_if(collectionBooks, HasRisen);
  const std::int32_t id = IsKwEdition() ? RewardInKw(reward->Reward_Item_ID) : reward->Reward_Item_ID;
  // Looked up only if the edition replaces the reward. If the id is unchanged or has no wealth
  // row, `other` is null and the icon and text of the reward row are used.
  const auto* other =
      id != reward->Reward_Item_ID ? TableManager::instance->tableDataWealth.GetData(id) : nullptr;
  CommonMethod::SetSprite(mainGiftInfoSprite, other ? other->IconImage : reward->Reward_Icon_ID);
  mainGiftInfoValueLabel->SetText(fmt::format("x{}", reward->Reward_Item_Count));
  mainGiftInfoLabel->SetText(Text(other ? other->name_kor : reward->Localize_ID));
  mainGiftProgressValueLabel->SetText(fmt::format("{}/{}", risen, collectionBooks.size()));
  // The list is not empty here, so the total is at least 1. With 3 of 12 monsters risen, the label
  // says 3/12 and the bar gets the same share.
  mainGiftProgressBar->SetValue(Share(risen, std::ssize(collectionBooks)));
}

void UI_CollectionBook::LevelUpClick(int monster) {
  if (isRegisteringAll) return; // the collection run will level up this page, too
  const CollectionBookInfo& page = collectionBooks[static_cast<std::size_t>(monster)];
  // One button does both: a page that passes LevelUpCheck is levelled up, any other takes the
  // souls in the bag first.
  page.LevelUpCheck() ? AskLevelUp(*page.TbInfo) : UseSouls(page.TbInfo->item_id);
}

// Puts all souls of this kind into the book.
void UI_CollectionBook::UseSouls(std::int32_t soul) {
  const int held = GameItem::instance->GetItemAmount_UniqueID(soul);
  // During a run, a kind without souls is passed over and the next step is sent. After a single
  // touch the player is told instead.
  if (held == 0) return isRegisteringAll ? SendRegisterAll() : ShowTooltipText("SysMsg_Soul_not_use");
  const bool isAsked = UseItem(soul, held, GoesOn(), {WorldMap_SM_Protocol::SM_MONSTERBOOK_ITEM_USE});
  // If the request was not sent, no callback will continue the run, so it has to end here.
  // AskLevelUp does the same.
  if (!isAsked) EndRun();
}

PageLevelUp::PageLevelUp(const TableDataJournalStat& page)
    : Request_MonsterBookLevelup(CM_MONSTERBOOK_LEVELUP), page(page.reference_id) {
  m_nItemID = static_cast<std::uint32_t>(page.item_id);
}

void UI_CollectionBook::AskLevelUp(const TableDataJournalStat& page) {
  if (!AskOnce(PageLevelUp(page), GoesOn())) EndRun();
}

// Both callbacks look at isRegisteringAll when the answer arrives, not when the request is sent.
// During a run an answer triggers the next step, and any failure ends the run. The pages are read
// again only after a loss, because a refusal leaves no doubt about what the server did.
AskCallbacks UI_CollectionBook::GoesOn() {
  return {.owner = *this,
          .answered =
              [this] {
                if (isRegisteringAll) SendRegisterAll();
              },
          .otherwise =
              [this](AskFailure failure) {
                if (isRegisteringAll) EndRun();
                if (failure.isLost) ReadAnew();
              }};
}

// Requests the pages again, because the server may have carried out a request whose answer was lost.
void UI_CollectionBook::ReadAnew() {
  // The window may be closed or opened anew before the connection is back, so the callback asks
  // for the current instance instead of capturing one.
  WhenReconnected([] {
    if (instance) instance->MonsterDataLoad();
  });
}

void UI_CollectionBook::ChangeCollectionBooklistItemInfo(const CSPACKET_MONSTERBOOKINFO& info,
                                                         std::shared_ptr<CommonClass::ItemInfo> exchanged) {
  const auto* row = RowOfPage(info.nIndex);
  if (!row) return;
  // A run notes each page that now has enough souls to rise: with a cost of 10, a value of 10 is
  // noted and 9 is not. A soul item that is already in the list is not added twice.
  if (isRegisteringAll && std::cmp_greater_equal(info.nValue, row->journal_levelup_cost) &&
      std::ranges::count(pagesToRise, row->item_id, &TableDataJournalStat::item_id) == 0)
    pagesToRise.push_back(row);
  // Pages of one monster share the quotient of their ids by 100. Ids 1203 and 1204 both give 12,
  // so the second replaces the first in its row, while 1301 gives 13 and belongs to another
  // monster.
  const auto isSame = [row](const CollectionBookInfo& page) {
    return page.TbInfo->reference_id / pagesAMonster == row->reference_id / pagesAMonster;
  };
  // Comes before the search for the page, because a changed page may belong to a part that is not
  // on display, and its dot must change even so.
  ShowAreas(); // updates the red dots
  const auto page = std::ranges::find_if(collectionBooks, isSame);
  if (page == collectionBooks.end()) return;
  // Keeps the old row for comparison. If it equals the new one, only the number of souls has
  // changed; if not, the monster has moved to another page, and OpenPopup shows both levels.
  const auto* before = std::exchange(page->TbInfo, row);
  page->Value = info.nValue;
  ShowMonsters();
  // A run changes many pages in a row, so sounds, notices and popups are left out for them.
  if (isRegisteringAll) return;
  SoundManager::Play(before == row && !exchanged ? SoundDefine::FX::IMPACT_ESSENCE_USE
                                                 : SoundDefine::FX::MONSTER_BOOK_LEVEL_UP);
  // An exchanged item takes precedence: its reward popup replaces both the notice and the level
  // popup.
  if (exchanged) return CommonMethod::CreateEventOpenPopupReward(std::move(exchanged));
  before == row ? ShowTooltipText("SysMsg_Soul_use") : OpenPopup(*before, *row);
}

// Tells whether the message moves a displayed monster to a different page. It must be asked before
// ChangeCollectionBooklistItemInfo, which stores the new page: with 1203 on display and 1204 in
// the message it returns true, but afterwards the ids are equal and it returns false.
bool UI_CollectionBook::TurnsPage(const CSPACKET_MONSTERBOOKINFO& info) const {
  const auto id = static_cast<std::int32_t>(info.nIndex);
  return std::ranges::any_of(collectionBooks, [id](const CollectionBookInfo& page) {
    const std::int32_t shown = page.TbInfo->reference_id;
    return shown != id && shown / pagesAMonster == id / pagesAMonster;
  });
}

void UI_CollectionBook::OpenPopup(const TableDataJournalStat& before, const TableDataJournalStat& after) {
  popupMainTitle->SetText(BookMonsterName(before));
  levelBefore->SetText(BookLevelText(before));
  // Both lines take the stat's name from the new page, so that they differ only in level and
  // value.
  statBefore->SetText(BookStatName(after) + " " + BookValueText(before));
  levelAfter->SetText(BookLevelText(after));
  statAfter->SetText(BookStatName(after) + " " + BookValueText(after));
  popupObject->SetActive(true);
  levelUpEntry.Open(UI_POPUP_STATE::COLLECTION_STATUS_POPUP,
                    {*this, [popup = popupObject] { popup->SetActive(false); }});
}

void UI_CollectionBook::MainGiftButtonClick() {
  Request_MonsterbookAcceptGroupReward request(CM_MONSTERBOOK_ACCEPT_GROUP_REWARD);
  request.m_nGroupID = static_cast<std::uint32_t>(Group());
  AskOnce(request, {.answered = Nothing, .otherwise = ReadAnew});
}

void UI_CollectionBook::GroupRewardSuccess(std::uint32_t group) {
  // The answer may come after the player has chosen another part, whose gift must stay as it is.
  // For the part that was left, MonsterDataLoadSuccess sets the flag when its pages are loaded
  // again.
  if (std::cmp_equal(group, Group())) isGiftClaimed = true;
}

void UI_CollectionBook::MoveClick(int monster) {
  const TableDataJournalStat& page = *collectionBooks[static_cast<std::size_t>(monster)].TbInfo;
  OfferWayTo(Text("IDS_Collection_Move", BookMonsterName(page)), page.BaseMapObject_id, page.Move_Ticket_Cnt,
             0);
}

void UI_CollectionBook::OpenMonsterInfo(int monster) {
  const TableDataJournalStat& page = *collectionBooks[static_cast<std::size_t>(monster)].TbInfo;
  const auto* row = TableManager::instance->tableDataWorldMonster.GetData(page.MonsterId);
  // Without a monster row there is nothing to describe, so the popup stays closed. The test comes
  // before any widget is changed.
  if (!row) return;
  // A sample of the soul that fills the slot and supplies the grade for the headline and the color
  // of the name.
  const SharedItem soul = MakeItem(ProductType::MaterialItem, page.item_id, page.item_id, 1);
  // The slot is made at the first opening and used again for later monsters; otherwise each
  // opening would put another slot under the same place.
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*monsterIconPosition, ItemSlotSize::Small);
  itemSlot->ShowViewOnly(soul, ItemSlotSize::Small);
  itemSlot->SetItemCount(false, 0, ItemSlotSize::Big);
  itemSlot->SetTrade(false);
  CommonMethod::SetSprite(monsterGrade, GameItem::GetItemGradeHeadLineSpriteName(soul->grade));
  monsterName->SetText(Text(row->localizeName));
  // The colors are counted from 0 here but the headline sprites take the grade itself: grade 3
  // asks for color 2.
  monsterName->color = GameItem::GetItemGradeColor(soul->grade - 1);
  monsterInfoValue->SetText(Text(row->korName));
  monsterLevelLabel->SetText(std::to_string(row->level));
  monsterBaseInfoValue->SetText(Text(fmt::format("IDS_MobClass_{}", row->monsterclass)));
  monsterInfoValue2->SetText(Weakness(row->weakAttribute[0]) + "/n" + Weakness(row->weakAttribute[1]));
  monsterInfoPopup->SetActive(true);
  monsterEntry.Open(UI_POPUP_STATE::COLLECTIONBOOK_MONSTER_INFO,
                    {*this, [popup = monsterInfoPopup] { popup->SetActive(false); }});
}
