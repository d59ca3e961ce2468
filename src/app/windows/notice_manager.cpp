#include "ui/hub/notice_manager.h"

#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "core/global_util.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/scene/kind.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/events/event_data.h"
#include "features/gacha/gacha_boxes.h"
#include "features/gacha/ui_world_map_inventory.h"
#include "features/mail/ui_mail.h"
#include "features/shop/purchases.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/books/journal_data.h"
#include "gear/books/ui_collection_book.h"
#include "gear/skills/ui_skill_management.h"
#include "net/send_request.h"
#include "player/account/friend_data.h"
#include "player/account/mission_progress.h"
#include "player/account/nick_title_data.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/craftable_recipes.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/hub_hooks.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/menu/ui_main_category.h"
#include "world/travel/vehicle_manager.h"

COMPONENT(NoticeManager);

namespace {

using Notices = NoticeManager;
using Shortcuts = UI_Shortcut_MMO;
using Slot = eEventDelegate;
using enum NoticeType;

constexpr auto mainKey = eEventMainKey::EMK_NOTICE_DIRTYMARK;

// When a kind of notice is new, and which red dots show it.
struct Rule {
  NoticeType type;
  bool (*isNew)();
  Slot slot = Slot::NONE;
  void (Shortcuts::*shortcut)(bool) = nullptr;
};

bool HasNewsOfMounts() {
  const auto vehicles = GlobalUtil::GetVehicleManager();
  return vehicles && vehicles->CanImproveAny();
}

template <Slot menuEntry>
bool IsJournalMarked() {
  return ThisHero().Of<UI_JournalItemBookData>().IsShowMainCategoryRedDotJournalItemBook(menuEntry);
}

constexpr Rule rules[] = {
    {ITEM, [] { return Notices::ExsitItemList() || Notices::ExistStatPoint(); }, Slot::EQUIPMENT,
     &Shortcuts::SetDirty_Equipment},
    {SKILL, Notices::ExistSkillPoint, Slot::SKILL, &Shortcuts::SetDirty_Skill},
    {ACHIEVEMENT, Notices::ExistAchievement, Slot::ACHIEVEMENT},
    {EVENT_USER_ROLL, Notices::ExistEventUserRoll, Slot::DAILYBOOK},
    {DRAGONBALL, Notices::ExistDragonball, Slot::NONE, &Shortcuts::SetDirty_Gagha},
    {CALL_TITLE, Notices::ExistCallTitle, Slot::CALL_TITLE},
    {GUILDMANAGER_MYGUILD, GuildData::GetIsApproval, Slot::GUILDMANAGER_MYGUILD},
    {COLLECTION_BOOK, [] { return UI_CollectionBook::HoldsPage(); }, Slot::COLLECTION_BOOK},
    {UPGRADE_CLASS, [] { return ThisHero().Of<UnseenGains>().classStep; }, Slot::UPGRADE_CLASS},
    {EVENT, Notices::ExistEventEventBoard, Slot::EVENT, &Shortcuts::SetDirty_Event},
    {FRIENDS, [] { return ThisAccount().Of<FriendData>().HasNews(); }, Slot::FRIEND},
    {DUNGEON_SINGLE, Notices::ExistDungeonSingle, Slot::DUNGEON_SINGLE},
    {POSTBOX, Notices::ExistPostBox, Slot::NONE, &Shortcuts::SetDirty_Post},
    {NORMALMAKE, HasRecipeAtHand, Slot::NORMAL_MAKE_ITEM},
    {VEHICLE, HasNewsOfMounts, Slot::VEHICLE},
    {JOURNAL_ITEM_BOOK, IsJournalMarked<Slot::JOURNAL_ITEM_BOOK>, Slot::JOURNAL_ITEM_BOOK},
    {JOURNAL_ITEM_BOOK, IsJournalMarked<Slot::INFINITY_DUNGEON_ITEM_BOOK>, Slot::INFINITY_DUNGEON_ITEM_BOOK},
    {GUILD_LOBBY, [] { return GuildData::IsGuild() && !GuildData::IsAttended(); }, Slot::GUILD_LOBBY},
};

// Returns false if the hero's level is too low for the entry of the menu. Such entries get no red dot.
bool IsOpenYet(Slot entry) {
  const auto slot = UI_MainCategory::instance->FindSlot(entry);
  return !slot || UserInfo::instance().GetLevel() >= slot->OpenLevel();
}

bool IsPartOfAll(NoticeType type) {
  return type != POSTBOX && type != NONE;
}

bool HasMenus() {
  return Shortcuts::instance && UI_MainCategory::instance;
}

void Mark(NoticeManager& notices, const Rule& rule, bool on) {
  if (rule.slot != Slot::NONE) notices.SetDirtyMark(rule.slot, rule.type, on);
  if (rule.shortcut && Shortcuts::instance) std::invoke(rule.shortcut, *Shortcuts::instance, on);
}

void MarkBetterEquipment(bool on) {
  Notices::SetUpMark(Slot::EQUIPMENT, on);
  if (Shortcuts::instance) Shortcuts::instance->SetUp_Equipment(on);
}

void Raise(Notices::eNoticeEvent event) {
  EventManager::instance().CreateEventRegister(mainKey, event);
}

const DefineHook redDot(RefreshRedDot, [](NoticeType type) {
  if (Notices::instance) Notices::instance->RefreshNotice(type);
});

const DefineHook better(ShowBetterEquipment, [] {
  if (Notices::instance) Notices::instance->RefreshUpNotice(ITEM, true);
});

const DefineHook menuDot(RefreshMenuDot, [] {
  if (NoticeManager::instance) NoticeManager::instance->RefreshExtend();
});
const DefineHook equipmentMark(ForgetBetterEquipment, [] {
  if (NoticeManager::instance) NoticeManager::instance->ResetUpNotice(NoticeType::ITEM);
});

} // namespace

void NewNotice::Describe(RecordMembers<NewNotice>& members) {
  members.Member("type", &NewNotice::type);
}

void NoticeManager::Describe(Kind<NoticeManager>& kind) {
  kind.Member("listNewNotice", &NoticeManager::listNewNotice);
}

void NoticeManager::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  OnChange(*this, Change::Guild, [] {
    RefreshRedDot(GUILDMANAGER_MYGUILD);
    RefreshRedDot(GUILD_LOBBY);
  });
}

void NoticeManager::OnStart() {
  OnEvent(*this, mainKey, eNoticeEvent::Request_Achievement, [](EventParam&) { EventRequestAchievement(); });
  OnEvent(*this, mainKey, eNoticeEvent::Received_SingleDungeon,
          [this](EventParam& received) { UpdateNewNotice(received.param.As<NoticeType>()); });
  OnChange(*this, Change::Bag, [] {
    for (const NoticeType type : {ITEM, VEHICLE, NORMALMAKE, COLLECTION_BOOK, JOURNAL_ITEM_BOOK})
      RefreshRedDot(type);
  });
  OnChange(*this, Change::Titles, [] { RefreshRedDot(CALL_TITLE); });
  OnChange(*this, Change::Journal, [] { RefreshRedDot(JOURNAL_ITEM_BOOK); });
  OnChange(*this, Change::Friends, [] { RefreshRedDot(FRIENDS); });
  OnChange(*this, Change::Gains, [] {
    for (const NoticeType type : {ITEM, SKILL, UPGRADE_CLASS}) RefreshRedDot(type);
  });
  OnChange(*this, Change::Day, [this] { RefreshNotice(NONE); });
  CreateEventRefresh();
}

void NoticeManager::CreateEventRefresh() {
  Raise(eNoticeEvent::Refresh);
}

void NoticeManager::EventRequestAchievement() {
  if (AllowsWarps(GlobalUtil::GetApplicationLoaded_SceneType()))
    SendRequest(Request_Achievement_Info(WorldMap_CM_Protocol::CM_ACHIEVEMENT_INFO));
}

void NoticeManager::RefreshNotice(NoticeType selectType, bool requestsDungeons, bool requestsAchievements) {
  UpdateNewNotice(selectType);
  const auto concerns = [selectType](NoticeType type) { return selectType == NONE || selectType == type; };
  if (requestsDungeons && concerns(DUNGEON_SINGLE) &&
      GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::PRIVATELOBBY)
    Raise(eNoticeEvent::Request_SingleDungeon);
  if (requestsAchievements && concerns(ACHIEVEMENT)) Raise(eNoticeEvent::Request_Achievement);
  if (const auto vehicles = VehicleManager::OfScene(); vehicles && concerns(VEHICLE)) vehicles->LearnMounts();
}

void NoticeManager::UpdateNewNotice(NoticeType type) {
  if (!HasMenus()) return;
  ResetNewNotice(type);
  if (type == NONE) {
    UI_MainCategory::instance->Clear_DirtyMark();
    for (const NewNotice& notice : listNewNotice) {
      if (IsPartOfAll(notice.type)) SetNewNotice(notice.type);
    }
    RefreshShopDot();
  } else {
    SetNewNotice(type);
  }
  UI_MainCategory::instance->RefreshDirty_TopDepth();
  RefreshExtend();
}

void NoticeManager::ResetNewNotice(NoticeType type) {
  for (const Rule& rule : rules) {
    const bool isMeant = type == NONE ? IsPartOfAll(rule.type) : rule.type == type;
    if (!isMeant || !GetNoticeList(rule.type)) continue;
    if (rule.type != DRAGONBALL) {
      Mark(*this, rule, false);
    } else {
      GachaBoxCheck(); // other boxes share this red dot, so check whether it has to stay on
    }
  }
}

bool NoticeManager::SetNewNotice(NoticeType type) {
  if (!UI_MainCategory::instance || !GetNoticeList(type)) return false;
  bool isMarked = false;
  for (const Rule& rule : rules) {
    if (rule.type != type || !rule.isNew() || !IsOpenYet(rule.slot)) continue;
    Mark(*this, rule, true);
    isMarked = true;
  }
  return isMarked;
}

void NoticeManager::SetDirtyMark(eEventDelegate event, NoticeType selectType, bool visible) {
  if (UI_MainCategory::instance) UI_MainCategory::instance->SetDirty(event, visible);
  if (NewNotice* notice = GetNoticeList(selectType)) notice->dirtyMark = visible;
}

void NoticeManager::RefreshExtend() {
  if (Shortcuts::instance)
    Shortcuts::instance->SetDirty_Extend(std::ranges::any_of(listNewNotice, &NewNotice::dirtyMark));
}

NewNotice* NoticeManager::GetNoticeList(NoticeType type) {
  const auto found = std::ranges::find(listNewNotice, type, &NewNotice::type);
  return found == listNewNotice.end() ? nullptr : &*found;
}

void NoticeManager::UpdateUpNotice(NoticeType type) {
  if (!HasMenus()) return;
  if (type != NONE) {
    SetUpNotice(static_cast<int>(type));
  } else if (const NewNotice* items = GetNoticeList(ITEM)) {
    SetUpNotice(static_cast<int>(items - listNewNotice.data()));
  }
  UI_MainCategory::instance->RefreshUp_TopDepth();
  RefreshExtend();
}

bool NoticeManager::SetUpNotice(int index) {
  if (!UI_MainCategory::instance) return false;
  if (NoticeType{index} == NONE) {
    LogMgr::LogWarning(LogEnum::Default, "SetUpNotice was called without a kind of notice");
    return false;
  }
  if (NoticeType{index} == ITEM) MarkBetterEquipment(true);
  return true;
}

void NoticeManager::ResetUpNotice(NoticeType selectType) {
  if (selectType == NONE)
    return LogMgr::LogWarning(LogEnum::Default, "ResetUpNotice was called without a kind of notice");
  if (selectType == ITEM) MarkBetterEquipment(false);
  RefreshExtend();
}

void NoticeManager::SetUpMark(eEventDelegate event, bool visible) {
  if (UI_MainCategory::instance) UI_MainCategory::instance->SetUp(event, visible);
}

bool NoticeManager::ExsitItemList() {
  return GameItem::instance && GameItem::instance->GetNewItemCount_All() > 0;
}

bool NoticeManager::ExistStatPoint() {
  return HasUnseenStatPoints();
}

bool NoticeManager::ExistSkillPoint() {
  const auto window = UI_SkillManagement::instance;
  return ThisHero().Of<UnseenGains>().skillPoints && !IsKwEdition() && !(window && window->IsSkillManagement);
}

bool NoticeManager::ExistAchievement() {
  return MissionProgress::instance().HasReward();
}

bool NoticeManager::ExistEventEventBoard() {
  const EventData& events = EventData::instance();
  return events.HasReward(eEventTab::TAB_BENEFIT) || events.HasReward(eEventTab::TAB_EVENT);
}

bool NoticeManager::ExistDungeonSingle() {
  return UI_SingleDungeon::IsDirtyMark();
}

bool NoticeManager::ExistDragonball() {
  return Shortcuts::instance && GameItem::instance && UI_WorldMap_Inventory::IsFull();
}

bool NoticeManager::ExistPostBox() {
  return Shortcuts::instance && UI_Mail::instance && UI_Mail::instance->HasPosts();
}

bool NoticeManager::ExistCallTitle() {
  return ThisHero().Of<NickTitleData>().CheckNewTitle();
}
