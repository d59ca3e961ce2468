#pragma once
#include <functional>

#include "engine/base/enum_names.h"
#include "engine/scene/component.h"

// Windows that fill the screen.
NAMED_ENUM(UI_STATE, std::int32_t, NONE, SKILL, WORLD_MAP, MAKE_NORMAL_ITEM, MAIL, GACHA_GIFT, MAIN_CATEGORY,
           MONSTER_COLECTION, MARKET, OPTION, FRIEND, STORE, CHAT, INVEN, ADEVENTURE_STAGE_SELECT, RANK,
           MEMORY_POINT_POPUP, NICKNAME_TITLE, STORAGE, VEHICLE, UPGRADECLASS, CASTLE_HUNTING_GROUND,
           CASTLE_AUCTION, COSTUME_STORE, RESTORE, ITEM_COLLECTION_BOOK, JOURNAL_ITEM_BOOK)

// Popups that lie over those windows.
NAMED_ENUM(UI_POPUP_STATE, std::int32_t, NONE, SKILL_BUY_POINT, SKILL_EQUIP_SKILL, SKILL_UPGRADE_SKILL,
           SKILL_BOOK, SKILL_RESET, WORLDMAP_MOVE, NORMAL_MAKE_ITEM_POPUP, NORMAL_MAKE_ITEM_INFO_POPUP,
           NORMAL_MAKE_ITEM_MATERIAL_INFO_POPUP, NORMAL_MAKE_ITEM_MOVE_POPUP, COMMONE_POPUP_ONE_BUTTON,
           COMMONE_POPUP_TWO_BUTTON, COMMONE_POPUP_TWO_BUTTON_COST, SEND_MAIL, MARKET_INVEN,
           MARKET_ITEM_POPUP, MARKET_REGISTER_POPUP, MARKET_POPUP_ONEBUTTON, MARKET_POPUP_TWOBUTTON,
           STORE_GACHA, MISSION_POPUP, ATTAND_POPUP, PK_MODE_POPUP, CHARACTER_SELECT_NICKNAME,
           CHARACTER_SELECT_JOBSTEPINFO, QUEST_INFO, INVEN_REINFORCE, INVEN_COMBINE, INVEN_EQUIPGEM,
           INVEN_DETAIL_POPUP, EQUIP_DETAIL_POPUP, STATUS_INFO, ENCHANT, SELL, UPGRADE_RESUlT, OPTION_CHANGE,
           INVENTORY_BUY, GEM_POPUP, UPGRADE_ITEM_RESULT, GEM_SELL, ETC_ITEM_POPUP,
           TRANSCENDENCE_SELECT_POPUP, TRANSCENDENCE, TRANSCENDENCE_RESULT, ALL_DISASSEMBLE, RELEASE_BELONG,
           REINFORCE_STAT, SINGLE_DUNGEON, ADEVENTURE_SUB_CHARACTER_SELECT, ADEVENTURE_PAUSE, ADEVENTURE_FAIL,
           INGAME_RESULT_A, INGAME_RESULT_B, PVE_READY, EVENT_POPUP, NOTICE, TALK, TUTORIAL_TALK,
           RANK_USER_INFO, RANK_INFO, RANK_USER_ITEM_INFO, CN_RANK_EVENT, RAID_POPUP, ITEM_REWARD_POPUP,
           COLLECTION_STATUS_POPUP, QUEST_CATEGORY_POPUP, COMMON_ITEM_INFO, DEAD_GUID, PVP, PVP_POINT_GIFT,
           PVP_USER_LIST, CHANNEL_POPUP, COLLECTION_BOOK_MOVE_POPUP, WAY_POINT, GUILD_ATTENDANCE, GUILD_INFO,
           BOSS_INFO, GUILD_DONATION, GUILD_WAR_SETTING, ITEM_COUNT, PLAYERINFO_SIMPLE, PVE_REWARD_POPUP,
           SEASON_REWARD_POPUP, CASTLE_HUNTING_GROUND_RANK_REWARD, GRADE_GUIDE, WARP_MOVE_POPUP,
           COLLECTIONBOOK_MONSTER_INFO, NAME_CHANGE, ITEM_COLLECTIONBOOK_ITEM_INFO_POPUP, EXIT,
           DIRECT_GET_ITEM, POPUP_SIMPLE_ITEM, POPUP_RESTORE_EXP, POPUP_AD_POPCORN, POPUP_BITCOINEVENT,
           STOREITEM_INFO, BOSS_GUIDE, AD_MISSION, POPUP_STORE)

// A method of a component: {this, &UI_Mail::CloseEvent}. It does nothing once the component is gone.
class EventDelegate {
 public:
  EventDelegate() = default;
  EventDelegate(Ref<Component> target, std::function<void()> call) : target(target), call(std::move(call)) {}
  template <class Target, class Owner>
  EventDelegate(Target* target, void (Owner::*method)())
      : EventDelegate(Ref<Component>(*target), [target, method] { (target->*method)(); }) {}

  explicit operator bool() const { return target && call; }
  bool Calls(const Component& component) const { return target.Get() == &component; }
  Ref<Component> Target() const { return target; }
  void Execute() const {
    if (*this) call();
  }

 private:
  Ref<Component> target;
  std::function<void()> call;
};

// The ways to close an entry of the back stacks. Any other number runs none of its callbacks.
inline constexpr int byCloseEvent = 0; // from outside, as the back key does
inline constexpr int bySubCloseEvent = 1; // by the window itself

// How long an entry stays open when the game closes all windows, for example for a talk or for the next
// scene.
enum class Stays : std::uint8_t { Never, InItsScene, Always };

// What happens to an entry without the player. An ordinary window has nothing to set: its close event runs,
// as if the player had closed it. But a question must not be answered in the player's place:
//   a question that may disappear      .dropped tidies up
//   a question that waits for a tap    .dropped tidies up, .stays = Stays::InItsScene
//   a message with a single outcome    .dropped brings it about, .stays = Stays::InItsScene
struct WithoutPlayer {
  EventDelegate dropped{}; // replaces the entry's other events if the game closes it
  Stays stays = Stays::Never;
};

// Entry of the back stacks: an open window or popup.
struct EscapeData {
  EventDelegate Callback(int type) const {
    return type == byCloseEvent ? closeEvent : type == bySubCloseEvent ? subcloseEvent : EventDelegate();
  }

  // Returns true if only the player closes the entry while its scene lasts.
  bool Waits() const { return withoutPlayer.stays != Stays::Never; }

  UI_STATE _uiState = UI_STATE::NONE;
  UI_POPUP_STATE _uiPopupState = UI_POPUP_STATE::NONE;
  EventDelegate closeEvent{};
  EventDelegate subcloseEvent{};
  WithoutPlayer withoutPlayer{};
};
