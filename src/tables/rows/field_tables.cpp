/*
 * Maps the columns of the tables for areas, zones, gimmicks, bosses, player killers and mining to
 * the fields of their rows. Most methods only pick columns and skip those they do not need, so a
 * starting number must change when the file gains a column before it. Safe zones also gather their
 * corners into a list.
 */
#include "tables/rows/field_tables.h"

void TableDataFieldArea::Columns(Cells& cells) {
  Keys(cells);
  cells(1, regionCode, sceneNumber, areaNumber);
  // The file gives only x and z for these corners and offsets; y is not read.
  cells(4, minPos.x, minPos.z, maxPos.x, maxPos.z, basemap_id);
  cells(9, minOffSet.x, minOffSet.z, maxOffSet.x, maxOffSet.z);
  cells(13, stepSound);
  // The cell is a number, and only one above 0 turns the flag on.
  use_minimap = cells.Get<std::int32_t>(16) > 0;
  isLand_check = cells.Get<std::int32_t>(17) > 0;
  cells(18, groundType);
}

void TableDataSafeZone::Columns(Cells& cells) {
  Keys(cells);
  cells(1, regionCode);
  cells(3, safeZoneType, circle.x, circle.y, circleDistance);
  // Six corners fill columns 7 to 18 as pairs of x and y.
  for (int column = 7; column < 19; column += 2) {
    Vec2 point;
    cells(column, point.x, point.y);
    // A pair of zeros marks an unused corner, so a real one cannot lie at the origin. The others
    // keep their order. They are appended, so reading into the same row twice would double them.
    if (point != Vec2(0, 0)) lstPoint.push_back(point);
  }
}

void TableDataWorld_Gimmick::Columns(Cells& cells) {
  Keys(cells);
  cells(1, gimmick_name, gimmick_type, gimmick_grade, prefab_path);
  // Each trigger is followed by its value; ten such pairs end at column 24.
  cells.InTurn(5, trigger, triggerValue);
  cells(25, switchactive_time, buffid, buffrange, buffvalue, buffatrget, holdtime, interactType);
  cells(33, animationName, totalCount);
  cells(36, minimapIcon);
  cells(49, actionSprite, gaugeSprite, openLocalize, cancleLocalize, effectPath);
}

void TableDataWorldGimmickRP::Columns(Cells& cells) {
  Keys(cells);
  cells(1, gimmickID, worldMapID);
  cells(3, position.x, position.z, rotation.x, rotation.y, rotation.z, respwanTime);
}

void TableDataRandomBossRegion::Columns(Cells& cells) {
  Keys(cells);
  cells(5, boss_id);
  cells(8, wp_id, noticetime);
  cells(12, automsg_switch);
  cells(14, noti_needlevel);
}

void TableDataPKChinaSystem::Columns(Cells& cells) {
  Keys(cells);
  cells(1, timePenaltyMin, timePenaltymax, id_color);
  cells(8, Decrease_pvp, Decrease_pve);
}

void TableDataPkLowerStatus::Columns(Cells& cells) {
  cells(0, userType);
  // The key is column 1, the same cell as pointMin, because column 0 holds the user type.
  Keys(cells, 1);
  cells(1, pointMin, pointMax, damageReduceRate, pveDamageReduceRate);
}

void TableDataPKIndicator::Columns(Cells& cells) {
  Keys(cells);
  cells(1, proiority, statetype, usernamecolor);
}

void TableDataMine::Columns(Cells& cells) {
  Keys(cells);
  cells(0, level, exp, success, speed);
}

void TableDataZoneTotal::Columns(Cells& cells) {
  Keys(cells);
  cells(1, sceneName, zoneNumber, zoneName, localizeName);
}
