#pragma once
#include <vector>

#include "core/helpers/hook.h"
#include "engine/base/enum_names.h"
#include "engine/scene/component.h"

template <class T>
class Kind;
template <class R>
class RecordMembers;
enum class eEventDelegate : std::int32_t;

// Subjects of the red dots.
NAMED_ENUM(NoticeType, std::int32_t, ITEM, SKILL, ACHIEVEMENT, EVENT_USER_ROLL, DRAGONBALL, CALL_TITLE,
           GUILDMANAGER_MYGUILD, COLLECTION_BOOK, UPGRADE_CLASS, EVENT, FRIENDS, DUNGEON_SINGLE, POSTBOX,
           NORMALMAKE, VEHICLE, JOURNAL_ITEM_BOOK, GUILD_LOBBY, NONE = 99)

// Checks again whether there is something new of that kind, and shows or hides its red dot.
inline constinit Hook<void(NoticeType type)> RefreshRedDot;

struct NewNotice {
  static void Describe(RecordMembers<NewNotice>& members);
  NoticeType type = NoticeType::NONE;
  bool dirtyMark = false; // the red dot is shown
};

// Decides which red dots the two menus show. Features don't set dots: they call `RefreshRedDot` with their
// kind. NONE refreshes all kinds except the mail. A kind that the template doesn't list has no dot.
class NoticeManager : public Component {
 public:
  // The sub keys of EMK_NOTICE_DIRTYMARK.
  enum class eNoticeEvent : std::int32_t {
    Initialize,
    Refresh,
    Request_Achievement,
    Request_SingleDungeon,
    Received_SingleDungeon
  };

  static inline Ref<NoticeManager> instance;

  static void Describe(Kind<NoticeManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  static void CreateEventRefresh();

  // The flags also request the state of the stages or the achievements from the server.
  void RefreshNotice(NoticeType selectType, bool requestsDungeons = true, bool requestsAchievements = true);
  void UpdateNewNotice(NoticeType type);
  void ResetNewNotice(NoticeType type);
  bool SetNewNotice(NoticeType type); // only shows the dot, never hides it
  void SetDirtyMark(eEventDelegate event, NoticeType selectType, bool visible);
  void RefreshExtend(); // updates the dot of the button that opens the main menu
  NewNotice* GetNoticeList(NoticeType type);

  // The mark for better equipment; only ITEM has one.
  void RefreshUpNotice(NoticeType selectType, bool /*_bRequest*/) { UpdateUpNotice(selectType); }
  void UpdateUpNotice(NoticeType type);
  bool SetUpNotice(int index);
  void ResetUpNotice(NoticeType selectType);
  static void SetUpMark(eEventDelegate event, bool visible);

  // These return true if there is something new.
  static bool ExsitItemList();
  static bool ExistStatPoint();
  static bool ExistSkillPoint();
  static bool ExistAchievement();
  static bool ExistEventUserRoll() { return false; } // attendance has no dot
  static bool ExistEventEventBoard();
  static bool ExistDungeonSingle();
  static bool ExistDragonball();
  static bool ExistPostBox();
  static bool ExistCallTitle();

  std::vector<NewNotice> listNewNotice;

 private:
  static void EventRequestAchievement();
};
