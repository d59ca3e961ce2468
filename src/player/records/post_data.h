#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/date.h"
#include "player/items/base_items.h"

class JsonFields;

// A mail as the web server sends it.
struct PostData {
  void Fields(JsonFields& io);

  std::int64_t ID = 0;
  std::string Name; // nickname of the sender
  std::string GuildName;
  std::int32_t Type = 0;
  std::int32_t CharacterID = 0;
  std::int32_t MessageType = 0;
  std::string Message;
  bool IsRead = false;
  std::vector<BaseItem> ItemList;
  std::vector<BaseEquipItem> ItemInfos;
  DateTime ReceiveDate;
};
