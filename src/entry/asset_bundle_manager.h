#pragma once
#include <optional>

#include "engine/component.h"
#include "tables/table_parser.h"

template <class T>
class Kind;
struct TableDataSelectLanguage;

class AssetBundleManager : public Component {
 public:
  static inline Ref<AssetBundleManager> instance;

  static void Describe(Kind<AssetBundleManager>&) {}
  void OnCreate() override;

  // The languages that the player can choose: those of this build, or those that the patch configuration
  // names.
  void LoadSelectLanguageTable();
  void LoadSelectLanguageTable(const nlohmann::json& patchConfig);

  std::optional<TableParser<TableDataSelectLanguage>> tableDataSelectLanguage;
};
