#pragma once
#include "engine/base/enum_names.h"
#include "engine/scene/component.h"

// What red dots draw attention to.
NAMED_ENUM(NoticeType, std::int32_t, ITEM, SKILL, ACHIEVEMENT, EVENT_USER_ROLL, DRAGONBALL, CALL_TITLE,
           GUILDMANAGER_MYGUILD, COLLECTION_BOOK, UPGRADE_CLASS, EVENT, FRIENDS, DUNGEON_SINGLE, POSTBOX,
           NORMALMAKE, VEHICLE, JOURNAL_ITEM_BOOK, GUILD_LOBBY, NONE = 99)

class NoticeManager : public Component {
 public:
  // The sub keys of EMK_NOTICE_DIRTYMARK.
  enum class eNoticeEvent : std::int32_t {
    Initialize,
    Refresh,
    Request_Achievement,
    Request_SingleDungeon,
    Received_SingleDungeon,
    Received_PostBox,
    Received_DrangonBall,
    Received_Achievement,
    Current_CallTitle,
    Current_MyGuild,
    Current_CollectionBook,
    Currnet_UpgradeClass
  };

  static inline Ref<NoticeManager> instance;

  void RefreshNotice(NoticeType /*type*/, bool, bool) {}
  void ResetUpNotice(NoticeType /*type*/) {}
  void RefreshUpNotice(NoticeType /*type*/, int /*request*/) {}
};
