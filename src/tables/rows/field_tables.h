#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "tables/rows/table_data.h"

// A rectangle of the ground, from minPos to maxPos; ids run from 1 without gaps.
struct TableDataFieldArea : ITableData {
  std::int32_t regionCode = 0;
  std::int32_t sceneNumber = 0;
  std::int32_t areaNumber = 0;
  Vec3 minPos;
  Vec3 maxPos;
  std::int32_t basemap_id = 0;
  Vec3 minOffSet;
  Vec3 maxOffSet;
  std::array<std::string, 3> stepSound{};
  bool use_minimap = false;
  bool isLand_check = false;
  std::int32_t groundType = 0;
  void Columns(Cells& cells) override;
};

enum class SafeZoneType : std::int32_t { POLYGON = 1, CICLE = 2 };

// A zone in which nobody can be attacked. Its plane is the ground: y stands for z.
struct TableDataSafeZone : ITableData {
  std::int32_t regionCode = 0;
  SafeZoneType safeZoneType{};
  Vec2 circle;
  float circleDistance = 0;
  std::vector<Vec2> lstPoint; // corners; none lies at the origin
  void Columns(Cells& cells) override;
};

// A thing in the field that players can use.
struct TableDataWorld_Gimmick : ITableData {
  std::string gimmick_name;
  std::string gimmick_type;
  std::int32_t gimmick_grade = 0;
  std::string prefab_path;
  std::array<std::string, 10> trigger{};
  std::array<std::int32_t, 10> triggerValue{};
  std::int32_t switchactive_time = 0;
  std::int32_t buffid = 0;
  std::int32_t buffrange = 0;
  std::int32_t buffvalue = 0;
  std::int32_t buffatrget = 0;
  std::int32_t holdtime = 0;
  std::int32_t interactType = 0;
  std::string animationName;
  std::int32_t totalCount = 0;
  std::int32_t minimapIcon = 0;
  std::string actionSprite;
  std::string gaugeSprite;
  std::string openLocalize;
  std::string cancleLocalize;
  std::string effectPath;
  // The file has no columns for these.
  std::int32_t gimmickid = 0;
  float executeTime = 0;
  float intervalTime = 0;
  void Columns(Cells& cells) override;
};

// Where a gimmick stands.
struct TableDataWorldGimmickRP : ITableData {
  std::int32_t gimmickID = 0;
  std::int32_t worldMapID = 0;
  Vec3 position;
  Vec3 rotation;
  float respwanTime = 0;
  void Columns(Cells& cells) override;
};

// A place where a boss may appear.
struct TableDataRandomBossRegion : ITableData {
  std::int32_t boss_id = 0;
  std::int32_t wp_id = 0;
  std::int32_t noticetime = 0;
  std::int32_t automsg_switch = 0;
  std::int32_t noti_needlevel = 0;
  void Columns(Cells& cells) override;
};

// The penalty for a range of player kills: the colour of the name, and the loss of attack in hundredths.
struct TableDataPKChinaSystem : ITableData {
  std::int32_t timePenaltyMin = 0;
  std::int32_t timePenaltymax = 0;
  std::int32_t id_color = 0;
  std::int32_t Decrease_pvp = 0;
  std::int32_t Decrease_pve = 0;
  std::int32_t type = 0; // the file has no column for it
  void Columns(Cells& cells) override;
};

// The loss of attack of a player killer by his points, in ten-thousandths; the key is the lowest number of
// points.
struct TableDataPkLowerStatus : ITableData {
  std::int32_t userType = 0;
  std::int32_t pointMin = 0;
  std::int32_t pointMax = 0;
  std::int32_t damageReduceRate = 0; // against players
  std::int32_t pveDamageReduceRate = 0;
  void Columns(Cells& cells) override;
};

// The colour of the name of a player killer, as six hexadecimal digits.
struct TableDataPKIndicator : ITableData {
  std::int32_t proiority = 0;
  std::int32_t statetype = 0;
  std::string usernamecolor;
  std::int32_t type = 0; // the file has no column for it
  void Columns(Cells& cells) override;
};

// A level of mining and the experience that it needs; ids run from 1 without gaps.
struct TableDataMine : ITableData {
  std::int32_t level = 0;
  std::int32_t exp = 0;
  std::int32_t success = 0;
  std::int32_t speed = 0;
  void Columns(Cells& cells) override;
};

// A zone of a scene.
struct TableDataZoneTotal : ITableData {
  std::string sceneName;
  std::int32_t zoneNumber = 0;
  std::string zoneName;
  std::string localizeName;
  void Columns(Cells& cells) override;
};
