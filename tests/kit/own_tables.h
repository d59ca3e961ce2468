/*
 * Lets a test write table files as plain text into its asset files, and then create a TableManager
 * to work with them.
 */
#pragma once
#include <fmt/format.h>

#include "core/settings/game_setting.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"
#include "tables/table_manager.h"

// A game with the tables that the test writes.
class OwnTables : public HeadlessGame {
 protected:
  OwnTables() {
    AllowErrors("is not exist");
    AllowErrors("there is no text");
  }

  void Common(std::string_view name, std::string_view lines) { Write("Common", name, lines); }
  void Publisher(std::string_view name, std::string_view lines) { Write("Kestrix", name, lines); }
  TableManager& Load() { return NewObject("TableManager").Add<TableManager>(); }

  void Write(std::string_view folder, std::string_view name, std::string_view lines) {
    // Callers pass only the rows: Common("Item", "1") writes "HEADER\n1" to
    // Data/Table/GameData/Common/Item.
    files.Table(fmt::format("Data/Table/GameData/{}/{}", folder, name), fmt::format("HEADER\n{}", lines));
  }

  AssetFiles files;
};
