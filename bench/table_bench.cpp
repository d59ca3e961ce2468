#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <limits>

#include "engine/scene/assets.h"
#include "tables/rows/table_data.h"
#include "tables/rows/table_parser.h"

namespace {

struct WideRow : ITableData {
  std::array<std::int32_t, 20> numbers{};
  std::array<float, 4> rates{};
  std::array<std::string, 5> texts;
  void Columns(Cells& cells) override {
    Keys(cells);
    cells(1, numbers, rates, texts);
  }
};

// 200,000 lines of 30 columns.
std::string WideTable() {
  std::string text = "HEADER\n";
  for (int id = 1; id <= 200'000; ++id) {
    text += std::to_string(id);
    for (int column = 1; column <= 20; ++column) text += fmt::format(",{}", id % 97 * column * column);
    for (int column = 21; column <= 24; ++column) text += fmt::format(",{}.25", column);
    for (int column = 25; column <= 29; ++column) text += fmt::format(",IDS_Name_{}", id);
    text += '\n';
  }
  return text;
}

// Reads the file and only finds its line ends and commas.
std::size_t PlainRead(std::string_view path) {
  const auto text = ReadTextFile(*FindAssetFile(path));
  std::size_t found = 0;
  for (const char c : *text)
    if (c == '\n' || c == ',') ++found;
  return found;
}

double Seconds(const std::function<void()>& work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Loading a table takes 3 to 5 times as long as just reading its file.
void LoadLargeTable(benchmark::State& state) {
  const auto folder = std::filesystem::temp_directory_path() / "client_bench";
  std::filesystem::create_directories(folder);
  const auto lines = WideTable();

  // Only the fastest round of each counts, as other programs on the machine can only add time.
  double plain = std::numeric_limits<double>::max(), load = plain;
  int round = 0;
  for (auto _ : state) {
    // Each round changes the file, as an unchanged one is not read twice.
    std::ofstream(folder / "Wide.csv", std::ios::binary) << ++round << lines;
    SetAssetFolders({folder});
    plain = std::min(plain, Seconds([] { benchmark::DoNotOptimize(PlainRead("Wide")); }));
    const double seconds = Seconds([] { benchmark::DoNotOptimize(TableParser<WideRow>("Wide").GetCount()); });
    state.SetIterationTime(seconds);
    load = std::min(load, seconds);
  }
  state.counters["timesPlainRead"] = load / plain;
  if (load > 8 * plain) state.SkipWithError("loading a table takes too long");

  std::filesystem::remove_all(folder);
}
BENCHMARK(LoadLargeTable)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
