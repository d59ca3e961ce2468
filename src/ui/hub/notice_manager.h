#pragma once
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/scene/component.h"

template <class T>
class Kind;
template <class R>
class RecordMembers;
enum class eEventDelegate : std::int32_t;

// What red dots draw attention to.
NAMED_ENUM(NoticeType, std::int32_t, ITEM, SKILL, ACHIEVEMENT, EVENT_USER_ROLL, DRAGONBALL, CALL_TITLE,
           GUILDMANAGER_MYGUILD, COLLECTION_BOOK, UPGRADE_CLASS, EVENT, FRIENDS, DUNGEON_SINGLE, POSTBOX,
           NORMALMAKE, VEHICLE, JOURNAL_ITEM_BOOK, GUILD_LOBBY, NONE = 99)

// Whether something new of that kind waits is asked anew.
void RefreshRedDot(NoticeType type);

struct NewNotice {
  static void Describe(RecordMembers<NewNotice>& members);
  NoticeType type = NoticeType::NONE;
  bool dirtyMark = false; // its dot is on
};

// Decides the red dots of the two menus. A feature sets none itself, but has its kind refreshed; NONE stands
// for all kinds but the mail. A kind that the template doesn't list has no dot.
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

  // The flags also have the server asked for news of that kind.
  void RefreshNotice(NoticeType _selectType, bool _bReqDungeonSingle, bool _bReqAchievement);
  void UpdateNewNotice(NoticeType type);
  void ResetNewNotice(NoticeType type);
  bool SetNewNotice(NoticeType _nType); // never clears a dot
  void SetDirtyMark(eEventDelegate _event, NoticeType _selectType, bool _visible);
  void RefreshExtend(); // the dot of the button that opens the main menu
  NewNotice* GetNoticeList(NoticeType _nType);

  // The mark for better equipment; only ITEM has one.
  void RefreshUpNotice(NoticeType _selectType, bool /*_bRequest*/) { UpdateUpNotice(_selectType); }
  void UpdateUpNotice(NoticeType type);
  bool SetUpNotice(int _index);
  void ResetUpNotice(NoticeType _selectType);
  static void SetUpMark(eEventDelegate _event, bool _visible);

  // Whether something new waits.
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
