/*
 * Holds one material for all callers, created on first use.
 */
#include "engine/material.h"

Material& SharedMaterial() {
  static Material shared;
  return shared;
}
