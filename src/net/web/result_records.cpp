/*
 * Ties the members of result records to their JSON keys; a derived record lists its base class's
 * fields first.
 */
#include "net/web/result_records.h"

#include "net/web/json_fields.h"

void RES_BASE::Fields(JsonFields& io) {
  io("Alarm", Alarm);
}

void RES_BASEEntity::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("cmd", cmd);
  io.TextOrNull("data", data);
}

void RES_CMD_RESULT::Fields(JsonFields& io) {
  io("cmdResult", cmdResult);
  io("subParams", subParams);
}
