#include "entry/sign_in/attribution.h"

#include "engine/host/application.h"
#include "engine/host/host.h"
#include "engine/scene/kind.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"

// Starts the SDK of the install attribution. Like the SDK, this component outlives all scenes.
class KochavaConfiguration : public Component {
 public:
  static void Describe(Kind<KochavaConfiguration>&) {}
  void OnCreate() override { ThisHost().attribution->Initialise(applicationIdentifier); }
};

COMPONENT(KochavaConfiguration);

void CountForAttribution(std::string_view event) {
  const auto* row = TableManager::instance ? TableManager::instance->tableDataAdjust.GetData(event) : nullptr;
  if (row) ThisHost().attribution->Track(row->reference_code, row->getToken());
}
