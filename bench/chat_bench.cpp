#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/ui_chatting.h"
#include "managers.h"
#include "player/account/user_info.h"

namespace {

// Searches sixty letters for the words of a full table, none of which they contain. The limit is 50 µs.
void MaskLine(benchmark::State& state) {
  ProhibitedWordsFilter filter;
  for (int word = 0; word < 5'000; ++word) filter.AddProhibitedWords(fmt::format("word{}", word * 7));
  const std::string line = "Who comes along to the old mill? We need a WORD and a healer";
  for (auto _ : state) benchmark::DoNotOptimize(filter.Filter(line));
}
BENCHMARK(MaskLine)->Unit(benchmark::kMicrosecond);

// A thousand waiting lines are added to full histories while the window is open. Each update may refresh the
// list once.
void DrainThousand(benchmark::State& state) {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  MakeManagers();
  UserInfo::instance().Account().NickName = "Me";
  LoadTemplate("Prefabs/DontDestroy/UI_Chatting")->Copy();
  UI_Chatting& front = *UI_Chatting::instance;
  front.SetChatState(e_Chat_Size::DETAIL);
  RunFrame(0.01);
  const auto line = std::make_shared<ChatMessage>(ChatMessage{
      .m_user_nick = "Aru", .m_chat_type = e_chatting_type::CHATTING_COMMON, .m_message = "Who hunts?"});
  std::int64_t drains = 0;
  for (auto _ : state) {
    for (int i = 0; i < 1'000; ++i) ChattingManager::instance->RegisterQueueChatMessage(line);
    for (int i = 0; i < 10; ++i, ++drains) front.UpdateChatting(); // each call takes half of the lines
  }
  state.counters["drain"] = benchmark::Counter(static_cast<double>(drains),
                                               benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
  Lifecycle::EndAll();
}
BENCHMARK(DrainThousand)->Unit(benchmark::kMicrosecond);

} // namespace
