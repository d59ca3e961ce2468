#include <memory>

#include "kit/temporary_folder.h"

namespace {

// Gives the tests a data folder of their own, so that they don't change the client's files.
class OwnDataFolder : public testing::Environment {
 public:
  void SetUp() override {
    folder = std::make_unique<TemporaryFolder>();
    setenv("CLIENT_DATA", folder->path.c_str(), 1);
  }
  void TearDown() override { folder.reset(); }

 private:
  std::unique_ptr<TemporaryFolder> folder;
};

[[maybe_unused]] const auto* ownDataFolder = testing::AddGlobalTestEnvironment(new OwnDataFolder);

} // namespace
