// Shows the common popups. Each has a button.
#include "app/showrooms/exhibits.h"
#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "core/events/loading.h"
#include "core/events/notices.h"
#include "core/events/popup_types.h"
#include "core/helpers/dates.h"
#include "core/settings/game_option.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "features/events/ui_event_bit_coin.h"
#include "features/popups/ui_common_move_popup.h"
#include "features/shop/ui_popup_notice_event.h"
#include "features/tutorial/ui_conversation.h"
#include "gear/skills/ui_awakening_preview.h"
#include "player/account/power_popups.h"
#include "player/account/skill_record.h"
#include "player/items/base_items.h"
#include "player/items/item_info.h"
#include "player/social/chat_records.h"
#include "protocol/content/events.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/hero_popups.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/questions.h"
#include "ui/popups/social_popups.h"
#include "ui/popups/stage_popups.h"
#include "ui/popups/ui_common.h"

namespace {

namespace CM = CommonMethod;

constexpr std::int32_t soulStone = 41001001, mapPoint = 1001, swordsman = 10101001;

// This and the two functions below look their text up at each call. As constants they would read
// the text tables during static initialisation, before anything could have loaded them.
std::string Title() {
  return Text("IDS_System_Chat_Notice_001");
}

std::string Message() {
  return Text("IDS_Showroom_Message");
}

std::string SomeLine() {
  return Text("IDS_Inventory_Msg_GoldShort");
}

// Returns a callback that shows the text when it is called.
VoidVoidDelegate Says(std::string answer) {
  // Keeps its own copy of the text, because the popup calls back long after the caller has
  // returned. The label is looked up only at that moment, and if it does not exist the answer is
  // dropped.
  return [answer] {
    if (const Ref<SceneObject> label = FindObject("UI/Answer")) label->Get<Label>()->SetText(answer);
  };
}

// The type is a template argument and not a parameter, so that Ask<DEFAULT> is a plain function
// without arguments and fits into the table of exhibits.
template <eTitlePopupTwoBtn_Type type>
void Ask() {
  using enum eTitlePopupTwoBtn_Type;
  // These two types are shown under a fixed server mode. It is not set back here, so popups opened
  // afterwards see the same mode.
  if (type == INPUTREFERRER || type == INPUTEMAIL) GameOption::instance->servermode = e_Server_Mode::KW;
  // Only the accepting answer is reported in the label. The back key counts as a refusal for all
  // types except MAKE_ITEM, where it just closes the popup.
  CM::CreateEventOpenTitlePopup_TwoBtn({.title = Title(),
                                        .text = Message(),
                                        .yes = Text("SysMsg_Yes"),
                                        .no = Text("SysMsg_No"),
                                        .onYes = Says("Accepted"),
                                        .type = type,
                                        .backKey = type == MAKE_ITEM ? BackKey::Closes : BackKey::SaysNo});
}

// Differs from Ask by the item shown with the question. The item is given as finished texts and a
// picture path, not as an id, so name, description and picture must be kept in step by hand.
void AskWithItem() {
  CM::CreateEventOpenTitlePopup_TwoBtnWithItem({.title = Title(),
                                                .text = Message(),
                                                .yes = Text("SysMsg_Yes"),
                                                .no = Text("SysMsg_No"),
                                                .onYes = Says("Accepted"),
                                                .itemName = Text("IDS_Goods_50000001"),
                                                .itemDesc = Text("IDS_Goods_50000001_Desc"),
                                                .itemImage = "icon/goods_gold"});
}

// Id and cost are template arguments for the same reason as in Ask. Cash is the one type that
// hides what the player owns, and its exhibit passes 0 as the id. The popup gets a limit of 10
// seconds, and both answers are reported, so paying and cancelling can be told apart.
template <CostType type, std::int32_t id, std::int32_t cost>
void AskPrice() {
  CM::CreateEventOpenPopupTwoButtonCost({.title = Title(),
                                         .text = Message(),
                                         .yes = Text("IDS_System_Button_Accept"),
                                         .onYes = Says("Paid"),
                                         .onNo = Says("Cancelled"),
                                         .cost = cost,
                                         .costId = id,
                                         .costType = type,
                                         .showsOwn = type != CostType::CASH,
                                         .seconds = 10});
}

template <EXIT_POPUP_TYPE type>
void AskToLeave() {
  UI_PopupExit::Open(type);
}

// The id is passed twice, first widened to 64 bits. Stacks of one item therefore differ only in
// their amount, as the three stacks of soulStone in DealCards do.
SharedItem Stack(ProductType type, std::int32_t id, std::int32_t amount) {
  return MakeItem(type, std::int64_t{id}, id, amount);
}

// Deals four cards: the same item in amounts of 10, 5 and 1, with gold after the first. This shows
// equal items side by side and a second product type among them.
void DealCards() {
  const auto stones = [](std::int32_t amount) { return Stack(ProductType::UpgradeItem, soulStone, amount); };
  CM::CreateEventOpenDirectGetItem(
      {stones(10), Stack(ProductType::Goods, shownGold, 5'000), stones(5), stones(1)}, Says("Taken"));
}

void PostNotices() {
  // Posts six notices at once with the same sentence. The letter in front tells them apart, so the
  // order in which they appear can be followed.
  for (const char line : {'A', 'B', 'C', 'D', 'E', 'F'})
    CM::CreateEventOpenSystemNotice(fmt::format("{}. {}", line, SomeLine()));
  // The other three kinds get one notice each, in the same call, so all kinds compete for the
  // screen together.
  CM::CreateEventOpenNotice(Text("IDS_GuildWar_Notice_Prepare"));
  CM::CreateEventOpenCenterNotice(Text("IDS_GuildWar_Notice_War"));
  CM::CreateEventOpenLeftNotice(Text("IDS_Notice3_WarOver"));
}

void AnnounceMonsters() {
  // Both announcements share one name and one icon. Only the first takes a callback, so only that
  // one can write to the answer label.
  const std::string name = Text("IDS_Showroom_Boss"), icon = "icon/monster_20010011";
  CM::CreateEventOpenMonsterAdvent(icon, name, Text("IDS_Random_Boss_6"), Says("Moved"));
  CM::CreateEventOpenRandomBossShow(
      {.m_message = name, .m_randomBossRegionId = 1001, .m_monsterthumbnail_path = icon});
}

// The second alarm interrupts the first one, which then starts again.
Routine RaiseAlarms() {
  // The reference stays usable across the wait because it refers to the shared instance and not to
  // a local object.
  AlarmMessageManager& alarms = AlarmMessageManager::instance();
  alarms.Start_Alarm(eAlarmGroup::ALARM_UNLOCK, eDialogType::ONLY_TIME, Text("IDS_Showroom_Unlock"), {}, {},
                     0, 0);
  // The first alarm must still be running after these 4 seconds, or the second one has nothing to
  // interrupt.
  co_await Seconds(4);
  alarms.Start_Alarm(eAlarmGroup::ALARM_GUEST_LEVELUP, eDialogType::ONLY_TIME, "", {}, {}, 0, 0);
}

// Loads nothing: the routine itself closes the loading window after two seconds. It has to be a
// routine, because a blocking wait would also stop the window from being drawn.
Routine LoadForAWhile() {
  CM::CreateEventOpenLoading();
  co_await Seconds(2);
  CM::CreateEventCloseLoading();
}

void RaiseLevel() {
  // The payload is filled through the reference after the event has been created. Without the
  // ampersand the fields would go into a copy and the popup would get none of them.
  auto& param = CommonPayload<EventParamPopupLevelUp>(CommonEvent::OpenPopup_LevelUp);
  param.onConfirmMethod = Says("Risen");
  param.charId = swordsman;
  param.beforeLv = 10;
  param.afterLv = 12;
  // Both lists use the same four stat ids, so each value has a counterpart. Stat 101 rises by 6,
  // from 39 to 45, while 103 stays at 13 and shows how an unchanged stat looks.
  param.beforeStat = {{101, 39}, {102, 26}, {103, 13}, {104, 28}};
  param.afterStat = {{101, 45}, {102, 30}, {103, 13}, {104, 32}};
}

void IntroduceHero() {
  const auto sword = std::make_shared<BaseEquipItem>(11015001);
  // The field holds a plain integer, so the enum value needs a cast. It is set by hand here, as
  // the item is made from nothing but its id.
  sword->EquipType = static_cast<std::int32_t>(ItemKind::WEAPON);
  CM::CreateEventOpenPopupUserInfo({.user_nick = "Rowan", .grade_in_guild = 2, .guild_name = "Dawn"},
                                   swordsman, 50, {sword}, 51'234, Says("Met"));
}

// Creates the window and returns its part of type View. The caller must name a type that the
// window at this path really has, since the result is used at once without a check.
template <class View>
Ref<View> AddView(std::string_view path) {
  return CreateWindow(path)->template Get<View>();
}

// The active view takes two skill ids, here neighbours in the table's numbering.
void AwakenSkill() {
  AddView<UI_UpgradeActiveView>("Prefabs/OutGame/SkillManagement/UI_UpgradeActiveView")
      ->OpenPopup(3106, 3107);
}

// The passive view takes a skill record in place of ids. Only the id and the level are filled in,
// and the rest stays as CSkillV creates it.
void AwakenPassive() {
  CSkillV skill;
  skill.ID = 3106;
  skill.Lv = 1;
  AddView<UI_UpgradePassiveView>("Prefabs/OutGame/SkillManagement/UI_UpgradePassiveView")->OpenPopup(skill);
}

// Creates the plain dialogue box only here. If it always existed, it would open together with the dialogue
// box that shows figures.
void Narrate() {
  // The check keeps a second press from creating another box. The next line uses the instance
  // directly, so copying the template must have set it by then.
  if (!UI_Conversation::instance) LoadTemplate("Prefabs/InGame/UI_Conversation")->CopyUnder(FindObject("UI"));
  UI_Conversation::instance->SetConversation(101);
}

void Advertise() {
  UI_PopupNoticeEvent::Open(TableManager::instance->tableDataProductNotice.GetData(2));
}

void ShowScores() {
  Receive_Event_Bit_Info record;
  // Ends 25 hours from now, since 90,000 seconds are 25 times 3,600. It is worked out at each
  // opening, so the event never looks expired, however long the program has been running.
  record.endData = static_cast<std::uint64_t>(CM::GetUtcTimeStamp()) + 90'000;
  // Three entries with different values. The last one has 0 as its remaining value, which covers
  // the lowest case, and 1 as its devideValue.
  record.listInfo = {{.score = 12, .remainValue = 3, .devideValue = 10},
                     {.score = 4, .remainValue = 20, .devideValue = 50},
                     {.score = 7, .remainValue = 0, .devideValue = 1}};
  UI_EventBitCoin::Open(record);
}

// One row for each button. A plain function pointer accepts functions, template instances and
// lambdas without captures, and it lets the whole table be constexpr. An exhibit that needs a
// value must therefore carry it in its own body.
struct PopupExhibit {
  // A view without a copy, which is enough for the literals in the table because they live as long
  // as the program.
  std::string_view name;
  void (*open)();
};

using enum eTitlePopupTwoBtn_Type;

// For a new popup, add a line here, and steps in tests/walks/shared/popups.steps.
constexpr PopupExhibit popupExhibits[] = {
    {"Window", [] { CreateWindow("Prefabs/Showroom/SampleWindow"); }},
    {"Reward", [] { CM::CreateEventOpenPopupReward(Stack(ProductType::Goods, shownGold, 1'234'567)); }},
    {"Cards", DealCards},
    {"OneButton", [] { CM::CreateEventOpenPopup_OneBtn({.text = Message(), .onYes = Says("Confirmed")}); }},
    {"TwoButtons",
     [] {
       CM::CreateEventOpenPopup_TwoBtn(
           {.text = Message(), .onYes = Says("Confirmed"), .onNo = Says("Cancelled")});
     }},
    {"Titled",
     [] {
       CM::CreateEventOpenTitlePopup_OneBtn(
           {.title = Title(), .text = Message(), .onYes = Says("Confirmed"), .onNo = Says("Cancelled")});
     }},
    {"Question", Ask<DEFAULT>},
    {"Party", Ask<INPUTPARTY>},
    {"Coupon", Ask<INPUTCOUPON>},
    {"MakeItem", Ask<MAKE_ITEM>},
    {"EnchantOne", Ask<ENCHANT_ONE>},
    {"EnchantTwo", Ask<ENCHANT_TWO>},
    {"Referrer", Ask<INPUTREFERRER>},
    {"Email", Ask<INPUTEMAIL>},
    {"Report", Ask<INPUTREPORT>},
    {"WithItem", AskWithItem},
    {"CostGold", AskPrice<CostType::WEALTH, shownGold, 1'234'567>},
    {"CostItem", AskPrice<CostType::MATERIALITEM, teleportTicket, 3>},
    {"CostCash", AskPrice<CostType::CASH, 0, 9'900>},
    {"CostRestore", AskPrice<CostType::RESTORE_ITEM, teleportTicket, 5>},
    {"Move", [] { UI_CommonMovePopup::Open(Message(), mapPoint, 30); }},
    {"Captcha", [] { UI_Common::instance->OpenCaptcha({}, "none"); }},
    {"Picture", [] { CM::CreateEventOpenEvent("shop/notice_3", Title(), 0); }},
    {"Product", Advertise},
    {"Score", ShowScores},
    {"Exit", AskToLeave<EXIT_POPUP_TYPE::EXIT>},
    {"Reconnect", AskToLeave<EXIT_POPUP_TYPE::RECONNECT>},
    {"Maintenance", AskToLeave<EXIT_POPUP_TYPE::UNDER_CHECKING_EXIT>},

    {"Tooltip", [] { CM::CreateEventOpenTooltip(SomeLine()); }},
    {"TipItem",
     [] {
       CM::CreateEventOpenTooltip_Item(SomeLine(), std::make_shared<CommonClass::ItemInfo>(teleportTicket));
     }},
    {"TipButtons",
     [] {
       CM::CreateEventOpenTooltip_TwoBtn(
           {.text = Message(), .onYes = Says("Confirmed"), .onNo = Says("Cancelled")});
     }},
    {"TipIcon", [] { CM::CreateEventOpenTooltipIconDesc("icon/goods_gold", SomeLine()); }},
    {"TipPurple", [] { CM::CreateEventOpenTooltip_Purple(SomeLine()); }},
    {"TipHilight", [] { CM::CreateEventOpenTooltip_Hilight(SomeLine()); }},
    {"TipBoss", [] { CM::CreateEventOpenRandomBoss(Message()); }},
    {"Unlock", [] { CM::CreateEventOpenUnLock(Text("IDS_Showroom_Unlock")); }},
    {"Alarms", [] { UI_Common::instance->StartRoutine(RaiseAlarms()); }},
    {"Notices", PostNotices},
    {"GuildWar", [] { CM::CreateEventOpenGuildWarNotice(10, "", "Rowan"); }},
    {"Monsters", AnnounceMonsters},
    {"LevelUp", RaiseLevel},
    {"PowerRise", [] { CM::CreateEventOpenIncreasedCombatPower(51'234, 1'234, false, false); }},
    {"PowerInBag", [] { CM::CreateEventOpenIncreasedCombatPower(51'234, 1'234, true, false); }},
    {"PowerOfLevel", [] { CM::CreateEventOpenIncreasedCombatPower(51'234, 1'234, false, true); }},
    {"Hero", IntroduceHero},
    {"Awaken", AwakenSkill},
    {"Passive", AwakenPassive},
    {"AreaName", [] { CM::CreateEventOpenPopupAreaName(2100, {100, 0, 100}, NameType::MOVE_REGION); }},
    {"Loading", [] { UI_Common::instance->StartRoutine(LoadForAWhile()); }},
    {"Talk", [] { CM::CreateEventOpenPopupConversation(1, Says("Heard"), DialogType::DIALOG_MMO, 0); }},
    {"Narration", Narrate},
    {"Log", [] { CM::CreateEventOpenLog("ChangeComponent Logo to Patch"); }},

    {"NewScene", [] { CM::LoadLevel("Popups", false); }},
};

} // namespace

// Turns the table above into buttons, in the order of its rows. The class knows nothing about the
// single popups, so a new row needs no change here.
class PopupShowroom : public Component {
 public:
  static void Describe(Kind<PopupShowroom>& kind) {
    kind.Widget("Exhibits", &PopupShowroom::shelf);
    kind.Widget("Exhibit", &PopupShowroom::button);
  }

  void OnStart() override {
    // Comes before the first button, so no exhibit can be opened ahead of the common windows that
    // many of them use.
    StartCommonWindows();
    for (const PopupExhibit& exhibit : popupExhibits) AddExhibit(*button, *shelf, exhibit.name, exhibit.open);
  }

 private:
  Ref<SceneObject> shelf, button;
};

// Opens and closes like the window of a feature.
class SampleWindow : public Component {
 public:
  static void Describe(Kind<SampleWindow>& kind) {
    kind.Operation("OnClickClose", &SampleWindow::OnClickClose);
  }

  // Registers the window as soon as it is created and hands over CloseEvent as the function that
  // takes it away. The state is only a label borrowed for this sample.
  void OnCreate() override { backEntry.Open(UI_STATE::MAKE_NORMAL_ITEM, {this, &SampleWindow::CloseEvent}); }

 private:
  // Closes the entry and does not destroy the object itself. The button and the back key then
  // share one way out through CloseEvent, and no entry is left behind for a window that is gone.
  void OnClickClose() { backEntry.Close(); }
  void CloseEvent() { Object().Destroy(); }

  BackEntry backEntry;
};

COMPONENT(PopupShowroom);
COMPONENT(SampleWindow);
