#pragma once
#include <map>
#include <memory>
#include <optional>

#include "engine/base/date.h"
#include "net/web/result_records.h"
#include "player/items/base_items.h"
#include "player/records/post_data.h"

struct CharacterStatus;
struct CSPACKET_POST_INFO;
struct CSPACKET_POST_NEW_INFO;
struct Receive_Post_Delete;
struct Receive_Post_List;
struct Receive_Post_Read;

// A mail. Only the web server sends the ids of sender, guild and hero.
struct RES_PostEntity : RES_BASEEntity {
  RES_PostEntity() = default;
  explicit RES_PostEntity(const CSPACKET_POST_INFO& mail);
  // Replaces the start of the message by the whole text.
  void Set(const Receive_Post_Read& read);
  void Fields(JsonFields& io) override;

  std::int64_t postIdx = 0;
  std::int64_t sendIdx = 0;
  std::string senderNick;
  std::int32_t senderCharType = 0;
  std::int64_t guildIdx = 0;
  std::string guildName;
  std::int32_t guildMarkId = 0;
  std::int32_t charId = 0;
  std::int16_t postType = 0;
  std::int16_t postTextIdx = 0;
  std::string message;
  DateTime regDate; // when this record was made, in universal time
  DateTime expireDate;
  std::int16_t itemType = 0;
  std::int32_t itemId = 0;
  std::int32_t itemValue = 0;
  std::int16_t postRead = 0; // 1 once the player has opened the mail
  bool isNew = false;
};

// Number of mails of one type.
struct RES_PostTypeCountEntity {
  RES_PostTypeCountEntity() = default;
  explicit RES_PostTypeCountEntity(const CSPACKET_POST_NEW_INFO& box);
  void Fields(JsonFields& io);

  std::int16_t postType = 0;
  std::int32_t totCount = 0;
};

// A page of the mailbox.
struct RES_PostDataContainer : RES_BASEEntity {
  RES_PostDataContainer() = default;
  explicit RES_PostDataContainer(const Receive_Post_List& page);
  void Fields(JsonFields& io) override;

  std::vector<std::shared_ptr<RES_PostEntity>> postList;
  std::vector<RES_PostTypeCountEntity> postTypeCountList; // the game server doesn't send these
  std::vector<RES_PostTypeCountEntity> postTypeNotReadCountList;
  bool nExistReward = false;
  bool nExistPaid = false;
  bool nExistMessage = false;
};

// The answer to a deletion.
struct RES_PostCheckEntity : RES_BASEEntity {
  RES_PostCheckEntity() = default;
  explicit RES_PostCheckEntity(const Receive_Post_Delete&) {}
  void Fields(JsonFields& io) override;

  std::int16_t isPost = 0; // 1 if mails are left; the game server doesn't send this
};

// The results of the mailbox's web commands.

struct RES_POST_BOX_INFO : RES_BASE {
  void Fields(JsonFields& io) override;

  std::vector<PostData> PostList;
  std::int32_t PostLimit = 0;
  std::optional<std::map<std::int32_t, std::int32_t>> PostCount; // by type
};

struct RES_POST_REWARD_ITEM : RES_BASE {
  void Fields(JsonFields& io) override;

  std::shared_ptr<CharacterStatus> Character; // the hero after the reward
  std::vector<BaseItem> ItemList;
  std::vector<BaseEquipItem> EquipItems;
  std::optional<std::vector<PostData>> PostList; // mails that are left
  std::int32_t PostLimit = 0;
};

struct RES_DELETE_POST : RES_BASE {
  void Fields(JsonFields& io) override;

  std::optional<std::vector<std::int64_t>> PostIDs;
};
