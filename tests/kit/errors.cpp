/*
 * Adds a test listener that watches for errors from the start of a test to its end and reports
 * each complaint as a failure at that test's line.
 */
#include "kit/errors.h"

#include "engine/base/error_watch.h"
#include "engine/base/missing.h"

namespace {

class FailOnErrors : public testing::EmptyTestEventListener {
 public:
  void OnTestStart(const testing::TestInfo&) override {
    ForgetMissing();
    watch.emplace();
  }
  void OnTestEnd(const testing::TestInfo& test) override {
    for (const std::string& complaint : watch->Complaints())
      ADD_FAILURE_AT(test.file(), test.line()) << complaint;
    watch.reset();
  }

 private:
  std::optional<ErrorWatch> watch;
};

// Registers its listeners last, after those that print results. These then receive the end of a test later.
class Watching : public testing::Environment {
 public:
  void SetUp() override {
    // Google Test can set environments up again when a run is repeated, so the flag keeps a second
    // listener from reporting the same errors twice.
    if (!std::exchange(hasJoined, true))
      testing::UnitTest::GetInstance()->listeners().Append(new FailOnErrors);
  }

 private:
  bool hasJoined = false;
};

[[maybe_unused]] const auto* watching = testing::AddGlobalTestEnvironment(new Watching);

} // namespace

void ExpectError(std::string_view part) {
  ErrorWatch::Expect(part);
}

void AllowErrors(std::string_view part) {
  ErrorWatch::Allow(part);
}
