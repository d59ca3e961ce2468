/*
 * Holds the two owners of records, each created at its first call.
 */
#include "player/records_of.h"

RecordsOf& ThisAccount() {
  static RecordsOf records;
  return records;
}

RecordsOf& ThisHero() {
  static RecordsOf records;
  return records;
}
