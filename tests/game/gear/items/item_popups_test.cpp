/*
 * Tests the popups that show an item: the windows for equipment and other items, the detail and
 * simple popups, the tooltip of an icon, and the offer of a better piece. Most tests open a popup
 * for an item built from the tables and read its buttons. Others connect first, use a button and
 * inspect the request that reaches the server. The popups share the character window, the back
 * stack and the player's bag, so several tests check that a popup leaves nothing behind there.
 */
#include "ui/popups/item_popups.h"
#include "core/settings/game_option.h"
#include "engine/widgets/tap_target.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/renewed_buffs.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "kit/changeable_row.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/road_game.h"
#include "kit/window_game.h"
#include "player/account/power_popups.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/records_of.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/back_entry.h"
#include "ui/popups/ui_common.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum eITEM_POPUP_TYPE;
using Window = UI_CharManagement;

class ItemPopupsTest : public WithWindows<OnlineGame> {
 public:
  static constexpr std::int32_t legendary = 11015001, celestial = 11018001, swordsman = 10101001;

  // Copies the real prefabs below the test's interface and hands them to the character window,
  // which the popups work with. The chosen equipment set is 2, and the requests to put on or take
  // off a piece must carry it.
  ItemPopupsTest() {
    const auto both = LoadTemplate("Prefabs/OutGame/CharacterManagement/Panel_ItemPopupCN")->CopyUnder(ui);
    window.selectPopup = both->Find("Popup_ItemInfo_Select")->Get<UI_PopupItemInfo>();
    window.equipPopup = both->Find("Popup_ItemInfo_Equip")->Get<UI_PopupItemInfo>();
    window.etcItemPopup = LoadTemplate("Prefabs/OutGame/CharacterManagement/Panel_EtcItemPopup")
                              ->CopyUnder(ui)
                              ->Get<UI_PopupEtcItemInfo>();
    window.curCharId = swordsman;
    window.select_quick_equip = 2;
    UserInfo::instance().SetLevel(60);
  }

  // Builds a piece from its table row. Unless a test gives another id, every piece has the unique
  // id 77, so two pieces made here can differ in kind and still share their id.
  static SharedItem Piece(std::int32_t id, std::int64_t uniqueId = 77) {
    const SharedItem item = MakeItem(id);
    item->equip_item->ID = uniqueId;
    return item;
  }
  // Returns a helmet in the bag of a hero who wears none.
  static SharedItem BetterHelmet() {
    const SharedItem helmet = Piece(12012001);
    // The hero takes the class from the helmet's row, so that the helmet suits him.
    UserInfo::instance().GetCurrentCharacterStatus().ID = EquipmentRow(helmet->GetTableID())->job;
    GameItem::instance->AddInventoryItemData(helmet, false);
    return helmet;
  }
  static void LetPiecesBePutOnByThemselves() {
    constexpr std::int32_t equipAtOnce = 53;
    // Changes the table row of this command for the test, after which an offered piece is put on
    // when its time is over.
    ChangeableRow(ClientCommand(equipAtOnce)).listParams[0] = 1;
  }
  // Lists the active buttons in the order of the scene, each followed by a space. The first four
  // characters of a name are cut off, so Btn_Equip becomes Equip.
  static std::string ShownButtons(std::string_view group) {
    std::string names;
    for (const auto& button : FindShown(group)->Children()) {
      if (button->Active()) names += button->name.substr(4) + " ";
    }
    return names;
  }
  std::string ButtonsOf(const SharedItem& item, eITEM_POPUP_TYPE type) {
    window.selectPopup->OpenPopupInfo(item, type);
    return ShownButtons("Popup_ItemInfo_Select/Group_ItemInfo/Frame/BottomBtnGroup");
  }

  Ref<SceneObject> ui = Interface("");
  Window& window = *Window::instance;
};

} // namespace

TEST_F(ItemPopupsTest, ThePlaceOfAPieceDecidesWhatCanBeDone) {
  const SharedItem sword = Piece(celestial);
  sword->SetBelong(1);
  constexpr std::string_view always = "LockItem DisassembleItem ShareItem ";
  // A bound piece can be released. Where it is shown decides the rest: the bag offers to put it
  // on, the comparison to take it off, and the market neither.
  EXPECT_EQ(ButtonsOf(sword, SELECT), fmt::format("{}ReleaseBelong ChangeOption EquipGem Enchant_Inven "
                                                  "Reinforce_Inven Transcendence Equip ",
                                                  always));
  EXPECT_EQ(ButtonsOf(sword, COMPARE), fmt::format("{}ReleaseBelong ChangeOption EquipGem Enchant_Inven "
                                                   "Reinforce_Equip Transcendence TakeOff ",
                                                   always));
  EXPECT_EQ(ButtonsOf(sword, MARKET), fmt::format("{}ChangeOption EquipGem Reinforce_Equip ", always));
  window.selectPopup->OnClickNftItem(); // the item belongs to another player
  Frame(2);
  EXPECT_FALSE(hub.IsPopup());
  sword->SetBelong(0); // the item isn't bound
  // At its highest level a piece can no longer be reinforced, so the button to combine it takes
  // that place. As it isn't bound now, the button to release it is gone too.
  sword->SetLevel(EquipmentRow(celestial)->maxlv);
  EXPECT_EQ(ButtonsOf(sword, SELECT),
            fmt::format("{}ChangeOption EquipGem Enchant_Inven Combine_Inven Transcendence Equip ", always));
  ExpectGoodLooks("Popup_ItemInfo_Select");
}

TEST_F(ItemPopupsTest, WearingAPieceForTheFirstTimeAsksBecauseItBinds) {
  Connect();
  const SharedItem sword = Piece(celestial);
  window.selectPopup->OpenPopupInfo(sword, SELECT);
  Tap("Popup_ItemInfo_Select/Group_ItemInfo/Frame/BottomBtnGroup/Btn_Equip");
  Frame();
  // The question is still about the first item.
  window.selectPopup->OpenPopupInfo(Piece(legendary, 5), SELECT);
  // The confirmation must send the sword with id 77 and not the piece with id 5 that the popup
  // shows by now.
  RoadGame::Confirm();
  const auto equip = Sent<Request_Equip_Equip>(CM_INVEN_EQUIP_EQUIP);
  EXPECT_EQ(equip.info.item_DB_index, 77);
  EXPECT_EQ(equip.info.equip_set, 2);
  EXPECT_EQ(equip.info.equip_type, static_cast<int>(ItemKind::WEAPON));
  EXPECT_EQ(window.sendType, eINVEN_PACKET_SEND_TYPE::EQUIP);
}

TEST_F(ItemPopupsTest, ALockedPieceIsntTakenApart) {
  Connect();
  const SharedItem sword = Piece(celestial);
  window.selectPopup->OpenPopupInfo(sword, SELECT);
  window.selectPopup->OnClick_LockItem();
  EXPECT_TRUE(Sent<Request_Inven_Equip_ItemLock>(CM_INVEN_EQUIP_ITEMLOCK).itemLock);
  const std::string before = TextAt("Btn_LockItem/Label");
  // The answer names the item by its id. One for item 78 must leave the label of the open item 77
  // alone.
  window.selectPopup->RefreshLockState(78, true); // another item
  EXPECT_EQ(TextAt("Btn_LockItem/Label"), before);
  window.selectPopup->RefreshLockState(77, true);
  EXPECT_NE(TextAt("Btn_LockItem/Label"), before);
  // A locked piece gets an error message and no question, so nothing is sent. After it is
  // unlocked, the same click asks and then sends.
  window.selectPopup->OnClick_DisassembleItem();
  Frame(2);
  EXPECT_EQ(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"), Text("IDS_Disassemble_Error"));
  Back();
  window.selectPopup->RefreshLockState(77, false);
  window.selectPopup->OnClick_DisassembleItem();
  RoadGame::Confirm();
  EXPECT_EQ(Sent<Request_Inven_Equip_Disassemble>(CM_INVEN_EQUIP_DISASSEMBLE).listEquips,
            (std::vector{77ul}));
}

TEST_F(ItemPopupsTest, ThePanelsOfAPieceGoWithIt) {
  const SharedItem sword = Piece(celestial);
  sword->SetBelong(1);
  for (const bool release : {true, false}) {
    window.selectPopup->OpenPopupInfo(sword, SELECT);
    // The second click must not put another entry on the back stack. One press of Back would
    // otherwise close only one of them.
    for (int i = 0; i < 2; ++i)
      release ? window.selectPopup->OnClick_ReleaseBelong() : window.selectPopup->OnClick_ReinforceStat();
    const std::string_view panel = release ? "ReleaseBelongPopup" : "ReinforceStatPopup";
    ExpectGoodLooks(panel);
    EXPECT_EQ(hub.UI_POPUP_STACK.size(), 1);
    Back();
    EXPECT_FALSE(IsShown(panel) || hub.IsPopup());
    release ? window.selectPopup->OnClick_ReleaseBelong() : window.selectPopup->OnClick_ReinforceStat();
    // This piece has the same unique id as the sword. The panel must close all the same, because
    // the popup was opened anew.
    window.selectPopup->OpenPopupInfo(Piece(legendary), SELECT);
    EXPECT_FALSE(IsShown(panel) || hub.IsPopup());
  }
}

TEST_F(ItemPopupsTest, EveryKindOfItemHasItsButtons) {
  UserInfo::instance().Account().LeaderCharater = swordsman;
  std::map<ItemKind, std::string> seen;
  for (const auto* row : TableManager::instance->tableMaterialItem.GetDatas()) {
    window.etcItemPopup->OpenPopup(MakeItem(row->id));
    // Keeps the buttons of the first row of each kind and ignores later rows of the same kind.
    seen.try_emplace(ItemKind{row->type}, ShownButtons("Group_EtcItemInfo/Frame/BottomGroup_Btn"));
  }
  constexpr std::int32_t megaphone = 55100077; // a material that isn't used for anything
  // A material without a use has only the button to sell, although other materials may be used. It
  // is checked apart because the map holds one item for each kind.
  window.etcItemPopup->OpenPopup(MakeItem(megaphone));
  EXPECT_EQ(ShownButtons("Group_EtcItemInfo/Frame/BottomGroup_Btn"), "Sell_Big ");
  using enum ItemKind;
  for (const auto& [kind, buttons] : seen) {
    const bool quick = kind == POTION_DOT || kind == POTION_INSTANT || kind == TALISMAN;
    const bool onlySold = kind == WARUNIT_MERC || kind == WARUNIT_BOSS || kind == WARUNIT_TOWER ||
                          kind == MAKEITEM_RUNE || kind == SUMMON_ITEM || kind == SUMMON_LEVELUP ||
                          kind == COSTUME_ENCHANT_SCROLL ||
                          (kind > ENCHANT_SCROLL && kind < GUILD_POINT_ITEM);
    EXPECT_EQ(buttons, quick      ? "Sell_Small Equip "
                       : onlySold ? "Sell_Big "
                                  : "Sell_Small Use ")
        << NameOf(kind);
  }
}

TEST_F(ItemPopupsTest, ATokenThatIsntEquipmentHasNoButtonToUnlockIt) {
  NewObject("GameOption").Add<GameOption>().isShowP2EUI = true;
  constexpr std::int32_t exchangeTicket = 58001005;
  // One entry names a ticket by its table id, the other a piece by its unique id 77. Only the
  // piece may show the button.
  GameItem::instance->InitNftLockedItems({{exchangeTicket, "token"}, {77, "token"}});
  window.etcItemPopup->OpenPopup(MakeItem(exchangeTicket));
  EXPECT_EQ(ShownButtons("Group_EtcItemInfo/Frame/BottomGroup_Btn"), "Sell_Big ");
  EXPECT_NE(ButtonsOf(Piece(celestial), SELECT).find("NFT "), std::string::npos);
}

TEST_F(ItemPopupsTest, ABuffThatIsRenewedCanBeStoppedInTheKwEdition) {
  NewObject("GameOption").Add<GameOption>().servermode = e_Server_Mode::KW;
  constexpr std::int32_t tonic = 54003001;
  // The tonic is marked as renewed before the popup opens, so its button starts with the text to
  // stop it. Using it then changes the text back.
  ThisAccount().Of<RenewedBuffs>().items.insert(tonic);
  window.etcItemPopup->OpenPopup(MakeItem(tonic));
  EXPECT_EQ(TextAt("Btn_Use/Label"), Text("IDS_Auto_UseBuffItem_02"));
  window.etcItemPopup->OnClick_UseItem();
  EXPECT_EQ(TextAt("Btn_Use/Label"), Text("IDS_Auto_UseBuffItem_01"));
}

TEST_F(ItemPopupsTest, OnlyABuffThatCanBeRenewedIsInTheKwEdition) {
  NewObject("GameOption").Add<GameOption>().servermode = e_Server_Mode::KW;
  // Both buffs are used in the same way, but only the first may be remembered as renewed.
  for (const auto& [item, isRenewed] : {std::pair{54003001, true}, {54004001, false}}) {
    window.UseBuffItem(item, false);
    EXPECT_EQ(IsRenewed(item), isRenewed) << item;
  }
}

TEST_F(ItemPopupsTest, ABoxAndAScrollTellWhatTheyGive) {
  // Opens the item and counts the reward slots on show. Slots are reused between items, so hidden
  // ones must not be counted.
  const auto rewards = [&](std::int32_t id) {
    window.etcItemPopup->OpenPopup(MakeItem(id));
    int count = 0;
    for (const auto& slot : window.etcItemPopup->Object()
                                .Find("Group_EtcItemInfo/Frame/Group_QuestInfo/Group_Reward")
                                ->Children())
      count += slot->Shown();
    return count;
  };
  EXPECT_EQ(rewards(55211124), 3);
  ExpectGoodLooks("Panel_EtcItemPopup");
  EXPECT_EQ(rewards(55300001), 2);
  EXPECT_FALSE(IsShown("Bg_quest_desc_name"));
  // The same box is opened again after the scroll to show that the slot and the heading hidden for
  // the scroll come back.
  EXPECT_EQ(rewards(55211124), 3);
  EXPECT_TRUE(IsShown("Bg_quest_desc_name"));
  // An item that gives nothing must also clear the slots left by the box before it.
  EXPECT_EQ(rewards(52001001), 0);
}

TEST_F(ItemPopupsTest, ASecondTapBeforeTheAnswerAsksForNothing) {
  Connect();
  window.etcItemPopup->OpenPopup(MakeItem(55300001));
  window.etcItemPopup->OnClick_UseItem();
  window.etcItemPopup->OnClick_UseItem();
  window.equipPopup->OpenPopupInfo(Piece(celestial), EQUIP);
  // Taking off is also asked twice before an answer, like opening the box above.
  for (int i = 0; i < 2; ++i) window.equipPopup->TakeOffItem();
  EXPECT_EQ(Sent<Request_ItemBox_Open>(CM_ITEMBOX_OPEN).itemID, 55300001);
  EXPECT_EQ(Sent<Request_EquipItem_UnEquip>(CM_EQUIPITEM_UNEQUIP).info.equip_set, 2);
  // A second request would need a few frames to arrive. Both requests were taken out above, so
  // whatever is found now would be one too many.
  Frame(5);
  EXPECT_EQ(server.Received<Request_ItemBox_Open>(CM_ITEMBOX_OPEN), nullptr);
  EXPECT_EQ(server.Received<Request_EquipItem_UnEquip>(CM_EQUIPITEM_UNEQUIP), nullptr);
}

TEST_F(ItemPopupsTest, TheDetailsOfAPieceTakeOneBackPress) {
  int closed = 0;
  // The popup is opened twice, but one press of Back must close it and run the callback once, not
  // once for each opening.
  for (int i = 0; i < 2; ++i)
    CommonMethod::CreateEventOpenPopupDetailItem(Piece(celestial)->equip_item, Vec3(0), {},
                                                 [&] { ++closed; });
  Frame(2);
  ExpectGoodLooks("UI_Popup_DetailItem");
  Back();
  Frame(2);
  EXPECT_FALSE(IsShown("UI_Popup_DetailItem") || hub.IsPopup());
  EXPECT_EQ(closed, 1);
  CommonMethod::CreateEventOpenPopupSimpleItem(std::make_shared<BaseItem>(52001001, 12), Vec3(0));
  Frame(2);
  EXPECT_EQ(TextAt("UI_Popup_SimpleItem/Frame/Popup_ItemInfo/BaseItemGroup/Item_Parent/ItemObjectSlot_Small/"
                   "ItemCount/LB_Count"),
            "12");
  ExpectGoodLooks("UI_Popup_SimpleItem");
  Tap("UI_Popup_SimpleItem/Frame/Btn_Close");
  EXPECT_FALSE(IsShown("UI_Popup_SimpleItem") || hub.IsPopup());
}

TEST_F(ItemPopupsTest, AnIconsTooltipGoesWithTheIconOrAtTheNextTouch) {
  const auto icon = Interface(R"(<sprite at="Icon" size="40 40" name="common/gem"/>
                                 <button at="Other" x="300" y="-200" size="40 40" name="common/button"/>)")
                        ->Find("Icon");
  UI_Common& host = *UI_Common::instance;
  // A frame has to pass first, because the tooltip opens and closes with the next update.
  const auto isOpen = [&] {
    Frame();
    return IsShown("Popup_SimpleItemInfo");
  };
  for (const std::int32_t item : {52001001, 55300001}) {
    host.OpenPopupSimpleItemInfoUI(item, icon);
    EXPECT_TRUE(isOpen());
    ExpectGoodLooks("Popup_SimpleItemInfo");
    // The tooltip has to stand above its icon and not cover it.
    EXPECT_GT(FindShown("Popup_SimpleItemInfo")->Position().y, icon->Position().y);
    // Asking again for the same icon closes the tooltip, so a second tap works as a switch.
    host.OpenPopupSimpleItemInfoUI(item, icon);
    EXPECT_FALSE(isOpen());
  }
  host.OpenPopupSimpleItemInfoUI(52001001, icon);
  EXPECT_TRUE(isOpen());
  Tap("Other");
  EXPECT_FALSE(isOpen());
  host.OpenPopupSimpleItemInfoUI(52001001, icon);
  // No touch follows here. The tooltip has to notice by itself that its icon is no longer shown.
  icon->SetActive(false);
  Frame();
  EXPECT_FALSE(isOpen());
}

TEST_F(ItemPopupsTest, ABetterPieceIsOfferedForAWhile) {
  Connect();
  LetPiecesBePutOnByThemselves();
  const SharedItem helmet = BetterHelmet();
  CommonMethod::CreateEventOpenImmediatelyEquipItem(12012001, helmet->equip_item);
  // The offer must still be there after 19 seconds and gone after 21. When its time ends, the
  // piece is put on without a tap.
  Wait(19);
  ExpectGoodLooks("UI_Panel_ImmediatelyEquipItem");
  Wait(2);
  EXPECT_FALSE(IsShown("UI_Panel_ImmediatelyEquipItem"));
  EXPECT_EQ(Sent<Request_Equip_Equip>(CM_INVEN_EQUIP_EQUIP).info.item_DB_index, 77) << "put on by itself";
  // The second offer is accepted by hand, which must close it at once and send the same request.
  CommonMethod::CreateEventOpenImmediatelyEquipItem(12012001, helmet->equip_item);
  Wait(0.5);
  Tap("UI_Panel_ImmediatelyEquipItem/Frame/SpriteFrame/EquipButton");
  EXPECT_EQ(Sent<Request_Equip_Equip>(CM_INVEN_EQUIP_EQUIP).info.item_DB_index, 77);
  EXPECT_FALSE(IsShown("UI_Panel_ImmediatelyEquipItem"));
  const float power = UserInfo::instance().GetTotalPower(true);
  // The gain on the label is the difference between the old and the new power, here 150.
  UserInfo::instance().SetBattlePower(power + 150);
  EXPECT_TRUE(InTime([] { return TextAt("SpriteFrame/Label/LabelIncreasedCombatPower") == "150"; }));
}

TEST_F(ItemPopupsTest, ABetterPieceIsPutOnWhenTheNextOneComes) {
  Connect();
  LetPiecesBePutOnByThemselves();
  const SharedItem helmet = BetterHelmet();
  // The second offer comes after half a second, long before the first one's time is over. The
  // first piece must be put on at that moment, and the new offer takes its place.
  for (int reward = 0; reward < 2; ++reward) {
    CommonMethod::CreateEventOpenImmediatelyEquipItem(12012001, helmet->equip_item);
    Wait(0.5);
  }
  EXPECT_EQ(Sent<Request_Equip_Equip>(CM_INVEN_EQUIP_EQUIP).info.item_DB_index, 77);
  EXPECT_TRUE(IsShown("UI_Panel_ImmediatelyEquipItem"));
}

TEST_F(ItemPopupsTest, ABetterPieceIsLeftAloneOnceItIsSoldOrBeaten) {
  Connect();
  const SharedItem helmet = BetterHelmet();
  // Makes sure that the offer is really on show. Without this check the later absence could mean
  // that it never came.
  const auto offer = [&] {
    CommonMethod::CreateEventOpenImmediatelyEquipItem(helmet->GetTableID(), helmet->equip_item);
    Wait(1);
    EXPECT_TRUE(IsShown("UI_Panel_ImmediatelyEquipItem"));
  };
  offer();
  BackEntry bag;
  // Another window is opened above the offer, and the piece leaves the bag in the meantime. When
  // the window goes, the offer must not return.
  bag.Open(UI_STATE::VEHICLE, {});
  Wait(1);
  GameItem::instance->InitEquipItemList({});
  bag.Remove();
  Wait(0.2);
  EXPECT_FALSE(IsShown("UI_Panel_ImmediatelyEquipItem"));
  GameItem::instance->AddInventoryItemData(helmet, false);
  offer();
  // The hero now wears the helmet himself, so it is no longer better than what he has. The offer
  // has to end without a request, even after its whole time has passed.
  GameItem::instance->SetQuickEquipItemData(UserInfo::instance().GetQuickEquipSlotIndex(), helmet);
  Wait(20);
  EXPECT_FALSE(IsShown("UI_Panel_ImmediatelyEquipItem"));
  EXPECT_EQ(server.Received<Request_Equip_Equip>(CM_INVEN_EQUIP_EQUIP), nullptr);
}
